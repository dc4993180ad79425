#pragma once

#include <random>

namespace Engine {

// A random number for visual effects only: nothing that matters may depend on it.
inline float RandomBetween(float min, float max) {
  static std::minstd_rand source(std::random_device{}());
  return std::uniform_real_distribution<float>(0, 1)(source) * (max - min) + min;
}

}  // namespace Engine
