/*
 * Holds what the offer popups share: the check of the balance, the request with its outcome, the
 * purchase and the analytics. A request shows a loading sign from its creation until it opens, and
 * its destructor reports how it ended, so the outcome depends on who still holds it.
 */
#include "Features/Offers/OutOfCurrencyOffer.h"

#include "App/AppManager.h"
#include "App/Purchases/PurchaseResponseManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Engine/Loop/MainThread.h"

namespace Vostrel {

bool HasChipsFor(const VSLRebuyItemData& rebuy) {
  return VSLCurrenciesService::Instance()->HasEnoughCurrency(VSLCurrency::chips, rebuy.tData.tablelow);
}

VSLOutOfCurrencyPopupData::VSLOutOfCurrencyPopupData() : _loading(std::make_unique<Loading>()) {
  UserAction = CanBeShownWithOldDialogs = CanBeShownWithOtherPopups = true;
  OpenActions.Add([this] {
    _isShown = true;
    _loading.reset();
  });
}

VSLOutOfCurrencyPopupData::~VSLOutOfCurrencyPopupData() {
  // The source and the end are copied, as the members are gone when the main thread runs this.
  // Bought needs a living request, so it completes the source before this can.
  PostToMainThread([ended = Ended, end = _isShown ? OfferEnd::Declined : OfferEnd::NotShown] { ended.Complete(end); });
}

// The shared pointer keeps the request alive during the purchase, so it can't end as declined
// meanwhile.
Task<VSLPurchaseStatus> BuyOffer(std::shared_ptr<const VSLOutOfCurrencyPopupData> data, VSLPricingOfferData offer) {
  const auto& cashier = data->Offer.CashierData;
  auto after = PurchaseFor(data->Rebuy);
  after.CashierId = cashier.id;
  after.OfferId = offer.id;
  after.HasOwnThanks = true;
  const auto purchases = PurchaseResponseManager::Instance();
  const auto buying =
      offer.isFree
          ? purchases->Claim(after)
          : purchases->Buy({.CashierId = cashier.id, .OfferId = offer.id, .Sku = offer.price.sku, .Segments = cashier.segments}, after);
  // The player's turn waits for him.
  if (!offer.isFree && Models().isInsideGame) AppManager::Instance()->Send(VSLNetworkEnum::RESET_MOVE_CLOCK);
  co_return (co_await buying).status;
}

void ReportOffer(const VSLPurchaseOfferResponseData& offer, const char* eventType, const char* action, AnalyticsManager::Parameters more) {
  more[VSLDataKey::event_type] = eventType;
  more[VSLDataKey::cashier_id] = offer.CashierData.id;
  more[VSLDataKey::trigger] = Boxed(EnumName(offer.PurchaseTrigger));
  Impression("out_of_currency", "out_of_currency_pop_up", action, std::move(more));
}

}  // namespace Vostrel
