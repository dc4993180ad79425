#pragma once

#include "Core/Base/VSLSingletonNonMono.h"
#include "Core/Economy/IVSLPurchaseService.h"
#include "Core/Economy/VSLOfferPurchaseData.h"
#include "Features/Store/PurchaseSuccessDialog.h"

namespace Vostrel {

// Ends every purchase, once the app store and the game server have answered: the player is thanked or told, and goes on
// with what he was about to do.
//
// Whoever sells asks for the outcome, which always comes:
//
//   const auto buying = PurchaseResponseManager::Instance()->Buy(offer, {.Source = ..., .Trigger = ...});
//   if (co_await buying == VSLPurchaseStatus::Verified) ...
class PurchaseResponseManager : public VSLSingletonNonMono<PurchaseResponseManager> {
 public:
  static void Describe(Description<PurchaseResponseManager>& d);

  Task<VSLPurchaseStatus> Buy(VSLOfferPurchaseData offer, VSLAfterPurchaseData after);

  // Takes the free offer that the server has ready for this player.
  Task<VSLPurchaseStatus> Claim(VSLAfterPurchaseData after);

  // For who must know of purchases that others make, or that come back after a restart.
  Callback<const VSLAfterPurchaseData&, VSLPurchaseStatus> PurchaseEndedEvent;
  void OnPurchaseEnded(const VSLAfterPurchaseData& data, VSLPurchaseStatus status);
  double LastPurchaseTimeDuringSession = 0;  // 0: none yet

  void Init() override;

 private:
  Task<VSLPurchaseStatus> EndOf(VSLAfterPurchaseData purchase);
  void OnVerifiedPurchase(const StoreProduct& product, const PurchaseDataReponse& response);
  void OnUnanswered(const StoreProduct& product);
  void OnRefused(const VSLAfterPurchaseData& data, const PurchaseDataReponse& response);
  void OnConsumedFreeOffer(const ConsumedFreeOfferResponse& response);
  void OnNativePurchaseFailed(const StoreProduct* product, PurchaseFailureReason reason, const std::string& text);

  // How this purchase came about, whichever is the latest one.
  VSLAfterPurchaseData DataOf(const StoreProduct& product) const;
  bool IsCurrent(const VSLAfterPurchaseData& data) const;

  std::optional<VSLAfterPurchaseData> _claim;  // of a free offer, under way
  PurchaseSuccessController _thanks;
  Ref<IVSLPurchaseService> _purchaseService;
};

}  // namespace Vostrel
