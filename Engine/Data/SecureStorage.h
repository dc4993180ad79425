#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Engine {

// Credentials and tokens, encrypted on disk under a key that every installation makes for itself.
class SecureStorage {
 public:
  static std::optional<std::string> Get(std::string_view key);
  // Written at once. A failure is an exception, and what was stored stays.
  static void Set(std::string_view key, std::string_view value);
  static void Delete(std::string_view key);
};

}  // namespace Engine
