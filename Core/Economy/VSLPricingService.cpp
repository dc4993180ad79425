/*
 * Keeps the store's sets of cashiers from one server response and looks up cashiers and offers by
 * id. The model sorts the sets once when it is built, and the service passes lookups on to it.
 * Before Initialize there is no model, so lookups fail with an emptied result. Found data is
 * handed out as copies, except for the map of all sets.
 */
#include "Core/Economy/VSLPricingService.h"

#include "Core/Base/VSLLogger.h"

namespace Vostrel {

void VSLPricingService::Describe(Description<VSLPricingService>& d) { d.Plain(); }

VSLPricingModel::VSLPricingModel(VSLPricingResponse response) {
  // Stable, so sets with an equal order stay as the server sent them.
  std::ranges::stable_sort(response.store, {}, &VSLCashierSetData::order);
  for (auto& set : response.store) {
    // Copied first, because moving the set takes its own key along.
    const auto key = set.key;
    _storeCashierSets.try_emplace(key, std::move(set));
  }
}

bool VSLPricingModel::TryGetStoreCashier(std::int32_t cashierId, VSLCashierData& cashierData) const {
  const VSLCashierData* found = nullptr;
  // Runs on after a match, so that a later set overrides an earlier one.
  for (const auto& [key, set] : _storeCashierSets) {
    const auto cashier = std::ranges::find(set.cashiers, cashierId, &VSLCashierData::id);
    if (cashier != set.cashiers.end()) found = &*cashier;
  }
  cashierData = found ? *found : VSLCashierData();
  return found;
}

bool VSLPricingModel::TryGetStoreCashierOffer(std::int32_t cashierId, std::int32_t offerId, VSLPricingOfferData& offerData) const {
  offerData = {};
  VSLCashierData cashier;
  // The result can be ignored: an unknown cashier comes back without offers, and the search below
  // then fails.
  TryGetStoreCashier(cashierId, cashier);
  // Searched from the back, so the last of several offers with the same id counts.
  const auto offer = std::ranges::find(cashier.offers.rbegin(), cashier.offers.rend(), offerId, &VSLPricingOfferData::id);
  if (offer == cashier.offers.rend()) return false;
  offerData = std::move(*offer);
  return true;
}

const OrderedMap<std::string, VSLCashierSetData>* VSLPricingService::GetAllStoreCashiers() const {
  // The pointer is good only until the next Initialize, which destroys this model.
  if (_model) return &_model->StoreCashierSets();
  VSLLogger::LogError("Pricing model is null, GetAllStoreCashiers finished unsuccessfully.");
  return nullptr;
}

bool VSLPricingService::TryGetStoreCashierData(std::int32_t cashierId, VSLCashierData& cashierData) const {
  cashierData = {};
  return _model && _model->TryGetStoreCashier(cashierId, cashierData);
}

bool VSLPricingService::TryGetStoreOfferData(std::int32_t cashierId, std::int32_t offerId, VSLPricingOfferData& offerData) const {
  offerData = {};
  return _model && _model->TryGetStoreCashierOffer(cashierId, offerId, offerData);
}

}  // namespace Vostrel
