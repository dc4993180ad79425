#pragma once

#include <filesystem>

#include "Core/Base/Vostrel.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Loop/Task.h"

// How bundles are called and where they lie: the downloaded ones in the data folder, others came with the program.
// Names are "lobby_art+12.bundle", or "lobby_art+12&731.bundle" with a checksum.
namespace Vostrel::AssetBundlesUtils {

std::filesystem::path LocalStoragePath();
std::filesystem::path StreamingStoragePath();

std::string GetPartialName(std::string_view bundleName, std::int32_t version);     // "lobby_art+12"
std::string GetPartialWebName(std::string_view bundleName, std::int32_t version);  // "lobby_art%2B12"
std::string GetSavedName(std::string_view bundleName, std::int32_t version);
std::string GetSavedNameWithCrc(std::string_view bundleName, std::int32_t version, std::uint32_t crc);
std::filesystem::path CombineStreamingAssetPath(std::string_view savedName);

// Whether the file is the bundle of that partial name, with a checksum or without.
bool FileIsAssetBundle(const std::filesystem::path& file, std::string_view partialName);
// The files of all downloaded bundles.
std::vector<std::filesystem::path> GetFilesFromLocalStorage();

// The bytes of a bundle; none when it isn't there. One that differs from its checksum is deleted.
std::optional<std::string> GetAssetAsDataFromLocalPath(std::string_view savedName, const std::filesystem::path& folder);
std::optional<std::string> GetAssetAsDataFromStreamingAssets(std::string_view savedName);
std::optional<std::string> GetBundleDataFromLocalStorageContains(std::string_view bundleName, std::int32_t version,
                                                                 const std::filesystem::path& folder = LocalStoragePath());
std::optional<std::string> GetBundleDataFromStreamingStorageContains(std::string_view bundleName, std::int32_t version);

// These open a stored bundle; none when it isn't there or is damaged.
Bundle* GetBundleFromLocalStorage(std::string_view savedName);
Bundle* TryLoadAcceptableBundleFromStorage(std::string_view bundleName, std::int32_t version);

// Stores a downloaded bundle in place of its other versions. False, with a report, when it can't be written; the other versions
// then stay.
Task<bool> SavePersistentBundle(std::string bytes, std::string savedName, std::string bundleName);

}  // namespace Vostrel::AssetBundlesUtils
