/*
 * Registers the reconnect component and describes its spinner as a field.
 */
#include "Features/Table/Panels/ReconnectPanelController.h"

namespace Vostrel {
namespace {

const Registered<ReconnectPanelController> registered;

}  // namespace

FIELDS_OF(Component, ReconnectPanelController, &T::spinner)

}  // namespace Vostrel
