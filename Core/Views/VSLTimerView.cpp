/*
 * Registers the label's class and describes its single text field.
 */
#include "Core/Views/VSLTimerView.h"

namespace Vostrel {

FIELDS_OF(Component, VSLTimerView, &T::timerText)

const Registered<VSLTimerView> registered;

}  // namespace Vostrel
