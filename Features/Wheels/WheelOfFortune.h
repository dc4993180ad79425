#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Ease.h"
#include "Engine/Scene/Component.h"
#include "Engine/UI/Image.h"

namespace Vostrel {

// The disc of a wheel. Its slices stand so that a turn by the slice angle times i brings slice i under the pointer.
class WheelOfFortune : public Component {
 public:
  static void Describe(Description<WheelOfFortune>& d);

  // Turns the wheel to a slice from wherever it is; a running spin is given up.
  void SpinWheel(std::int32_t index);
  void WheelStoped() { WheelStopped.SafeInvoke(); }
  Callback<> WheelStopped;

  float SliceAngle();
  bool IsSpinning() const { return spinSequence.IsRunning(); }

 private:
  Routine Spin(std::int32_t index);

  AnimationCurve spinCurve = AnimationCurve::EaseInOut();  // parts of the turn over parts of the time
  float _defaultSpinDuration = 3;                          // when the server names none
  std::int32_t _spinsAmountMultiplier = 3;                 // full turns in as many seconds
  float sliceAngle = -36;
  bool calculatedSliceAngle = false;
  RoutineHandle spinSequence;
};

// The pointer above a disc: the pegs between the slices push it aside and click. With the disc's speed, its colours
// smear and the lights around it run.
class WheelPointer : public Component {
 public:
  static void Describe(Description<WheelPointer>& d);

  void OnEnabled() override;
  void OnLateUpdate() override;

 private:
  Ref<WheelOfFortune> wheel;
  Ref<Image> blur;
  Ref<Node> lights;
  float _lightsStep = 18;  // degrees from one light to the next
  double _last = 0, _sinceClick = 1, _lightsTime = 0;
  float _bend = 0, _speed = 0;  // degrees, and degrees a second
};

}  // namespace Vostrel
