/*
 * Turns a request to log in, register or link into an AuthenticationAttempt and starts the
 * authenticator that carries it out. Logins and registrations go through AuthenticateIdentified,
 * which waits for the temporary id and then calls TryAuthentication; a link goes there directly.
 * TryAuthentication wraps the caller's callback, so that a success reaches the models before the
 * caller hears of it. A guest login can become a provider login because of the credentials, and
 * return to a guest login when that provider fails. Nothing is kept here between calls: the state
 * travels in the attempt, or lies in AuthenticationDataService and Models().
 */
#include "Features/SignIn/AuthenticationService.h"

#include "App/AppManager.h"
#include "App/Screens/Loading.h"
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/ModelsManager.h"
#include "App/Session/TemporaryIdHandler.h"
#include "Core/Base/DRKException.h"
#include "Core/Base/VSLLogger.h"
#include "Features/SignIn/AuthenticatorPhone.h"
#include "Features/SignIn/Authenticators.h"

namespace Vostrel {
namespace {

using enum AuthenticationServiceResult;

// On false the entry points return at once, as there is nobody to answer.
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

// Null stands for a type without an authenticator, such as Apple; TryAuthentication then answers
// Failed itself.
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
  // With a player model the game already knows its player, so his data isn't created a second
  // time.
  if (Models().playerModel) return void(AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE));  // the server may pay for a link
  if (!reply || !reply->login_data) return;
  Models().CreatePlayerData(*reply);
  Models().CheckDeleteAccount(*reply);
}

void TryAuthentication(VSLAuthenticaionType type, AuthenticationAttempt attempt) {
  attempt.credentials.flow_type = FlowNumber(type);
  // The wrapper goes into the attempt and the caller's own callback stays in this local, because
  // the attempt is moved away below and the branch without an authenticator still has to answer.
  const auto callback = std::exchange(
      attempt.onCompleted, [callback = attempt.onCompleted](const VSLAuthenticationResult& result, const AuthenticationResponse* reply) {
        // This comes before the caller's callback, which can then already read the new player.
        if (result.IsSuccess()) Guarded([&] { OnSuccess(reply); });
        // A link whose answer was lost may have been made and paid.
        const bool isOpen = result.Result == Failed && !reply && Models().playerModel;
        if (isOpen) AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
        callback(result, reply);
      });
  if (const auto authenticator = FetchAuthenticator(type, std::move(attempt))) return authenticator->Start();
  const std::string unhandled = "Trying to authenticate with an unhadled authentication type!";
  VSLLogger::LogException(DRKException(unhandled));
  callback({Failed, unhandled}, nullptr);
}

bool HasAccount(const AuthenticationCredentials& credentials) {
  return !Trimmed(credentials.cid).empty() && !Trimmed(credentials.password).empty();
}

// Adds the phone's temporary id to the attempt.
Task<> AuthenticateIdentified(VSLAuthenticaionType type, AuthenticationAttempt attempt) {
  // Held until TryAuthentication has returned, so the loader also covers the start of the
  // authenticator.
  std::optional<Loading> loading;
  if (!attempt.isQuiet) loading.emplace();
  const auto answer = co_await TemporaryIdHandler::LoadTemporaryIdAsync();
  // Without a temporary id the server may still know the player, or make him a new account.
  if (answer.id) attempt.credentials.tempId = answer.id->temp_id;
  TryAuthentication(type, std::move(attempt));
}

// When the provider itself fails, the login is repeated with the player's id and password.
AuthenticationCallback OrAsGuest(const AuthenticationAttempt& attempt) {
  return [attempt](const VSLAuthenticationResult& result, const AuthenticationResponse* reply) {
    // Only a failure without a reply and with code 0 is taken for the provider's own. Code 503,
    // for example, is passed on to the caller.
    if (result.IsSuccess() || reply || result.Code != 0) return attempt.onCompleted(result, reply);
    VSLLogger::Log("The provider can't be used. Signing in by player id");
    // The copied attempt still has the caller's callback, not this one, so a failed guest login is
    // reported and not repeated again.
    AuthenticateIdentified(VSLAuthenticaionType::Guest, attempt);
  };
}

}  // namespace

void AuthenticationService::Initialize() {
  auto saved = AuthenticationDataService::TryLoadCredentials();
  if (!saved || Trimmed(saved->phoneId).empty()) return;
  // Either a cid or a password is enough to keep the phone id.
  if (!Trimmed(saved->cid).empty() || !Trimmed(saved->password).empty()) return;
  saved->phoneId.clear();
  if (!AuthenticationDataService::TrySaveCredentials(*saved)) VSLLogger::Log("Failed to save local credentials");
}

void AuthenticationService::TryLogin(AuthenticationCallback callback, VSLAuthenticaionType type, Credentials credentials, bool isQuiet,
                                     double timeout) {
  if (!HasCallback(callback)) return;
  AuthenticationAttempt attempt{.serverAPI = "login_v2", .onCompleted = std::move(callback), .isQuiet = isQuiet, .timeout = timeout};
  if (type == VSLAuthenticaionType::Guest) {
    if (!credentials) credentials = AuthenticationDataService::TryLoadCredentials();
    if (credentials) {
      // Guest here means whatever way the credentials allow: if they were last used with Google
      // and have a googleId, this becomes a Google login.
      type = GetAuthenticationType(*credentials);
      attempt.credentials = std::move(*credentials);
    }
    // This has to follow the filling of the credentials, since OrAsGuest copies the attempt as it
    // is now. Without both cid and password there is nothing to repeat the login with.
    if (type != VSLAuthenticaionType::Guest && HasAccount(attempt.credentials)) attempt.onCompleted = OrAsGuest(attempt);
  }
  AuthenticateIdentified(type, std::move(attempt));
}

// Unlike a login, this takes the type as given and has no fallback to a guest. If nothing is
// stored, it goes on with empty credentials.
void AuthenticationService::TryRegister(VSLAuthenticaionType type, AuthenticationCallback callback, Credentials credentials) {
  if (!HasCallback(callback)) return;
  if (!credentials) credentials = AuthenticationDataService::TryLoadCredentials();
  AuthenticateIdentified(
      type,
      {.serverAPI = "register_v2", .credentials = credentials.value_or(AuthenticationCredentials()), .onCompleted = std::move(callback)});
}

void AuthenticationService::TryLink(VSLAuthenticaionType type, AuthenticationCallback callback, std::string source,
                                    std::string sourceNameId) {
  if (!HasCallback(callback)) return;
  auto saved = AuthenticationDataService::TryLoadCredentials();
  // A link extends an existing account, so without stored credentials the callback gets its
  // failure before this call returns.
  if (!saved) return callback({Failed, "Failed to load local credentials"}, nullptr);
  TryAuthentication(type, {"link_v2", std::move(*saved), std::move(source), std::move(sourceNameId), std::move(callback)});
}

VSLAuthenticaionType AuthenticationService::GetAuthenticationType(const AuthenticationCredentials& credentials) {
  using enum VSLAuthenticaionType;
  using T = AuthenticationCredentials;
  // The order is the preference when the last way can't be used. Flow 5 with a googleId gives
  // Google; flow 5 with a blank googleId and a facebookId gives Facebook; no id at all gives
  // Guest.
  const std::pair<VSLAuthenticaionType, std::string T::*> ways[] = {
      {Facebook, &T::facebookId}, {Google, &T::googleId}, {Phone, &T::phoneId}};
  const auto has = [&](const auto& way) { return !Trimmed(credentials.*way.second).empty(); };
  // Tested first, because the credentials of a guest may also hold a provider's id, which the
  // search below would prefer.
  if (credentials.flow_type == AUTHENTICATION_GUEST_FLOW_NUMBER && HasAccount(credentials)) return Guest;
  for (const auto& way : ways) {
    if (credentials.flow_type == FlowNumber(way.first) && has(way)) return way.first;
  }
  const auto first = std::ranges::find_if(ways, has);
  return first == std::end(ways) ? Guest : first->first;
}

}  // namespace Vostrel
