/*
 * Declares the dialog for a request with a single offer. All it shows, buys and reports comes from
 * the first entry of the request's offers, which must therefore exist.
 */
#pragma once

#include "Core/Popups/VSLBasePopup.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Features/Offers/OutOfCurrencyOffer.h"

namespace Vostrel {

// Offers tokens or balls: one amount for one price.
class OutOfTokensDialog : public VSLBasePopupOf<VSLOutOfCurrencyPopupData> {
 public:
  static void Describe(Description<OutOfTokensDialog>& d);

  using VSLBasePopupOf::Init;
  void Init(std::shared_ptr<VSLBasePopupData> injectedData) override;
  void OnBuyClicked();

 protected:
  void InvokeOpenImpressionEvent() override;
  void InvokeCloseImpressionEvent() override { Report("impression_action", "close"); }
  // Nothing is sent for the click itself; the hook above reports the close.
  void InvokeCloseClickImpressionEvent() override {}

 private:
  // The reference points into the request's data, so Buy takes a copy before it waits.
  const VSLPricingOfferData& Offer() const { return Data().Offer.CashierData.offers.front(); }
  Task<> Buy();
  void Report(const char* eventType, const char* action, AnalyticsManager::Parameters more = {}) const;

  Ref<Text> titleText, priceText, amountText;
  Ref<Node> content;  // hidden during a purchase
  Ref<Button> buyButton;
  Ref<Image> icon;
};

}  // namespace Vostrel
