#pragma once

#include "App/Session/VSLRebuyItemData.h"

namespace Vostrel {

// Whoever starts the ready room fills what he knows.
struct ReadyRoomInputParameters {
  std::string GameType;  // "y": any table, "s": a chosen one, "f": a private one

  // ---- Following a friend, or accepting an invitation
  bool JoiningFriends = false;
  std::string SenderName, SenderAvatar;  // the avatar is a Facebook id, or the number of a default one
  std::string SenderId;                  // of an invitation

  // ---- What to do when the chips are short; nothing without it
  Callback<const VSLRebuyItemData&> PurchaseCallBack;
  VSLPurchaseTrigger PurchaseTrigger = VSLPurchaseTrigger::none;

  std::optional<VSLTableData> TableData;
  bool IsJoinByTableId = false;  // the player chose this very table
};

}  // namespace Vostrel
