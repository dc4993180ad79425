#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// Shakes the size of something, to draw the eye to it.
class VSLShakeEffectComponent : public Component {
 public:
  void PlayEffect();
  static void Describe(Description<VSLShakeEffectComponent>& d);

 private:
  Ref<Node> animatedNode;
  float shakeStrength = 1;
  int shakeVibrato = 10;
  float shakeRandomness = 90;
  float duration = 1;  // of the shake, and again of the way back to the usual size
};

// Turns its node for ever.
class VSLRotate : public Component {
 public:
  void OnUpdate() override;
  static void Describe(Description<VSLRotate>& d);

 private:
  float rotationSpeed = 0;             // degrees a second
  Vector3 rotationDirection{0, 0, 1};  // the axis
};

}  // namespace Vostrel
