#pragma once

// The run-time description of a class: what data may read, write, fill and call. A class that data touches has
//
//   static void Describe(Engine::Description<Card>& d) {
//     d.Base<View>().Implements<ICard>();
//     d.Fields<&Card::rank, &Card::_title>();             // named as in the code
//     d.Wire<&Card::ownerId>("cid");                      // and by this name on the wire
//     d.Field<&Card::_events>({.injected = true});
//     d.Methods<&Card::OnClick>();
//   }
//
// A record without anything special needs one line in its source file:
//
//   FIELDS(Seat, &T::name, &T::chips)
//   FIELDS_OF(Answer, SeatAnswer, &T::seats)   // with a base
//
// and an enumeration is listed once:
//
//   ENUMERATION(Suit, clubs = 1, hearts)
//
// From these tables come templates, injection, JSON, copies, comparisons and the names in logs. They are
// ordinary data, so that the code that walks them is compiled once and not for each class.

#include <bit>
#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <typeindex>
#include <typeinfo>
#include <unordered_map>
#include <vector>

#include "Engine/Base/Object.h"

namespace Engine {

struct TypeInfo;
struct ValueType;
class JsonConverter;
struct MemberTable;

// ---- Enumerations

struct EnumMember {
  std::string_view name;
  std::int64_t value = 0;
  std::string_view wire = {};  // empty: the name
};

struct EnumInfo {
  std::string name;
  std::vector<EnumMember> members;

  const EnumMember* Find(std::int64_t value) const;
  // Finds a member by its name or wire name.
  const EnumMember* Find(std::string_view text) const;
};

template <class T>
concept DescribedEnum = std::is_enum_v<T> && requires(T value) { Members(value); };

template <auto Value>
constexpr std::string_view MemberName();

template <auto... Values>
std::vector<EnumMember> Enumerate() {
  return {EnumMember{MemberName<Values>(), static_cast<std::int64_t>(Values)}...};
}

// Parses the text between the braces of an enumeration; values are plain numbers.
std::vector<EnumMember> ReadMembers(std::string_view list);

#define ENUMERATION(Name, ...)                    \
  enum class Name : std::int32_t { __VA_ARGS__ }; \
  inline std::vector<Engine::EnumMember> Members(Name) { return Engine::ReadMembers(#__VA_ARGS__); }

template <DescribedEnum E>
const EnumInfo& EnumOf() {
  static const EnumInfo info{std::string(ShortTypeName<E>()), Members(E{})};
  return info;
}

// The member's name; its number for a value that is no member.
template <DescribedEnum E>
std::string EnumName(E value) {
  const auto* member = EnumOf<E>().Find(static_cast<std::int64_t>(value));
  return member ? std::string(member->name) : std::to_string(static_cast<std::int64_t>(value));
}

template <DescribedEnum E>
std::optional<E> EnumFrom(std::string_view text) {
  const auto* member = EnumOf<E>().Find(text);
  return member ? std::optional(static_cast<E>(member->value)) : std::nullopt;
}

// ---- Values

enum class Kind {
  Bool,
  Int32,
  UInt32,
  Int64,
  UInt64,
  Float,
  Double,
  String,
  Enum,
  Record,     // a class with a description, held in place
  List,       // vector
  Map,        // pairs of key and value
  Holder,     // none or one value: optional, shared_ptr, unique_ptr, and the program's own wrappers
  Reference,  // Ref to a node, component, service or asset
  Other,      // known by its C++ type alone: vectors, colours, JSON trees
};

// How to handle a value of some C++ type that is known only at run time. Operations that a kind doesn't have
// are null.
struct ValueType {
  Kind kind = Kind::Other;
  std::type_index type = typeid(void);
  std::size_t size = 0;
  std::size_t index = 0;  // counts the types, for tables beside this one

  const TypeInfo& (*record)() = nullptr;       // Record; Reference to a described class
  const ValueType& (*element)() = nullptr;     // List, Map, Holder
  const ValueType& (*key)() = nullptr;         // Map
  const EnumInfo& (*enumeration)() = nullptr;  // described Enum

  void* (*create)() = nullptr;
  void (*destroy)(void*) = nullptr;
  void (*copy)(void* to, const void* from) = nullptr;
  bool (*equal)(const void*, const void*) = nullptr;
  std::string (*text)(const void*, std::string_view format) = nullptr;  // by the type's own ToString

  std::size_t (*count)(const void*) = nullptr;    // List, Map; Holder: 0 or 1
  void* (*at)(void*, std::size_t) = nullptr;      // List: the element; Holder: the value
  void* (*append)(void*) = nullptr;               // List, Holder: a new element, to be filled
  void (*reserve)(void*, std::size_t) = nullptr;  // List
  void (*clear)(void*) = nullptr;                 // List, Map, Holder
  // Holder that shares its value: takes one made elsewhere, of its own class or a derived one.
  void (*share)(void*, std::shared_ptr<void> owner, void* value) = nullptr;
  void* (*insert)(void*, const void* key) = nullptr;  // Map: the value under a key, new if need be
  void (*walk)(const void*, void (*visit)(void* context, const void* key, const void* value),
               void* context) = nullptr;  // Map, in its own order
  void (*changed)(void*) = nullptr;       // Holder that tells others when it was filled

  // Reference: the object held (null when none), and setting it. The object given must be of the right class,
  // else false is returned and nothing changes.
  Object* (*object)(const void*) = nullptr;
  bool (*assign)(void*, Object*) = nullptr;
  std::string_view referenced = {};  // Reference: short name of the class
};

// The number of a value whose kind is Enum.
std::int64_t EnumNumber(const ValueType& type, const void* value);
void SetEnumNumber(const ValueType& type, void* value, std::int64_t number);

// Specialise for the program's own containers and wrappers: static void Fill(ValueType&).
template <class V>
struct ValueTraits {};

template <class V>
const ValueType& ValueTypeOf();

// ---- Classes

struct FieldMarks {
  std::string_view wire = {};                // name in JSON; empty: the field's own
  bool injected = false;                     // filled with a service
  bool notSerialized = false;                // neither read nor written as JSON, nor set by templates
  bool optional = false;                     // a template may leave this reference empty
  const JsonConverter* converter = nullptr;  // a JSON converter for this field alone
};

struct FieldInfo {
  std::string_view name;
  FieldMarks marks;
  const ValueType* type;
  std::ptrdiff_t offset;  // from the start of the class that lists the field

  std::string_view WireName() const { return marks.wire.empty() ? name : marks.wire; }
  void* In(void* object) const { return static_cast<char*>(object) + offset; }
  const void* In(const void* object) const { return static_cast<const char*>(object) + offset; }
};

struct MethodInfo {
  std::string_view name;
  const ValueType* argument;  // null: takes none
  void (*call)(void* object, const void* argument);
};

struct TypeInfo {
  std::string_view name;  // "VSLPopupService"
  std::string fullName;   // "Vostrel.VSLPopupService"
  std::type_index type = typeid(void);
  const TypeInfo* base = nullptr;
  std::ptrdiff_t baseOffset = 0;
  std::vector<const TypeInfo*> interfaces;  // listed by this class; see AllInterfaces
  std::vector<FieldInfo> fields;            // of this class alone; see ForEachField
  std::vector<MethodInfo> methods;

  void* (*create)() = nullptr;  // null for abstract classes
  void (*destroy)(void*) = nullptr;
  Object* (*createObject)() = nullptr;  // for classes derived from Object
  // Whether an object can be had as this class, by class or interface; null if not.
  void* (*cast)(Object*) = nullptr;

  // The run-time class and start of a record that is seen as this class; null when no record of it can be derived.
  struct Whole {
    const TypeInfo* type;
    void* record;
  };
  Whole (*whole)(void*) = nullptr;

  // How JSON finds the fields by wire name and by field name; made when first needed.
  mutable const MemberTable* wireMembers = nullptr;
  mutable const MemberTable* fieldMembers = nullptr;

  // Per-frame hooks that a component class overrides, so that the others cost nothing.
  bool updates = false, updatesLate = false;

  bool Is(const TypeInfo& other) const;
  // All interfaces, each once: the class's own first, then those of its bases.
  std::vector<const TypeInfo*> AllInterfaces() const;
  // Looks through the bases too. `object` moves to the start of the class that lists the field.
  const FieldInfo* FindField(std::string_view name, void*& object) const;
  const MethodInfo* FindMethod(std::string_view name, void*& object) const;

  // Visits every field, those of the bases first.
  template <class F>
  void ForEachField(void* object, F&& visit) const {
    if (base) base->ForEachField(object ? static_cast<char*>(object) + baseOffset : nullptr, visit);
    for (const auto& field : fields) visit(field, object);
  }
};

template <class T>
const TypeInfo& TypeOf();

// Finds a registered class by its short name; null when unknown.
const TypeInfo* FindType(std::string_view name);
// A class that was described or registered; null when unknown.
const TypeInfo* FindType(std::type_index type);
// The run-time class of an object. A class that was never described or registered has its name alone.
const TypeInfo& TypeOf(const Object& object);

namespace Detail {
const TypeInfo& MakeType(void (*describe)(TypeInfo&));
template <class T>
void FillType(TypeInfo& made);
void Enter(const TypeInfo& info);
void Register(const TypeInfo& info);
std::size_t NextTypeIndex();
}  // namespace Detail

// Makes a class known by its name, for templates. One line in the class's source file:
//   const Engine::Registered<ConfirmPopupDialog> registered;
template <class... T>
struct Registered {
  Registered() { (Detail::Register(TypeOf<T>()), ...); }
};

template <class T>
class Description {
 public:
  explicit Description(TypeInfo& info) : _info(info) {}

  // Describes a class that has no base, fields or methods to list.
  void Plain() { Info(); }

  template <class B>
  Description& Base() {
    static_assert(std::derived_from<T, B>);
    static_assert(requires(B* base) { static_cast<T*>(base); }, "a virtual base has no fixed place in the class");
    constexpr std::uintptr_t somewhere = 0x10000;
    Info().base = &TypeOf<B>();
    Info().baseOffset = reinterpret_cast<std::uintptr_t>(static_cast<B*>(reinterpret_cast<T*>(somewhere))) - somewhere;
    return *this;
  }
  template <class... I>
  Description& Implements() {
    (Info().interfaces.push_back(&TypeOf<I>()), ...);
    return *this;
  }
  template <auto Member>
  Description& Field(FieldMarks marks = {}) {
    Add(MemberName<Member>(), Member, marks);
    return *this;
  }
  template <auto... Members>
  Description& Fields() {
    (Field<Members>(), ...);
    return *this;
  }
  template <auto Member>
  Description& Wire(std::string_view name) {
    return Field<Member>({.wire = name});
  }
  // References that a template may leave empty.
  template <auto... Members>
  Description& Optional() {
    (Field<Members>({.optional = true}), ...);
    return *this;
  }
  template <auto... Members>
  Description& Injected() {
    (Field<Members>({.injected = true, .notSerialized = true}), ...);
    return *this;
  }
  template <auto... Members>
  Description& Methods() {
    (AddMethod<Members>(Members), ...);
    return *this;
  }

 private:
  template <class V, class C>
  void Add(std::string_view name, V C::* member, FieldMarks marks) {
    // A pointer to a data member is its offset (Itanium C++ ABI, which every phone and PC target here uses).
    V T::* own = member;
    Info().fields.push_back({name, marks, &ValueTypeOf<V>(), std::bit_cast<std::ptrdiff_t>(own)});
  }
  template <auto Member, class R, class C>
  void AddMethod(R (C::*)()) {
    Info().methods.push_back({MemberName<Member>(), nullptr, [](void* object, const void*) { (static_cast<T*>(object)->*Member)(); }});
  }
  template <auto Member, class R, class C, class A>
  void AddMethod(R (C::*)(A)) {
    using V = std::remove_cvref_t<A>;
    Info().methods.push_back({MemberName<Member>(), &ValueTypeOf<V>(), [](void* object, const void* argument) {
                                (static_cast<T*>(object)->*Member)(*static_cast<const V*>(argument));
                              }});
  }

  // The type's basics are filled by the first call of its description, so that only the source file with the description
  // compiles that code, and not every file that knows the class.
  TypeInfo& Info() {
    if (_info.name.empty()) Detail::FillType<T>(_info);
    return _info;
  }

  TypeInfo& _info;
};

// ---- How it is made

template <auto Value>
constexpr std::string_view MemberName() {
  constexpr std::string_view function = __PRETTY_FUNCTION__;
  constexpr auto start = function.find("Value = ") + 8;
  constexpr auto end = function.find_first_of(";]", start);
  constexpr auto raw = function.substr(start, end - start);
  return raw.substr(raw.rfind(':') + 1);
}

// True for a class with a description of its own; an inherited one describes the base.
template <class T>
concept Described = requires(Description<T>& d) { T::Describe(d); };

namespace Detail {

template <class T>
void FillType(TypeInfo& made) {
  made.name = ShortTypeName<T>();
  made.fullName = FullTypeName<T>();
  made.type = typeid(T);
  if constexpr (std::is_default_constructible_v<T> && !std::is_abstract_v<T>) {
    made.create = []() -> void* { return new T(); };
    made.destroy = [](void* object) { delete static_cast<T*>(object); };
    if constexpr (std::derived_from<T, Object>) made.createObject = []() -> Object* { return new T(); };
  }
  if constexpr (std::is_polymorphic_v<T>) {
    made.cast = [](Object* object) -> void* { return dynamic_cast<T*>(object); };
    made.whole = [](void* record) -> TypeInfo::Whole {
      T& seen = *static_cast<T*>(record);
      return {FindType(typeid(seen)), dynamic_cast<void*>(&seen)};
    };
  }
  if constexpr (requires { T::FillHooks(static_cast<T*>(nullptr), made); }) {
    T::FillHooks(static_cast<T*>(nullptr), made);
  }
  Enter(made);
}

}  // namespace Detail

template <class T>
const TypeInfo& TypeOf() {
  static const TypeInfo& info = Detail::MakeType([](TypeInfo& made) {
    Description<T> description(made);
    if constexpr (Described<T>) T::Describe(description);
    else description.Plain();
  });
  return info;
}

namespace Detail {

template <class V>
constexpr Kind ScalarKind() {
  if constexpr (std::is_same_v<V, bool>) return Kind::Bool;
  else if constexpr (std::is_enum_v<V>) return Kind::Enum;
  else if constexpr (std::is_same_v<V, float>) return Kind::Float;
  else if constexpr (std::is_same_v<V, double>) return Kind::Double;
  else if constexpr (std::is_same_v<V, std::string>) return Kind::String;
  else if constexpr (std::is_integral_v<V> && sizeof(V) == 4) return std::is_signed_v<V> ? Kind::Int32 : Kind::UInt32;
  else if constexpr (std::is_integral_v<V> && sizeof(V) == 8) return std::is_signed_v<V> ? Kind::Int64 : Kind::UInt64;
  else if constexpr (Described<V>) return Kind::Record;
  else return Kind::Other;
}

}  // namespace Detail

template <class V>
const ValueType& ValueTypeOf() {
  static const ValueType& type = []() -> const ValueType& {
    static ValueType made;
    made.kind = Detail::ScalarKind<V>();
    made.type = typeid(V);
    made.size = sizeof(V);
    made.index = Detail::NextTypeIndex();
    if constexpr (std::is_default_constructible_v<V>) {
      made.create = []() -> void* { return new V(); };
      made.destroy = [](void* value) { delete static_cast<V*>(value); };
    }
    if constexpr (std::is_copy_assignable_v<V>) {
      made.copy = [](void* to, const void* from) { *static_cast<V*>(to) = *static_cast<const V*>(from); };
    }
    if constexpr (std::is_arithmetic_v<V> || std::is_enum_v<V> || std::is_same_v<V, std::string> ||
                  (Detail::ScalarKind<V>() == Kind::Other && requires(const V& v) { { v == v } -> std::same_as<bool>; } &&
                   !requires { &ValueTraits<V>::Fill; })) {
      made.equal = [](const void* a, const void* b) { return *static_cast<const V*>(a) == *static_cast<const V*>(b); };
    }
    if constexpr (requires(const V& v, std::string_view format) {
                    { v.ToString(format) } -> std::convertible_to<std::string>;
                  }) {
      made.text = [](const void* v, std::string_view format) -> std::string { return static_cast<const V*>(v)->ToString(format); };
    } else if constexpr (requires(const V& v) {
                           { v.ToString() } -> std::convertible_to<std::string>;
                         }) {
      made.text = [](const void* v, std::string_view) -> std::string { return static_cast<const V*>(v)->ToString(); };
    }
    if constexpr (DescribedEnum<V>) made.enumeration = &EnumOf<V>;
    if constexpr (Described<V>) made.record = &TypeOf<V>;
    if constexpr (requires { &ValueTraits<V>::Fill; }) ValueTraits<V>::Fill(made);
    return made;
  }();
  return type;
}

template <class E, class A>
struct ValueTraits<std::vector<E, A>> {
  static_assert(!std::is_same_v<E, bool>, "vector<bool> has no elements to point at: use a list of int32");
  using V = std::vector<E, A>;
  static void Fill(ValueType& type) {
    type.kind = Kind::List;
    type.element = &ValueTypeOf<E>;
    type.count = [](const void* list) { return static_cast<const V*>(list)->size(); };
    type.at = [](void* list, std::size_t i) -> void* { return &(*static_cast<V*>(list))[i]; };
    type.reserve = [](void* list, std::size_t count) { static_cast<V*>(list)->reserve(count); };
    type.clear = [](void* list) { static_cast<V*>(list)->clear(); };
    if constexpr (std::is_default_constructible_v<E>) {
      type.append = [](void* list) -> void* { return &static_cast<V*>(list)->emplace_back(); };
    }
  }
};

namespace Detail {
template <class V>
struct MapTraits {
  static void Fill(ValueType& type) {
    type.kind = Kind::Map;
    type.key = &ValueTypeOf<typename V::key_type>;
    type.element = &ValueTypeOf<typename V::mapped_type>;
    type.count = [](const void* map) { return static_cast<const V*>(map)->size(); };
    type.clear = [](void* map) { static_cast<V*>(map)->clear(); };
    type.insert = [](void* map, const void* key) -> void* {
      return &(*static_cast<V*>(map))[*static_cast<const typename V::key_type*>(key)];
    };
    type.walk = [](const void* map, void (*visit)(void*, const void*, const void*), void* context) {
      for (const auto& [key, value] : *static_cast<const V*>(map)) visit(context, &key, &value);
    };
  }
};

template <class E>
void Renew(std::optional<E>& holder) {
  holder = E{};
}
template <class E>
void Renew(std::shared_ptr<E>& holder) {
  if constexpr (std::is_default_constructible_v<E>) holder = std::make_shared<E>();
}

template <class V, class E>
struct HolderTraits {
  static void Fill(ValueType& type) {
    type.kind = Kind::Holder;
    type.element = &ValueTypeOf<E>;
    type.count = [](const void* holder) -> std::size_t { return *static_cast<const V*>(holder) ? 1 : 0; };
    type.at = [](void* holder, std::size_t) -> void* { return &**static_cast<V*>(holder); };
    type.clear = [](void* holder) { static_cast<V*>(holder)->reset(); };
    type.append = [](void* holder) -> void* {
      Renew(*static_cast<V*>(holder));
      return &**static_cast<V*>(holder);
    };
  }
};
}  // namespace Detail

template <class K, class E, class C, class A>
struct ValueTraits<std::map<K, E, C, A>> : Detail::MapTraits<std::map<K, E, C, A>> {};
template <class K, class E, class H, class Q, class A>
struct ValueTraits<std::unordered_map<K, E, H, Q, A>> : Detail::MapTraits<std::unordered_map<K, E, H, Q, A>> {};
template <class E>
struct ValueTraits<std::optional<E>> : Detail::HolderTraits<std::optional<E>, E> {};
template <class E>
struct ValueTraits<std::shared_ptr<E>> {
  static void Fill(ValueType& type) {
    Detail::HolderTraits<std::shared_ptr<E>, E>::Fill(type);
    if constexpr (!std::is_default_constructible_v<E>) type.append = nullptr;
    type.share = [](void* holder, std::shared_ptr<void> owner, void* value) {
      *static_cast<std::shared_ptr<E>*>(holder) = std::shared_ptr<E>(std::move(owner), static_cast<E*>(value));
    };
  }
};

template <class T>
struct ValueTraits<Ref<T>> {
  static void Fill(ValueType& type) {
    type.kind = Kind::Reference;
    type.referenced = ShortTypeName<T>();
    type.record = &TypeOf<T>;
    type.object = [](const void* ref) -> Object* {
      T* object = static_cast<const Ref<T>*>(ref)->Get();
      if constexpr (std::derived_from<T, Object>) return object;
      else return dynamic_cast<Object*>(object);
    };
    type.assign = [](void* ref, Object* object) {
      T* right = dynamic_cast<T*>(object);
      if (object && !right) return false;
      *static_cast<Ref<T>*>(ref) = right;
      return true;
    };
  }
};

// ---- Records in one line

#define FIELDS(Type, ...)                             \
  void Type::Describe(Engine::Description<Type>& d) { \
    using T = Type;                                   \
    d.Fields<__VA_ARGS__>();                          \
  }
#define FIELDS_OF(BaseType, Type, ...)                \
  void Type::Describe(Engine::Description<Type>& d) { \
    using T = Type;                                   \
    d.Base<BaseType>().Fields<__VA_ARGS__>();         \
  }

}  // namespace Engine
