/*
 * Lists the fields of the vault's settings and server responses, and works out two things from the
 * held data: what analytics is told about the offer, and whether a gain crosses a milestone.
 */
#include "Features/Vault/VSLVaultData.h"

#include "Core/Helpers/Joined.h"
#include "Core/Helpers/Sum.h"

namespace Vostrel {

namespace {

const Registered<VSLVaultSettings> registered;

}  // namespace

FIELDS_OF(LiveEventLooks, VSLVaultMetaData, &T::text_cta_button_full, &T::text_cta_button_notfull, &T::timer_danger_threshold_seconds,
          &T::count_up_animation_duration, &T::wait_for_iap, &T::send_danger_push, &T::use_progress_bar_percent,
          &T::indicator_percent_threshold, &T::wait_for_iap_timeout, &T::reset_auto_count)
FIELDS_OF(Asset, VSLVaultSettings, &T::AnimationStateNotFull, &T::AnimationStateFull, &T::AnimationStateNotFullToFull,
          &T::AnimationStateBreakNotFull, &T::AnimationStateBreakFull, &T::ExitAnimationLength, &T::BreakAnimationLength, &T::SubTitleFull,
          &T::SubTitleNotFull, &T::ProgressBarFullText, &T::TimerDangerColor, &T::ProgressBarNotFullColor, &T::ProgressBarFullColor,
          &T::ProgressBarTableNotFullColor, &T::ProgressBarTableFullColor, &T::ProgressBarFillSpeed)
FIELDS(VaultResponse::Milestone, &T::rewards, &T::percentage)
FIELDS_OF(VSLBaseResponse, VaultResponse, &T::is_active, &T::amount, &T::cap, &T::is_full, &T::cashier, &T::time_left, &T::meta,
          &T::milestones)
FIELDS_OF(VSLBaseResponse, VaultTableProgressResponse, &T::gain)

AnalyticsManager::Parameters VSLVaultData::Told() const {
  AnalyticsManager::Parameters told{{VSLDataKey::cashier_id, Cashier.id}};
  // Without segments the key is left out altogether, so no empty value is sent. Ids 3 and 7 are
  // told as "3,7".
  if (!Cashier.segments.ids.empty()) told[VSLDataKey::segment_id] = Boxed(Joined(Cashier.segments.ids, ","));
  return told;
}

bool VSLVaultData::HasJustReachedMilestone(std::int64_t gain) const {
  // Has to be asked before the gain is added to Amount. With 90 held and a gain of 20, milestones
  // at 100 and 110 count, while one at 90 was reached before and doesn't count again.
  return std::ranges::any_of(milestones, [&](const auto& milestone) {
    return Amount < milestone.requiredAmount && milestone.requiredAmount <= Sum(Amount, gain);
  });
}

}  // namespace Vostrel
