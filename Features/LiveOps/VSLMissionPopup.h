#pragma once

#include "Core/Popups/VSLBasePopup.h"
#include "Core/Views/VSLTimerComponent.h"
#include "Features/LiveOps/VSLMissionProgressComponent.h"

namespace Vostrel {

// The live op's tasks, next prize and time left. Its button leads to a table.
class VSLMissionPopup : public VSLBasePopup {
 public:
  using VSLBasePopup::Init;
  void Init(std::shared_ptr<VSLBasePopupData> data) override;
  void OnConfirmPressed();
  static void Describe(Description<VSLMissionPopup>& d);

 private:
  void Fill();

  Ref<IVSLLiveOpsService> _liveOpsService;
  Ref<VSLMissionProgressComponent> progressBar;
  Ref<VSLMissionContentComponent> taskList;
  Ref<Text> goalText, confirmText;
  Ref<Node> regularRoot, completeRoot;
  Ref<VSLTimerComponent> timer;
};

}  // namespace Vostrel
