#pragma once

#include "Core/Base/VSLSingletonNonMono.h"
#include "Core/Economy/HeldBack.h"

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

// A balance beside a game's bets: in full as long as it fits, so that each bet moves it.
std::string BalanceText(std::int64_t amount);

// Decides what the labels of balances and level show: what the player has, less what is held back. A label only ever
// moves towards what he has.
class VSLCurrenciesUpdateRegistry : public VSLSingletonNonMono<VSLCurrenciesUpdateRegistry> {
 public:
  static void Describe(Description<VSLCurrenciesUpdateRegistry>& d);

  void RegisterCurrencyUpdater(IVSLCurrencyTextUpdater& updater);
  void UnRegisterCurrencyUpdater(IVSLCurrencyTextUpdater& updater);
  void RegisterExperienceUpdater(IVSLExperienceUpdater& updater);
  void UnRegisterExperienceUpdater(IVSLExperienceUpdater& updater);

  // For a label that is new; later changes reach it as an updater.
  std::int64_t Shown(VSLCurrency currency) const;
  void ShowExperience(IVSLExperienceUpdater& updater) const;
  // A cost is a negative amount.
  HeldBack HoldBack(VSLCurrenciesModel amounts);
  // A player's labels begin with what he has at his login, less what is held back by then.
  void StartAnew() { _shown.clear(); }
  // Tells the updaters what has changed. The HUD calls it at the end of each frame.
  void UpdateCurrencies();

  // Experience is counted like a balance, in these parts of a level.
  static constexpr std::int64_t kLevel = 1'000'000;
  static constexpr std::int64_t kHighestLevel = 1'000'000'000;

 private:
  VSLCurrenciesModel _shown;
  std::vector<std::weak_ptr<VSLCurrenciesModel>> _heldBack;
  std::vector<Ref<IVSLCurrencyTextUpdater>> _currencyTextUpdaters;
  std::vector<Ref<IVSLExperienceUpdater>> _experienceUpdaters;
};

}  // namespace Vostrel
