#pragma once

#include <map>

#include "Core/BaseMono/VSLSingleton.h"
#include "Core/GeneralData/IVSLDownloadManager.h"

namespace Vostrel {

// Opens bundles straight from the content server. Each is downloaded once a run.
class DownloadManager : public VSLSingleton<DownloadManager>, public IVSLDownloadManager {
 public:
  void Init() override;
  Task<Ref<Bundle>> RequestAssetBundle(std::string bundleName, std::int32_t bundleVersion) override;

 private:
  // Those that are open or on their way.
  std::map<std::string, Task<Ref<Bundle>>> _bundles;
};

}  // namespace Vostrel
