#pragma once

#include "Core/Motion/Hurry.h"
#include "Core/Popups/VSLBasePopup.h"
#include "Core/Scrolling/VSLBaseInfoPager.h"
#include "Core/Views/VSLTimerComponent.h"
#include "Features/Elevator/VSLElevatorGameComponent.h"
#include "Features/Elevator/VSLElevatorMachineButtonComponent.h"
#include "Features/Elevator/VSLElevatorProgressBarComponent.h"
#include "Features/Elevator/VSLElevatorQuitPopupComponent.h"

namespace Vostrel {

// How tokens are won and what they are for.
class VSLElevatorTokenInfoDialog : public VSLBasePopup {
 public:
  static void Describe(Description<VSLElevatorTokenInfoDialog>& d) { d.Base<VSLBasePopup>(); }
  void OnTablePlayerTurn() override { CloseOnceOpen(); }
};

// The elevator, from the first page to the roof. Its routines tell the ride as the player lives it; where they want
// something of him they `Choose`, and only then the buttons can be pressed.
class VSLElevatorPopupComponent : public VSLBasePopup {
 public:
  using VSLBasePopup::Init;
  void Init(std::shared_ptr<VSLBasePopupData> data) override;
  void OnCloseClicked() override { Take(Press::Quit); }
  void OnBackPressed() override;
  void OnTablePlayerTurn() override { CloseOnceOpen(); }
  static void Describe(Description<VSLElevatorPopupComponent>& d);

 protected:
  void OnPopupClosed() override;
  void InvokeOpenImpressionEvent() override {}   // its pages tell themselves
  void InvokeCloseImpressionEvent() override {}

 private:
  enum class Press { Play, Quit, Door };
  struct Page;

  // ---- The story
  Routine Visit();
  Routine Ride();
  Routine StepToDoors();
  Routine OpenDoor();
  Routine MeetGhost();
  Routine ThinkOfGettingOff();
  Routine ReachRoof();

  // ---- What it is told with
  Routine TurnTo(Ref<Node> page);
  void FillIntro();
  Routine Choose(Page page);           // _press is what he has pressed
  Routine AskToQuit();                 // the same
  Routine WaitFor(Task<bool> answer);  // _hasHappened is the answer
  Routine Collect(Vector3 from);
  void Take(Press press);
  void OnTap();  // while there is nothing to choose
  void OnCollect() { Take(Press::Play); }
  void SetButtonsEnabled(bool areEnabled);
  void Tell(const std::string& impression, const std::string& action = {});

  Ref<IVSLElevatroService> _elevatorService;
  Ref<VSLElevatorProgressBarComponent> ProgressBarComponent;
  Ref<VSLElevatorGameComponent> GameComponent;
  Ref<VSLElevatorQuitPopupComponent> QuitPopupComponent;
  Ref<VSLElevatorMachineButtonComponent> MachineButtonComponent;
  Ref<VSLBaseInfoPager> IntroComponent;
  Ref<VSLBaseItemsContainerView> GrandPrizeComponent;
  Ref<VSLTimerComponent> Timer;
  Ref<Node> intro, doorsPage, ghostPage, gettingOffPage, roofPage;  // one is seen
  Ref<Node> topBarContainer, bannerIconsHolder, winnings, tapArea;

  Ref<VSLElevatorData> _data;
  Ref<Node> _shown;
  std::optional<Hurry> _hurry;
  Press _press{};
  std::int32_t _floorOfDoors = -1;  // for which they have been shown
  bool _isChoosing = false, _isWaiting = false, _hasHappened = false, _isAtIntro = false;
};

}  // namespace Vostrel
