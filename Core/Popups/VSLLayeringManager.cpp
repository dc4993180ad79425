/*
 * Puts views under the proper layer node of the main canvas, and clears that canvas. A VSLViewType
 * asks the popup service for the canvas when it is created or started, as its flags say, and hands
 * over its node; SetParentLayerToView then reads the same component to choose the layer.
 */
#include "Core/Popups/VSLLayeringManager.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {
namespace {

const Registered<VSLViewLayer, VSLViewType, VSLLayeringManager> registered;

// Stretches the view over the whole layer: anchors at opposite corners and zero offsets. The
// parent is set first, as the other values are relative to it.
void Place(Node& view, Node& layer, bool keepScale) {
  view.SetParent(&layer);
  if (!keepScale) view.SetScale({1, 1, 1});
  view.SetAnchors({0, 0}, {1, 1});
  view.SetLocalPosition({});
  view.SetOffsets({}, {});
}

}  // namespace

FIELDS(LayerPair, &T::ViewLayer, &T::NewLayer, &T::OldLayer)

void VSLViewType::OnCreated() {
  if (_moveToLayerOnCreation) MoveToLayer();
}
void VSLViewType::OnStart() {
  if (_moveToLayerOnStartup) MoveToLayer();
}
void VSLViewType::MoveToLayer() {
  const auto popupService = GetService<IVSLPopupService>();
  if (!popupService) return;
  if (const auto canvas = popupService->MainCanvas()) canvas->SetParentLayerToView(GetNode());
}

void VSLViewType::Describe(Description<VSLViewType>& d) {
  d.Base<VSLBaseMono>().Field<&VSLViewType::selectedLayer>({.optional = true});
  d.Fields<&VSLViewType::viewResolutionType, &VSLViewType::keepOriginalScale, &VSLViewType::_moveToLayerOnCreation,
           &VSLViewType::_moveToLayerOnStartup>();
}

void VSLLayeringManager::OnCreated() {
  const auto count = static_cast<std::int32_t>(_layerPairs.size());
  // With index 2 and just two pairs, the last pair, index 1, becomes the default.
  if (_defaultLayerIndex < count) return;
  VSLLogger::LogException(
      Format("VSLLayeringManager _layerPairs length is {0} less than _defaultLayerIndex {1}", count, _defaultLayerIndex));
  _defaultLayerIndex = count - 1;
}

void VSLLayeringManager::SetParentLayerToView(Node& view) {
  const auto* type = view.Get<VSLViewType>();
  if (type && type->selectedLayer) {
    for (const auto& pair : _layerPairs) {
      // Layers are compared by name, so the view and the pair may refer to different layer
      // objects. The first match wins.
      if (!pair.ViewLayer || pair.ViewLayer->layerName != type->selectedLayer->layerName) continue;
      const bool isNew = type->viewResolutionType == VSLViewResolutionTypeEnum::New;
      return Place(view, isNew ? *pair.NewLayer : *pair.OldLayer, type->keepOriginalScale);
    }
    VSLLogger::LogWarning("Invalid selected view layer");
  }
  // Also reached when the named layer is not in the list. The scale is reset here even if the view
  // asks to keep it.
  Place(view, *_layerPairs.at(_defaultLayerIndex).OldLayer, false);
}

void VSLLayeringManager::CleanMainCanvas() {
  for (const auto& canvas : {_oldCanvas, _newCanvas, _pachinkoCanvas}) {
    if (!canvas) continue;
    for (const auto& layer : canvas->GetNode().Children()) {
      for (const auto& view : layer->Children()) {
        if (!view->Get<IVSLPopupComponent>()) Destroy(view.get());
      }
    }
  }
}

void VSLLayeringManager::Describe(Description<VSLLayeringManager>& d) {
  using T = VSLLayeringManager;
  d.Base<VSLBaseMono>().Implements<IVSLLayeringManager>();
  d.Fields<&T::_layerPairs, &T::_oldCanvas, &T::_newCanvas, &T::_pachinkoCanvas, &T::_defaultLayerIndex>();
}

}  // namespace Vostrel
