#pragma once

#include "Core/Items/VSLBaseItemView.h"
#include "Core/Motion/VSLFillTween.h"
#include "Features/Pachinko/IVSLPachinkoService.h"

// What stands on the board and answers to the ball.
namespace Vostrel {

// A bumper that fills with each hit and then gives its reward.
class VSLPachinkoBonusBumperComponent : public VSLBaseMonoOf<VSLPachinkoSpecialBumperData> {
 public:
  static void Describe(Description<VSLPachinkoBonusBumperComponent>& d);
  using VSLBaseMonoOf::Init;
  void Init(VSLPachinkoSpecialBumperData data) override;
  // The hit of a drop that the server has refused fills nothing.
  void PlayBumperHit(std::int32_t multiplier, Task<bool> isGranted);

  std::int32_t bumperIndex = 0;

 private:
  float Cap() const { return std::max(InjectedData.ProgressData.MaxAmount, 1.f); }
  Routine Complete(Task<bool> isGranted);

  Ref<IVSLPachinkoService> _pachinkoService;
  Ref<IVSLPhysicalFeedbackService> _feedbackService;
  Ref<Animator> animator;
  Ref<VSLFillTween> fillComponent;
  Ref<VSLBaseItemView> rewardView;
  float waitBeforeSetNewRewardVisuals = 2.325f;
  float _currentProgress = 0;
};

// Where a ball lands, and what it gives there.
class VSLPachinkoRewardBucketComponent : public VSLBaseMonoOf<VSLPachinkoBucketData> {
 public:
  static void Describe(Description<VSLPachinkoRewardBucketComponent>& d);
  using VSLBaseMonoOf::Init;
  void Init(VSLPachinkoBucketData data) override;
  void SetMultiplier(VSLReactiveObject<std::int32_t> multiplier);
  void OnHit() { animator->SetTrigger(hitTriggerName); }
  bool Gives(VSLItemType type) const { return !InjectedData.Items.empty() && InjectedData.Items.front().ItemType == type; }
  // Lets a copy of the prize's picture fly to `target`, as a child of `over`.
  Task<> SendPrize(Ref<Node> over, Ref<Node> target) const;

 private:
  Ref<VSLBaseItemView> rewardView;
  Ref<Animator> animator;
  std::string hitTriggerName = "Hit", changedTriggerName = "Changed";
};

// A peg that lights up when the ball touches it.
class PachinkoPeg : public Component {
 public:
  static void Describe(Description<PachinkoPeg>& d);
  // Whether the ball, now at that place, has just begun to touch the peg.
  bool Feel(Vector2 ball);

 private:
  Ref<Animator> animator;
  bool _isTouched = false;
};

}  // namespace Vostrel
