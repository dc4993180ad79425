/*
 * Answers questions about the current season from two members: _event knows whether the season is
 * running and how long it has left, while _model holds the tokens, milestones, prizes and the
 * pass. HasPass and GetIndicatorCount ask IsEnabled first, but the milestone and balance getters
 * go straight to the model, so a caller that cares whether the season runs must check IsEnabled
 * itself. Prizes that arrive with the login wait in _leftOver until they are shown, and a logout
 * drops them.
 */
#pragma once

#include "App/Events/LiveEvent.h"
#include "App/Purchases/PurchaseResponseManager.h"
#include "Core/Items/IVSLItemsService.h"
#include "Core/Services/VSLBaseService.h"
#include "Features/Missions/IVSLDailyMissionsService.h"
#include "Features/Missions/IVSLSeasonPassService.h"
#include "Features/SeasonPass/VSLSeasonPassModel.h"

namespace Vostrel {

class VSLSeasonPassService : public VSLBaseService, public IVSLSeasonPassService {
 public:
  static constexpr auto FEATURE_NAME = "SeasonPass";
  static constexpr auto FEATURE_TOGGLE_TYPE = "season_pass";
  static void Describe(Description<VSLSeasonPassService>& d);

  // Both conditions are needed: an event that is ready but has 0 seconds left counts as disabled.
  bool IsEnabled() const override { return _event.IsReady() && _event.SecondsLeft() > 0; }
  // This can differ from Model().HasPass(), which doesn't look at the time: once the season is
  // over this one is false whatever the model says.
  bool HasPass() const override { return IsEnabled() && _model.HasPass(); }
  bool IsLastDay() const override;
  std::int64_t SecondsLeft() const override { return _event.SecondsLeft(); }
  // The bool turns into a number, so the indicator shows 1 for waiting prizes however many there
  // are, and 0 otherwise.
  std::int32_t GetIndicatorCount() const override { return IsEnabled() && _model.HasPrizesToCollect(); }
  const VSLSeasonPassModel& Model() const override { return _model; }

  std::int32_t GetMilestoneCount() const override { return _model.MilestonesAmount(); }
  std::int32_t GetCurrentMilestoneIndex() const override { return _model.CurrentMilestone(); }
  std::int64_t GetSeasonTokenBalance() const override { return _model.TokenBalance(); }
  std::int64_t GetMilestoneRequiredTokens(std::int32_t milestone) const override;
  std::optional<VSLItemBaseData> GetMilestonePrize(std::int32_t milestone) const override;

  Task<Ref<IVSLSeasonPassTab>> GenerateSeasonPassTabComponent(Ref<Node> parent) override;
  void ShowCollectPopup(bool autoShow, Callback<> opened, Callback<> closed) override;
  void ShowPassPurchasePopup(VSLPurchaseTrigger trigger) override;

  Task<bool> CollectPrizes() override;
  Task<bool> StartPassPurchase(VSLPurchaseTrigger trigger) override;

  // ---- Called by the login and the lobby
  void OnLogin(const VSLSeasonPassLoginData& login) {
    // Appends instead of assigning, so prizes from an earlier login that are still waiting aren't
    // lost.
    _leftOver.insert(_leftOver.end(), login.balance_changes.begin(), login.balance_changes.end());
  }
  void OnLobbyStarts();

 protected:
  void Start() override;

 private:
  Task<bool> Fetch();
  void OnContent();
  void OnTimeOver();
  void OnEnded();
  void OnLoggedIn();
  // The waiting prizes belong to the player who logs out, so the next login must start with an
  // empty list.
  void OnLoggedOut() { _leftOver.clear(); }
  void TellMissionsOfPass();
  void OnMissionCollected(const VSLDailyMissionsMissionCollectResponse& response);
  void OnPurchaseEnded(const VSLAfterPurchaseData& data, const PurchaseOutcome& outcome);
  void OnPassPurchased();
  void ShowLeftOver(const LiveEventLooks& season);
  void Show(std::shared_ptr<VSLBasePopupData> popup, const LiveEventLooks& season, const std::string& id, bool isByItself,
            bool isOverOthers = true);

  Ref<IVSLPopupService> _popupService;
  Ref<IVSLItemsService> _itemsService;
  Ref<IVSLEventsService> _eventsService;
  Ref<IVSLDailyMissionsService> _dailyMissionsService;
  LiveEvent _event{{.name = FEATURE_NAME, .popupId = "CollectScreen", .category = VSLPopupPriorityCategory::DailyMissions, .renews = true}};
  VSLSeasonPassModel _model;
  std::vector<VSLItemBaseData> _leftOver;  // the last season's prizes, paid but not yet shown
  bool _isCollecting = false, _isPurchasing = false;
};

}  // namespace Vostrel
