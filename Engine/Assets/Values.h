#pragma once

#include <string>
#include <string_view>

#include "Engine/Base/Describe.h"
#include "Engine/Base/Json.h"

namespace Engine {

class Bundle;

// Makes values of a type writable as text in templates, the theme and settings. One line beside the type:
//   const TextForm<Curve> form([](std::string_view text, Curve& curve) { ...; return isWellFormed; });
struct TextForms {
  using Function = bool (*)(std::string_view text, void* value);
  static std::unordered_map<std::type_index, Function>& All();
};
template <class T>
struct TextForm {
  template <class F>
  explicit TextForm(F) {
    TextForms::All()[typeid(T)] = [](std::string_view text, void* value) { return F{}(text, *static_cast<T*>(value)); };
  }
};

// Fills described values from text and JSON:
//   enumerations   by name, flags "one|two"            numbers   12, 0.5, or a name of the theme
//   colours        #rrggbb, #rrggbbaa, a theme name, "gold 50%"
//   vectors        "10 20", rectangles and sides "10 20 30 40"
//   lists          "a, b, c"     maps   "key: value, other: value"     anything nested   as JSON
//   references     by path: first what FindInScene finds, then assets
class ValueFiller {
 public:
  // Assets are looked for in the bundle first, then among the built-in ones.
  explicit ValueFiller(Bundle* bundle) : _bundle(bundle) {}
  virtual ~ValueFiller() = default;

  void Fill(const ValueType& type, void* value, std::string_view text);
  void Fill(const ValueType& type, void* value, const Json& json);
  // Fills fields from the members of a JSON object; unknown members are reported.
  void FillFields(const TypeInfo& type, void* object, const JsonObject& members);
  // Finds a field by its name, with or without a leading underscore, or by its JSON name. `object` moves as with
  // TypeInfo::FindField.
  static const FieldInfo* FindField(const TypeInfo& type, std::string_view name, void*& object);

 protected:
  virtual void Complain(const std::string& text) = 0;
  virtual bool FindInScene(const ValueType&, void* reference, std::string_view path) { return false; }
  // Events are bound to what they call, where there is something to call.
  virtual bool BindEvents(const ValueType&, void* value, std::string_view text) { return false; }

  Bundle* _bundle;

 private:
  void FillReference(const ValueType& type, void* reference, std::string_view path);
  bool FillNumber(const ValueType& type, void* value, std::string_view text);
  bool FillEnum(const ValueType& type, void* value, std::string_view text);
};

std::vector<std::string_view> Split(std::string_view text, char separator);  // trimmed parts, none for an empty text
bool ParseFloat(std::string_view text, float& value);
// Parses numbers separated by spaces. Returns their count, or -1 for anything else in the text or for too many.
int ParseFloats(std::string_view text, float* values, int most);

}  // namespace Engine
