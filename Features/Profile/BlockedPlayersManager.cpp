/*
 * Keeps the ids of blocked players in one static list, without duplicates, and empties it at
 * log-out.
 */
#include "Features/Profile/BlockedPlayersManager.h"

#include "App/AtStart.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/Masked.h"

namespace Vostrel {

bool BlockedPlayersManager::IsBlocked(const std::string& cid) {
  return std::ranges::find(CurrentBlockedPlayers, cid) != CurrentBlockedPlayers.end();
}

void BlockedPlayersManager::AddBlockedPlayer(const std::string& cid) {
  // The check keeps an id from being listed twice when a player is blocked again.
  if (!IsBlocked(cid)) CurrentBlockedPlayers.push_back(cid);
  VSLLogger::Log("VideoCallManager ===>>> AddBlockedPlayer: " + Masked(cid));
}

void BlockedPlayersManager::RemoveBlockedPlayer(const std::string& cid) {
  std::erase(CurrentBlockedPlayers, cid);
  VSLLogger::Log("VideoCallManager ===>>> RemoveBlockedPlayer: " + Masked(cid));
}

namespace {
// The list is static and outlives a session, so the next player to sign in would inherit it if it
// weren't cleared.
const AtStart blockedStart{[] { Models().LoggedOut.Add([] { BlockedPlayersManager::CurrentBlockedPlayers.clear(); }); }};
}  // namespace

}  // namespace Vostrel
