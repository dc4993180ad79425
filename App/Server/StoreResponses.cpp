/*
 * Gives the purchase, free offer and coupon responses their field lists, and names VSLBaseResponse
 * as the base of the three outer ones.
 */
#include "App/Server/StoreResponses.h"

namespace Vostrel {

FIELDS(PurchaseDataReponse::PurchaseData, &T::rewards, &T::cashierId, &T::offerId, &T::productId, &T::used, &T::price)
FIELDS_OF(VSLBaseResponse, PurchaseDataReponse, &T::previous_ltv, &T::purchase_data)
FIELDS_OF(VSLBaseResponse, ConsumedFreeOfferResponse, &T::success, &T::cashier)
FIELDS(CouponClaimResponse::CouponData, &T::coins, &T::spins, &T::coupon_id)
FIELDS_OF(VSLBaseResponse, CouponClaimResponse, &T::coupon_data)

}  // namespace Vostrel
