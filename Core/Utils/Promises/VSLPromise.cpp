/*
 * Waits for a promise's tasks, logs an exception if one fails, and calls onComplete in either
 * case.
 */
#include "Core/Utils/Promises/VSLPromise.h"

#include "Core/Utils/VSLLogger.h"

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
