/*
 * Runs animator states and timers as coroutines that advance frame by frame, and draws random
 * values. RunAnimation wraps RunAnimationCoroutine and records the run under an id in a shared
 * map, so that StopAnimation or a new run with that id can stop it. Animators can vanish during a
 * wait, so they are tested again after it.
 */
#include "Core/Helpers/AnimationUtilities.h"

#include "Core/Base/VSLCoroutineRunner.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/Random.h"
#include "Engine/Animation/Random.h"

namespace Vostrel {
namespace {

std::map<std::string, RoutineHandle>& NamedAnimations() {
  static std::map<std::string, RoutineHandle> running;
  return running;
}

}  // namespace

Task<> PlayState(Ref<Animator> animator, std::string state, float from) {
  if (!animator) co_return;
  animator->Play(state, from);
  // Read before the first wait, after which the animator isn't touched and may be gone.
  const float length = animator->HasState(state) ? animator->ClipLength(state) : 0;
  co_await NextFrame();
  co_await Seconds(length);
}

// The callback is invoked on every way out: the clip reached its end, another state took over, the
// animator vanished, or the state doesn't exist.
Routine AnimationUtilities::RunAnimationCoroutine(Ref<Animator> animator, std::string animationName, Callback<> onAnimationComplete,
                                                  float from) {
  if (animator && animator->HasState(animationName)) {
    animator->Play(animationName, from);
    co_await NextFrame();
    // A state that is asked for late in a frame starts one frame later.
    if (animator && !animator->CurrentState().Is(animationName)) co_await NextFrame();
    while (animator && animator->CurrentState().Is(animationName) && animator->CurrentState().time < 1) {
      co_await NextFrame();
    }
  } else {
    VSLLogger::LogException("Failed to run animation " + animationName + ".");
  }
  onAnimationComplete.SafeInvoke();
}

void AnimationUtilities::RunAnimation(Ref<Animator> animator, std::string animationName, const std::string& id, Callback<> onCompletion,
                                      float from) {
  if (!animator) return;
  StopAnimation(id);
  // Erasing comes before onCompletion, so a new animation that onCompletion starts under the same
  // id keeps its entry.
  Callback<> done([id] { NamedAnimations().erase(id); });
  done.Add(onCompletion);
  const auto run =
      VSLCoroutineRunner::StartCoroutine(RunAnimationCoroutine(std::move(animator), std::move(animationName), std::move(done), from));
  // A run may already be over, for example when the state is missing; storing it would leave an
  // entry that nothing erases on completion.
  if (run.IsRunning()) NamedAnimations()[id] = run;
}

void AnimationUtilities::StopAnimation(const std::string& id) {
  if (const auto running = NamedAnimations().extract(id)) running.mapped().Stop();
}

// The flag is shared because the action may keep its callback longer than this coroutine lives. If
// the callback is never called, the wait doesn't end.
Routine AnimationUtilities::RunAnimationAndWaitForCompletion(std::function<void(Callback<>)> animationAction) {
  const auto isDone = std::make_shared<bool>(false);
  animationAction([isDone] { *isDone = true; });
  while (!*isDone) co_await NextFrame();
}

Routine AnimationUtilities::WaitAndExecute(float waitTime, Callback<> onTimerDone, std::function<bool()> doAbort) {
  if (!onTimerDone || !doAbort) {
    VSLLogger::LogException("onTimerDone or doAbort were null. breaking out of the method instantly and not doing any callbacks.");
    co_return;
  }
  // With a wait of 0.05 and frames of 0.02, three frames pass. doAbort is asked after each, the
  // last included; a wait of zero or less runs onTimerDone at once without asking.
  for (float waited = 0; waited < waitTime; waited += Clock::Delta()) {
    co_await NextFrame();
    if (doAbort()) co_return;
  }
  onTimerDone();
}

std::int32_t AnimationUtilities::FetchRandomValue(Vector2Int minMax, std::int32_t lowest) {
  // The bounds may come in either order: (5, 2) is drawn from 2 to 5, and with a lowest of 3 a
  // drawn 2 becomes 3.
  const auto [min, max] = std::minmax(minMax.x, minMax.y);
  return std::max(lowest, VSLGeneralUtils::GetRandom(min, max));
}

float AnimationUtilities::FetchRandomValue(Vector2 minMax, float lowest) { return std::max(lowest, RandomBetween(minMax.x, minMax.y)); }

// Each axis is drawn separately, so results fill the box between min and max, not just its
// diagonal.
Vector3 AnimationUtilities::FetchRandomVector(Vector3 min, Vector3 max) {
  return {RandomBetween(min.x, max.x), RandomBetween(min.y, max.y), RandomBetween(min.z, max.z)};
}

}  // namespace Vostrel
