#pragma once

#include "Core/Items/VSLItemBaseData.h"
#include "Core/Server/VSLBaseResponse.h"
#include "Engine/Base/Json.h"

// The calendar as the server tells it.
namespace Vostrel {

// How much of the coming days the cards show.
ENUMERATION(FutureCardsVisiblity, HIDDEN, ONLY_NEXT_DAY, SHOW_ALL)

// What this login made of the player's streak. Tiers and their days count from 1; before the first day it is 0.
struct DailyBonusStatus {
  bool status_changed = false;  // a day's reward is waiting
  std::int32_t start_tier = 0, start_day = 0, updated_tier = 0, updated_day = 0;
  std::int32_t start_shields = 0, shields_used = 0, max_shields = 0;
  std::vector<VSLItemBaseData> rewards_v2, tier_rewards_v2;  // today's rewards; the gift, if today completes a tier
  static void Describe(Description<DailyBonusStatus>& d);
};

struct DailyBonusRewardsArray {
  std::vector<VSLItemBaseData> rewards_v2;
  static void Describe(Description<DailyBonusRewardsArray>& d);
};

struct DailyBonusDaysArray {
  std::vector<DailyBonusRewardsArray> days;
  static void Describe(Description<DailyBonusDaysArray>& d);
};

// What is the same for all players, and stays on the device until it changes.
struct DailyBonusMetadata {
  std::string footer_text;
  std::int32_t bundle_version = 1;
  float gift_tooltip_autoclose = 0;                                    // seconds; 0: as the template says
  std::vector<DailyBonusDaysArray> rewards_config;                     // by tier
  std::vector<DailyBonusRewardsArray> tier_rewards_config;             // the gift of each tier
  std::vector<std::int32_t> first_week_bar_values, weekly_bar_values;  // how much each day adds to the bar
  std::int32_t weekly_bar_sum = 0;
  static void Describe(Description<DailyBonusMetadata>& d);
};

struct DailyBonusResponse : VSLBaseResponse {
  bool enabled = false;
  std::int32_t seconds_to_next_reward = 0;
  std::optional<DailyBonusStatus> status;
  std::string hash;  // version of the metadata; empty when the device has it already
  Json metadata;
  FutureCardsVisiblity display_cards_policy = FutureCardsVisiblity::HIDDEN;
  static void Describe(Description<DailyBonusResponse>& d);
};

struct DailyBonusClaimUpdateResponse : VSLBaseResponse {
  bool status_changed = false;  // off: there was nothing to claim
  float updated_level = 0;      // the player's level after the claim; 0: unchanged
  static void Describe(Description<DailyBonusClaimUpdateResponse>& d);
};

}  // namespace Vostrel
