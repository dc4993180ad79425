#include "App/TopBar/VSLCurrenciesUpdateRegistry.h"

#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLCurrenciesService.h"

namespace Vostrel {
namespace {

template <class T>
void Register(std::vector<Ref<T>>& updaters, T& updater, const char* kind) {
  if (std::ranges::find(updaters, &updater) == updaters.end()) return updaters.emplace_back(&updater), void();
  VSLLogger::Log(std::string("Error: tried to register ") + kind + " " + ShortNameOf(typeid(updater)) +
                 " but it is already registered");
}

template <class T>
void UnRegister(std::vector<Ref<T>>& updaters, T& updater, const char* kind) {
  if (std::erase(updaters, &updater) > 0) return;
  VSLLogger::LogException(std::string("Error: tried to unregister ") + kind + " " + ShortNameOf(typeid(updater)) +
                          " but it not registered");
}

template <class T, class... Args>
void Tell(const std::vector<Ref<T>>& updaters, void (T::*news)(Args...), Args... args) {
  for (const auto& updater : std::vector(updaters)) {
    if (updater) (updater.Get()->*news)(args...);
  }
}

constexpr const char* kCurrencyUpdater = "currency updater";
constexpr const char* kExperienceUpdater = "experience updater";

}  // namespace

void VSLCurrenciesUpdateRegistry::Describe(Description<VSLCurrenciesUpdateRegistry>& d) { d.Plain(); }

using Registry = VSLCurrenciesUpdateRegistry;

void Registry::RegisterCurrencyUpdater(IVSLCurrencyTextUpdater& updater) {
  Register(_currencyTextUpdaters, updater, kCurrencyUpdater);
}
void Registry::UnRegisterCurrencyUpdater(IVSLCurrencyTextUpdater& updater) {
  UnRegister(_currencyTextUpdaters, updater, kCurrencyUpdater);
}
void Registry::RegisterExperienceUpdater(IVSLExperienceUpdater& updater) {
  Register(_experienceUpdaters, updater, kExperienceUpdater);
}
void Registry::UnRegisterExperienceUpdater(IVSLExperienceUpdater& updater) {
  UnRegister(_experienceUpdaters, updater, kExperienceUpdater);
}

void Registry::UpdateCurrencyTexts(VSLCurrency currency, std::int64_t amount) {
  Tell(_currencyTextUpdaters, &IVSLCurrencyTextUpdater::UpdateCurrency, currency, amount);
}

void Registry::UpdateExperience(std::int64_t level, float progress) {
  Tell(_experienceUpdaters, &IVSLExperienceUpdater::UpdateProgression, level, progress);
}

void Registry::UpdateCurrencies() {
  const auto* balances = VSLCurrenciesService::Instance()->TryGetAllCurrenciesAmounts();
  if (!balances) return;
  for (const auto& [currency, amount] : VSLCurrenciesModel(*balances)) {
    if (currency != VSLCurrency::xp) {
      UpdateCurrencyTexts(currency, amount);
    } else if (const auto player = Models().playerModel) {
      UpdateExperience(player->playerLevel, player->playerLevelPrg);
    }
  }
}

}  // namespace Vostrel
