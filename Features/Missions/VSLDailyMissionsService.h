#pragma once

#include "App/Events/LiveEvent.h"
#include "Core/Events/VSLScreenEvents.h"
#include "Core/Events/VSLTableEvents.h"
#include "Core/Items/IVSLItemsService.h"
#include "Core/Services/IVSLFeaturesToggleService.h"
#include "Core/Services/VSLBaseService.h"
#include "Features/Missions/IVSLDailyMissionsService.h"
#include "Features/Missions/VSLDailyMissionsModel.h"

namespace Vostrel {

class VSLDailyMissionsService : public VSLBaseService, public IVSLDailyMissionsService {
 public:
  static constexpr const char* FEATURE_TOGGLE_TYPE = "daily_missions";
  static constexpr auto DAILY_MISSIONS_POPUP_ID = "DailyMissionsView";
  static void Describe(Description<VSLDailyMissionsService>& d);

  bool IsEnabled() const override { return _model && _event.IsReady(); }
  VSLDailyMissionsModel* Model() const override { return _model.get(); }
  bool HasMissionToCollect() const override { return _model && _model->GetIndicatorCount() > 0; }

  void OpenDailyMissions(VSLDailyMissionsPopupOpenState openState) override;
  Task<bool> CollectRequest(std::int32_t index, VSLMissionType type, Vector3 from) override;
  Task<bool> TryPurchaseMission(std::int32_t index, VSLMissionType type, Callback<> onSendRequest) override;
  bool PurchaseInProgress() const override { return _isPurchasing; }

  // What the rest of the game tells.
  void OnDailyMissionsProgress(const VSLDailyMissionsMissionProgressUpdate& update);
  void OnLobbyStarts();  // its bottom bar is there

 protected:
  void Start() override;

 private:
  Task<bool> Fetch();
  void OnContent();
  void OnEnded();
  void OnScreenChanged(const VSLOnScreenChangedEvent& event);
  void ShowLobbyWidget();
  void Give(const std::vector<VSLItemBaseData>& rewards, Vector3 from);
  Task<> ShowProgressionToaster(VSLDailyMissionsMissionProgressUpdate update);

  Ref<IVSLEventsService> _eventsService;
  Ref<IVSLPopupService> _popupService;
  Ref<IVSLItemsService> _itemsService;
  Ref<IVSLFeaturesToggleService> _featuresToggleService;
  LiveEvent _event{{.name = VSLDailyMissionsModel::FEATURE_NAME,
                    .popupId = DAILY_MISSIONS_POPUP_ID,
                    .category = VSLPopupPriorityCategory::DailyMissions,
                    .renews = true}};
  VSLDailyMissionsResponse _response;
  std::unique_ptr<VSLDailyMissionsModel> _model;
  Ref<Node> _lobbyWidget;
  bool _isLobbyOpen = false, _isPurchasing = false;
};

}  // namespace Vostrel
