/*
 * Shows which sign-in ways are linked and leads the player out by logout or account deletion. Show
 * fills the rows from the settings; the two exit buttons raise an alert with callbacks and then
 * close this dialog. Those callbacks run later, so they carry copies of what they need instead of
 * pointing back here. Deletion takes two steps: the alert raised here and, if confirmed, the final
 * dialog.
 */
#include "Features/Settings/AccountsDialog.h"

#include "App/AppManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Language/LanguagesManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Events/VSLAlertEvents.h"
#include "Core/Events/VSLAnalyticEvents.h"

namespace Vostrel {
namespace {

const Registered<AccountsDialog> registered;

// The live button and its greyed-out twin exclude each other: a linked account shows the twin and
// no reward text, an unlinked one the button and its reward.
void ShowLink(Button& button, Node& greyedOut, Text& reward, const std::string& rewardText, bool isLinked, const Callback<>& link) {
  // Show may run again on the same buttons. Without this, one click would run the link callbacks
  // of earlier calls as well.
  button.onClick.RemoveAllListeners();
  button.onClick.Callback<>::Add(link);
  button.GetNode().SetActive(!isLinked);
  greyedOut.SetActive(isLinked);
  reward.text = isLinked ? "" : rewardText;
}

}  // namespace

void AccountsDialog::Describe(Description<AccountsDialog>& d) {
  using T = AccountsDialog;
  d.Base<VSLBaseDialog>();
  d.Fields<&T::fbSignInButton, &T::fbSignInGreyedOut, &T::mobileSignInButton, &T::mobileSignInGreyedOut, &T::googleSignInButton,
           &T::googleSignInGreyedOut, &T::appleButtonHolder, &T::appleSignInButton, &T::appleSignInGreyedOut, &T::googleButtonHolder,
           &T::logoutButton, &T::deleteButton, &T::fbLinkRewardText, &T::googleLinkRewardText, &T::phoneLinkRewardText,
           &T::appleLinkRewardText>();
  d.Methods<&T::OnCloseButtonClick, &T::OnLogoutButtonClick, &T::OnDeleteAccountButtonClick>();
}

void AccountsDialog::Show(const AccountsDialogSettings& settings) {
  Init();
  ShowLink(*fbSignInButton, *fbSignInGreyedOut, *fbLinkRewardText, settings.FacebookLinkRewardText, settings.IsFacebookLinked,
           settings.OnFacebookButtonClick);
  ShowLink(*mobileSignInButton, *mobileSignInGreyedOut, *phoneLinkRewardText, settings.PhoneLinkRewardText, settings.IsPhoneVerified,
           settings.OnAddPhoneButtonClick);
  ShowLink(*googleSignInButton, *googleSignInGreyedOut, *googleLinkRewardText, settings.GoogleLinkRewardText, settings.IsGoogleLinked,
           settings.OnAddGoogleButtonClick);
  // Apple's row stays hidden whatever the settings say; IsAppleLinked still counts in the guest
  // test on logout.
  appleButtonHolder->SetActive(false);
  appleLinkRewardText->text = settings.AppleLinkRewardText;
  logoutButton->GetNode().SetActive(settings.ShouldShowLogoutButton);
  deleteButton->GetNode().SetActive(settings.ShouldShowDeleteButton);
}

void AccountsDialog::OnCloseButtonClick() {
  DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::settings);
  OnCloseClick();
}

void AccountsDialog::OnLogoutButtonClick() {
  using enum LocalizationEnum;
  const auto* settings = Data.As<AccountsDialogSettings>();
  // The settings are read from the boxed data, so without them nothing is asked and the dialog
  // stays open.
  if (!settings) return;
  // A player with no linked account at all is a guest, and one link of the four is enough not to
  // be. Guests get their own subtitle and an offer to link instead of a plain refusal.
  const bool isGuest = !settings->IsFacebookLinked && !settings->IsPhoneVerified && !settings->IsAppleLinked && !settings->IsGoogleLinked;
  // This dialog may be gone by the time of the answer.
  const Callback<> logOut([] { AppManager::Instance()->OnUserActionLogOut(); });
  // Copies the boxed settings, so that the dialog can be opened again with the same content after
  // this one has closed.
  const Callback<> stay([data = Data] { DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::accounts, data); });
  const VSLAlertTextData texts{LanguagesManager::GetText(DIALOG_LOGOUT_TITLE),
                               LanguagesManager::GetText(isGuest ? DIALOG_LOGOUT_GUEST_SUBTITLE : DIALOG_LOGOUT_SUBTITLE),
                               LanguagesManager::GetText(isGuest ? DIALOG_LOGOUT_GUEST_BUTTON_LINK : DIALOG_LOGOUT_BUTTON_NO),
                               LanguagesManager::GetText(DIALOG_LOGOUT_BUTTON_YES)};
  // The confirming callback comes before the refusing one, while the texts name the refusing
  // button first and the confirming one last. Mixing up the two orders would log out a player who
  // wants to stay. For a guest the refusing button starts linking a phone.
  EventsService->InvokeVSLEvent(
      VSLOnAlertEvent(texts, VSLAlertPopupType::Danger, logOut, isGuest ? settings->OnAddPhoneButtonClick : stay));
  OnCloseClick();
}

void AccountsDialog::OnDeleteAccountButtonClick() {
  const std::string question = "first_approval_pop_up";
  InvokeImpressionEvent(question, "", true);
  const VSLAlertTextData texts{"Warning!",
                               "You will Immediately lose access to your account.\nYour chips and progress will be "
                               "permanently deleted.\nAfter confirming, you will NOT be able to recover your account",
                               "Go Back", "Delete Account"};
  // Takes the events service and the feature name by value, because the dialog closes before the
  // answer comes. The front of analyticsArgs exists because the constructor fills it. The
  // impression reported as opened with true above is answered here with false, under the same
  // question name.
  const auto answer = [events = EventsService, question, feature = analyticsArgs.front()](const std::string& action) {
    events->InvokeVSLEvent(VSLOnBaseImpressionEvent(false, feature, question, action));
  };
  const auto goBack = [answer, settings = Data] {
    DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::accounts, settings);
    answer("keep_playing");
  };
  // Nothing is deleted yet: confirming only opens the final dialog, which asks once more.
  const auto goOn = [answer] {
    DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::delete_account_final);
    answer("delete_account");
  };
  // Confirming callback first again, although its label stands last in the texts.
  EventsService->InvokeVSLEvent(VSLOnAlertEvent(texts, VSLAlertPopupType::Danger, goOn, goBack));
  OnCloseClick();
}

}  // namespace Vostrel
