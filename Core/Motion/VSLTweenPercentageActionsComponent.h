#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Engine/Animation/Tween.h"
#include "Engine/UI/Event.h"

namespace Vostrel {

struct VSLTweenPercentageActionData {
  Event<> OnCompleteMethods;
  float Percentage = 0;  // 0 to 1
  static void Describe(Description<VSLTweenPercentageActionData>& d);
};

// Lets things happen along the way of a tween, each once.
class VSLTweenPercentageActionsComponent : public VSLBaseMonoOf<Tween> {
 public:
  using VSLBaseMonoOf::Init;
  void Init(Tween tween) override;
  // Runs all actions, whether they have run already or not.
  void InvokeAll();
  static void Describe(Description<VSLTweenPercentageActionsComponent>& d);

 private:
  void OnTweenUpdate();

  std::vector<VSLTweenPercentageActionData> percentageActions;
  std::vector<std::size_t> _waiting;  // indices of the actions that haven't run yet
};

}  // namespace Vostrel
