/*
 * Places reward views along a progress bar and marks those already reached. Init lays everything
 * out for a new data object and then subscribes to it; from then on each change only moves the
 * fill and marks further milestones. The tooltip's texts are worked out when it is opened.
 */
#include "Core/Items/VSLMilestonesProgressBarComponent.h"

#include "Core/Helpers/Nodes.h"

namespace Vostrel {
namespace {

const Registered<VSLMilestonesProgressBarComponent> registered;

}  // namespace

void VSLMilestonesProgressBarComponent::Describe(Description<VSLMilestonesProgressBarComponent>& d) {
  using T = VSLMilestonesProgressBarComponent;
  d.Base<VSLBaseMonoOf>();
  d.Fields<&T::fillComponent, &T::rewardsViews, &T::milestonesContainer, &T::progressTooltip, &T::milestonePaddings>();
  d.Methods<&T::OnPress, &T::SetMilestones>();
}

void VSLMilestonesProgressBarComponent::Init(VSLReactiveObject<VSLMilestonesProgressBarData> data) {
  // Ends the subscription to the former data first, so that it can't call OnProgress while the new
  // one is being set up.
  _following.End();
  VSLBaseMonoOf::Init(std::move(data));
  // Views are added, never removed: with 2 views and 5 milestones, 3 copies are made. The first
  // view is the pattern, so the list must not be empty here.
  while (rewardsViews.size() < Data().ProgressMilestones.size()) {
    rewardsViews.push_back(rewardsViews.front()->GetNode().Copy(milestonesContainer.Get()).Get<VSLMilestoneView>());
  }
  SetMilestones();
  MarkReached();
  fillComponent->Init(Data().ProgressData);
  _following = InjectedData.Subscribe(this, &VSLMilestonesProgressBarComponent::OnProgress);
}

void VSLMilestonesProgressBarComponent::SetMilestones() {
  const auto& milestones = Data().ProgressMilestones;
  // Bounded by both lists, because this method is also listed in Describe and can run apart from
  // Init, which adds the views.
  for (std::size_t i = 0; i < std::min(milestones.size(), rewardsViews.size()); ++i) {
    auto& view = *rewardsViews[i];
    if (!milestones[i].Items.empty()) view.Init(milestones[i].Items.front());
    // The place is the target's share of the whole bar: 250 of 1000 gives 0.25. MaxAmount must
    // therefore not be 0.
    VSLRectNodeExtensions::SetChildPositionHorizontalByPercentage(
        *milestonesContainer, view.GetNode(), milestones[i].TargetAmount / Data().ProgressData.MaxAmount, milestonePaddings);
    view.GetNode().SetActive(true);
  }
}

// The argument goes unused; Data() gives the current value.
void VSLMilestonesProgressBarComponent::OnProgress(VSLMilestonesProgressBarData) {
  fillComponent->FillTo(CurrentAmount());
  MarkReached();
}

void VSLMilestonesProgressBarComponent::MarkReached() {
  const auto& milestones = Data().ProgressMilestones;
  // Counting is enough only because targets rise: with 100, 200 and 300 and an amount of 200, the
  // count is 2 and the first two views are marked. A target counts as reached when it is met
  // exactly.
  const auto reached =
      std::ranges::count_if(milestones, [this](const auto& milestone) { return milestone.TargetAmount <= CurrentAmount(); });
  for (std::ptrdiff_t i = 0; i < reached; ++i) rewardsViews[i]->SetComplete();
}

float VSLMilestonesProgressBarComponent::PointsToNextMilestone() const {
  const auto& milestones = Data().ProgressMilestones;
  // The first target above the amount is the nearest one, again because they rise. At 200 with a
  // next target of 300 this gives 100; past the last target it gives 0.
  const auto next = std::ranges::find_if(milestones, [this](const auto& milestone) { return milestone.TargetAmount > CurrentAmount(); });
  return next == milestones.end() ? 0 : next->TargetAmount - CurrentAmount();
}

void VSLMilestonesProgressBarComponent::OnPress() {
  // The texts are renewed only on the way to opening, so they don't change on a press that closes
  // the tooltip.
  if (!progressTooltip->IsPanelActive()) {
    // A condition that the server doesn't name is shown as earning nothing.
    const auto condition = [this](const std::string& name) {
      const auto found = Data().ProgressionConditions.find(name);
      return found == Data().ProgressionConditions.end() ? VSLProgressionConditionData() : found->second;
    };
    // The texts go by position, so their order here has to match the tooltip's text fields.
    VSLGeneralPanelInfoData info;
    for (const Boxed& value :
         {Boxed(condition("ball_drop").PointsGain), Boxed(condition("chips_won").WinAmount), Boxed(condition("chips_won").PointsGain),
          Boxed(condition("bumper_finish").PointsGain), Boxed(PointsToNextMilestone())}) {
      info.Texts.push_back(value.ToString("N0"));
    }
    progressTooltip->Init(std::move(info));
  }
  progressTooltip->ToggleState();
}

}  // namespace Vostrel
