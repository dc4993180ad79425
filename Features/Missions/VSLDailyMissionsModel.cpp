/*
 * Holds the latest missions response and answers the questions of views and service about it.
 * Changes write straight into that response, so a later read sees them at once, and a full update
 * replaces it as a whole. Regular and premium missions share the same code: Row and ExtraOf choose
 * the right member by type. Delays and pictures come from the settings, with a fallback for types
 * that aren't listed there.
 */
#include "Features/Missions/VSLDailyMissionsModel.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Tutorials/VSLFtueStateManager.h"

namespace Vostrel {
namespace {

const Registered<VSLDailyMissionsSettings> registered;

}  // namespace

FIELDS_OF(Asset, VSLDailyMissionsSettings, &T::ToasterTemplate, &T::LobbyIconTemplate, &T::FtueStepsContainerTemplate,
          &T::MissionPanelViewTemplate, &T::MissionShowProgressDelayByType, &T::MissionPictures, &T::OtherMissionPicture)

std::vector<VSLDailyMissionMissionData>& VSLDailyMissionsModel::Row(VSLMissionType type) {
  return type == VSLMissionType::Premium ? _response.premium_missions : _response.regular_missions;
}

const std::vector<VSLDailyMissionMissionData>& VSLDailyMissionsModel::Missions(VSLMissionType type) const {
  // Lets the const and the changing access share one choice of row; the result is const again, so
  // callers can't change it.
  return const_cast<VSLDailyMissionsModel*>(this)->Row(type);
}

std::int32_t& VSLDailyMissionsModel::ExtraOf(VSLMissionType type) {
  return type == VSLMissionType::Premium ? _response.has_extra_premium : _response.has_extra_regular;
}

const VSLDailyMissionMissionData* VSLDailyMissionsModel::Find(std::int32_t index, VSLMissionType type) const {
  const auto& row = Missions(type);
  return index >= 0 && index < std::ssize(row) ? &row[static_cast<std::size_t>(index)] : nullptr;
}

bool VSLDailyMissionsModel::UpdateMissionData(std::int32_t index, VSLMissionType type, const VSLDailyMissionMissionData& mission) {
  // Also the range check for the index used below.
  if (!Find(index, type)) {
    VSLLogger::LogError(Format("There is no {0} mission {1}", EnumName(type), index));
    return false;
  }
  // The whole mission is replaced, isRead included, so one fresh from the server counts as unread
  // again.
  Row(type)[static_cast<std::size_t>(index)] = mission;
  return true;
}

void VSLDailyMissionsModel::SetRead() {
  for (auto* row : {&_response.regular_missions, &_response.premium_missions}) {
    for (auto& mission : *row) mission.isRead = true;
  }
}

std::int32_t VSLDailyMissionsModel::GetIndicatorCount() const {
  const auto count = [](const auto& row) { return std::ranges::count(row, true, &VSLDailyMissionMissionData::finished); };
  return static_cast<std::int32_t>(count(_response.regular_missions) + count(_response.premium_missions));
}

float VSLDailyMissionsModel::NearestProgress() const {
  double nearest = 0;
  for (const auto type : {VSLMissionType::Regular, VSLMissionType::Premium}) {
    for (const auto& mission : Missions(type)) {
      // A cap of 0 is skipped, as it can't be divided by. Progress 30 of 40 gives 0.75, and 12 of
      // 10 gives 1.2, which is cut to 1 below.
      if (mission.cap > 0) nearest = std::max(nearest, static_cast<double>(mission.progress) / static_cast<double>(mission.cap));
    }
  }
  return static_cast<float>(std::min(nearest, 1.0));
}

const VSLBaseCurrencyData& VSLDailyMissionsModel::ExtraMissionPrice(VSLMissionType type) const {
  const auto& price = _response.extra_mission_price;
  return type == VSLMissionType::Premium ? price.premium : price.regular;
}

bool VSLDailyMissionsModel::IsPurchasable(std::int32_t index, VSLMissionType type) const {
  const auto* mission = Find(index, type);
  // Only an existing, empty slot in an unlocked row can sell; this also makes the index valid for
  // the span below.
  if (!mission || !mission->IsEmpty() || IsLocked(type)) return false;
  const auto before = std::span(Missions(type)).first(static_cast<std::size_t>(index));
  // Counts the empty slots before this one. With one extra mission left and a row of full, empty,
  // empty, index 1 has 0 before it and sells, while index 2 has 1 and doesn't.
  return std::ranges::count_if(before, &VSLDailyMissionMissionData::IsEmpty) < const_cast<VSLDailyMissionsModel*>(this)->ExtraOf(type);
}

float VSLDailyMissionsModel::ProgressDelaySeconds(const std::string& missionType) const {
  const auto* seconds = _settings->MissionShowProgressDelayByType.TryGetValue(missionType);
  // No delay for a type that the settings don't list.
  return seconds ? static_cast<float>(*seconds) : 0;
}

Ref<Sprite> VSLDailyMissionsModel::PictureOf(const std::string& missionType) const {
  const auto* picture = _settings->MissionPictures.TryGetValue(missionType);
  return picture ? *picture : _settings->OtherMissionPicture;
}

bool VSLDailyMissionsModel::ShouldShowFtue() { return !VSLFtueStateManager::HasFlag(FEATURE_NAME, FTUE_BIT); }

}  // namespace Vostrel
