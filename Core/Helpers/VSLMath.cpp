/*
 * Provides chance distributions, binomial terms and the geometry of boxes. The binomial functions
 * build on Factorial and work in 32-bit integers until the powers are multiplied in.
 */
#include "Core/Helpers/VSLMath.h"

#include <random>

#include "Core/Helpers/Random.h"

namespace Vostrel {

float VSLMath::NormalDistribution(float mean, float stdDev) {
  return mean + stdDev * std::normal_distribution<float>()(VSLGeneralUtils::RandomGenerator());
}

// 12 is the largest value whose factorial fits into 32 bits.
std::int32_t VSLMath::Factorial(std::int32_t value) { return value <= 1 ? 1 : value * Factorial(value - 1); }

// Expects k from 0 to n. For 5 and 2 it is 120 / (6 * 2) = 10.
std::int32_t VSLMath::BinomialCoefficient(std::int32_t n, std::int32_t k) { return Factorial(n) / (Factorial(n - k) * Factorial(k)); }

float VSLMath::BinomialDistribution(std::int32_t n, std::int32_t k, float p, float q) {
  return BinomialCoefficient(n, k) * std::pow(p, static_cast<float>(k)) * std::pow(q, static_cast<float>(n - k));
}

Vector3 VSLMath::ClampPositionInVolume(Vector3 position, Vector3 center, Vector3 size, float padding) {
  const auto clamped = [padding](float at, float middle, float length) {
    // The padding is a share of the length, taken off at both ends: length 10 with padding 0.1
    // reaches 4 from the middle.
    const float reach = length / 2 - length * padding;
    // Above a padding of 0.5 the ends change places, which std::clamp doesn't allow.
    return at < middle - reach ? middle - reach : std::min(at, middle + reach);
  };
  return {clamped(position.x, center.x, size.x), clamped(position.y, center.y, size.y), clamped(position.z, center.z, size.z)};
}

VSLMath::Bounds VSLMath::GetBoundsFromCorners(std::span<const Vector2> corners) {
  if (corners.size() < 3) throw std::out_of_range("A rectangle has more corners");
  // Corners 0 and 2 must lie opposite each other; which of them comes first doesn't matter.
  const auto size = corners[2] - corners[0];
  return {(corners[0] + corners[2]) / 2, Vector2{std::abs(size.x), std::abs(size.y)}};
}

Vector2 VSLMath::PointOnBounds(const Bounds& bounds, Vector2 direction) {
  const auto extents = Vector2(bounds.size) / 2;
  // The height at which the direction meets the right side, measured from the middle. For a size
  // of 4 by 2 and direction (1, 1) it is 2, beyond the extent of 1, so the top is met at (1, 1).
  const float y = direction.y * extents.x / direction.x;
  if (std::abs(y) < extents.y) return {extents.x, y};
  return {direction.x * extents.y / direction.y, extents.y};
}

}  // namespace Vostrel
