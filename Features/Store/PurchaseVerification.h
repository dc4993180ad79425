#pragma once

#include <deque>

#include "App/Screens/Loading.h"
#include "App/Server/StoreResponses.h"
#include "Core/Base/VSLSingletonNonMono.h"
#include "Core/Economy/IVSLPurchaseService.h"
#include "Engine/Loop/Task.h"

namespace Vostrel {

// Brings purchases from the app store to the game server, which decides what the player gets.
class PurchaseVerification : public VSLSingletonNonMono<PurchaseVerification> {
 public:
  static void Describe(Description<PurchaseVerification>&) {}

  void Listen(IVSLPurchaseService& purchases);
  void BuyConsumable(const std::string& sku, const std::string& payload, const VSLAfterPurchaseData& data);
  // Waits for the connection, and tries a few times.
  void SendVerifyPurchase(const StoreProduct& product, const std::string& payload);

  // To be granted.
  Callback<const PurchaseDataReponse&> OnVerifiedPurchase;
  Callback<const ConsumedFreeOfferResponse&> OnConsumedFreeOffer;

 private:
  struct Purchase {
    StoreProduct product;
    std::string payload;
  };

  void SendPurchaseStarted(const StoreProduct& product, const std::string& payload);
  Task<> VerifyAll();
  static Task<std::optional<PurchaseDataReponse>> Verify(Purchase purchase);
  void OnVerified(const PurchaseDataReponse& response);

  Ref<IVSLPurchaseService> _purchases;
  // One is verified after the other, as all answers have the same name.
  std::deque<Purchase> _waiting;
  bool _isVerifying = false;
  std::optional<Loading> _loading;
};

}  // namespace Vostrel
