/*
 * Names the wire keys of an entry and of a whole panel, and splits single entries into the panel's
 * parallel lists.
 */
#include "Core/Views/VSLGeneralPanelInfoData.h"

namespace Vostrel {

void VSLGeneralInfoSingleData::Describe(Description<VSLGeneralInfoSingleData>& d) {
  using T = VSLGeneralInfoSingleData;
  d.Wire<&T::Text>("general_text");
  d.Wire<&T::AssetConfigData>("general_asset_config_data");
  d.Wire<&T::ImageConfigData>("general_image_config_data");
  d.Wire<&T::MaterialConfigData>("general_material_config_data");
}

// Appends to all four lists, even when a config is empty. Skipping one would shift the later
// entries of that list, and an index would no longer mean the same entry in each.
void VSLGeneralPanelInfoData::AddInfoData(const VSLGeneralInfoSingleData& data) {
  Texts.push_back(data.Text);
  AssetsConfigs.push_back(data.AssetConfigData);
  ImagesConfigs.push_back(data.ImageConfigData);
  MaterialsConfigs.push_back(data.MaterialConfigData);
}

void VSLGeneralPanelInfoData::Describe(Description<VSLGeneralPanelInfoData>& d) {
  using T = VSLGeneralPanelInfoData;
  d.Wire<&T::Texts>("generic_texts");
  d.Wire<&T::AssetsConfigs>("generic_assets_configs");
  d.Wire<&T::ImagesConfigs>("generic_images_configs");
  d.Wire<&T::MaterialsConfigs>("generic_materials_configs");
}

}  // namespace Vostrel
