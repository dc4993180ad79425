/*
 * Lists, message by message, the fields that the missions' server data carries, and formats the
 * table names inside mission texts. Responses that stand on their own add the fields of
 * VSLBaseResponse, while the parts nested in them, such as a mission or the season's progress,
 * list just their own. Where the name on the wire differs from the member's, the field is bound
 * with Wire.
 */
#include "Features/Missions/VSLDailyMissionsData.h"

#include "App/Session/ModelsManager.h"

namespace Vostrel {

const VSLDailyMissionsCustomFormatter& VSLDailyMissionsCustomFormatter::Instance() {
  static const VSLDailyMissionsCustomFormatter formatter;
  return formatter;
}

std::string VSLDailyMissionsCustomFormatter::Format(std::string_view format, const Boxed& argument) const {
  // Other formats go to the base class, so numbers and the like keep working in the same text.
  if (format != FORMAT_STAKES) return VSLCustomFormatter::Format(format, argument);
  // An argument that is no number, or an id without a table, ends in "any table" instead of
  // failing.
  const auto id = ParseNumber<std::int32_t>(argument.ToString());
  const auto* table = id ? Models().GetTableDataById(*id) : nullptr;
  return table ? table->tablename : "any table";
}

void VSLDailyMissionText::Describe(Description<VSLDailyMissionText>& d) { d.Base<VSLTextFormatData>(); }

void VSLDailyMissionMissionData::Describe(Description<VSLDailyMissionMissionData>& d) {
  using T = VSLDailyMissionMissionData;
  // isRead is left out on purpose: it is local state and starts as false in a mission that has
  // just been read.
  d.Fields<&T::type, &T::cap, &T::progress, &T::finished, &T::title, &T::subtitle>();
  d.Wire<&T::rewards>("mission_rewards");
}

FIELDS_OF(LiveEventLooks, VSLDailyMissionsMetaData, &T::enabled, &T::timer_finished_text)

FIELDS(VSLDailyMissionExtraMissionsPricing, &T::regular, &T::premium)

FIELDS_OF(VSLBaseResponse, VSLDailyMissionsResponse, &T::metadata, &T::day_end_ts, &T::premium_purchased, &T::regular_missions,
          &T::premium_missions, &T::extra_mission_price, &T::has_extra_regular, &T::has_extra_premium)

FIELDS(VSLCollectableSeasonPrizes, &T::free, &T::premium)

void VSLDailyMissionsSeasonProgressUpdate::Describe(Description<VSLDailyMissionsSeasonProgressUpdate>& d) {
  using T = VSLDailyMissionsSeasonProgressUpdate;
  d.Fields<&T::current_milestone, &T::balance>().Wire<&T::total_prizes>("prizes");
}

void VSLDailyMissionsMissionCollectResponse::Describe(Description<VSLDailyMissionsMissionCollectResponse>& d) {
  using T = VSLDailyMissionsMissionCollectResponse;
  d.Base<VSLBaseResponse>()
      .Fields<&T::index, &T::type, &T::new_mission, &T::has_extra, &T::season_pass_progress, &T::number_of_completed_milestones>();
  d.Wire<&T::rewards>("mission_rewards");
}

FIELDS_OF(VSLBaseResponse, VSLDailyMissionsPurchaseMissionResponse, &T::index, &T::type, &T::new_mission, &T::has_extra)

FIELDS_OF(VSLBaseResponse, VSLDailyMissionsMissionProgressUpdate, &T::mission, &T::type, &T::index, &T::old_progress)

}  // namespace Vostrel
