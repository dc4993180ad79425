/*
 * Shows one of three panels at a time and passes each action on it, with the panel's name, to the
 * callback from the input. It doesn't choose the next panel itself: the callback's owner answers
 * by calling ChangePanel. _currentPanel ties the two together, as it names the sender of an action
 * and gives the direction of the slide.
 */
#include "Features/SignIn/PhoneVerificationDialog.h"

namespace Vostrel {
namespace {
const Registered<PhoneVerificationDialog> registered;
}

using enum PhoneVerificationDialogPanel;

FIELDS_OF(VSLBaseDialog, PhoneVerificationDialog, &T::_phoneEnter, &T::_phoneConfirmation, &T::_phoneCodeVerification)

void PhoneVerificationDialog::Show(const PhoneVerificationDialogInput& input) {
  for (const auto panel : {EnterPhone, ConfirmPhone, VerifyCode}) {
    View(panel).OnAction.AddOnce(this, &PhoneVerificationDialog::OnUserInput);
  }
  _onUserInput = input.UserInputCallback;
  // Done even when the dialog opens at the code, since Back leads to this panel and ChangePanel
  // doesn't initialize it.
  _phoneEnter->Initialize(input.IsPhoneAfterFacebook);
  Open(input.IsSkipToCodeVerification ? VerifyCode : EnterPhone, input);
  Animate(true);
}

void PhoneVerificationDialog::UpdateData(const Boxed& data) {
  VSLBaseDialog::UpdateData(data);
  const auto* input = data.As<PhoneVerificationDialogInput>();
  // An error belongs to the code, so it brings up that panel from wherever the player is. Data
  // without an error changes no panel.
  if (input && input->ErrorMessage) Open(VerifyCode, *input);
}

// Shows a panel at once, without sliding.
void PhoneVerificationDialog::Open(PhoneVerificationDialogPanel panel, const PhoneVerificationDialogInput& input) {
  _currentPanel = panel;
  for (const auto other : {EnterPhone, ConfirmPhone, VerifyCode}) {
    if (other != panel) View(other).GetNode().SetActive(false);
  }
  View(panel).Enter(true, true);
  if (panel == VerifyCode) _phoneCodeVerification->Initialize(input.ErrorMessage.get());
}

void PhoneVerificationDialog::ChangePanel(PhoneVerificationDialogPanel panel, const std::string& number) {
  if (panel == _currentPanel) return;
  // Going from EnterPhone to ConfirmPhone, the old panel leaves to the left and the new one enters
  // from the right; going back, both directions turn round.
  const bool isForward = panel > _currentPanel;
  View(_currentPanel).HidePanel(!isForward);
  _currentPanel = panel;
  View(panel).Enter(isForward, false);
  if (panel == ConfirmPhone) _phoneConfirmation->Initialize(number);
  if (panel == VerifyCode) _phoneCodeVerification->Initialize(nullptr);
}

void PhoneVerificationDialog::OnUserInput(const PhoneVerificationDialogAction& action) {
  // Calls a copy, because the listener may close the dialog, and Clear would then empty
  // _onUserInput in the middle of the call.
  const auto listener = _onUserInput;
  listener(_currentPanel, action);
}

PhoneVerificationBaseView& PhoneVerificationDialog::View(PhoneVerificationDialogPanel panel) const {
  if (panel == EnterPhone) return *_phoneEnter;
  if (panel == ConfirmPhone) return *_phoneConfirmation;
  return *_phoneCodeVerification;
}

void PhoneVerificationDialog::OnCloseClick() {
  // Clearing comes before the fade, so taps on the closing dialog no longer reach the old
  // listener.
  Clear();
  Callback<> closed;
  closed.Add(this, [this] { FadeOutComplete(); });
  Animate(false, closed);
}

void PhoneVerificationDialog::Clear() {
  _onUserInput.Clear();
  Data = {};
  VSLBaseDialog::Clear();
}

}  // namespace Vostrel
