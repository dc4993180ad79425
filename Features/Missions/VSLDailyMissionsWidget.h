#pragma once

#include "App/Events/EventIcon.h"
#include "Core/Base/VSLBaseMono.h"
#include "Core/Views/VSLBaseTooltip.h"
#include "Core/Views/VSLTimerView.h"
#include "Features/Missions/IVSLDailyMissionsService.h"
#include "Features/Missions/IVSLSeasonPassService.h"

namespace Vostrel {

// The missions' button in the lobby's bottom bar or at the table: how long the day lasts, and how much there is to
// collect. Its locked form only tells the level that opens the missions.
class VSLDailyMissionsWidget : public VSLBaseMono {
 public:
  void Init() override;
  static void Describe(Description<VSLDailyMissionsWidget>& d);

 private:
  void OnClicked();
  void FollowMissions();
  void ShowTime(std::int64_t secondsLeft);
  void ShowIndicator();

  Ref<IVSLDailyMissionsService> _dailyMissionsService;
  Ref<IVSLSeasonPassService> _seasonPassService;
  Ref<VSLTimerView> _timerView;
  Ref<Node> _indicatorContainer;
  Ref<Text> _indicatorLabel;
  Ref<EventIcon> _eventIcon;              // the table's form: a ring and a dot
  Ref<VSLBaseTooltip> _tooltipComponent;  // the locked form
};

// A sign with up to three faces, which turn over one after another: the time, that there is something to collect, and
// that the season ends today.
class VSLDailyMissionsIndicatorHolder : public VSLBaseMono {
 public:
  void OnEnabled() override { StartRoutine(Turn()); }
  static void Describe(Description<VSLDailyMissionsIndicatorHolder>& d);

 private:
  Routine Turn();
  std::vector<Ref<Node>> Faces() const;

  Ref<IVSLDailyMissionsService> _dailyMissionsService;
  Ref<IVSLSeasonPassService> _seasonPassService;
  Ref<Node> timerObject, collectObject, lastDayObject;
  float flipAnimationSpeed = 0.4f, delayBetweenFlips = 3;  // seconds
};

}  // namespace Vostrel
