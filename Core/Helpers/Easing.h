#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Ease.h"
#include "Engine/Base/Math.h"

namespace Vostrel {

enum class EasingType : std::int32_t {
  IN_QUADRATIC,
  OUT_QUADRATIC,
  IN_OUT_QUADRATIC,
  IN_CUBIC,
  OUT_CUBIC,
  IN_OUT_CUBIC,
  IN_SINE,
  OUT_SINE,
  IN_OUT_SINE,
  IN_EXPONENTIAL,
  OUT_EXPONENTIAL,
  IN_OUT_EXPONENTIAL,
  IN_CIRCULAR,
  OUT_CIRCULAR,
  IN_OUT_CIRCULAR,
  IN_ELASTIC,
  OUT_ELASTIC,
  IN_OUT_ELASTIC,
  IN_BACK,
  OUT_BACK,
  IN_OUT_BACK,
  IN_BOUNCE,
  OUT_BOUNCE,
  IN_OUT_BOUNCE,
  LINEAR,
};

// Values on their way from start to end, for code that moves things itself; others use a Tween.
namespace Easing {

inline float Fraction(float currentTime, float totalTime, EasingType type) {
  using enum Ease;
  static constexpr Ease eases[] = {InQuad, OutQuad, InOutQuad, InCubic,  OutCubic,  InOutCubic,  InSine,    OutSine,    InOutSine,
                                   InExpo, OutExpo, InOutExpo, InCirc,   OutCirc,   InOutCirc,   InElastic, OutElastic, InOutElastic,
                                   InBack, OutBack, InOutBack, InBounce, OutBounce, InOutBounce, Linear};
  return totalTime == 0 ? 1 : static_cast<float>(Eased(eases[static_cast<int>(type)], currentTime / totalTime));
}

// Eases numbers and vectors; colours stay between both ends.
template <class T>
T Apply(const T& start, const T& end, float currentTime, float totalTime, EasingType type = EasingType::LINEAR) {
  const float part = Fraction(currentTime, totalTime, type);
  return Lerp(start, end, std::is_same_v<T, Color> ? std::clamp(part, 0.f, 1.f) : part);
}

// Eases an angle in degrees, the shorter way round.
inline float ApplyAngle(float start, float end, float currentTime, float totalTime, EasingType type = EasingType::LINEAR) {
  return start + std::remainder(end - start, 360.f) * std::clamp(Fraction(currentTime, totalTime, type), 0.f, 1.f);
}

}  // namespace Easing

}  // namespace Vostrel
