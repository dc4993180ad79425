/*
 * Ties the members of the item records to their names in the data exchanged with the server. Each
 * Describe lists one record, and the nested ones, like milestones in a progress bar, rely on the
 * descriptions of their parts. Members can be renamed freely where a name is given; the quoted
 * names can't.
 */
#include "Core/Items/VSLItemsPushData.h"
#include "Core/Items/VSLMilestonesData.h"
#include "Core/Items/VSLPacksDataResponse.h"
#include "Core/Items/VSLRewardCollectPopupData.h"

namespace Vostrel {

// Adds nothing to the base, so a member of this class takes no part until it is listed here.
void VSLRewardCollectPopupData::Describe(Description<VSLRewardCollectPopupData>& d) { d.Base<VSLBasePopupData>(); }

void VSLPackGraphicsData::Describe(Description<VSLPackGraphicsData>& d) {
  d.Wire<&VSLPackGraphicsData::UnpackGraphics>("unpack_graphics");
  d.Wire<&VSLPackGraphicsData::RewardsGraphics>("rewards_graphics");
}

void VSLPackGraphicsResponse::Describe(Description<VSLPackGraphicsResponse>& d) {
  d.Wire<&VSLPackGraphicsResponse::PackId>("pack_id").Wire<&VSLPackGraphicsResponse::Graphics>("graphics");
}

void VSLPacksDataResponse::Describe(Description<VSLPacksDataResponse>& d) {
  d.Base<VSLHttpResponseBody>().Wire<&VSLPacksDataResponse::PacksGraphics>("packs_graphics");
}

void VSLProgressMilestoneData::Describe(Description<VSLProgressMilestoneData>& d) {
  // The key "points" also occurs in the progression conditions, where it fills PointsGain instead.
  d.Wire<&VSLProgressMilestoneData::TargetAmount>("points");
  d.Wire<&VSLProgressMilestoneData::Items>("milestone_rewards");
}

void VSLProgressionConditionData::Describe(Description<VSLProgressionConditionData>& d) {
  d.Wire<&VSLProgressionConditionData::PointsGain>("points").Wire<&VSLProgressionConditionData::WinAmount>("win_amount");
}

void VSLMilestonesProgressBarData::Describe(Description<VSLMilestonesProgressBarData>& d) {
  d.Wire<&VSLMilestonesProgressBarData::ProgressMilestones>("milestones");
  d.Wire<&VSLMilestonesProgressBarData::ProgressionConditions>("progression");
}

void VSLItemsPushData::Describe(Description<VSLItemsPushData>& d) {
  d.Fields<&VSLItemsPushData::source, &VSLItemsPushData::title, &VSLItemsPushData::subtitle>();
  d.Wire<&VSLItemsPushData::items>("rewarded_items");
}

}  // namespace Vostrel
