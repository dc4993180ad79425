#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Random.h"
#include "Engine/Base/Math.h"

namespace Vostrel::VSLMath {

struct Bounds {
  Vector3 center, size;
};

// One of the keys, each as likely as its weight says. With isSum the weights are parts of their sum; without, they are
// probabilities, and a default value takes what they leave over.
template <class Map>
typename Map::key_type GetRandomObject(const Map& probabilities, bool isSum = true) {
  float sum = 0;
  for (const auto& [key, weight] : probabilities) sum += weight;
  float rest = RandomBetween(std::numeric_limits<float>::denorm_min(), isSum ? sum : 1);
  for (const auto& [key, weight] : probabilities) {
    if (rest <= weight) return key;
    rest -= weight;
  }
  return {};
}

float NormalDistribution(float mean = 0, float stdDev = 1);

// For values up to 12; larger ones don't fit the result.
std::int32_t Factorial(std::int32_t value);
std::int32_t BinomialCoefficient(std::int32_t n, std::int32_t k);
// How likely k of n tries succeed, each with probability p and failing with q.
float BinomialDistribution(std::int32_t n, std::int32_t k, float p, float q);

// Keeps a point in a box around a centre; `padding` is a part of the size.
Vector3 ClampPositionInVolume(Vector3 position, Vector3 center, Vector3 size, float padding);
// The flat box of a node's world corners.
Bounds GetBoundsFromCorners(std::span<const Vector2> corners);
// Where a direction leaves the box, from its centre, on the right or upper side.
Vector2 PointOnBounds(const Bounds& bounds, Vector2 direction);

}  // namespace Vostrel::VSLMath
