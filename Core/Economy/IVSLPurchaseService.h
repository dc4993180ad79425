#pragma once

#include "Core/Economy/VSLAfterPurchaseData.h"
#include "Core/Services/IVSLBaseService.h"
#include "Engine/Kits/Store.h"

namespace Vostrel {

class IVSLPurchaseService : public virtual IVSLBaseService {
 public:
  // The app store has answered with its products.
  virtual bool IsStoreControllerInitialized() const = 0;
  virtual Callback<>& OnStoreControllerInitialized() = 0;
  // The boot passes on which products the game server sells.
  virtual void SetStoreConfig(const std::vector<std::string>& productIds) = 0;
  // The price as the store shows it here; "$" and the amount for a product that it doesn't know.
  virtual std::string GetOfferPrice(const std::string& sku, float alternativePrice) const = 0;

  // ---- Buying. The payload is a VSLOfferPurchaseData as JSON.
  virtual void BuyConsumable(const std::string& sku, const std::string& payload, std::shared_ptr<const VSLAfterPurchaseData> data) = 0;
  bool PurchasingInProcess = false;
  std::shared_ptr<const VSLAfterPurchaseData> CurrentAfterPurchaseData;  // of the latest purchase
  Callback<const StoreProduct&, const std::string&> OnPurchaseStarted;
  Callback<const StoreProduct&, const std::string&> OnVerifyProduct;  // paid, and to be checked by the server
  // A purchase has failed. The product is null when the store couldn't even be asked for it; a text says why then.
  Callback<const StoreProduct*, PurchaseFailureReason, const std::string&> OnNativePurchaseFailed;

  // ---- After it
  // Tells the store that the player has what he paid for. False for a product that it doesn't know.
  virtual bool ConsumeProductById(const std::string& id) = 0;
  // What was bought with the product; empty when that isn't known any more.
  virtual std::string GetInitializedPurchaseData(const std::string& id) const = 0;
  // Begins to look after purchases that were paid but never granted.
  virtual void RestoreNonConsumedPurchases() = 0;
};

}  // namespace Vostrel
