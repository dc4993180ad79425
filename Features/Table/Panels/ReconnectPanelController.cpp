#include "Features/Table/Panels/ReconnectPanelController.h"

namespace Vostrel {
namespace {

const Registered<ReconnectPanelController> registered;

}  // namespace
}  // namespace Vostrel
