#include "Core/Views/VSLTimerView.h"

namespace Vostrel {

const Registered<VSLTimerView> registered;

}  // namespace Vostrel
