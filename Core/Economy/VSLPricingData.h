#pragma once

#include <optional>

#include "Core/Data/SettingsTables.h"
#include "Core/Items/VSLItemBaseData.h"

// What the server sells: sets of cashiers, their offers and prices.

namespace Vostrel {

ENUMERATION(StoreCashierState, DEFAULT, COUPON, SALE)

// Flags: an offer's card may have several decorations.
ENUMERATION(StoreOfferDecorationType, NONE = 0, MOST_POPULAR = 1, MOST_VALUE = 2, WAS_VALUE = 4, SALE = 8, DYNAMIC = 16)
inline bool Has(StoreOfferDecorationType flags, StoreOfferDecorationType flag) {
  return (static_cast<int>(flags) & static_cast<int>(flag)) != 0;
}

struct VSLPriceData {
  VSLCurrency type = VSLCurrency::none;  // none: real money
  float amount = 0, was_amount = 0;
  std::string sku, was_sku;  // the store's products

  // The price as the player reads it; an amount of a currency comes without its sign.
  std::string GetString() const { return GetString(sku, amount); }
  std::string GetString(const std::string& forSku, float alternativePrice) const;
  // The former price; empty when there is none.
  std::string GetWasString() const;

  static void Describe(Description<VSLPriceData>& d);
};

// How much of a currency an offer gives.
struct VSLBaseCurrencyData {
  VSLCurrency type = VSLCurrency::none;
  std::int64_t was_value = 0, value = 0;
  std::string title;
  std::int32_t level = 0;
  std::optional<VSLItemBaseData> ItemBaseData;  // when there is more to it, as for album packs

  static void Describe(Description<VSLBaseCurrencyData>& d);
};

struct VSLPricingOfferView {
  StoreOfferDecorationType decoration_type = StoreOfferDecorationType::NONE;
  StoreOfferDecorationColor decoration_color = StoreOfferDecorationColor::RED;
  float sale_percentage = 0;
  std::string info_text, dynamic_decorator_text, overlay;

  static void Describe(Description<VSLPricingOfferView>& d);
};

struct VSLPricingOfferAlbumPackData {
  std::vector<std::string> ids;  // one for each pack, so an id may repeat
  static void Describe(Description<VSLPricingOfferAlbumPackData>& d);
};

struct VSLPricingOfferFeaturesData {
  std::optional<VSLPricingOfferAlbumPackData> packs;
  static void Describe(Description<VSLPricingOfferFeaturesData>& d);
};

struct VSLPricingOfferData {
  std::int32_t id = 0;
  VSLPriceData price;
  std::vector<VSLBaseCurrencyData> currencies;
  VSLPricingOfferView view;
  std::int32_t already_purchased = 0, available_purchases = 0;  // available: 0 means any number
  bool isFree = false;
  std::optional<VSLPricingOfferFeaturesData> features;

  // Adds the offer's album packs to its currencies; once for each copy that is shown or granted.
  void TransformPackItems();

  static void Describe(Description<VSLPricingOfferData>& d);
};

// The groups of players for whom a cashier was chosen.
struct VSLSegmentsData {
  std::vector<std::int32_t> ids;
  std::string type;
  static void Describe(Description<VSLSegmentsData>& d);
};

// A page of offers.
struct VSLCashierData {
  std::int32_t id = 0;
  VSLSegmentsData segments;
  std::vector<VSLPricingOfferData> offers;
  std::int32_t expire = 0;  // seconds from the answer on; 0 or less: it stays
  std::int32_t limit = 0;   // purchases in all its offers together; 0 or less: any number
  std::string prefab_name, bundle_name;
  std::int32_t bundle_version = 0;
  std::string title, ribbon;
  StoreCashierState store_type = StoreCashierState::DEFAULT;
  std::string info_text, pre_apply_text, post_apply_text;  // before and after a coupon is applied
  std::int32_t current_step = 0;

  bool DidReachMaxPurchaseLimit() const;
  bool DidReachEndTime(std::int64_t currentRemainingSeconds) const { return expire > 0 && currentRemainingSeconds < 1; }
  // The segments' ids as a list; false and an empty text when there are none.
  bool GetSegmentsIds(std::string& segmentsString) const;  // "3,17"
  bool GetOfferId(std::string& offerId) const;             // of the first offer

  static void Describe(Description<VSLCashierData>& d);
};

struct VSLCashierSetData {
  std::string key;
  std::vector<VSLCashierData> cashiers;
  std::int32_t order = 0;  // the lowest goes first
  static void Describe(Description<VSLCashierSetData>& d);
};

struct VSLPricingResponse {
  std::vector<VSLCashierSetData> store;
  static void Describe(Description<VSLPricingResponse>& d);
};

}  // namespace Vostrel
