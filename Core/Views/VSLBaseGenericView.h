#pragma once

#include "Core/Views/IVSLPanel.h"
#include "Core/Views/VSLAssetLoaders.h"
#include "Core/Views/VSLGeneralPanelInfoData.h"
#include "Core/Views/VSLPageDisplayComponent.h"
#include "Core/Views/VSLTextComponent.h"

namespace Vostrel {

// A panel filled from data. Texts, assets, pictures and materials go to its parts in order, up to the end of the shorter list.
class VSLBaseGenericView : public VSLBaseMonoOf<VSLGeneralPanelInfoData>, public IVSLPanel {
 public:
  void Init() override { VSLBaseMonoOf::Init(); }
  void Init(VSLGeneralPanelInfoData data) override;
  void InitAndShow(VSLGeneralPanelInfoData data);

  void TryShow() override;
  void Hide(bool instantly) override;
  bool IsPanelActive() const { return pageDisplayComponent->IsPanelActive(); }
  bool IsInTransition() const { return pageDisplayComponent->IsInTransition; }

  static void Describe(Description<VSLBaseGenericView>& d);

 protected:
  virtual void OnShowComplete();
  virtual void OnHideComplete() {}

  virtual void SetInfoTexts();
  virtual void SetAssets();
  virtual void SetAsset(const VSLAssetConfigData& asset, std::size_t index);
  virtual void SetImages();
  virtual void SetMaterials();

  Ref<IVSLAssetFactoryService> _factoryService;
  std::vector<Ref<VSLTextComponent>> infoText;
  std::vector<Ref<Node>> assetsRootHolders;
  std::vector<Ref<VSLImageLoaderComponent>> imagesLoaders;
  std::vector<Ref<VSLMaterialsLoaderComponent>> materialsLoaders;
  Ref<VSLPageDisplayComponent> pageDisplayComponent;
  Ref<Node> TempAsset;  // the asset created last

 private:
  VSLAssetRequests _requests;
  std::vector<Ref<Node>> _shownAssets;
};

}  // namespace Vostrel
