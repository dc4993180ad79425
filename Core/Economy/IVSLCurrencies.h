#pragma once

#include <vector>

#include "Core/Economy/VSLCurrency.h"

namespace Vostrel {

// The player's balances for those who only look: Ref<IVSLCurrenciesReader> = VSLCurrenciesService::Instance().
class IVSLCurrenciesReader {
 public:
  virtual ~IVSLCurrenciesReader() = default;

  // A currency's balance; false and 0 for one that the player never had.
  virtual bool TryGetCurrencyByType(VSLCurrency currency, std::int64_t& amount) const = 0;
  // All balances; null while there are none.
  virtual const VSLCurrenciesModel* TryGetAllCurrenciesAmounts() const = 0;
  virtual bool HasEnoughCurrency(VSLCurrency currency, std::int64_t amount) const = 0;
  virtual bool HasCurrency(VSLCurrency currency) const = 0;
};

// The balances for those who change them. What is refused is reported and changes nothing; all else raises a
// VSLOnCurrencyChangeEvent before the call returns.
class IVSLCurrenciesWriter : public IVSLCurrenciesReader {
 public:
  // Sets a balance. Without force, a currency that is there already stays as it is.
  virtual bool TrySetCurrencyData(const VSLCurrencyData& data, bool isForced) = 0;
  virtual bool TrySetCurrencyData(const std::vector<VSLCurrencyData>& data, bool isForced) = 0;
  virtual bool TrySetCurrencyAmount(VSLCurrency currency, std::int64_t amount) = 0;
  // Adds to a balance, if it has been set before.
  virtual bool TryAddCurrencyAmount(VSLCurrency currency, std::int64_t amount) = 0;
  virtual bool TryConsumeCurrency(VSLCurrency currency, std::int64_t amount) = 0;
};

}  // namespace Vostrel
