#pragma once

#include "Core/Items/VSLItemsDataAggregated.h"
#include "Features/Elevator/VSLElevatorOptionComponent.h"

namespace Vostrel {

// The doors of a floor, and below them what the ride has brought so far. Which door is pressed decides only where the
// result is seen; what it is, the server decides.
class VSLElevatorGameComponent : public VSLBaseMono {
 public:
  static void Describe(Description<VSLElevatorGameComponent>& d);
  void Init() override;

  // ---- A floor
  void HideDoors();            // until the next floor comes
  Routine RunStartStepFlow();  // all doors open, close and change places
  void RunContinueStepFlow();  // the doors that are still closed can be pressed
  void SetOptionsInteractable(bool isInteractable);
  Callback<> OnSendOptionClickedAction;  // a door was pressed

  // ---- The answer
  Routine RunShowGuessResultFlow();
  Routine RunWinFlow();  // what was found flies to the winnings
  void ResetLastGuess();

  // ---- What the ride has brought
  void SetRewards(const std::vector<VSLItemBaseData>& rewards);
  Vector3 RewardsPosition() const { return rewardsStack->GetNode().Position(); }

 private:
  void OnGuessButtonClicked(std::int32_t door);
  bool IsOpen(std::size_t door) const { return std::ranges::count(_clickedOptionsIDs, door) > 0; }
  VSLElevatorOptionComponent& LastClicked() const { return *options[_clickedOptionsIDs.back()]; }
  void SetOthers();
  void ShowFloor();  // writes the floor's number on the sign

  Ref<IVSLElevatroService> _elevatorService;
  std::vector<Ref<VSLElevatorOptionComponent>> options;
  Ref<Animator> doors;
  Ref<Text> titleText;
  Ref<VSLBaseItemsContainerView> rewardsStack;
  Ref<Node> emptyStack;  // says that nothing was won yet
  Ref<Node> golden;      // the wall of floors without a ghost
  float DelayBeforeShowingOtherOptionsResult = 0.2f, DelayAfterShowingOtherOptions = 0.25f, rewardsFlight = 0.45f;

  // The doors pressed on this floor and the options that they turned out to be, the oldest first.
  std::vector<std::size_t> _clickedOptionsIDs, _guessResultsIDs;
  std::shared_ptr<VSLItemsDataAggregated> _rewards;
};

}  // namespace Vostrel
