#pragma once

#include "Core/Items/VSLRewardToolTip.h"
#include "Core/Views/Tooltip.h"
#include "Features/Elevator/IVSLElevatroService.h"

namespace Vostrel {

ENUMERATION(StepState, Future, Current, Past, Failed)  // named like the states of a floor's animator

// A floor in the column.
class VSLElevatorProgressBarStepComponent : public Component {
 public:
  static void Describe(Description<VSLElevatorProgressBarStepComponent>& d);

  void Init(std::int32_t floor, bool isSpecial, Callback<> pressed);
  void SetStepState(StepState state) { _stepAnimator->Play(EnumName(state)); }

 private:
  void OnButtonClicked() { _onPressed.SafeInvoke(); }

  Ref<Text> number;
  Ref<Node> _specialStepIndicator;
  Ref<Animator> _stepAnimator;
  Callback<> _onPressed;
};

// The floors, with the cabin at the player's one and the grand prize on the roof. Golden floors and the prize tell what
// they are when they are pressed.
class VSLElevatorProgressBarComponent : public VSLBaseMono {
 public:
  static void Describe(Description<VSLElevatorProgressBarComponent>& d);
  void Init() override;

  void ShowRide();  // all floors as they are now
  void SetStepState(std::int32_t floor, StepState state);
  void ReachRoof() { SendCabinTo(*prize); }

 private:
  void OnFinalPrizeButtonClicked();
  void TellOfFloor(std::int32_t floor);
  void SendCabinTo(const Node& place);

  Ref<IVSLElevatroService> _elevatorService;
  Ref<Node> StepsParent, step, prize, cabin;
  Ref<VSLRewardToolTip> rewardToolTip;
  Ref<Tooltip> floorTooltip;
  float cabinSeconds = 0.6f;
  std::vector<Ref<VSLElevatorProgressBarStepComponent>> _steps;
};

}  // namespace Vostrel
