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

 protected:  // it isn't reported
  void InvokeOpenImpressionEvent() override {}
  void InvokeCloseImpressionEvent() override {}
  void InvokeCloseClickImpressionEvent() override {}
  void InvokeCollectClickImpressionEvent() override {}
};

// The elevator, from the first page to the roof. Its routines follow the ride step by step. Buttons can be pressed
// only while one of them waits in `Choose`.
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
  void InvokeOpenImpressionEvent() override {}  // comes too late, after the transition
  void InvokeCloseImpressionEvent() override {}

 private:
  enum class Press { Play, Quit, Door };
  struct Page;

  // ---- The course of a visit
  Routine Visit();
  Routine Ride();
  Routine StepToDoors();
  Routine OpenDoor();
  Routine MeetGhost();
  Routine ThinkOfGettingOff();
  Routine StartPlay(const char* page);  // leaves the answer in _hasHappened
  Routine GetOff();
  Routine ReachRoof();

  // ---- Pages, choices and waits
  Routine TurnTo(Ref<Node> page);
  void FillIntro();
  Routine Choose(Page page);           // leaves the player's choice in _press
  Routine AskToQuit();                 // leaves it in _press too
  Routine WaitFor(Task<bool> answer);  // leaves the answer in _hasHappened
  Routine Collect(Vector3 from);
  void Take(Press press);
  void OnTap();  // hurries the animations while there is nothing to choose
  void OnCollect() { Take(Press::Play); }
  void SetButtonsEnabled(bool areEnabled);
  void Tell(const std::string& impression, const std::string& asset, const std::string& action = {});

  Ref<IVSLElevatroService> _elevatorService;
  Ref<VSLElevatorProgressBarComponent> ProgressBarComponent;
  Ref<VSLElevatorGameComponent> GameComponent;
  Ref<VSLElevatorQuitPopupComponent> QuitPopupComponent;
  Ref<VSLElevatorMachineButtonComponent> MachineButtonComponent;
  Ref<VSLBaseInfoPager> IntroComponent;
  Ref<VSLBaseItemsContainerView> GrandPrizeComponent;
  Ref<VSLTimerComponent> Timer;
  Ref<Node> intro, doorsPage, ghostPage, gettingOffPage, roofPage;  // the pages, of which one is shown
  Ref<Node> topBarContainer, bannerIconsHolder, winnings, tapArea, pause, waiting;

  Ref<VSLElevatorData> _data;
  Ref<Node> _shown;
  std::optional<Hurry> _hurry;
  Press _press{};
  std::int32_t _floorOfDoors = -1;  // the floor whose doors have been shuffled
  bool _isChoosing = false, _isWaiting = false, _hasHappened = false, _isAtIntro = false;
  bool _isQuitFailed = false;  // the ride goes on at the server, and the player is let out through the first page
};

}  // namespace Vostrel
