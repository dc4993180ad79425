#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Loop/Task.h"

namespace Vostrel {

// Plays a state and ends after its length: `co_await PlayState(animator, "Break")`. A state that isn't there is reported
// and takes no time.
Task<> PlayState(Ref<Animator> animator, std::string state, float from = Animator::kOwnTime);

namespace AnimationUtilities {

// Plays a state and calls back when it has ended or something else plays; at once, with a report, when there is no
// such state. To be started on whatever shall run it.
Routine RunAnimationCoroutine(Ref<Animator> animator, std::string animationName, Callback<> onAnimationComplete = {},
                              float from = Animator::kOwnTime);

// Plays a state, independent of the caller's life. Another run with that id replaces this one, which then never calls back.
void RunAnimation(Ref<Animator> animator, std::string animationName, const std::string& id, Callback<> onCompletion = {},
                  float from = Animator::kOwnTime);
void StopAnimation(const std::string& id);

// Starts an operation, such as a view's RunStartAnimation, and ends when that calls back.
Routine RunAnimationAndWaitForCompletion(std::function<void(Callback<>)> animationAction);

// Calls back after a time, at once for 0. It asks in every frame whether to give up, and then never calls back.
Routine WaitAndExecute(float waitTime, Callback<> onTimerDone, std::function<bool()> doAbort);

// A random number from x up to but not including y, and at least `lowest`.
std::int32_t FetchRandomValue(Vector2Int minMax, std::int32_t lowest = std::numeric_limits<std::int32_t>::min());
float FetchRandomValue(Vector2 minMax, float lowest = -std::numeric_limits<float>::infinity());
Vector3 FetchRandomVector(Vector3 min, Vector3 max);  // each axis by itself

}  // namespace AnimationUtilities

}  // namespace Vostrel
