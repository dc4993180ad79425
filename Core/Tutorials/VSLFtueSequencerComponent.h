#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Core/Services/IVSLDynamicActionsService.h"

namespace Vostrel {

struct VSLFtueStepData {
  std::int32_t StepIndex = 0;
  std::int32_t StepToSkipIndex = 0;           // 0: the skip button does nothing
  std::vector<VSLDynamicActionData> Actions;  // done when the step begins, undone when the next button ends it
  bool FinishFtueOnSkip = false;
  static void Describe(Description<VSLFtueStepData>& d);
};

// The steps of a tutorial in a feature's content.
struct VSLFtueStepsConfig {
  std::vector<VSLFtueStepData> StepsData;
  static void Describe(Description<VSLFtueStepsConfig>& d);
};

struct VSLFtueSequencerComponentData {
  std::vector<VSLFtueStepData> StepsData;
  std::int32_t CurrentStep = 0;
  std::string EventFeatureName;
};

// Leads the player through a feature: one panel after the other, with changes to the screen while each is shown. The
// steps are told on the bus, from where the server learns of them.
class VSLFtueSequencerComponent : public VSLBaseMonoOf<VSLFtueSequencerComponentData> {
 public:
  using VSLBaseMonoOf::Init;
  void Init(VSLFtueSequencerComponentData data) override;
  void OnNextStepClicked() { ExecuteNextStep(); }
  void OnSkipClicked();
  static void Describe(Description<VSLFtueSequencerComponent>& d);

 protected:
  virtual void ExecuteStep(std::int32_t stepIndex);
  void ExecuteNextStep();
  virtual void OnLastStepDone() { FinishFtue(); }
  void FinishFtue() { GetNode().SetActive(false); }
  std::int32_t CurrentStep() const { return _currentStep; }

 private:
  void GoTo(std::int32_t stepIndex);
  void ShowPanel(bool isShown);
  const VSLFtueStepData* Current() const;

  std::vector<Ref<Node>> stepsContainers;
  Ref<IVSLDynamicActionsService> _dynamicActionsService;
  std::int32_t _currentStep = 0;
};

}  // namespace Vostrel
