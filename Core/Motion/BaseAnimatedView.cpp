/*
 * Plays one animator state at a time and tells the callers when it ends. Callbacks gather in one
 * list, which is emptied and called when the animation finishes or another takes its place.
 */
#include "Core/Motion/BaseAnimatedView.h"

#include "Core/Helpers/AnimationUtilities.h"
#include "Core/Helpers/VSLWaits.h"

namespace Vostrel {

void BaseAnimatedView::Describe(Description<BaseAnimatedView>& d) { d.Base<Component>(); }

void BaseAnimatedView::ResetToEntry() {
  // The routine is stopped and the list cleared, so no callback comes later from the animation cut
  // short.
  _running.Stop();
  registeredCallbacks.Clear();
  currentAnimation = "Entry";
  if (animator) animator->Play(currentAnimation);
}

void BaseAnimatedView::RunAnimation(const std::string& animationName, const Callback<>& onAnimationComplete, bool overrideIfCurrent) {
  const bool isCurrent = animationName == currentAnimation;
  if (!isCurrent) InvokeAllCallbacks();
  registeredCallbacks.Add(onAnimationComplete);
  // The same animation is already playing: the new callback just waits with the others. With
  // overrideIfCurrent it starts afresh and keeps them all.
  if (isCurrent && !overrideIfCurrent) return;
  _running.Stop();
  currentAnimation = animationName;
  _running = StartRoutine(
      AnimationUtilities::RunAnimationCoroutine(animator, animationName, Callback<>(this, &BaseAnimatedView::InvokeAllCallbacks)));
}

void BaseAnimatedView::RunTimerAndAnimation(std::function<void(Callback<>)> animationMethod, Callback<> onTimerComplete, float timer) {
  // The animation gets no callback; the timer alone decides when onTimerComplete is called.
  animationMethod({});
  StartRoutine(VSLGeneralUtils::Wait(timer, onTimerComplete));
}

void BaseAnimatedView::InvokeAllCallbacks() {
  currentAnimation.clear();
  // The list is swapped out before the call, so a callback that starts another animation registers
  // in a fresh one.
  std::exchange(registeredCallbacks, {}).SafeInvoke();
}

}  // namespace Vostrel
