#pragma once

#include "Core/Base/VSLSingleton.h"
#include "Engine/Data/OrderedMap.h"
#include "Engine/Kits/Social.h"

namespace Vostrel {

// What a login at Facebook gives, as its kit writes it.
struct FBLoginResult {
  std::string user_id, access_token, auth_token_string, auth_nonce;
  static void Describe(Description<FBLoginResult>& d);
};

// Which events Facebook is told of: those that its kit finds by itself, and purchases.
ENUMERATION(FBAnalyticsType, default_enabled_only, custom_enabled_only, both_enabled, both_disabled)

// The game's way to Facebook.
class FacebookManager : public VSLSingleton<FacebookManager> {
 public:
  using LoginCallback = Callback<const std::optional<FacebookLogin>&>;
  static void Describe(Description<FacebookManager>& d);

  void CheckInitFacebook();
  // Within a minute after a login, the same one answers without asking the player again.
  void FBLogin(LoginCallback callback);
  void LogOut();

  void GetFriends();                         // once for each player
  Callback<const JsonObject&> OnGotFriends;  // "data" lists them by id and name
  void SendFriendInvite();

  void SetAnalyticsType(FBAnalyticsType type);  // stored for the next run too
  void SetAdvertiserTrackingEnabled(bool isOn);
  void LogEvent(const std::string& name, const OrderedMap<std::string, std::string>& texts);

  void Init() override;
  void OnApplicationPause(bool isPaused) override;

 private:
  void OnInitComplete();
  void OnDeepLink(const std::optional<FacebookLink>& link);

  struct CachedLogin {
    FacebookLogin login;
    double time = 0;  // real
  };
  std::optional<CachedLogin> _cachedLogin;
  FBAnalyticsType _analyticsType = FBAnalyticsType::default_enabled_only;
  bool _hasFriends = false;
};

}  // namespace Vostrel
