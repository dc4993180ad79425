#pragma once

#include "Core/Content/IVSLContentStore.h"

namespace Vostrel {

struct AssetBundleReference;

// Where bundles and single files come from: nowhere yet, the content server, or the file store.
ENUMERATION(AssetDownloadEndpoint, ServerConfig, AmazonWebService, FirebaseWebService)
// How the boot fetches several bundles.
enum class AssetDownloadMethod : std::int32_t { Fifo, Parallel };
inline auto Members(AssetDownloadMethod) { return Enumerate<AssetDownloadMethod::Fifo, AssetDownloadMethod::Parallel>(); }

struct AssetDownloadRule {
  AssetDownloadEndpoint endpoint = AssetDownloadEndpoint::ServerConfig;
  AssetDownloadMethod method = AssetDownloadMethod::Parallel;
  static void Describe(Description<AssetDownloadRule>& d);
};

// Addresses on the content server. The settings "content.DEV" and "content.PRO" say where it is.
namespace AwsStorageManager {

std::string GetRootStoragePath();  // by the configuration's server type
std::string GetManifestUrl(const std::string& folder, const std::string& colour = {});
std::string GetAssetBundleFileUrl(const std::string& file);
std::string GetDirectAssetsFileUrl(const std::string& path, const std::string& file);

}  // namespace AwsStorageManager

// Single files, by the rule that the server gives at the start.
class StorageManager : public Object, public IVSLContentStore {
 public:
  static inline AssetDownloadRule assetDownloadRule;

  std::string RootLocation() const override { return AwsStorageManager::GetRootStoragePath(); }
  Task<std::string> GetBytesTask(std::string path, std::string file) override;

  // Fills in the address of that version, and what the store knows of its size and checksum.
  static Task<> GetBundleData(std::string name, std::int32_t version, std::shared_ptr<AssetBundleReference> reference);
};

}  // namespace Vostrel
