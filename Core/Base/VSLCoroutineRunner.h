#pragma once

#include "Core/Base/VSLSingleton.h"

namespace Vostrel {

// Runs the routines of code that is no component, from scene to scene.
class VSLCoroutineRunner : public VSLSingleton<VSLCoroutineRunner> {
 public:
  static RoutineHandle StartCoroutine(Routine routine);
  static void StopCoroutine(const RoutineHandle& routine) { routine.Stop(); }

  // Calls back after so many seconds of game time, at once for 0, unless `isAllowedToCallback` says no by then.
  static void RunTimerThenMethod(float timer, Callback<> invokedAfterTimer, std::function<bool()> isAllowedToCallback = {});

  void Init() override { World::SurviveScenes(GetNode()); }
};

}  // namespace Vostrel
