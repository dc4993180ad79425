#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Engine/Loop/Task.h"

namespace Vostrel {

struct VSLFtueStep {
  std::size_t view = 0;  // index into the controller's stepViews
  std::string FeatureName, ImpressionName;
  Ref<Node> ObjectToHighlight;
  std::function<Task<>()> AsyncActionOnStepStart;  // awaited before the highlight
};

// Leads through the missions' popup: darkens it, explains one thing after the other, and lifts each over the dark.
// `onFinished` comes once the player has confirmed the last step.
class VSLDailyMissionsFtueController : public VSLBaseMono {
 public:
  using VSLBaseMono::Init;
  void Init(std::vector<VSLFtueStep> steps, Callback<> onFinished);
  void OnNextClicked() { GoOn(_current + 1, "continue"); }
  void OnSkipClicked();  // to the last step
  static void Describe(Description<VSLDailyMissionsFtueController>& d);

 private:
  void GoOn(std::size_t next, const std::string& action);
  Routine Start(std::size_t index);
  void PutBack();

  std::vector<Ref<Node>> stepViews;
  std::vector<VSLFtueStep> _steps;
  Callback<> _onFinished;
  std::size_t _current = 0;
  bool _inTransition = false;

  struct Lifted {
    Ref<Node> node, parent;
    std::size_t place = 0;
  } _lifted;
};

}  // namespace Vostrel
