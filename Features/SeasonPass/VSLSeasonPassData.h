#pragma once

#include "Core/Economy/VSLPricingData.h"
#include "Features/Missions/VSLDailyMissionsData.h"

namespace Vostrel {

struct VSLSeasonPassMetaData : LiveEventLooks {
  bool enabled = false;
  std::string purchase_text_prefix;             // before the price
  std::string mystery_box_tooltip_text_format;  // {0}: the last milestone before the box
  static void Describe(Description<VSLSeasonPassMetaData>& d);
};

struct VSLSeasonPassMilestoneData {
  std::vector<VSLItemBaseData> free_rewards, premium_rewards;
  std::int64_t tokens_required = 0;
  bool mystery = false;  // a mystery box, which comes after all other milestones
  static void Describe(Description<VSLSeasonPassMilestoneData>& d);
};

// ---- From the server

struct VSLSeasonPassResponse : VSLBaseResponse {
  VSLCollectableSeasonPrizes total_prizes;  // reached and not collected, the premium ones also without the pass
  VSLSeasonPassMetaData metadata;
  std::vector<VSLSeasonPassMilestoneData> milestones;
  std::int32_t current_milestone = 0;  // how many milestones are reached, mystery boxes included
  std::int32_t last_collected_milestone = 0;
  bool premium_purchased = false;
  VSLCashierData cashier;  // its first offer is the pass
  std::int64_t tokens_balance = 0;
  std::int64_t event_end_ts = 0;  // Unix ms
  static void Describe(Description<VSLSeasonPassResponse>& d);
};

// The uncollected prizes of a season that has ended. The login's balances include them.
struct VSLSeasonPassLoginData {
  std::vector<VSLItemBaseData> balance_changes;
  static void Describe(Description<VSLSeasonPassLoginData>& d);
};

}  // namespace Vostrel
