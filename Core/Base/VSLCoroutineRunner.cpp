/*
 * Runs routines and delayed callbacks on one shared runner.
 */
#include "Core/Base/VSLCoroutineRunner.h"

namespace Vostrel {
namespace {

// Takes its arguments by value, because the routine outlives the call that started it.
Routine TimerThenMethod(float timer, Callback<> method, std::function<bool()> isAllowed) {
  if (timer > 0) co_await Seconds(timer);
  // Asked only after the wait, so the answer is that of the moment of the call.
  if (!isAllowed || isAllowed()) method.SafeInvoke();
}

}  // namespace

RoutineHandle VSLCoroutineRunner::StartCoroutine(Routine routine) {
  const auto runner = Instance();
  // Without a runner the routine is dropped and the handle is empty.
  return runner ? runner->StartRoutine(std::move(routine)) : RoutineHandle();
}

void VSLCoroutineRunner::RunTimerThenMethod(float timer, Callback<> invokedAfterTimer, std::function<bool()> isAllowedToCallback) {
  StartCoroutine(TimerThenMethod(timer, std::move(invokedAfterTimer), std::move(isAllowedToCallback)));
}

}  // namespace Vostrel
