/*
 * Declares the service that owns the running vault and lends it to the views. Questions about time
 * and the popup go to _event, while the OnGot methods bring in what the server tells. The vault's
 * data and its settings arrive separately, so a reader can find the one without the other.
 */
#pragma once

#include "App/Events/LiveEvent.h"
#include "App/Purchases/PurchaseResponseManager.h"
#include "Core/Economy/IVSLPurchaseService.h"
#include "Core/Services/VSLBaseService.h"
#include "Features/Vault/IVSLVaultService.h"

namespace Vostrel {

class VSLVaultService : public VSLBaseService, public IVSLVaultService {
 public:
  static void Describe(Description<VSLVaultService>& d);

  // Points into _vaultData, which OnEnded destroys, so the pointer must not be kept over a wait.
  const VSLVaultData* GetData() const override { return _vaultData ? &*_vaultData : nullptr; }
  Ref<VSLVaultSettings> GetSettings() const override { return _settings; }
  DateTime EndTimeUtc() const override { return _event.EndTimeUtc(); }
  std::int64_t LastSeenAmount() const override;
  void OnIconClick() override { _event.ShowPopup(); }
  // Returns at the first wait. How the purchase ended comes later as a VSLOnVaultPurchaseEnded
  // event.
  void StartPurchase() override { Break(); }
  // Stays true after the purchase until the rewards have been shown, and is true for purchases of
  // other things as well.
  bool IsInPurchaseProcess() const override { return _isBreaking || _purchaseService->PurchasingInProcess; }

  void OnGotVaultLoginData(const VSLVaultData& data) override;
  void OnGotVault(const VSLVaultData& news) override;
  void OnGotVaultTableProgress(std::int64_t gain) override;

 protected:
  void Start() override;

 private:
  bool IsIAPReady() const;
  void OnContent();
  void OnEnded();
  void OnReconnected();
  void OnPopupClosed(const VSLOnPopupClosedEvent& event);
  void ScheduleDangerNotification() const;
  Task<> Break();
  Task<> ShowRewards(std::vector<VSLItemBaseData> rewards);
  void OnPurchaseEnded(const VSLAfterPurchaseData& data, const PurchaseOutcome& outcome);

  Ref<IVSLEventsService> _eventsService;
  Ref<IVSLPurchaseService> _purchaseService;
  LiveEvent _event{{.name = "vault",
                    .popupId = "piggy_popup",
                    .category = VSLPopupPriorityCategory::Vault,
                    .shownCount = "vault_auto_show_count",
                    .timer = "vault_timer"}};
  std::optional<VSLVaultData> _vaultData;
  Ref<VSLVaultSettings> _settings;
  bool _isBreaking = false;
};

}  // namespace Vostrel
