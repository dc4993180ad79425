/*
 * Describes a flight's timing and look, and makes the two choices that depend on it: the easing of
 * a phase and the number of objects.
 */
#include "App/Flights/MovementData.h"

#include "Core/Helpers/AnimationUtilities.h"

namespace Vostrel {

const Registered<MovementData> registered;

void FlightPhase::SetTweenEase(const Tween& tween) const {
  // Meant for the movement itself; fade, scale and turn bring eases of their own.
  if (curve.keys.empty()) tween.Ease(ease);
  else tween.Ease(curve);
}

// Draws anew at each call, so a show has to keep the result.
std::int32_t MovementData::FetchRandomObjectCount() const { return AnimationUtilities::FetchRandomValue(objectCount, 1); }

FIELDS(AlphaSettings, &T::start, &T::target, &T::ease)
FIELDS(ScaleSettings, &T::start, &T::target, &T::ease)
FIELDS(RotationSettings, &T::randomizeStart, &T::startMin, &T::startMax, &T::additionMin, &T::additionMax, &T::mode, &T::ease)
FIELDS(FlightPhase, &T::duration, &T::ease, &T::curve, &T::alpha, &T::scale, &T::rotation)
FIELDS(MovementData, &T::spawnBelow, &T::spawnAllBeforeMove, &T::delayBeforeFlight, &T::delayAfterFlight, &T::objectCount,
       &T::delayBetweenSpawn, &T::delayBetweenMove, &T::doBurst, &T::burstPositionType, &T::burstRange, &T::destinationRectSize,
       &T::delayAfterBurst, &T::burst, &T::arc, &T::move)

}  // namespace Vostrel
