#pragma once

#include "App/Flights/GiftOpenEffectDisplay.h"
#include "Core/Economy/HeldBack.h"
#include "Features/SignIn/ModuleControllerBase.h"

namespace Vostrel {

struct RegistrationRewardInput {
  std::int64_t RewardAmount = 0;  // chips
  Ref<Node> RegistrationRewardPrefab;
};
struct RegistrationRewardOutput : ModuleResponseBase {};

// Shows a new player the chips that he begins with: a gift opens, and they fly to his balance.
class RegistrationRewardController : public ModuleControllerBase<RegistrationRewardInput, RegistrationRewardOutput> {
 public:
  // The labels leave the reward out from the login until it is shown.
  static inline HeldBack Reward;

  void StartBehaviour(RegistrationRewardInput input, Callback<const RegistrationRewardOutput&> onModuleFinished) override;

 private:
  void OnGiftOpened();
  void OnRewarded();

  Ref<Node> _rewardGo;
  Ref<GiftOpenEffectDisplay> _gift;
};

}  // namespace Vostrel
