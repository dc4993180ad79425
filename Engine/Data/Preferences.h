#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Engine {

// Small values by name that outlive the program, once saved. Nothing secret belongs here: see SecureStorage.
class Preferences {
 public:
  // A value of another kind counts as missing.
  static std::int32_t GetInt(std::string_view key, std::int32_t missing = 0);
  static float GetFloat(std::string_view key, float missing = 0);
  static std::string GetString(std::string_view key, std::string_view missing = {});
  static void SetInt(std::string_view key, std::int32_t value);
  static void SetFloat(std::string_view key, float value);
  static void SetString(std::string_view key, std::string_view value);

  static bool HasKey(std::string_view key);
  static void DeleteKey(std::string_view key);
  static void DeleteAll();

  // Writes the file if anything changed. A failure is reported, and the next call tries again.
  static bool Save();
};

}  // namespace Engine
