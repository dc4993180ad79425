#include "App/Screens/LoaderController.h"

namespace Vostrel {

const Registered<LoaderController> registered;

void LoaderController::Show(VSLLoaderType type) {
  _animator->SetInteger("Type", static_cast<int>(type));
  _animator->SetBool("Show", true);
}

}  // namespace Vostrel
