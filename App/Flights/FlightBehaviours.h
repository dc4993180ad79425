#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Animation/Particles.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// What a flying object does besides flying. The flight waits for both routines.
class AdditionalFlightBehaviour : public Component {
 public:
  virtual Routine RunBeforeFlight() { co_return; }
  virtual Routine RunAfterFlight() { co_return; }
  static void Describe(Description<AdditionalFlightBehaviour>& d);
};

// Plays a state of the object's animator.
class AnimatedAdditionalFlightBehaviour : public AdditionalFlightBehaviour {
 public:
  void OnCreated() override { animator = GetNode().Get<Animator>(); }
  static void Describe(Description<AnimatedAdditionalFlightBehaviour>& d);

 protected:
  Routine RunAnimation();

 private:
  std::string animationName;
  bool animationHoldsFlight = true;  // off: the flight doesn't wait for it
  Ref<Animator> animator;
};

class RunAnimationBeforeFlight : public AnimatedAdditionalFlightBehaviour {
 public:
  Routine RunBeforeFlight() override { return RunAnimation(); }
  static void Describe(Description<RunAnimationBeforeFlight>& d);
};

class RunAnimationAfterFlight : public AnimatedAdditionalFlightBehaviour {
 public:
  Routine RunAfterFlight() override { return RunAnimation(); }
  static void Describe(Description<RunAnimationAfterFlight>& d);
};

// Gives each flight a trail, which stays where the object arrived until its last particle is gone.
class DetachParticlesAfterFlight : public AdditionalFlightBehaviour {
 public:
  Routine RunBeforeFlight() override;
  Routine RunAfterFlight() override;
  static void Describe(Description<DetachParticlesAfterFlight>& d);

 private:
  Ref<Particles> targetParticleSystem;  // the model of the trails, inactive
  Ref<Particles> _trail;
};

}  // namespace Vostrel
