#pragma once

#include <deque>
#include <set>

#include "App/Screens/Loading.h"
#include "App/Server/StoreResponses.h"
#include "Core/Base/VSLSingletonNonMono.h"
#include "Core/Economy/IVSLPurchaseService.h"
#include "Engine/Loop/Task.h"

namespace Vostrel {

// The name of a source or trigger for the wire and analytics; no value for `none`.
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
  // Whether the player who paid is signed in: others who use the phone mustn't get what he bought. When nobody knows any
  // more who it was, whoever is there gets it.
  bool IsBuyerHere(const StoreProduct& product) const;

  // The server didn't answer, or the buyer has gone. The purchase stays open at the app store, and is taken up again.
  Callback<const StoreProduct&> OnUnanswered;
  // The server has granted or refused the purchase.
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
  // Purchases are verified one after the other, as all answers have the same name.
  std::deque<Purchase> _waiting;
  bool _isVerifying = false;
  std::set<std::string> _refused;  // receipts
  std::optional<Loading> _loading;
};

}  // namespace Vostrel
