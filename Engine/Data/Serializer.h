#pragma once

#include "Engine/Base/Describe.h"
#include "Engine/Base/Json.h"

// JSON to and from described records (Engine/Base/Describe.h):
//
//   LoginReply reply;
//   if (!serializer.Read(text, reply)) ...   // the text was null; one that doesn't fit is a JsonError
//   std::string text = serializer.Text(request);

namespace Engine {

class JsonSerializer;

// A text that is no JSON, or JSON that doesn't fit a record. The message says where: "..., at friends[2].level". It never
// quotes the value, which may be a password.
class JsonError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
  static JsonError Misfit(std::string why);

  const char* what() const noexcept override { return _text.empty() ? std::runtime_error::what() : _text.c_str(); }
  void Within(std::string_view member);
  void Within(std::size_t index) { Within("[" + std::to_string(index) + "]"); }

 private:
  std::string _text, _path;
  bool _isMisfit = false;
};

Json ParseJson(std::string_view text);
std::string JsonText(const Json& json, bool indented = false);
// "StartObject", "StartArray", "Integer", "Float", "String", "Boolean" or "Null".
std::string_view TokenName(const Json& token);
// Describes a value without giving it away: "String (7 bytes)".
std::string Outline(const Json& token);

// Reads and writes the values of some types in a way of its own. The token's storage goes after the reading, and a
// plain copy would share it: keep one by assigning it to a Json, or as Json(token, {}).
class JsonConverter {
 public:
  virtual ~JsonConverter() = default;
  virtual bool CanConvert(const ValueType& type) const = 0;
  // Where one of these is false, the serializer reads or writes in its usual way.
  virtual bool CanRead() const { return true; }
  virtual bool CanWrite() const { return true; }

  // False stands for null: the value was left alone.
  virtual bool Read(const Json& token, const ValueType& type, void* value, const JsonSerializer& serializer) const;
  virtual Json Write(const ValueType& type, const void* value, const JsonSerializer& serializer) const;
};

// A converter of exactly one C++ type.
template <class V>
class ConverterOf : public JsonConverter {
 public:
  bool CanConvert(const ValueType& type) const final { return type.type == typeid(V); }
  bool Read(const Json& token, const ValueType&, void* value, const JsonSerializer& serializer) const final {
    return Read(token, *static_cast<V*>(value), serializer);
  }
  Json Write(const ValueType&, const void* value, const JsonSerializer& serializer) const final {
    return Write(*static_cast<const V*>(value), serializer);
  }

 protected:
  virtual bool Read(const Json& token, V& value, const JsonSerializer& serializer) const = 0;
  virtual Json Write(const V& value, const JsonSerializer& serializer) const = 0;
};

// The class of the record that a value shares (std::shared_ptr); null for other values.
const TypeInfo* SharedClass(const ValueType& type);
// Makes a shared_ptr value point at a record made elsewhere, which may be of a derived class. False, and nothing is done, when
// the record's class is the wrong one.
bool Share(const ValueType& type, void* value, std::shared_ptr<void> record, const TypeInfo& seenAs);
template <class T>
bool Share(const ValueType& type, void* value, std::shared_ptr<T> record) {
  return Share(type, value, record, TypeOf<T>());
}
// The class that a record really has. It must be described and registered.
TypeInfo::Whole WholeOf(const TypeInfo& seenAs, void* record);

struct JsonManner {
  bool fieldNames = false;  // members are called exactly as the fields; else by wire name, if need be in any case
  bool skipsNulls = true;   // null members are neither assigned nor written
  bool enumNames = false;   // enumerations are written by name; both forms are always read
  // An unknown name of an enumeration is an error; else it reads as the first member, and as a key it is passed over.
  bool knowsAllNames = false;
  bool keepsMisfits = false;  // a member that doesn't fit leaves its field as it was; else it is an error
};

// Main thread only. Members that are missing leave their fields alone, unknown ones are ignored. Numbers, texts and
// booleans turn into each other where the text allows it.
class JsonSerializer {
 public:
  using Converters = std::vector<std::shared_ptr<const JsonConverter>>;

  explicit JsonSerializer(JsonManner manner = {}, Converters converters = {});
  // Of several converters for a type, the first is used.
  void AddConverters(const Converters& converters);

  // Reads into an existing value. False: the text was null or blank, and nothing was done.
  template <class T>
  bool Read(std::string_view text, T& result) const {
    return ReadText(text, ValueTypeOf<T>(), &result);
  }
  template <class T>
  T Read(std::string_view text) const {
    T result{};
    Read(text, result);
    return result;
  }
  template <class T>
  bool ReadJson(const Json& token, T& result) const {
    return ReadJson(token, ValueTypeOf<T>(), &result);
  }
  template <class T>
  std::string Text(const T& value, bool indented = false) const {
    return JsonText(Write(value), indented);
  }
  template <class T>
  Json Write(const T& value) const {
    return Write(ValueTypeOf<T>(), &value);
  }

  // The same for types known only at run time.
  bool ReadText(std::string_view text, const ValueType& type, void* value) const;
  bool ReadJson(const Json& token, const ValueType& type, void* value) const;
  Json Write(const ValueType& type, const void* value) const;

  // Fills a record by its run-time class, whatever converter there is for it.
  template <class T>
  void Fill(const JsonObject& object, T& record) const {
    const auto [type, whole] = WholeOf(TypeOf<T>(), &record);
    ReadMembers(object, *type, whole);
  }

 private:
  bool TakesUnknownNames(const ValueType& type) const;
  const JsonConverter* ConverterFor(const ValueType& type) const;
  bool ReadUsual(const Json& token, const ValueType& type, void* value) const;
  Json WriteUsual(const ValueType& type, const void* value) const;
  void ReadMembers(const JsonObject& object, const TypeInfo& type, void* record) const;
  Json WriteMembers(const TypeInfo& type, const void* record) const;
  template <class Where, class F>
  void Step(const Where& where, F&& read) const;

  JsonManner _manner;
  Converters _converters;
  // The converter of each type, by ValueType::index; no value: not looked up yet.
  mutable std::vector<std::optional<const JsonConverter*>> _chosen;
};

// Records whose members are the fields' own names, without converters: most server replies and stored records.
const JsonSerializer& FieldNameJson();
// Wire names, nulls as they are and enumerations by name.
const JsonSerializer& EnumNameJson();

}  // namespace Engine
