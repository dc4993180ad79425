#pragma once

#include "Features/DailyBonus/DailyBonusRecords.h"

namespace Vostrel {

// How the card of a day appears; its animator has a state of each name. Today's card lies face down at first (Current)
// when the coming days are hidden, and otherwise face up (CurrentInstant).
ENUMERATION(DailyBonusMilestoneState, none = -2, Past = -1, Current = 0, FutureInvisible, FutureVisible, CurrentInstant)

// The state of a tier's gift on the bar.
ENUMERATION(MilestoneState, none = -2, PreviouslyClaimed = -1, CurrentlyActive = 0, Locked)

struct DailyBonusMilestoneData {
  DailyBonusMilestoneState state{};
  std::vector<VSLItemBaseData> rewards;
};

struct MilestoneData {
  MilestoneState state{};
  std::vector<VSLItemBaseData> rewards;
};

// The calendar of one login, as it is shown.
class DailyBonusSettings {
 public:
  // Throws when the metadata have no such day as the status names.
  DailyBonusSettings(DailyBonusResponse response, DailyBonusMetadata metadata);

  const DailyBonusStatus& Status() const { return *_response.status; }
  const DailyBonusMetadata& Metadata() const { return _metadata; }
  // The cards of today's tier, by day. Each reward of the last day has a card of its own; without rewards it has an empty one.
  std::vector<DailyBonusMilestoneData> DisplayMilestones() const;
  std::vector<MilestoneData> DisplayTiers() const;
  std::int32_t DaysPerTier() const;
  bool IsLastDay() const { return Status().updated_day == DaysPerTier(); }
  // The player missed more days than he had shields for, and begins anew.
  bool IsStreakLost() const;
  std::int32_t ShieldsUsed() const;

  std::int32_t FetchRemainingSeconds() const;  // until the next day; negative once it has begun
  // From then on a claim would be one for the next day, whose rewards this calendar doesn't know.
  bool IsOver() const { return FetchRemainingSeconds() < 1; }
  // How full the bar over all tiers is on that day, from 0 to 1.
  float FetchLinearMilestoneFill(std::int32_t tier, std::int32_t day) const;

 private:
  DailyBonusMilestoneState StateOf(std::int32_t day) const;

  DailyBonusResponse _response;
  DailyBonusMetadata _metadata;
  double _since;  // real time of the login
};

}  // namespace Vostrel
