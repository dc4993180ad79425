#pragma once

#include "Core/Items/VSLBaseItemView.h"
#include "Features/DailyBonus/DailyBonusSettings.h"

namespace Vostrel {

// The card of a day, or of one reward of the last day.
class DailyBonusMilestoneView : public Component {
 public:
  void Initialize(DailyBonusMilestoneData data);
  void Appear();
  Routine Reveal();  // and then shows into what its rewards were turned
  bool IsToday() const;
  Vector3 FetchCheckmarkWorldPosition() const { return _checkmark->Position(); }
  // Null when it has no such reward.
  const Node* FindReward(VSLItemType type, std::int64_t& amount) const;
  static void Describe(Description<DailyBonusMilestoneView>& d);

 private:
  Ref<Animator> _animator;  // with a state for each DailyBonusMilestoneState
  Ref<Node> _checkmark;
  std::vector<Ref<Node>> _layouts;  // for one reward, for two and so on
  std::vector<VSLBaseItemView*> _rewardDisplays;
  DailyBonusMilestoneData _data;
};

// The days of a tier.
class MilestoneGridView : public Component {
 public:
  void Initialize(const DailyBonusSettings& settings);
  Routine Appear();
  Routine RevealToday();
  // The last one is where the day ends.
  const std::vector<Ref<DailyBonusMilestoneView>>& TodaysCards() const { return _today; }
  static void Describe(Description<MilestoneGridView>& d);

 private:
  std::vector<Ref<DailyBonusMilestoneView>> weekDays, lastDay;
  Ref<Animator> lastDayFrame;
  std::vector<Ref<DailyBonusMilestoneView>> _cards, _today;
};

}  // namespace Vostrel
