#pragma once

#include "Core/Base/VSLSingletonNonMono.h"
#include "Core/Economy/IVSLCurrencies.h"
#include "Core/Items/VSLItemBaseData.h"

namespace Vostrel {

// The one way to the player's balances. It keeps none itself, so that a new login is seen at once.
class VSLCurrenciesService : public VSLSingletonNonMono<VSLCurrenciesService>, public IVSLCurrenciesWriter {
 public:
  static void Describe(Description<VSLCurrenciesService>& d);

  // The player's balances; null before the login.
  static VSLCurrenciesModel* CurrenciesModel();

  bool TryGetCurrencyByType(VSLCurrency currency, std::int64_t& amount) const override;
  const VSLCurrenciesModel* TryGetAllCurrenciesAmounts() const override;
  // 0 for a currency that the player never had.
  std::int64_t Balance(VSLCurrency currency) const;
  bool HasEnoughCurrency(VSLCurrency currency, std::int64_t amount) const override;
  bool HasCurrency(VSLCurrency currency) const override;

  bool TrySetCurrencyData(const VSLCurrencyData& data, bool isForced) override;
  bool TrySetCurrencyData(const std::vector<VSLCurrencyData>& data, bool isForced) override;
  bool TrySetCurrencyAmount(VSLCurrency currency, std::int64_t amount) override;
  bool TryAddCurrencyAmount(VSLCurrency currency, std::int64_t amount) override;
  bool TryConsumeCurrency(VSLCurrency currency, std::int64_t amount) override;

  std::int64_t GetCurrentCurrencyByType(VSLItemType type) const { return Balance(CurrencyOf(type)); }
  void SetCurrentCurrencyByType(VSLItemType type, std::int64_t amount);
  // Adds an item to its balance; balls, album packs and multi items are counted by their features.
  void AddCurrentCurrencyByType(VSLItemType type, std::int64_t amount);

  static void PublishCurrencyChangeEvent(VSLCurrency currency, std::int64_t amount);

 private:
  static bool Store(VSLCurrency currency, std::int64_t amount);
};

}  // namespace Vostrel
