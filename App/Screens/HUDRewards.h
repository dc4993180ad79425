#pragma once

#include "App/Flights/RewardAnimationManager.h"
#include "Core/Economy/HeldBack.h"
#include "Core/Economy/VSLPricingData.h"
#include "Core/Items/VSLItemsDataAggregated.h"
#include "Core/Items/VSLOnItemsRewardEvent.h"

namespace Vostrel {

// How the player sees that he gains or spends something.
struct RewardShow {
  float duration = 1;                 // seconds in which the balance counts
  bool particles = true;              // icons fly between the balance and where it comes from
  bool text = true;                   // the balance counts; else it jumps
  bool textIndicator = false;         // a label tells the amount where the icons land
  std::optional<Vector3> start, end;  // in the world; none: the middle of the screen and the top bar
  Ref<MovementData> movementData;     // none: the usual flight of the currency
  bool updateCurrencyModel = true;    // off: it is only shown, as it was credited before or comes with the server's total
};

// The part of the HUDManager that changes balances and shows it. A balance changes at once, on any screen, and the
// server is asked for its total; the labels follow when the icons land. Every callback comes once, when all has been shown.
class HUDRewards : public Component {
 public:
  static constexpr float chipsAnimationDuration = 0.66f;

  void RewardCurrency(VSLCurrency currency, std::int64_t added, const RewardShow& show = {}, Callback<> completion = {});
  void ConsumeCurrency(VSLCurrency currency, std::int64_t taken, const RewardShow& show = {}, Callback<> completion = {});
  // The same; at a table its top bar comes for the show and goes again.
  void RewardCurrencyInGame(VSLCurrency currency, std::int64_t added, const RewardShow& show = {}, Callback<> completion = {});
  void ConsumeCurrencyInGame(VSLCurrency currency, std::int64_t taken, const RewardShow& show = {}, Callback<> completion = {});
  void RewardExperience(float added, const RewardShow& show = {}, Callback<> completion = {});
  void CheckAndSetReward(std::int64_t reward) { RewardCurrency(VSLCurrency::chips, reward); }

  // For a reward that is shown later: it is credited now, and the labels leave it out as long as the result is kept.
  [[nodiscard]] HeldBack Credit(VSLCurrenciesModel amounts);
  [[nodiscard]] HeldBack Credit(const std::vector<VSLItemBaseData>& rewards);
  // The same for a reward that comes with the server's total, and so mustn't be added.
  [[nodiscard]] HeldBack HoldBack(VSLCurrenciesModel amounts);
  [[nodiscard]] HeldBack HoldBack(const std::vector<VSLItemBaseData>& rewards);
  // Show what has been credited already.
  void AnimateCurrencyRewards(const std::vector<VSLBaseCurrencyData>& rewards, Callback<> completion = {},
                              std::optional<Vector3> start = {});
  void AnimateCurrencyRewards(const std::vector<VSLItemBaseData>& rewards, Callback<> completion = {}, std::optional<Vector3> start = {});

  // Testers give themselves what the server knows nothing of, so its total isn't asked for.
  void Try(const std::function<void()>& give);

  void OnBalanceTold() { _totalAwaitedUntil = 0; }
  void OnStart() override;
  void OnLateUpdate() override;
  static void Describe(Description<HUDRewards>& d);

 private:
  enum class Bar { AsItIs, Comes };

  void OnUserLoggedIn();
  void OnItemRewardsClaimed(const VSLOnItemsRewardEvent& event);
  bool ChangeBalance(VSLCurrency currency, std::int64_t change);
  void AskForTotal();
  void Change(VSLCurrency currency, std::int64_t change, const RewardShow& show, Bar bar, Callback<> completion);
  Routine Show(RewardAnimationData icons, std::int64_t change, RewardShow show, Bar bar, Callback<> completion);

  double _totalAwaitedUntil = 0;  // game time
  bool _isTrial = false;
};

}  // namespace Vostrel
