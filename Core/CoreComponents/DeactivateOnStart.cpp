/*
 * Registers DeactivateOnStart by constructing a constant at namespace scope.
 */
#include "Core/CoreComponents/DeactivateOnStart.h"

namespace Vostrel {
namespace {
const Registered<DeactivateOnStart> registered;
}
}  // namespace Vostrel
