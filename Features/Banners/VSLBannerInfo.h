#pragma once

#include <map>

#include "Core/Content/VSLAssetConfigData.h"
#include "Core/Economy/VSLPricingData.h"
#include "Core/Server/VSLBaseResponse.h"
#include "Engine/Assets/Asset.h"

// What the server says about its banners: offers and messages that it puts before the player.
namespace Vostrel {

ENUMERATION(VSLBannerType, None, Info, Sale, Reward, Link, Purchase, Coupon, Action, RollingOffer, DynamicBanner)

// Where a banner has an icon.
ENUMERATION(VSLBannerLocation, None, Lobby, Game, All)

struct VSLCouponSkuData {
  std::string sku;
  float factor = 0;  // how many times the chips
  float GetPercentageMoreAmount() const;
  static void Describe(Description<VSLCouponSkuData>& d);
};

struct VSLPOBadgeData {
  std::string bg, num, liner;  // its picture, its big text, and the line below
  static void Describe(Description<VSLPOBadgeData>& d);
};

struct DynamicTextKeyValue {
  std::string key, value;
  static void Describe(Description<DynamicTextKeyValue>& d);
};

// What only some types of banners have.
struct VSLBannerExtraData {
  // ---- Coupons
  std::vector<VSLCouponSkuData> skuList;
  float maxCouponAmount = 0;  // the highest factor
  bool isDifferentAmounts = false;
  float GetMaxCouponAmountMorePercents() const;

  // ---- Links and actions
  std::string url;
  std::vector<std::string> queries;  // names of the parameters to add to the url
  std::string action_type, action_extra;

  // ---- Offers
  std::string rolling_offer_subtitle, rolling_offer_color, offer_info_text;
  std::int32_t tooltip_duration = 0;  // seconds
  VSLPOBadgeData po_badge;
  std::string info;  // behind the button with the question mark

  // ---- Dynamic banners
  std::string bundle_name, prefab_name;
  std::int32_t bundle_version = 1;
  std::string banner_type;  // for analytics
  std::vector<DynamicTextKeyValue> texts, images;

  std::vector<VSLBundleConfigData> next_bundles;  // fetched as soon as the banner's pictures are there
  std::string custom_trigger;                     // a moment at which the banner opens

  static void Describe(Description<VSLBannerExtraData>& d);
};

struct VSLBannerInfo {
  std::int32_t id = 0;
  std::string type, location;
  std::int64_t expire = 0;  // seconds left, counted down here
  bool show_timer = false;
  std::int32_t closable = 0;  // above 0: the popup can be closed without a decision

  // Names of pictures in the folder `path` of the content store.
  std::string path, small_icon, bg_image, header_image, cta_image, close_image;

  std::optional<VSLBannerExtraData> extra;
  VSLCashierSetData cashier;
  std::vector<VSLItemBaseData> prizes;
  std::int32_t current_step = 0;  // of a rolling offer: the offer whose turn it is

  bool claimable = false, show_claims = true;
  std::int32_t claim_count = 0, max_claims = 0;

  // ---- When it shows
  std::int32_t order = 0;  // the highest opens first
  bool lobby_auto_open = false, show_at_launch = false, show_in_private = false;
  bool activated = false;  // a coupon that was applied

  // ---- Worked out here, for banners that have time left
  VSLBannerType banner_type = VSLBannerType::None;
  VSLBannerLocation banner_location = VSLBannerLocation::None;
  std::int32_t priority = 0;
  bool isCashierValid = true;

  // Null when the banner has no such cashier or offer.
  const VSLCashierData* FirstCashier() const;
  const VSLPricingOfferData* FirstOffer() const { return OfferAt(0); }
  const VSLPricingOfferData* OfferAt(std::int32_t index) const;  // of the first cashier

  static void Describe(Description<VSLBannerInfo>& d);
};

// A banner's pictures. Those that are on their way, or failed, are none.
struct VSLBannerAssetsInfo {
  Ref<Sprite> bg_sprite, header_sprite, cta_sprite, small_icon_sprite, close_sprite, badge_sprite;
  std::map<std::string, Ref<Sprite>> extra_sprites;
  bool isLoaded = false;  // all pictures that its type needs are there
};

// What an action banner's button does.
struct VSLBannerActions {
  static constexpr std::string_view QUICK_JOIN = "quick_join", SHARE_LINK = "share_link", ADD_FACEBOOK = "add_facebook",
                                    ADD_PHONE = "add_phone", ALLOW_PUSH = "allow_push_notifications", OPEN_STORE = "open_store",
                                    OPEN_ARENA_BOOK = "open_arena_book", OPEN_ELEVATOR = "open_elevator",
                                    DAILY_MISSIONS = "open_daily_missions";
};

// ---- Messages

struct BannersResponse : VSLBaseResponse {
  std::vector<std::shared_ptr<VSLBannerInfo>> banners;
  static void Describe(Description<BannersResponse>& d);
};

struct BannersRefreshResponse : VSLBaseResponse {
  std::vector<std::int32_t> banners;  // the ids of the banners that still run
  static void Describe(Description<BannersRefreshResponse>& d);
};

struct VSLBannerViewResponse : VSLBaseResponse {
  std::int32_t banner_id = 0;
  bool auto_open = false;
  static void Describe(Description<VSLBannerViewResponse>& d);
};

struct VSLBannerClaimRewardResponse : VSLBaseResponse {
  bool ok = false, auto_open = false;
  std::int32_t banner = 0, claim_count = 0;
  std::vector<VSLItemBaseData> rewards_new_format;
  static void Describe(Description<VSLBannerClaimRewardResponse>& d);
};

}  // namespace Vostrel
