/*
 * Describes and registers a component that adds no fields to its base.
 */
#include "Core/Base/DeactivateOnStart.h"

namespace Vostrel {

void DeactivateOnStart::Describe(Description<DeactivateOnStart>& d) { d.Base<Component>(); }

namespace {
const Registered<DeactivateOnStart> registered;
}
}  // namespace Vostrel
