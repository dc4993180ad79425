/*
 * Signs a player in by phone number, using a dialog and the server. An attempt starts in
 * InternalTryAuthentication, which asks for a number, asks for a code or logs in without the
 * dialog, depending on the credentials at hand. The dialog's answers arrive in
 * OnPhoneVerification, which sends the number or the code, or ends the attempt. Errors that the
 * player can mend show the dialog again at the code step, and other errors go on to the base
 * class. Requests read the number from _attempt.credentials, so it must be stored there before
 * sending.
 */
#include "Features/SignIn/AuthenticatorPhone.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Session/TemporaryIdHandler.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

using enum AuthenticationServiceResult;
using Action = PhoneVerificationOutput::ActionType;

// Errors that the player can mend in the dialog.
enum PhoneVerificationErrorCodes { maxSmsReached = 13, verificationCodeIncorrect = 17, verificationCodeExpired = 18 };

}  // namespace

// The callback holds a plain this, because shared_from_this can't be used in a constructor. The
// shared pointer is handed over with each Show instead.
AuthenticatorPhone::AuthenticatorPhone(AuthenticationAttempt attempt)
    : AuthenticatorBase(std::move(attempt)),
      _phoneVerificationController([this](const PhoneVerificationOutput& output) { OnPhoneVerification(output); }) {}

std::string AuthenticatorPhone::FormatPhoneForServer(const std::string& phoneNumber) {
  const auto dash = phoneNumber.find('-');
  if (dash == std::string::npos) return phoneNumber;
  // Without a second dash, find gives npos and min turns that into the string's length, so the
  // local part runs to the end.
  const auto end = std::min(phoneNumber.find('-', dash + 1), phoneNumber.size());
  auto local = phoneNumber.substr(dash + 1, end - dash - 1);
  // Just one leading zero goes: "+1-0555" gives "0555", then "555", and is joined to "+1".
  if (local.starts_with('0')) local.erase(0, 1);
  return phoneNumber.substr(0, dash) + local;
}

void AuthenticatorPhone::InternalTryAuthentication() {
  const auto& credentials = _attempt.credentials;
  if (Trimmed(credentials.phoneId).empty()) return _phoneVerificationController.Show({}, shared_from_this());
  // A number with both cid and password is enough to log in, so no code is asked for. If either is
  // blank, the dialog opens at the code step and the number is sent to get a code.
  if (!Trimmed(credentials.cid).empty() && !Trimmed(credentials.password).empty()) {
    return Send({{"phoneId", credentials.phoneId}}, SendOptions{.tellsSource = false});
  }
  _phoneVerificationController.Show({.IsSkipToCodeVerification = true, .PhoneNumber = credentials.phoneId}, shared_from_this());
  SendPhoneNumber();
}

void AuthenticatorPhone::OnPhoneVerification(const PhoneVerificationOutput& output) {
  const auto self = shared_from_this();  // the closing dialog releases this authenticator
  switch (output.Action) {
    case Action::Back:
      // With the number cleared, another try with these credentials starts at number entry and not
      // at the code step.
      _attempt.credentials.phoneId.clear();
      SendAnalytics("back");
      return Finish({Canceled, "Cancelled phone authentication"});
    case Action::Later: return Finish({Skipped, "Skipped phone authentication"});
    case Action::PhoneNumber: _attempt.credentials.phoneId = FormatPhoneForServer(output.PhoneNumber); return SendPhoneNumber();
    case Action::VerificationCode:
      // The message may have been sent at an earlier attempt.
      _attempt.credentials.phoneId = FormatPhoneForServer(output.PhoneNumber);
      return SendCredentialsWithCode(output.VerificationCode);
  }
}

void AuthenticatorPhone::SendPhoneNumber() {
  Send({{"phoneId", _attempt.credentials.phoneId}}, [this](const AuthenticationResponse& reply) { OnSendPhoneNumberSuccess(reply); },
       {.hasTimeout = false, .tellsSource = false});
  SendAnalytics("send_phone");
}

// A good reply doesn't end the attempt: the dialog stays and waits for the player to enter the
// code.
void AuthenticatorPhone::OnSendPhoneNumberSuccess(const AuthenticationResponse& reply) {
  if (!reply.IsError()) return SendAnalytics("valid_phone");
  SendAnalytics("error");
  if (!ShowErrorInDialog(reply)) OnServerSendSuccess(reply);
}

void AuthenticatorPhone::SendCredentialsWithCode(const std::string& code) {
  LogStatus("code_sent");
  _loading.emplace();
  Send({{"code", code}, {"phoneId", _attempt.credentials.phoneId}},
       [this](const AuthenticationResponse& reply) { OnSendCredentialsWithCodeSuccess(reply); });
  SendAnalytics("code_sent");
}

void AuthenticatorPhone::OnSendCredentialsWithCodeSuccess(const AuthenticationResponse& reply) {
  SendAnalytics(reply.IsError() ? "error" : "valid_code");
  if (ShowErrorInDialog(reply)) return;
  // Finish reads this flag, so it must be set before the reply is handed on.
  _wasCodeAccepted = !reply.IsError();
  OnServerSendSuccess(reply);
}

bool AuthenticatorPhone::ShowErrorInDialog(const AuthenticationResponse& reply) {
  if (!reply.IsError()) return false;
  const auto code = reply.error->code;
  if (code != maxSmsReached && code != verificationCodeIncorrect && code != verificationCodeExpired) return false;
  // The loader from SendCredentialsWithCode has to go before the player can try again in the
  // dialog.
  _loading.reset();
  _phoneVerificationController.Show({.Error = reply.error, .IsSkipToCodeVerification = true}, shared_from_this());
  return true;
}

void AuthenticatorPhone::Finish(const VSLAuthenticationResult& result, const AuthenticationResponse* reply) {
  // The first result stands; later calls do nothing.
  if (IsOver()) return;
  const auto self = shared_from_this();
  // An unknown player goes on to register with the number in the same dialog.
  const bool goesOn = _attempt.serverAPI == "login_v2" && result.Code == VSLAuthenticationErrorCodes::UnknownUser;
  const auto dialogs = DialogsManager::Instance();
  auto* dialog = dialogs->GetDialogIfShowing(VSLDialogsEnum::phone_verification);
  // An unknown player at "login_v2" keeps the dialog; with another API or result it closes before
  // the base class gets the result.
  if (dialog && !goesOn) dialog->OnCloseClick();
  AuthenticatorBase::Finish(result, reply);
  // Who is made to connect an account isn't asked for more.
  if (result.IsSuccess() && _wasCodeAccepted && _attempt.source != AUTHENTICATION_SOURCE_FORCE_CONNECT) {
    GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnPhoneVerifiedEvent());
  }
}

void AuthenticatorPhone::SendAnalytics(const std::string& action) const {
  const auto id = TemporaryIdHandler::TryFetchTempId();
  // Without a temporary id nothing is logged. The country code is added only once a prefix is
  // known.
  if (!id) return;
  AnalyticsManager::Texts texts{{VSLDataKey::type, ApiType()}, {VSLDataKey::action, action}, {VSLDataKey::temp_id, *id}};
  const auto& prefix = _phoneVerificationController.LastCountryPrefix();
  if (!prefix.empty()) texts.emplace_back(VSLDataKey::country_code, prefix);
  AnalyticsManager::LogTexts(VSLEventNames::phone_verification, texts);
}

}  // namespace Vostrel
