#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Engine/Assets/Asset.h"

namespace Vostrel {

// One of the layers of the main canvas, which lie behind each other.
class VSLViewLayer : public Asset {
 public:
  std::string layerName, layerID;
  static void Describe(Description<VSLViewLayer>& d) { d.Fields<&VSLViewLayer::layerName, &VSLViewLayer::layerID>(); }
};

ENUMERATION(VSLViewResolutionTypeEnum, New, Old)

// Says where in the main canvas a view belongs, and can bring it there by itself.
class VSLViewType : public VSLBaseMono {
 public:
  Ref<VSLViewLayer> selectedLayer;
  VSLViewResolutionTypeEnum viewResolutionType = VSLViewResolutionTypeEnum::New;
  bool keepOriginalScale = false;

  void OnCreated() override;
  void OnStart() override;
  static void Describe(Description<VSLViewType>& d);

 private:
  void MoveToLayer();

  bool _moveToLayerOnCreation = false, _moveToLayerOnStartup = false;
};

}  // namespace Vostrel
