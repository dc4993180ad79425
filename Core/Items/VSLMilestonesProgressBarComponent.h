#pragma once

#include "Core/Items/VSLBaseItemView.h"
#include "Core/Items/VSLMilestonesData.h"
#include "Core/Motion/VSLFillTween.h"
#include "Core/Views/VSLBaseTooltip.h"

namespace Vostrel {

// A progress bar with rewards along the way, and a tooltip that tells how to get there.
class VSLMilestonesProgressBarComponent : public VSLBaseMonoOf<VSLReactiveObject<VSLMilestonesProgressBarData>> {
 public:
  static void Describe(Description<VSLMilestonesProgressBarComponent>& d);
  using VSLBaseMonoOf::Init;
  void Init(VSLReactiveObject<VSLMilestonesProgressBarData> data) override;
  void OnPress();
  void SetMilestones();

 private:
  const VSLMilestonesProgressBarData& Data() const { return InjectedData.ReactiveValue(); }
  float CurrentAmount() const { return Data().ProgressData.CurrentAmount.ReactiveValue(); }
  void OnProgress(VSLMilestonesProgressBarData data);
  void MarkReached();
  float PointsToNextMilestone() const;

  Ref<VSLFillTweenBase> fillComponent;
  std::vector<Ref<VSLMilestoneView>> rewardsViews;  // at least one; further ones are copies of it
  Ref<Node> milestonesContainer;
  Ref<VSLBaseTooltip> progressTooltip;
  Vector2 milestonePaddings;  // left and right, as parts of the container's width
  Subscription _following;
};

}  // namespace Vostrel
