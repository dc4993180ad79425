/*
 * Works out percentages and finds cashiers and offers for the banner data, and lists the fields of
 * each type and message.
 */
#include "Features/Banners/VSLBannerInfo.h"

#include <cmath>

namespace Vostrel {
namespace {

// 1.25 times the chips are 25 percent more.
float PercentsMore(float factor) { return static_cast<float>(std::nearbyint((double{factor} - 1) * 10000) / 100); }

}  // namespace

// Rounds to two decimals: a factor of 1.3333 gives 33.33. A factor left at 0 gives -100, so
// callers need a real one.
float VSLCouponSkuData::GetPercentageMoreAmount() const { return PercentsMore(factor); }
float VSLBannerExtraData::GetMaxCouponAmountMorePercents() const { return PercentsMore(maxCouponAmount); }

// The pointer leads into the banner's own vector, so it must not be kept once the cashiers change
// or the banner goes.
const VSLCashierData* VSLBannerInfo::FirstCashier() const { return cashier.cashiers.empty() ? nullptr : &cashier.cashiers.front(); }

const VSLPricingOfferData* VSLBannerInfo::OfferAt(std::int32_t index) const {
  const auto* first = FirstCashier();
  // std::ssize is signed, so the comparison with a signed index is sound. With three offers, 2 is
  // the last valid index, and 3 or -1 gives null.
  return first && index >= 0 && index < std::ssize(first->offers) ? &first->offers[index] : nullptr;
}

// A field has to be listed here to be described. Of VSLBannerInfo, banner_type, banner_location,
// priority and isCashierValid are left out, as they are worked out here and not sent.
FIELDS(VSLCouponSkuData, &T::sku, &T::factor)
FIELDS(VSLPOBadgeData, &T::bg, &T::num, &T::liner)
FIELDS(DynamicTextKeyValue, &T::key, &T::value)
FIELDS(VSLBannerExtraData, &T::skuList, &T::maxCouponAmount, &T::isDifferentAmounts, &T::url, &T::queries, &T::action_type,
       &T::action_extra, &T::rolling_offer_subtitle, &T::rolling_offer_color, &T::tooltip_duration, &T::offer_info_text, &T::po_badge,
       &T::info, &T::bundle_name, &T::bundle_version, &T::prefab_name, &T::banner_type, &T::texts, &T::images, &T::next_bundles,
       &T::custom_trigger)
FIELDS(VSLBannerInfo, &T::id, &T::type, &T::bg_image, &T::header_image, &T::small_icon, &T::close_image, &T::cta_image, &T::closable,
       &T::location, &T::extra, &T::prizes, &T::order, &T::lobby_auto_open, &T::expire, &T::show_timer, &T::claimable, &T::path,
       &T::activated, &T::claim_count, &T::max_claims, &T::show_in_private, &T::show_claims, &T::show_at_launch, &T::current_step,
       &T::cashier)

FIELDS_OF(VSLBaseResponse, BannersResponse, &T::banners)
FIELDS_OF(VSLBaseResponse, BannersRefreshResponse, &T::banners)
FIELDS_OF(VSLBaseResponse, VSLBannerViewResponse, &T::banner_id, &T::auto_open)
FIELDS_OF(VSLBaseResponse, VSLBannerClaimRewardResponse, &T::ok, &T::banner, &T::claim_count, &T::auto_open, &T::rewards_new_format)

}  // namespace Vostrel
