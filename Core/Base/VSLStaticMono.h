#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// Runs the boot's routines; the boot makes the only instance. Other code uses VSLCoroutineRunner.
class VSLStaticMono : public Component {
 public:
  static RoutineHandle StartStaticRoutine(Routine routine) { return _instance->StartRoutine(std::move(routine)); }
  void OnCreated() override { _instance = this; }

 private:
  static inline Ref<VSLStaticMono> _instance;
};

}  // namespace Vostrel
