#pragma once

#include "App/Purchases/PurchaseSuccessDialog.h"
#include "Core/Base/VSLSingletonNonMono.h"
#include "Core/Economy/IVSLPurchaseService.h"
#include "Core/Economy/VSLOfferPurchaseData.h"

namespace Vostrel {

struct PurchaseOutcome {
  VSLPurchaseStatus status = VSLPurchaseStatus::Failed;
  std::vector<VSLItemBaseData> rewards = {};  // which the server has given already

  bool operator==(VSLPurchaseStatus other) const { return status == other; }
};

// Ends every purchase, once the app store and the game server have answered: the player is thanked or told, and goes on
// with what he was about to do.
//
// Whoever sells asks for the outcome, which always comes:
//
//   const auto outcome = co_await PurchaseResponseManager::Instance()->Buy(
//       {.CashierId = cashier.id, .OfferId = offer.id, .Sku = offer.price.sku, .Segments = cashier.segments},
//       {.Source = VSLPurchaseSource::piggy, .Trigger = VSLPurchaseTrigger::piggy, .HasOwnThanks = true});
//   if (outcome == VSLPurchaseStatus::Verified) Show(outcome.rewards);
class PurchaseResponseManager : public VSLSingletonNonMono<PurchaseResponseManager> {
 public:
  static void Describe(Description<PurchaseResponseManager>& d);

  Task<PurchaseOutcome> Buy(VSLOfferPurchaseData offer, VSLAfterPurchaseData after);

  // Takes the free offer that the server has ready for this player.
  Task<PurchaseOutcome> Claim(VSLAfterPurchaseData after);

  // For listeners that must know of purchases that others make, or that come back after a restart.
  Callback<const VSLAfterPurchaseData&, const PurchaseOutcome&> PurchaseEndedEvent;
  double LastPurchaseTimeDuringSession = 0;  // 0: none yet

  void Init() override;

 private:
  Task<PurchaseOutcome> EndOf(VSLAfterPurchaseData purchase);
  void OnPurchaseEnded(const VSLAfterPurchaseData& data, const PurchaseOutcome& outcome);
  void Thank(const VSLAfterPurchaseData& data, const PurchaseDataReponse::PurchaseData& bought);
  void OnVerifiedPurchase(const StoreProduct& product, const PurchaseDataReponse& response);
  void OnUnanswered(const StoreProduct& product);
  void OnRefused(const VSLAfterPurchaseData& data, const PurchaseDataReponse& response);
  void OnConsumedFreeOffer(const ConsumedFreeOfferResponse& response);
  void OnNativePurchaseFailed(const StoreProduct* product, PurchaseFailureReason reason, const std::string& text);

  // How the purchase of that product came about, also when it isn't the latest one.
  VSLAfterPurchaseData DataOf(const StoreProduct& product) const;
  bool IsCurrent(const VSLAfterPurchaseData& data) const;

  std::optional<VSLAfterPurchaseData> _claim;  // the free offer whose claim is under way
  PurchaseSuccessController _thanks;
  Ref<IVSLPurchaseService> _purchaseService;
};

}  // namespace Vostrel
