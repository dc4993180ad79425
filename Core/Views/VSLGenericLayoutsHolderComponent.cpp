/*
 * Switches on the node at index amount - 1, so 3 shows layouts[2], and keeps it for OnReset to
 * hide.
 */
#include "Core/Views/VSLGenericLayoutsHolderComponent.h"

namespace Vostrel {

const Registered<VSLGenericLayoutsHolderComponent> registered;

void VSLGenericLayoutsHolderComponent::Init(int amount) {
  VSLBaseMonoOf::Init(amount);
  // A count without a layout, such as 0, leaves the current one as it is.
  if (amount < 1 || amount > static_cast<int>(layouts.size())) return;
  _currentActiveLayout = layouts[static_cast<std::size_t>(amount) - 1];
  _currentActiveLayout->SetActive(true);
}

void VSLGenericLayoutsHolderComponent::OnReset() {
  if (_currentActiveLayout) _currentActiveLayout->SetActive(false);
  _currentActiveLayout = nullptr;
  VSLBaseMonoOf::OnReset();
}

FIELDS_OF(VSLBaseMonoOf, VSLGenericLayoutsHolderComponent, &T::layouts)

}  // namespace Vostrel
