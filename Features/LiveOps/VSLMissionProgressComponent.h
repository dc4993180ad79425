#pragma once

#include "Core/Items/VSLBaseItemView.h"
#include "Core/Motion/VSLFillTween.h"
#include "Features/LiveOps/IVSLLiveOpsService.h"

namespace Vostrel {

// One task and its points.
class VSLMissionTaskComponent : public Component {
 public:
  void SetData(const VSLMissionDescriptionData& task, std::int32_t multiplier);
  static void Describe(Description<VSLMissionTaskComponent>& d);

 private:
  Ref<Text> title, subtitle, amount;
};

// The list of up to three tasks; a task's `index` is its row.
class VSLMissionContentComponent : public Component {
 public:
  void Show(const std::vector<VSLMissionDescriptionData>& missions, std::int32_t multiplier = 1);
  static void Describe(Description<VSLMissionContentComponent>& d);

 private:
  std::vector<Ref<VSLMissionTaskComponent>> tasks;
};

// The bar with the prize at its end. With animators it also shows a gain: the points fly into the bar, which fills
// as often as it must and gives its prizes. It plays faster for many prizes, and after Hurry().
class VSLMissionProgressComponent : public Component {
 public:
  void Show(const VSLMissionProgressData& progress);
  void AnimateGain(VSLMissionProgressData progress);
  bool IsAnimating() const { return _gaining.IsRunning(); }
  void Hurry();
  void OnEnabled() override { PutBack(); }
  static void Describe(Description<VSLMissionProgressComponent>& d);

 private:
  Routine Gain(VSLMissionProgressData progress);
  Routine ShowPoints(std::int32_t gain);
  Routine Fill(float from, float to);
  Routine Play(std::string state);
  Routine Pass(float seconds);
  void SetSpeed(float speed);
  void PutBack();
  void ShowBar(float points, const VSLProgressBar& bar);

  Ref<VSLFillTween> bar;
  Ref<VSLBaseItemView> reward;
  Ref<Node> completed;
  Ref<Text> gainText;
  Ref<Animator> stackAnimator, barAnimator;
  RoutineHandle _gaining, _showingPoints;
  float _speed = 1;
};

}  // namespace Vostrel
