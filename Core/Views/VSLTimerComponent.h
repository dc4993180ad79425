#pragma once

#include <optional>

#include "Core/Base/VSLBaseMono.h"
#include "Engine/Data/DateTime.h"

namespace Engine {
class CustomFormatter;
}

namespace Vostrel {

class VSLTextComponent;

struct VSLTimerColorData {
  std::int64_t TimeLeft = 0;  // the colour applies from so many seconds left
  Engine::Color Color;
};

struct VSLTimerComponentData {
  DateTime TimeToEndUtc;  // by the server's clock
  Callback<> TimerEndedAction;
  std::optional<VSLTimerColorData> ColorData;
  std::optional<std::string> TimerEndedText;
};

// Shows how much time is left until a moment.
class VSLTimerComponent : public VSLBaseMonoOf<std::optional<VSLTimerComponentData>> {
 public:
  using VSLBaseMonoOf::Init;
  void Init(std::optional<VSLTimerComponentData> data) override;
  void Init(DateTime timeToEndUtc) { Init(VSLTimerComponentData{timeToEndUtc}); }
  void CountDown(TimeSpan time, Callback<> over = {});  // from now on
  void StopTimer();
  TimeSpan TimeRemaining() const { return _timeRemaining; }

  void OnEnabled() override { TryToStartTimerLoop(); }
  void OnDisabled() override { StopTimer(); }
  void OnApplicationPause(bool paused) override;
  static void Describe(Description<VSLTimerComponent>& d);

 protected:
  // How the time is written.
  virtual const CustomFormatter& TimeFormatProvider() const;

 private:
  bool IsOver() const { return _timeRemaining <= TimeSpan(); }
  VSLTextComponent& Label() const;
  void CalculateRemainingTime();
  void TryToStartTimerLoop();
  Routine UpdateLoop();
  void ShowTime();

  Ref<VSLTextComponent> textComponent;  // none: the node's own
  TimeSpan _timeRemaining;
  RoutineHandle _loop;
};

}  // namespace Vostrel
