#pragma once

#include "Core/Base/VSLSingletonNonMono.h"
#include "Core/Economy/VSLCurrency.h"

namespace Vostrel {

class IVSLCurrencyTextUpdater {
 public:
  virtual ~IVSLCurrencyTextUpdater() = default;
  virtual void UpdateCurrency(VSLCurrency currency, std::int64_t amount) = 0;
};

class IVSLExperienceUpdater {
 public:
  virtual ~IVSLExperienceUpdater() = default;
  virtual void UpdateProgression(std::int64_t level, float progress) = 0;
};

// Through it everybody tells what the player shall see of his balances and his level. What he has stays as it is.
class VSLCurrenciesUpdateRegistry : public VSLSingletonNonMono<VSLCurrenciesUpdateRegistry> {
 public:
  static void Describe(Description<VSLCurrenciesUpdateRegistry>& d);

  void RegisterCurrencyUpdater(IVSLCurrencyTextUpdater& updater);
  void UnRegisterCurrencyUpdater(IVSLCurrencyTextUpdater& updater);
  void RegisterExperienceUpdater(IVSLExperienceUpdater& updater);
  void UnRegisterExperienceUpdater(IVSLExperienceUpdater& updater);

  void UpdateCurrencyTexts(VSLCurrency currency, std::int64_t amount);
  void UpdateExperience(std::int64_t level, float progress);
  // Shows what the player really has.
  void UpdateCurrencies();

 private:
  std::vector<Ref<IVSLCurrencyTextUpdater>> _currencyTextUpdaters;
  std::vector<Ref<IVSLExperienceUpdater>> _experienceUpdaters;
};

}  // namespace Vostrel
