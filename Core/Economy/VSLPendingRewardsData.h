#pragma once

#include "Core/Items/VSLItemBaseData.h"
#include "Engine/Base/Json.h"

namespace Vostrel {

// Why the client asks for what waits at the server.
ENUMERATION(VSLPendingRewardTrigger, ApplicationPause, Lobby, SocketReconnect)

// What one source holds ready for the player, to be claimed as one.
struct VSLPendingRewards {
  std::vector<VSLItemBaseData> Rewards;
  std::vector<std::string> TransactionIds;
  std::string Source;
  static void Describe(Description<VSLPendingRewards>& d);
};

struct VSLPendingRewardsGetData {
  std::vector<VSLPendingRewards> PendingRewards;
  VSLPendingRewardTrigger Trigger{};
  static void Describe(Description<VSLPendingRewardsGetData>& d);
};

struct VSLPendingRewardsClaimData {
  std::vector<std::string> TransactionIds;
  Json Error;  // the server refused
  static void Describe(Description<VSLPendingRewardsClaimData>& d);
};

}  // namespace Vostrel
