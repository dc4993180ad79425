#pragma once

#include "Core/Views/VSLBaseTooltip.h"
#include "Core/Views/VSLTimerView.h"
#include "Features/LiveOps/VSLMissionProgressComponent.h"

namespace Vostrel {

// The mission at the table: its bar, what gives points here, and near its end how much time is left.
class VSLMissionTableBar : public Component {
 public:
  void Refresh();
  void AnimateGain(const VSLMissionProgressData& progress) { progressBar->AnimateGain(progress); }
  void ShowTime();
  void OnPressed();
  void OnCreated() override { tip->VSLBaseTooltip::Init(); }
  static void Describe(Description<VSLMissionTableBar>& d);

 private:
  Ref<VSLMissionProgressComponent> progressBar;
  Ref<VSLMissionContentComponent> taskList;
  Ref<VSLTimerView> timer;
  Ref<VSLBaseTooltip> tip;  // holds the task list
};

// Keeps the bar in the table's TablePlace while the table gives points.
class VSLMissionTableBarPlace : public Component {
 public:
  void OnCreated() override;
  static void Describe(Description<VSLMissionTableBarPlace>& d) { d.Base<Component>(); }

 private:
  void Refresh();

  Ref<IVSLLiveOpsService> _missions;
  Ref<VSLMissionTableBar> _bar;
  std::int32_t _toldAt = 0;  // the table of which analytics were last told
};

}  // namespace Vostrel
