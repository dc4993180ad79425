#pragma once

#include "Core/Base/VSLSingletonNonMono.h"
#include "Core/Economy/VSLPricingData.h"
#include "Engine/Data/OrderedMap.h"

namespace Vostrel {

// What the server sells to this player. It is never changed, only replaced by the next login.
class VSLPricingModel {
 public:
  explicit VSLPricingModel(VSLPricingResponse response);

  // The sets of cashiers by their keys, in the server's order.
  const OrderedMap<std::string, VSLCashierSetData>& StoreCashierSets() const { return _storeCashierSets; }
  // Finds a cashier by its id. Where several sets have it, the last one counts.
  bool TryGetStoreCashier(std::int32_t cashierId, VSLCashierData& cashierData) const;
  bool TryGetStoreCashierOffer(std::int32_t cashierId, std::int32_t offerId, VSLPricingOfferData& offerData) const;

 private:
  OrderedMap<std::string, VSLCashierSetData> _storeCashierSets;
};

class VSLPricingService : public VSLSingletonNonMono<VSLPricingService> {
 public:
  static void Describe(Description<VSLPricingService>& d);

  void Initialize(VSLPricingResponse response) { _model = std::make_unique<VSLPricingModel>(std::move(response)); }

  // All sets of cashiers; null, with a report, before the login.
  const OrderedMap<std::string, VSLCashierSetData>* GetAllStoreCashiers() const;
  bool TryGetStoreCashierData(std::int32_t cashierId, VSLCashierData& cashierData) const;
  bool TryGetStoreOfferData(std::int32_t cashierId, std::int32_t offerId, VSLPricingOfferData& offerData) const;

 private:
  std::unique_ptr<const VSLPricingModel> _model;
};

}  // namespace Vostrel
