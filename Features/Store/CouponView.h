#pragma once

#include "Engine/Animation/Animator.h"
#include "Features/Store/StoreReferences.h"

namespace Vostrel {

// How long a cashier stays; hidden for one that does.
class StoreCountdown : public Component {
 public:
  static void Describe(Description<StoreCountdown>& d);
  // The format is of the time.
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
