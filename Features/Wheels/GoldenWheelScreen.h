#pragma once

#include "Core/Economy/VSLAfterPurchaseData.h"
#include "Features/Wheels/WheelScreenBase.h"

namespace Vostrel {

// A wheel whose spin is bought. What it wins comes with the purchase.
class GoldenWheelScreen : public WheelScreenBase {
 public:
  static void Describe(Description<GoldenWheelScreen>& d);

  void Initialize(bool closeButtonActive = true) override;
  void OnVerifyPurchaseClick(bool fromPanel);
  void OnPurchaseEnded(VSLPurchaseStatus status);
  void OnCollectClick() override;
  void OnCloseClick() override;  // asks first
  void OnDeclinePurchaseClick();
  void OnBackKey() override;

  Callback<> OnPurchasePressed, OnPurchasedFromPopup;  // buy it, then tell by OnPurchaseEnded
  Callback<> OnPopupShown, OnDeclinePopup, OnGOldenClosed;

  void OnDisabled() override { _prize.reset(); }

 private:
  void ShowTexts();
  void FailPurchase();
  void OnPrizeGone();
  void StartClosing();
  Routine CloseWheel();

  Ref<Text> priceText, multiplierText, purchaseMultiplierText, _purchaseButtonText, _jackPotTextHolder;
  Ref<Node> _verifyClosePopup;
};

}  // namespace Vostrel
