#include "App/Server/StoreResponses.h"

namespace Vostrel {

FIELDS(PurchaseDataReponse::PurchaseData, &T::rewards, &T::cashierId, &T::offerId, &T::productId, &T::used, &T::price)
FIELDS_OF(VSLBaseResponse, PurchaseDataReponse, &T::previous_ltv, &T::purchase_data)
FIELDS_OF(VSLBaseResponse, ConsumedFreeOfferResponse, &T::success, &T::cashier)
FIELDS(CouponClaimResponse::CouponData, &T::coins, &T::spins, &T::coupon_id)
FIELDS_OF(VSLBaseResponse, CouponClaimResponse, &T::coupon_data)
FIELDS_OF(VSLBaseResponse, OutOfCurrencyResponse, &T::cashiers, &T::cashier, &T::offer_type, &T::value)
FIELDS(GiftsResponse::GiftData, &T::id, &T::order, &T::price, &T::locked, &T::lock_text)
FIELDS(GiftsResponse::GiftsBundleData, &T::bundle_name, &T::version)
FIELDS_OF(VSLBaseResponse, GiftsResponse, &T::gifts, &T::gifts_data)
FIELDS_OF(VSLBaseResponse, BuyGiftRespnose, &T::msg)

}  // namespace Vostrel
