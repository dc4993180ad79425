#pragma once

#include "Core/Services/Base/IVSLBaseService.h"

namespace Vostrel {

class IVSLPurchaseService : public virtual IVSLBaseService {
 public:
  // The store's products are there.
  virtual bool IsStoreControllerInitialized() const = 0;
  virtual Callback<>& OnStoreControllerInitialized() = 0;
};

}  // namespace Vostrel
