/*
 * Carries one sign-in attempt from its start to the caller's callback. Start hands over to the
 * derived class, which passes the player's identity to Send; the answer goes to
 * OnServerSendSuccess, or to a handler given with the fields, and the attempt ends in Finish.
 * IsOver is asked again after each wait, so an answer that comes too late has no effect. The
 * authenticator must be owned by a shared_ptr, since Send and SendRequest call shared_from_this. A
 * successful reply is merged with the tried credentials and stored before the callback runs.
 */
#include "Features/SignIn/AuthenticatorBase.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Boot/DeviceIDManager.h"
#include "App/Boot/GeoManager.h"
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Phone.h"

namespace Vostrel {
namespace {

// An unset source is sent as an empty Boxed, not as an empty string.
Boxed TextOrNone(const std::string& text) { return text.empty() ? Boxed() : Boxed(text); }

void AddDefaultCredentials(const AuthenticationCredentials& credentials, VSLServerMessageBase& message) {
  const auto geo = GeoManager::Instance();
  auto& phone = Kits::Phone();
  const std::pair<std::string_view, std::string> fields[] = {
      {"cid", credentials.cid},
      {"password", credentials.password},
      {"temp_id", credentials.tempId},
      {"displayName", credentials.displayName},
      {"deviceName", TextHelper::EscapeURL(phone.DeviceName())},
      {"deviceType", DeviceIDManager::DeviceType},
      {"deviceModel", TextHelper::EscapeURL(phone.DeviceModel())},
      {"connectionType", VSLGeneralUtils::GetConnectionType()},
      {"countryCode", geo->countryIPSearchCode},
      {"did", DeviceIDManager::GetDeviceID()},
      {"advertisingID", Models().advertisingID},
      {"installID", Models().GetInstallID()},
      {"carrier", geo->GeoData.isp},
  };
  // A blank value is left out of the message. Trimming is only the test: the value itself is sent
  // untrimmed.
  for (const auto& [name, value] : fields) {
    if (!Trimmed(value).empty()) message.AddParameter(name, Boxed(value));
  }
  // Seconds, from a clock that counts milliseconds.
  message.AddParameter("myTime", Clock::UtcMs() / 1000);
}

// A guest has no provider whose response could be logged, so his flow gives none and LogStatus
// stops there.
std::optional<VSLEventNames> StatusEvent(std::int32_t flow) {
  switch (flow) {
    case AUTHENTICATION_PHONE_FLOW_NUMBER: return VSLEventNames::phone_login_sdk_response;
    case AUTHENTICATION_FACEBOOK_FLOW_NUMBER: return VSLEventNames::facebook_login_sdk_response;
    case AUTHENTICATION_APPLE_FLOW_NUMBER: return VSLEventNames::apple_login_sdk_response;
    case AUTHENTICATION_GOOGLE_FLOW_NUMBER: return VSLEventNames::google_login_sdk_response;
    default: return std::nullopt;
  }
}

std::string StatusText(AuthenticationServiceResult result) {
  switch (result) {
    case AuthenticationServiceResult::Success: return "success";
    case AuthenticationServiceResult::Failed: return "failed";
    case AuthenticationServiceResult::Canceled: return "cancelled";
    case AuthenticationServiceResult::Skipped: return "skipped";
  }
  return "";
}

}  // namespace

// The player id is noted before anything is sent, so that IsOver can notice a change.
AuthenticatorBase::AuthenticatorBase(AuthenticationAttempt attempt) : _attempt(std::move(attempt)), _playerId(Models().PlayerId()) {}

void AuthenticatorBase::Start() {
  VSLLogger::Log(Format("Started authentication. Type: {0} || Flow: {1}", _attempt.serverAPI, _attempt.credentials.flow_type));
  InternalTryAuthentication();
}

void AuthenticatorBase::Send(const Fields& fields, SendOptions options) {
  // Calling the virtual method lets a derived class treat the reply in its own way. The bare
  // `this` is enough, as the callbacks made by the other overload hold the owner.
  Send(fields, [this](const AuthenticationResponse& reply) { OnServerSendSuccess(reply); }, options);
}

void AuthenticatorBase::Send(const Fields& fields, OnReply onReply, SendOptions options) {
  // TryAuthentication lets go of its pointer after Start, so the callbacks must keep the
  // authenticator alive until the answer comes.
  const auto self = shared_from_this();
  const auto fail = [self, this, fields, onReply, options](const VSLServerMessageError& error) {
    if (IsOver()) return;
    VSLLogger::Log("Authenticator failed to get response from server. || error: " + error.ToString());
    // With retries = 2 the message goes out up to three times, at 2, 1 and 0, and only the last
    // failure is reported. A nonzero code here keeps OrAsGuest from repeating the login.
    if (options.retries == 0) return Finish({AuthenticationServiceResult::Failed, error.ForPlayer().Message, error.ErrorCode});
    auto less = options;
    --less.retries;
    // A retry builds a new message, so the time and the connection type are read afresh.
    Send(fields, onReply, less);
  };
  const auto answered = [self, this, onReply](const AuthenticationResponse& reply) {
    if (!IsOver()) onReply(reply);
  };
  const auto message = std::make_shared<Message>(_attempt.serverAPI, answered, fail);
  message->Timeout = _attempt.timeout;
  for (const auto& [name, value] : fields) message->AddParameter(name, Boxed(value));
  message->AddParameter("flow_type", _attempt.credentials.flow_type);
  if (options.tellsSource) {
    message->AddParameter("source", TextOrNone(_attempt.source));
    message->AddParameter("source_name_id", TextOrNone(_attempt.sourceNameId));
  }
  AddDefaultCredentials(_attempt.credentials, *message);
  SendRequest(message, options);
}

Task<> AuthenticatorBase::SendRequest(std::shared_ptr<VSLServerMessageBase> message, SendOptions options) {
  // Keeps the object alive while the coroutine waits for the connection.
  const auto self = shared_from_this();
  if (options.waitsForConnection && !VSLSocketIOHandler::IsSocketConnected) co_await Connected();
  // The player may have changed during the wait, so a message that was made for the earlier one
  // isn't sent.
  if (!IsOver()) ServerCommunicationService::Instance()->SendMessage(std::move(message), options.hasTimeout);
}

// Finish empties onCompleted, which marks the attempt as answered. The id differs once another
// player, or none, is signed in.
bool AuthenticatorBase::IsOver() const { return !_attempt.onCompleted || Models().PlayerId() != _playerId; }

AuthenticationResponse AuthenticatorBase::Merged(const AuthenticationResponse& reply) const {
  using T = AuthenticationCredentials;
  const auto& tried = _attempt.credentials;
  const auto known = reply.registration_data.value_or(T());
  T merged{.flow_type = tried.flow_type};
  for (const auto field :
       {&T::displayName, &T::cid, &T::password, &T::facebookId, &T::accessToken, &T::appleId, &T::appleToken, &T::phoneId, &T::googleId}) {
    // The server's value wins unless it is blank: a tried cid of "7" stays when the reply has
    // none, and gives way to "9" when the reply says so. The flow type is always the tried one,
    // and tempId isn't carried over.
    merged.*field = Trimmed(known.*field).empty() ? tried.*field : known.*field;
  }
  // `accessToken` keeps Facebook's token, as Google's code is valid only once.
  const bool isGoogle = tried.flow_type == AUTHENTICATION_GOOGLE_FLOW_NUMBER;
  if (isGoogle && !Trimmed(tried.facebookId).empty()) merged.accessToken = tried.accessToken;
  // An error reply is merged as well, but it doesn't touch the stored credentials. A failed save
  // is only logged, and the sign-in still succeeds.
  if (!reply.IsError() && !AuthenticationDataService::TrySaveCredentials(merged)) {
    VSLLogger::Log("Failed to save local credentials");
  }
  auto result = reply;
  result.registration_data = std::move(merged);
  return result;
}

VSLAuthenticationResult AuthenticatorBase::ResultOf(const AuthenticationResponse& reply) {
  // Empty braces give the defaults: Success, no message, code 0.
  if (!reply.IsError()) return {};
  return {AuthenticationServiceResult::Failed, reply.error->message, reply.error->code};
}

bool AuthenticatorBase::IsWhole(const AuthenticationResponse& reply) const {
  // An error reply and the reply to a link aren't expected to bring login data.
  if (reply.IsError() || _attempt.serverAPI == "link_v2") return true;
  const auto& login = reply.login_data;
  return login && login->lobby_data && login->login_data && !Trimmed(login->login_data->playerId).empty();
}

void AuthenticatorBase::OnServerSendSuccess(const AuthenticationResponse& reply) {
  // Tested before Merged, so that nothing from an incomplete reply is stored. The caller then gets
  // the failure without a reply.
  if (!IsWhole(reply)) {
    return Finish({AuthenticationServiceResult::Failed, VSLServerMessageError::kTryAgain, VSLServerMessageError::NotReadable});
  }
  const auto merged = Merged(reply);
  // An error from the server also ends here, as Failed with the merged reply beside it.
  Finish(ResultOf(merged), &merged);
}

void AuthenticatorBase::Finish(const VSLAuthenticationResult& result, const AuthenticationResponse* reply) {
  // Together with the exchange below, this keeps the callback to a single call.
  if (IsOver()) return;
  VSLLogger::Log(Format("Authentication completed. Result: {0} Type: {1} || Flow: {2}", EnumName(result.Result), _attempt.serverAPI,
                        _attempt.credentials.flow_type));
  LogStatus(StatusText(result.Result), reply && reply->registration_data ? reply->registration_data->cid : "");
  _loading.reset();
  // The callback is taken out before it runs, so if it leads back into Finish, the attempt is
  // already over.
  std::exchange(_attempt.onCompleted, {})(result, reply);
}

void AuthenticatorBase::LogStatus(const std::string& status, const std::string& playerId) const {
  const auto event = StatusEvent(_attempt.credentials.flow_type);
  if (!event) return;
  // The type is the first part of the API name: "register_v2" is logged as "register".
  AnalyticsManager::Texts texts{{VSLDataKey::type, ApiType()}, {VSLDataKey::status, status}};
  if (!playerId.empty()) texts.emplace_back(VSLDataKey::user_id, playerId);
  AnalyticsManager::LogTexts(*event, texts);
}

}  // namespace Vostrel
