/*
 * Lists, for each record of the calendar, the members that its description covers, so a member
 * added to a struct has to be added to its list here too. The two responses build on the
 * description of VSLBaseResponse.
 */
#include "Features/DailyBonus/DailyBonusRecords.h"

namespace Vostrel {

FIELDS(DailyBonusStatus, &T::status_changed, &T::start_tier, &T::start_day, &T::updated_tier, &T::updated_day, &T::start_shields,
       &T::shields_used, &T::max_shields, &T::rewards_v2, &T::tier_rewards_v2)
FIELDS(DailyBonusRewardsArray, &T::rewards_v2)
FIELDS(DailyBonusDaysArray, &T::days)
FIELDS(DailyBonusMetadata, &T::footer_text, &T::bundle_version, &T::gift_tooltip_autoclose, &T::rewards_config, &T::tier_rewards_config,
       &T::first_week_bar_values, &T::weekly_bar_values, &T::weekly_bar_sum)
FIELDS_OF(VSLBaseResponse, DailyBonusResponse, &T::enabled, &T::seconds_to_next_reward, &T::status, &T::hash, &T::metadata,
          &T::display_cards_policy)
FIELDS_OF(VSLBaseResponse, DailyBonusClaimUpdateResponse, &T::status_changed, &T::updated_level)

}  // namespace Vostrel
