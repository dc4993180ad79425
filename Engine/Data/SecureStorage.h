#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Engine {

// Credentials and tokens, encrypted on disk under a key that every installation makes for itself.
class SecureStorage {
 public:
  static std::optional<std::string> Get(std::string_view key);
  // Stores a value and writes the file at once. A failure is an exception, and leaves what was stored before.
  static void Set(std::string_view key, std::string_view value);
  static void Delete(std::string_view key);
};

}  // namespace Engine
