#pragma once

#include "App/Flights/GenericFlyingObjectsController.h"
#include "Core/Base/VSLSingleton.h"
#include "Core/Economy/VSLCurrency.h"
#include "Core/Motion/VSLAnimationView.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

struct RewardAnimationData {
  VSLCurrency type = VSLCurrency::none;
  double amount = 0;
  std::string amountText;                                                // as gifts show it
  bool isCost = false;                                                   // the amount's label then appears where the icons start
  bool overrideBurstWithRewardAmount = false;                            // as many icons as the amount, up to the most of the flight
  std::optional<Vector3> OverrideStartLocation, OverrideTargetLocation;  // in the world; else those of the top bar
};

// How the icons of one currency fly.
struct RewardSettings {
  VSLCurrency rewardType = VSLCurrency::none;
  Ref<MovementData> movementData;
  Ref<Node> prefab;                      // one icon
  Ref<Node> startPosition, destination;  // used when no top bar shows the currency
  float delayAfterStart = 1;
  static void Describe(Description<RewardSettings>& d);
};

// Lets icons of what the player gains, or spends, fly over the screen. Any number of such shows may run together.
class RewardAnimationManager : public VSLSingleton<RewardAnimationManager> {
 public:
  static void Describe(Description<RewardAnimationManager>& d);

  // `updateBalanceMethod` comes with the first icon that lands, `onAnimationDone` when all have, after the label with
  // the amount if there is one.
  void RunShowRewardAnimation(RewardAnimationData data, Callback<> onAnimationDone, Callback<> updateBalanceMethod = {},
                              Ref<MovementData> movementData = {}, bool showAdditionText = false);
  // Icons of this currency fly to the node instead of the top bar, as long as the node is active.
  void SetCounter(VSLCurrency type, Node& counter) { counters[type] = &counter; }
  // How long to wait before the next show of another currency; false and -1 for one that doesn't fly.
  bool FetchDelayForType(VSLCurrency type, float& delay) const;

  void Init() override;

 private:
  struct Show;
  Routine ShowRewardAnimation(std::shared_ptr<Show> show);
  void OnIconLanded(const std::shared_ptr<Show>& show, const Ref<Node>& icon);
  Routine Finish(std::shared_ptr<Show> show);
  Vector2 TargetOf(const Show& show) const;
  void TellAmount(const Show& show, Vector2 place);

  static constexpr float kRewardTextDelay = 0.5f;

  std::vector<RewardSettings> rewardSettings;
  std::map<VSLCurrency, RewardSettings> rewardMap;
  std::map<VSLCurrency, Ref<Node>> counters;
  Ref<VSLAnimationView> _rewardAmountTextAnimationView;
  Ref<Text> _rewardAmountText;
  Ref<GenericFlyingObjectsController> flightController;
};

}  // namespace Vostrel
