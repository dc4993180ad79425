#pragma once

#include "Core/Items/VSLItemBaseData.h"
#include "Core/Motion/VSLFillTweenBase.h"

namespace Vostrel {

// Rewards for reaching so many points.
struct VSLProgressMilestoneData {
  float TargetAmount = 0;
  std::vector<VSLItemBaseData> Items;  // the first one is shown
  static void Describe(Description<VSLProgressMilestoneData>& d);
};

// How points are earned.
struct VSLProgressionConditionData {
  std::int32_t PointsGain = 0;
  std::int64_t WinAmount = 0;
  static void Describe(Description<VSLProgressionConditionData>& d);
};

struct VSLMilestonesProgressBarData {
  std::vector<VSLProgressMilestoneData> ProgressMilestones;                  // the lowest target first
  std::map<std::string, VSLProgressionConditionData> ProgressionConditions;  // "ball_drop", "chips_won"...
  VSLProgressData ProgressData;                                              // from the owner, not from the server
  static void Describe(Description<VSLMilestonesProgressBarData>& d);
};

}  // namespace Vostrel
