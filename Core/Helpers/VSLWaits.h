#pragma once

#include <functional>

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Loop/Routine.h"

// Routines for common waits, to be started on a component: StartRoutine(VSLGeneralUtils::Wait(3, ShowHint)). Times
// are seconds of game time; callbacks that are none are skipped.
namespace Vostrel::VSLGeneralUtils {

using Action = std::function<void()>;
using Condition = std::function<bool()>;

Routine Wait(float seconds, Action done);
// Waits for the length of the state that the animator plays in the next frame.
Routine Wait(Ref<Animator> animator, Action done);
Routine WaitAndExecute(Seconds wait, Action done);

Routine InvokeWhenTrue(Condition condition, Action then);

// Calls back when the condition holds, or else when the time is up.
Routine WaitUntilTrue(Condition condition, Action done, float timeout = 2, float checkFrequency = 0.1f);

// Calls once and then again up to `retries` times, until the condition holds. `onFail` comes one delay after the last
// attempt.
Routine RunWithRetry(Action attempt, Condition stopIfTrue, int retries, float delay, Action onFail = {});

}  // namespace Vostrel::VSLGeneralUtils
