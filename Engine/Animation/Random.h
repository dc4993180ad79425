#pragma once

#include <random>

namespace Engine {

// Chance for looks alone: nothing that matters depends on it.
inline float RandomBetween(float min, float max) {
  static std::minstd_rand source(std::random_device{}());
  return std::uniform_real_distribution<float>(0, 1)(source) * (max - min) + min;
}

}  // namespace Engine
