#pragma once

#include "Core/Economy/VSLPricingData.h"
#include "Engine/Data/OrderedMap.h"

namespace Vostrel {

// A row of the store: a cashier for each state, of which one is shown.
struct StoreCashierModel {
  std::string Key;
  std::int32_t Order = 0;
  StoreCashierState CurrentState = StoreCashierState::DEFAULT;
  OrderedMap<StoreCashierState, VSLCashierData> Cashiers;

  StoreCashierModel() = default;
  explicit StoreCashierModel(const VSLCashierSetData& set);
  // Null when the row has no cashier of that state.
  const VSLCashierData* TryGetCashierData(StoreCashierState state) const;
  // A sold out sale or coupon gives way to what is there without it.
  void LeaveIfSoldOut();
  void ShowUsual();  // a sale for as long as it runs, else the usual offers
  // The coupon that the player has, unless the sale that he sees gives him as much. Null for none.
  const VSLCashierData* OfferedCoupon() const;
};

// What the store sells at this moment. The rows have their order.
class StoreModel {
 public:
  explicit StoreModel(const OrderedMap<std::string, VSLCashierSetData>& sets);

  const std::vector<StoreCashierModel>& CashierModels() const { return _models; }
  StoreCashierModel* TryGetCashierModel(std::string_view key);
  std::vector<std::int32_t> GetAllCashierIds() const;

  // A sale is shown from then on, also as a row of its own; a coupon waits for the player in the row that it is for.
  // False when there is no such row.
  bool SetCashier(const VSLCashierSetData& set, StoreCashierState state);
  // The row goes back to its sale or usual offers, or away when it has none.
  void RemoveCashier(std::string_view key, StoreCashierState state);
  void RemoveCashier(std::int32_t cashierId);

  void UpdateStoreOfferAvailablePurchases(std::int32_t cashierId, std::int32_t offerId, std::int32_t amount);

 private:
  std::vector<StoreCashierModel> _models;
};

}  // namespace Vostrel
