#pragma once

#include "Core/Data/UDictionary.h"
#include "Engine/Scene/Node.h"
#include "Features/Missions/VSLDailyMissionsData.h"

namespace Vostrel {

// What the feature's content brings.
class VSLDailyMissionsSettings : public Asset {
 public:
  Ref<Node> ToasterTemplate, LobbyIconTemplate, FtueStepsContainerTemplate;
  Ref<Node> MissionPanelViewTemplate;
  UDictionary<std::string, std::int32_t> MissionShowProgressDelayByType;  // seconds
  UDictionary<std::string, Ref<Sprite>> MissionPictures;                  // by the mission's type
  Ref<Sprite> OtherMissionPicture;
  static void Describe(Description<VSLDailyMissionsSettings>& d);
};

// The missions as they stand. Every view reads them here.
class VSLDailyMissionsModel {
 public:
  static constexpr auto FEATURE_NAME = "DailyMissions";
  static constexpr std::int32_t FTUE_BIT = 0, FTUE_DONE = 1 << FTUE_BIT;

  VSLDailyMissionsModel(Ref<VSLDailyMissionsSettings> settings, VSLDailyMissionsResponse response)
      : _settings(std::move(settings)), _response(std::move(response)) {}

  // ---- News. A place that isn't there is reported, and nothing changes.
  void UpdateResponseData(VSLDailyMissionsResponse response) { _response = std::move(response); }
  bool UpdateMissionData(std::int32_t index, VSLMissionType type, const VSLDailyMissionMissionData& mission);
  void UpdateHasExtra(VSLMissionType type, std::int32_t amount) { ExtraOf(type) = amount; }
  void SetVIPPurchased() { _response.premium_purchased = true; }

  // ---- The missions
  const std::vector<VSLDailyMissionMissionData>& Missions(VSLMissionType type) const;
  const VSLDailyMissionMissionData* Find(std::int32_t index, VSLMissionType type) const;
  std::int32_t GetIndicatorCount() const;  // those that can be collected
  float NearestProgress() const;           // of the mission that is closest to its end, 1 once it can be collected
  bool IsLocked(VSLMissionType type) const { return type == VSLMissionType::Premium && !_response.premium_purchased; }

  // ---- Extra ones, which fill places without a mission
  const VSLBaseCurrencyData& ExtraMissionPrice(VSLMissionType type) const;
  // Only as many places offer one as the player may still buy.
  bool IsPurchasable(std::int32_t index, VSLMissionType type) const;

  const std::string& TimerFinishedText() const { return _response.metadata.timer_finished_text; }
  float ProgressDelaySeconds(const std::string& missionType) const;
  Ref<Sprite> PictureOf(const std::string& missionType) const;
  const VSLDailyMissionsSettings& Settings() const { return *_settings; }
  static bool ShouldShowFtue();

 private:
  std::vector<VSLDailyMissionMissionData>& Row(VSLMissionType type);
  std::int32_t& ExtraOf(VSLMissionType type);

  Ref<VSLDailyMissionsSettings> _settings;
  VSLDailyMissionsResponse _response;
};

}  // namespace Vostrel
