#pragma once

#include "App/Flights/RewardAnimationManager.h"
#include "Core/Economy/VSLPricingData.h"
#include "Core/Items/VSLItemsDataAggregated.h"
#include "Core/Items/VSLOnItemsRewardEvent.h"

namespace Vostrel {

// How the player sees that he gains or spends something.
struct RewardShow {
  float duration = 1;           // seconds in which the balance counts
  bool particles = true;        // icons fly between the balance and where it comes from
  bool text = true;             // the balance counts; else it jumps
  bool textIndicator = false;   // a label tells the amount where the icons land
  std::optional<Vector3> start, end;  // in the world; none: the middle of the screen and the top bar
  Ref<MovementData> movementData;     // none: the usual flight of the currency
  bool updateCurrencyModel = true;    // off: the balance has been changed already
};

// The part of the HUDManager that changes balances and shows it. Every callback comes once, when all has been shown.
class HUDRewards : public Component {
 public:
  static constexpr float chipsAnimationDuration = 0.66f;

  void RewardCurrency(VSLCurrency currency, std::int64_t added, const RewardShow& show = {},
                      Callback<> completion = {});
  void ConsumeCurrency(VSLCurrency currency, std::int64_t taken, const RewardShow& show = {},
                       Callback<> completion = {});
  // At a table, whose top bar comes and goes with it. Elsewhere nothing happens.
  void RewardCurrencyInGame(VSLCurrency currency, std::int64_t added, const RewardShow& show = {},
                            Callback<> completion = {});
  // Also when the server has taken it already, see `updateCurrencyModel`.
  void ConsumeCurrencyInGame(VSLCurrency currency, std::int64_t taken, const RewardShow& show = {},
                             Callback<> completion = {});
  void RewardExperience(float added, const RewardShow& show = {}, Callback<> completion = {});

  void CheckAndSetReward(std::int64_t reward) { RewardCurrency(VSLCurrency::chips, reward); }
  void RewardCurrencies(const VSLItemsDataAggregated& items);
  // Show what has been credited already.
  void AnimateCurrencyRewards(const VSLItemsDataAggregated& items) { AnimateCurrencyRewards(items.Rewards); }
  void AnimateCurrencyRewards(const std::vector<VSLBaseCurrencyData>& rewards, Callback<> completion = {},
                              std::optional<Vector3> start = {});
  void AnimateCurrencyRewards(const std::vector<VSLItemBaseData>& rewards, Callback<> completion = {},
                              std::optional<Vector3> start = {});

  void LowerCurrency(VSLCurrency currency, std::int64_t change);  // a negative one
  void OnItemRewardsClaimed(const VSLOnItemsRewardEvent& event);
  void OnStart() override;
  static void Describe(Description<HUDRewards>& d);

 private:
  void OnUserLoggedIn();
  void WithTableBar(std::function<void(Callback<> done)> show, Callback<> completion);

  using ShowAt = std::function<void(double part)>;  // from 0 to 1

  void Run(const RewardShow& show, RewardAnimationData icons, ShowAt showAt, Callback<> completion,
           bool countsAtOnce = false);
  Routine Count(ShowAt showAt, float duration, Callback<> done);
};

}  // namespace Vostrel
