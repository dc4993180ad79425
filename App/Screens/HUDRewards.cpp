/*
 * Changes the player's balances and plays the show that goes with it. The balance changes at once,
 * while an amount held back in the registry keeps the counter at its old value; Show sends the
 * icons off and then shrinks that amount to nothing, which makes the counter run. Change is the
 * common path for rewards and costs, RewardExperience has its own because a level is no balance.
 * After a change the server is asked for its total, and running shows wait a little for it.
 */
#include "App/Screens/HUDRewards.h"

#include "App/AppManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "App/TopBar/VSLTopBarManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Helpers/Sum.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {
namespace {

using Registry = VSLCurrenciesUpdateRegistry;

constexpr double kLongestForTotal = 3, kLongestForScreen = 20, kLongestAnimation = 8;  // seconds

// Waits for a callback, but not for ever: an animation may end with its screen and never call back.
class Signal {
 public:
  Callback<> Raise() const {
    // The callback shares the flag, not the Signal, so an animation may still call it after the
    // routine has moved on and the Signal is gone.
    return [isRaised = _isRaised] { *isRaised = true; };
  }
  bool IsAwaited() const { return !*_isRaised && Clock::Time() < _until; }

 private:
  std::shared_ptr<bool> _isRaised = std::make_shared<bool>(false);
  // Time runs from the making of the Signal, not from the first wait.
  double _until = Clock::Time() + kLongestAnimation;
};

bool IsScreenComing() {
  const auto screen = Hud().CurrentScreen();
  // A missing screen counts as coming, since ShowScreen empties it while the next one loads. With
  // EMPTY no screen has been asked for, so there is nothing to wait for.
  return Hud().curScreenType != VSLScreensEnum::EMPTY && (!screen || !screen->IsReady());
}

// Items that are no currency, such as those that stand for several others, have no balance.
bool HasBalance(VSLCurrency currency) { return EnumOf<VSLCurrency>().Find(static_cast<std::int64_t>(currency)); }

VSLCurrenciesModel AmountsOf(const std::vector<VSLItemBaseData>& rewards) {
  VSLCurrenciesModel amounts;
  for (const auto& reward : rewards) {
    // Rewards of the same currency are added up, and negative amounts count as nothing: chips of
    // 100, 50 and -20 make 150.
    auto& amount = amounts[CurrencyOf(reward.ItemType)];
    amount = Sum(amount, std::max<std::int64_t>(0, reward.ItemAmount));
  }
  return amounts;
}

RewardAnimationData Icons(VSLCurrency currency, double change, const RewardShow& show) {
  // The sign moves into isCost: a change of -500 becomes an amount of 500 that is a cost.
  return {.type = currency,
          .amount = std::abs(change),
          .isCost = change < 0,
          .overrideBurstWithRewardAmount = currency != VSLCurrency::chips && currency != VSLCurrency::xp,
          .OverrideStartLocation = show.start,
          .OverrideTargetLocation = show.end};
}

// A cost flies out of its counter, which must be on the screen by now.
RewardAnimationData Placed(RewardAnimationData icons) {
  if (!icons.isCost) return icons;
  // Only places that the caller left open are filled in. Without any, a cost flies to the middle,
  // which is 540, 960 on a screen of 1080 by 1920.
  if (!icons.OverrideStartLocation) icons.OverrideStartLocation = VSLTopBarManager::Instance()->GetCurrencyBPoint(icons.type);
  if (!icons.OverrideTargetLocation) icons.OverrideTargetLocation = World::ScreenSize() * 0.5f;
  return icons;
}

// Calls back with the last of so many calls.
Callback<> AfterAll(std::size_t count, Callback<> completion) {
  // All copies of the callback share one counter, so each reward can take its own copy. The count
  // must be at least 1, as the unsigned counter would wrap from 0; the callers deal with empty
  // lists first.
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

void HUDRewards::OnUserLoggedIn() { VSLTopBarManager::Instance()->Initialize(Models().configData.topbar_config); }

void HUDRewards::OnLateUpdate() { Registry::Instance()->UpdateCurrencies(); }

// ---- The balances

bool HUDRewards::ChangeBalance(VSLCurrency currency, std::int64_t change) {
  // False means that nothing was changed, and Change then skips the show. A balance doesn't fall
  // below zero: 300 with a change of -500 becomes 0.
  if (change == 0 || !HasBalance(currency) || !Models().playerModel) return false;
  const auto balances = VSLCurrenciesService::Instance();
  // The total that the server told last may have held this change already.
  balances->TrySetCurrencyAmount(currency, std::max<std::int64_t>(0, Sum(balances->Balance(currency), change)));
  AskForTotal();
  return true;
}

void HUDRewards::AskForTotal() {
  auto* game = _isTrial ? nullptr : World::Find<AppManager>();
  // The deadline moves only if the request was sent. Show remembers the deadline it found, so
  // later requests don't lengthen a wait that has begun.
  if (game && game->Send(VSLNetworkEnum::GET_BALANCE)) _totalAwaitedUntil = Clock::Time() + kLongestForTotal;
}

void HUDRewards::Try(const std::function<void()>& give) {
  // Keeps AskForTotal from sending while give runs. What give merely starts, and what happens
  // after it returns, is no longer covered.
  _isTrial = true;
  Guarded(give);
  _isTrial = false;
}

HeldBack HUDRewards::Credit(VSLCurrenciesModel amounts) {
  // Held back before the balances change, so that the counters don't jump. The caller keeps the
  // result for as long as the counters are to stay behind. The loop runs over what HoldBack left
  // in, so experience and amounts of zero or less aren't credited.
  auto held = HoldBack(std::move(amounts));
  for (const auto& [currency, amount] : *held) ChangeBalance(currency, amount);
  return held;
}

HeldBack HUDRewards::Credit(const std::vector<VSLItemBaseData>& rewards) { return Credit(AmountsOf(rewards)); }

HeldBack HUDRewards::HoldBack(VSLCurrenciesModel amounts) {
  std::erase_if(amounts, [](const auto& one) { return one.second <= 0 || one.first == VSLCurrency::xp; });
  return Registry::Instance()->HoldBack(std::move(amounts));
}

HeldBack HUDRewards::HoldBack(const std::vector<VSLItemBaseData>& rewards) { return HoldBack(AmountsOf(rewards)); }

// ---- Their shows

void HUDRewards::Change(VSLCurrency currency, std::int64_t change, const RewardShow& show, Bar bar, Callback<> completion) {
  // The completion is called on the early ways out too; otherwise the counter in AfterAll would
  // never reach zero and a whole list of rewards would hang. When updateCurrencyModel is false,
  // the balance is left alone and only the show plays.
  if (change == 0 || !HasBalance(currency)) return completion.SafeInvoke();
  if (show.updateCurrencyModel && !ChangeBalance(currency, change)) return completion.SafeInvoke();
  // Experience as an item is only a picture: the level comes by RewardExperience.
  const auto counted = currency == VSLCurrency::xp ? 0 : change;
  StartRoutine(Show(Icons(currency, static_cast<double>(change), show), counted, show, bar, std::move(completion)));
}

Routine HUDRewards::Show(RewardAnimationData icons, std::int64_t change, RewardShow show, Bar bar, Callback<> completion) {
  if (!show.particles && !show.text) co_return completion.SafeInvoke();
  // Must come before the first wait, as the balance has usually changed already and the counter
  // would show it too soon.
  auto held = Registry::Instance()->HoldBack({{icons.type, change}});
  const auto player = Models().PlayerId();
  for (const double end = Clock::Time() + kLongestForScreen; IsScreenComing() && Clock::Time() < end;) co_await NextFrame();
  // Someone else has signed in during the wait, so the show is dropped. The held amount goes with
  // the routine.
  if (Models().PlayerId() != player) co_return completion.SafeInvoke();

  // The bar is brought in only inside the game and only for Bar::Comes. The reference is tested in
  // each wait, so that leaving the table ends it.
  const auto table = bar == Bar::Comes && Hud().IsInsideGame() ? Hud().CurrentScreen() : nullptr;
  if (table) {
    const Signal isThere;
    table->SetTopBarVisible(true, isThere.Raise());
    while (table && isThere.IsAwaited()) co_await NextFrame();
  }
  // Both are made together, so the time limit for the last icon also covers the counting in
  // between. A reward counts from the first icon that lands; a cost doesn't wait for one, as its
  // icons leave the counter.
  const Signal firstLanded, allLanded;
  if (show.particles) {
    RewardAnimationManager::Instance()->RunShowRewardAnimation(Placed(icons), allLanded.Raise(), firstLanded.Raise(), show.movementData,
                                                               show.textIndicator);
    while (!icons.isCost && firstLanded.IsAwaited()) co_await NextFrame();
  }
  // Until the server's total is there, the balance may hold the change twice.
  for (const double end = _totalAwaitedUntil; Clock::Time() < std::min(end, _totalAwaitedUntil);) co_await NextFrame();
  // With a change of 1000, a duration of 2 seconds and frames of 0.5 seconds, left goes 1, 0.75,
  // 0.5, 0.25 and the held amount 1000, 750, 500, 250. A cost runs the same way with negative
  // amounts. Without text, or with a duration of 0, nothing is counted and the counter jumps at
  // the release below.
  for (double left = 1; left > 0 && show.text && show.duration > 0; left -= Clock::Delta() / show.duration) {
    if (left < 1) held->at(icons.type) = static_cast<std::int64_t>(static_cast<double>(change) * left);
    co_await NextFrame();
  }
  // Lets go of whatever the last frame left, such as the 250 above, so that the counter ends
  // exactly on the balance.
  held.reset();
  while (show.particles && allLanded.IsAwaited()) co_await NextFrame();
  if (table) {
    const Signal isGone;
    table->SetTopBarVisible(false, isGone.Raise());
    while (table && isGone.IsAwaited()) co_await NextFrame();
  }
  completion.SafeInvoke();
}

void HUDRewards::RewardCurrency(VSLCurrency currency, std::int64_t added, const RewardShow& show, Callback<> completion) {
  Change(currency, std::max<std::int64_t>(0, added), show, Bar::AsItIs, std::move(completion));
}

void HUDRewards::ConsumeCurrency(VSLCurrency currency, std::int64_t taken, const RewardShow& show, Callback<> completion) {
  // A negative amount becomes 0 and ends in Change, so that a cost can't turn into a reward.
  // RewardCurrency guards the other direction in the same way.
  Change(currency, -std::max<std::int64_t>(0, taken), show, Bar::AsItIs, std::move(completion));
}

void HUDRewards::RewardCurrencyInGame(VSLCurrency currency, std::int64_t added, const RewardShow& show, Callback<> completion) {
  Change(currency, std::max<std::int64_t>(0, added), show, Bar::Comes, std::move(completion));
}

void HUDRewards::ConsumeCurrencyInGame(VSLCurrency currency, std::int64_t taken, const RewardShow& show, Callback<> completion) {
  Change(currency, -std::max<std::int64_t>(0, taken), show, Bar::Comes, std::move(completion));
}

void HUDRewards::RewardExperience(float added, const RewardShow& show, Callback<> completion) {
  const auto player = Models().playerModel;
  if (added <= 0 || !player) return completion.SafeInvoke();
  // Level and progress are joined into one number: level 4 with progress 0.75 and 0.5 added goes
  // from 4.75 to 5.25, which is stored as level 5 and progress 0.25. The sum stops at
  // kHighestLevel.
  const double from = static_cast<double>(player->playerLevel) + player->playerLevelPrg;
  const double to = std::min<double>(from + added, Registry::kHighestLevel);
  player->playerLevel = static_cast<std::int64_t>(to);
  player->playerLevelPrg = static_cast<float>(to - std::floor(to));
  // The registry counts experience in whole units of kLevel to a level, so the step of 0.5 becomes
  // half of kLevel. It is taken after the cap, whereas the icons show the full amount added.
  const auto change = std::llround(std::clamp<double>(to - from, 0, Registry::kHighestLevel) * Registry::kLevel);
  StartRoutine(Show(Icons(VSLCurrency::xp, added, show), change, show, Bar::AsItIs, std::move(completion)));
}

void HUDRewards::AnimateCurrencyRewards(const std::vector<VSLBaseCurrencyData>& rewards, Callback<> completion,
                                        std::optional<Vector3> start) {
  if (rewards.empty()) return completion.SafeInvoke();
  const auto done = AfterAll(rewards.size(), std::move(completion));
  for (const auto& reward : rewards) {
    // The balance isn't touched here, so these rewards must be credited elsewhere; only the
    // counters run.
    RewardCurrency(reward.type, reward.value, {.start = start, .updateCurrencyModel = false}, done);
  }
}

void HUDRewards::AnimateCurrencyRewards(const std::vector<VSLItemBaseData>& rewards, Callback<> completion, std::optional<Vector3> start) {
  if (rewards.empty()) return completion.SafeInvoke();
  const auto done = AfterAll(rewards.size(), std::move(completion));
  for (const auto& reward : rewards) {
    // Nothing on the screen counts golden wheels, and nobody else credits them.
    const bool isCounted = reward.ItemType != VSLItemType::GoldenWheel;
    // Golden wheels get the opposite of the other items: their balance is changed here, but
    // without icons or text, so Show calls back at once.
    const RewardShow show{.particles = isCounted, .text = isCounted, .start = start, .updateCurrencyModel = !isCounted};
    RewardCurrency(CurrencyOf(reward.ItemType), reward.ItemAmount, show, done);
  }
}

void HUDRewards::OnItemRewardsClaimed(const VSLOnItemsRewardEvent& event) {
  // A claim that came to nothing may have been paid all the same.
  if (event.ItemsData.empty()) AskForTotal();
  // Amounts of zero or more go through RewardCurrencyInGame, which changes the balance and plays
  // the show, with the top bar if the player is at the table. Negative ones correct the balance
  // without a show.
  for (const auto& item : event.ItemsData) {
    // A negative amount says that the server knows of less than this client did.
    if (item.ItemAmount < 0) ChangeBalance(CurrencyOf(item.ItemType), item.ItemAmount);
    else RewardCurrencyInGame(CurrencyOf(item.ItemType), item.ItemAmount, {.duration = chipsAnimationDuration});
  }
}

}  // namespace Vostrel
