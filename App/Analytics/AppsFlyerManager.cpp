/*
 * Ties the attribution kit to the game: events go out, and deep links, data on the installation
 * and invite links come back through the listeners that Init adds. A link is handled at once if
 * the lobby is ready and the socket connected; otherwise it is kept in a list that is also written
 * to the preferences and worked off by HandleCachedLinks. Invite requests and their answers are
 * matched by order alone, through _inviteLinkOrders. Logging out clears the lobby flag, which
 * holds back both links and coupon claims.
 */
#include "App/Analytics/AppsFlyerManager.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/Server/Requests.h"
#include "App/Server/StoreResponses.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/Links.h"
#include "Core/Helpers/Masked.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Reports.h"

namespace Vostrel {
namespace {

constexpr float COUPON_DIALOG_DELAY = 1;  // seconds
constexpr std::string_view kCachedLinks = "cachedDeepLinks";

std::string Text(const JsonObject& data, std::string_view name) {
  const auto* value = data.if_contains(name);
  // A number or flag comes back as its JSON text, so 12 gives "12"; a missing or null value gives
  // an empty text.
  if (!value || value->is_null()) return "";
  return value->is_string() ? std::string(value->get_string()) : JsonText(*value);
}

}  // namespace

void AppsFlyerManager::Describe(Description<AppsFlyerManager>& d) { d.Base<VSLSingleton<AppsFlyerManager>>(); }

void AppsFlyerManager::Init() {
  World::SurviveScenes(GetNode());
  auto& attribution = Kits::Attribution();
  attribution.deepLink.Add(this, &AppsFlyerManager::OnDeepLink);
  attribution.conversionData.Add(this, &AppsFlyerManager::OnConversionData);
  attribution.rawConversionData.Add(this,
                                    [](const std::string& data) { Models().ConversionData.AddData(DeepLinkSource::appsflyer, data); });
  attribution.conversionDataFailed.Add(
      this, [](const std::string& error) { VSLLogger::LogError("AppsFlyerManager: Conversion data error: " + error); });
  attribution.inviteLinkGenerated.Add(this, &AppsFlyerManager::OnInviteLink);
  attribution.inviteLinkFailed.Add(this, &AppsFlyerManager::OnInviteLinkFailed);
  // Links of an earlier run are read before the kit starts, since the first new link to be kept
  // rewrites the stored text from this list.
  if (const auto cached = Preferences::GetString(kCachedLinks); !cached.empty()) {
    Guarded([&] { _cachedDeepLinkEvents = ParseJson(cached).as_array(); });
  }
  Models().LoggedOut.Add(this, [this] {
    _isLobbyReady = false;                             // links wait for the next player
    // The orders are blanked but stay in the queue, because the kit may still answer them. With
    // two blanked and one new order, the first two answers use up the blanks and the third finds
    // the new one.
    for (auto& order : _inviteLinkOrders) order = {};  // these invite to who has left
  });
  attribution.Start();
}

void AppsFlyerManager::SetUserID(const std::string& id) {
  if (id.empty()) return VSLLogger::Log("AppsFlyerManager: Attempted to set empty user ID");
  Kits::Attribution().SetCustomerUserId(id);
}

// ---- Events

void AppsFlyerManager::LogEvent(const std::string& name, const Parameters& parameters) {
  // first_launch is itself made from the kit's conversion data, so it isn't sent back there.
  if (name.empty() || name == "first_launch") return;
  const bool isPurchase = name == "purchase_verified";
  Parameters sent;
  for (const auto& [key, text] : parameters) {
    if (key.empty() || text.empty()) continue;
    const bool isPrice = isPurchase && key == "price";
    // A verified purchase's price of 4.99 is sent as both af_revenue and af_price. iso_code is
    // renamed in every event, not only in purchases.
    sent[isPrice ? "af_revenue" : key == "iso_code" ? "af_currency" : key] = text;
    if (isPrice) sent["af_price"] = text;
  }
  if (!sent.empty()) Kits::Attribution().LogEvent(name, sent);
}

// ---- Links that opened the game

void AppsFlyerManager::OnDeepLink(const JsonObject& link) {
  if (_isLobbyReady && VSLSocketIOHandler::IsSocketConnected) return Handle(link);
  _cachedDeepLinkEvents.push_back(link);
  StoreCachedLinks();
  if (_isLobbyReady) StartRoutine(HandleCachedLinks());
}

void AppsFlyerManager::OnLobbyReady() {
  _isLobbyReady = true;
  StartRoutine(HandleCachedLinks());
}

Routine AppsFlyerManager::HandleCachedLinks() {
  co_await NextFrame();
  co_await Connected();
  // The lobby flag is checked again in each round, as the player may have logged out during the
  // waits; the links then stay listed. The latest link goes first.
  while (_isLobbyReady && !_cachedDeepLinkEvents.empty()) {
    const auto latest = _cachedDeepLinkEvents.back();
    _cachedDeepLinkEvents.pop_back();
    // The link leaves the stored list before it is handled, so it isn't followed again after a
    // restart, even if handling it breaks off.
    StoreCachedLinks();
    Handle(latest.as_object());
  }
}

void AppsFlyerManager::StoreCachedLinks() const {
  Preferences::SetString(kCachedLinks, JsonText(_cachedDeepLinkEvents));
  Preferences::Save();
}

void AppsFlyerManager::Handle(const JsonObject& link) {
  if (link.empty()) return VSLLogger::Log("AppsFlyerManager: DeepLink parameters are null or empty");
  const auto url = Text(link, "link");
  // insert tells whether the url is new. The set lives in memory only, so a url counts as used for
  // this run; a link without one isn't checked.
  if (!url.empty() && !_usedUrls.insert(url).second) {
    return Kits::Attribution().Log("OnDeepLink", "Duplicate deep link URL detected: " + url);
  }
  const auto kind = Text(link, "deep_link_value"), id = Text(link, "deep_link_sub1");
  VSLLogger::Log("AppsFlyerManager: DeepLink of type " + kind + ": " + Masked(id));
  if (kind == "invite") {
    if (id.empty()) VSLLogger::LogError("AppsFlyerManager: Received invite deep link with empty invite code");
    AppManager::Instance()->Send(VSLNetworkEnum::REFERRAL_CODE, Boxed(id));
  } else if (kind == "coupon") {
    if (id.empty()) return VSLLogger::LogError("AppsFlyerManager: Received coupon deep link with empty coupon ID");
    ClaimCoupon(id);
  } else {
    VSLLogger::LogWarning("AppsFlyerManager: Unknown deep link type: " + kind);
  }
}

Routine AppsFlyerManager::Claim(std::string id) {
  co_await Seconds(COUPON_DIALOG_DELAY);
  co_await Connected();
  if (!_isLobbyReady) co_return;  // he has logged out
  const auto answer = co_await Ask<CouponClaimResponse>("claim_coupon", {{"couponId", Boxed(id)}}, FieldNameJson());
  // The reply is heard as a push. Where it is lost or an error, the coupon may have been paid all the same.
  if (!answer) AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
}

// ---- Where the installation came from

void AppsFlyerManager::OnConversionData(const JsonObject& data) {
  // Empty data returns before the flag is set, so a later call with content still counts as the
  // session's first.
  if (data.empty() || std::exchange(_gotConversionDataThisSession, true)) return;
  if (const auto campaign = Text(data, "campaign_id"); !campaign.empty()) {
    Models().campaign_id = campaign;
  }
  // Only a JSON true passes; a missing value or the text "true" ends here. The campaign id above
  // is kept for later launches too.
  if (const auto* isFirst = data.if_contains("is_first_launch"); !isFirst || *isFirst != Json(true)) return;
  AnalyticsManager::LogTexts(VSLEventNames::first_launch, {{VSLDataKey::source, Text(data, "media_source")},
                                                           {VSLDataKey::price, Text(data, "orig_cost")},
                                                           {VSLDataKey::campaign, Text(data, "campaign")},
                                                           {VSLDataKey::status, Text(data, "af_status")}});
}

// ---- Inviting others

void AppsFlyerManager::GenerateInviteLink(const std::string& inviteCode, const std::string& referrerId,
                                          Callback<const std::string&> generated) {
  if (inviteCode.empty() || referrerId.empty()) {
    VSLLogger::LogError("AppsFlyerManager: An invite link needs a code and a referrer");
    return generated.SafeInvoke("");
  }
  // The order is queued before the kit is asked, so even an answer given at once finds it.
  _inviteLinkOrders.push_back({inviteCode, std::move(generated)});
  Kits::Attribution().GenerateInviteLink({{"deep_link_value", "invite"},
                                          {"deep_link_sub1", inviteCode},
                                          {"deep_link_sub2", referrerId},
                                          {"invite_code", inviteCode},
                                          {"af_referrer_customer_id", referrerId},
                                          {"channel", "Invite_Channel"},
                                          {"af_ad", "Invite_Link"},
                                          {"campaign", "Friend_Invite"}});
}

AppsFlyerManager::InviteLinkOrder AppsFlyerManager::TakeOldestOrder() {
  if (_inviteLinkOrders.empty()) return {};
  auto order = std::move(_inviteLinkOrders.front());
  _inviteLinkOrders.pop_front();
  return order;
}

void AppsFlyerManager::OnInviteLink(const std::string& link) {
  const auto order = TakeOldestOrder();
  // An empty code marks an order blanked at logout or an answer without an order;
  // GenerateInviteLink never queues one.
  if (order.code.empty()) return;
  Models().mostRecentInviteLink = link;
  if (UriHelper::Host(link).empty()) {
    VSLLogger::LogError("AppsFlyerManager: Invalid URL format: " + Masked(link));
  } else {
    // The link is cut at its first ? or #. If it has neither, find_first_of gives npos and substr
    // keeps all of it.
    const auto withoutQuery = std::string_view(link).substr(0, link.find_first_of("?#"));
    AppManager::Instance()->Send(VSLNetworkEnum::INVITE_LINK_SUFFIX, InviteLinkSuffixRequest(order.code, link, withoutQuery));
  }
  order.generated.SafeInvoke(link);
}

void AppsFlyerManager::OnInviteLinkFailed(const std::string& error) {
  VSLLogger::LogError("AppsFlyerManager: Invite link generation failed: " + error);
  TakeOldestOrder().generated.SafeInvoke("");
}

}  // namespace Vostrel
