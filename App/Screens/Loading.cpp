/*
 * Ties one wait of the loader to the lifetime of an object.
 */
#include "App/Screens/Loading.h"

#include "App/Screens/HUDManager.h"

namespace Vostrel {

Loading::Loading(VSLLoaderType type) : _id(LoaderController::Instance()->Show(type)) {
  if (const auto screen = Hud().CurrentScreen()) screen->EnableUI(true);
}

Loading::~Loading() {
  // The loader may be gone before this object.
  if (auto* loader = World::Find<LoaderController>()) loader->End(_id);
}

}  // namespace Vostrel
