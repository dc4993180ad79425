/*
 * Connects the game to the Facebook kit for logins, friends, deep links and analytics. Init
 * restores the stored analytics choice, subscribes to the game's events and logouts, and starts
 * the kit; OnInitComplete then applies that choice and asks for a deferred link. The cached login
 * and the friends flag belong to the current player, so a logout from the game resets both.
 */
#include "Features/SignIn/FacebookManager.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AtStart.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/Links.h"
#include "Core/Server/ServerPush.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Kits/Kits.h"

namespace Vostrel {
namespace {

using enum FBAnalyticsType;

constexpr double LOGIN_RESULT_REUSE_WINDOW_SEC = 60;
constexpr std::string_view kAnalyticsKey = "fba_status", kRewardHost = "reward", kCoupon = "couponId";

bool HasAutomaticEvents(FBAnalyticsType type) { return type == default_enabled_only || type == both_enabled; }
bool HasPurchases(FBAnalyticsType type) { return type == custom_enabled_only || type == both_enabled; }

}  // namespace

void FacebookManager::Describe(Description<FacebookManager>& d) { d.Base<VSLSingleton<FacebookManager>>(); }

FIELDS(FBLoginResult, &T::user_id, &T::access_token, &T::auth_token_string, &T::auth_nonce)

void FacebookManager::Init() {
  World::SurviveScenes(GetNode());
  // A missing or unknown stored name matches no type, and the default stays.
  const auto stored = Preferences::GetString(kAnalyticsKey);
  for (const auto type : {default_enabled_only, custom_enabled_only, both_enabled, both_disabled}) {
    if (EnumName(type) == stored) _analyticsType = type;
  }
  AnalyticsManager::Instance()->Channel(EventEndpoint::facebook).Add(this, &FacebookManager::LogEvent);
  CheckInitFacebook();
  Models().LoggedOut.Add(this, [this] {
    _cachedLogin.reset();
    _hasFriends = false;
  });
}

void FacebookManager::OnApplicationPause(bool isPaused) {
  // Coming back to the game runs OnInitComplete again if the kit is ready, so the app is activated
  // and the deferred link asked for on each return.
  if (!isPaused) CheckInitFacebook();
}

void FacebookManager::CheckInitFacebook() {
  if (Kits::Facebook().IsInitialized()) return OnInitComplete();
  Kits::Facebook().Initialize(Callback<>(this, &FacebookManager::OnInitComplete));
}

void FacebookManager::OnInitComplete() {
  auto& facebook = Kits::Facebook();
  // Set ahead of ActivateApp, so that the player's stored setting is in force when the kit is
  // activated.
  facebook.SetAutomaticEvents(HasAutomaticEvents(_analyticsType));
  facebook.ActivateApp();
  facebook.GetDeferredLink({this, &FacebookManager::OnDeepLink});
}

// The server learns of every link. One may also carry a coupon, which the lobby redeems.
void FacebookManager::OnDeepLink(const std::optional<FacebookLink>& link) {
  if (!link) return;
  if (!Trimmed(link->raw).empty()) Models().ConversionData.AddData(DeepLinkSource::facebook, link->raw);
  // Only links with the host "reward" can bring a coupon: couponId=abc stores "abc", unless it is
  // already in facebookDeepLinkSentList.
  if (UriHelper::Host(link->url) != kRewardHost) return;
  const auto coupon = VSLGeneralUtils::FetchLinkParam(UriHelper::DecodeQueryParameters(link->url), std::string(kCoupon));
  if (coupon.empty() || std::ranges::count(Models().facebookDeepLinkSentList, coupon)) return;
  VSLLogger::Log("Facebook Manager -> Received coupon " + coupon);
  Models().facebookDeepLinkCoupon = coupon;
}

// ---- Logging in

void FacebookManager::FBLogin(LoginCallback callback) {
  // A login cached at time 100 is given back up to and including 160, and the callback then runs
  // before FBLogin returns.
  if (_cachedLogin && Clock::RealTime() - _cachedLogin->time <= LOGIN_RESULT_REUSE_WINDOW_SEC) {
    return callback(_cachedLogin->login);
  }
  _cachedLogin.reset();
  LoginCallback answered;
  answered.Add(this, [this](const std::optional<FacebookLogin>& login) {
    // Failed, cancelled and empty answers aren't kept, so the next try goes to Facebook again.
    if (login && login->error.empty() && !login->cancelled && !login->raw.empty()) {
      _cachedLogin = {*login, Clock::RealTime()};
    }
  });
  answered.Add(callback);
  Kits::Facebook().LogIn({"public_profile", "email", "user_friends"}, answered);
}

void FacebookManager::LogOut() {
  // Otherwise a login within the reuse window would bring back the account that was just logged
  // out.
  _cachedLogin.reset();
  Kits::Facebook().LogOut();
}

// ---- Friends

void FacebookManager::GetFriends() {
  const auto& token = Kits::Facebook().Token();
  if (_hasFriends || !token) return;
  Callback<const FacebookGraphReply&> answered;
  // The id is captured at the request, so a reply that arrives after a change of account isn't
  // taken for the new player's friends.
  answered.Add(this, [this, id = token->user_id](const FacebookGraphReply& reply) {
    const auto& now = Kits::Facebook().Token();
    if (!now || now->user_id != id) return;  // he has logged out meanwhile
    // A reply with an error counts too, so friends aren't requested again until the flag is reset
    // at logout.
    _hasFriends = true;
    if (!reply.error.empty()) return VSLLogger::Log("OnFriendsCallBack error: " + reply.error);
    OnGotFriends.SafeInvoke(reply.result);
  });
  Kits::Facebook().GetGraph("me/friends?limit=100", answered);
}

void FacebookManager::SendFriendInvite() {
  Kits::Facebook().SendAppRequest("Come and Play with me Dravik!", "Join our private table", "app_users");
}

// ---- Analytics

void FacebookManager::SetAnalyticsType(FBAnalyticsType type) {
  _analyticsType = type;
  Preferences::SetString(kAnalyticsKey, EnumName(type));
  // If the kit isn't ready yet, OnInitComplete applies the stored member later.
  if (Kits::Facebook().IsInitialized()) Kits::Facebook().SetAutomaticEvents(HasAutomaticEvents(type));
}

void FacebookManager::SetAdvertiserTrackingEnabled(bool isOn) {
  const bool worked = Kits::Facebook().SetAdvertiserTracking(isOn);
  VSLLogger::Log(Format("Setting Advertiser Tracking to {0} - Success: {1}", isOn, worked));
}

void FacebookManager::LogEvent(const std::string& name, const OrderedMap<std::string, std::string>& texts) {
  FacebookKit::Parameters parameters;
  for (const auto& [key, text] : texts) {
    // The "ip" entry is kept back from Facebook.
    if (key != "ip") parameters[key] = text;
  }
  auto& facebook = Kits::Facebook();
  if (name == "purchase_verified") {
    // Without purchases in the chosen type, the event is dropped altogether and isn't logged as an
    // ordinary one either.
    if (!HasPurchases(_analyticsType)) return;
    const auto price = parameters.find("price");
    // A price of "4.99" gives 4.99, no price gives -1, and a price that can't be read as a number
    // gives 0.
    const double amount = price == parameters.end() ? -1 : ParseNumber<double>(price->second).value_or(0);
    return facebook.LogPurchase(amount, "USD", parameters);
  }
  facebook.LogEvent(name, 0, parameters);
  if (name != "invite_friends" && name != "invite_new_friends") return;
  // Invites are logged a second time under Facebook's registration event. A currency already among
  // the parameters is kept.
  parameters.try_emplace("fb_currency", "USD");
  facebook.LogEvent("fb_mobile_complete_registration", 0, parameters);
}

namespace {
const AtBoot facebookStart{[] { FacebookManager::Instance(); }};

void OnFacebookConfig(const ConfigResponse& response) {
  const auto type = EnumFrom<FBAnalyticsType>(response.config_data.fba_type);
  // An unknown name from the server leaves the current type alone.
  if (type) FacebookManager::Instance()->SetAnalyticsType(*type);
}
const AnybodysPushes facebookPushes{{"gotConfig", Push<OnFacebookConfig>}};
}  // namespace

}  // namespace Vostrel
