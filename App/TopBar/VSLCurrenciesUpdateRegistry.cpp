/*
 * Works out which amounts the labels show and tells the registered updaters when these change.
 * UpdateCurrencies compares each currency's new value with the one in _shown, and Shown derives
 * that value from the balance, the amounts held back and the value shown before. Experience takes
 * the same path as a single number, and is split into level and progress only when it is handed to
 * an updater.
 */
#include "App/TopBar/VSLCurrenciesUpdateRegistry.h"

#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Helpers/Sum.h"
#include "Core/Helpers/TextHelper.h"

namespace Vostrel {
namespace {

template <class T>
void Register(std::vector<Ref<T>>& updaters, T& updater, const char* kind) {
  // An updater is listed once at most, since a second entry would get each change twice.
  if (std::ranges::find(updaters, &updater) == updaters.end()) return updaters.emplace_back(&updater), void();
  VSLLogger::Log(std::string("Error: tried to register ") + kind + " " + ShortNameOf(typeid(updater)) + " but it is already registered");
}

template <class T>
void UnRegister(std::vector<Ref<T>>& updaters, T& updater, const char* kind) {
  if (std::erase(updaters, &updater) > 0) return;
  VSLLogger::LogException(std::string("Error: tried to unregister ") + kind + " " + ShortNameOf(typeid(updater)) +
                          " but it not registered");
}

using Registry = VSLCurrenciesUpdateRegistry;

std::int64_t Owned(VSLCurrency currency) {
  if (currency != VSLCurrency::xp) return VSLCurrenciesService::Instance()->Balance(currency);
  const auto& player = Models().playerModel;
  if (!player) return 0;
  // Level 7 with progress 0.25 gives 7 * 1,000,000 + 250,000 = 7,250,000. A progress of 1 is cut
  // to 999,999, so it can't pass for the next level. The highest level gives about 10^15, which
  // fits easily.
  const auto progress = std::llround(std::clamp(player->playerLevelPrg, 0.f, 1.f) * Registry::kLevel);
  return std::clamp<std::int64_t>(player->playerLevel, 0, Registry::kHighestLevel) * Registry::kLevel +
         std::clamp<std::int64_t>(progress, 0, Registry::kLevel - 1);
}

constexpr std::int64_t kShortFrom = 1'000'000'000;
constexpr int kDecimals = 3;

constexpr const char* kCurrencyUpdater = "currency updater";
constexpr const char* kExperienceUpdater = "experience updater";

}  // namespace

// 999,999,999 is still written in full; 1,000,000,000 is the first to be shortened.
std::string BalanceText(std::int64_t amount) { return TextHelper::CurrencyString(amount, amount >= kShortFrom, "", kDecimals); }

void VSLCurrenciesUpdateRegistry::Describe(Description<VSLCurrenciesUpdateRegistry>& d) { d.Plain(); }

void Registry::RegisterCurrencyUpdater(IVSLCurrencyTextUpdater& updater) { Register(_currencyTextUpdaters, updater, kCurrencyUpdater); }
void Registry::UnRegisterCurrencyUpdater(IVSLCurrencyTextUpdater& updater) { UnRegister(_currencyTextUpdaters, updater, kCurrencyUpdater); }
void Registry::RegisterExperienceUpdater(IVSLExperienceUpdater& updater) { Register(_experienceUpdaters, updater, kExperienceUpdater); }
void Registry::UnRegisterExperienceUpdater(IVSLExperienceUpdater& updater) { UnRegister(_experienceUpdaters, updater, kExperienceUpdater); }

std::int64_t Registry::Shown(VSLCurrency currency) const {
  const std::int64_t owned = Owned(currency), before = _shown.contains(currency) ? _shown.at(currency) : 0;
  std::int64_t wanted = owned;
  for (const auto& weak : _heldBack) {
    const auto held = weak.lock();
    if (held && held->contains(currency)) wanted = Sum(wanted, -held->at(currency));
  }
  // Keeps the label between its last value and what he owns. With 1000 shown, 1500 owned and 500
  // held back it stays at 1000, and goes to 1500 on release. With 700 held back, 800 would be a
  // step backwards, so it stays at 1000 too.
  return std::clamp(wanted, std::min(before, owned), std::max(before, owned));
}

void Registry::ShowExperience(IVSLExperienceUpdater& updater) const {
  const auto shown = Shown(VSLCurrency::xp);
  updater.UpdateProgression(shown / kLevel, static_cast<float>(shown % kLevel) / kLevel);
}

HeldBack Registry::HoldBack(VSLCurrenciesModel amounts) {
  auto held = std::make_shared<VSLCurrenciesModel>(std::move(amounts));
  // Only a weak pointer is kept: the amounts count as long as the caller keeps the result. Hold
  // back before the UpdateCurrencies that follows a change of balance, as a label that has caught
  // up doesn't go back.
  _heldBack.push_back(held);
  return held;
}

void Registry::UpdateCurrencies() {
  std::erase_if(_heldBack, [](const auto& held) { return held.expired(); });
  const auto* balances = VSLCurrenciesService::CurrenciesModel();
  // Without balances the shown values are forgotten, so the next ones start from 0 again.
  if (!balances) return _shown.clear();
  // Experience has its entry made here, as it is no balance. New entries start at 0, so a currency
  // whose first value is 0 isn't reported.
  _shown.try_emplace(VSLCurrency::xp);
  for (const auto& [currency, amount] : *balances) _shown.try_emplace(currency);
  for (auto& [currency, shown] : _shown) {
    const auto now = Shown(currency);
    // The new value is stored before any updater hears of it, so one that calls Shown meanwhile
    // gets the same amount.
    if (std::exchange(shown, now) == now) continue;
    if (currency == VSLCurrency::xp) {
      // Walks a copy, because an updater that registers or unregisters during the call would
      // invalidate the iteration.
      for (const auto& updater : std::vector(_experienceUpdaters)) {
        if (updater) ShowExperience(*updater);
      }
      continue;
    }
    for (const auto& updater : std::vector(_currencyTextUpdaters)) {
      if (updater) updater->UpdateCurrency(currency, now);
    }
  }
}

}  // namespace Vostrel
