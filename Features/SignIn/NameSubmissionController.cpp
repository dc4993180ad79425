/*
 * Runs the step in which the player chooses a name, from opening the dialog to the one answer for
 * whoever started the module. A submitted name goes to the server together with the stored cid,
 * and the server's reply decides between success and failure. The two other buttons answer at
 * once, without a request. Each handler closes the dialog before it answers, because the callback
 * may start the module again and the new dialog must not be closed by the old run.
 */
#include "Features/SignIn/NameSubmissionController.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/ModelsManager.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Features/SignIn/NameSubmissionDialog.h"

namespace Vostrel {
namespace {

std::string CurrentName() {
  const auto& player = Models().playerModel;
  return player ? player->playerDisplay : "";
}

}  // namespace

// Static, so that the dialog can hold it as a plain function. The pattern is read from the
// configuration at each check. A name of blanks alone and the name the player already has are
// refused.
bool NameSubmissionController::NameValidationCheck(const std::string& name) {
  const auto& rule = Models().configData.name_validation_expression;
  return !Trimmed(name).empty() && name != CurrentName() && TextHelper::RegexMatch(name, rule);
}

void NameSubmissionController::StartBehaviour(NameSubmissionInput input, Callback<const NameSubmissionOutput&> onModuleFinished) {
  ModuleControllerBase::StartBehaviour(std::move(input), std::move(onModuleFinished));
  const NameSubmitDialogInitData data{&NameSubmissionController::NameValidationCheck,
                                      Callback<const std::string&>(this, &NameSubmissionController::OnUserSubmitName),
                                      Callback<const std::string&>(this, &NameSubmissionController::OnFacebookButtonClicked),
                                      Callback<const std::string&>(this, &NameSubmissionController::OnExistingUser),
                                      CurrentName(),
                                      _typed};
  // If the dialog can't be shown, the module answers with a failure right away, as no button could
  // ever do it.
  if (!DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::name_submit, data)) {
    return Fail("Failed to load name submit dialog");
  }
  TellAnalytics("entered_name_screen");
}

void NameSubmissionController::OnUserSubmitName(const std::string& name) {
  // Kept before anything can fail, so that a new start of the module offers the same text again.
  _typed = name;
  const auto saved = AuthenticationDataService::TryLoadCredentials();
  TellAnalytics(saved ? "name_entered_valid" : "error_no_cid");
  // The request needs the cid, so without stored credentials nothing is sent. Code 1 tells this
  // case from the dialog failure above, which has code 0.
  if (!saved) {
    CloseDialog();
    return Fail("No CID Found", 1);
  }
  // Stays up while the request runs; CloseDialog takes it down on both ways out.
  _loading.emplace();
  VSLServerMessageBase::FailureCallback failed;
  // For requests that fail as such. An answer that arrives but carries an error is handled in
  // OnNameChangeResponse.
  failed.Add(this, [this](const VSLServerMessageError& error) {
    CloseDialog();
    Fail(error.ForPlayer().Message, error.ErrorCode);
  });
  const auto message = std::make_shared<VSLServerMessage<ChangeNameResponse>>(
      "change_name", Callback<const ChangeNameResponse&>(this, &NameSubmissionController::OnNameChangeResponse), failed);
  message->AddParameter("displayName", Boxed(name));
  message->AddParameter("cid", Boxed(saved->cid));
  AnalyticsManager::LogTexts(VSLEventNames::login_scene_name_entered_valid,
                             {{VSLDataKey::name, name}, {VSLDataKey::temp_id, _parameters.TempId}});
  ServerCommunicationService::Instance()->SendMessage(message, true);
}

void NameSubmissionController::OnNameChangeResponse(const ChangeNameResponse& response) {
  CloseDialog();
  if (response.IsError()) return Fail(response.error->message, response.error->code);
  NameSubmissionOutput output;
  output.Response = response;
  // A success without a name still counts: the name that was typed is put in, so the receiver
  // doesn't get a blank one.
  if (Trimmed(response.displayName).empty()) {
    VSLLogger::LogException("Name submit response return no name");
    output.Response.displayName = _typed;
  }
  RunCallback(output);
}

void NameSubmissionController::OnFacebookButtonClicked(const std::string& typed) {
  _typed = typed;
  CloseDialog();
  AnalyticsManager::LogTexts(VSLEventNames::login_scene_name_pressed_facebook, {{VSLDataKey::temp_id, _parameters.TempId}});
  NameSubmissionOutput output;
  // Result keeps its default Success, so the receiver has to look at ResponseType to tell this
  // from a saved name.
  output.ResponseType = NameSubmissionOutput::SuccessCode::facebook_clicked;
  RunCallback(output);
}

void NameSubmissionController::OnExistingUser(const std::string& typed) {
  _typed = typed;
  CloseDialog();
  NameSubmissionOutput output;
  output.ResponseType = NameSubmissionOutput::SuccessCode::existing_account;
  RunCallback(output);
}

void NameSubmissionController::CloseDialog() {
  DialogsManager::Instance()->CloseDialogByType(VSLDialogsEnum::name_submit);
  // Does nothing when no request was under way, so the button handlers can use this method too.
  _loading.reset();
}

void NameSubmissionController::TellAnalytics(const std::string& action) const {
  AnalyticsManager::LogTexts(VSLEventNames::name_verification, {{VSLDataKey::action, action}, {VSLDataKey::temp_id, _parameters.TempId}});
}

}  // namespace Vostrel
