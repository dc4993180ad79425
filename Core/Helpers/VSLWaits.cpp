/*
 * Coroutines that wait for seconds, an animator state or a condition and then run a callback
 * through Run, which skips an empty one. The polling routines raise too small intervals to a
 * minimum, so that their loops keep giving up control.
 */
#include "Core/Helpers/VSLWaits.h"

namespace Vostrel::VSLGeneralUtils {
namespace {

constexpr float MIN_RETRY_TIME = 0.1f, MIN_CHECK_FREQUENCY = 0.01f;
constexpr int MIN_RETRIES = 0;

void Run(const Action& action) {
  if (action) action();
}

}  // namespace

Routine Wait(float seconds, Action done) { return WaitAndExecute(Seconds(seconds), std::move(done)); }

Routine Wait(Ref<Animator> animator, Action done) {
  // A frame passes first, so the state read is the one now playing; the animator is checked again
  // because it may have gone meanwhile.
  if (animator) co_await NextFrame();
  float seconds = 0;
  if (animator) {
    const auto state = animator->CurrentState();
    seconds = state.length + state.time;
  }
  co_await Seconds(seconds);
  Run(done);
}

Routine WaitAndExecute(Seconds wait, Action done) {
  co_await wait;
  Run(done);
}

Routine InvokeWhenTrue(Condition condition, Action then) {
  co_await Until(condition);
  Run(then);
}

Routine WaitUntilTrue(Condition condition, Action done, float timeout, float checkFrequency) {
  if (condition && timeout > 0) {
    const float interval = std::min(std::max(checkFrequency, MIN_CHECK_FREQUENCY), timeout);
    Seconds wait(interval);
    // With a timeout of 2 and an interval of 0.1 it checks about 20 times.
    for (float left = timeout; left > 0 && !condition(); left -= interval) co_await wait;
  }
  Run(done);
}

// With two retries and delay d, attempts come at 0, d and 2d, and onFail at 3d.
Routine RunWithRetry(Action attempt, Condition stopIfTrue, int retries, float delay, Action onFail) {
  if (!attempt || !stopIfTrue) co_return;
  Seconds wait(std::max(delay, MIN_RETRY_TIME));
  attempt();
  for (retries = std::max(retries, MIN_RETRIES); retries > 0; --retries) {
    if (stopIfTrue()) co_return;
    co_await wait;
    if (stopIfTrue()) co_return;
    attempt();
  }
  co_await wait;
  if (!stopIfTrue()) Run(onFail);
}

}  // namespace Vostrel::VSLGeneralUtils
