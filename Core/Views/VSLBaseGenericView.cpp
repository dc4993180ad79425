/*
 * Fills a panel's parts from its data and passes showing and hiding on to the page display
 * component. Init hands the data to the base class, and the setters then read it from
 * InjectedData. Created assets are remembered, so that a later Init can remove them before it
 * requests new ones.
 */
#include "Core/Views/VSLBaseGenericView.h"

#include "Core/Base/Impressions.h"
#include "Core/Helpers/Collections.h"

namespace Vostrel {
namespace {

const Registered<VSLBaseGenericView> registered;

}  // namespace

void VSLBaseGenericView::Init(VSLGeneralPanelInfoData data) {
  // Has to come first, since the data is moved away here and the setters use InjectedData.
  VSLBaseMonoOf::Init(std::move(data));
  SetInfoTexts();
  SetAssets();
  SetImages();
  SetMaterials();
}

void VSLBaseGenericView::InitAndShow(VSLGeneralPanelInfoData data) {
  Init(std::move(data));
  // Showing does not wait for requested assets to arrive.
  TryShow();
}

// ---- Showing

void VSLBaseGenericView::TryShow() { pageDisplayComponent->TryShow({this, &VSLBaseGenericView::OnShowComplete}); }

void VSLBaseGenericView::Hide(bool instantly) { pageDisplayComponent->TryHide(instantly, {this, &VSLBaseGenericView::OnHideComplete}); }

// An override that does not call this one drops the impression report.
void VSLBaseGenericView::OnShowComplete() { ReportImpression(*this); }

// ---- Filling

void VSLBaseGenericView::SetInfoTexts() { VSLTextsExtensions::SetTexts(infoText, InjectedData.Texts); }

void VSLBaseGenericView::SetAssets() {
  _requests.Restart();
  // The list is emptied before the nodes are destroyed, so it never holds assets of the former
  // data while new ones are added.
  for (const auto& asset : std::exchange(_shownAssets, {})) Engine::Destroy(asset.Get());
  const auto& assets = InjectedData.AssetsConfigs;
  // With three assets and two holders, the third asset is not even requested.
  for (std::size_t i = 0; i < std::min(assets.size(), assetsRootHolders.size()); ++i) SetAsset(assets[i], i);
}

void VSLBaseGenericView::SetAsset(const VSLAssetConfigData& asset, std::size_t index) {
  // The holder is looked up by index when the asset arrives, so assetsRootHolders must not shrink
  // in the meantime.
  _requests.Show(*this, _factoryService->RequestAssetCreate<Node>(asset), [this, index](const Ref<Node>& created) {
    TempAsset = created;
    _shownAssets.push_back(created);
    created->SetParent(assetsRootHolders[index].Get(), Keep::LocalPlacement);
    created->SetAnchoredPosition({});
  });
}

void VSLBaseGenericView::SetImages() { InitComponentsWithData(imagesLoaders, InjectedData.ImagesConfigs); }

void VSLBaseGenericView::SetMaterials() { InitComponentsWithData(materialsLoaders, InjectedData.MaterialsConfigs); }

void VSLBaseGenericView::Describe(Description<VSLBaseGenericView>& d) {
  using T = VSLBaseGenericView;
  d.Base<VSLBaseMonoOf>().Implements<IVSLPanel>().Injected<&T::_factoryService>();
  d.Optional<&T::infoText, &T::assetsRootHolders, &T::imagesLoaders, &T::materialsLoaders>();
  d.Fields<&T::pageDisplayComponent>();
  d.Methods<&T::TryShow, &T::Hide>();
}

}  // namespace Vostrel
