/*
 * Plays an animator state as a routine and watches it frame by frame until it ends, gives way to
 * another or the animator is gone.
 */
#include "Core/Utils/AnimationUtilities.h"

#include "Core/Utils/VSLLogger.h"

namespace Vostrel {

Routine AnimationUtilities::RunAnimationRoutine(Ref<Animator> animator, std::string stateName, Callback<> done,
                                                float from) {
  if (animator && animator->HasState(stateName)) {
    animator->Play(stateName, from);
    // Gives the animator a frame to enter the state; read at once, the previous state could end
    // the loop.
    co_await NextFrame();
    while (animator && animator->CurrentState().Is(stateName) && animator->CurrentState().time < 1) {
      co_await NextFrame();
    }
  } else {
    VSLLogger::LogException("Failed to run animation " + stateName + ".");
  }
  done.SafeInvoke();
}

}  // namespace Vostrel
