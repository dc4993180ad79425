/*
 * Builds paths into the remote file store and runs downloads, metadata lookups and uploads on
 * them. Store calls here go to one bucket, which is chosen once, while bundle paths also depend on
 * a version folder that is shared by the whole process and rewritten by SetColorEnv. A colour
 * therefore has to be set before the paths that need it are built. Bundle lookups and uploads
 * catch exceptions and pass them on as text, whereas GetBytesTask has no catch of its own.
 */
#include "App/Content/FirebaseStorageManager.h"

#include "App/Content/AssetBundleReference.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/Platform.h"
#include "Engine/Data/Folders.h"
#include "Engine/Data/Settings.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/RemoteFiles.h"

namespace Vostrel {
namespace {

const std::string LOG_TAG = "#FirebaseStorageManager# ";
constexpr std::string_view VERSION_PREFIX = "v3";

std::string versionFolder{VERSION_PREFIX};

}  // namespace

const std::string& FirebaseStorageManager::GetRootStorageReference() {
  // The lambda runs on the first call only, so the configuration must hold its server type by
  // then. A later change of the type doesn't move to the other bucket.
  static const std::string bucket = [] {
    const bool isDevelopment = Models().configData.assetBundleServerType == "DEV";
    return Settings::Get(isDevelopment ? "fileStore.DEV" : "fileStore.PRO");
  }();
  return bucket;
}

std::string FirebaseStorageManager::GetDirectAssetsReference(const std::string& path, const std::string& file) {
  return "DirectAssets/" + path + "/" + file;
}

Task<std::string> FirebaseStorageManager::GetBytesTask(std::string path, std::string file, std::int64_t maximumBytes) {
  return Kits::RemoteFiles().Read(GetRootStorageReference(), GetDirectAssetsReference(path, file), maximumBytes);
}

std::string FirebaseStorageManager::GetAssetBundleReference(const std::string& file) {
  return "AssetBundles/" + versionFolder + "/" + VSLGeneralUtils::GetPlatformName() + "/" + file;
}

// Starts again from the prefix instead of appending: "blue" and then "red" gives "v3_red".
void FirebaseStorageManager::SetColorEnv(const std::string& colour) { versionFolder = std::string(VERSION_PREFIX) + "_" + colour; }

// The parameters are taken by value because the coroutine still uses them after it has been
// suspended, when the caller's own strings may be gone.
Task<> FirebaseStorageManager::GetBundleData(std::string name, std::int32_t version, std::shared_ptr<AssetBundleReference> reference) {
  const auto path = GetAssetBundleReference(AssetBundlesUtils::GetPartialName(name, version));
  VSLLogger::Log(LOG_TAG + " assetBundleRef = " + path);
  try {
    const RemoteFileInfo about = co_await Kits::RemoteFiles().GetMetadata(GetRootStorageReference(), path);
    const auto crc = about.metadata.find("CRC");
    reference->sizeBytes = static_cast<double>(about.size);
    // A missing "CRC" entry and one that isn't a number both end as 0, the same value that a
    // failed lookup leaves.
    reference->crc = crc == about.metadata.end() ? 0 : ParseNumber<std::uint32_t>(crc->second).value_or(0);

    reference->url = co_await Kits::RemoteFiles().GetUrl(GetRootStorageReference(), path);
  } catch (const std::exception& failure) {
    reference->crc = 0;
    reference->url.clear();
    reference->error = Format("Download manager => failed to get asset bundle data {0}+{1}: {2}", name, version, failure.what());
    VSLLogger::LogException(failure, LOG_TAG + reference->error);
  }
}

Task<> FirebaseStorageManager::UploadFileAsync(std::string localPath, std::string remoteFolder,
                                               Callback<bool, const std::string&, const std::string&> done) {
  std::string url, error;
  try {
    const auto bytes = ReadFile(localPath);
    // Thrown so that an unreadable file takes the same way through the catch as a failed upload.
    if (!bytes) throw std::runtime_error("it can't be read");
    // Only the file's name is kept: "/tmp/a/shot.png" with the folder "reports" goes to
    // "reports/shot.png".
    const auto path = remoteFolder + "/" + std::filesystem::path(localPath).filename().string();
    co_await Kits::RemoteFiles().Upload(GetRootStorageReference(), path, *bytes);
    url = co_await Kits::RemoteFiles().GetUrl(GetRootStorageReference(), path);
    VSLLogger::Log("File " + localPath + " successfully uploaded to " + path);
  } catch (const std::exception& failure) {
    error = failure.what();
    VSLLogger::LogException(failure, "Failed to upload file " + localPath + " to remote path " + remoteFolder);
  }
  // Stands after the try, so that an exception from the callback isn't reported as a failed
  // upload.
  done.SafeInvoke(error.empty(), url, error);
}

}  // namespace Vostrel
