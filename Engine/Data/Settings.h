#pragma once

#include <span>

#include "Engine/Data/Serializer.h"

namespace Engine {

// What a build or a developer decides: hosts, addresses, and what a desktop has to say in place of a phone. From
// Resources/Settings/build.json, where "servers.DEV.host" is a member of a member of a member. Before it go, for single
// values, the environment (DRAVIK_SERVERS_DEV_HOST) and the command line (--servers.DEV.host=10.0.0.2). A text may name
// others: "http://{servers.DEV.host}/help".
class Settings {
 public:
  // A setting that is missing is an error, unless the caller has a value for it.
  template <class T = std::string>
  static T Get(std::string_view key) {
    const auto found = Find(key);
    if (!found) throw std::out_of_range("The setting " + std::string(key) + " is missing");
    T value{};
    JsonSerializer().ReadJson(*found, value);
    return value;
  }
  template <class T>
  static T Get(std::string_view key, T missing) {
    if (const auto found = Find(key)) JsonSerializer().ReadJson(*found, missing);
    return missing;
  }
  static std::string Get(std::string_view key, const char* missing) { return Get(key, std::string(missing)); }

  static void Set(std::string_view key, Json value);
  // Takes every "--key=value" and leaves the rest to the caller.
  static void Take(std::span<char* const> arguments);
  // Forgets what was set and reads the file again.
  static void Reset();

 private:
  static std::optional<Json> Find(std::string_view key);
};

}  // namespace Engine
