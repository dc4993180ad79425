#pragma once

#include "Core/Content/VSLAssetConfigData.h"

namespace Vostrel {

// One line of a panel: a text with what belongs to it.
struct VSLGeneralInfoSingleData {
  std::string Text;
  VSLAssetConfigData AssetConfigData, ImageConfigData, MaterialConfigData;
  static void Describe(Description<VSLGeneralInfoSingleData>& d);
};

// What a panel shows, as the server or a feature tells it. Each entry goes to the part of the panel with its index.
struct VSLGeneralPanelInfoData {
  std::vector<std::string> Texts;
  std::vector<VSLAssetConfigData> AssetsConfigs, ImagesConfigs, MaterialsConfigs;

  void AddInfoData(const VSLGeneralInfoSingleData& data);
  static void Describe(Description<VSLGeneralPanelInfoData>& d);
};

}  // namespace Vostrel
