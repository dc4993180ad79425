/*
 * Draws the ride as a column of floors with a cabin marking the player's place. ShowRide builds
 * the floors and sets all their states in one go, while SetStepState changes a single floor; both
 * move the cabin through SendCabinTo. Presses on special floors come back by callback to
 * TellOfFloor, and the prize button toggles the reward tooltip. Ride data is read afresh from the
 * elevator service at each use.
 */
#include "Features/Elevator/VSLElevatorProgressBarComponent.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Items/IVSLItemsService.h"
#include "Core/Items/VSLItemBaseDataExtensions.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Animation/Tween.h"
#include "Engine/UI/Layout.h"

namespace Vostrel {
namespace {

const Registered<VSLElevatorProgressBarStepComponent, VSLElevatorProgressBarComponent> registered;

constexpr float kTooltipSeconds = 2;

}  // namespace

// ---- A floor

void VSLElevatorProgressBarStepComponent::Describe(Description<VSLElevatorProgressBarStepComponent>& d) {
  using T = VSLElevatorProgressBarStepComponent;
  d.Base<Component>().Fields<&T::number, &T::_specialStepIndicator, &T::_stepAnimator>().Methods<&T::OnButtonClicked>();
}

void VSLElevatorProgressBarStepComponent::Init(std::int32_t floor, bool isSpecial, Callback<> pressed) {
  // Floors count from 0 in the data and from 1 on the label, so index 4 reads "5".
  number->text = std::to_string(floor + 1);
  _specialStepIndicator->SetActive(isSpecial);
  if (isSpecial) _onPressed = std::move(pressed);
}

// ---- The column

void VSLElevatorProgressBarComponent::Describe(Description<VSLElevatorProgressBarComponent>& d) {
  using T = VSLElevatorProgressBarComponent;
  d.Base<VSLBaseMono>().Injected<&T::_elevatorService>().Methods<&T::OnFinalPrizeButtonClicked>();
  d.Fields<&T::StepsParent, &T::step, &T::prize, &T::cabin, &T::rewardToolTip, &T::floorTooltip, &T::cabinSeconds>();
}

void VSLElevatorProgressBarComponent::Init() {
  VSLBaseMono::Init();
  auto prizes = _elevatorService->GetData()->GrandPrize();
  rewardToolTip->Init(VSLItemBaseDataExtensions::AggregateDataByGraphics(prizes, *GetService<IVSLItemsService>()));
  ShowRide();
}

void VSLElevatorProgressBarComponent::ShowRide() {
  const auto data = _elevatorService->GetData();
  // Floors are made anew only when their number differs, say 10 built and 12 wanted. Otherwise the
  // old ones stay and just get new states.
  if (std::ssize(_steps) != data->TotalSteps()) {
    for (const auto& old : _steps) Destroy(&old->GetNode());
    _steps.clear();
    for (std::int32_t floor = 0; floor < data->TotalSteps(); ++floor) {
      Node& made = step->Copy(StepsParent.Get());
      made.SetActive(true);
      Callback<> pressed;
      pressed.Add(this, [this, floor] { TellOfFloor(floor); });
      _steps.emplace_back(made.Get<VSLElevatorProgressBarStepComponent>());
      _steps.back()->Init(floor, data->IsSpecialStep(floor), pressed);
    }
    // The layout must settle now, as SendCabinTo reads a floor's rectangle later in this same
    // call.
    Layouts::RebuildNow(*StepsParent);
  }
  // In a ride at index 3, floors 0 to 2 become Past, the others Future, and then 3 turns Current.
  // With no ride all are Future.
  const auto here = data->IsRiding() ? data->CurrentStep().index : 0;
  for (std::int32_t floor = 0; floor < std::ssize(_steps); ++floor) {
    SetStepState(floor, floor < here ? StepState::Past : StepState::Future);
  }
  if (data->IsRiding()) SetStepState(here, StepState::Current);
  // Setting Current has already switched the cabin on; this line hides it when there is no ride.
  cabin->SetActive(data->IsRiding());
}

void VSLElevatorProgressBarComponent::SetStepState(std::int32_t floor, StepState state) {
  if (floor < 0 || floor >= std::ssize(_steps)) return VSLLogger::Log("Bad step index or null step: " + std::to_string(floor));
  _steps[static_cast<std::size_t>(floor)]->SetStepState(state);
  if (state == StepState::Current) SendCabinTo(_steps[static_cast<std::size_t>(floor)]->GetNode());
}

void VSLElevatorProgressBarComponent::SendCabinTo(const Node& place) {
  const auto middle = place.ToWorld()(place.GetRect().Center());
  // A visible cabin glides. A hidden one is put straight in place, so that it doesn't fly in from
  // where it last stood.
  if (cabin->IsActive()) Tween::MoveWorld(*cabin, middle, cabinSeconds).Ease(Ease::InOutQuad);
  else cabin->SetPosition(middle);
  cabin->SetActive(true);
}

void VSLElevatorProgressBarComponent::TellOfFloor(std::int32_t floor) {
  auto& tooltip = floorTooltip->GetNode();
  const auto at = _steps[static_cast<std::size_t>(floor)]->GetNode().Position();
  tooltip.SetPosition({tooltip.Position().x, at.y, 0});
  tooltip.SetActive(true);
  rewardToolTip->ForceHide();
  floorTooltip->SetText(_elevatorService->GetData()->MetaData().step_tooltip_text);
  floorTooltip->Show(true, kTooltipSeconds);
}

void VSLElevatorProgressBarComponent::OnFinalPrizeButtonClicked() { rewardToolTip->ToggleState(); }

}  // namespace Vostrel
