/*
 * Changes the screen by way of a short-lived loader object. The service creates the loader and
 * gives it the target screen and a callback; the loader loads the scene, calls back so that the
 * service records the screen, and goes away.
 */
#include "Core/Services/VSLScreenService.h"

#include "Engine/Assets/Scenes.h"

namespace Vostrel {
namespace {

const Registered<VSLScreenLoader> registered;

}  // namespace

void VSLScreenLoader::Describe(Description<VSLScreenLoader>& d) { d.Base<VSLBaseMonoOf>(); }

void VSLScreenService::Describe(Description<VSLScreenService>& d) {
  d.Base<VSLBaseService>().Implements<IVSLScreenService>().Injected<&VSLScreenService::_factoryService>();
}

Task<> VSLScreenService::Change(VSLScreenType screenType) {
  const Ref<VSLScreenService> self = this;
  const Ref<VSLScreenLoader> loader = co_await _factoryService->RequestAssetCreate<VSLScreenLoader>("General/ScreenDefaultLoader");
  const Callback<> changed = [self, screenType] { self->OnScreenChanged(screenType); };
  loader->Init({screenType, changed});
}

void VSLScreenLoader::Init(VSLScreenLoaderData injectedData) {
  VSLBaseMonoOf::Init(std::move(injectedData));
  // The loader's node must outlive the scene it was created in, or nothing would be left to hear
  // that the new one has loaded.
  World::SurviveScenes(GetNode());
  LoadScene();
}

void VSLScreenLoader::LoadScene() {
  // Subscribed before the load begins, so that its end can't be missed.
  Own(Scenes::OnLoaded().Subscribe(this, &VSLScreenLoader::OnSceneLoaded));
  Scenes::Load(EnumName(InjectedData.ScreenType));
}

void VSLScreenLoader::OnSceneLoaded(const std::string&) {
  InjectedData.OnScreenChanged.SafeInvoke();
  Destroy(&GetNode());
}

}  // namespace Vostrel
