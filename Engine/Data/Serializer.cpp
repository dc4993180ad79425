#include "Engine/Data/Serializer.h"

#include <boost/json/monotonic_resource.hpp>
#include <cmath>

#include "Engine/Base/Report.h"
#include "Engine/Data/Boxed.h"
#include "Engine/Data/DateTime.h"
#include "Engine/Data/Format.h"

namespace Engine {

// The fields of a class and its bases by their names in JSON.
struct MemberTable {
  struct Member {
    std::string_view name;
    const FieldInfo* field;
    std::ptrdiff_t offset;
  };
  std::vector<Member> members;
  std::vector<std::int16_t> slots;  // by the name's hash; -1: free

  // Capital letters hash as small ones.
  static std::size_t Hash(std::string_view name) {
    std::uint64_t first = 0, last = 0;
    if (name.size() >= 8) {
      std::memcpy(&first, name.data(), 8);
      std::memcpy(&last, name.data() + name.size() - 8, 8);
    } else {
      for (const char c : name) first = first << 8 | static_cast<unsigned char>(c);
    }
    constexpr std::uint64_t small = 0x2020202020202020, mix = 0x9E3779B97F4A7C15;
    return (((first | small) * mix ^ (last | small)) * mix + name.size() * mix) >> 40;
  }

  const Member* Find(std::string_view name, bool anyCase) const {
    const Member* similar = nullptr;
    const auto mask = slots.size() - 1;
    for (auto at = Hash(name) & mask; slots[at] >= 0; at = (at + 1) & mask) {
      const auto& member = members[slots[at]];
      if (member.name == name) return &member;
      if (anyCase && !similar && Same(member.name, name)) similar = &member;
    }
    return similar;
  }

  static bool Same(std::string_view a, std::string_view b) {
    const auto small = [](char c) { return c >= 'A' && c <= 'Z' ? c + 32 : c; };
    return std::ranges::equal(a, b, [&](char x, char y) { return small(x) == small(y); });
  }

  static void List(const TypeInfo& type, std::ptrdiff_t offset, bool fieldNames, std::vector<Member>& members) {
    if (type.base) List(*type.base, offset + type.baseOffset, fieldNames, members);
    for (const auto& field : type.fields) {
      if (field.marks.notSerialized || field.type->kind == Kind::Reference) continue;
      const Member member{fieldNames ? field.name : field.WireName(), &field, offset + field.offset};
      const auto hidden = std::ranges::find(members, member.name, &Member::name);
      if (hidden == members.end()) members.push_back(member);
      else *hidden = member;
    }
  }

  static const MemberTable& Of(const TypeInfo& type, bool fieldNames) {
    auto& known = fieldNames ? type.fieldMembers : type.wireMembers;
    if (known) return *known;
    auto* made = new MemberTable;  // lives as long as the class's description
    List(type, 0, fieldNames, made->members);
    made->slots.assign(std::bit_ceil(made->members.size() * 2 + 1), -1);
    for (std::size_t i = 0; i < made->members.size(); ++i) {
      auto at = Hash(made->members[i].name) & (made->slots.size() - 1);
      while (made->slots[at] >= 0) at = (at + 1) & (made->slots.size() - 1);
      made->slots[at] = static_cast<std::int16_t>(i);
    }
    known = made;
    return *made;
  }
};

namespace {

std::string_view TypeLabel(const ValueType& type) {
  switch (type.kind) {
    case Kind::Bool: return "Boolean";
    case Kind::Int32: return "Int32";
    case Kind::UInt32: return "UInt32";
    case Kind::Int64: return "Int64";
    case Kind::UInt64: return "UInt64";
    case Kind::Float: return "Single";
    case Kind::Double: return "Double";
    case Kind::String: return "String";
    case Kind::Enum: return type.enumeration ? std::string_view(type.enumeration().name) : "enumeration";
    case Kind::Record: return type.record().name;
    case Kind::List: return "list";
    case Kind::Map: return "dictionary";
    default: return "its type";
  }
}

[[noreturn]] void Misfits(const Json& token, const ValueType& type) {
  throw JsonError::Misfit(Outline(token) + " is no " + std::string(TypeLabel(type)));
}

// The Assign functions return false when the value doesn't fit.
template <class N>
bool Assign(double number, N& value) {
  if constexpr (std::is_floating_point_v<N>) {
    value = static_cast<N>(number);
    return true;
  } else {
    const double whole = std::nearbyint(number);
    const double end = std::ldexp(1.0, std::numeric_limits<N>::digits);
    if (!(whole < end && whole >= (std::is_signed_v<N> ? -end : 0.0))) return false;
    value = static_cast<N>(whole);
    return true;
  }
}

void ReportUnknownName(std::string_view text, const ValueType& type) {
  ReportError(Format("An unknown {0} of {1} letters", type.enumeration().name, text.size()));
}

template <class N>
bool FromText(std::string_view text, N& value) {
  if (const auto number = ParseNumber<N>(text)) {
    value = *number;
    return true;
  }
  if constexpr (std::is_floating_point_v<N>) return false;
  const auto number = ParseNumber<double>(text);
  return number && Assign(*number, value);
}

template <class N>
bool FromToken(const Json& token, N& value) {
  const auto whole = [&](auto number) {
    if constexpr (std::is_integral_v<N>) {
      if (!std::in_range<N>(number)) return false;
    }
    value = static_cast<N>(number);
    return true;
  };
  switch (token.kind()) {
    case boost::json::kind::int64: return whole(token.get_int64());
    case boost::json::kind::uint64: return whole(token.get_uint64());
    case boost::json::kind::double_: return Assign(token.get_double(), value);
    case boost::json::kind::string: return FromText(token.get_string(), value);
    case boost::json::kind::bool_: value = token.get_bool(); return true;
    default: return false;
  }
}

bool FromText(std::string_view text, bool& value) {
  text = Trimmed(text);
  if (MemberTable::Same(text, "true") || text == "1") return value = true;
  if (!MemberTable::Same(text, "false") && text != "0") return false;
  value = false;
  return true;
}

// The value of a member's name or number; of several, parted by commas, all their flags.
std::optional<std::int64_t> EnumNumberFrom(std::string_view text, const ValueType& type) {
  if (const auto comma = text.find(','); comma != text.npos) {
    const auto first = EnumNumberFrom(Trimmed(text.substr(0, comma)), type);
    const auto others = EnumNumberFrom(Trimmed(text.substr(comma + 1)), type);
    return first && others ? std::optional(*first | *others) : std::nullopt;
  }
  if (const auto number = ParseNumber<std::int64_t>(text)) return number;
  if (!type.enumeration) return std::nullopt;
  if (const auto* member = type.enumeration().Find(text)) return member->value;
  const auto& members = type.enumeration().members;
  const auto similar = std::ranges::find_if(members, [&](const auto& one) { return MemberTable::Same(one.name, text); });
  return similar == members.end() ? std::nullopt : std::optional(similar->value);
}

bool FromText(std::string_view text, const ValueType& type, void* value) {
  if (type.kind == Kind::String) {
    static_cast<std::string*>(value)->assign(text);
    return true;
  }
  if (type.kind == Kind::Enum) {
    const auto number = EnumNumberFrom(text, type);
    if (number) SetEnumNumber(type, value, *number);
    return number.has_value();
  }
  switch (type.kind) {
    case Kind::Int32: return FromText(text, *static_cast<std::int32_t*>(value));
    case Kind::UInt32: return FromText(text, *static_cast<std::uint32_t*>(value));
    case Kind::Int64: return FromText(text, *static_cast<std::int64_t*>(value));
    case Kind::UInt64: return FromText(text, *static_cast<std::uint64_t*>(value));
    case Kind::Bool: return FromText(text, *static_cast<bool*>(value));
    default: return false;
  }
}

// A whole double is written as "5.0": so the reader can tell it from a whole number.
void AppendNumber(double number, std::string& text) {
  if (!std::isfinite(number)) {
    text += std::isnan(number) ? "\"NaN\"" : number < 0 ? "\"-Infinity\"" : "\"Infinity\"";
    return;
  }
  char buffer[32];
  const std::string_view digits(buffer, std::to_chars(buffer, std::end(buffer), number).ptr - buffer);
  text += digits;
  if (digits.find_first_of(".e") == digits.npos) text += ".0";
}

void AppendString(std::string_view value, std::string& text) {
  text += '"';
  for (const char c : value) {
    constexpr std::string_view from = "\"\\\b\f\n\r\t", to = "\"\\bfnrt";
    if (const auto at = from.find(c); at != from.npos) {
      text += '\\';
      text += to[at];
    } else if (static_cast<unsigned char>(c) < 0x20) {
      text += Format("\\u{0:x4}", static_cast<int>(c));
    } else {
      text += c;
    }
  }
  text += '"';
}

void Append(const Json& json, std::string& text, bool indented, int depth) {
  const auto line = [&](int at) {
    if (indented) text.append("\n").append(2 * at, ' ');
  };
  const auto list = [&](char open, const auto& items, char close, auto&& each) {
    text += open;
    bool first = true;
    for (const auto& item : items) {
      if (!std::exchange(first, false)) text += ',';
      line(depth + 1);
      each(item);
    }
    if (!first) line(depth);
    text += close;
  };
  switch (json.kind()) {
    case boost::json::kind::null: text += "null"; break;
    case boost::json::kind::bool_: text += json.get_bool() ? "true" : "false"; break;
    case boost::json::kind::int64: text += std::to_string(json.get_int64()); break;
    case boost::json::kind::uint64: text += std::to_string(json.get_uint64()); break;
    case boost::json::kind::double_: AppendNumber(json.get_double(), text); break;
    case boost::json::kind::string: AppendString(json.get_string(), text); break;
    case boost::json::kind::array:
      list('[', json.get_array(), ']', [&](const Json& item) { Append(item, text, indented, depth + 1); });
      break;
    case boost::json::kind::object:
      list('{', json.get_object(), '}', [&](const auto& member) {
        AppendString(member.key(), text);
        text += indented ? ": " : ":";
        Append(member.value(), text, indented, depth + 1);
      });
      break;
  }
}

// Half an emoji, left over where the other side cut a name, would make the whole text unreadable.
std::string WithoutLoneSurrogates(std::string_view text) {
  std::string clean(text);
  const auto unit = [&](std::size_t at) {
    unsigned value = 0;
    if (at + 6 > clean.size() || clean[at] != '\\' || clean[at + 1] != 'u') return 0u;
    std::from_chars(&clean[at + 2], &clean[at] + 6, value, 16);
    return value;
  };
  for (std::size_t at = clean.find('\\'); at < clean.size(); at = clean.find('\\', at)) {
    const unsigned value = unit(at), next = unit(at + 6);
    const bool high = value >= 0xD800 && value < 0xDC00, low = value >= 0xDC00 && value < 0xE000;
    if (high && next >= 0xDC00 && next < 0xE000) {
      at += 12;
      continue;
    }
    if (high || low) clean.replace(at, 6, "\\ufffd");
    at += 2;
  }
  return clean;
}

Json Parse(std::string_view text, boost::json::storage_ptr storage) {
  const boost::json::parse_options options{.max_depth = 128, .allow_invalid_utf8 = true};
  boost::json::error_code error;
  auto parsed = boost::json::parse(text, error, storage, options);
  if (error && text.find("\\u") != text.npos) {
    if (const auto clean = WithoutLoneSurrogates(text); clean != text) {
      parsed = boost::json::parse(clean, error, storage, options);
    }
  }
  if (error) throw JsonError("The text is no JSON: " + error.message());
  return parsed;
}

// ---- Types that no description tells about

class JsonTrees : public ConverterOf<Json> {
  bool Read(const Json& token, Json& value, const JsonSerializer&) const override {
    value = token;
    return true;
  }
  Json Write(const Json& value, const JsonSerializer&) const override { return value; }
};

class JsonObjects : public ConverterOf<JsonObject> {
  bool Read(const Json& token, JsonObject& value, const JsonSerializer&) const override {
    if (!token.is_object()) throw JsonError::Misfit("Unexpected token type: " + std::string(TokenName(token)));
    value = token.get_object();
    return true;
  }
  Json Write(const JsonObject& value, const JsonSerializer&) const override { return value; }
};

class AnyValues : public ConverterOf<Boxed> {
  bool Read(const Json& token, Boxed& value, const JsonSerializer&) const override {
    switch (token.kind()) {
      case boost::json::kind::null: return false;
      case boost::json::kind::bool_: value = token.get_bool(); break;
      case boost::json::kind::int64: value = token.get_int64(); break;
      case boost::json::kind::uint64: value = token.get_uint64(); break;
      case boost::json::kind::double_: value = token.get_double(); break;
      case boost::json::kind::string: value = std::string_view(token.get_string()); break;
      default: value = Json(token, boost::json::storage_ptr());
    }
    return true;
  }
  Json Write(const Boxed& value, const JsonSerializer& serializer) const override {
    return value.IsNone() ? Json() : serializer.Write(*value.Type(), value.Data());
  }
};

class IsoDates : public ConverterOf<DateTime> {
  bool Read(const Json& token, DateTime& value, const JsonSerializer&) const override {
    const auto read = token.is_string() ? DateTime::Parse(token.get_string()) : std::nullopt;
    if (!read) throw JsonError::Misfit(Outline(token) + " is no DateTime");
    value = *read;
    return true;
  }
  Json Write(const DateTime& value, const JsonSerializer&) const override { return Json(value.ToIso()); }
};

// Vectors, colours and rectangles: numbers with names.
template <class V, auto... Parts>
class Components : public ConverterOf<V> {
  bool Read(const Json& token, V& value, const JsonSerializer& serializer) const override {
    if (token.is_null()) return false;
    if (!token.is_object()) throw JsonError::Misfit("Unexpected token type: " + std::string(TokenName(token)));
    const auto part = [&](std::string_view name, auto& number) {
      if (const auto* found = token.get_object().if_contains(name)) serializer.ReadJson(*found, number);
    };
    (part(MemberName<Parts>(), value.*Parts), ...);
    return true;
  }
  Json Write(const V& value, const JsonSerializer& serializer) const override {
    JsonObject object;
    (object.emplace(MemberName<Parts>(), serializer.Write(value.*Parts)), ...);
    return object;
  }
};

const JsonSerializer::Converters& BuiltIn() {
  static const JsonSerializer::Converters all = [] {
    JsonSerializer::Converters made;
    const auto add = [&]<class... C>(C... converter) { (made.push_back(std::make_shared<const C>(converter)), ...); };
    add(JsonTrees(), JsonObjects(), AnyValues(), IsoDates(), Components<Vector2, &Vector2::x, &Vector2::y>(),
        Components<Vector2Int, &Vector2Int::x, &Vector2Int::y>(), Components<Vector3, &Vector3::x, &Vector3::y, &Vector3::z>(),
        Components<Vector3Int, &Vector3Int::x, &Vector3Int::y, &Vector3Int::z>(),
        Components<Color, &Color::r, &Color::g, &Color::b, &Color::a>(),
        Components<Rect, &Rect::x, &Rect::y, &Rect::width, &Rect::height>());
    return made;
  }();
  return all;
}

// A value as a text of its own: enumerations by name.
std::string KeyText(const ValueType& type, const void* value) {
  switch (type.kind) {
    case Kind::String: return *static_cast<const std::string*>(value);
    case Kind::Enum: {
      const auto number = EnumNumber(type, value);
      const auto* member = type.enumeration ? type.enumeration().Find(number) : nullptr;
      if (!member) return std::to_string(number);
      return std::string(member->wire.empty() ? member->name : member->wire);
    }
    default: return JsonText(FieldNameJson().Write(type, value));
  }
}

// Where `object` of class `from` begins as class `to`; null when `from` isn't derived from it.
void* Upcast(const TypeInfo& from, void* object, const TypeInfo& to) {
  if (&from == &to) return object;
  return from.base ? Upcast(*from.base, static_cast<char*>(object) + from.baseOffset, to) : nullptr;
}

}  // namespace

// ---- Errors and texts

JsonError JsonError::Misfit(std::string why) {
  JsonError error(why);
  error._isMisfit = true;
  return error;
}

void JsonError::Within(std::string_view member) {
  if (!_isMisfit) return;
  const bool joined = _path.empty() || _path.starts_with('[');
  _path = std::string(member) + (joined ? "" : ".") + _path;
  _text = std::string(std::runtime_error::what()) + ", at " + _path;
}

Json ParseJson(std::string_view text) { return Parse(text, {}); }

std::string JsonText(const Json& json, bool indented) {
  std::string text;
  Append(json, text, indented, 0);
  return text;
}

std::string_view TokenName(const Json& token) {
  switch (token.kind()) {
    case boost::json::kind::null: return "Null";
    case boost::json::kind::bool_: return "Boolean";
    case boost::json::kind::int64:
    case boost::json::kind::uint64: return "Integer";
    case boost::json::kind::double_: return "Float";
    case boost::json::kind::string: return "String";
    case boost::json::kind::array: return "StartArray";
    case boost::json::kind::object: return "StartObject";
  }
  return "";
}

std::string Outline(const Json& token) {
  const auto size = token.is_string() ? token.get_string().size() : JsonText(token).size();
  return std::string(TokenName(token)) + " (" + std::to_string(size) + " bytes)";
}

// ---- Converters

bool JsonConverter::Read(const Json&, const ValueType&, void*, const JsonSerializer&) const {
  throw std::logic_error("This converter is write-only");
}

Json JsonConverter::Write(const ValueType&, const void*, const JsonSerializer&) const {
  throw std::logic_error("This converter is read-only");
}

const TypeInfo* SharedClass(const ValueType& type) {
  if (!type.share) return nullptr;
  const auto& element = type.element();
  return element.kind == Kind::Record ? &element.record() : nullptr;
}

TypeInfo::Whole WholeOf(const TypeInfo& seenAs, void* record) {
  if (!seenAs.whole) return {&seenAs, record};
  const auto whole = seenAs.whole(record);
  if (!whole.type) throw std::logic_error("A class derived from " + std::string(seenAs.name) + " isn't registered");
  return whole;
}

bool Share(const ValueType& type, void* value, std::shared_ptr<void> record, const TypeInfo& seenAs) {
  const auto* wanted = SharedClass(type);
  if (!wanted) return false;
  const auto [recordClass, whole] = WholeOf(seenAs, record.get());
  void* seen = Upcast(*recordClass, whole, *wanted);
  if (seen) type.share(value, std::move(record), seen);
  return seen;
}

JsonSerializer::JsonSerializer(JsonManner manner, Converters converters) : _manner(manner), _converters(std::move(converters)) {}

void JsonSerializer::AddConverters(const Converters& converters) {
  _converters.insert(_converters.end(), converters.begin(), converters.end());
  _chosen.clear();
}

const JsonConverter* JsonSerializer::ConverterFor(const ValueType& type) const {
  if (type.index < _chosen.size() && _chosen[type.index]) return *_chosen[type.index];
  const JsonConverter* chosen = nullptr;
  for (const auto* all : {&_converters, &BuiltIn()}) {
    for (const auto& one : *all) {
      if (!chosen && one->CanConvert(type)) chosen = one.get();
    }
  }
  if (type.index >= _chosen.size()) _chosen.resize(type.index + 50);
  _chosen[type.index] = chosen;
  return chosen;
}

// ---- Reading

// Whether unknown names of an enumeration are tolerated: a newer server may have more members.
bool JsonSerializer::TakesUnknownNames(const ValueType& type) const {
  return type.kind == Kind::Enum && type.enumeration && !_manner.knowsAllNames && !_manner.keepsMisfits;
}

// Runs one step of reading. A JsonError gets its place added, or is dropped when misfits are tolerated.
template <class Where, class F>
void JsonSerializer::Step(const Where& where, F&& read) const {
  try {
    read();
  } catch (JsonError& error) {
    if (_manner.keepsMisfits) return;
    error.Within(where);
    throw;
  }
}

bool JsonSerializer::ReadText(std::string_view text, const ValueType& type, void* value) const {
  if (Trimmed(text).empty()) return false;
  // One block for the whole tree, which goes with it.
  boost::json::monotonic_resource storage(text.size() * 2);
  return ReadJson(Parse(text, &storage), type, value);
}

bool JsonSerializer::ReadJson(const Json& token, const ValueType& type, void* value) const {
  const auto* converter = ConverterFor(type);
  if (converter && converter->CanRead()) return converter->Read(token, type, value, *this);
  return ReadUsual(token, type, value);
}

bool JsonSerializer::ReadUsual(const Json& token, const ValueType& type, void* value) const {
  if (token.is_null() && type.kind != Kind::Holder) return false;
  bool fits = false;
  switch (type.kind) {
    case Kind::Bool:
      if (token.is_string()) fits = FromText(token.get_string(), *static_cast<bool*>(value));
      else if (token.is_bool()) fits = true, *static_cast<bool*>(value) = token.get_bool();
      else if (token.is_number()) fits = true, *static_cast<bool*>(value) = token.to_number<double>() != 0;
      break;
    case Kind::Int32: fits = FromToken(token, *static_cast<std::int32_t*>(value)); break;
    case Kind::UInt32: fits = FromToken(token, *static_cast<std::uint32_t*>(value)); break;
    case Kind::Int64: fits = FromToken(token, *static_cast<std::int64_t*>(value)); break;
    case Kind::UInt64: fits = FromToken(token, *static_cast<std::uint64_t*>(value)); break;
    case Kind::Float: fits = FromToken(token, *static_cast<float*>(value)); break;
    case Kind::Double: fits = FromToken(token, *static_cast<double*>(value)); break;
    case Kind::String:
      fits = !token.is_structured();
      if (token.is_string()) static_cast<std::string*>(value)->assign(token.get_string().data(), token.get_string().size());
      else if (fits) *static_cast<std::string*>(value) = JsonText(token);
      break;
    case Kind::Enum:
      if (std::int64_t number; token.is_string()) {
        const std::string_view text = token.get_string();
        fits = FromText(text, type, value);
        if (fits || Trimmed(text).empty() || !TakesUnknownNames(type)) break;
        ReportUnknownName(text, type);
        SetEnumNumber(type, value, type.enumeration().members.front().value);
        fits = true;
      } else if ((fits = FromToken(token, number))) SetEnumNumber(type, value, number);
      break;
    case Kind::Record:
      if (!(fits = token.is_object())) break;
      ReadMembers(token.get_object(), type.record(), value);
      break;
    case Kind::List: {
      if (!(fits = token.is_array() && type.append)) break;
      const auto& array = token.get_array();
      const auto& element = type.element();
      type.clear(value);
      if (type.reserve) type.reserve(value, array.size());
      for (std::size_t i = 0; i < array.size(); ++i) {
        void* item = type.append(value);
        Step(i, [&] { ReadJson(array[i], element, item); });
      }
      break;
    }
    case Kind::Map: {
      if (!(fits = token.is_object())) break;
      const auto& keys = type.key();
      const std::unique_ptr<void, void (*)(void*)> key(keys.create(), keys.destroy);
      type.clear(value);
      for (const auto& member : token.get_object()) {
        Step(member.key(), [&] {
          if (!FromText(member.key(), keys, key.get())) {
            if (!TakesUnknownNames(keys)) Misfits(Json(member.key()), keys);
            return ReportUnknownName(member.key(), keys);
          }
          ReadJson(member.value(), type.element(), type.insert(value, key.get()));
        });
      }
      break;
    }
    case Kind::Holder:
      type.clear(value);
      if (token.is_null()) return false;
      if (!(fits = type.append)) break;
      if (!ReadJson(token, type.element(), type.append(value))) type.clear(value);
      else if (type.changed) type.changed(value);
      break;
    default: throw std::logic_error("JSON has no form for a value of this type: " + std::string(type.type.name()));
  }
  if (!fits) {
    if (token.is_string() && Trimmed(token.get_string()).empty()) return false;
    Misfits(token, type);
  }
  return true;
}

void JsonSerializer::ReadMembers(const JsonObject& object, const TypeInfo& type, void* record) const {
  const auto& table = MemberTable::Of(type, _manner.fieldNames);
  const auto* expected = table.members.data();
  const auto* end = expected + table.members.size();
  for (const auto& [key, token] : object) {
    const std::string_view name = key;
    // Members mostly come in the order of the fields.
    const auto* member = expected != end && expected->name == name ? expected : table.Find(name, !_manner.fieldNames);
    if (!member) continue;
    expected = member + 1;
    if (_manner.skipsNulls && token.is_null()) continue;
    void* value = static_cast<char*>(record) + member->offset;
    const auto& field = *member->field;
    const auto* converter = _manner.fieldNames ? nullptr : field.marks.converter;
    Step(name, [&] {
      if (converter && converter->CanRead()) converter->Read(token, *field.type, value, *this);
      else ReadJson(token, *field.type, value);
    });
  }
}

// ---- Writing

Json JsonSerializer::Write(const ValueType& type, const void* value) const {
  const auto* converter = ConverterFor(type);
  if (converter && converter->CanWrite()) return converter->Write(type, value, *this);
  return WriteUsual(type, value);
}

Json JsonSerializer::WriteUsual(const ValueType& type, const void* value) const {
  const auto as = [&]<class V>(V) -> const V& { return *static_cast<const V*>(value); };
  switch (type.kind) {
    case Kind::Bool: return as(bool());
    case Kind::Int32: return as(std::int32_t());
    case Kind::UInt32: return as(std::uint32_t());
    case Kind::Int64: return as(std::int64_t());
    case Kind::UInt64: return as(std::uint64_t());
    case Kind::Double: return as(double());
    case Kind::Float:
      // The double nearest to the float's own text, so that 0.1 stays 0.1.
      return std::isfinite(as(float())) ? *ParseNumber<double>(Boxed(as(float())).ToString()) : as(float());
    case Kind::String: return Json(as(std::string()));
    case Kind::Enum:
      if (_manner.enumNames) return Json(KeyText(type, value));
      return EnumNumber(type, value);
    case Kind::Record: {
      const auto [whole, record] = WholeOf(type.record(), const_cast<void*>(value));
      return WriteMembers(*whole, record);
    }
    case Kind::List: {
      JsonArray array;
      for (std::size_t i = 0; i < type.count(value); ++i) {
        array.push_back(Write(type.element(), type.at(const_cast<void*>(value), i)));
      }
      return array;
    }
    case Kind::Map: {
      struct Context {
        const JsonSerializer& serializer;
        const ValueType& type;
        JsonObject object;
      } context{*this, type, {}};
      type.walk(
          value,
          [](void* state, const void* key, const void* entry) {
            auto& [serializer, map, object] = *static_cast<Context*>(state);
            object.emplace(KeyText(map.key(), key), serializer.Write(map.element(), entry));
          },
          &context);
      return std::move(context.object);
    }
    case Kind::Holder:
      if (type.count(value)) return Write(type.element(), type.at(const_cast<void*>(value), 0));
      return _manner.fieldNames && type.element().kind == Kind::String ? Json("") : Json();
    default: throw std::logic_error("JSON has no form for a value of this type: " + std::string(type.type.name()));
  }
}

Json JsonSerializer::WriteMembers(const TypeInfo& type, const void* record) const {
  JsonObject object;
  for (const auto& member : MemberTable::Of(type, _manner.fieldNames).members) {
    const void* value = static_cast<const char*>(record) + member.offset;
    const auto& field = *member.field;
    const auto* converter = _manner.fieldNames ? nullptr : field.marks.converter;
    auto written = converter && converter->CanWrite() ? converter->Write(*field.type, value, *this) : Write(*field.type, value);
    if (!written.is_null() || !_manner.skipsNulls) object.emplace(member.name, std::move(written));
  }
  return object;
}

const JsonSerializer& FieldNameJson() {
  static const JsonSerializer serializer({.fieldNames = true, .keepsMisfits = true});
  return serializer;
}

const JsonSerializer& EnumNameJson() {
  static const JsonSerializer serializer({.skipsNulls = false, .enumNames = true, .knowsAllNames = true});
  return serializer;
}

}  // namespace Engine
