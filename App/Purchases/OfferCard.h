#pragma once

#include "Core/Economy/VSLCurrenciesLayoutView.h"
#include "Core/Economy/VSLStoreOfferView.h"
#include "Engine/Loop/Task.h"

// What the card of an offer shows, for everybody who sells. The views are those of `Prefabs/store/offer`:
//
//   const auto card = co_await BuildOfferCard(offer, "3", {.Key = "1"});  // waits for icons, so hold your view by Ref meanwhile
//   card->OnEndPurchaseClickAnimationCallback.Add(this, &RollingOffer::OnBuy);  // is called with "3"
//   VSLUIComponentsEvents::InvokeAction(typeid(VSLStoreOfferView), UIComponentActionType::update, GetNode(), card);
namespace Vostrel {

// Sellers differ in how they show the amounts of an offer.
struct OfferAmountsStyle {
  bool IsWasValueStruck = false;    // a card also strikes it when its decoration says so
  std::int32_t FirstIconLevel = 1;  // the `level` that stands for the smallest picture
};

struct OfferCardStyle {
  std::string Key;  // of the view that shall show it, where there are several
  std::string SaleFormat = "-{0}%", FreeText = "Free";
  std::int32_t InfoSeconds = 5;  // how long an opened information stays
  OfferAmountsStyle Amounts;
};

Task<std::shared_ptr<VSLStoreOfferViewSettings>> BuildOfferCard(VSLPricingOfferData offer, std::string id, OfferCardStyle style = {});

// Parts of a card, for views of other kinds. Album packs are among the currencies after TransformPackItems.
Task<std::shared_ptr<VSLCurrenciesLayoutViewSettings>> BuildOfferCurrencies(std::vector<VSLBaseCurrencyData> currencies,
                                                                            OfferAmountsStyle style);
std::shared_ptr<OfferPriceViewSettings> BuildOfferPrice(const VSLPricingOfferData& offer, const std::string& freeText = "Free");
// The information button, which is disabled without a text.
std::shared_ptr<VSLInfoToggleViewSettings> BuildOfferInfo(const std::string& text, const OfferCardStyle& style = {});

}  // namespace Vostrel
