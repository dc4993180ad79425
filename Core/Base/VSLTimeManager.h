#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Core/Base/VSLSingleton.h"

namespace Vostrel {

// Named countdowns in whole seconds, and actions that run less often than every frame.
class VSLTimeManager : public VSLSingleton<VSLTimeManager> {
 public:
  using OnUpdateTimer = Callback<std::string, std::int64_t>;  // id, seconds left
  using OnExpireTimer = Callback<std::string>;
  static constexpr const char* IDMain = "main";

  // Starts a countdown. One that runs already gets the new time and keeps its callbacks, each of them once.
  void StartTimer(std::int64_t seconds, const std::string& id = IDMain, const OnUpdateTimer& onUpdate = {},
                  const OnExpireTimer& onExpire = {});
  // Ends a countdown without calling anybody.
  void StopTimer(const std::string& id = IDMain);
  // Seconds left; -1 when there is no such countdown.
  std::int64_t GetTimerValue(const std::string& id = IDMain) const;
  void UpdateTimer(std::int64_t byValue, const std::string& id = IDMain);

  // Calls about `fps` times a second, for as long as the listener lives. It has one action for each rate.
  void RegisterFixedFPS(int fps, Component* listener, Callback<> trigger);
  void UnregisterFixedFPS(int fps, Component* listener);

  void Init() override { World::SurviveScenes(GetNode()); }
  void OnUpdate() override;
  void OnApplicationPause(bool paused) override;

 private:
  struct Timer {
    std::string id;
    std::int64_t left = 0;
    OnUpdateTimer onUpdate;
    OnExpireTimer onExpire;
  };
  struct Listener {
    Ref<Component> component;
    Callback<> trigger;
  };
  struct FixedFPS {
    int fps;
    double lastStep;
    std::vector<Listener> listeners;
    bool IsDue() const;
  };

  Routine TimerRoutine();
  void UpdateTimers(std::int64_t byValue);
  void Count(Timer& timer, std::int64_t byValue);

  std::vector<Timer> _activeTimers;  // in the order in which they were first started
  std::vector<std::string> _expired;
  RoutineHandle _timerRoutine;
  double _timePaused = 0;
  std::vector<FixedFPS> _fixedFPSActive;
};

}  // namespace Vostrel
