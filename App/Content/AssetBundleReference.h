#pragma once

#include "Core/Content/AssetBundlesUtils.h"

namespace Vostrel {

// What the client knows of a bundle.
struct AssetBundleReference {
  std::string name;
  std::int32_t version = 0;  // 0: not known yet
  Ref<Bundle> assetBundle;   // while it is open
  std::string url;
  std::uint32_t crc = 0;
  double sizeBytes = 0;  // expected
  bool dirty = false;    // it must be downloaded again
  bool isNew = false;    // it was downloaded since the server last told what it has
  std::string error;     // why its address could not be had

  // "album+3"
  std::string VersionName() const { return AssetBundlesUtils::GetPartialName(name, version); }
};

}  // namespace Vostrel
