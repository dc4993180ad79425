#include "Core/Views/VSLCurrencyTextComponent.h"

namespace Vostrel {

const Registered<VSLCurrencyTextComponent> registeredCurrencyText;

}  // namespace Vostrel
