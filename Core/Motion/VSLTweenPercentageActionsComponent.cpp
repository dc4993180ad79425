/*
 * Runs actions when a tween has passed their share of its course. Init marks the whole list as
 * waiting and listens to the tween's updates; OnTweenUpdate then takes what has come due out of
 * _waiting and runs it.
 */
#include "Core/Motion/VSLTweenPercentageActionsComponent.h"

#include <numeric>

namespace Vostrel {

FIELDS(VSLTweenPercentageActionData, &T::OnCompleteMethods, &T::Percentage)

const Registered<VSLTweenPercentageActionsComponent> registered;

void VSLTweenPercentageActionsComponent::Init(Tween tween) {
  VSLBaseMonoOf::Init(tween);
  _waiting.resize(percentageActions.size());
  std::iota(_waiting.begin(), _waiting.end(), 0);
  if (!_waiting.empty()) tween.AlsoOnUpdate(this, &VSLTweenPercentageActionsComponent::OnTweenUpdate);
}

void VSLTweenPercentageActionsComponent::OnTweenUpdate() {
  const float elapsed = InjectedData.Elapsed();
  std::vector<std::size_t> due;
  std::erase_if(_waiting, [&](std::size_t i) {
    if (percentageActions[i].Percentage > elapsed) return false;
    due.push_back(i);
    return true;
  });
  // With actions at 0.25 and 0.5, an update at 0.6 that follows one at 0.2 runs both, in list
  // order. They run after the erase, so an action that calls Init again doesn't change _waiting in
  // the midst of it.
  for (const auto i : due) percentageActions[i].OnCompleteMethods();
}

void VSLTweenPercentageActionsComponent::InvokeAll() {
  for (const auto& action : percentageActions) action.OnCompleteMethods();
}

FIELDS_OF(VSLBaseMonoOf, VSLTweenPercentageActionsComponent, &T::percentageActions)

}  // namespace Vostrel
