#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// A view whose animator has the states Start, End and Entry (Animations/Effect is one).
class BaseAnimatedView : public Component {
 public:
  // Plays Start. Called again while that plays, it goes on and then calls both callbacks.
  virtual void RunStartAnimation(Callback<> onAnimationComplete = {}) { RunAnimation("Start", onAnimationComplete); }
  virtual void RunEndAnimation(Callback<> onAnimationComplete = {}) { RunAnimation("End", onAnimationComplete); }
  // Returns to the Entry state without calling any callback.
  virtual void ResetToEntry();

  void OnCreated() override { animator = GetNode().Get<Animator>(); }
  static void Describe(Description<BaseAnimatedView>& d);

 protected:
  // Plays an animation. It ends the one before, whose callers are told first.
  void RunAnimation(const std::string& animationName, const Callback<>& onAnimationComplete = {}, bool overrideIfCurrent = false);
  void RunTimerAndAnimation(std::function<void(Callback<>)> animationMethod, Callback<> onTimerComplete, float timer);

  Ref<Animator> animator;

 private:
  void InvokeAllCallbacks();

  std::string currentAnimation;
  Callback<> registeredCallbacks;
  RoutineHandle _running;
};

}  // namespace Vostrel
