#pragma once

#include <algorithm>
#include <utility>

namespace Vostrel {

// The pauses between tries of what must work in the end: one second, then twice as long each time, up to fifteen.
//
//   for (GrowingPause pause; !co_await Learn();) co_await RealSeconds(pause.Next());
class GrowingPause {
 public:
  double Next() { return std::exchange(_next, std::min(2 * _next, kLongest)); }

 private:
  static constexpr double kLongest = 15;
  double _next = 1;
};

}  // namespace Vostrel
