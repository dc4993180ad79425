#pragma once

#include "App/Server/LobbyResponses.h"

// What the game server tells of purchases, offers and gifts.
namespace Vostrel {

struct PurchaseDataReponse : VSLBaseResponse {
  struct PurchaseData {
    std::vector<VSLItemBaseData> rewards;
    std::int32_t cashierId = 0, offerId = 0;
    std::string productId;
    bool used = false;  // the player already had it
    std::string price;
    static void Describe(Description<PurchaseData>& d);
  };
  float previous_ltv = 0;
  std::optional<PurchaseData> purchase_data;
  static void Describe(Description<PurchaseDataReponse>& d);
};

struct ConsumedFreeOfferResponse : VSLBaseResponse {
  bool success = false;
  std::optional<VSLCashierData> cashier;
  static void Describe(Description<ConsumedFreeOfferResponse>& d);
};

struct CouponClaimResponse : VSLBaseResponse {
  struct CouponData {
    std::int64_t coins = 0;
    std::int32_t spins = 0;
    std::string coupon_id;
    static void Describe(Description<CouponData>& d);
  };
  CouponData coupon_data;
  static void Describe(Description<CouponClaimResponse>& d);
};

struct OutOfCurrencyResponse : VSLBaseResponse {
  std::vector<VSLCashierData> cashiers;
  std::optional<VSLCashierData> cashier;
  std::string offer_type;
  std::int64_t value = 0;
  static void Describe(Description<OutOfCurrencyResponse>& d);
};

// ---- Gifts for the table

struct GiftsResponse : VSLBaseResponse {
  struct GiftData {
    std::int32_t id = 0;
    std::int64_t order = 0, price = 0;
    bool locked = false;
    std::string lock_text;
    static void Describe(Description<GiftData>& d);
  };
  struct GiftsBundleData {
    std::string bundle_name;
    std::int32_t version = 0;
    static void Describe(Description<GiftsBundleData>& d);
  };
  std::vector<GiftData> gifts;
  std::optional<GiftsBundleData> gifts_data;
  static void Describe(Description<GiftsResponse>& d);
};

struct BuyGiftRespnose : VSLBaseResponse {
  std::string msg;
  static void Describe(Description<BuyGiftRespnose>& d);
};

}  // namespace Vostrel
