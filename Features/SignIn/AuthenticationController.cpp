/*
 * Runs the sign-in dialog as one module: it shows the dialog, passes the chosen type to
 * AuthenticationService and reports the result to its owner. The result is gathered in
 * _targetOutput, and the closing of the dialog sends it off through OnDialogClosed; going back
 * reports directly.
 */
#include "Features/SignIn/AuthenticationController.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Session/TemporaryIdHandler.h"
#include "Features/SignIn/AuthenticationService.h"

namespace Vostrel {

void AuthenticationController::StartBehaviour(AuthenticationInput input, Callback<const AuthenticationOutput&> onModuleFinished) {
  ModuleControllerBase::StartBehaviour(std::move(input), std::move(onModuleFinished));
  _targetOutput = {};
  // Back stands until a login succeeds or fails, so a dialog closed by other means reports Back.
  _targetOutput.Result = ControllerResult::Back;
  const AuthenticationDialogInput data{Callback<std::optional<VSLAuthenticaionType>>(this, &AuthenticationController::OnUserLoginSelection),
                                       VSLGeneralUtils::RemoveSpecificOSIfNeeded(_parameters.AuthenticaionType)};
  _dialog = dynamic_cast<AuthenticationDialog*>(DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::authentication, data));
  if (!_dialog) return Fail("authenticationError", VSLAuthenticationErrorCodes::AuthDialogNotFound);
  _dialog->OnDialogClosed.AddOnce(this, &AuthenticationController::OnDialogClosed);
  TrySendAnalyticsWithTempID("show");
}

void AuthenticationController::OnUserLoginSelection(std::optional<VSLAuthenticaionType> type) {
  if (!type) {
    // Removed before closing, as OnDialogClosed would otherwise report the same output a second
    // time.
    _dialog->OnDialogClosed.Remove(this, &AuthenticationController::OnDialogClosed);
    _dialog->OnCloseClick();
    TrySendAnalyticsWithTempID("back");
    return RunCallback(_targetOutput);
  }
  AuthenticationService::TryLogin({this, &AuthenticationController::OnLoginServiceCompleted}, *type);
  AnalyticsManager::LogTexts(VSLEventNames::login_scene_page_button, {{VSLDataKey::type, "login"}, {VSLDataKey::action, EnumName(*type)}});
}

void AuthenticationController::OnLoginServiceCompleted(const VSLAuthenticationResult& result, const AuthenticationResponse* response) {
  // An answer that comes after the dialog is gone is dropped.
  if (!_dialog) return;
  const bool isOver = result.IsSuccess() || result.Result == AuthenticationServiceResult::Failed;
  // A cancelled login, for one, leaves the dialog open, and its buttons must work again after
  // Choose disabled them.
  if (!isOver) return _dialog->EnableButtonsInteractions();
  _targetOutput.Result = result.IsSuccess() ? ControllerResult::Success : ControllerResult::Fail;
  _targetOutput.ResponseCode = result.Code;
  _targetOutput.ResponseMessage = result.Message;
  // Kept on failure too, since the owner reads the tried registration_data from it.
  if (response) _targetOutput.AuthResponse = *response;
  // The output must be complete by now, as closing leads to OnDialogClosed, which sends it.
  _dialog->OnCloseClick();
}

void AuthenticationController::OnDialogClosed(VSLBaseDialog* dialog) {
  dialog->OnDialogClosed.Remove(this, &AuthenticationController::OnDialogClosed);
  RunCallback(_targetOutput);
}

void AuthenticationController::TrySendAnalyticsWithTempID(const std::string& action) const {
  const auto id = TemporaryIdHandler::TryFetchTempId();
  if (!id) return VSLLogger::Log("Failed load temp id for analytics");
  AnalyticsManager::LogTexts(VSLEventNames::login_scene_page,
                             {{VSLDataKey::temp_id, *id},
                              {VSLDataKey::type, _parameters.State == UserSelection::NewUser ? "registration" : "login"},
                              {VSLDataKey::action, action}});
}

}  // namespace Vostrel
