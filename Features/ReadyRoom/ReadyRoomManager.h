#pragma once

#include "App/Session/VSLRebuyItemData.h"
#include "Core/Base/VSLSingletonNonMono.h"
#include "Engine/Loop/Routine.h"
#include "Features/ReadyRoom/ReadyRoomTypes.h"

namespace Vostrel {

class IVSLEventsService;
class IVSLPopupService;

// The way from a choice in the lobby to a seat: camera and microphone are allowed, the player gets ready, and then he
// joins, opens a private table, or is offered chips.
//
//   ReadyRoomManager::Instance()->StartReadyRoomFlow({.GameType = "y"});                  // any table
//   ReadyRoomManager::Instance()->StartReadyRoomFlow({.GameType = "f"}, "friends", true);  // with the chosen friends
class ReadyRoomManager : public VSLSingletonNonMono<ReadyRoomManager> {
 public:
  static void Describe(Description<ReadyRoomManager>& d);

  // Does nothing while a dialog other than the friends list is open. Without a game type it is the last one again.
  void StartReadyRoomFlow(ReadyRoomInputParameters parameters, std::string source = "none",
                          bool isInvitingFriends = false);
  // So that the first visit opens at once.
  void InitReadyRoomInBackground();
  void CloseDialogs();
  void Clear();
};

}  // namespace Vostrel
