#pragma once

#include "Core/Services/Base/IVSLBaseService.h"

namespace Vostrel {

class IVSLPurchaseService : public virtual IVSLBaseService {
 public:
  // The store's products are there.
  virtual bool IsStoreControllerInitialized() const = 0;
  virtual Callback<>& OnStoreControllerInitialized() = 0;
  // The products that the game server sells. The boot tells them.
  virtual void SetStoreConfig(const std::vector<std::string>& productIds) = 0;
  // The price as the store shows it here; "$" and the amount for a product that it doesn't know.
  virtual std::string GetOfferPrice(const std::string& sku, float alternativePrice) const = 0;
};

}  // namespace Vostrel
