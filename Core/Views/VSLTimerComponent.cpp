/*
 * Counts down to an end time and writes what is left to a label. Init and the return from a pause
 * work out the remaining time afresh, then call TryToStartTimerLoop, which starts a routine only
 * if none is running; one that runs goes on with the new values. UpdateLoop takes off a second for
 * each tick and asks the clock again before it accepts the end. Then it runs the action, which may
 * call Init for another round.
 */
#include "Core/Views/VSLTimerComponent.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/OwnParts.h"
#include "Core/Helpers/Times.h"
#include "Core/Helpers/VSLFormatters.h"
#include "Core/Services/ServerTimeService.h"
#include "Core/Views/VSLTextComponent.h"

namespace Vostrel {

const Registered<VSLTimerComponent> registered;

void VSLTimerComponent::Init(std::optional<VSLTimerComponentData> data) {
  VSLBaseMonoOf::Init(std::move(data));
  CalculateRemainingTime();
  if (_loop.IsRunning() && !IsOver()) ShowTime();  // in place of the last countdown's
  TryToStartTimerLoop();
}

void VSLTimerComponent::CountDown(TimeSpan time, Callback<> over) {
  // Kept as an end time and not as a duration, so that time spent in a pause counts as well.
  Init(VSLTimerComponentData{ServerTimeService::CurrentServerDateTime() + time, std::move(over)});
}

void VSLTimerComponent::StopTimer() {
  VSLLogger::Log("StopTimer - " + Name());
  StopAllRoutines();
}

void VSLTimerComponent::OnApplicationPause(bool paused) {
  if (paused) return;
  CalculateRemainingTime();
  TryToStartTimerLoop();
}

const CustomFormatter& VSLTimerComponent::TimeFormatProvider() const {
  static const VSLTimeFormatProvider provider;
  return provider;
}

VSLTextComponent& VSLTimerComponent::Label() const { return *Ref(NamedOrOwn(textComponent, *this)); }

void VSLTimerComponent::CalculateRemainingTime() {
  if (InjectedData) _timeRemaining = VSLDateTimeExtensions::GetTimeRemaining(InjectedData->TimeToEndUtc);
}

void VSLTimerComponent::TryToStartTimerLoop() {
  if (!IsOver()) {
    // Nothing starts while the node is inactive; OnEnabled tries again.
    if (!_loop.IsRunning() && GetNode().IsActiveInHierarchy()) _loop = StartRoutine(UpdateLoop());
  } else if (InjectedData && InjectedData->TimerEndedText && !InjectedData->TimerEndedText->empty()) {
    // Only the loop runs TimerEndedAction, so a time that is already over before a loop starts
    // gets just its text.
    Label().GetTextComponent()->text = *InjectedData->TimerEndedText;
  }
}

Routine VSLTimerComponent::UpdateLoop() {
  const Ref self(this);
  const TimeSpan second = TimeSpan::FromSeconds(1);
  RealSeconds tick(1);
  for (;;) {
    VSLLogger::Log(Format("StartTimer, seconds {0} : {1}", _timeRemaining.TotalSeconds(), Name()));
    while (!IsOver()) {
      ShowTime();
      co_await tick;
      _timeRemaining = _timeRemaining - second;
      if (_timeRemaining.Ticks() % (10 * TimeSpan::kTicksPerSecond) == 0) CalculateRemainingTime();
    }
    // The phone's clock may have been set back meanwhile.
    CalculateRemainingTime();
    if (!IsOver()) continue;

    if (InjectedData) InjectedData->TimerEndedAction.SafeInvoke();
    // The action may have destroyed this component, so no member may be used before this check.
    if (!self) co_return;
    if (IsOver()) break;  // otherwise the action began a new countdown
  }
  if (InjectedData && InjectedData->TimerEndedText) Label().GetTextComponent()->text = *InjectedData->TimerEndedText;
  StopTimer();
}

void VSLTimerComponent::ShowTime() {
  if (InjectedData && InjectedData->ColorData &&
      _timeRemaining <= TimeSpan::FromSeconds(static_cast<double>(InjectedData->ColorData->TimeLeft))) {
    Label().SetColor(InjectedData->ColorData->Color);
    // Dropped once applied, so later ticks don't set the colour again. With a TimeLeft of 60 it is
    // set at the first display that has 60 seconds or less.
    InjectedData->ColorData.reset();
  }
  Label().SetText(_timeRemaining, false, &TimeFormatProvider());
}

void VSLTimerComponent::Describe(Description<VSLTimerComponent>& d) {
  d.Base<VSLBaseMonoOf>().Optional<&VSLTimerComponent::textComponent>();
}

}  // namespace Vostrel
