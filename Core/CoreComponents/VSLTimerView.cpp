/*
 * Registers VSLTimerView by constructing a constant at namespace scope.
 */
#include "Core/CoreComponents/VSLTimerView.h"

namespace Vostrel {

const Registered<VSLTimerView> registered;

}  // namespace Vostrel
