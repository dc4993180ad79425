/*
 * Holds the tables through which classes and enumerations are looked up at run time. A description
 * runs once through MakeType, and its result is then found by C++ type after Enter and by short
 * name after Register. Lookups of members start at the class itself and climb its bases, moving
 * the object pointer along. An object whose class is not in the table by type gets a bare entry on
 * the spot, so that TypeOf can return a reference for every object.
 */
#include "Engine/Base/Describe.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstring>
#include <stdexcept>

namespace Engine {
namespace {

// The maps hold pointers, and byName also holds views of the names, so every TypeInfo entered must
// stay in place for good. A deque keeps its elements where they are as it grows; a vector would
// move them.
struct Registry {
  std::unordered_map<std::type_index, const TypeInfo*> byType;
  std::unordered_map<std::string_view, const TypeInfo*> byName;
  std::deque<TypeInfo> undescribed;
};

// Made on first use, so that static objects in other source files can register before main,
// whatever their order of construction.
Registry& Types() {
  static Registry registry;
  return registry;
}

void AddInterfaces(const TypeInfo& type, std::vector<const TypeInfo*>& found) {
  for (const auto* one : type.interfaces) {
    // An interface found before has had its own interfaces walked too, so a shared one is listed
    // once, at its first place.
    if (std::ranges::find(found, one) != found.end()) continue;
    found.push_back(one);
    AddInterfaces(*one, found);
  }
  if (type.base) AddInterfaces(*type.base, found);
}

std::string Demangled(const char* mangled) {
  // The demangler allocates with malloc, hence free as the deleter. It returns null on failure,
  // and the mangled name then stands in.
  std::unique_ptr<char, void (*)(void*)> text(abi::__cxa_demangle(mangled, nullptr, nullptr, nullptr), std::free);
  return text ? text.get() : mangled;
}

}  // namespace

// "clubs = 1, hearts" gives clubs 1 and hearts 2: a member without a number takes the one after
// its predecessor, starting from 0. The names are views into the list, which must outlive the
// members.
std::vector<EnumMember> ReadMembers(std::string_view list) {
  std::vector<EnumMember> members;
  std::int64_t value = 0;
  while (!list.empty()) {
    const auto end = std::min(list.find(','), list.size());
    const auto member = list.substr(0, end);
    list.remove_prefix(std::min(end + 1, list.size()));
    const auto at = member.find('=');
    if (at != member.npos) value = std::atoll(std::string(member.substr(at + 1)).c_str());
    const auto first = member.find_first_not_of(' ');
    // A blank part, as after a trailing comma, makes no member.
    if (first == member.npos) continue;
    members.push_back({member.substr(first, member.find_first_of(" =", first) - first), value++});
  }
  return members;
}

const EnumMember* EnumInfo::Find(std::int64_t value) const {
  const auto found = std::ranges::find(members, value, &EnumMember::value);
  return found == members.end() ? nullptr : &*found;
}

const EnumMember* EnumInfo::Find(std::string_view text) const {
  const auto found = std::ranges::find_if(members, [&](const EnumMember& member) { return member.name == text || member.wire == text; });
  return found == members.end() ? nullptr : &*found;
}

std::int64_t EnumNumber(const ValueType& type, const void* value) {
  switch (type.size) {
    case 1: return *static_cast<const std::int8_t*>(value);
    case 2: return *static_cast<const std::int16_t*>(value);
    case 4: return *static_cast<const std::int32_t*>(value);
    default: return *static_cast<const std::int64_t*>(value);
  }
}

// Copying the first bytes is enough: every target is little-endian.
void SetEnumNumber(const ValueType& type, void* value, std::int64_t number) { std::memcpy(value, &number, type.size); }

bool TypeInfo::Is(const TypeInfo& other) const {
  if (this == &other) return true;
  if (base && base->Is(other)) return true;
  return std::ranges::any_of(interfaces, [&](const TypeInfo* one) { return one->Is(other); });
}

std::vector<const TypeInfo*> TypeInfo::AllInterfaces() const {
  std::vector<const TypeInfo*> found;
  AddInterfaces(*this, found);
  return found;
}

// A field of the class hides one of the same name in a base. When nothing is found, the object
// pointer has still moved, to the start of the topmost base.
const FieldInfo* TypeInfo::FindField(std::string_view wanted, void*& object) const {
  const auto found = std::ranges::find(fields, wanted, &FieldInfo::name);
  if (found != fields.end()) return &*found;
  if (!base) return nullptr;
  object = static_cast<char*>(object) + baseOffset;
  return base->FindField(wanted, object);
}

const MethodInfo* TypeInfo::FindMethod(std::string_view wanted, void*& object) const {
  const auto found = std::ranges::find(methods, wanted, &MethodInfo::name);
  if (found != methods.end()) return &*found;
  if (!base) return nullptr;
  object = static_cast<char*>(object) + baseOffset;
  return base->FindMethod(wanted, object);
}

std::string Detail::Dotted(std::string_view cppName) {
  std::string name;
  for (std::size_t i = 0; i < cppName.size(); ++i) {
    const bool joins = cppName.substr(i).starts_with("::");
    name += joins ? '.' : cppName[i];
    // Skips the second colon, so "Engine::View" becomes "Engine.View".
    i += joins;
  }
  return name;
}

const TypeInfo& Detail::MakeType(void (*describe)(TypeInfo&)) {
  auto* made = new TypeInfo;  // never freed: it lives as long as the program
  describe(*made);
  // The name is filled by the first call on the Description, so an empty one means that the
  // description made none.
  if (made->name.empty()) throw std::logic_error("The description of a class says nothing, not even Plain");
  return *made;
}

void Detail::Enter(const TypeInfo& info) { Types().byType.emplace(info.type, &info); }

// The first class registered under a short name keeps it, since emplace leaves an existing entry
// alone.
void Detail::Register(const TypeInfo& info) { Types().byName.emplace(info.name, &info); }

std::size_t Detail::NextTypeIndex() {
  static std::size_t last = 0;
  return last++;
}

const TypeInfo* FindType(std::type_index type) {
  const auto found = Types().byType.find(type);
  return found == Types().byType.end() ? nullptr : found->second;
}

const TypeInfo* FindType(std::string_view name) {
  const auto found = Types().byName.find(name);
  return found == Types().byName.end() ? nullptr : found->second;
}

const TypeInfo& TypeOf(const Object& object) {
  const std::type_index type = typeid(object);
  if (const auto* known = FindType(type)) return *known;

  auto& made = Types().undescribed.emplace_back();
  made.fullName = Detail::Dotted(Demangled(type.name()));
  const std::string_view full = made.fullName;
  // The name is a view into fullName, which must not change afterwards. Without a dot, rfind gives
  // npos, and adding 1 wraps to 0, which takes the whole name.
  made.name = full.substr(full.rfind('.') + 1);
  made.type = type;
  Detail::Enter(made);
  return made;
}

}  // namespace Engine
