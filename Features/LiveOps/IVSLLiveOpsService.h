#pragma once

#include "Core/Services/IVSLBaseService.h"

namespace Vostrel {

// A mission that runs for some time, in which tables count more than others.
class IVSLLiveOpsService : public virtual IVSLBaseService {
 public:
  virtual bool IsLiveOpsActive() const = 0;
  virtual std::int32_t GetTableMultiplier(std::int32_t tableId) const = 0;  // 0: none
  Callback<> OnLiveOpsUpdated;
};

}  // namespace Vostrel
