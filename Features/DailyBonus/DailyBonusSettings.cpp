/*
 * Turns the response and metadata of one login into what the calendar shows: cards, gifts, bar
 * fill, shields and remaining time. The constructor checks the tier and day once, and the other
 * methods then index the metadata by them without a check. Only the clock moves afterwards, so the
 * remaining seconds are worked out anew on each call.
 */
#include "Features/DailyBonus/DailyBonusSettings.h"

#include <numeric>

#include "Core/Helpers/Numbers.h"
#include "Engine/Data/Format.h"
#include "Engine/Loop/Clock.h"

namespace Vostrel {

DailyBonusSettings::DailyBonusSettings(DailyBonusResponse response, DailyBonusMetadata metadata)
    : _response(std::move(response)), _metadata(std::move(metadata)), _since(std::floor(Clock::RealTime())) {
  // The response must have a status, as Status() dereferences the optional without a check.
  const auto tier = Status().updated_tier, day = Status().updated_day;
  const auto& tiers = _metadata.rewards_config;
  // The order matters: DaysPerTier() indexes rewards_config by the tier, so it may run only once
  // the tier is known to exist.
  if (tier < 1 || std::cmp_greater(tier, tiers.size()) || day < 1 || day > DaysPerTier())
    throw std::invalid_argument(Format("The calendar has no day {0} of tier {1}", day, tier));
}

std::int32_t DailyBonusSettings::DaysPerTier() const {
  const auto tier = static_cast<std::size_t>(Status().updated_tier) - 1;
  return static_cast<std::int32_t>(_metadata.rewards_config[tier].days.size());
}

// With today on day 3 and ONLY_NEXT_DAY, day 4 is FutureVisible and day 5 FutureInvisible.
DailyBonusMilestoneState DailyBonusSettings::StateOf(std::int32_t day) const {
  using enum DailyBonusMilestoneState;
  const bool isNextShown = _response.display_cards_policy == FutureCardsVisiblity::ONLY_NEXT_DAY;
  const bool areAllShown = _response.display_cards_policy == FutureCardsVisiblity::SHOW_ALL;
  const auto ahead = day - Status().updated_day;
  if (ahead < 0) return Past;
  if (ahead == 0) return isNextShown || areAllShown ? CurrentInstant : Current;
  return areAllShown || (isNextShown && ahead == 1) ? FutureVisible : FutureInvisible;
}

std::vector<DailyBonusMilestoneData> DailyBonusSettings::DisplayMilestones() const {
  std::vector<DailyBonusMilestoneData> cards;
  for (std::int32_t day = 1; day <= DaysPerTier(); ++day) {
    const auto& days = _metadata.rewards_config[static_cast<std::size_t>(Status().updated_tier) - 1].days;
    // Today's rewards come from the status, those of the other days from the metadata.
    const auto& rewards = day == Status().updated_day ? Status().rewards_v2 : days[static_cast<std::size_t>(day) - 1].rewards_v2;
    // A tier of 7 days with 3 rewards on the last gives 6 + 3 = 9 cards.
    if (day < DaysPerTier() || rewards.empty()) cards.push_back({StateOf(day), rewards});
    else
      for (const auto& reward : rewards) cards.push_back({StateOf(day), {reward}});
  }
  return cards;
}

std::vector<MilestoneData> DailyBonusSettings::DisplayTiers() const {
  using enum MilestoneState;
  const auto& gifts = _metadata.tier_rewards_config;
  std::vector<MilestoneData> tiers;
  for (std::size_t i = 0; i < _metadata.rewards_config.size(); ++i) {
    // The index counts from 0 and tiers from 1, hence the + 1. A tier without an entry among the
    // gifts gets an empty list.
    const auto ahead = static_cast<std::int32_t>(i) + 1 - Status().updated_tier;
    tiers.push_back({ahead < 0    ? PreviouslyClaimed
                     : ahead == 0 ? CurrentlyActive
                                  : Locked,
                     i < gifts.size() ? gifts[i].rewards_v2 : std::vector<VSLItemBaseData>()});
  }
  return tiers;
}

bool DailyBonusSettings::IsStreakLost() const {
  const auto& now = Status();
  // Pairs compare the tier first: from tier 1, day 7 to tier 2, day 1 is progress, while from tier
  // 2, day 3 to tier 1, day 1 is a loss. Standing still counts as a loss too.
  return std::pair(now.start_tier, now.start_day) >= std::pair(now.updated_tier, now.updated_day);
}

std::int32_t DailyBonusSettings::ShieldsUsed() const {
  // The inner max keeps the upper bound from falling below 0, which std::clamp doesn't allow. With
  // 5 shields at the start, 3 allowed and 4 used, the result is 3.
  const auto held = std::clamp(Status().start_shields, 0, std::max(0, Status().max_shields));
  return std::clamp(Status().shields_used, 0, held);
}

std::int32_t DailyBonusSettings::FetchRemainingSeconds() const {
  // Both times are rounded down, so whole seconds are subtracted: 100 seconds at login are 90 when
  // the clock has gone from 50.7 to 60.2.
  return std::max(_response.seconds_to_next_reward, 0) - static_cast<std::int32_t>(std::floor(Clock::RealTime()) - _since);
}

float DailyBonusSettings::FetchLinearMilestoneFill(std::int32_t tier, std::int32_t day) const {
  const auto& steps = tier == 1 ? _metadata.first_week_bar_values : _metadata.weekly_bar_values;
  const auto taken = std::clamp<std::ptrdiff_t>(day, 0, std::ssize(steps));
  const auto inTier = std::accumulate(steps.begin(), steps.begin() + taken, 0.f);
  const auto whole = static_cast<float>(_metadata.weekly_bar_sum);
  const auto all = whole * static_cast<float>(_metadata.rewards_config.size());
  // With a weekly sum of 100, 4 tiers and first steps of 10 and 20, day 2 of tier 2 stands at 130
  // of 400, or 0.325. Tier 0 counts as the first, so the time before the first day gives 0.
  return VSLGeneralUtils::PartOf(inTier + whole * static_cast<float>(std::max(tier, 1) - 1), all);
}

}  // namespace Vostrel
