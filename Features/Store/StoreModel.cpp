#include "Features/Store/StoreModel.h"

#include "Core/Base/VSLLogger.h"

namespace Vostrel {

StoreCashierModel::StoreCashierModel(const VSLCashierSetData& set) : Key(set.key), Order(set.order) {
  for (const auto& cashier : set.cashiers) Cashiers.try_emplace(cashier.store_type, cashier);
}

const VSLCashierData* StoreCashierModel::TryGetCashierData(StoreCashierState state) const {
  const auto found = Cashiers.find(state);
  return found == Cashiers.end() ? nullptr : &found->second;
}

void StoreCashierModel::LeaveIfSoldOut() {
  const auto* shown = TryGetCashierData(CurrentState);
  if (!shown || shown->DidReachMaxPurchaseLimit()) CurrentState = StoreCashierState::DEFAULT;
}

StoreModel::StoreModel(const OrderedMap<std::string, VSLCashierSetData>& sets) {
  for (const auto& [key, set] : sets) {
    if (set.cashiers.empty()) VSLLogger::LogException("No cashiers data " + key);
    else _models.emplace_back(set);
  }
}

StoreCashierModel* StoreModel::TryGetCashierModel(std::string_view key) {
  const auto found = std::ranges::find(_models, key, &StoreCashierModel::Key);
  return found == _models.end() ? nullptr : &*found;
}

std::vector<std::int32_t> StoreModel::GetAllCashierIds() const {
  std::vector<std::int32_t> ids;
  for (const auto& model : _models) {
    for (const auto& [state, cashier] : model.Cashiers) ids.push_back(cashier.id);
  }
  return ids;
}

bool StoreModel::SetCashier(const VSLCashierSetData& set, StoreCashierState state) {
  if (set.cashiers.empty()) return false;
  auto* model = TryGetCashierModel(set.key);
  if (!model) {
    if (state == StoreCashierState::COUPON) return false;
    const auto after = std::ranges::upper_bound(_models, set.order, {}, &StoreCashierModel::Order);
    model = &*_models.insert(after, StoreCashierModel());
    model->Key = set.key;
    model->Order = set.order;
  }
  auto& cashier = model->Cashiers[state];
  cashier = set.cashiers.front();
  cashier.store_type = state;
  if (state == StoreCashierState::SALE) model->CurrentState = state;
  model->LeaveIfSoldOut();
  return true;
}

void StoreModel::RemoveCashier(std::string_view key, StoreCashierState state) {
  auto* model = TryGetCashierModel(key);
  if (!model || !model->Cashiers.erase(state)) return;
  model->CurrentState = StoreCashierState::DEFAULT;
  if (model->Cashiers.empty()) _models.erase(_models.begin() + (model - _models.data()));
}

void StoreModel::RemoveCashier(std::int32_t cashierId) {
  for (const auto& model : _models) {
    for (const auto& [state, cashier] : model.Cashiers) {
      if (cashier.id == cashierId) return RemoveCashier(std::string(model.Key), state);
    }
  }
}

void StoreModel::UpdateStoreOfferAvailablePurchases(std::int32_t cashierId, std::int32_t offerId, std::int32_t amount) {
  for (auto& model : _models) {
    for (auto& [state, cashier] : model.Cashiers) {
      if (cashier.id != cashierId) continue;
      for (auto& offer : cashier.offers) {
        if (offer.id == offerId) offer.already_purchased += amount;
      }
    }
    model.LeaveIfSoldOut();
  }
}

}  // namespace Vostrel
