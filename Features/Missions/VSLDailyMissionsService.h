/*
 * Declares the service that owns the missions model and its live event. Most queries read _model,
 * which is null before the content arrives and after the event ends, so they answer false or null
 * then. The flags and _waitingSlots describe requests under way; the coroutines set them and the
 * views read them through the overrides.
 */
#pragma once

#include <set>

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
  static constexpr const char *FEATURE_TOGGLE_TYPE = "daily_missions", *SEASON_TOGGLE_TYPE = "season_pass";
  static constexpr auto DAILY_MISSIONS_POPUP_ID = "DailyMissionsView";
  static void Describe(Description<VSLDailyMissionsService>& d);

  // Takes both: a model alone does not do when the event isn't ready.
  bool IsEnabled() const override { return _model && _event.IsReady(); }
  // The service keeps ownership. Don't hold the pointer across an await, as OnEnded destroys the
  // model.
  VSLDailyMissionsModel* Model() const override { return _model.get(); }
  bool HasMissionToCollect() const override { return _model && _model->GetIndicatorCount() > 0; }
  std::int64_t SecondsLeft() const override { return _event.SecondsLeft(); }

  void OpenDailyMissions(VSLDailyMissionsPopupOpenState openState) override;
  Task<> CollectRequest(std::int32_t index, VSLMissionType type, Vector3 from) override;
  Task<> TryPurchaseMission(std::int32_t index, VSLMissionType type, Callback<> onSendRequest) override;
  bool PurchaseInProgress() const override { return _isPurchasing; }
  // True for a collect in any slot, whereas IsWaitingFor asks about one.
  bool IsUpdateSeasonViewOnCollectInProcess() const override { return _isCollecting; }
  bool IsWaitingFor(std::int32_t index, VSLMissionType type) const override { return _waitingSlots.contains({index, type}); }
  void FollowPass(bool hasPass) override;

  // ---- Called by pushes and by the lobby
  void OnDailyMissionsProgress(const VSLDailyMissionsMissionProgressUpdate& update);
  void OnLobbyStarts();  // the bottom bar exists from now on

 protected:
  void Start() override;

 private:
  Task<bool> Fetch();
  void OnContent();
  void OnEnded();
  void OnScreenChanged(const VSLOnScreenChangedEvent& event);
  void OnFeatureToggled(const VSLOnFeatureToggledEvent& event);
  bool IsSeasonOff() const;
  void ShowLobbyWidget();
  // Defined in the .cpp, so it can be instantiated only there.
  template <class Reply>
  Task<std::optional<Reply>> AskForSlot(std::string event, std::int32_t index, VSLMissionType type);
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
  // The last accepted answer, from which OnContent builds the model.
  VSLDailyMissionsResponse _response;
  std::unique_ptr<VSLDailyMissionsModel> _model;
  // The template is remembered beside its copy to tell whether the lobby needs a different button.
  Ref<Node> _lobbyWidget, _lobbyWidgetTemplate;
  // Slots with a collect or purchase not yet answered, including collects that still wait for
  // their turn.
  std::set<std::pair<std::int32_t, VSLMissionType>> _waitingSlots;
  // _isCollecting and _isPurchasing are separate, so a purchase doesn't wait for a collect to end.
  bool _isLobbyOpen = false, _isCollecting = false, _isPurchasing = false;
};

}  // namespace Vostrel
