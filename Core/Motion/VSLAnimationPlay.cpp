/*
 * Sets an animator going, either each time a node is enabled or whenever a watched node comes
 * close enough. The first way plays a state or pulls a trigger, at once or after a delay. The
 * second measures the distance at a fixed interval in a routine and rests for a cooldown after
 * each trigger.
 */
#include "Core/Motion/VSLAnimationPlay.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/OwnParts.h"
#include "Core/Helpers/VSLWaits.h"

namespace Vostrel {

const Registered<VSLAnimationPlay, VSLAnimationPlayByDistanceComponent> registered;

void VSLAnimationPlay::OnEnabled() {
  if (delayBeforePlay <= 0) return Play();
  StartRoutine(VSLGeneralUtils::Wait(delayBeforePlay, [this] { Play(); }));
}

void VSLAnimationPlay::Play() {
  Animator* played = NamedOrOwn(animator, *this);
  if (!played) return;
  if (animationType == AnimationType::Trigger) played->SetTrigger(triggerName);
  else played->Play(stateName);
}

void VSLAnimationPlay::Describe(Description<VSLAnimationPlay>& d) {
  using T = VSLAnimationPlay;
  d.Base<VSLBaseMono>().Optional<&T::animator>().Fields<&T::animationType, &T::stateName, &T::triggerName, &T::delayBeforePlay>();
}

void VSLAnimationPlayByDistanceComponent::Init(Ref<Node> target) {
  VSLBaseMonoOf::Init(target);
  // Ends an earlier watch first, since two of them would both count down the one _cooldownTimer.
  StopLoop();
  if (target) StartRoutine(Watch());
  else VSLLogger::LogException("VSLAnimationPlayByDistanceComponent: No target transform was injected!");
}

Routine VSLAnimationPlayByDistanceComponent::Watch() {
  constexpr float kRoundingError = 1e-3f;  // the cooldown is counted in steps, whose sum isn't exact
  Seconds interval(checkInterval);
  for (;;) {
    co_await interval;
    if (!InjectedData) co_return;
    // With a cooldown of 2 and an interval of 0.2, ten checks are skipped and the eleventh
    // measures again. Without the tolerance, a tiny rest left by the subtractions could cost one
    // more check.
    if (_cooldownTimer > kRoundingError) {
      _cooldownTimer -= checkInterval;
      continue;
    }
    const Vector2 way = InjectedData->Position() - GetNode().Position();
    if (way.Length() >= triggerDistance) continue;
    Ref(NamedOrOwn(animator, *this))->SetTrigger(triggerName);
    _cooldownTimer = cooldown;
  }
}

void VSLAnimationPlayByDistanceComponent::Describe(Description<VSLAnimationPlayByDistanceComponent>& d) {
  using T = VSLAnimationPlayByDistanceComponent;
  d.Base<VSLBaseMonoOf>().Optional<&T::animator>().Fields<&T::triggerName, &T::checkInterval, &T::triggerDistance, &T::cooldown>();
}

}  // namespace Vostrel
