#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Engine/UI/Text.h"
#include "Features/Elevator/VSLElevatorData.h"

namespace Vostrel {

// Asks once more before the player gets off: with what he has won, or without it when the ghost has taken that.
class VSLElevatorQuitPopupComponent : public VSLBaseMono {
 public:
  static void Describe(Description<VSLElevatorQuitPopupComponent>& d);

  void Show(const VSLElevatorData& data);
  Callback<> OnKeepPlayClickAction, OnQuitButtonClickAction;

 private:
  void OnPlayButtonClicked() { OnKeepPlayClickAction.SafeInvoke(); }
  void OnQuitButtonClicked() { OnQuitButtonClickAction.SafeInvoke(); }

  Ref<Text> _title, _description, _buttonText, _buttonAmountText, _linkText, _footerText, _footerAmountText;
  Ref<Node> _footerContainer, price, ghost, elevator;
};

}  // namespace Vostrel
