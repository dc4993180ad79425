#pragma once

#include <cstdint>
#include <limits>

namespace Vostrel {

// Amounts come from outside. What is too much to be counted stays the most, or the least, that can be.
inline std::int64_t Sum(std::int64_t a, std::int64_t b) {
  std::int64_t sum = 0;
  if (!__builtin_add_overflow(a, b, &sum)) return sum;
  return a > 0 ? std::numeric_limits<std::int64_t>::max() : std::numeric_limits<std::int64_t>::min();
}

}  // namespace Vostrel
