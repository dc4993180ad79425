/*
 * Holds the state of the pachinko event and offers it to the views through IVSLPachinkoService.
 * The getters read what the last fetch or drop left behind, while the private coroutines change
 * it. Three values change for the views at their own pace: the balls as a drop starts, the rewards
 * and the progress bar once it has landed.
 */
#pragma once

#include "App/Events/LiveEvent.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Services/IVSLDynamicActionsService.h"
#include "Core/Services/VSLBaseService.h"
#include "Features/Pachinko/IVSLPachinkoService.h"
#include "Features/Pachinko/VSLPachinkoRunLogic.h"

namespace Vostrel {

class VSLPachinkoService : public VSLBaseService, public IVSLPachinkoService {
 public:
  static constexpr auto FEATURE_NAME = "pachinko";
  static void Describe(Description<VSLPachinkoService>& d);

  // Both are needed: the event says that the board may open, the run logic that a ball can be
  // dropped. The latter goes when the event ends.
  bool IsReady() const override { return _event.IsReady() && _runLogic; }

  bool IsBallRunning() const override { return _isBallRunning; }
  void TryRunPachinko(std::int32_t buttonIndex, std::int32_t multiplier, Play play) override;
  void CheckOutOfBallsScenario() override;
  const VSLPachinkoFeatureResponseBody& GetFeatureData() const override { return _featureData; }
  VSLReactiveObject<VSLMilestonesProgressBarData> GetPachinkoRewardProgressBar() const override { return _promoBar; }
  VSLGeneralPanelInfoData GetPachinkoHowToGetBallsData() const override;
  std::vector<std::int32_t> GetPachinkoDenominations() const override;
  VSLReactiveObject<std::int64_t> GetPachinkoBallsAmount() const override { return _balls; }
  bool IsShowFtue() const override;

  void ResetPachinkoSession() override;
  std::shared_ptr<VSLItemsDataAggregated> GetPachinkoSessionRewardsAggregating() const override { return _rewards; }
  // A lost drop counts although its prize is unknown here, so that the claim is sent all the same.
  bool IsAnythingToCollect() const override { return _hasLostDrop || !_rewards->Rewards.empty(); }
  Task<> SendCollectedRewardsUpdate() override;

  void OpenPachinkoScreen(std::string pageID) override;

 protected:
  void Start() override;

 private:
  // Requires a state to have been fetched. Fetch accepts none without a config, so once there it
  // stays.
  const VSLPachinkoConfigData& Config() const { return *_featureData.ConfigData; }
  Task<bool> Fetch();
  Task<bool> LoadRuns();
  Task<> Drop(VSLPachinkoRunRequestBody drop, Play play);
  Task<> PlayFall(VSLPachinkoRunLogic::Fall fall, Task<bool> isGranted, Play play);
  void OnServerResponse(const VSLPachinkoRunResponseBody& reply);
  void ShowOwnedBalls();
  void OnCurrencyChanged(const VSLOnCurrencyChangeEvent& event);
  void OnPopupOpened(const VSLOnPopupOpenedEvent& event) { StepAside(event.PopupID, "Hide"); }
  void OnPopupClosed(const VSLOnPopupClosedEvent& event) { StepAside(event.PopupID, "Show"); }
  void StepAside(const std::string& popupId, const char* clip) const;

  Ref<IVSLHttpService> _httpService;
  Ref<IVSLEventsService> _eventsService;
  Ref<IVSLPopupService> _popupService;
  Ref<IVSLAssetFactoryService> _factoryService;
  Ref<IVSLDynamicActionsService> _dynamicActionsService;
  LiveEvent _event{{.name = FEATURE_NAME, .popupId = "pachinko_screen", .category = VSLPopupPriorityCategory::Pachinko}};

  // Replaced as a whole by Fetch. A drop changes only the balance and the bumpers in it.
  VSLPachinkoFeatureResponseBody _featureData;
  // Null until the manifest has loaded and again after the event has ended.
  std::unique_ptr<VSLPachinkoRunLogic> _runLogic;
  VSLReactiveObject<std::int64_t> _balls{0};  // as shown: less the balls of a drop that is still under way
  VSLReactiveObject<VSLMilestonesProgressBarData> _promoBar;
  std::shared_ptr<VSLItemsDataAggregated> _rewards;
  // Set by TryRunPachinko, and cleared by Drop or by the end of the event.
  bool _isBallRunning = false;
  bool _hasLostDrop = false;  // the server may hold a prize that the client never heard of
};

}  // namespace Vostrel
