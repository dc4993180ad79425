/*
 * Registers VSLCurrencyTextComponent by constructing a constant at namespace scope.
 */
#include "Core/CoreComponents/UI/VSLCurrencyTextComponent.h"

namespace Vostrel {

const Registered<VSLCurrencyTextComponent> registeredCurrencyText;

}  // namespace Vostrel
