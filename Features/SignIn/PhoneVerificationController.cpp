/*
 * Turns what the player does in the phone dialog into changes of panel and into outputs for one
 * listener. Show opens the dialog with a callback that leads to OnUserInput, which judges each
 * action by its type and, for Next, by the panel it came from. The number entered on the first
 * panel stays in _playerPhoneNumber, so that confirming, sending again and handing in the code all
 * speak of the same number.
 */
#include "Features/SignIn/PhoneVerificationController.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Screens/LoaderController.h"
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLTimeManager.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Settings.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Phone.h"

namespace Vostrel {
namespace {

using Panel = PhoneVerificationDialogPanel;
using Input = PhoneVerificationDialogAction::ActionType;
using Output = PhoneVerificationOutput::ActionType;

// True only on the authentication screen, with saved credentials whose type equals Facebook. The
// test is for equality, so any other value gives false.
bool IsPhoneAfterFacebook() {
  if (Hud().curScreenType != VSLScreensEnum::AUTHENTICATION) return false;
  const auto saved = AuthenticationDataService::TryLoadCredentials();
  return saved && saved->GetAuthTypes() == VSLAuthenticaionType::Facebook;
}

}  // namespace

void PhoneVerificationController::Show(const PhoneVerificationInput& input, std::shared_ptr<void> owner) {
  // A blank number keeps the one from before, so an error can be shown without naming the number
  // again.
  if (!Trimmed(input.PhoneNumber).empty()) _playerPhoneNumber = input.PhoneNumber;
  // The lambda holds a bare `this`, which stays valid only because `owner` is captured beside it.
  const PhoneVerificationDialogInput data{
      .UserInputCallback = [this, owner](Panel panel, const PhoneVerificationDialogAction& action) { OnUserInput(panel, action); },
      .ErrorMessage = input.Error,
      .IsSkipToCodeVerification = input.IsSkipToCodeVerification,
      .IsPhoneAfterFacebook = IsPhoneAfterFacebook()};
  const auto dialogs = DialogsManager::Instance();
  if (input.Error && dialogs->IsShowing(VSLDialogsEnum::phone_verification)) {
    return dialogs->UpdateDialog(VSLDialogsEnum::phone_verification, data);
  }
  // A dialog that can't be shown counts as Back, the default output, so the listener still gets an
  // answer.
  if (!dialogs->ShowDialog(VSLDialogsEnum::phone_verification, data)) OnUserAction({});
}

void PhoneVerificationController::OnUserInput(Panel panel, const PhoneVerificationDialogAction& action) {
  const auto dialogs = DialogsManager::Instance();
  auto* dialog = dynamic_cast<PhoneVerificationDialog*>(dialogs->GetDialogIfShowing(VSLDialogsEnum::phone_verification));
  if (!dialog || LoaderController::IsShown()) return;  // the code is being checked
  switch (action.Type) {
    case Input::Back:
      if (panel == Panel::EnterPhone) return OnUserAction({});
      // Back from the code skips the confirmation and leads straight to the number.
      return dialog->ChangePanel(Panel::EnterPhone);
    case Input::Later: Models().SetLaterButtonClickedPhoneVerification(); return OnUserAction({Output::Later});
    case Input::SendSMSAgain: return SendNumberUnlessJustDone();
    case Input::ContactSupport:
      AnalyticsManager::LogEvent(VSLEventNames::connect_support_from_registration, {{VSLDataKey::phone_number, Boxed(_playerPhoneNumber)}});
      Kits::Phone().OpenUrl("mailto:" + Settings::Get("support.email"));
      return;
    case Input::Next: break;
  }
  switch (panel) {
    // The number is stored before the panel changes, because the confirmation's Next carries no
    // number and the sending reads _playerPhoneNumber.
    case Panel::EnterPhone: OnNumberEntered(action); return dialog->ChangePanel(Panel::ConfirmPhone, action.Number);
    case Panel::ConfirmPhone:
      SendNumberUnlessJustDone();  // the next panel starts the countdown
      return dialog->ChangePanel(Panel::VerifyCode);
    // On this panel action.Number holds the code, so the phone number comes from the field.
    case Panel::VerifyCode: return OnUserAction({Output::VerificationCode, _playerPhoneNumber, action.Number});
  }
}

// Holds a message back while at least one second of the countdown is left: at 30 nothing goes out,
// at 0 it does. A player who goes back and confirms again in that time still reaches the code
// panel, but causes no second message.
void PhoneVerificationController::SendNumberUnlessJustDone() {
  if (VSLTimeManager::Instance()->GetTimerValue(PhoneCodeVerificationView::kTimer) >= 1) return;
  OnUserAction({Output::PhoneNumber, _playerPhoneNumber});
}

void PhoneVerificationController::OnNumberEntered(const PhoneVerificationDialogAction& action) {
  _lastCountryPrefix = action.CountryPrefix;
  _playerPhoneNumber = action.Number;
  Models().SaveTempPhone(action.TempNumber, action.TempCountryCodeIndex);
  Models().SavePlayerOptInSelection(action.OptInSelection);
}

}  // namespace Vostrel
