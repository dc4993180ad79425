/*
 * Declares the popup for missions and season pass together with the data that opens it and its
 * tooltip handler. The data's OpenState picks the view to begin with. After that _currentTab,
 * _slide and _seasonPassTab carry the state that the tab, tutorial and service handlers share.
 */
#pragma once

#include "Core/Popups/VSLBasePopup.h"
#include "Core/Views/TabMenu.h"
#include "Features/Missions/SeasonProgressHeader.h"
#include "Features/Missions/VSLDailyMissionsFtueController.h"
#include "Features/Missions/VSLDailyMissionsMissionsTabComponent.h"

namespace Vostrel {

struct VSLDailyMissionsPopupData : VSLBasePopupData {
  // InfoScreen takes effect in Init, while SeasonPassView has to wait until the pass component
  // exists.
  VSLDailyMissionsPopupOpenState OpenState = VSLDailyMissionsPopupOpenState::Default;
};

ENUMERATION(VSLDailyMissionsTooltipType, DailyMissionsProgression)
using VSLDailyMissionsTooltipComponentsHandler = VSLTooltipComponentsHandler<VSLDailyMissionsTooltipType, BaseTooltipData>;

// The missions of the day and, on a second tab beside them, the season pass. Without a season there are only missions.
class VSLDailyMissionsPopup : public VSLBasePopupOf<VSLDailyMissionsPopupData> {
 public:
  using VSLBasePopupOf::Init;
  void Init(std::shared_ptr<VSLBasePopupData> data) override;
  void OnBackPressed() override;
  static void Describe(Description<VSLDailyMissionsPopup>& d);

 protected:
  void OnPopupOpened() override;

 private:
  // ---- Tabs
  void BringSeason();
  void SwitchTab(VSLContentTab tab);
  // The index is cast straight to the enum, so the order of the menu's items must match the values
  // of VSLContentTab.
  void OnTabClicked(std::int32_t tab) { SlideTo(static_cast<VSLContentTab>(tab)); }
  Tween SlideTo(VSLContentTab tab);
  Task<> BringSeasonPassTab();
  void UpdateTabIndicators();

  // ---- Following the services
  void OnCollected(const VSLDailyMissionsMissionCollectResponse& response);
  Routine FollowCollect(std::int64_t tokens, Vector3 from);
  void OnSeasonChanged();
  void OnSeasonTime(std::int64_t secondsLeft);
  void OnPassPurchaseSuccess();

  void OnPurchasePassButtonClicked();
  void OnProgressToolTipButtonClicked();
  void TryShowFtue();
  void ShowFtue();
  Task<> SwitchToPassTabAsync();

  Ref<IVSLDailyMissionsService> _dailyMissionsService;
  // Null when no season service is found in Init.
  Ref<IVSLSeasonPassService> _seasonPassService;
  Ref<SeasonProgressHeader> header;
  Ref<VSLDailyMissionsMissionsTabComponent> missionsTab;
  Ref<TabMenu> tabs;
  Ref<Node> strip, seasonPassPlace, topBarContainer, infoScreen;
  Ref<Node> _dailyMissionsIndicator, _seasonPassIndicator;
  Ref<VSLGenericTooltipComponent> _toolTip;
  float TabSwitchDuration = 0.35f;

  VSLContentTab _currentTab = VSLContentTab::Missions;
  // Null until BringSeasonPassTab has its component, and for good if none is generated.
  Ref<IVSLSeasonPassTab> _seasonPassTab;
  // Set when the tutorial starts and not cleared afterwards; it also stops a late season from
  // changing the layout.
  bool _hasTutorial = false;
  Tween _slide;
  VSLDailyMissionsTooltipComponentsHandler _tooltipComponentsHandler;
};

}  // namespace Vostrel
