#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Core/Content/VSLAssetRequests.h"
#include "Engine/UI/Image.h"

namespace Vostrel {

// Fills an image with a sprite of a bundle. Init may come again at any time; the last one counts.
class VSLImageLoaderComponent : public VSLBaseMonoOf<VSLAssetConfigData> {
 public:
  Ref<Image> image;  // none: the node's own

  using VSLBaseMonoOf::Init;
  void Init(VSLAssetConfigData config) override;
  static void Describe(Description<VSLImageLoaderComponent>& d);

 private:
  Ref<IVSLAssetFactoryService> _factory;
  VSLAssetRequests _requests;
};

// Gives several images and texts one material of a bundle.
class VSLMaterialsLoaderComponent : public VSLBaseMonoOf<VSLAssetConfigData> {
 public:
  std::vector<Ref<Graphic>> graphics;

  using VSLBaseMonoOf::Init;
  void Init(VSLAssetConfigData config) override;
  static void Describe(Description<VSLMaterialsLoaderComponent>& d);

 private:
  Ref<IVSLAssetFactoryService> _factory;
  VSLAssetRequests _requests;
};

}  // namespace Vostrel
