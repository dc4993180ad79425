#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Loop/Task.h"

namespace Vostrel {

struct AssetBundleReference;

// The remote file store, where reports leave their pictures and which can stand in for the content server. References
// are paths in its bucket.
namespace FirebaseStorageManager {

// The bucket, by the configuration's server type when it is first asked for.
const std::string& GetRootStorageReference();

std::string GetDirectAssetsReference(const std::string& path, const std::string& file);
Task<std::string> GetBytesTask(std::string path, std::string file, std::int64_t maximumBytes);

// "AssetBundles/v3/Android/lobby_art+12", or of "v3_blue" once that colour was set.
std::string GetAssetBundleReference(const std::string& file);
void SetColorEnv(const std::string& colour);
// Fills in size, checksum and address, or why they can't be had.
Task<> GetBundleData(std::string name, std::int32_t version, std::shared_ptr<AssetBundleReference> reference);

// Calls back with whether it worked, the address and the error.
Task<> UploadFileAsync(std::string localPath, std::string remoteFolder, Callback<bool, const std::string&, const std::string&> done);

}  // namespace FirebaseStorageManager

}  // namespace Vostrel
