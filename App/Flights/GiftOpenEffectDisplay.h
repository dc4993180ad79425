#pragma once

#include "App/Flights/RewardAnimationManager.h"
#include "Core/Items/VSLBaseItemView.h"
#include "Core/Motion/BaseAnimatedView.h"
#include "Engine/Assets/Asset.h"

namespace Vostrel {

class GiftOpenEffectSettings : public Asset {
 public:
  float waitBeforeShowingRewards = 2;  // seconds since the gift began to fly
  std::int32_t rewardsPerRow = 2;
  float rewardsDisplayTime = 1;
  Vector2 moveDurations;  // of the gift's way sideways and upright
  Ease moveEaseX = Ease::Linear, moveEaseY = Ease::Linear;
  static void Describe(Description<GiftOpenEffectSettings>& d);
};

// A reward as it comes out of a gift.
class GiftRewardDisplay : public BaseAnimatedView {
 public:
  // Shows a reward by its amount, or as an item with its picture.
  void Initialize(const std::string& displayText) { Show(displayText, nullptr); }
  void Initialize(const VSLItemBaseData& item) { Show({}, &item); }
  void RunStartAnimation(Callback<> onAnimationComplete = {}) override;  // then it idles
  VSLCurrency rewardType = VSLCurrency::none;
  static void Describe(Description<GiftRewardDisplay>& d);

 private:
  void Show(const std::string& displayText, const VSLItemBaseData* item);

  Ref<Text> text;
  Ref<VSLBaseItemView> _rewardView;
};

// A gift flies in from where it was won, opens, and the rewards in it show themselves and leave.
class GiftOpenEffectDisplay : public BaseAnimatedView {
 public:
  // Rewards are shown by the template's displays for their currencies.
  void Initialize(Vector2 chestStartWorldPosition, std::vector<RewardAnimationData> rewards);

  // Calls back when the rewards have left.
  void RunStartAnimation(Callback<> onAnimationComplete = {}) override;
  // Also ends a show whose gift is still flying; that one doesn't call back.
  void RunEndAnimation(Callback<> onAnimationComplete = {}) override;
  void RemoveBackground();
  static void Describe(Description<GiftOpenEffectDisplay>& d);

 protected:
  using Displays = std::vector<Ref<GiftRewardDisplay>>;
  void SetStart(Vector2 chestStartWorldPosition) { _chestStart = chestStartWorldPosition; }
  virtual Displays CreateDisplays();
  Node& RowOf(std::size_t reward, std::size_t count) const;

 private:
  Routine StartAnimation(Callback<> done);
  Routine RunGiftAnimation(Callback<> done);

  Ref<GiftOpenEffectSettings> settings;
  Ref<Node> chestIconContainer, destinationPoint;
  std::vector<Ref<Node>> rewardRows;
  Ref<Image> darkBg;
  Ref<Animator> giftAnimator;

  Vector2 _chestStart;
  std::vector<RewardAnimationData> rewards;
  RoutineHandle startAnimCycle;
};

// A gift with items, each of which gets a display of its own.
class DailyBonusGiftOpenEffectDisplay : public GiftOpenEffectDisplay {
 public:
  void Initialize(Vector2 chestStartWorldPosition, std::vector<VSLItemBaseData> items);
  static void Describe(Description<DailyBonusGiftOpenEffectDisplay>& d);

 protected:
  Displays CreateDisplays() override;

 private:
  std::vector<VSLItemBaseData> rewards;
  Ref<GiftRewardDisplay> _rewardDisplayPrefab;
};

// The gifts that can be asked for by a key.
class GiftAnimationSettings : public Asset {
 public:
  std::map<std::string, Ref<GiftOpenEffectDisplay>> gifts;
  static void Describe(Description<GiftAnimationSettings>& d);
};

namespace AnimationUtilities {

bool HasGiftAnimation(const std::string& animationKey);
// Over everything, for one reward. An unknown key is reported and nothing happens.
void PlayGiftAnimation(const std::string& animationKey, Vector2 startPos, RewardAnimationData animData, Callback<> onComplete);

}  // namespace AnimationUtilities

}  // namespace Vostrel
