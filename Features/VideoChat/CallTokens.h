#pragma once

#include <functional>
#include <string>

#include "App/Session/ModelsManager.h"

namespace Vostrel {

// What lets the player into a channel. The game server gives no tokens yet, so that the application's id has to do; one
// that does only needs another function here.
struct CallTokens {
  using Function = std::function<std::string(const std::string& channel, std::uint32_t user)>;
  static inline Function For = [](const std::string&, std::uint32_t) { return Models().configData.GetAgoraAppId(); };
};

}  // namespace Vostrel
