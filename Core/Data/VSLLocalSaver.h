#pragma once

#include "Core/Data/VSLJsonParsers.h"
#include "Engine/Data/Preferences.h"

namespace Vostrel {

// Keeps records on the phone, each under its own name unless another one is given. Nothing secret belongs here.
class VSLLocalSaver {
 public:
  template <class T>
  static void Save(const T& value, std::string_view key = {}) {
    Preferences::SetString(KeyOf<T>(key), VSLJsonParsers::Default().Text(value));
    Preferences::Save();
  }
  // Reads a saved record. A text that no longer fits it is a JsonError.
  template <class T>
  static std::optional<T> Load(std::string_view key = {}) {
    if (!Preferences::HasKey(KeyOf<T>(key))) return std::nullopt;
    return VSLJsonParsers::Default().Read<T>(Preferences::GetString(KeyOf<T>(key)));
  }
  template <class T>
  static T LoadOrNew(std::string_view key = {}) {
    return Load<T>(key).value_or(T());
  }

 private:
  template <class T>
  static std::string_view KeyOf(std::string_view key) {
    return key.empty() ? TypeOf<T>().name : key;
  }
};

}  // namespace Vostrel
