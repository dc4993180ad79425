#pragma once

#include <optional>

#include "Core/Base/VSLBaseMono.h"
#include "Engine/Data/DateTime.h"
#include "Engine/UI/Image.h"

namespace Vostrel {

class VSLTextComponent;

struct VSLTimerRoundedComponentData {
  int Duration = 0;  // seconds
  Callback<> TimerEndedAction;
  bool AdjustOffsetOnPuase = false;  // time goes on while the program is paused
};

// Counts seconds down to 0 on a label, while a ring or bar empties.
class VSLTimerRoundedComponent : public VSLBaseMonoOf<std::optional<VSLTimerRoundedComponentData>> {
 public:
  using VSLBaseMonoOf::Init;
  void Init(std::optional<VSLTimerRoundedComponentData> data) override;
  void SetRemainingTime();
  int TimeRemaining() const { return _timeRemaining; }

  void OnEnabled() override { TryToStartTimerLoop(); }
  void OnDisabled() override { StopAllRoutines(); }
  void OnApplicationPause(bool paused) override;
  static void Describe(Description<VSLTimerRoundedComponent>& d);

 private:
  void TryToStartTimerLoop();
  Routine UpdateLoop();
  void ShowTime();

  Ref<VSLTextComponent> textComponent;  // none: the node's own
  Ref<Image> image;
  int _timeRemaining = 0;
  RoutineHandle _loop;
  DateTime _pauseStartDateTime;
};

}  // namespace Vostrel
