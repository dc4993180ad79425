#pragma once

#include <deque>
#include <set>

#include "App/Screens/Loading.h"
#include "App/Server/StoreResponses.h"
#include "Core/Base/VSLSingletonNonMono.h"
#include "Core/Economy/IVSLPurchaseService.h"
#include "Engine/Loop/Task.h"

namespace Vostrel {

// How a source or trigger is told: nothing for none.
template <class E>
Boxed NameUnlessNone(E value) {
  return value == E::none ? Boxed() : Boxed(EnumName(value));
}

// Brings purchases from the app store to the game server, which decides what the player gets.
class PurchaseVerification : public VSLSingletonNonMono<PurchaseVerification> {
 public:
  static void Describe(Description<PurchaseVerification>& d);

  void Listen(IVSLPurchaseService& purchases);
  void BuyConsumable(const std::string& sku, const std::string& payload, const VSLAfterPurchaseData& data);
  // Waits for the connection, and tries a few times. A purchase that is being asked for, or was refused, isn't asked for
  // again.
  void SendVerifyPurchase(const StoreProduct& product, const std::string& payload);

  // It stays open at the store, and comes back.
  Callback<const StoreProduct&> OnUnanswered;
  // Granted or refused.
  Callback<const StoreProduct&, const PurchaseDataReponse&> OnVerifiedPurchase;
  Callback<const ConsumedFreeOfferResponse&> OnConsumedFreeOffer;

 private:
  struct Purchase {
    StoreProduct product;
    std::string payload;
  };

  void SendPurchaseStarted(const StoreProduct& product, const std::string& payload);
  Task<> VerifyAll();
  static Task<std::optional<PurchaseDataReponse>> Verify(Purchase purchase);

  Ref<IVSLPurchaseService> _purchases;
  // One is verified after the other, as all answers have the same name.
  std::deque<Purchase> _waiting;
  bool _isVerifying = false;
  std::set<std::string> _refused;  // receipts
  std::optional<Loading> _loading;
};

}  // namespace Vostrel
