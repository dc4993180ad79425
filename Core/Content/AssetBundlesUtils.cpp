/*
 * Finds, checks, opens and saves asset bundles as files whose names carry the bundle's name, its
 * version and optionally a checksum, as in ui+3&99.bundle. The readers end in one search that
 * takes either an exact file name or a name with version, in local storage or in the folder
 * shipped with the package. Two of them go on to open the bytes as a Bundle. Saving runs aside and
 * clears out other files of the same bundle, so names must keep the '+' and '&' layout that the
 * lookups split on.
 */
#include "Core/Content/AssetBundlesUtils.h"

#include "Core/Base/VSLLogger.h"
#include "Engine/Data/Checksum.h"
#include "Engine/Data/Folders.h"
#include "Engine/Loop/Aside.h"

namespace Vostrel {
namespace {

using std::filesystem::path;

constexpr std::string_view ASSET_BUNDLE_EXTENSION = ".bundle";
// Part of the local storage path, v3/AssetBundles. Another number means another folder, where
// bundles saved under this one aren't found.
constexpr int ASSET_BUNDLE_VERSION = 3;

// Lists files in subfolders too, and finishes the list before returning it, so callers can delete
// files without disturbing a running iteration. A missing folder makes the iterator throw.
std::vector<path> BundlesIn(const path& folder) {
  std::vector<path> files;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (entry.path().extension() == ASSET_BUNDLE_EXTENSION) files.push_back(entry.path());
  }
  return files;
}

// A file is intact when its bytes have the checksum in its name, or the name has none.
bool IsIntact(const path& file, std::string_view bytes) {
  const auto name = file.stem().string();
  const auto at = name.find('&');
  if (at == name.npos) return true;
  return ParseNumber<std::uint32_t>(std::string_view(name).substr(at + 1)) == Crc32(bytes);
}

// Returns the first fitting file that is intact. A damaged one is logged and deleted, and the
// search goes on, as another file may fit too. A missing folder or an exception gives nullopt, so
// callers needn't catch anything.
template <class Fits>
std::optional<std::string> ReadFirst(const path& folder, const Fits& fits) {
  try {
    if (!exists(folder)) return std::nullopt;
    for (const auto& file : BundlesIn(folder)) {
      if (!fits(file)) continue;
      auto bytes = ReadFile(file);
      // A file that gives no bytes ends the search with an empty result; it isn't treated as
      // damaged and stays on disk.
      if (!bytes || IsIntact(file, *bytes)) return bytes;
      VSLLogger::LogError("The bundle " + file.filename().string() + " is damaged");
      // With an error code, a deletion that the file system refuses doesn't throw, and the next
      // file still gets its turn.
      std::error_code ignored;
      remove(file, ignored);
    }
  } catch (const std::exception& error) {
    VSLLogger::LogException(error);
  }
  return std::nullopt;
}

}  // namespace

path AssetBundlesUtils::LocalStoragePath() { return Folders::Data() / Format("v{0}/AssetBundles", ASSET_BUNDLE_VERSION); }
path AssetBundlesUtils::StreamingStoragePath() { return Folders::Package() / "bundles"; }

std::string AssetBundlesUtils::GetPartialName(std::string_view bundleName, std::int32_t version) {
  return Format("{0}+{1}", bundleName, version);
}
std::string AssetBundlesUtils::GetPartialWebName(std::string_view bundleName, std::int32_t version) {
  // %2B is '+' in percent-encoding; a bare '+' in a web address can be read as a space.
  return Format("{0}%2B{1}", bundleName, version);
}
std::string AssetBundlesUtils::GetSavedName(std::string_view bundleName, std::int32_t version) {
  return GetPartialName(bundleName, version).append(ASSET_BUNDLE_EXTENSION);
}
std::string AssetBundlesUtils::GetSavedNameWithCrc(std::string_view bundleName, std::int32_t version, std::uint32_t crc) {
  return Format("{0}+{1}&{2}{3}", bundleName, version, crc, ASSET_BUNDLE_EXTENSION);
}
path AssetBundlesUtils::CombineStreamingAssetPath(std::string_view savedName) { return JoinBelow(StreamingStoragePath(), savedName); }

bool AssetBundlesUtils::FileIsAssetBundle(const path& file, std::string_view partialName) {
  const auto name = file.stem().string();
  // The part from '&' on is left out, so for ui+3 both ui+3.bundle and ui+3&99.bundle match, while
  // ui+31.bundle doesn't.
  return file.extension() == ASSET_BUNDLE_EXTENSION && name.substr(0, name.find('&')) == partialName;
}

std::vector<path> AssetBundlesUtils::GetFilesFromLocalStorage() {
  const auto folder = LocalStoragePath();
  VSLLogger::Log("GetFilesFromLocalStorage " + folder.string());
  try {
    return BundlesIn(folder);
  } catch (const std::exception& error) {
    // The listing throws when the folder doesn't exist, for instance before anything was saved;
    // that counts as having no files.
    VSLLogger::LogWarning(std::string("GetFilesFromLocalStorage directory missing - ") + error.what());
    return {};
  }
}

std::optional<std::string> AssetBundlesUtils::GetAssetAsDataFromLocalPath(std::string_view savedName, const path& folder) {
  VSLLogger::Log("GetAssetAsDataFromLocalPath " + std::string(savedName));
  return ReadFirst(folder, [&](const path& file) { return file.filename() == savedName; });
}

std::optional<std::string> AssetBundlesUtils::GetAssetAsDataFromStreamingAssets(std::string_view savedName) {
  return GetAssetAsDataFromLocalPath(savedName, StreamingStoragePath());
}

std::optional<std::string> AssetBundlesUtils::GetBundleDataFromLocalStorageContains(std::string_view bundleName, std::int32_t version,
                                                                                    const path& folder) {
  const auto partialName = GetPartialName(bundleName, version);
  VSLLogger::Log("GetBundleDataFromLocalStorageContains " + partialName);
  return ReadFirst(folder, [&](const path& file) { return FileIsAssetBundle(file, partialName); });
}

std::optional<std::string> AssetBundlesUtils::GetBundleDataFromStreamingStorageContains(std::string_view bundleName, std::int32_t version) {
  return GetBundleDataFromLocalStorageContains(bundleName, version, StreamingStoragePath());
}

Bundle* AssetBundlesUtils::GetBundleFromLocalStorage(std::string_view savedName) {
  VSLLogger::Log("GetBundleFromLocalStorage " + std::string(savedName));
  auto bytes = GetAssetAsDataFromLocalPath(savedName, LocalStoragePath());
  // The bundle is opened under the part before the first '+', so ui+3.bundle becomes ui; a name
  // without '+' is used whole.
  return bytes ? Bundle::Open(std::string(savedName.substr(0, savedName.find('+'))), std::move(*bytes)) : nullptr;
}

Bundle* AssetBundlesUtils::TryLoadAcceptableBundleFromStorage(std::string_view bundleName, std::int32_t version) {
  auto bytes = GetBundleDataFromLocalStorageContains(bundleName, version);
  // An empty file without a checksum passes the check in ReadFirst, so it is turned away here and
  // counts as not found.
  return bytes && !bytes->empty() ? Bundle::Open(std::string(bundleName), std::move(*bytes)) : nullptr;
}

// Writes on another thread, as a phone's storage may take longer than a frame.
Task<bool> AssetBundlesUtils::SavePersistentBundle(std::string bytes, std::string savedName, std::string bundleName) {
  // The lambda owns all it needs, as it runs on another thread. savedName is copied, not moved,
  // because the error message below still uses it.
  const std::function<void()> save = [folder = LocalStoragePath(), bytes = std::move(bytes), savedName, bundleName] {
    if (savedName.find('/') != savedName.npos) throw std::invalid_argument("a bundle's name has no folder");
    // Writing comes before removing, so if the write throws, the older files are still there.
    WriteFile(JoinBelow(folder, savedName), bytes);
    for (const auto& file : BundlesIn(folder)) {
      const auto name = file.stem().string();
      const auto plus = name.find('+');
      // Compares the whole part before '+': saving ui+4&77.bundle for ui removes ui+3&12.bundle
      // but leaves ui2+3.bundle. Files without a '+', or with nothing before it, are left alone.
      const bool isSameBundle = plus != name.npos && plus > 0 && name.substr(0, plus) == bundleName;
      if (isSameBundle && file.filename() != savedName) remove(file);
    }
  };
  try {
    co_await RunAside(save);
    co_return true;
  } catch (const std::exception& error) {
    VSLLogger::LogException("Could not save the bundle " + savedName + ": " + error.what());
    co_return false;
  }
}

}  // namespace Vostrel
