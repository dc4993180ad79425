/*
 * Composes addresses on the content server and sends requests for bundles and single files to the
 * endpoint in the shared assetDownloadRule. That rule must be set first: while it says
 * ServerConfig, GetBundleData leaves the reference as it is and GetBytesTask throws.
 */
#include "App/Content/StorageManager.h"

#include "App/Content/AssetBundleReference.h"
#include "App/Content/FirebaseStorageManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Content/AssetBundlesUtils.h"
#include "Core/Content/DravikStorageUtils.h"
#include "Core/Helpers/Platform.h"
#include "Engine/Data/Settings.h"

namespace Vostrel {
namespace {

std::string RootOf(std::string_view serverType) { return Settings::Get("content." + std::string(serverType)); }

}  // namespace

FIELDS(AssetDownloadRule, &T::endpoint, &T::method)

std::string AwsStorageManager::GetRootStoragePath() {
  const bool isDevelopment = Models().configData.assetBundleServerType == "DEV";
  return RootOf(isDevelopment ? "DEV" : "PRO");
}

std::string AwsStorageManager::GetManifestUrl(const std::string& folder, const std::string& colour) {
  // The colour picks the server here, not the configuration's server type. Without one it is PRO;
  // folder "12" with colour "blue" gives the DEV root followed by
  // "/AssetBundles/blue/Versions/12/manifest.json".
  const auto root = colour.empty() ? RootOf("PRO") + "/AssetBundles" : RootOf("DEV") + "/AssetBundles/" + colour;
  return root + "/Versions/" + folder + "/manifest.json";
}

std::string AwsStorageManager::GetAssetBundleFileUrl(const std::string& file) {
  return GetRootStoragePath() + "/AssetBundles/" + VSLGeneralUtils::GetPlatformName() + "/" + file;
}

std::string AwsStorageManager::GetDirectAssetsFileUrl(const std::string& path, const std::string& file) {
  return GetRootStoragePath() + "/DirectAssets/" + path + "/" + file;
}

Task<std::string> StorageManager::GetBytesTask(std::string path, std::string file) {
  if (assetDownloadRule.endpoint != AssetDownloadEndpoint::AmazonWebService) {
    throw std::runtime_error("Single files come from the content server alone");
  }
  co_return co_await DravikStorageUtils::DownloadFile(AwsStorageManager::GetDirectAssetsFileUrl(path, file));
}

Task<> StorageManager::GetBundleData(std::string name, std::int32_t version, std::shared_ptr<AssetBundleReference> reference) {
  switch (assetDownloadRule.endpoint) {
    case AssetDownloadEndpoint::ServerConfig: co_return;
    case AssetDownloadEndpoint::AmazonWebService:
      // Only the address is filled in on this way; size and checksum keep the values that the
      // reference came with.
      reference->url = AwsStorageManager::GetAssetBundleFileUrl(AssetBundlesUtils::GetPartialWebName(name, version));
      co_return;
    case AssetDownloadEndpoint::FirebaseWebService: {
      // The file store's lookup doesn't throw when it fails, so the caller has to look at the
      // reference's error.
      co_await FirebaseStorageManager::GetBundleData(name, version, reference);
    }
  }
}

}  // namespace Vostrel
