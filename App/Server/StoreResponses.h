/*
 * Holds the answers about purchases, consumed free offers and claimed coupons as plain data with
 * defaults. Each struct declares a static Describe, which lists its members for reading by
 * description.
 */
#pragma once

#include "App/Server/LobbyResponses.h"

// What the game server tells of purchases and coupons.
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
  // Starts without a value, so test it before use; coupon_data below is instead always there, with
  // zeros and an empty id.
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

}  // namespace Vostrel
