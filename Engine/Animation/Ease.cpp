/*
 * Turns a progress from 0 to 1 into an eased one and evaluates curves drawn by hand. Each family
 * of eases is written only in its In form; Eased pins both ends and derives Out and InOut by
 * mirroring that form. Curves don't use the families: At joins two neighbouring keys by a cubic
 * piece and needs the keys sorted by time.
 */
#include "Engine/Animation/Ease.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Engine {
namespace {

constexpr double kPi = std::numbers::pi;
constexpr double kOvershoot = 1.70158;  // 10 % beyond the end
constexpr double kPeriod = 0.3;

enum class Family { Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Back, Elastic, Bounce };

// Four parabolas of equal steepness. As 7.5625 is 2.75 squared, each reaches 1 where it meets the
// next: at p = 2 / 2.75 the third gives 0.0625 + 0.9375.
double Bounced(double p) {
  constexpr double steep = 7.5625, width = 2.75;
  if (p < 1 / width) return steep * p * p;
  const double middle = p < 2 / width ? 1.5 : p < 2.5 / width ? 2.25 : 2.625;
  const double height = p < 2 / width ? 0.75 : p < 2.5 / width ? 0.9375 : 0.984375;
  p -= middle / width;
  return steep * p * p + height;
}

double EasedIn(Family family, double p) {
  switch (family) {
    case Family::Sine: return 1 - std::cos(p * kPi / 2);
    case Family::Quad: return p * p;
    case Family::Cubic: return p * p * p;
    case Family::Quart: return p * p * p * p;
    case Family::Quint: return p * p * p * p * p;
    case Family::Expo: return std::exp2(10 * (p - 1));
    case Family::Circ: return 1 - std::sqrt(1 - p * p);
    case Family::Back: return p * p * ((kOvershoot + 1) * p - kOvershoot);
    case Family::Elastic: return -std::exp2(10 * (p - 1)) * std::sin((p - 1 - kPeriod / 4) * 2 * kPi / kPeriod);
    case Family::Bounce: return 1 - Bounced(1 - p);
  }
  return p;
}

}  // namespace

double Eased(Ease ease, double p) {
  // Expo wouldn't begin at exactly 0: exp2(-10) is about 0.001.
  if (p <= 0) return 0;
  if (p >= 1) return 1;
  if (ease == Ease::Linear) return p;
  // Relies on Ease listing In, Out and InOut of each family after Linear, in the order of Family.
  // OutCubic is 8, so place is 7: 7 / 3 = 2 is Cubic, 7 % 3 = 1 is Out.
  const int place = static_cast<int>(ease) - 1;
  const auto family = static_cast<Family>(place / 3);
  switch (place % 3) {
    case 0: return EasedIn(family, p);
    case 1: return 1 - EasedIn(family, 1 - p);
    default: return p < 0.5 ? EasedIn(family, 2 * p) / 2 : 1 - EasedIn(family, 2 - 2 * p) / 2;
  }
}

AnimationCurve AnimationCurve::EaseInOut(float time, float value, float endTime, float endValue) {
  return {{{time, value, 0, 0}, {endTime, endValue, 0, 0}}};
}

AnimationCurve AnimationCurve::Linear(float time, float value, float endTime, float endValue) {
  const float slope = endTime > time ? (endValue - value) / (endTime - time) : 0;
  return {{{time, value, slope, slope}, {endTime, endValue, slope, slope}}};
}

float AnimationCurve::At(float time) const {
  if (keys.empty()) return 0;
  // The first key later than time, so width is above 0 even when keys share a time; of those the
  // last counts.
  const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
  if (next == keys.begin()) return next->value;
  const Key& a = next[-1];
  if (next == keys.end()) return a.value;
  const Key& b = *next;
  const float width = b.time - a.time, p = (time - a.time) / width, q = 1 - p;
  return q * q * (1 + 2 * p) * a.value + p * p * (3 - 2 * p) * b.value + width * p * q * (q * a.outTangent - p * b.inTangent);
}

void AnimationCurve::Key::Describe(Description<Key>& d) { d.Fields<&Key::time, &Key::value, &Key::inTangent, &Key::outTangent>(); }

void AnimationCurve::Describe(Description<AnimationCurve>& d) { d.Fields<&AnimationCurve::keys>(); }

}  // namespace Engine
