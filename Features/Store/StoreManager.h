#pragma once

#include <functional>
#include <memory>

#include "Core/Base/VSLSingletonNonMono.h"
#include "Core/Economy/VSLAfterPurchaseData.h"
#include "Core/Economy/VSLPricingData.h"
#include "Engine/Data/OrderedMap.h"

namespace Vostrel {

class StoreController;
class StoreDialog;
enum class InviteNewPlayerSource : std::int32_t;

// The store as the rest of the game knows it. Whoever can't reach it opens VSLDialogsEnum::store with a
// VSLAfterPurchaseData instead, which is the same.
class StoreManager : public VSLSingletonNonMono<StoreManager> {
 public:
  static void Describe(Description<StoreManager>& d);

  // Builds the store anew, at each login.
  void Initialize(const OrderedMap<std::string, VSLCashierSetData>& sets);

  // Null when the store can't be shown, or may not lie over the popup that is open.
  StoreDialog* ShowDialog(const VSLAfterPurchaseData& data, bool canShowWithPopups = true);

  // A sale or a coupon, from now on until its time is over or it is withdrawn. Before the first login they wait for it.
  void SetNewCashier(const VSLCashierSetData& set, StoreCashierState state);
  void RemoveCashier(const std::string& setKey, StoreCashierState state);

  // Suggests inviting friends for chips.
  void ShowNeedMoreChipsPopup(InviteNewPlayerSource source);
  // The player goes back to what he came from.
  void OnStoreDialogClosed();

  StoreController* Controller() const { return _controller.get(); }

 private:
  std::shared_ptr<StoreController> _controller;  // none before the first login
  std::vector<std::function<void()>> _onStoreInitialized;
};

}  // namespace Vostrel
