#pragma once

#include "App/Purchases/PurchaseResponseManager.h"
#include "Core/Economy/VSLAfterPurchaseData.h"
#include "Core/Economy/VSLOfferPurchaseData.h"
#include "Engine/Loop/Task.h"
#include "Features/Store/StoreModel.h"
#include "Features/Store/StoreReferences.h"

namespace Vostrel {

class StoreDialog;

// Runs the store for one login: shows the model in the dialog, sells, and looks after sales, coupons and their time.
class StoreController : public Object {
 public:
  explicit StoreController(const OrderedMap<std::string, VSLCashierSetData>& sets);

  void OpenIn(StoreDialog& dialog, const VSLAfterPurchaseData& data);
  const VSLAfterPurchaseData& AfterPurchaseData() const { return _afterPurchaseData; }
  StoreModel& Model() { return _storeModel; }

  void SetNewCashier(const VSLCashierSetData& set, StoreCashierState state);
  void RemoveCashier(const std::string& setKey, StoreCashierState state);
  Task<> UpdateView();

  void OnStoreOfferClick(const VSLOfferPurchaseData& offer);
  void OnApplyCouponClick(const std::string& setKey);
  void OnCloseButtonClicked() { Tell("close"); }

  // Seconds; -1 for a cashier that doesn't end.
  static std::int64_t GetRemainingTimeForCashier(std::int32_t cashierId);

 private:
  using Rows = std::vector<CashierViewSettings>;

  Task<Rows> BuildRows(Ref<StoreBundleAssetsReferences> assets);
  std::optional<CouponViewSettings> CouponOf(const StoreCashierModel& model);
  static bool IsOver(const VSLCashierData& cashier);

  void StartTimers();
  void OnCashierTimerExpired(std::int32_t cashierId);
  void OnPurchaseEnded(const VSLAfterPurchaseData& data, const PurchaseOutcome& outcome);
  void Tell(const std::string& action);

  StoreModel _storeModel;
  VSLAfterPurchaseData _afterPurchaseData;
  Ref<StoreDialog> _storeDialog;
  int _shown = 0;  // counts the views that were begun: only the latest is shown
  double _ignoresOfferClicksUntil = 0;
};

}  // namespace Vostrel
