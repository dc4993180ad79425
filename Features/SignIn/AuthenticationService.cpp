#include "Features/SignIn/AuthenticationService.h"

#include "Core/Events/VSLAlertEvents.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Core/Base/DRKException.h"
#include "Core/Base/VSLLogger.h"
#include "Features/SignIn/Authenticators.h"
#include "Features/SignIn/AuthenticatorPhone.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/TemporaryIdHandler.h"

namespace Vostrel {
namespace {

using enum AuthenticationServiceResult;

bool HasCallback(const AuthenticationCallback& callback) {
  if (!callback) VSLLogger::Log("Trying to authenticate without setting a callback! stopped authentication");
  return bool(callback);
}

// As the server counts them.
std::int32_t FlowNumber(VSLAuthenticaionType type) {
  switch (type) {
    case VSLAuthenticaionType::Guest: return AUTHENTICATION_GUEST_FLOW_NUMBER;
    case VSLAuthenticaionType::Phone: return AUTHENTICATION_PHONE_FLOW_NUMBER;
    case VSLAuthenticaionType::Facebook: return AUTHENTICATION_FACEBOOK_FLOW_NUMBER;
    case VSLAuthenticaionType::Apple: return AUTHENTICATION_APPLE_FLOW_NUMBER;
    case VSLAuthenticaionType::Google: return AUTHENTICATION_GOOGLE_FLOW_NUMBER;
  }
  return 0;
}

std::shared_ptr<AuthenticatorBase> FetchAuthenticator(VSLAuthenticaionType type, AuthenticationAttempt attempt) {
  switch (type) {
    case VSLAuthenticaionType::Guest: return std::make_shared<AuthenticatorGuest>(std::move(attempt));
    case VSLAuthenticaionType::Phone: return std::make_shared<AuthenticatorPhone>(std::move(attempt));
    case VSLAuthenticaionType::Facebook: return std::make_shared<AuthenticatorFacebook>(std::move(attempt));
    case VSLAuthenticaionType::Google: return std::make_shared<AuthenticatorGoogle>(std::move(attempt));
    default: return nullptr;
  }
}

// The game needs to know its player before the login is complete: he may still have to choose a name.
void OnSuccess(const AuthenticationResponse* reply) {
  if (!reply || !reply->login_data || Models().playerModel) return;
  Models().CreatePlayerData(*reply);
  Models().CheckDeleteAccount(*reply);
}

void TryAuthentication(VSLAuthenticaionType type, AuthenticationAttempt attempt) {
  attempt.credentials.flow_type = FlowNumber(type);
  const auto callback = std::exchange(
      attempt.onCompleted, [callback = attempt.onCompleted](const VSLAuthenticationResult& result,
                                                            const AuthenticationResponse* reply) {
        if (result.IsSuccess()) Guarded([&] { OnSuccess(reply); });
        callback(result, reply);
      });
  if (const auto authenticator = FetchAuthenticator(type, std::move(attempt))) return authenticator->Start();
  const std::string unhandled = "Trying to authenticate with an unhadled authentication type!";
  VSLLogger::LogException(DRKException(unhandled));
  callback({Failed, unhandled}, nullptr);
}

// With the id that the server gave this phone.
Task<> AuthenticateIdentified(VSLAuthenticaionType type, AuthenticationAttempt attempt) {
  const auto identifying = TemporaryIdHandler::LoadTemporaryIdAsync();
  const auto answer = co_await identifying;
  if (!answer.id) co_return attempt.onCompleted({Failed, answer.error.Message, answer.error.ErrorCode}, nullptr);
  attempt.credentials.tempId = answer.id->temp_id;
  TryAuthentication(type, std::move(attempt));
}

}  // namespace

void AuthenticationService::Initialize() {
  auto saved = AuthenticationDataService::TryLoadCredentials();
  if (!saved || Trimmed(saved->phoneId).empty()) return;
  if (!Trimmed(saved->cid).empty() || !Trimmed(saved->password).empty()) return;
  saved->phoneId.clear();
  if (!AuthenticationDataService::TrySaveCredentials(*saved)) VSLLogger::Log("Failed to save local credentials");
}

void AuthenticationService::TryLogin(AuthenticationCallback callback, VSLAuthenticaionType type) {
  if (!HasCallback(callback)) return;
  AuthenticationAttempt attempt{.serverAPI = "login_v2", .onCompleted = std::move(callback)};
  if (type == VSLAuthenticaionType::Guest) {
    if (auto saved = AuthenticationDataService::TryLoadCredentials()) {
      type = GetAuthenticationType(*saved);
      attempt.credentials = std::move(*saved);
    }
  }
  AuthenticateIdentified(type, std::move(attempt));
}

void AuthenticationService::TryRegister(VSLAuthenticaionType type, AuthenticationCallback callback) {
  if (!HasCallback(callback)) return;
  AuthenticateIdentified(type, {.serverAPI = "register_v2",
                                .credentials = AuthenticationDataService::TryLoadCredentials().value_or(
                                    AuthenticationCredentials()),
                                .onCompleted = std::move(callback)});
}

void AuthenticationService::TryLink(VSLAuthenticaionType type, AuthenticationCallback callback, std::string source,
                                    std::string sourceNameId) {
  if (!HasCallback(callback)) return;
  auto saved = AuthenticationDataService::TryLoadCredentials();
  if (!saved) return callback({Failed, "Failed to load local credentials"}, nullptr);
  TryAuthentication(type, {"link_v2", std::move(*saved), std::move(source), std::move(sourceNameId), std::move(callback)});
}

VSLAuthenticaionType AuthenticationService::GetAuthenticationType(const AuthenticationCredentials& credentials) {
  using enum VSLAuthenticaionType;
  if (!Trimmed(credentials.facebookId).empty()) return Facebook;
  if (!Trimmed(credentials.appleId).empty()) return Apple;
  if (!Trimmed(credentials.googleId).empty()) return Google;
  if (!Trimmed(credentials.phoneId).empty()) return Phone;
  return Guest;
}

void AuthenticationService::ShowAuthenticationErrorDialog(const std::string& title, const std::string& message,
                                                          Callback<> action) {
  Hud().ClearLoader();
  GetService<IVSLEventsService>()->InvokeVSLEvent(
      VSLOnAlertEvent({title, message, "Ok"}, VSLAlertPopupType::Error, {}, std::move(action), true));
}

}  // namespace Vostrel
