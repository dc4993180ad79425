/*
 * Counts whole seconds down from a duration and shows them as text and, if there is an image, as
 * its fill. Init sets the number and starts a loop unless one is running, which then goes on from
 * the new number.
 */
#include "Core/Views/VSLTimerRoundedComponent.h"

#include "Core/Helpers/OwnParts.h"
#include "Core/Views/VSLTextComponent.h"

namespace Vostrel {

const Registered<VSLTimerRoundedComponent> registered;

void VSLTimerRoundedComponent::Init(std::optional<VSLTimerRoundedComponentData> data) {
  VSLBaseMonoOf::Init(std::move(data));
  SetRemainingTime();
  TryToStartTimerLoop();
}

void VSLTimerRoundedComponent::SetRemainingTime() {
  if (InjectedData) _timeRemaining = InjectedData->Duration;
}

void VSLTimerRoundedComponent::OnApplicationPause(bool paused) {
  if (!InjectedData || !InjectedData->AdjustOffsetOnPuase) return;
  if (paused) {
    _pauseStartDateTime = DateTime::UtcNow();
    return;
  }
  // Part seconds are cut off: after a pause of 12.8 seconds, 30 becomes 18.
  _timeRemaining -= static_cast<int>((DateTime::UtcNow() - _pauseStartDateTime).TotalSeconds());
  TryToStartTimerLoop();
}

void VSLTimerRoundedComponent::TryToStartTimerLoop() {
  if (_timeRemaining > 0 && !_loop.IsRunning() && GetNode().IsActiveInHierarchy()) _loop = StartRoutine(UpdateLoop());
}

Routine VSLTimerRoundedComponent::UpdateLoop() {
  const Ref self(this);
  Seconds second(1);
  // A loop, as the action at the countdown's end may begin a new one.
  while (self && _timeRemaining > 0) {
    // Zero gets a second of its own before the action: from 2 the label shows 2, 1 and 0, and the
    // action follows after the third wait.
    for (bool isZeroShown = false; !isZeroShown || _timeRemaining > 0;) {
      ShowTime();
      isZeroShown = _timeRemaining == 0;
      co_await second;
      // A number that Init sets while zero is on show is displayed in full before it is counted
      // down.
      if (!isZeroShown) _timeRemaining = std::max(_timeRemaining - 1, 0);
    }
    // The action may destroy the component, so the outer loop tests self before it reads
    // _timeRemaining.
    if (InjectedData) InjectedData->TimerEndedAction.SafeInvoke();
  }
}

void VSLTimerRoundedComponent::ShowTime() {
  Ref(NamedOrOwn(textComponent, *this))->SetText(_timeRemaining);
  if (!image) return;
  const int duration = InjectedData ? InjectedData->Duration : 0;
  // A duration of zero can't be divided by and gives a full image; 15 of 60 seconds give 0.25.
  image->fillAmount = duration == 0 ? 1 : static_cast<float>(_timeRemaining) / static_cast<float>(duration);
}

void VSLTimerRoundedComponent::Describe(Description<VSLTimerRoundedComponent>& d) {
  d.Base<VSLBaseMonoOf>().Optional<&VSLTimerRoundedComponent::textComponent, &VSLTimerRoundedComponent::image>();
}

}  // namespace Vostrel
