#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// Names a bundle.
struct VSLBundleConfigData {
  std::string BundlePath;
  std::int32_t BundleVersion = 1;

  static void Describe(Description<VSLBundleConfigData>& d) {
    d.Wire<&VSLBundleConfigData::BundlePath>("bundle_path");
    d.Wire<&VSLBundleConfigData::BundleVersion>("bundle_version");
  }
};

// The first two parts of "bundle/asset" or "sheet/sprite"; what follows is left out. An exception without a slash.
std::pair<std::string, std::string> SplitAssetPath(const std::string& path);

// Names an asset of a bundle. A sprite of a sheet is called "sheet/sprite".
struct VSLAssetConfigData {
  VSLAssetConfigData() = default;
  VSLAssetConfigData(std::string bundle, std::string asset, std::int32_t version = 1)
      : BundlePath(std::move(bundle)), Version(version), AssetName(std::move(asset)) {}
  VSLAssetConfigData(const VSLBundleConfigData& bundle, std::string asset)
      : VSLAssetConfigData(bundle.BundlePath, std::move(asset), bundle.BundleVersion) {}

  std::string BundlePath;
  std::int32_t Version = 1;
  std::string AssetName;
  Callback<> OnAssetLoaded;  // for the views that show the asset

  std::string AssetPath() const { return BundlePath + "/" + AssetName; }
  friend bool operator==(const VSLAssetConfigData& a, const VSLAssetConfigData& b) {
    return a.BundlePath == b.BundlePath && a.AssetName == b.AssetName && a.Version == b.Version;
  }

  static void Describe(Description<VSLAssetConfigData>& d) {
    d.Wire<&VSLAssetConfigData::BundlePath>("bundle_path");
    d.Wire<&VSLAssetConfigData::Version>("bundle_version");
    d.Wire<&VSLAssetConfigData::AssetName>("asset_name");
  }
};

}  // namespace Vostrel

template <>
struct std::hash<Vostrel::VSLAssetConfigData> {
  std::size_t operator()(const Vostrel::VSLAssetConfigData& data) const {
    const std::hash<std::string> text;
    return (text(data.BundlePath) * 16777619 ^ static_cast<std::size_t>(data.Version)) * 16777619 ^ text(data.AssetName);
  }
};
