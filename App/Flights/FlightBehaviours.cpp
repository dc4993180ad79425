/*
 * Lets a flying object play an animation or trail particles around its flight. The flight
 * controller awaits RunBeforeFlight and RunAfterFlight of the behaviours it finds on the object.
 * The animation ones share RunAnimation, while the particle one keeps its copy in _trail from the
 * first call to the second.
 */
#include "App/Flights/FlightBehaviours.h"

#include "Core/Helpers/AnimationUtilities.h"

namespace Vostrel {

void AdditionalFlightBehaviour::Describe(Description<AdditionalFlightBehaviour>& d) { d.Base<Component>(); }

void RunAnimationBeforeFlight::Describe(Description<RunAnimationBeforeFlight>& d) { d.Base<AnimatedAdditionalFlightBehaviour>(); }

void RunAnimationAfterFlight::Describe(Description<RunAnimationAfterFlight>& d) { d.Base<AnimatedAdditionalFlightBehaviour>(); }

const Registered<RunAnimationBeforeFlight, RunAnimationAfterFlight, DetachParticlesAfterFlight> registered;

Routine AnimatedAdditionalFlightBehaviour::RunAnimation() {
  if (animationName.empty()) co_return;
  auto animation = AnimationUtilities::RunAnimationCoroutine(animator, animationName);
  // Awaited, the animation's length adds to the flight's; started apart, it plays on while the
  // flight goes ahead.
  if (animationHoldsFlight) co_await std::move(animation);
  else StartRoutine(std::move(animation));
}

FIELDS_OF(AdditionalFlightBehaviour, AnimatedAdditionalFlightBehaviour, &T::animationName, &T::animationHoldsFlight)

Routine DetachParticlesAfterFlight::RunBeforeFlight() {
  if (!targetParticleSystem) co_return;
  Node& trail = targetParticleSystem->GetNode().Copy(&GetNode());
  trail.SetAsFirstSibling();
  trail.SetActive(true);
  _trail = trail.Get<Particles>();
}

Routine DetachParticlesAfterFlight::RunAfterFlight() {
  if (!_trail) co_return;
  _trail->loops = _trail->emits = false;
  _trail->destroysWhenDone = true;
  // A trail that still plays moves up to the object's parent, so pooling, which deactivates the
  // object, doesn't hide it.
  if (!_trail->IsPlaying()) Destroy(&_trail->GetNode());
  else _trail->GetNode().SetParent(GetNode().Parent());
  _trail = nullptr;
}

FIELDS_OF(AdditionalFlightBehaviour, DetachParticlesAfterFlight, &T::targetParticleSystem)

}  // namespace Vostrel
