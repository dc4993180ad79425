/*
 * Asks for the last confirmation and opens a mail draft to support; the account itself isn't
 * touched here. Opening reports an impression, and either way out reports the answer under the
 * same name: "stay" for going back, "delete_account" for the mail.
 */
#include "Features/Settings/DeleteAccountDialog.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Data/IVSLPlayerState.h"
#include "Core/Helpers/MailDraft.h"
#include "Engine/Data/Settings.h"

namespace Vostrel {
namespace {

const Registered<DeleteAccountDialog> registered;

const std::string IMPRESSION = "second_approval_pop_up";
const std::string EMAIL_SUBJECT = "Please delete my Dravik account";
const std::string EMAIL_BODY_PART_1 =
    "Hi Dravik team, I would like to confirm that I am submitting a request to have my Dravik account(including all "
    "progress, friends, and bankroll) to be deleted. My player ID is: ";
const std::string EMAIL_BODY_PART_2 =
    " I understand that I will not be able to access my account after it has been deleted, and also understand that "
    "3rd party data will take up to 30 days to be deleted.";

}  // namespace

void DeleteAccountDialog::Describe(Description<DeleteAccountDialog>& d) {
  d.Base<VSLBaseDialog>().Methods<&DeleteAccountDialog::SendEmailRequestDeleteAccount, &DeleteAccountDialog::PerformBackAction>();
}

void DeleteAccountDialog::Initialize(const Boxed& data) {
  VSLBaseDialog::Initialize(data);
  Init();
  InvokeImpressionEvent(IMPRESSION, "", true);
}

void DeleteAccountDialog::PerformBackAction() {
  OnCloseClick();
  InvokeImpressionEvent(IMPRESSION, "stay", false);
}

void DeleteAccountDialog::SendEmailRequestDeleteAccount() {
  // Without a player state the draft still opens, just with no ID in it.
  const auto player = IVSLPlayerState::Current ? IVSLPlayerState::Current->PlayerId() : "";
  // The ID stands between the two parts, so for player 42 the text reads "My player ID is: 42",
  // then a carriage return and the second part.
  OpenMailDraft(Settings::Get("support.email"), EMAIL_SUBJECT, EMAIL_BODY_PART_1 + player + "\r" + EMAIL_BODY_PART_2);
  VSLLogger::Log("delete account request email opened ");
  // Reported once the draft has been requested; whether the player sends it isn't known here.
  InvokeImpressionEvent(IMPRESSION, "delete_account", false);
  OnCloseClick();
}

}  // namespace Vostrel
