#pragma once

#include "App/Session/ContactData.h"
#include "App/Session/LobbyModel.h"
#include "Core/Economy/VSLAfterPurchaseData.h"

namespace Vostrel {

// The name that content has for a type of game.
inline std::string TableKind(const std::string& gameType) {
  if (gameType == "s" || gameType == "y") return "WorldWide";
  return gameType == "f" ? "Private" : "";
}

// Whoever starts the ready room fills what he knows.
struct ReadyRoomInputParameters {
  std::string GameType;         // "y": any table, "s": a chosen one, "f": a private one; empty: the last one again
  std::string Source = "none";  // the `trigger` of the join's analytics event

  std::vector<std::shared_ptr<ContactData>> InvitedFriends;  // whom the player brings along
  Callback<const std::string&> FriendRemoved;                // with the id of a friend whom the player took off the list

  // ---- Following a friend, or accepting an invitation
  bool JoiningFriends = false;
  std::string SenderName, SenderAvatar;
  std::string SenderId;  // of an invitation

  std::optional<VSLTableData> TableData;
  bool IsJoinByTableId = false;  // the player chose this very table
  std::int64_t BuyIn = 0;        // 0: the usual one

  VSLPurchaseTrigger PurchaseTrigger = VSLPurchaseTrigger::none;  // if a friend's table turns out to be too dear
};

}  // namespace Vostrel
