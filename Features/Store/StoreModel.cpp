/*
 * Keeps the rows of the store and decides which cashier each one shows. The constructor fills them
 * from the login's sets, SetCashier and RemoveCashier change them, and
 * UpdateStoreOfferAvailablePurchases counts what was bought. After such a change LeaveIfSoldOut or
 * ShowUsual settles CurrentState again. New rows are placed by binary search, which needs the rows
 * to ascend by Order; the constructor takes them in the order of its map.
 */
#include "Features/Store/StoreModel.h"

#include "Core/Base/VSLLogger.h"

namespace Vostrel {
namespace {

// How many times as much as usual the player gets for his money at best.
double Bonus(const VSLCashierData& cashier) {
  // Starting at 1 makes a cashier without reductions count as the usual value.
  double best = 1;
  for (const auto& offer : cashier.offers) {
    const auto& price = offer.price;
    // A lower price and more currency multiply: 5 instead of 10 gives 2, 300 chips instead of 200
    // give 1.5, together 3. A sale_percentage of 150 alone gives 2.5, so the best is 3. Missing
    // old values count as 1, which also avoids dividing by zero.
    const double saved = price.amount > 0 && price.was_amount > price.amount ? price.was_amount / price.amount : 1;
    best = std::max(best, 1 + offer.view.sale_percentage / 100.0);
    for (const auto& currency : offer.currencies) {
      const double more = currency.was_value > 0 ? static_cast<double>(currency.value) / static_cast<double>(currency.was_value) : 1;
      best = std::max(best, saved * more);
    }
  }
  return best;
}

// The player has bought as much as he may, all together or of each offer.
bool IsSoldOut(const VSLCashierData& cashier) {
  const auto isBought = [](const VSLPricingOfferData& offer) {
    // A limit of 0 means none, so such an offer doesn't sell out.
    return offer.available_purchases > 0 && offer.already_purchased >= offer.available_purchases;
  };
  // all_of is true for an empty list, hence the check: having no offers doesn't make a cashier
  // sold out.
  return cashier.DidReachMaxPurchaseLimit() || (!cashier.offers.empty() && std::ranges::all_of(cashier.offers, isBought));
}

}  // namespace

StoreCashierModel::StoreCashierModel(const VSLCashierSetData& set) : Key(set.key), Order(set.order) {
  // If two cashiers have the same store_type, the first one stays.
  for (const auto& cashier : set.cashiers) Cashiers.try_emplace(cashier.store_type, cashier);
}

const VSLCashierData* StoreCashierModel::TryGetCashierData(StoreCashierState state) const {
  const auto found = Cashiers.find(state);
  return found == Cashiers.end() ? nullptr : &found->second;
}

void StoreCashierModel::LeaveIfSoldOut() {
  const auto* shown = TryGetCashierData(CurrentState);
  // A state without a cashier, as after its removal, is left in the same way.
  if (!shown || IsSoldOut(*shown)) ShowUsual();
}

void StoreCashierModel::ShowUsual() {
  const auto* sale = TryGetCashierData(StoreCashierState::SALE);
  const bool isOnSale = sale && !IsSoldOut(*sale);
  // DEFAULT is also the answer for a row that has no usual cashier, so
  // TryGetCashierData(CurrentState) can still be null afterwards.
  CurrentState = isOnSale ? StoreCashierState::SALE : StoreCashierState::DEFAULT;
}

const VSLCashierData* StoreCashierModel::OfferedCoupon() const {
  const auto* coupon = TryGetCashierData(StoreCashierState::COUPON);
  if (!coupon || IsSoldOut(*coupon)) return nullptr;
  const auto* sale = CurrentState == StoreCashierState::SALE ? TryGetCashierData(CurrentState) : nullptr;
  // A tie goes to the sale: at 2 against 2 there is no coupon, at 1.5 against 2 there is. A sale
  // that isn't the current state doesn't count.
  return sale && Bonus(*sale) >= Bonus(*coupon) ? nullptr : coupon;
}

StoreModel::StoreModel(const OrderedMap<std::string, VSLCashierSetData>& sets) {
  for (const auto& [key, set] : sets) {
    if (set.cashiers.empty()) VSLLogger::LogException("No cashiers data " + key);
    else _models.emplace_back(set);
  }
}

StoreCashierModel* StoreModel::TryGetCashierModel(std::string_view key) {
  // The pointer holds until a row is inserted or erased, since the rows lie in a vector.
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
    // Rows of equal order keep their sequence: among 10, 20, 20, 30 a new 20 goes right before the
    // 30.
    const auto after = std::ranges::upper_bound(_models, set.order, {}, &StoreCashierModel::Order);
    model = &*_models.insert(after, StoreCashierModel());
    model->Key = set.key;
    model->Order = set.order;
  }
  // Only the first cashier of the set is used. It replaces the one of that state, and its
  // store_type is made to match the key.
  auto& cashier = model->Cashiers[state];
  cashier = set.cashiers.front();
  cashier.store_type = state;
  if (state == StoreCashierState::SALE) model->CurrentState = state;
  // Must follow the change of state, so that a sale which arrives sold out gives way at once.
  model->LeaveIfSoldOut();
  return true;
}

void StoreModel::RemoveCashier(std::string_view key, StoreCashierState state) {
  auto* model = TryGetCashierModel(key);
  if (!model || !model->Cashiers.erase(state)) return;
  model->ShowUsual();
  // Comes last, because erasing the row leaves the pointer dangling.
  if (model->Cashiers.empty()) _models.erase(_models.begin() + (model - _models.data()));
}

void StoreModel::RemoveCashier(std::int32_t cashierId) {
  for (const auto& model : _models) {
    for (const auto& [state, cashier] : model.Cashiers) {
      // The return has to follow at once, as the call may erase from both containers that the
      // loops walk through.
      if (cashier.id == cashierId) return RemoveCashier(std::string(model.Key), state);
    }
  }
}

void StoreModel::UpdateStoreOfferAvailablePurchases(std::int32_t cashierId, std::int32_t offerId, std::int32_t amount) {
  for (auto& model : _models) {
    for (auto& [state, cashier] : model.Cashiers) {
      if (cashier.id != cashierId) continue;
      for (auto& offer : cashier.offers) {
        // The search goes on after a match, so a cashier id that occurs in several states or rows
        // is counted in each.
        if (offer.id == offerId) offer.already_purchased += amount;
      }
    }
    model.LeaveIfSoldOut();
  }
}

}  // namespace Vostrel
