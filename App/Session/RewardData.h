#pragma once

#include "Core/Economy/HeldBack.h"

namespace Vostrel {

// What the lobby shows of a coupon, and the toaster of a new level.
struct ClaimCouponData {
  std::int64_t coins = 0;
  std::int32_t spins = 0;
  HeldBack credited;  // until the coins have been shown
};
struct LevelUpData {
  std::int32_t level = 0, spins = 0;
  std::int64_t coins = 0;
};

}  // namespace Vostrel
