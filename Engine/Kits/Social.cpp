/*
 * Sends the Facebook calls over the bridge and keeps the login token in step with their answers.
 * Initialize and LogIn may each bring a token, LogOut drops it, and the other calls leave it
 * alone. The callbacks of the first two run after the token is stored, so they can rely on it.
 */
#include "Engine/Kits/Social.h"

namespace Engine {

FIELDS(FacebookLogin, &T::error, &T::cancelled, &T::raw)
FIELDS(FacebookToken, &T::user_id, &T::access_token)
FIELDS(FacebookGraphReply, &T::error, &T::result)
FIELDS(FacebookLink, &T::url, &T::raw)
FIELDS(GoogleAccount, &T::status, &T::userId, &T::serverAuthCode)

void FacebookKit::Initialize(Callback<> done) {
  Ask<std::optional<FacebookToken>>("initialize", {}, [this, done](const std::optional<FacebookToken>& token) {
    _isInitialized = true;
    // An answer without a token leaves the stored one as it is.
    if (token) _token = token;
    done();
  });
}

void FacebookKit::LogIn(const std::vector<std::string>& permissions, Callback<const std::optional<FacebookLogin>&> done) {
  Ask<std::optional<FacebookLogin>>("logIn", {{"permissions", Write(permissions)}},
                                    [this, done](const std::optional<FacebookLogin>& login) {
                                      // A login counts only if there is one, it has no error and
                                      // it wasn't cancelled. Otherwise the token stays as it was,
                                      // and done still hears the outcome.
                                      if (login && login->error.empty() && !login->cancelled) {
                                        Guarded([&] {
                                          // The raw text of the answer is JSON itself and is
                                          // parsed a second time to get at the token.
                                          const auto token = FieldNameJson().Read<FacebookToken>(login->raw);
                                          if (!token.access_token.empty()) _token = token;
                                        });
                                      }
                                      done(login);
                                    });
}

void FacebookKit::LogOut() {
  // Forgotten here at once, without waiting for the phone.
  _token.reset();
  Tell("logOut");
}

void FacebookKit::GetGraph(const std::string& path, Callback<const FacebookGraphReply&> done) {
  Ask<FacebookGraphReply>("getGraph", {{"path", path}}, std::move(done));
}

void FacebookKit::SendAppRequest(const std::string& message, const std::string& title, const std::string& recipients) {
  Tell("sendAppRequest", {{"message", message}, {"title", title}, {"recipients", recipients}});
}

void FacebookKit::GetDeferredLink(Callback<const std::optional<FacebookLink>&> done) {
  Ask<std::optional<FacebookLink>>("getDeferredLink", {}, std::move(done));
}

void FacebookKit::LogEvent(const std::string& name, float value, const Parameters& parameters) {
  Tell("logEvent", {{"name", name}, {"value", value}, {"parameters", Write(parameters)}});
}

void FacebookKit::LogPurchase(double amount, const std::string& currency, const Parameters& parameters) {
  Tell("logPurchase", {{"amount", amount}, {"currency", currency}, {"parameters", Write(parameters)}});
}

}  // namespace Engine
