/*
 * Runs named countdowns from one shared routine and fixed-rate actions from OnUpdate. StartTimer
 * starts the routine when none is running; it ticks once per TimeStep and ends by itself when no
 * countdown is left. A tick counts each timer down, notes the expired ones and removes them after
 * the pass. Fixed-rate listeners are grouped by rate, and a group shares one lastStep, so its
 * listeners are called in the same frame.
 */
#include "Core/Base/VSLTimeManager.h"

#include "Core/Base/VSLLogger.h"
#include "Engine/Loop/Frame.h"

namespace Vostrel {
namespace {

constexpr int TimeStep = 1;  // seconds
constexpr double FPSPrecisionMagicFactor = 1.05;

template <class T>
void AddOnce(T& callbacks, const T& added) {
  // Removing first keeps a restart with the same callback from calling it twice per tick; the
  // callback moves to the end.
  callbacks.Remove(added);
  callbacks.Add(added);
}

}  // namespace

// ---- Countdowns

void VSLTimeManager::StartTimer(std::int64_t seconds, const std::string& id, const OnUpdateTimer& onUpdate, const OnExpireTimer& onExpire) {
  auto timer = std::ranges::find(_activeTimers, id, &Timer::id);
  if (timer == _activeTimers.end()) timer = _activeTimers.insert(timer, Timer{id});
  timer->left = seconds;
  AddOnce(timer->onUpdate, onUpdate);
  AddOnce(timer->onExpire, onExpire);
  if (!_timerRoutine.IsRunning()) _timerRoutine = StartRoutine(TimerRoutine());
}

void VSLTimeManager::StopTimer(const std::string& id) {
  std::erase_if(_activeTimers, [&](const Timer& timer) { return timer.id == id; });
}

std::int64_t VSLTimeManager::GetTimerValue(const std::string& id) const {
  const auto timer = std::ranges::find(_activeTimers, id, &Timer::id);
  return timer == _activeTimers.end() ? -1 : timer->left;
}

void VSLTimeManager::UpdateTimer(std::int64_t byValue, const std::string& id) {
  const auto timer = std::ranges::find(_activeTimers, id, &Timer::id);
  if (timer == _activeTimers.end()) {
    return VSLLogger::LogError("Timer with ID '" + id + "' not found in _activeTimers.");
  }
  Count(*timer, byValue);
}

Routine VSLTimeManager::TimerRoutine() {
  Seconds second(TimeStep);
  while (!_activeTimers.empty()) {
    co_await second;
    UpdateTimers(TimeStep);
  }
}

void VSLTimeManager::UpdateTimers(std::int64_t byValue) {
  _expired.clear();
  // Callbacks may start and stop countdowns, which shifts the list; `counted` keeps any from being counted twice.
  std::vector<std::string> counted;
  // Goes backwards, so a countdown added at the end during the pass waits for the next tick. If C
  // in A, B, C stops A and B, index 1 is out of range and skipped, and index 0 is now C, which
  // `counted` skips.
  for (std::size_t i = _activeTimers.size(); i-- > 0;) {
    if (i >= _activeTimers.size()) {
      VSLLogger::LogError(Format("TimeManager Index {0} is out of range for _activeTimersKeys with count {1}.", i, _activeTimers.size()));
      continue;
    }
    const std::string id = _activeTimers[i].id;
    if (std::ranges::find(counted, id) != counted.end()) continue;
    counted.push_back(id);
    Count(_activeTimers[i], byValue);
  }
  // Removal waits until the loop is over, so expiry itself doesn't shift the indexes.
  for (const auto& id : std::exchange(_expired, {})) StopTimer(id);
}

void VSLTimeManager::Count(Timer& timer, std::int64_t byValue) {
  timer.left -= byValue;
  const Timer now = timer;  // a copy, as callbacks may stop the timer
  // Zero is reported as expiry, not as an update: a countdown from 3 calls onUpdate with 2 and 1,
  // then onExpire.
  if (now.left >= 1) return now.onUpdate.SafeInvoke(now.id, now.left);
  _expired.push_back(now.id);
  now.onExpire.SafeInvoke(now.id);
}

// Game time stands still in the background, so countdowns catch up on return.
void VSLTimeManager::OnApplicationPause(bool paused) {
  if (paused) {
    _timePaused = Clock::RealTime();
    return;
  }
  const auto seconds = static_cast<std::int64_t>(Clock::RealTime() - _timePaused);
  VSLLogger::Log(std::to_string(Clock::Frame()) + " Timer manager - was paused for " + std::to_string(seconds) + " seconds");
  // Calls nobody here; the next tick does. With 10 seconds left and a pause of 30, the timer
  // stands at -20, and the tick takes it to -21 and expires it.
  for (auto& timer : _activeTimers) timer.left -= seconds;
}

// ---- Fixed rates

void VSLTimeManager::RegisterFixedFPS(int fps, Component* listener, Callback<> trigger) {
  auto group = std::ranges::find(_fixedFPSActive, fps, &FixedFPS::fps);
  if (group == _fixedFPSActive.end()) group = _fixedFPSActive.insert(group, {fps, Clock::Time(), {}});
  const auto known = std::ranges::find(group->listeners, Ref(listener), &Listener::component);
  // Registering again at the same rate replaces the action instead of adding a second one.
  if (known == group->listeners.end()) group->listeners.push_back({listener, std::move(trigger)});
  else known->trigger = std::move(trigger);
}

void VSLTimeManager::UnregisterFixedFPS(int fps, Component* listener) {
  const auto group = std::ranges::find(_fixedFPSActive, fps, &FixedFPS::fps);
  if (group == _fixedFPSActive.end()) return;
  std::erase_if(group->listeners, [&](const Listener& one) { return one.component == listener; });
  if (group->listeners.empty()) _fixedFPSActive.erase(group);
}

bool VSLTimeManager::FixedFPS::IsDue() const {
  // A rate above the target can't be reached, so such a group runs every frame.
  if (fps > FrameRate::target) return true;
  const double step = 1.0 / fps, elapsed = Clock::RealTime() - lastStep;
  if (elapsed >= step) return true;
  // Due a frame early, if the next frame would miss the step by more than this one does.
  const double next = elapsed + Clock::RealDelta();
  // At 20 fps the step is 0.05 s. With 0.04 s elapsed and a frame of 0.03 s, waiting would
  // overshoot by 0.02, more than 1.05 * 0.01, so it is due now. With a frame of 0.017 s the
  // overshoot is only 0.007, so it waits.
  return next > step && next - step >= FPSPrecisionMagicFactor * (step - elapsed);
}

void VSLTimeManager::OnUpdate() {
  for (auto& group : _fixedFPSActive) {
    std::erase_if(group.listeners, [](const Listener& one) { return !one.component; });
  }
  std::erase_if(_fixedFPSActive, [](const FixedFPS& group) { return group.listeners.empty(); });

  // By index, as the actions may register and unregister others.
  for (std::size_t i = 0; i < _fixedFPSActive.size(); ++i) {
    if (!_fixedFPSActive[i].IsDue()) continue;
    // Set to the present time, not moved on by one step, so a long frame leads to one call and not
    // to a burst that catches up.
    _fixedFPSActive[i].lastStep = Clock::RealTime();
    // A copy, as an action may change the list; the component is checked before each call, as an
    // earlier action may have destroyed it.
    for (const auto& one : std::vector(_fixedFPSActive[i].listeners)) {
      if (one.component) one.trigger.SafeInvoke();
    }
  }
}

}  // namespace Vostrel
