#pragma once

#include <deque>

#include "Core/Base/VSLSingletonNonMono.h"
#include "Engine/Loop/Routine.h"
#include "Features/ReadyRoom/PermissionsLoopController.h"
#include "Features/ReadyRoom/ReadyRoomController.h"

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
  // Ends a visit, in whatever step it is.
  void CloseDialogs();

 private:
  enum class Next { Ended, AskAgain };

  // A visit, from step to step.
  Routine Visit();
  Routine AskToAllow();
  Routine AskPhone();
  Routine AskFor(bool isCamera);
  Routine OpenAppSettings();
  Routine GetReady();
  Routine TellWhatIsMissing();

  void InitReadyRoomController();
  bool IsReadyRoomInitialState() const;
  void EndInitialState();
  void Join(const ReadyRoomOutput& output);
  std::string ChosenFriends() const;  // the invited friends' ids, joined for the request
  void OfferChips(const ReadyRoomOutput& output);
  void OnApplicationPause(bool paused);

  RoutineHandle _visit;
  ReadyRoomInputParameters _input;
  Next _next = Next::Ended;

  PermissionsLoopController _permissionsLoop;
  std::optional<PermissionsLoopOutput> _allowing;
  std::optional<bool> _answer;  // to the phone's permission prompt, or to the alert about missing permissions
  bool _wasAway = false, _isBack = false;

  std::unique_ptr<ReadyRoomController> _readyRoom;
  std::deque<ReadyRoomOutput> _outputs;
};

}  // namespace Vostrel
