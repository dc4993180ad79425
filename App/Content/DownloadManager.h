#pragma once

#include <map>

#include "App/Content/AssetBundleReference.h"
#include "App/Content/AssetBundleService.h"
#include "App/Content/ServerEssentialBundlesData.h"
#include "Core/Base/VSLSingleton.h"
#include "Core/Content/IVSLDownloadManager.h"
#include "Core/Content/VSLDownloadableResult.h"
#include "Core/Dialogs/VSLBaseDialog.h"
#include "Engine/Net/Http.h"

namespace Vostrel {

// All content that isn't built in. A bundle comes from memory, from the device or from the server, in this order; one
// that has changed on the server is fetched again. AssetBundleService says which version is the right one.
class DownloadManager : public VSLSingleton<DownloadManager>, public IVSLDownloadManager {
 public:
  // ---- Bundles
  // Fetches a bundle in the version that the manifest names, whatever version is asked for.
  Task<Ref<Bundle>> RequestAssetBundle(std::string bundleName, std::int32_t bundleVersion = 1) override;
  // Waits for a bundle that one can't do without. None when that takes longer than so many seconds.
  Task<Ref<Bundle>> WaitForAssetBundle(std::string name, double longest = std::numeric_limits<double>::infinity());
  // A bundle that the boot has fetched, without the network. It may be an old one, and is dirty then.
  Ref<Bundle> GetAssetBundle(const std::string& name);
  // Downloads a bundle even if the device has it. Requests during the download share it.
  Task<VSLDownloadableResult> DownloadAssetBundle(std::string name);
  // Makes do with another version of a bundle. False when there is none on the device either.
  bool UseOtherVersion(const std::string& name);
  // Downloads a bundle to the device without opening it.
  Task<> FetchAssetBundle(std::string name, std::int32_t version);
  // Closes a bundle in the next frame.
  Task<> UnloadBundleInNextFrame(Ref<Bundle> bundle, bool unloadAllLoadedObjects);

  // ---- What is known of them
  bool IsAssetBundleDirty(const std::string& name) const;
  float GetDownloadProgress(const std::string& name) const;                  // 1 when it isn't downloading
  std::int32_t GetBundleVersionFromName(const std::string& name) const;      // -1: none
  std::int32_t GetBundleVersionFromManifest(const std::string& name) const;  // -1: it has none for this client
  bool BundleDownloadedLocally(const std::string& name, std::int32_t version, bool isAlsoCheckDownloadComplete = false) const;
  // Whether the right versions of all of them are on the device.
  bool BundlesDownloadedLocally(const std::vector<std::string>& names) const;

  // ---- What the boot learns from the server
  void SetServerBundlesVersions(BundlesCache manifest);
  void SetServerBundlesMetadata(BundlesMetadata metadata);
  void SetServerEssentialBundles(ServerEssentialBundlesData data);
  // Finds out which of these must be fetched again. One such task runs at a time.
  Task<VSLDownloadableResult> UpdateAssetBundleData(std::vector<std::string> names);
  // Whether bundles that have changed are fetched anew from time to time.
  void UpdateDirtyBundlesAutomatically(bool isOn) { _updateDirtyBundlesAutomatically = isOn; }

  // ---- Assets of bundles that are there. None, with a report, when there is no such asset.
  template <class T>
  Ref<T> GetAssetFromBundle(const std::string& assetName, const std::string& bundleName, bool unloadAfter = false) {
    return dynamic_cast<T*>(LoadAsset(TypeOf<T>(), assetName, bundleName, unloadAfter).Get());
  }
  // Copies a template of a bundle. The copy is inactive.
  Ref<Node> CopyFromBundle(const std::string& assetName, const std::string& bundleName, Node* parent, bool unloadAfter = false);
  Ref<VSLBaseDialog> FetchDialogFromBundle(const std::string& assetName, const std::string& bundleName, VSLDialogsEnum dialogType,
                                           bool unloadAfter = false);

  void Init() override;
  void OnUpdate() override;
  static void Describe(Description<DownloadManager>& d);

 private:
  struct RunningDownload {
    Task<VSLDownloadableResult> task;
    HttpProgress received;
    float progress = 0;  // as shown: it follows the real progress smoothly
  };

  AssetBundleReference* Find(const std::string& name);
  const AssetBundleReference* Find(const std::string& name) const;
  bool IsDownloading(const std::string& name) const;
  void Load(AssetBundleReference& reference);
  void FetchDirtyBundles();
  Task<VSLDownloadableResult> Fetch(std::string name);
  Task<HttpAnswer> Download(const AssetBundleReference& reference);
  static bool Open(AssetBundleReference& reference, const std::string& bytes);
  Task<VSLDownloadableResult> Refresh(std::vector<std::string> names);
  Ref<Object> LoadAsset(const TypeInfo& type, const std::string& assetName, const std::string& bundleName, bool unloadAfter);

  std::map<std::string, AssetBundleReference> _references;
  std::map<std::string, RunningDownload> _downloads;
  std::optional<Task<VSLDownloadableResult>> _refreshing;
  std::shared_ptr<StorageManager> _storage;
  std::int64_t _lastStart = 0;  // frame in which a download began
  bool _updateDirtyBundlesAutomatically = false;
};

}  // namespace Vostrel
