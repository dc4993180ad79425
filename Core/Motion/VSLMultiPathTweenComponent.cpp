/*
 * Sends children to one target on a set of path tweens, with a pause after each start. The records
 * are all handed over first, and the flights then begin in order.
 */
#include "Core/Motion/VSLMultiPathTweenComponent.h"

namespace Vostrel {

const Registered<VSLMultiPathTweenComponent> registered;

Routine VSLMultiPathTweenComponent::Tween(std::vector<Ref<IVSLTweenChild>> children, Ref<Node> target, OnChildArrived onChildArrived) {
  if (children.empty()) co_return;
  const Ref self(this);
  const auto flights = tweens;
  // With five children and three path tweens, the first three fly and the other two stay.
  const std::size_t count = std::min(children.size(), flights.size());
  for (std::size_t i = 0; i < count; ++i) {
    const auto child = children[i];
    // IsAutoPlay stays false, so the flight waits for the loop below.
    flights[i]->Init({.Target = target->Position(),
                      .Origin = child->GetNode().Position(),
                      .OnComplete = [onChildArrived, child] { onChildArrived.SafeInvoke(child); },
                      .TweenComponent = child});
  }
  for (std::size_t i = 0; i < count; ++i) {
    flights[i]->PlayTween();
    co_await Seconds(self->delayBetweenTweens);
  }
  // With three flights and the default delays this ends after 1 second, whether or not they have
  // landed.
  co_await Seconds(self->delayAtEnd);
}

void VSLMultiPathTweenComponent::StopTweens() {
  StopAllRoutines();
  for (const auto& tween : tweens) tween->Kill();
}

FIELDS_OF(Component, VSLMultiPathTweenComponent, &T::tweens, &T::delayBetweenTweens, &T::delayAtEnd)

}  // namespace Vostrel
