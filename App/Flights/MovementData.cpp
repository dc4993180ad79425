#include "App/Flights/MovementData.h"

#include "Core/Helpers/AnimationUtilities.h"

namespace Vostrel {

const Registered<MovementData> registered;

void FlightPhase::SetTweenEase(const Tween& tween) const {
  if (curve.keys.empty()) tween.Ease(ease);
  else tween.Ease(curve);
}

std::int32_t MovementData::FetchRandomObjectCount() const {
  return AnimationUtilities::FetchRandomValue(objectCount, 1);
}

void AlphaSettings::Describe(Description<AlphaSettings>& d) {
  d.Fields<&AlphaSettings::start, &AlphaSettings::target, &AlphaSettings::ease>();
}

void ScaleSettings::Describe(Description<ScaleSettings>& d) {
  d.Fields<&ScaleSettings::start, &ScaleSettings::target, &ScaleSettings::ease>();
}

void RotationSettings::Describe(Description<RotationSettings>& d) {
  using R = RotationSettings;
  d.Fields<&R::randomizeStart, &R::startMin, &R::startMax, &R::additionMin, &R::additionMax, &R::mode, &R::ease>();
}

void FlightPhase::Describe(Description<FlightPhase>& d) {
  using P = FlightPhase;
  d.Fields<&P::duration, &P::ease, &P::curve, &P::alpha, &P::scale, &P::rotation>();
}

void MovementData::Describe(Description<MovementData>& d) {
  using M = MovementData;
  d.Fields<&M::spawnBelow, &M::spawnAllBeforeMove, &M::delayBeforeFlight, &M::delayAfterFlight, &M::objectCount,
           &M::delayBetweenSpawn, &M::delayBetweenMove, &M::doBurst, &M::burstPositionType, &M::burstRange,
           &M::destinationRectSize, &M::delayAfterBurst, &M::burst, &M::arc, &M::move>();
}

}  // namespace Vostrel
