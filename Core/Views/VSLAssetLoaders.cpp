/*
 * Requests a sprite or a material for the given config and puts it on the UI parts once it
 * arrives. Both loaders follow the same steps: base Init, a restart of the requests, then a new
 * request with a function that applies the result and the config's own callback.
 */
#include "Core/Views/VSLAssetLoaders.h"

#include "Core/Helpers/OwnParts.h"
#include "Engine/Render/Material.h"

namespace Vostrel {
namespace {

const Registered<VSLImageLoaderComponent, VSLMaterialsLoaderComponent> registered;

}  // namespace

void VSLImageLoaderComponent::Init(VSLAssetConfigData config) {
  // The config is passed on without a move, as the request and its callback still read it below.
  VSLBaseMonoOf::Init(config);
  _requests.Restart();
  const auto show = [this](const Ref<Sprite>& sprite) {
    // The image is looked up when the sprite arrives, not when it is requested, and a missing one
    // is skipped.
    if (Image* shown = NamedOrOwn(image, *this)) shown->sprite = sprite;
  };
  _requests.Show(*this, _factory->RequestSpriteLoadFromAtlas(config), show, config.OnAssetLoaded);
}

void VSLImageLoaderComponent::Describe(Description<VSLImageLoaderComponent>& d) {
  using T = VSLImageLoaderComponent;
  d.Base<VSLBaseMonoOf>().Optional<&T::image>().Injected<&T::_factory>();
}

void VSLMaterialsLoaderComponent::Init(VSLAssetConfigData config) {
  VSLBaseMonoOf::Init(config);
  _requests.Restart();
  const auto show = [this](const Ref<Material>& material) {
    for (const auto& graphic : graphics) {
      // Empty entries are skipped; the others share the one material.
      if (graphic) graphic->material = material;
    }
  };
  _requests.Show(*this, _factory->RequestAssetLoad<Material>(config), show, config.OnAssetLoaded);
}

void VSLMaterialsLoaderComponent::Describe(Description<VSLMaterialsLoaderComponent>& d) {
  using T = VSLMaterialsLoaderComponent;
  d.Base<VSLBaseMonoOf>().Fields<&T::graphics>().Injected<&T::_factory>();
}

}  // namespace Vostrel
