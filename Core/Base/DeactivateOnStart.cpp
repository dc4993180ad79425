#include "Core/Base/DeactivateOnStart.h"

namespace Vostrel {
namespace {
const Registered<DeactivateOnStart> registered;
}
}  // namespace Vostrel
