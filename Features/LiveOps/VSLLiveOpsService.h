/*
 * Declares the service that holds the mission and its progress and answers the lobby, the popup
 * and the tables about them. The getters read straight from _response and _event, so a returned
 * reference shows other contents after the next server message and should not be relied on across
 * one. Push handlers call the three public update methods, while views go through
 * IVSLLiveOpsService.
 */
#pragma once

#include "App/Analytics/AnalyticsManager.h"
#include "App/Events/LiveEvent.h"
#include "Core/Data/VSLJsonParsers.h"
#include "Core/Items/IVSLItemsService.h"
#include "Core/Services/VSLBaseService.h"
#include "Features/LiveOps/IVSLLiveOpsService.h"

namespace Vostrel {

class VSLLiveOpsService : public VSLBaseService, public IVSLLiveOpsService {
 public:
  static void Describe(Description<VSLLiveOpsService>& d);

  // Both are needed: the event has to be ready, and its time not yet over.
  bool IsLiveOpsActive() const override { return _event.IsReady() && _event.SecondsLeft() > 0; }
  bool IsShowMissionBarInGame() const override { return IsLiveOpsActive() && GetTableMultiplier() > 0; }
  const VSLLiveOpsData& LiveOpsData() const override { return _response.liveOp; }
  const VSLMissionProgressData& LocalPlayerMissionData() const override { return _response.mission; }
  std::int32_t GetTableMultiplier(std::int32_t tableId = 0) const override;

  DateTime EndTimeUtc() const override { return _event.EndTimeUtc(); }
  std::string GetTimeRemainingString() const override;
  // The threshold itself counts: with 3600 it turns true at exactly 3600 seconds left.
  bool HasTimerPassedThreshold() const override { return _event.SecondsLeft() <= LiveOpsData().timer_threshold; }

  Node* CreateComponentInstance(const std::string& assetName, Node* parent) override;
  void OnIconPressed() override;
  void ReportPopupClosedEvent(const std::string& source, const std::string& trigger) override;
  void ReportTableBarVisible(bool isVisible) override;

  // ---- From the server
  void UpdateLiveOpsData(const Json& message);
  void UpdateLocalPlayerMissionData(VSLMissionProgressData progress);
  void OnMissionUpdate(const VSLMissionUpdateResponse& update);

 protected:
  void Start() override;

 private:
  Task<bool> Fetch();
  void Remember(const Json& message) const;
  void Forget();
  void OnEnded();
  void OnBarFilled(const VSLProgressBar& bar) const;
  // Adds the mission's id and the minutes left; these replace entries with the same keys in
  // `more`.
  AnalyticsManager::Parameters Told(AnalyticsManager::Parameters more = {}) const;

  Ref<IVSLEventsService> _eventsService;
  Ref<IVSLItemsService> _itemsService;
  LiveEvent _event{{.name = "live_op", .popupId = "mission_popup_main", .category = VSLPopupPriorityCategory::Missions}};
  VSLLiveOpsResponse _response;
};

}  // namespace Vostrel
