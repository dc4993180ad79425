/*
 * Runs a tutorial as a chain of steps, one view at a time. Init starts the first step, Start
 * prepares and shows a step, and a click reaches GoOn, which cleans up that step and starts the
 * next or ends the tutorial. _inTransition is shared by Start and GoOn and keeps clicks out while
 * a step is being changed.
 */
#include "Features/Missions/VSLDailyMissionsFtueController.h"

#include "App/Analytics/AnalyticsManager.h"
#include "Core/Base/VSLLogger.h"

namespace Vostrel {
namespace {

const Registered<VSLDailyMissionsFtueController> registered;

}  // namespace

void VSLDailyMissionsFtueController::Describe(Description<VSLDailyMissionsFtueController>& d) {
  using T = VSLDailyMissionsFtueController;
  d.Base<VSLBaseMono>().Fields<&T::stepViews>().Methods<&T::OnNextClicked, &T::OnSkipClicked>();
}

// The list needs at least one step, because Start(0) reads the first without a check.
void VSLDailyMissionsFtueController::Init(std::vector<VSLFtueStep> steps, Callback<> onFinished) {
  Init();
  _steps = std::move(steps);
  _onFinished = std::move(onFinished);
  StartRoutine(Start(0));
}

Routine VSLDailyMissionsFtueController::Start(std::size_t index) {
  _inTransition = true;
  _current = index;
  const auto& step = _steps[index];
  Node& view = *stepViews.at(step.view);
  if (step.AsyncActionOnStepStart) {
    const auto acting = step.AsyncActionOnStepStart();
    try {
      co_await acting;
    } catch (const std::exception& failure) {
      VSLLogger::LogException(failure.what());  // the step is shown all the same
    }
  }
  if (const auto& lifted = step.ObjectToHighlight) {
    // Parent and place are noted before SetParent, which changes both; PutBack needs them.
    _lifted = {lifted, lifted->Parent(), lifted->SiblingIndex()};
    lifted->SetParent(&GetNode());
  }
  view.SetActive(true);
  view.SetAsLastSibling();
  Impression(step.FeatureName, step.ImpressionName);
  _inTransition = false;
}

void VSLDailyMissionsFtueController::PutBack() {
  if (_lifted.node && _lifted.parent) {
    // The parent comes first, as the place counts among that parent's children.
    _lifted.node->SetParent(_lifted.parent.Get());
    _lifted.node->SetSiblingIndex(_lifted.place);
  }
  _lifted = {};
}

// With four steps, a skip on step 0 goes to max(1, 3) = 3, the last; a skip there gives max(4, 3)
// = 4, which ends the tutorial.
void VSLDailyMissionsFtueController::OnSkipClicked() { GoOn(std::max(_current + 1, _steps.size() - 1), "skip"); }

void VSLDailyMissionsFtueController::GoOn(std::size_t next, const std::string& action) {
  // Sets the flag and tests its old value in one go, so a second click does nothing until Start
  // has cleared it.
  if (std::exchange(_inTransition, true)) return;
  const auto& step = _steps[_current];
  Impression(step.FeatureName, step.ImpressionName, action);
  PutBack();
  stepViews[step.view]->SetActive(false);
  if (next < _steps.size()) {
    StartRoutine(Start(next));
    return;
  }
  // Copied first, since Destroy takes the node that holds this component and its members.
  const auto finished = _onFinished;
  Destroy(&GetNode());
  finished.SafeInvoke();
}

}  // namespace Vostrel
