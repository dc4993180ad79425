/*
 * Keeps a list of the ids of blocked players: adding an id that is already there leaves the list
 * unchanged, as does removing one that isn't, and both calls are logged in either case.
 */
#include "Features/Friends/BlockedPlayersManager.h"

#include "Core/Base/VSLLogger.h"

namespace Vostrel {

bool BlockedPlayersManager::IsBlocked(const std::string& cid) {
  return std::ranges::find(CurrentBlockedPlayers, cid) != CurrentBlockedPlayers.end();
}

void BlockedPlayersManager::AddBlockedPlayer(const std::string& cid) {
  if (!IsBlocked(cid)) CurrentBlockedPlayers.push_back(cid);
  VSLLogger::Log("VideoCallManager ===>>> AddBlockedPlayer: " + cid);
}

void BlockedPlayersManager::RemoveBlockedPlayer(const std::string& cid) {
  std::erase(CurrentBlockedPlayers, cid);
  VSLLogger::Log("VideoCallManager ===>>> RemoveBlockedPlayer: " + cid);
}

}  // namespace Vostrel
