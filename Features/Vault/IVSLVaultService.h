#pragma once

#include "Core/Services/IVSLBaseService.h"
#include "Features/Vault/VSLVaultData.h"

namespace Vostrel {

class IVSLVaultService : public virtual IVSLBaseService {
 public:
  // ---- What the server tells
  virtual void OnGotVaultLoginData(const VSLVaultData& data) = 0;
  virtual void OnGotVault(std::int64_t amount, std::int64_t cap, std::int32_t cashierId,
                          const std::vector<VSLMilestone>& milestones) = 0;
  virtual void OnGotVaultTableProgress(std::int64_t gain) = 0;
};

}  // namespace Vostrel
