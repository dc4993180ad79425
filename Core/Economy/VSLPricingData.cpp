/*
 * Lists the fields of the store's data and derives from them what the player sees or may buy.
 * Prices become text, through the purchase service when they are in real money, and album packs
 * become entries among an offer's currencies. The cashier's methods add up purchases over its
 * offers and give out ids as text. Apart from TransformPackItems, the methods leave their object
 * unchanged.
 */
#include "Core/Economy/VSLPricingData.h"

#include <numeric>

#include "Core/Economy/IVSLPurchaseService.h"
#include "Core/Helpers/Joined.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Format.h"

namespace Vostrel {

FIELDS(VSLPriceData, &T::type, &T::amount, &T::was_amount, &T::sku, &T::was_sku)
FIELDS(VSLBaseCurrencyData, &T::type, &T::was_value, &T::value, &T::title, &T::level, &T::ItemBaseData)
FIELDS(VSLPricingOfferView, &T::decoration_type, &T::decoration_color, &T::sale_percentage, &T::info_text, &T::dynamic_decorator_text,
       &T::overlay)
FIELDS(VSLPricingOfferAlbumPackData, &T::ids)
FIELDS(VSLPricingOfferFeaturesData, &T::packs)
FIELDS(VSLPricingOfferData, &T::id, &T::price, &T::currencies, &T::view, &T::already_purchased, &T::available_purchases, &T::isFree,
       &T::features)
FIELDS(VSLSegmentsData, &T::ids, &T::type)
FIELDS(VSLCashierData, &T::id, &T::segments, &T::offers, &T::expire, &T::limit, &T::prefab_name, &T::bundle_name, &T::bundle_version,
       &T::title, &T::ribbon, &T::store_type, &T::info_text, &T::pre_apply_text, &T::post_apply_text, &T::current_step)
FIELDS(VSLCashierSetData, &T::key, &T::cashiers, &T::order)
FIELDS(VSLPricingResponse, &T::store)

std::string VSLPriceData::GetString(const std::string& forSku, float alternativePrice) const {
  // A price in a currency is only the number, and the sku plays no part. Real money asks the
  // purchase service by sku; without that service an amount of 5 reads "$5".
  if (type != VSLCurrency::none) return Boxed(alternativePrice).ToString();
  const auto purchases = GetService<IVSLPurchaseService>();
  return purchases ? purchases->GetOfferPrice(forSku, alternativePrice) : Format("${0}", alternativePrice);
}

// The sku decides whether there is a former price, for currencies too: was_amount alone yields an
// empty text, and so does a sku of nothing but blanks.
std::string VSLPriceData::GetWasString() const { return Trimmed(was_sku).empty() ? "" : GetString(was_sku, was_amount); }

void VSLPricingOfferData::TransformPackItems() {
  if (!features || !features->packs) return;
  // Only entries added by this call are searched for repeats. Earlier ones may have no
  // ItemBaseData, which the search reads unchecked. Packs "a", "b", "a" add two entries, "a" with
  // 2 and "b" with 1; a second call would append them again.
  const auto first = currencies.size();
  for (const auto& pack : features->packs->ids) {
    const auto known = std::find_if(currencies.begin() + first, currencies.end(), [&](const VSLBaseCurrencyData& one) {
      return one.ItemBaseData->GetExtraData<VSLItemIdExtraData>()->ItemID == pack;
    });
    if (known != currencies.end()) {
      // Both counts go up together, so that value and ItemAmount stay equal.
      known->value = ++known->ItemBaseData->ItemAmount;
      continue;
    }
    currencies.push_back(
        {.type = VSLCurrency::album_packs,
         .value = 1,
         .ItemBaseData = VSLItemBaseData{.ItemType = VSLItemType::AlbumPack, .ItemAmount = 1, .ExtraData = VSLItemIdExtraData{pack}}});
  }
}

bool VSLCashierData::DidReachMaxPurchaseLimit() const {
  // The 64-bit start value makes the whole sum 64-bit, so many large counts don't overflow.
  const auto purchases = std::accumulate(offers.begin(), offers.end(), std::int64_t{0},
                                         [](auto sum, const auto& offer) { return sum + offer.already_purchased; });
  return limit > 0 && purchases >= limit;
}

bool VSLCashierData::GetSegmentsIds(std::string& segmentsString) const {
  segmentsString = Joined(segments.ids, ",");
  return !segments.ids.empty();
}

bool VSLCashierData::GetOfferId(std::string& offerId) const {
  // An id of 0 is a valid "0"; only the return value and the empty text tell that there is no
  // offer.
  offerId = offers.empty() ? "" : std::to_string(offers.front().id);
  return !offers.empty();
}

}  // namespace Vostrel
