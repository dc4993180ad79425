#pragma once

#include <array>
#include <cmath>
#include <type_traits>

#include "Engine/Base/Math.h"

namespace Engine {

// Any value that can move: a number, vector or colour as its up to four parts.
using Numbers = std::array<double, 4>;

template <class T>
Numbers ToNumbers(const T& value) {
  if constexpr (std::is_same_v<T, Vector2>) return {value.x, value.y};
  else if constexpr (std::is_same_v<T, Vector3>) return {value.x, value.y, value.z};
  else if constexpr (std::is_same_v<T, Color>) return {value.r, value.g, value.b, value.a};
  else return {static_cast<double>(value)};
}

template <class T>
T FromNumbers(const Numbers& n) {
  const auto part = [&](int i) { return static_cast<float>(n[i]); };
  if constexpr (std::is_same_v<T, Vector2>) return {part(0), part(1)};
  else if constexpr (std::is_same_v<T, Vector3>) return {part(0), part(1), part(2)};
  else if constexpr (std::is_same_v<T, Color>) return {part(0), part(1), part(2), part(3)};
  else if constexpr (std::is_same_v<T, bool>) return n[0] >= 0.5;
  else if constexpr (std::is_floating_point_v<T>) return static_cast<T>(n[0]);
  else return static_cast<T>(std::llround(n[0]));
}

// Interpolates between two values. Exact at both ends; a progress outside 0 to 1 overshoots.
inline Numbers Mix(const Numbers& from, const Numbers& to, double progress) {
  Numbers mixed;
  for (std::size_t i = 0; i < mixed.size(); ++i) mixed[i] = from[i] * (1 - progress) + to[i] * progress;
  return mixed;
}

}  // namespace Engine
