#pragma once

#include "Core/Services/IVSLBaseService.h"
#include "Features/Vault/VSLVaultData.h"

namespace Vostrel {

class IVSLVaultService : public virtual IVSLBaseService {
 public:
  // ---- For its views
  virtual const VSLVaultData* GetData() const = 0;        // null when no vault runs
  virtual Ref<VSLVaultSettings> GetSettings() const = 0;  // none until its content is there
  virtual DateTime EndTimeUtc() const = 0;
  virtual std::int64_t LastSeenAmount() const = 0;  // when the popup closed the last time
  virtual void OnIconClick() = 0;
  virtual void StartPurchase() = 0;
  virtual bool IsInPurchaseProcess() const = 0;

  // ---- What the server tells
  virtual void OnGotVaultLoginData(const VSLVaultData& data) = 0;
  // Takes only amount, cap, milestones, time left and the cashier's id from the news.
  virtual void OnGotVault(const VSLVaultData& news) = 0;
  virtual void OnGotVaultTableProgress(std::int64_t gain) = 0;
};

}  // namespace Vostrel
