#pragma once

#include "Core/Services/IVSLBaseService.h"
#include "Features/Vault/VSLVaultData.h"

namespace Vostrel {

class IVSLVaultService : public virtual IVSLBaseService {
 public:
  // ---- For its views
  virtual const VSLVaultData* GetData() const = 0;       // null when no vault runs
  virtual Ref<VSLVaultSettings> GetSettings() const = 0;  // none until its content is there
  virtual DateTime EndTimeUtc() const = 0;
  virtual std::int64_t LastSeenAmount() const = 0;  // when the popup was opened the last time
  virtual void OnIconClick() = 0;
  virtual void StartPurchase() = 0;
  virtual bool IsInPurchaseProcess() const = 0;

  // ---- What the server tells
  virtual void OnGotVaultLoginData(const VSLVaultData& data) = 0;
  virtual void OnGotVault(std::int64_t amount, std::int64_t cap, std::int32_t cashierId,
                          const std::vector<VSLMilestone>& milestones) = 0;
  virtual void OnGotVaultTableProgress(std::int64_t gain) = 0;
};

}  // namespace Vostrel
