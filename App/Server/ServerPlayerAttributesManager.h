#pragma once

#include "App/Server/LobbyResponses.h"

namespace Vostrel {

// Small numbers that the server keeps for the player, so that features remember him on every device. Their values stand
// in PlayerModel::playerAttributes.
class ServerPlayerAttributesManager {
 public:
  static bool HasFlag(const std::string& key);
  // The value changes when the server has confirmed it.
  static void RequestPlayerAttributeUpdate(const std::string& key, std::int32_t value);
  static void OnPlayerAttributeUpdateResponse(const PlayerAttributesChangedResponse& response);
};

}  // namespace Vostrel
