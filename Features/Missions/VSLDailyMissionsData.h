#pragma once

#include "App/Events/LiveEvent.h"
#include "Core/Economy/VSLPricingData.h"
#include "Core/Helpers/VSLFormatters.h"
#include "Core/Server/VSLBaseResponse.h"

namespace Vostrel {

ENUMERATION(VSLMissionType, Regular, Premium)  // the row in which a mission stands

// {0:stakes} is the name of the table with that id.
class VSLDailyMissionsCustomFormatter : public VSLCustomFormatter {
 public:
  static constexpr std::string_view FORMAT_STAKES = "stakes";
  std::string Format(std::string_view format, const Boxed& argument) const override;
  static const VSLDailyMissionsCustomFormatter& Instance();
};

struct VSLDailyMissionText : VSLTextFormatData {
  VSLDailyMissionText() : VSLTextFormatData(VSLDailyMissionsCustomFormatter::Instance()) {}
  static void Describe(Description<VSLDailyMissionText>& d);
};

struct VSLDailyMissionMissionData {
  static constexpr std::string_view EMPTY = "EMPTY";  // the type of a slot without a mission

  std::string type;
  std::int64_t cap = 0, progress = 0;
  bool finished = false;  // its rewards can be collected
  bool isRead = false;    // not from the server: the player has seen this progress in the popup
  VSLDailyMissionText title, subtitle;
  std::vector<VSLItemBaseData> rewards;

  bool IsEmpty() const { return type.empty() || type == EMPTY; }
  static void Describe(Description<VSLDailyMissionMissionData>& d);
};

struct VSLDailyMissionsMetaData : LiveEventLooks {
  bool enabled = false;
  std::string timer_finished_text;  // the timer's text until the next day's missions have come
  static void Describe(Description<VSLDailyMissionsMetaData>& d);
};

struct VSLDailyMissionExtraMissionsPricing {
  VSLBaseCurrencyData regular, premium;
  static void Describe(Description<VSLDailyMissionExtraMissionsPricing>& d);
};

// ---- From the server

struct VSLDailyMissionsResponse : VSLBaseResponse {
  VSLDailyMissionsMetaData metadata;
  std::int64_t day_end_ts = 0;  // Unix ms
  bool premium_purchased = false;
  std::vector<VSLDailyMissionMissionData> regular_missions, premium_missions;
  VSLDailyMissionExtraMissionsPricing extra_mission_price;
  std::int32_t has_extra_regular = 0, has_extra_premium = 0;  // extra missions that may still be bought today
  static void Describe(Description<VSLDailyMissionsResponse>& d);
};

// The season's prizes that wait to be collected.
struct VSLCollectableSeasonPrizes {
  std::vector<VSLItemBaseData> free, premium;
  static void Describe(Description<VSLCollectableSeasonPrizes>& d);
};

struct VSLDailyMissionsSeasonProgressUpdate {
  std::int32_t current_milestone = 0;
  std::int64_t balance = 0;  // season tokens
  VSLCollectableSeasonPrizes total_prizes;
  static void Describe(Description<VSLDailyMissionsSeasonProgressUpdate>& d);
};

struct VSLDailyMissionsMissionCollectResponse : VSLBaseResponse {
  std::int32_t index = 0;
  VSLMissionType type = VSLMissionType::Regular;
  VSLDailyMissionMissionData new_mission;
  std::vector<VSLItemBaseData> rewards;
  std::int32_t has_extra = 0;
  std::optional<VSLDailyMissionsSeasonProgressUpdate> season_pass_progress;
  std::int32_t number_of_completed_milestones = 0;
  static void Describe(Description<VSLDailyMissionsMissionCollectResponse>& d);
};

struct VSLDailyMissionsPurchaseMissionResponse : VSLBaseResponse {
  std::int32_t index = 0;
  VSLMissionType type = VSLMissionType::Regular;
  VSLDailyMissionMissionData new_mission;
  std::int32_t has_extra = 0;
  static void Describe(Description<VSLDailyMissionsPurchaseMissionResponse>& d);
};

struct VSLDailyMissionsMissionProgressUpdate : VSLBaseResponse {
  VSLDailyMissionMissionData mission;
  VSLMissionType type = VSLMissionType::Regular;
  std::int32_t index = 0;
  std::int64_t old_progress = 0;
  static void Describe(Description<VSLDailyMissionsMissionProgressUpdate>& d);
};

}  // namespace Vostrel
