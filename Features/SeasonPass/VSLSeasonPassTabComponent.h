#pragma once

#include "Core/Items/VSLRewardToolTip.h"
#include "Engine/UI/ScrollView.h"
#include "Features/Missions/IVSLSeasonPassService.h"
#include "Features/SeasonPass/SeasonPassSteps.h"

namespace Vostrel {

// The season's track: a step for each milestone, and the mystery box at its end. The bar along it shows what the player
// has seen; when he turns to the tab it runs on to where he is now, and his new prizes are offered.
//
// A place on the bar is counted in steps from its left end. Milestones stand in the middle of their steps.
class VSLSeasonPassTabComponent : public VSLBaseMono, public IVSLSeasonPassTab {
 public:
  void Init() override;
  Node& TabNode() const override { return GetNode(); }
  void OnTabFocusChanged(bool isFocused) override;
  void ClearAllTooltips() override;
  void OnUpdate() override;
  Routine ShowSliderProgressAsync(std::int32_t milestone, bool isMystery, bool isFtue) override;
  static void Describe(Description<VSLSeasonPassTabComponent>& d);

 private:
  void Build();
  void OnModelUpdated();
  void OnPassPurchased();
  void OnCollectClicked();
  void ShowRewardTooltip(VSLSeasonPassRewardComponent& reward, bool isPremium);
  void ShowMysteryTooltip();

  // ---- What the track shows
  std::int32_t StepCount() const { return static_cast<std::int32_t>(_bar.size()); }
  float PlaceOf(std::int32_t milestone) const;
  float CurrentPlace() const;
  std::int32_t ReachedSteps() const { return static_cast<std::int32_t>(std::floor(_place + 0.5f)); }
  void ShowBar(float place, bool animate = false);
  void ShowPrizes(bool animate);

  // ---- Sequences. While one runs the track can't be scrolled, and a press hurries it.
  void Follow();
  Routine FollowSeason();
  Routine RunTo(float place);
  Routine UnlockPremium();
  Routine Look(float place, float seconds);
  void ScrollTowards(float place);
  void Hurry() { _hurry = 4; }
  [[nodiscard]] Subscription Block();

  Ref<IVSLSeasonPassService> _seasonPassService;
  Ref<ScrollView> track;
  Ref<Node> scrollBlocker, rewardMilestonesHolder, collectButton, hint, premiumLock;
  Ref<Node> passMilestoneReward, finalMilestoneReward;  // the steps' templates
  Ref<VSLRewardToolTip> rewardTooltip;
  Ref<Node> lockedPanel, lockedPanelLock;  // in the tooltip of a premium prize
  Ref<VSLBaseTooltip> mysteryTooltip;
  Ref<VSLBaseMono> _explained, _closedByTouch;  // what the last tooltip was about, and that which the last touch has closed
  float stepsPerSecond = 2, longestSeconds = 1.6f, secondsBeforeCollect = 0.35f;

  std::vector<Ref<SeasonBarPart>> _bar;
  std::vector<Ref<VSLSeasonPassRewardStepComponent>> _steps;
  Ref<VSLSeasonPassMysteryStepComponent> _mysteryBox;
  float _place = 0, _premiumPlace = 0, _hurry = 1;
  bool _isFocused = false, _isUnlocked = false;
  RoutineHandle _following;
};

}  // namespace Vostrel
