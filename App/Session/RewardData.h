#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// What the lobby shows of a coupon, and the toaster of a new level.
struct ClaimCouponData {
  std::int64_t coins = 0;
  std::int32_t spins = 0;
};
struct LevelUpData {
  std::int32_t level = 0, spins = 0;
  std::int64_t coins = 0;
};

}  // namespace Vostrel
