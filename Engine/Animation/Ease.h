#pragma once

#include <vector>

#include "Engine/Base/Describe.h"

namespace Engine {

// How something gets from 0 to 1: In begins slowly, Out ends slowly.
ENUMERATION(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart, OutQuart,
            InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InCirc, OutCirc, InOutCirc, InBack, OutBack, InOutBack,
            InElastic, OutElastic, InOutElastic, InBounce, OutBounce, InOutBounce)

double Eased(Ease ease, double progress);

// A curve drawn by hand: keys joined by cubic pieces. Before the first and after the last key it is level. In
// templates "0:0 1:1" is the usual ease in and out, "0:0,1 1:1,1" a straight line (time:value,slope).
class AnimationCurve {
 public:
  struct Key {
    float time = 0, value = 0;
    float inTangent = 0, outTangent = 0;  // slopes before and after the key
    static void Describe(Description<Key>& d);
  };

  std::vector<Key> keys;  // by time

  AnimationCurve() = default;
  AnimationCurve(std::vector<Key> keys) : keys(std::move(keys)) {}
  static AnimationCurve EaseInOut(float time = 0, float value = 0, float endTime = 1, float endValue = 1);
  static AnimationCurve Linear(float time = 0, float value = 0, float endTime = 1, float endValue = 1);

  // The curve's value at a time; 0 for a curve without keys.
  float At(float time) const;
  float operator()(float time) const { return At(time); }

  static void Describe(Description<AnimationCurve>& d);
};

}  // namespace Engine
