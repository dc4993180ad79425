/*
 * Registers the currency label with the engine and describes it through its base.
 */
#include "Core/Views/VSLCurrencyTextComponent.h"

namespace Vostrel {

void VSLCurrencyTextComponent::Describe(Description<VSLCurrencyTextComponent>& d) { d.Base<VSLTextComponent>(); }

const Registered<VSLCurrencyTextComponent> registeredCurrencyText;

}  // namespace Vostrel
