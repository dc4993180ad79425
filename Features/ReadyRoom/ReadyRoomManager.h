#pragma once

#include "Core/Base/VSLSingletonNonMono.h"
#include "Engine/Loop/Routine.h"
#include "Features/ReadyRoom/ReadyRoomTypes.h"

namespace Vostrel {

// The way from a choice in the lobby to a seat: camera and microphone are allowed, the player gets ready, and then he
// joins, opens a private table, or is offered chips.
//
//   ReadyRoomManager::Instance()->StartReadyRoomFlow({.GameType = "y"});
//   ReadyRoomManager::Instance()->StartReadyRoomFlow({.GameType = "f", .InvitedFriends = chosen});
class ReadyRoomManager : public VSLSingletonNonMono<ReadyRoomManager> {
 public:
  static void Describe(Description<ReadyRoomManager>& d);

  // Does nothing while a dialog other than the friends list is open.
  void StartReadyRoomFlow(ReadyRoomInputParameters parameters);
  // So that the first visit opens at once.
  void InitReadyRoomInBackground();
  // Ends a visit, in whatever step it is.
  void CloseDialogs();
};

}  // namespace Vostrel
