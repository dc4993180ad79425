/*
 * Waits on its own share of the state, so the promise may go first, and runs onComplete even after
 * a reported failure.
 */
#include "Core/Base/VSLPromise.h"

#include "Core/Base/VSLLogger.h"

namespace Vostrel {

Task<> VSLPromise::Await(std::shared_ptr<State> state) {
  try {
    co_await WhenAll(state->tasks);
  } catch (const std::exception& failure) {
    VSLLogger::LogException(failure);
  }
  state->onComplete();
  *state = {};
}

}  // namespace Vostrel
