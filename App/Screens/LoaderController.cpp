#include "App/Screens/LoaderController.h"

namespace Vostrel {

const Registered<LoaderController> registered;

std::uint64_t LoaderController::Show(VSLLoaderType type) {
  _animator->SetInteger("Type", static_cast<int>(type));
  _animator->SetBool("Show", true);
  _waiting.insert(++_last);
  return _last;
}

void LoaderController::End(std::uint64_t wait) {
  if (_waiting.erase(wait) > 0 && _waiting.empty()) Clear();
}

void LoaderController::Clear() {
  _waiting.clear();
  _animator->SetBool("Show", false);
}

}  // namespace Vostrel
