/*
 * Decides which version of a bundle this client uses and whether a stored copy still matches the
 * server's. Two sets of data answer this: the manifest, with versions per client build, and the
 * metadata, with time stamps and sizes by names such as "lobby_art+12". Initialize fills the first
 * from the network or from files; the second is handed in by SetServerBundlesMetadata and compared
 * with a local list that UpdateCachedBundleMetadata extends. Until the data are there, lookups
 * answer with null, -1, 0 or false.
 */
#include "App/Content/AssetBundleService.h"

#include "App/Boot/GlobalEnumSettings.h"
#include "App/Content/StorageManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Content/AssetBundlesUtils.h"
#include "Core/Content/DravikStorageUtils.h"
#include "Core/Data/VSLJsonParsers.h"
#include "Core/Helpers/GrowingPause.h"
#include "Engine/Net/Http.h"

namespace Vostrel {
namespace {

// In spite of its name this holds the metadata of the stored bundles; the manifest itself is kept
// in LAST_MANIFEST_FILE, so the two must stay different files.
const std::string GLOBAL_MANIFEST_CACHE_FILE = "GlobalManifest.json";

constexpr std::string_view LAST_MANIFEST_FILE = "LastManifest.json";
constexpr double kBetweenSaves = 0.3;
constexpr int kManifestTries = 3;
constexpr std::chrono::seconds kManifestTimeout(10);

// Reads a manifest; none for anything else, such as the page of a network that wants a login first.
std::optional<BundlesCache> ReadManifest(const std::string& text) {
  BundlesCache manifest;
  const bool isRead = Guarded([&] { manifest = FieldNameJson().Read<BundlesCache>(text); });
  // An empty list counts as unreadable, so text that parses but names no bundle isn't taken for a
  // usable manifest.
  return isRead && !manifest.BundlesVersions.empty() ? std::optional(std::move(manifest)) : std::nullopt;
}

const std::string* ValueOf(const BundlesMetadata& metadata, const std::string& versionName, const std::string& key) {
  const auto entry = metadata.find(versionName);
  if (entry == metadata.end()) return nullptr;
  const auto value = entry->second.find(key);
  return value == entry->second.end() ? nullptr : &value->second;
}

}  // namespace

FIELDS(BundleInfo, &T::MinimumVersion, &T::Version)
FIELDS(BundlesCache, &T::BundlesVersions)

// ---- Manifest

Task<bool> AssetBundleService::Initialize() {
  if (_bundlesCache) co_return true;
  if (!_loading || _loading->IsDone()) _loading = LoadManifest();
  // The copy keeps this task in hand even if another call puts a new one into _loading. Callers
  // during a load share it; after a failed load the next call starts over.
  const auto loading = *_loading;
  co_return co_await loading;
}

Task<bool> AssetBundleService::LoadManifest() {
  const Ref<AssetBundleService> self = this;
  const auto url = AwsStorageManager::GetManifestUrl("GlobalManifest");
  GrowingPause pause;
  for (int i = 0; i < kManifestTries; ++i) {
    if (i > 0) co_await RealSeconds(pause.Next());
    VSLLogger::Log("Downloading metadata from: " + url);
    const HttpAnswer answer = co_await Http::Get(url).Timeout(kManifestTimeout).Answer();
    // During the request the service may have gone, or SetManifest or UseKeptManifest may have
    // supplied a manifest, which then wins over this answer.
    if (!self || _bundlesCache) co_return self&& _bundlesCache;
    _bundlesCache = answer.IsSuccess() ? ReadManifest(answer.body) : std::nullopt;
    if (_bundlesCache) {
      // Saved only after it was read successfully, so a later run doesn't fall back to a login
      // page.
      DravikStorageUtils::SaveBytesToLocalStorage(answer.body, LAST_MANIFEST_FILE);
      co_return true;
    }
    VSLLogger::LogError("Bundle cache download failed: " + answer.Problem());
  }
  co_return UseKeptManifest();
}

bool AssetBundleService::UseKeptManifest() {
  if (_bundlesCache) return true;
  const auto packaged = AssetBundlesUtils::StreamingStoragePath() / "manifest.json";
  for (const auto& text : {DravikStorageUtils::LoadBytesFromLocalStorage(LAST_MANIFEST_FILE), ReadFile(packaged)}) {
    // A saved manifest that can't be read falls through to the packaged one.
    if (!_bundlesCache && text) _bundlesCache = ReadManifest(*text);
  }
  VSLLogger::LogError(_bundlesCache ? "Using an earlier bundle manifest" : "There is no bundle manifest");
  return _bundlesCache.has_value();
}

std::int32_t AssetBundleService::GetClientVersion() const {
  if (const auto version = ParseNumber<std::int32_t>(GlobalEnumSettings::Instance().BUILD_VERSION)) return *version;
  VSLLogger::LogError("Failed to parse client version. Defaulting to 1.");
  return 1;
}

const BundleInfo* AssetBundleService::GetBundleInfo(const std::string& bundleName) const {
  if (!_bundlesCache) return nullptr;
  const auto found = _bundlesCache->BundlesVersions.find(bundleName);
  // The pointer leads into _bundlesCache, so it must not be kept across SetManifest.
  return found == _bundlesCache->BundlesVersions.end() ? nullptr : GetSuitableBundleInfo(found->second, GetClientVersion());
}

std::int32_t AssetBundleService::GetBundleVersion(const std::string& bundleName) const {
  const auto* info = GetBundleInfo(bundleName);
  return info ? info->Version : -1;
}

const BundleInfo* AssetBundleService::GetSuitableBundleInfo(std::span<const BundleInfo> infos, std::int32_t clientVersion) {
  const BundleInfo* best = nullptr;
  for (const auto& info : infos) {
    // With requirements 1, 5 and 9 and client 6, the entry for 5 is chosen, even if its Version is
    // lower than that of the entry for 1. Of equal requirements the first stays.
    if (info.MinimumVersion <= clientVersion && (!best || info.MinimumVersion > best->MinimumVersion)) best = &info;
  }
  return best;
}

// ---- Metadata

void AssetBundleService::LoadMetadataCache() {
  _cachedBundlesMetadata.clear();
  const auto text = DravikStorageUtils::LoadBytesFromLocalStorage(GLOBAL_MANIFEST_CACHE_FILE);
  if (!text) return VSLLogger::Log("Global manifest cache file not found. All bundles will be downloaded");
  try {
    VSLJsonParsers::Default().Read(*text, _cachedBundlesMetadata);
    VSLLogger::Log("Bundles metadata cache loaded successfully: " + *text);
  } catch (const std::exception& error) {
    // A damaged list of stored bundles is written anew when the next bundle is stored.
    _cachedBundlesMetadata.clear();
    VSLLogger::LogError(std::string("Failed to read bundles metadata cache: ") + error.what());
  }
}

void AssetBundleService::UpdateCachedBundleMetadata(const std::string& versionName) {
  if (!_bundlesMetadata) return VSLLogger::Log("Bundles metadata not set. Cannot update cache");
  const auto entry = _bundlesMetadata->find(versionName);
  if (entry == _bundlesMetadata->end()) {
    return VSLLogger::LogError("Bundle " + versionName + " not found in metadata. Cannot update cache");
  }
  _cachedBundlesMetadata[versionName] = entry->second;
  // Only the first update since the last save starts the timer; later ones just change the map,
  // which SaveMetadata reads after its pause.
  if (!std::exchange(_savesMetadata, true)) SaveMetadata();
}

// The list is saved once for all bundles that arrive together.
Task<> AssetBundleService::SaveMetadata() {
  co_await EndWith(this);
  co_await RealSeconds(kBetweenSaves);
  _savesMetadata = false;
  DravikStorageUtils::SaveBytesToLocalStorage(VSLJsonParsers::Default().Text(_cachedBundlesMetadata), GLOBAL_MANIFEST_CACHE_FILE);
  VSLLogger::Log("bundles metadata cache updated");
}

bool AssetBundleService::IsStoredCopyFresh(const std::string& versionName) const {
  const auto* stored = ValueOf(_cachedBundlesMetadata, versionName, "timeStamp");
  const auto* offered = _bundlesMetadata ? ValueOf(*_bundlesMetadata, versionName, "timeStamp") : nullptr;
  // Stamps are compared as text for equality, so an older stamp on the server also makes the copy
  // stale, as does a missing one on either side.
  return stored && offered && *stored == *offered;
}

double AssetBundleService::GetBundleSize(const std::string& versionName) const {
  if (!_bundlesMetadata) {
    VSLLogger::Log("Bundles metadata not set. returning default bundle size 0");
    return 0;
  }
  const auto* size = ValueOf(*_bundlesMetadata, versionName, "size");
  const auto bytes = size ? ParseNumber<double>(*size) : std::nullopt;
  if (!bytes) VSLLogger::LogError("Failed to parse bundle size for " + versionName + ". Returning default size 0");
  return bytes.value_or(0);
}

}  // namespace Vostrel
