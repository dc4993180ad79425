#pragma once

#include "Core/Popups/IVSLLayeringManager.h"
#include "Core/Popups/VSLViewType.h"
#include "Engine/UI/Canvas.h"

namespace Vostrel {

// A layer's places in the canvases for views of the newer and of the older design.
struct LayerPair {
  Ref<VSLViewLayer> ViewLayer;
  Ref<Node> NewLayer, OldLayer;
  static void Describe(Description<LayerPair>& d);
};

// Stands on the main canvas, which lives through all screens.
class VSLLayeringManager : public VSLBaseMono, public IVSLLayeringManager {
 public:
  void OnCreated() override;
  Node& LayeringObject() const override { return GetNode(); }
  void SetParentLayerToView(Node& view) override;
  void CleanMainCanvas() override;
  static void Describe(Description<VSLLayeringManager>& d);

 private:
  std::vector<LayerPair> _layerPairs;
  Ref<Canvas> _oldCanvas, _newCanvas, _pachinkoCanvas;
  std::int32_t _defaultLayerIndex = 2;  // for views that name no layer
};

}  // namespace Vostrel
