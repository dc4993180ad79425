#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Engine/Animation/Animator.h"

namespace Vostrel {

ENUMERATION(AnimationType, State, Trigger)

// Plays a state of an animator, or pulls a trigger, each time its node becomes active.
class VSLAnimationPlay : public VSLBaseMono {
 public:
  AnimationType animationType = AnimationType::State;

  void OnEnabled() override;
  static void Describe(Description<VSLAnimationPlay>& d);

 private:
  void Play();

  Ref<Animator> animator;  // none: the node's own
  std::string stateName, triggerName;
  float delayBeforePlay = 0;
};

// Pulls a trigger whenever something comes near.
class VSLAnimationPlayByDistanceComponent : public VSLBaseMonoOf<Ref<Node>> {
 public:
  using VSLBaseMonoOf::Init;
  // Watches the target until this is stopped or disabled.
  void Init(Ref<Node> target) override;
  void StopLoop() { StopAllRoutines(); }

  void OnDisabled() override { StopLoop(); }
  static void Describe(Description<VSLAnimationPlayByDistanceComponent>& d);

 private:
  Routine Watch();

  Ref<Animator> animator;  // none: the node's own
  std::string triggerName = "Play";
  float checkInterval = 0.2f;
  float triggerDistance = 0.5f;
  float cooldown = 2;
  float _cooldownTimer = 0;
};

}  // namespace Vostrel
