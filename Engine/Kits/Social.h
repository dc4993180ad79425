#pragma once

#include "Engine/Data/OrderedMap.h"
#include "Engine/Kits/Kit.h"

namespace Engine {

struct FacebookLogin {
  std::string error;
  bool cancelled = false;
  std::string raw;  // JSON with user_id, access_token, auth_token_string and auth_nonce
  static void Describe(Description<FacebookLogin>& d);
};

struct FacebookToken {
  std::string user_id, access_token;
  static void Describe(Description<FacebookToken>& d);
};

struct FacebookGraphReply {
  std::string error;
  JsonObject result;
  static void Describe(Description<FacebookGraphReply>& d);
};

struct FacebookLink {
  std::string url, raw;
  static void Describe(Description<FacebookLink>& d);
};

class FacebookKit : public Kit {
 public:
  using Parameters = OrderedMap<std::string, std::string>;

  FacebookKit() : Kit("facebook") {}

  void Initialize(Callback<> done);
  bool IsInitialized() const { return _isInitialized; }
  void ActivateApp() { Tell("activateApp"); }
  void SetAutomaticEvents(bool on) { Tell("setAutomaticEvents", {{"on", on}}); }
  bool SetAdvertiserTracking(bool on) { return Get<bool>("setAdvertiserTracking", {{"on", on}}); }

  // Signs in with Facebook. The answer is none when the kit gave no result at all.
  void LogIn(const std::vector<std::string>& permissions, Callback<const std::optional<FacebookLogin>&> done);
  void LogOut();
  bool IsLoggedIn() const { return _token.has_value(); }
  // The player's token; none without a login, or when it gives no access to his data.
  const std::optional<FacebookToken>& Token() const { return _token; }

  void GetGraph(const std::string& path, Callback<const FacebookGraphReply&> done);
  void SendAppRequest(const std::string& message, const std::string& title, const std::string& recipients);
  // The link that the game was installed or opened with.
  void GetDeferredLink(Callback<const std::optional<FacebookLink>&> done);
  void LogEvent(const std::string& name, float value, const Parameters& parameters);
  void LogPurchase(double amount, const std::string& currency, const Parameters& parameters);

 private:
  bool _isInitialized = false;
  std::optional<FacebookToken> _token;
};

ENUMERATION(GoogleSignInStatus, Success, Canceled, Failed)

struct GoogleAccount {
  GoogleSignInStatus status = GoogleSignInStatus::Failed;
  std::string userId, serverAuthCode;
  static void Describe(Description<GoogleAccount>& d);
};

class GoogleKit : public Kit {
 public:
  GoogleKit() : Kit("google") {}
  void SignIn(const std::vector<std::string>& scopes, Callback<const GoogleAccount&> done) {
    Ask<GoogleAccount>("signIn", {{"scopes", Write(scopes)}}, std::move(done));
  }
  // The player's profile on the device, once signed in.
  void SignInLocalUser(Callback<bool> done) { Ask<bool>("signInLocalUser", {}, std::move(done)); }
  void SignOut() { Tell("signOut"); }
};

}  // namespace Engine
