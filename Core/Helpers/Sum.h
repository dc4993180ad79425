#pragma once

#include <cstdint>
#include <limits>

namespace Vostrel {

// Adds without overflow, since amounts come from outside: the result stops at the largest or smallest number.
inline std::int64_t Sum(std::int64_t a, std::int64_t b) {
  std::int64_t sum = 0;
  if (!__builtin_add_overflow(a, b, &sum)) return sum;
  return a > 0 ? std::numeric_limits<std::int64_t>::max() : std::numeric_limits<std::int64_t>::min();
}

}  // namespace Vostrel
