/*
 * Tells the serialization which members of the season's structs to read, with Wire giving the sent
 * name where it differs from the member's.
 */
#include "Features/SeasonPass/VSLSeasonPassData.h"

namespace Vostrel {

FIELDS_OF(LiveEventLooks, VSLSeasonPassMetaData, &T::enabled, &T::purchase_text_prefix, &T::mystery_box_tooltip_text_format)

void VSLSeasonPassMilestoneData::Describe(Description<VSLSeasonPassMilestoneData>& d) {
  using T = VSLSeasonPassMilestoneData;
  // The free prizes are sent simply as the milestone's rewards; only the premium ones are marked
  // in their name.
  d.Wire<&T::free_rewards>("milestone_rewards").Wire<&T::premium_rewards>("milestone_premium_rewards");
  d.Fields<&T::tokens_required, &T::mystery>();
}

void VSLSeasonPassResponse::Describe(Description<VSLSeasonPassResponse>& d) {
  using T = VSLSeasonPassResponse;
  // One sum for the whole season, not split by milestone.
  d.Base<VSLBaseResponse>().Wire<&T::total_prizes>("prizes");
  d.Fields<&T::metadata, &T::milestones, &T::current_milestone, &T::last_collected_milestone, &T::premium_purchased, &T::cashier,
           &T::tokens_balance, &T::event_end_ts>();
}

void VSLSeasonPassLoginData::Describe(Description<VSLSeasonPassLoginData>& d) {
  d.Wire<&VSLSeasonPassLoginData::balance_changes>("balance_change");
}

}  // namespace Vostrel
