/*
 * Switches one control between its play and quit forms, with a caption and an optional price.
 */
#include "Features/Elevator/VSLElevatorMachineButtonComponent.h"

namespace Vostrel {
namespace {

const Registered<VSLElevatorMachineButtonComponent> registered;

}  // namespace

void VSLElevatorMachineButtonComponent::Describe(Description<VSLElevatorMachineButtonComponent>& d) {
  using T = VSLElevatorMachineButtonComponent;
  d.Base<VSLBaseMono>().Fields<&T::play, &T::quit, &T::playLabel, &T::quitLabel, &T::amount, &T::price>();
  d.Methods<&T::OnPlayClicked, &T::OnQuitClicked>();
}

void VSLElevatorMachineButtonComponent::Show(MachineButtonState state, const std::string& caption, std::optional<std::int32_t> tokens) {
  const bool isPlay = state == MachineButtonState::Play;
  play->GetNode().SetActive(isPlay);
  quit->GetNode().SetActive(!isPlay);
  (isPlay ? playLabel : quitLabel)->text = caption;
  // Only a missing price hides the tag; a price of 0 is still shown as "0".
  price->SetActive(tokens.has_value());
  if (tokens) amount->text = std::to_string(*tokens);
}

// Sets both buttons, also the hidden one, so the lock holds when Show changes from one to the
// other.
void VSLElevatorMachineButtonComponent::SetInteractable(bool isInteractable) { play->interactable = quit->interactable = isInteractable; }

}  // namespace Vostrel
