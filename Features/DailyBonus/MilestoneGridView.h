#pragma once

#include "Core/Items/VSLBaseItemView.h"
#include "Features/DailyBonus/DailyBonusSettings.h"

namespace Vostrel {

// The card of a day, or of one reward of the last day.
class DailyBonusMilestoneView : public Component {
 public:
  void Initialize(DailyBonusMilestoneData data);
  void Appear();
  Routine Reveal();  // turns the card up, then shows what the server converted its rewards into
  bool IsToday() const;
  Vector3 FetchCheckmarkWorldPosition() const { return _checkmark->Position(); }
  // Where the card shows a reward of that type, and its amount; null when it has none.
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
  const std::vector<Ref<DailyBonusMilestoneView>>& TodaysCards() const { return _today; }
  // Where flights start that belong to today as a whole.
  Vector3 FetchTodaysCardWorldPosition() const;
  Vector3 FetchTodaysCardCheckmarkWorldPosition() const;
  static void Describe(Description<MilestoneGridView>& d);

 private:
  std::vector<Ref<DailyBonusMilestoneView>> weekDays;
  Ref<DailyBonusMilestoneView> lastDayCard;  // copied for each reward of the last day
  Ref<Node> lastDayContainer;
  Ref<Animator> lastDayFrame;
  std::vector<Ref<DailyBonusMilestoneView>> _cards, _today;
};

}  // namespace Vostrel
