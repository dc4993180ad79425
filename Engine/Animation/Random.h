#pragma once

#include <random>

namespace Engine {

// A random number for visual effects only: nothing that matters may depend on it.
inline float RandomBetween(float min, float max) {
  static std::minstd_rand source(std::random_device{}());
  const float fraction = static_cast<float>(source() >> 7) / (1 << 24);  // the standard distribution takes two logarithms each time
  return fraction * (max - min) + min;
}

}  // namespace Engine
