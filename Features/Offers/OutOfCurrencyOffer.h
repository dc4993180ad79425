#pragma once

#include "App/Analytics/AnalyticsManager.h"
#include "App/Screens/Loading.h"
#include "App/Session/VSLRebuyItemData.h"
#include "Core/Economy/VSLPricingData.h"
#include "Core/Popups/VSLBasePopupData.h"
#include "Engine/Loop/Task.h"

namespace Vostrel {

// What the server offers to a player who has run out of something.
struct VSLPurchaseOfferResponseData {
  VSLCashierData CashierData;
  std::string Type;  // "purchase"; anything else is free
  std::int64_t Value = 0;
  VSLPurchaseTrigger PurchaseTrigger = VSLPurchaseTrigger::none;
};

// The player's balance would pay for a seat at the table now.
bool HasChipsFor(const VSLRebuyItemData& rebuy);

enum class OfferEnd { NotShown, Declined, Bought };

// A request for a popup with such an offer. Whoever waits for its end learns it however the popup goes away, and also
// when it was never shown.
struct VSLOutOfCurrencyPopupData : VSLBasePopupData {
  VSLOutOfCurrencyPopupData();
  ~VSLOutOfCurrencyPopupData() override;

  void Bought() const { Ended.Complete(OfferEnd::Bought); }

  VSLPurchaseOfferResponseData Offer;
  VSLRebuyItemData Rebuy;
  TaskSource<OfferEnd> Ended;

 private:
  std::unique_ptr<Loading> _loading;  // until the popup opens
  bool _isShown = false;
};

// Buys one of the offers, or takes it if it is free.
Task<VSLPurchaseStatus> BuyOffer(std::shared_ptr<const VSLOutOfCurrencyPopupData> data, VSLPricingOfferData offer);

// Tells analytics what happened to the offer.
void ReportOffer(const VSLPurchaseOfferResponseData& offer, const char* eventType, const char* action,
                 AnalyticsManager::Parameters more = {});

}  // namespace Vostrel
