/*
 * Signs players in as a guest, with Facebook or with Google. Each attempt starts in
 * InternalTryAuthentication; Facebook and Google first get an account from their kit where one is
 * needed, store it in _attempt.credentials and then send it to the server. Facebook also handles
 * the server's reply itself before the base class does, because the reply can change the Facebook
 * id or call for a logout.
 */
#include "Features/SignIn/Authenticators.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Dialogs/ErrorNotice.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Engine/Kits/Kits.h"
#include "Features/SignIn/AuthenticationService.h"
#include "Features/SignIn/FacebookManager.h"
#include "Features/SignIn/RegistrationFlowReferences.h"

namespace Vostrel {
namespace {

using enum AuthenticationServiceResult;

constexpr int MAX_RETRIES = 4;

void LogFacebookAnswer(const std::optional<FacebookLogin>& login) {
  // A missing login gets an error text of its own, so the next line never reads cancelled from an
  // empty optional. An error outranks a cancellation in the logged status.
  const auto error = login ? login->error : "Result returned null";
  AnalyticsManager::Texts texts{{VSLDataKey::status, !error.empty() ? "failed" : login->cancelled ? "cancelled" : "success"}};
  if (!error.empty()) texts.emplace_back(VSLDataKey::error, error);
  AnalyticsManager::LogTexts(VSLEventNames::facebook_login_sdk_response, texts);
}

}  // namespace

// ---- Guest

void AuthenticatorGuest::InternalTryAuthentication() {
  Send({});
  ShowLoader();
}

// ---- Facebook

void AuthenticatorFacebook::InternalTryAuthentication() {
  auto& credentials = _attempt.credentials;
  // With the override on, Facebook's login is skipped, and the id and token go to the server
  // empty.
  if (Models().configData.facebook_override_enabled) {
    credentials.facebookId.clear();
    credentials.accessToken.clear();
    return SendServerCredentials();
  }
  if (!Trimmed(credentials.facebookId).empty()) return SendServerCredentials();
  // The captured self keeps this authenticator alive until Facebook answers.
  FacebookManager::Instance()->FBLogin(
      [self = shared_from_this(), this](const std::optional<FacebookLogin>& login) { OnFacebookLoginCompletedCallback(login); });
}

void AuthenticatorFacebook::OnFacebookLoginCompletedCallback(const std::optional<FacebookLogin>& login) {
  // Logged before any of the returns below, so failed and cancelled logins are reported too.
  LogFacebookAnswer(login);
  if (!login) return Finish({Failed});
  if (!login->error.empty()) {
    VSLLogger::LogError("[" + login->error + "]");
    return Finish({Failed, RegistrationFlowReferences::FetchFBLoginErrorDataById(login->error)});
  }
  FBLoginResult account;
  // Empty or unreadable account data ends the attempt as Canceled, like a cancellation by the
  // player. Credentials are touched only after that check.
  const bool isRead = !login->raw.empty() && Guarded([&] { account = FieldNameJson().Read<FBLoginResult>(login->raw); });
  if (login->cancelled || !isRead) return Finish({Canceled});
  auto& credentials = _attempt.credentials;
  credentials.facebookId = account.user_id;
  credentials.accessToken = account.access_token;
  credentials.authTokenString = account.auth_token_string;
  credentials.authNonce = account.auth_nonce;
  SendServerCredentials();
}

void AuthenticatorFacebook::SendServerCredentials() {
  const auto& credentials = _attempt.credentials;
  Fields fields{{"facebookId", credentials.facebookId}, {"accessToken", credentials.accessToken}};
  // The token string and its nonce travel as a pair, and both are left out when the string is
  // blank.
  if (!Trimmed(credentials.authTokenString).empty()) {
    fields.emplace_back("fb_auth_token", credentials.authTokenString);
    fields.emplace_back("fb_auth_nonce", credentials.authNonce);
  }
  ShowLoader();
  Send(fields, {.waitsForConnection = true, .retries = MAX_RETRIES});
}

void AuthenticatorFacebook::OnServerSendSuccess(const AuthenticationResponse& reply) {
  auto& credentials = _attempt.credentials;
  const bool isUnknown = reply.IsError() && reply.error->code == VSLAuthenticationErrorCodes::UnknownUser;
  // Logging out also drops the login that FacebookManager keeps for reuse, so the next link
  // attempt asks Facebook again.
  if (isUnknown && _attempt.serverAPI == "link_v2") FacebookManager::Instance()->LogOut();
  if (!reply.IsError()) {
    // The server's id replaces the local one. After an override login this is what fills the id
    // that was cleared.
    if (reply.registration_data && !Trimmed(reply.registration_data->facebookId).empty()) {
      credentials.facebookId = reply.registration_data->facebookId;
    }
    // Must follow the step above, so that the avatar gets the server's id if there is one.
    if (const auto& player = Models().playerModel) player->playerAvatar = credentials.facebookId;
  }
  AuthenticatorBase::OnServerSendSuccess(reply);
}

// ---- Google

void AuthenticatorGoogle::InternalTryAuthentication() {
  Kits::Google().SignIn({"profile", "email"}, [self = shared_from_this(), this](const GoogleAccount& account) { OnSignedIn(account); });
}

void AuthenticatorGoogle::OnSignedIn(const GoogleAccount& account) {
  const auto status = EnumName(account.status);
  VSLLogger::Log("AuthenticatorGoogle - finished with result " + status);
  auto& credentials = _attempt.credentials;
  // A cancelled sign-in is signed out at Google as well, and the attempt is finished before the
  // notice is shown.
  if (account.status == GoogleSignInStatus::Canceled) {
    Kits::Google().SignOut();
    Finish({Canceled, status});
    return ShowError({"Please make sure all Google Play Services permissions are enabled.", "Oops something went wrong"});
  }
  if (account.status != GoogleSignInStatus::Success) return Finish({Failed, status});
  credentials.googleId = account.userId;
  // With a Facebook id present, the stored token is left as it is. The request below carries
  // Google's code either way.
  if (Trimmed(credentials.facebookId).empty()) credentials.accessToken = account.serverAuthCode;
  Send({{"googleId", credentials.googleId}, {"accessToken", account.serverAuthCode}}, {.waitsForConnection = true, .retries = MAX_RETRIES});
  ShowLoader();
  // The result of this second sign-in is only logged; the login at the server doesn't wait for it.
  Kits::Google().SignInLocalUser(
      [](bool isSignedIn) { VSLLogger::Log(isSignedIn ? "Social authentication success" : "Social authentication failed"); });
}

}  // namespace Vostrel
