#include "App/Dialogs/MaintenanaceDialog.h"

namespace Vostrel {

const Registered<MaintenanaceDialog> registered;

}  // namespace Vostrel
