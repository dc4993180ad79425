#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Assets/Assets.h"

namespace Vostrel {

// Where the bundles come from that aren't built in.
class IVSLDownloadManager {
 public:
  virtual ~IVSLDownloadManager() = default;

  // Fetches and opens a bundle; none when it can't be had.
  virtual Task<Ref<Bundle>> RequestAssetBundle(std::string bundleName, std::int32_t bundleVersion) = 0;

  // The game's download manager; none while there isn't one.
  static inline Ref<IVSLDownloadManager> Current;
};

}  // namespace Vostrel
