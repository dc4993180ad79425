/*
 * Turns text and JSON into values of types known only at run time, steered by the kind in their
 * ValueType. The two Fill() overloads call each other: text that looks like JSON, or a list or map
 * in short form, goes to the JSON one, which hands strings and plain values back as text. Types of
 * Kind::Other, and records with a short form, are read by the functions in TextForms::All().
 * Numbers, colours and fonts may be names from the Theme, whose own reading uses ParseFloat in
 * turn. Bad input is reported through Complain(), and filling goes on with the next value.
 */
#include "Engine/Assets/Values.h"

#include <charconv>
#include <cmath>
#include <limits>

#include "Engine/Assets/Assets.h"
#include "Engine/Assets/Theme.h"
#include "Engine/Data/Format.h"
#include "Engine/Render/Font.h"
#include "Engine/Scene/Node.h"

namespace Engine {
namespace {

constexpr std::string_view kBlank = " \t\r\n";

template <class T>
bool ParseInto(std::string_view text, T& value) {
  const auto number = ParseNumber<T>(text);
  if (number) value = *number;
  return number.has_value();
}

std::string_view KindName(const ValueType& type) {
  switch (type.kind) {
    case Kind::Bool: return "true or false";
    case Kind::Int32:
    case Kind::UInt32:
    case Kind::Int64:
    case Kind::UInt64: return "a whole number";
    case Kind::Float:
    case Kind::Double: return "a number";
    case Kind::Enum: return "a member of its enumeration";
    default: return "such a value";
  }
}

// ParseFloats writes from x onwards, so the members must be floats that lie one after another.
const TextForm<Vector2> vector2([](std::string_view text, Vector2& v) { return ParseFloats(text, &v.x, 2) == 2; });
// Two numbers are enough; z then keeps the value it had.
const TextForm<Vector3> vector3([](std::string_view text, Vector3& v) { return ParseFloats(text, &v.x, 3) >= 2; });
const TextForm<Rect> rect([](std::string_view text, Rect& r) { return ParseFloats(text, &r.x, 4) == 4; });
// The parts are read as floats and cut towards zero: "2.9 -2.9" gives 2 and -2.
const TextForm<Vector2Int> vector2Int([](std::string_view text, Vector2Int& v) {
  float parts[2];
  if (ParseFloats(text, parts, 2) != 2) return false;
  v = {static_cast<std::int32_t>(parts[0]), static_cast<std::int32_t>(parts[1])};
  return true;
});
const TextForm<Vector3Int> vector3Int([](std::string_view text, Vector3Int& v) {
  float parts[3];
  if (ParseFloats(text, parts, 3) != 3) return false;
  v = {static_cast<std::int32_t>(parts[0]), static_cast<std::int32_t>(parts[1]), static_cast<std::int32_t>(parts[2])};
  return true;
});
// One number for all sides, two for left and right, top and bottom, or left, top, right, bottom.
const TextForm<Sides> sides([](std::string_view text, Sides& s) {
  float parts[4];
  switch (ParseFloats(text, parts, 4)) {
    case 1: s = {parts[0], parts[0], parts[0], parts[0]}; return true;
    case 2: s = {parts[0], parts[1], parts[0], parts[1]}; return true;
    case 4: s = {parts[0], parts[1], parts[2], parts[3]}; return true;
    default: return false;
  }
});
const TextForm<Color> color([](std::string_view text, Color& value) {
  const auto found = Theme::FindColor(text);
  if (found) value = *found;
  return found.has_value();
});

}  // namespace

// The map is made on the first call, so it exists even for a caller that runs during static
// initialisation, whichever source file that is in.
std::unordered_map<std::type_index, TextForms::Function>& TextForms::All() {
  static std::unordered_map<std::type_index, Function> forms;
  return forms;
}

// Blank text has no parts, but empty parts between separators are kept: "a,,b" gives "a", "" and
// "b". The parts are views into the text and must not outlive it.
std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> parts;
  if (Trimmed(text).empty()) return parts;
  for (;;) {
    const auto end = text.find(separator);
    parts.push_back(Trimmed(text.substr(0, end)));
    if (end == std::string_view::npos) return parts;
    text.remove_prefix(end + 1);
  }
}

// A number comes before a size of the theme, so a size named "12" can't be reached. Infinity and
// NaN don't count as numbers. The value is left alone on failure.
bool ParseFloat(std::string_view text, float& value) {
  float parsed = 0;
  if (ParseInto(text, parsed) && std::isfinite(parsed)) {
    value = parsed;
    return true;
  }
  const auto named = Theme::FindSize(text);
  if (named) value = *named;
  return named.has_value();
}

// Gives how many numbers were read, 0 for blank text, or -1 when a word is no number or there are
// more than `most`. The count is checked before the word is parsed, which keeps writes inside
// `values`. Numbers before a bad word have been written by then.
int ParseFloats(std::string_view text, float* values, int most) {
  int count = 0;
  for (text = Trimmed(text); !text.empty(); text = Trimmed(text)) {
    const auto end = std::min(text.find_first_of(kBlank), text.size());
    if (count == most || !ParseFloat(text.substr(0, end), values[count])) return -1;
    ++count;
    text.remove_prefix(end);
  }
  return count;
}

// Tries the name as it is, then with an underscore in front ("speed" finds "_speed"), then as a
// wire name. The object is changed only on success, to the holder that the field must be read
// from; each try starts from the original one.
const FieldInfo* ValueFiller::FindField(const TypeInfo& type, std::string_view name, void*& object) {
  void* at = object;
  const auto* field = type.FindField(name, at);
  if (!field) {
    at = object;
    field = type.FindField("_" + std::string(name), at);
  }
  if (!field) {
    type.ForEachField(object, [&](const FieldInfo& one, void* holder) {
      // The walk can't be stopped, so later matches are passed over once a field is found. An
      // empty name must not match the fields without a wire name.
      if (field || one.marks.wire != name || name.empty()) return;
      field = &one;
      at = holder;
    });
  }
  if (field) object = at;
  return field;
}

bool ValueFiller::FillNumber(const ValueType& type, void* value, std::string_view text) {
  switch (type.kind) {
    case Kind::Int32: return ParseInto(text, *static_cast<std::int32_t*>(value));
    case Kind::UInt32: return ParseInto(text, *static_cast<std::uint32_t*>(value));
    case Kind::Int64: return ParseInto(text, *static_cast<std::int64_t*>(value));
    case Kind::UInt64: return ParseInto(text, *static_cast<std::uint64_t*>(value));
    case Kind::Float: return ParseFloat(text, *static_cast<float*>(value));
    default: {
      // Sizes of the theme work for doubles too, by way of a float; the whole-number kinds take
      // digits only.
      if (ParseInto(text, *static_cast<double*>(value))) return std::isfinite(*static_cast<double*>(value));
      float named = 0;
      if (!ParseFloat(text, named)) return false;
      *static_cast<double*>(value) = named;
      return true;
    }
  }
}

// Members are joined with '|', each by name or as a number: members worth 1 and 4 give 5. Without
// an enumeration only numbers are understood. Nothing is written when a part is unknown.
bool ValueFiller::FillEnum(const ValueType& type, void* value, std::string_view text) {
  std::int64_t number = 0;
  for (const auto part : Split(text, '|')) {
    const auto* member = type.enumeration ? type.enumeration().Find(part) : nullptr;
    std::int64_t one = 0;
    if (member) one = member->value;
    else if (!ParseInto(part, one)) return false;
    number |= one;
  }
  // Enumerations are little-endian whole numbers of their own size on every target.
  std::memcpy(value, &number, std::min(type.size, sizeof number));
  return !Trimmed(text).empty();
}

void ValueFiller::Fill(const ValueType& type, void* value, std::string_view text) {
  const auto plain = Trimmed(text);
  const auto refuse = [&] { Complain("\"" + std::string(text) + "\" is not " + std::string(KindName(type))); };
  switch (type.kind) {
    // Strings take the text with its blanks; the other kinds, except holders, work on the trimmed
    // one.
    case Kind::String: *static_cast<std::string*>(value) = text; return;
    case Kind::Bool:
      if (plain != "true" && plain != "false") return refuse();
      *static_cast<bool*>(value) = plain == "true";
      return;
    case Kind::Enum:
      if (!FillEnum(type, value, plain)) refuse();
      return;
    case Kind::Reference: return FillReference(type, value, plain);
    case Kind::Other: {
      const auto form = TextForms::All().find(type.type);
      if (form == TextForms::All().end()) return Complain("values of this type can't be written as text");
      if (!form->second(plain, value)) refuse();
      return;
    }
    case Kind::Record:
    case Kind::List:
    case Kind::Map: {
      // Text that starts like this parses to an object or an array, never to a string, so the JSON
      // overload doesn't send the same text back here.
      if (plain.starts_with('{') || plain.starts_with('[')) {
        boost::system::error_code error;
        const Json json = boost::json::parse(plain, error);
        return error ? Complain("malformed JSON: " + error.message()) : Fill(type, value, json);
      }
      // A record may have a short form of its own.
      if (const auto form = TextForms::All().find(type.type); form != TextForms::All().end()) {
        if (!form->second(plain, value)) refuse();
        return;
      }
      if (type.kind == Kind::Record) {
        // A record with neither JSON nor a short form can only be a binding of events.
        if (!BindEvents(type, value, plain)) refuse();
        return;
      }
      const auto parts = Split(plain, ',');
      if (type.kind == Kind::List) {
        JsonArray list;
        // The parts stay strings, and the JSON overload parses each for the element type: "1, 2"
        // becomes ["1", "2"], then two elements. Blank text empties the list.
        for (const auto part : parts) list.emplace_back(part);
        return Fill(type, value, Json(std::move(list)));
      }
      JsonObject map;
      for (const auto part : parts) {
        // Only the first colon divides, so a value may contain more of them. A part without one is
        // refused before the map is touched.
        const auto colon = part.find(':');
        if (colon == std::string_view::npos) return refuse();
        map[Trimmed(part.substr(0, colon))] = Trimmed(part.substr(colon + 1));
      }
      return Fill(type, value, Json(std::move(map)));
    }
    case Kind::Holder:
      // A holder is emptied and given one new element. It is told of the change last, when the
      // element has been filled.
      type.clear(value);
      if (type.append) Fill(type.element(), type.append(value), text);
      if (type.changed) type.changed(value);
      return;
    default:
      if (!FillNumber(type, value, plain)) refuse();
  }
}

void ValueFiller::Fill(const ValueType& type, void* value, const Json& json) {
  // Holders come before the test for null, because null empties a holder while other kinds keep
  // their value.
  if (type.kind == Kind::Holder) {
    type.clear(value);
    if (!json.is_null() && type.append) Fill(type.element(), type.append(value), json);
    if (type.changed) type.changed(value);
    return;
  }
  if (json.is_null()) return;
  if (json.is_string()) return Fill(type, value, std::string_view(json.get_string()));

  if (type.kind == Kind::Record && json.is_object()) return FillFields(type.record(), value, json.get_object());
  if (type.kind == Kind::List && json.is_array()) {
    type.clear(value);
    for (const auto& one : json.get_array()) Fill(type.element(), type.append(value), one);
    return;
  }
  if (type.kind == Kind::Map && json.is_object()) {
    // JSON names are text, so keys are parsed like other values: "7" becomes the number 7 for a
    // whole-number key. One key object serves all entries and is destroyed on leaving.
    const auto& keyType = type.key();
    const std::unique_ptr<void, void (*)(void*)> key(keyType.create(), keyType.destroy);
    type.clear(value);
    for (const auto& [name, one] : json.get_object()) {
      Fill(keyType, key.get(), std::string_view(name));
      Fill(type.element(), type.insert(value, key.get()), one);
    }
    return;
  }
  // Vectors may be arrays; plain values may be JSON's own.
  std::string text;
  // [1, 2] becomes "1 2 ", which is what the text forms read. A single number goes the same way,
  // so 5 can fill a list with one element.
  if (json.is_array() && type.kind == Kind::Other) {
    for (const auto& one : json.get_array()) text += boost::json::serialize(one) + " ";
  } else if (json.is_primitive()) {
    text = boost::json::serialize(json);
    if (type.kind == Kind::String) return Complain(text + " is not a text");
  } else {
    return Complain(boost::json::serialize(json) + " is not " + std::string(KindName(type)));
  }
  Fill(type, value, std::string_view(text));
}

void ValueFiller::FillFields(const TypeInfo& type, void* object, const JsonObject& members) {
  for (const auto& [name, json] : members) {
    // FindField may move this to another holder, so it starts from the object again for each
    // member.
    void* holder = object;
    const auto* field = FindField(type, name, holder);
    if (!field) Complain(std::string(type.name) + " has no field \"" + std::string(name) + "\"");
    else Fill(*field->type, field->In(holder), json);
  }
}

// An empty path sets null. Otherwise the scene is asked first, then the theme if a Font is wanted,
// then the bundle, then the built-in one, and the first find wins: a font of the theme hides an
// asset of the same path.
void ValueFiller::FillReference(const ValueType& type, void* reference, std::string_view path) {
  if (path.empty()) {
    type.assign(reference, nullptr);
    return;
  }
  if (FindInScene(type, reference, path)) return;
  const auto& wanted = type.record();
  if (&wanted == &TypeOf<Font>()) {
    if (Font* font = Theme::FindFont(path)) {
      type.assign(reference, font);
      return;
    }
  }
  Object* asset = _bundle ? _bundle->Load(wanted, path) : nullptr;
  // The built-in bundle isn't asked twice when it is the filler's own.
  if (!asset && _bundle != &Assets::BuiltIn()) asset = Assets::BuiltIn().Load(wanted, path);
  // An asset that assign() turns down is reported like one that doesn't exist.
  if (!asset || !type.assign(reference, asset)) {
    Complain("there is no " + std::string(type.referenced) + " \"" + std::string(path) + "\"");
  }
}

}  // namespace Engine
