/*
 * Declares the tab that owns the mission cards of a day and stands between the missions' service
 * and the single card. Other code can ask for a card by its mission's index and type, while the
 * private handlers react to the service's messages.
 */
#pragma once

#include "Core/Views/VSLTimerView.h"
#include "Core/Views/VSLTooltipComponentsHandler.h"
#include "Features/Missions/IVSLDailyMissionsService.h"
#include "Features/Missions/IVSLSeasonPassService.h"
#include "Features/Missions/VSLDailyMissionsMissionPanelComponent.h"

namespace Vostrel {

ENUMERATION(VSLDailyMissionsTabTooltipType, LockedTask)
using VSLDailyMissionsTabTooltipComponentsHandler = VSLTooltipComponentsHandler<VSLDailyMissionsTabTooltipType, BaseTooltipData>;

// A card for each mission of the day, the regular ones and those of the season pass.
class VSLDailyMissionsMissionsTabComponent : public VSLBaseMono {
 public:
  // Call it before anything else: it subscribes and makes the first cards.
  void Init() override;
  // None when there is no such mission.
  VSLDailyMissionsMissionPanelComponent* Mission(std::int32_t index, VSLMissionType type) const;
  void ClearAllTooltips() { _tooltipComponentsHandler.Clear(); }
  static void Describe(Description<VSLDailyMissionsMissionsTabComponent>& d);

 private:
  using Cards = std::vector<Ref<VSLDailyMissionsMissionPanelComponent>>;

  void ShowAll();
  void ShowPremium();
  void UnlockPremiumMissions();
  void OnSlotAnswered(std::int32_t index, VSLMissionType type, bool isNew);
  // Needs a model, which ShowAll checks for.
  void ShowRow(Cards& cards, VSLMissionType type, Node& parent);
  void ShowTime(std::int64_t secondsLeft);
  void OnProgress(const VSLDailyMissionsMissionProgressUpdate& update);
  void ShowTooltip(VSLGenericTooltipComponent& tooltip);

  Ref<IVSLDailyMissionsService> _dailyMissionsService;
  // May be none; locked premium missions are then not offered.
  Ref<IVSLSeasonPassService> _seasonPassService;
  Ref<Node> regularMissions, premiumMissions, premiumTitle;
  Ref<VSLTimerView> timerView;
  // A card's place here is its mission's index in the model's row, and Mission relies on that.
  Cards _regularPanelsViews, _premiumPanelsViews;
  VSLDailyMissionsTabTooltipComponentsHandler _tooltipComponentsHandler;
};

}  // namespace Vostrel
