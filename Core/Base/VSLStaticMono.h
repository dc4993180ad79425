#pragma once

#include "Engine/Scene/Node.h"
#include "Core/Base/Vostrel.h"

namespace Vostrel {

// Runs routines of the boot, which makes the one there is. Others start theirs on VSLCoroutineRunner.
class VSLStaticMono : public Component {
 public:
  static RoutineHandle StartStaticRoutine(Routine routine) { return _instance->StartRoutine(std::move(routine)); }
  void OnCreated() override { _instance = this; }

 private:
  static inline Ref<VSLStaticMono> _instance;
};

}  // namespace Vostrel
