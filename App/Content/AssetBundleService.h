#pragma once

#include <map>
#include <span>

#include "Core/Base/VSLSingletonNonMono.h"
#include "Engine/Data/OrderedMap.h"
#include "Engine/Loop/Task.h"

namespace Vostrel {

// A version of a bundle, for clients from that build on.
struct BundleInfo {
  std::int32_t MinimumVersion = 0, Version = 0;
  static void Describe(Description<BundleInfo>& d);
};

struct BundlesCache {
  OrderedMap<std::string, std::vector<BundleInfo>> BundlesVersions;  // by the bundles' names
  static void Describe(Description<BundlesCache>& d);
};

// "lobby_art+12": {"timeStamp": "...", "size": "..."}
using BundlesMetadata = std::map<std::string, std::map<std::string, std::string>>;

// Which version of each bundle this client uses, and whether a copy that it keeps is still the server's.
class AssetBundleService : public VSLSingletonNonMono<AssetBundleService> {
 public:
  // Loads the manifest: the server's, else the last one that was had, else that which came with the game. False when
  // there is none.
  Task<bool> Initialize();
  // Takes the manifest of an earlier run, without asking the server.
  bool UseKeptManifest();
  const std::optional<BundlesCache>& Manifest() const { return _bundlesCache; }
  void SetManifest(BundlesCache manifest) { _bundlesCache = std::move(manifest); }

  // The version with the highest requirement that this client meets; null when there is none.
  const BundleInfo* GetBundleInfo(const std::string& bundleName) const;
  std::int32_t GetBundleVersion(const std::string& bundleName) const;  // -1: none
  static const BundleInfo* GetSuitableBundleInfo(std::span<const BundleInfo> infos, std::int32_t clientVersion);
  std::int32_t GetClientVersion() const;

  // ---- Metadata, by names such as "lobby_art+12"
  void SetServerBundlesMetadata(BundlesMetadata metadata) { _bundlesMetadata = std::move(metadata); }
  void LoadMetadataCache();  // also done when the service is made
  // Called for each bundle that was stored.
  void UpdateCachedBundleMetadata(const std::string& versionName);
  bool IsStoredCopyFresh(const std::string& versionName) const;
  double GetBundleSize(const std::string& versionName) const;  // bytes; 0 when it isn't known

  void Init() override { LoadMetadataCache(); }

 private:
  Task<bool> LoadManifest();
  Task<> SaveMetadata();

  std::optional<BundlesCache> _bundlesCache;
  std::optional<Task<bool>> _loading;
  std::optional<BundlesMetadata> _bundlesMetadata;
  BundlesMetadata _cachedBundlesMetadata;
  bool _savesMetadata = false;
};

}  // namespace Vostrel
