/*
 * Walks the player through a list of tutorial steps. Init stores the data and executes the current
 * step, which shows its panel, does its actions and raises an event with the feature name and step
 * index. The next button undoes the step's actions and moves on by one, while the skip button
 * jumps to the index the step names or ends the tutorial. Both change steps through GoTo, and
 * ending switches the node off.
 */
#include "Core/Tutorials/VSLFtueSequencerComponent.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Events/VSLFeatureEvents.h"

namespace Vostrel {
namespace {

const Registered<VSLFtueSequencerComponent> registered;

}  // namespace

void VSLFtueStepsConfig::Describe(Description<VSLFtueStepsConfig>& d) { d.Wire<&VSLFtueStepsConfig::StepsData>("steps_data"); }

void VSLFtueSequencerComponent::Init(VSLFtueSequencerComponentData data) {
  VSLBaseMonoOf::Init(std::move(data));
  _currentStep = InjectedData.CurrentStep;
  ExecuteStep(_currentStep);
}

void VSLFtueSequencerComponent::ExecuteStep(std::int32_t stepIndex) {
  const auto& steps = InjectedData.StepsData;
  if (stepIndex < 0 || stepIndex >= std::ssize(steps)) {
    // Widened to 64 bits before the addition, so that even the largest index can be reported
    // without overflow.
    return VSLLogger::Log(Format("No FTUE step {0}", std::int64_t(stepIndex) + 1));
  }
  VSLLogger::Log(Format("executing FTUE step {0}", stepIndex + 1));
  // ShowPanel goes by _currentStep and not by stepIndex, so _currentStep must be set before this
  // method is called, as Init and GoTo do.
  ShowPanel(true);
  for (const auto& action : steps[stepIndex].Actions) {
    _dynamicActionsService->DoDynamicAction(action.ActionType, action.ActionParameters);
  }
  EventsService->InvokeVSLEvent(VSLOnFeatureFTUEStepEvent(InjectedData.EventFeatureName, stepIndex));
}

void VSLFtueSequencerComponent::ExecuteNextStep() {
  const auto* step = Current();
  if (!step) return FinishFtue();
  for (const auto& action : step->Actions) {
    _dynamicActionsService->ReverseDynamicAction(action.ActionType, action.ActionParameters);
  }
  // With three steps, index 2 is the last, as 2 + 1 equals the count; from index 1 the tutorial
  // goes on to 2.
  if (_currentStep + 1 == std::ssize(InjectedData.StepsData)) OnLastStepDone();
  else GoTo(_currentStep + 1);
}

void VSLFtueSequencerComponent::OnSkipClicked() {
  // With five steps, a skip index of 3 jumps to the fourth step, while 5 or -1 ends the tutorial.
  const auto* step = Current();
  // A step beyond the last would leave the player with nothing to press.
  if (!step || step->FinishFtueOnSkip || step->StepToSkipIndex >= std::ssize(InjectedData.StepsData) || step->StepToSkipIndex < 0) {
    OnLastStepDone();
  } else if (step->StepToSkipIndex != 0) {
    GoTo(step->StepToSkipIndex);
  }
}

void VSLFtueSequencerComponent::GoTo(std::int32_t stepIndex) {
  // The old panel must be hidden before the index changes, or the new one would be hidden and the
  // old one stay.
  ShowPanel(false);
  _currentStep = stepIndex;
  ExecuteStep(stepIndex);
}

void VSLFtueSequencerComponent::ShowPanel(bool isShown) {
  // There may be fewer panels than steps: a step without one still does its actions and raises its
  // event.
  if (_currentStep < std::ssize(stepsContainers)) stepsContainers[_currentStep]->SetActive(isShown);
}

const VSLFtueStepData* VSLFtueSequencerComponent::Current() const {
  const auto& steps = InjectedData.StepsData;
  return _currentStep >= 0 && _currentStep < std::ssize(steps) ? &steps[_currentStep] : nullptr;
}

void VSLFtueSequencerComponent::Describe(Description<VSLFtueSequencerComponent>& d) {
  using T = VSLFtueSequencerComponent;
  d.Base<VSLBaseMonoOf<VSLFtueSequencerComponentData>>().Fields<&T::stepsContainers>();
  d.Injected<&T::_dynamicActionsService>().Methods<&T::OnNextStepClicked, &T::OnSkipClicked>();
}

void VSLFtueStepData::Describe(Description<VSLFtueStepData>& d) {
  d.Wire<&VSLFtueStepData::StepIndex>("step_index").Wire<&VSLFtueStepData::StepToSkipIndex>("step_to_skip_index");
  d.Wire<&VSLFtueStepData::Actions>("actions").Wire<&VSLFtueStepData::FinishFtueOnSkip>("finish_ftue_on_skip");
}

}  // namespace Vostrel
