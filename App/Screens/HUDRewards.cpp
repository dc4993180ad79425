#include "App/Screens/HUDRewards.h"

#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "App/TopBar/VSLTopBarManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Helpers/Sum.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {
namespace {

constexpr double kHighestLevel = 1e9;

std::function<void(double)> Counting(VSLCurrency currency, std::int64_t from, std::int64_t to) {
  return [=](double part) {
    const auto shown = part < 1 ? from + static_cast<std::int64_t>(static_cast<double>(to - from) * part) : to;
    VSLCurrenciesUpdateRegistry::Instance()->UpdateCurrencyTexts(currency, shown);
  };
}

RewardAnimationData Icons(VSLCurrency currency, std::int64_t amount, const RewardShow& show) {
  return {.type = currency,
          .amount = static_cast<double>(amount),
          .overrideBurstWithRewardAmount = currency != VSLCurrency::chips,
          .OverrideStartLocation = show.start,
          .OverrideTargetLocation = show.end};
}

// Calls back with the last of so many calls.
Callback<> AfterAll(std::size_t count, Callback<> completion) {
  return [left = std::make_shared<std::size_t>(count), completion] {
    if (--*left == 0) completion.SafeInvoke();
  };
}

}  // namespace

void HUDRewards::Describe(Description<HUDRewards>& d) { d.Base<Component>(); }

void HUDRewards::OnStart() {
  const auto events = GetService<IVSLEventsService>();
  events->AddEventListener(this, &HUDRewards::OnItemRewardsClaimed);
  events->AddEventListener<VSLOnUserLoggedInEvent>(this, &HUDRewards::OnUserLoggedIn);
}

void HUDRewards::OnUserLoggedIn() {
  VSLTopBarManager::Instance()->Initialize(Models().configData.topbar_config);
}

void HUDRewards::Run(const RewardShow& show, RewardAnimationData icons, ShowAt showAt, Callback<> completion,
                     bool countsAtOnce) {
  if (!show.particles && !show.text) {
    showAt(1);
    return completion.SafeInvoke();
  }
  const auto done = AfterAll(show.particles ? 2 : 1, std::move(completion));
  Callback<> count;
  count.Add(this, [this, showAt, done, duration = show.text ? show.duration : 0] {
    StartRoutine(Count(showAt, duration, done));
  });
  if (!show.particles || countsAtOnce) count.SafeInvoke();
  if (!show.particles) return;
  RewardAnimationManager::Instance()->RunShowRewardAnimation(std::move(icons), done, countsAtOnce ? nullptr : count,
                                                             show.movementData, show.textIndicator);
}

Routine HUDRewards::Count(ShowAt showAt, float duration, Callback<> done) {
  for (double part = 0; part < 1 && duration > 0; part += Clock::Delta() / duration) {
    showAt(part);
    co_await NextFrame();
  }
  showAt(1);
  done.SafeInvoke();
}

void HUDRewards::RewardCurrency(VSLCurrency currency, std::int64_t added, const RewardShow& show,
                                Callback<> completion) {
  // Items that are no currency, such as those that stand for several others, have no balance.
  const bool hasBalance = EnumOf<VSLCurrency>().Find(static_cast<std::int64_t>(currency));
  if (added <= 0 || !hasBalance) return completion.SafeInvoke();
  const auto balances = VSLCurrenciesService::Instance();
  std::int64_t balance = balances->Balance(currency);
  if (show.updateCurrencyModel) {
    balance = Sum(balance, added);
    if (!balances->TrySetCurrencyAmount(currency, balance)) return completion.SafeInvoke();
  }
  Run(show, Icons(currency, added, show), Counting(currency, balance - added, balance), std::move(completion));
}

void HUDRewards::ConsumeCurrency(VSLCurrency currency, std::int64_t taken, const RewardShow& show,
                                 Callback<> completion) {
  if (taken < 1) return completion.SafeInvoke();
  const auto balances = VSLCurrenciesService::Instance();
  const std::int64_t left = balances->Balance(currency) - (show.updateCurrencyModel ? taken : 0), balance = left + taken;
  if (show.updateCurrencyModel && !balances->TrySetCurrencyAmount(currency, left)) return completion.SafeInvoke();
  auto icons = Icons(currency, taken, show);
  icons.isCost = true;
  if (!show.start) icons.OverrideStartLocation = VSLTopBarManager::Instance()->GetCurrencyBPoint(currency);
  if (!show.end) icons.OverrideTargetLocation = World::ScreenSize() * 0.5f;
  Run(show, icons, Counting(currency, balance, left), std::move(completion), true);
}

void HUDRewards::WithTableBar(std::function<void(Callback<> done)> show, Callback<> completion) {
  const auto table = Hud().CurrentScreen();
  if (!table || !Hud().IsInsideGame()) return VSLLogger::LogWarning("Tried to show in game A2B while not in game!");
  Callback<> hide;
  hide.Add(table.Get(), [table, completion] { table->SetTopBarVisible(false, completion); });
  Callback<> shown;
  shown.Add(this, [show, hide] { show(hide); });
  table->SetTopBarVisible(true, shown);
}

void HUDRewards::RewardCurrencyInGame(VSLCurrency currency, std::int64_t added, const RewardShow& show,
                                      Callback<> completion) {
  WithTableBar([=, this](Callback<> done) { RewardCurrency(currency, added, show, done); }, std::move(completion));
}

void HUDRewards::ConsumeCurrencyInGame(VSLCurrency currency, std::int64_t taken, const RewardShow& show,
                                       Callback<> completion) {
  WithTableBar([=, this](Callback<> done) { ConsumeCurrency(currency, taken, show, done); }, std::move(completion));
}

void HUDRewards::RewardExperience(float added, const RewardShow& show, Callback<> completion) {
  const auto player = Models().playerModel;
  if (added <= 0 || !player) return completion.SafeInvoke();
  const double from = static_cast<double>(player->playerLevel) + player->playerLevelPrg;
  const double to = std::min(from + added, kHighestLevel);
  player->playerLevel = static_cast<std::int64_t>(to);
  player->playerLevelPrg = static_cast<float>(to - std::floor(to));
  const auto showAt = [from, to](double part) {
    const double level = std::lerp(from, to, part);
    VSLCurrenciesUpdateRegistry::Instance()->UpdateExperience(static_cast<std::int64_t>(level),
                                                              static_cast<float>(level - std::floor(level)));
  };
  const RewardAnimationData icons{.type = VSLCurrency::xp,
                                  .amount = added,
                                  .OverrideStartLocation = show.start,
                                  .OverrideTargetLocation = show.end};
  Run(show, icons, showAt, std::move(completion));
}

void HUDRewards::RewardCurrencies(const VSLItemsDataAggregated& items) {
  for (const auto& item : items.Rewards) RewardCurrency(CurrencyOf(item.ItemType), item.ItemAmount);
}

void HUDRewards::AnimateCurrencyRewards(const std::vector<VSLBaseCurrencyData>& rewards, Callback<> completion,
                                        std::optional<Vector3> start) {
  if (rewards.empty()) return completion.SafeInvoke();
  const auto done = AfterAll(rewards.size(), std::move(completion));
  for (const auto& reward : rewards) {
    RewardCurrency(reward.type, reward.value, {.start = start, .updateCurrencyModel = false}, done);
  }
}

void HUDRewards::AnimateCurrencyRewards(const std::vector<VSLItemBaseData>& rewards, Callback<> completion,
                                        std::optional<Vector3> start) {
  if (rewards.empty()) return completion.SafeInvoke();
  const auto done = AfterAll(rewards.size(), std::move(completion));
  for (const auto& reward : rewards) {
    // Nothing on the screen counts golden wheels, and nobody else credits them.
    const bool isCounted = reward.ItemType != VSLItemType::GoldenWheel;
    const RewardShow show{
        .particles = isCounted, .text = isCounted, .start = start, .updateCurrencyModel = !isCounted};
    RewardCurrency(CurrencyOf(reward.ItemType), reward.ItemAmount, show, done);
  }
}

// The server knows of less than this client did.
void HUDRewards::LowerCurrency(VSLCurrency currency, std::int64_t change) {
  const auto balances = VSLCurrenciesService::Instance();
  std::int64_t balance = 0;
  if (!balances->TryGetCurrencyByType(currency, balance)) return;
  balance = std::max<std::int64_t>(0, Sum(balance, change));
  balances->TrySetCurrencyAmount(currency, balance);
  VSLCurrenciesUpdateRegistry::Instance()->UpdateCurrencyTexts(currency, balance);
}

void HUDRewards::OnItemRewardsClaimed(const VSLOnItemsRewardEvent& event) {
  for (const auto& item : event.ItemsData) {
    const RewardShow show{.duration = chipsAnimationDuration};
    if (item.ItemAmount < 0) LowerCurrency(CurrencyOf(item.ItemType), item.ItemAmount);
    else if (Hud().IsInsideGame()) RewardCurrencyInGame(CurrencyOf(item.ItemType), item.ItemAmount, show);
    else RewardCurrency(CurrencyOf(item.ItemType), item.ItemAmount, show);
  }
}

}  // namespace Vostrel
