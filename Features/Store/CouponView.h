#pragma once

#include "Engine/Animation/Animator.h"
#include "Features/Store/StoreReferences.h"

namespace Vostrel {

// Counts down to a cashier's end; hidden for a cashier that doesn't end.
class StoreCountdown : public Component {
 public:
  static void Describe(Description<StoreCountdown>& d);
  // In `format`, {0} is the time that is left.
  void Show(std::int32_t cashierId, const std::string& format = "{0}");
  void OnUpdate() override;

 private:
  Ref<Text> timeText;
  std::int32_t _cashierId = 0;
  std::string _format;
  std::int64_t _written = -1;  // seconds
};

// The strip by which the player takes a coupon, and which then says how long it holds.
class CouponView : public Component {
 public:
  static void Describe(Description<CouponView>& d);
  void Show(const std::optional<CouponViewSettings>& coupon);
  void OnClick();
  void OnApplyCouponExitAnimationCompleted();

 private:
  Ref<StoreCountdown> apply, applied;
  Ref<Animator> _animator;
  Callback<> _onClickCallback;
};

}  // namespace Vostrel
