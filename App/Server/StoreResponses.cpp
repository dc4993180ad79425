#include "App/Server/StoreResponses.h"

namespace Vostrel {

void PurchaseDataReponse::PurchaseData::Describe(Description<PurchaseData>& d) {
  using T = PurchaseData;
  d.Fields<&T::rewards, &T::cashierId, &T::offerId, &T::productId, &T::used, &T::price>();
}

void PurchaseDataReponse::Describe(Description<PurchaseDataReponse>& d) {
  using T = PurchaseDataReponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::previous_ltv, &T::purchase_data>();
}

void ConsumedFreeOfferResponse::Describe(Description<ConsumedFreeOfferResponse>& d) {
  using T = ConsumedFreeOfferResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::success, &T::cashier>();
}

void CouponClaimResponse::CouponData::Describe(Description<CouponData>& d) {
  using T = CouponData;
  d.Fields<&T::coins, &T::spins, &T::coupon_id>();
}

void CouponClaimResponse::Describe(Description<CouponClaimResponse>& d) {
  using T = CouponClaimResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::coupon_data>();
}

void OutOfCurrencyResponse::Describe(Description<OutOfCurrencyResponse>& d) {
  using T = OutOfCurrencyResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::cashiers, &T::cashier, &T::offer_type, &T::value>();
}

void BannersResponse::Describe(Description<BannersResponse>& d) {
  using T = BannersResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::banners>();
}

void BannersRefreshResponse::Describe(Description<BannersRefreshResponse>& d) {
  using T = BannersRefreshResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::banners>();
}

void BannerActivateResponse::Describe(Description<BannerActivateResponse>& d) {
  using T = BannerActivateResponse;
  d.Fields<&T::error, &T::deatails, &T::banner>();
}

void GiftsResponse::GiftData::Describe(Description<GiftData>& d) {
  using T = GiftData;
  d.Fields<&T::id, &T::order, &T::price, &T::locked, &T::lock_text>();
}

void GiftsResponse::GiftsBundleData::Describe(Description<GiftsBundleData>& d) {
  using T = GiftsBundleData;
  d.Fields<&T::bundle_name, &T::version>();
}

void GiftsResponse::Describe(Description<GiftsResponse>& d) {
  using T = GiftsResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::gifts, &T::gifts_data>();
}

void BuyGiftRespnose::Describe(Description<BuyGiftRespnose>& d) {
  using T = BuyGiftRespnose;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::msg>();
}

}  // namespace Vostrel
