/*
 * Moves nodes for show: one component shakes a node's scale on request, the other turns its own
 * node a little on each update.
 */
#include "Core/Motion/VSLEffects.h"

#include "Engine/Animation/Tween.h"

namespace Vostrel {

const Registered<VSLShakeEffectComponent, VSLRotate> registered;

void VSLShakeEffectComponent::PlayEffect() {
  if (!animatedNode || duration == 0) return;
  const Vector3 strength = Vector3(1, 1, 1) * shakeStrength;
  // With a duration of 1, the shake takes one second and the return to scale 1 another.
  Sequence::New()
      .Append(Tween::ShakeScale(*animatedNode, duration, {strength, shakeVibrato, shakeRandomness}))
      .Append(Tween::Scale(*animatedNode, 1, duration));
}

void VSLShakeEffectComponent::Describe(Description<VSLShakeEffectComponent>& d) {
  using T = VSLShakeEffectComponent;
  d.Base<Component>()
      .Fields<&T::animatedNode, &T::shakeStrength, &T::shakeVibrato, &T::shakeRandomness, &T::duration>()
      .Methods<&T::PlayEffect>();
}

void VSLRotate::OnUpdate() {
  const float length = rotationDirection.Length();
  if (length == 0) return;
  // Dividing by the length lets the axis give only the direction: with (0, 0, 2), a speed of 90
  // and half a second, z grows by 45.
  GetNode().SetRotation(GetNode().Rotation() + rotationDirection * (rotationSpeed * Clock::Delta() / length));
}

FIELDS_OF(Component, VSLRotate, &T::rotationSpeed, &T::rotationDirection)

}  // namespace Vostrel
