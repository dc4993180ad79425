#pragma once

#include "App/Events/EventIcon.h"
#include "Core/Base/VSLBaseMono.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Views/Tooltip.h"
#include "Core/Views/VSLNumberLabels.h"
#include "Features/Elevator/IVSLElevatroService.h"

namespace Vostrel {

// The elevator in the lobby, with the tokens that the player has.
class VSLElevatorIconComponent : public VSLBaseMono {
 public:
  static void Describe(Description<VSLElevatorIconComponent>& d);
  void Init() override;

 private:
  void OnCurrencyChange(const VSLOnCurrencyChangeEvent& event);
  void UpdateCounter();
  void OnIconClicked() { _elevatorService->OnIconClick(); }

  Ref<IVSLElevatroService> _elevatorService;
  Ref<EventIcon> icon;
  Ref<VSLCounterIndicator> _counterIndicator;
};

// The elevator at the table. Its ring fills with the hands that are played, and gives tokens whenever it is full.
class VSLElevatorTableProgressComponent : public VSLBaseMono {
 public:
  static void Describe(Description<VSLElevatorTableProgressComponent>& d);
  void Init() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Routine StartProgressSequence();
  Routine AnimateProgress(float end);
  void ShowProgress(float progress);
  void OnTooltipButtonPress();
  Task<> ShowTooltip();

  Ref<IVSLElevatroService> _elevatorService;
  Ref<EventIcon> icon;
  Ref<Tooltip> toolTip;
  float _lastProgress = 0;
  std::vector<std::int32_t> _prizes;  // tokens of full rings that are still to be shown
  RoutineHandle _sequence;
};

}  // namespace Vostrel
