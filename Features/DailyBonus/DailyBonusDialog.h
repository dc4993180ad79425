#pragma once

#include "Core/Motion/Hurry.h"
#include "Core/Popups/VSLBasePopup.h"
#include "Core/Views/VSLTimerComponent.h"
#include "Features/DailyBonus/MilestoneGridView.h"
#include "Features/DailyBonus/MilestoneProgressBarView.h"
#include "Features/DailyBonus/ShieldGridDisplay.h"

namespace Vostrel {

// The calendar: what became of the streak, what today brings, and a tap that collects it. At other moments a tap
// speeds the animations up.
class DailyBonusDialog : public VSLBasePopup {
 public:
  using VSLBasePopup::Init;
  void Init(std::shared_ptr<VSLBasePopupData> data) override;
  void OnTap();
  void OnBackPressed() override { OnTap(); }
  static void Describe(Description<DailyBonusDialog>& d);

 private:
  Routine Run();
  Routine TellWhatHappened();
  Routine FlyCheckmark();
  Routine FlyShields();
  Routine OpenGift();
  Routine WaitForClaim();
  Routine HideCycle();
  Routine CollectBeforeMidnight();
  void Collect();

  Ref<MilestoneGridView> milestoneGrid;
  Ref<MilestoneProgressBarView> progressBar;
  Ref<ShieldGridDisplay> shieldGrid;
  Ref<VSLTimerComponent> nextRewardCounter;
  Ref<Animator> tapToCollect;
  Ref<Text> footerText;
  Ref<GenericFlyingObjectsController> flightManager;
  Ref<Node> checkmarkPrefab;
  Ref<MovementData> checkmarkFlightSettings;

  std::shared_ptr<const DailyBonusSettings> _settings;
  std::optional<Hurry> _hurry;
  bool _isPrompting = false;
};

}  // namespace Vostrel
