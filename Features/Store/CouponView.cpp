/*
 * Writes the time a cashier has left, and shows the coupon strip in one of two states, to be
 * applied or applied. The countdown asks StoreController for the time in each update and touches
 * the text when the second changes. A click just starts the strip's animation; the callback
 * follows from the animation's end.
 */
#include "Features/Store/CouponView.h"

#include "Core/Helpers/Times.h"
#include "Engine/Data/Format.h"
#include "Features/Store/StoreController.h"

namespace Vostrel {
namespace {

const Registered<StoreCountdown, CouponView> couponViewsRegistered;

constexpr std::int64_t kDay = 86'400;

}  // namespace

FIELDS_OF(Component, StoreCountdown, &T::timeText)

// ---- Time

void StoreCountdown::Show(std::int32_t cashierId, const std::string& format) {
  _cashierId = cashierId;
  _format = format;
  // No clamped time equals -1, so the next update writes even if the second is the same and just
  // the format is new.
  _written = -1;
  GetNode().SetActive(StoreController::GetRemainingTimeForCashier(cashierId) > 0);
  if (GetNode().IsActive()) OnUpdate();
}

void StoreCountdown::OnUpdate() {
  const auto left = std::max<std::int64_t>(0, StoreController::GetRemainingTimeForCashier(_cashierId));
  if (left == std::exchange(_written, left)) return;
  // 86,399 seconds still go to TimerText, 86,400 to the other format.
  const auto time = left < kDay ? VSLGeneralUtils::TimerText(left) : VSLGeneralUtils::GetTimeFormattedText(left);
  // The format may come from the server.
  Guarded([&] { timeText->text = Format(_format, time); });
}

// ---- Coupon

void CouponView::Describe(Description<CouponView>& d) {
  using T = CouponView;
  d.Base<Component>().Fields<&T::apply, &T::applied, &T::_animator>();
  d.Methods<&T::OnClick, &T::OnApplyCouponExitAnimationCompleted>();
}

void CouponView::Show(const std::optional<CouponViewSettings>& coupon) {
  GetNode().SetActive(coupon.has_value());
  if (!coupon) return;
  _onClickCallback = coupon->OnCouponClickCallback;
  // Show may switch its countdown on, so the one that doesn't fit is switched off after both
  // calls.
  apply->Show(coupon->CashierId, coupon->PreApplyText);
  applied->Show(coupon->CashierId, coupon->PostApplyText);
  (coupon->Applied ? apply : applied)->GetNode().SetActive(false);
}

void CouponView::OnClick() { _animator->SetTrigger("Use"); }

// Emptied before it runs: a second animation event does nothing, and a callback set meanwhile
// isn't lost.
void CouponView::OnApplyCouponExitAnimationCompleted() { std::exchange(_onClickCallback, {}).SafeInvoke(); }

}  // namespace Vostrel
