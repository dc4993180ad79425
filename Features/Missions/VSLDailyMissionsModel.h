#pragma once

#include "Core/Data/UDictionary.h"
#include "Engine/Scene/Node.h"
#include "Features/Missions/VSLDailyMissionsData.h"

namespace Vostrel {

// Templates and pictures from the missions' bundle.
class VSLDailyMissionsSettings : public Asset {
 public:
  Ref<Node> ToasterTemplate, LobbyIconTemplate, FtueStepsContainerTemplate;
  Ref<Node> MissionPanelViewTemplate;
  UDictionary<std::string, std::int32_t> MissionShowProgressDelayByType;  // seconds
  UDictionary<std::string, Ref<Sprite>> MissionPictures;                  // by the mission's type
  Ref<Sprite> OtherMissionPicture;
  static void Describe(Description<VSLDailyMissionsSettings>& d);
};

// The day's missions, which every view reads here.
class VSLDailyMissionsModel {
 public:
  static constexpr auto FEATURE_NAME = "DailyMissions";
  static constexpr std::int32_t FTUE_BIT = 1;  // set once the tutorial has been seen

  VSLDailyMissionsModel(Ref<VSLDailyMissionsSettings> settings, VSLDailyMissionsResponse response)
      : _settings(std::move(settings)), _response(std::move(response)) {}

  // ---- Changes. A slot that doesn't exist is reported, and nothing changes.
  void UpdateResponseData(VSLDailyMissionsResponse response) { _response = std::move(response); }
  bool UpdateMissionData(std::int32_t index, VSLMissionType type, const VSLDailyMissionMissionData& mission);
  void UpdateHasExtra(VSLMissionType type, std::int32_t amount) { ExtraOf(type) = amount; }
  void SetRead();
  void SetVIPPurchased(bool isPurchased = true) { _response.premium_purchased = isPurchased; }

  // ---- The missions
  const std::vector<VSLDailyMissionMissionData>& Missions(VSLMissionType type) const;
  const VSLDailyMissionMissionData* Find(std::int32_t index, VSLMissionType type) const;
  std::int32_t GetIndicatorCount() const;  // missions that can be collected
  float NearestProgress() const;           // of the mission that is closest to its end, 1 once it can be collected
  bool IsLocked(VSLMissionType type) const { return type == VSLMissionType::Premium && !_response.premium_purchased; }

  // ---- Extra missions, bought for empty slots
  const VSLBaseCurrencyData& ExtraMissionPrice(VSLMissionType type) const;
  // The first empty slots of a row offer an extra mission, as many as the player may still buy.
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
