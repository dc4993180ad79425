#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

ENUMERATION(MachineButtonState, Play, Quit)

// The one large button of the elevator: to play, maybe for tokens, or to get off.
class VSLElevatorMachineButtonComponent : public VSLBaseMono {
 public:
  static void Describe(Description<VSLElevatorMachineButtonComponent>& d);

  void Show(MachineButtonState state, const std::string& caption, std::optional<std::int32_t> price = {});
  void SetInteractable(bool isInteractable);
  Callback<> OnPlayClickAction, OnQuitClickAction;

 private:
  void OnPlayClicked() { OnPlayClickAction.SafeInvoke(); }
  void OnQuitClicked() { OnQuitClickAction.SafeInvoke(); }

  Ref<Button> play, quit;
  Ref<Text> playLabel, quitLabel, amount;
  Ref<Node> price;
};

}  // namespace Vostrel
