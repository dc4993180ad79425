#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Data/Folders.h"
#include "Engine/Data/Serializer.h"

namespace Vostrel {

// Files of the data folder that hold one record, and lists and dictionaries as texts for stores that know only objects:
// {"array": [1, 2]} and {"items": [{"key": "a", "value": 1}]}.
namespace JSONSerializer {

template <class T>
concept Dictionary = requires { typename T::mapped_type; };

template <class T>
std::string ToJson(const T& data) {
  if constexpr (Dictionary<T>) {
    JsonArray items;
    for (const auto& [key, value] : data) items.push_back(JsonObject{{"key", key}, {"value", value}});
    return JsonText(JsonObject{{"items", std::move(items)}});
  } else {
    return JsonText(JsonObject{{"array", FieldNameJson().Write(data)}});
  }
}

template <class T>
T FromJson(std::string_view json) {
  const auto envelope = ParseJson(json);
  T data;
  if constexpr (Dictionary<T>) {
    for (const auto& item : envelope.at("items").as_array()) {
      typename T::mapped_type value{};
      FieldNameJson().ReadJson(item.at("value"), value);
      if (!data.try_emplace(std::string(item.at("key").as_string()), std::move(value)).second) {
        throw std::invalid_argument("A dictionary has a key twice");
      }
    }
  } else {
    FieldNameJson().ReadJson(envelope.at("array"), data);
  }
  return data;
}

inline std::filesystem::path PathForFilename(std::string_view filename) { return JoinBelow(Folders::Data(), filename); }
inline bool FileExists(std::string_view filename) { return exists(PathForFilename(filename)); }
inline void DeleteFile(std::string_view filename) { remove(PathForFilename(filename)); }

template <class T>
void Save(std::string_view filename, const T& data) {
  WriteFile(PathForFilename(filename), FieldNameJson().Text(data));
}
// Reads a record from a file; none when there is no such file.
template <class T>
std::optional<T> Load(std::string_view filename) {
  const auto text = ReadFile(PathForFilename(filename));
  return text ? std::optional(FieldNameJson().Read<T>(*text)) : std::nullopt;
}

}  // namespace JSONSerializer

// Lists in an object: {"Items": [...]}.
namespace JsonHelper {

template <class T>
std::string ToJson(const std::vector<T>& items, bool prettyPrint = false) {
  return JsonText(JsonObject{{"Items", FieldNameJson().Write(items)}}, prettyPrint);
}
template <class T>
std::vector<T> FromJsonArray(std::string_view json) {
  std::vector<T> items;
  FieldNameJson().ReadJson(ParseJson(json).at("Items"), items);
  return items;
}
// Puts a bare list into such an object.
inline std::string fixJson(std::string_view list) { return "{\"Items\":" + std::string(list) + "}"; }

}  // namespace JsonHelper

}  // namespace Vostrel
