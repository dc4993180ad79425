#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Engine/UI/Text.h"
#include "Features/Pachinko/IVSLPachinkoService.h"

namespace Vostrel {

struct VSLOnPachinkoRunFinishedEvent : VSLAnalyticEvent {
  VSLOnPachinkoRunFinishedEvent(const std::string& runKey, float runTime, float x);
};

// The ball, which falls along a recorded path.
class VSLGamePachinkoBallComponent : public VSLBaseMono {
 public:
  struct Fall {
    VSLPachinkoSeedKey key;
    std::optional<VSLPachinkoBallAnimationData> clip;
    Vector2 start;
    std::int32_t balls;  // the multiplier: so many balls fall as one
    Callback<std::int32_t> onBumperHit;
  };
  static void Describe(Description<VSLGamePachinkoBallComponent>& d);

  Task<> Run(Fall fall);
  void Hurry() { _speed = 3.5f; }

  Callback<Vector2> Moved;

 private:
  void Place(Vector2 position, Vector2 step);
  void Finish(const VSLPachinkoSeedKey& key, double startTime);

  Ref<Node> artHolder;
  Ref<Text> count;
  Ref<IVSLPachinkoService> _pachinkoService;
  float _speed = 1;
  int _run = 0;  // counts the falls: a new one ends the one before
};

}  // namespace Vostrel
