#pragma once

#include <span>

#include "Core/Base/Vostrel.h"

namespace Vostrel::VSLGeneralUtils {

struct NumberUnit {
  double size;
  std::string_view suffix;
};
// K, M, B or T. Numbers below 1,000 also get K.
const NumberUnit& UnitOf(double number);

// "1.5K", "12M", "999". The decimal is cut, not rounded, and left out once the whole part is longer than
// `cutDecimalAfter` digits.
std::string RoundAndAddSuffix(std::int64_t number, int cutDecimalAfter = 1);
// "1.53 MB"
std::string FormatBytes(std::int64_t bytes);

// The amount as a fraction of the whole, from 0 to 1; 0 when the whole is 0.
inline float PartOf(float amount, float whole) { return whole > 0 ? std::clamp(amount / whole, 0.f, 1.f) : 0; }

// The decimal digits, most significant first; none for 0 and negative numbers.
std::vector<std::int32_t> GetIntArray(std::int32_t number);
// The first of several equally near items; without items it is `to` itself, with index 0.
float GetNearest(std::span<const float> items, float to, std::int32_t& selectedIndex);

}  // namespace Vostrel::VSLGeneralUtils
