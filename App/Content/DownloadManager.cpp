/*
 * Keeps track of content bundles, downloads and opens them, and hands out the assets in them.
 * Everything turns on _references, one entry per bundle name: the boot methods put versions,
 * addresses and checksums into it, Load opens a stored file and sets dirty, and Fetch downloads,
 * checks, opens and stores a new copy. RequestAssetBundle joins these steps, while _downloads lets
 * callers share a running download and feeds the progress display. OnUpdate removes finished
 * downloads and, if switched on, looks for dirty bundles. Entries in _references aren't erased
 * here, so references to them stay valid across waits while the manager lives.
 */
#include "App/Content/DownloadManager.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Content/FirebaseStorageManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Content/ScreenShotUtility.h"
#include "Core/Helpers/GrowingPause.h"
#include "Engine/Data/Checksum.h"
#include "Engine/Data/Folders.h"

namespace Vostrel {
namespace {

constexpr double SLOW_BYTES_PER_SECOND = 20000;
constexpr double TIMEOUT_DURATION = 60;  // seconds, at least
constexpr std::chrono::seconds kLongestSilence(10);
constexpr int kFramesBetweenChecks = 900;
constexpr double kSpaceForUnpacking = 1.2;  // times the size
// The first, 64 MiB, caps a download whose size isn't known; the second, 64 KiB, is how far a
// download may exceed its expected size.
constexpr std::uint64_t kLargestUnknown = 64 << 20, kSpareBytes = 64 << 10;

bool IsBundleName(std::string_view name) {
  // Neither '+' nor '&' may occur, since UseOtherVersion splits file names at them, and no dots or
  // slashes, since the name becomes part of file names and addresses.
  return !name.empty() && std::ranges::all_of(name, [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '-'; });
}

VSLDownloadableResult Failed(std::string info) {
  VSLLogger::LogException(info);
  VSLDownloadableResult result;
  result.status = VSLDownloadStatus::failure;
  result.info = std::move(info);
  return result;
}

// `step` names the step of the boot for analytics.
void TellFailure(const char* status, const std::string& bundleName, const char* step) {
  AnalyticsManager::LogEvent(VSLEventNames::client_start_flow,
                             {{VSLDataKey::status, status}, {VSLDataKey::result, Boxed(bundleName)}, {VSLDataKey::progress, step}});
}

}  // namespace

void DownloadManager::Describe(Description<DownloadManager>& d) { d.Base<VSLSingleton>().Implements<IVSLDownloadManager>(); }

void DownloadManager::Init() {
  World::SurviveScenes(GetNode());
  Current = this;
  _storage = std::make_shared<StorageManager>();
  IVSLContentStore::Current = _storage.get();
  ScreenShotUtility::Bucket = FirebaseStorageManager::GetRootStorageReference;
  for (const auto& essential : EnumOf<AssetBundleName>().members) {
    const std::string name(essential.name);
    // Essential bundles get an entry with version 0, so GetAssetBundle finds them even before the
    // boot has told any versions; Load then goes by the manifest's version.
    _references[name].name = name;
  }
  RemoveUnfinishedFiles();
  // Folders in which older versions kept their bundles.
  for (const auto* old : {"Asset Bundles", "v1/AssetBundles", "v2/AssetBundles"}) {
    std::error_code none;
    if (remove_all(Folders::Data() / old, none) > 0) VSLLogger::Log(std::string("- deleting ") + old);
  }
}

// ---- Bundles

Ref<Bundle> DownloadManager::GetAssetBundle(const std::string& name) {
  VSLLogger::Log("GetAssetBundle: " + name);
  auto* reference = Find(name);
  if (!reference) {
    VSLLogger::LogWarning("GetAssetBundle bundle: " + name + " ref was null, if bundle is not essential, use GetAssetBundleAsync");
    return {};
  }
  Load(*reference);
  return reference->assetBundle;
}

void DownloadManager::Load(AssetBundleReference& reference) {
  const auto service = AssetBundleService::Instance();
  // A bundle that is already open is kept, even when it is out of date; only its dirty mark is
  // worked out again.
  if (!reference.assetBundle && reference.version > 0) {
    reference.assetBundle = AssetBundlesUtils::TryLoadAcceptableBundleFromStorage(reference.name, reference.version);
  }
  if (const auto version = service->GetBundleVersion(reference.name); !reference.assetBundle && version > 0) {
    reference.assetBundle = AssetBundlesUtils::TryLoadAcceptableBundleFromStorage(reference.name, version);
  }
  const bool isCurrent = reference.isNew || service->IsStoredCopyFresh(reference.VersionName());
  // To be clean a bundle must be in memory and either have been downloaded since the last server
  // metadata or have a matching time stamp. Without server metadata a copy loaded from the device
  // is therefore dirty.
  reference.dirty = !isCurrent || !reference.assetBundle;
  VSLLogger::Log(Format("GetAssetBundle: setting {0}.dirty = {1}", reference.name, reference.dirty));
}

Task<Ref<Bundle>> DownloadManager::RequestAssetBundle(std::string bundleName, std::int32_t bundleVersion) {
  VSLLogger::Log(Format("Starting to request AssetBundle: {0} with version: {1}", bundleName, bundleVersion));
  if (!IsBundleName(bundleName)) co_return nullptr;
  const Ref<DownloadManager> self = this;
  const auto known = Find(bundleName) ? GetAssetBundle(bundleName) : nullptr;
  if (known && !IsAssetBundleDirty(bundleName)) co_return known;

  const VSLDownloadableResult result = co_await DownloadAssetBundle(bundleName);
  if (result.status == VSLDownloadStatus::success && self) co_return self->Find(bundleName)->assetBundle;
  TellFailure("bundle_download_fail", bundleName, "12");
  co_return known;  // an outdated bundle is better than none
}

Task<Ref<Bundle>> DownloadManager::WaitForAssetBundle(std::string name, double longest) {
  const Ref<DownloadManager> self = this;
  const double end = Clock::RealTime() + longest;
  for (GrowingPause pause; self;) {
    const auto requesting = RequestAssetBundle(name);
    while (!requesting.IsDone() && Clock::RealTime() < end) co_await NextFrame();
    // An outdated bundle that RequestAssetBundle falls back to also ends the wait.
    if (requesting.IsDone() && requesting.Result()) co_return requesting.Result();
    const double next = Clock::RealTime() + pause.Next();
    // It gives up early rather than sleep past the end: with 10 seconds allowed, 8 gone and a
    // pause of 3, it returns at 8.
    if (next >= end) break;
    co_await RealSeconds(next - Clock::RealTime());
  }
  co_return nullptr;
}

Task<VSLDownloadableResult> DownloadManager::DownloadAssetBundle(std::string name) {
  if (const auto running = _downloads.find(name); running != _downloads.end() && !running->second.task.IsDone()) {
    return running->second.task;
  }
  const auto task = Fetch(name);
  // A fetch that fails at once, as for a bad name, isn't entered. An entry that has finished but
  // that OnUpdate hasn't removed yet is replaced.
  if (!task.IsDone()) _downloads.insert_or_assign(name, RunningDownload{task});
  return task;
}

Task<VSLDownloadableResult> DownloadManager::Fetch(std::string name) {
  const Ref<DownloadManager> self = this;
  if (!IsBundleName(name)) co_return Failed("There can be no bundle \"" + name + "\"");
  const auto service = AssetBundleService::Instance();
  // The outcome isn't checked here; without a manifest the version stays at or below 0 and the
  // fetch ends below, unless the boot has set a version already.
  co_await service->Initialize();
  // Only one download begins in each frame.
  while (self && self->_lastStart == Clock::Frame()) co_await NextFrame();
  if (!self) co_return Failed("The game ended");
  _lastStart = Clock::Frame();

  auto& reference = _references[name];
  reference.name = name;
  if (reference.version <= 0) reference.version = service->GetBundleVersion(name);
  if (reference.version <= 0) co_return Failed("Could not find bundle: " + name + " in the manifest");
  reference.sizeBytes = service->GetBundleSize(reference.VersionName());
  if (reference.url.empty()) {
    reference.url = AwsStorageManager::GetAssetBundleFileUrl(AssetBundlesUtils::GetPartialWebName(name, reference.version));
  }
  // A bundle of 10,000,000 bytes needs more than 12,000,000 free. With an unknown size of 0 this
  // refuses only when nothing is free.
  if (kSpaceForUnpacking * reference.sizeBytes >= static_cast<double>(Folders::FreeBytes())) {
    auto full = Failed("Failed to start download - Not enough space on device " + name);
    full.isDeviceFull = true;
    co_return full;
  }

  // The failure message below is made before self is checked, when reference may already be gone,
  // so it needs its own copy of the address.
  const std::string url = reference.url;
  const HttpAnswer answer = co_await Download(reference);
  if (!answer.IsSuccess()) co_return Failed(Format("Failed to download bundle {0} reason {1}", url, answer.Problem()));
  if (!self) co_return Failed("The game ended");
  const auto crc = Crc32(answer.body);
  // A crc of 0 means that none was told, and the check is left out.
  if (reference.crc && reference.crc != crc) co_return Failed("The bundle arrived damaged " + url);
  if (!Open(reference, answer.body)) co_return Failed("Failed to initialize bundle " + url);
  // A bundle without a good copy on the device is fetched again at the next start.
  const auto savedName = AssetBundlesUtils::GetSavedNameWithCrc(name, reference.version, crc);
  // Content and version name are taken out of the entry before the save suspends. Nothing of the
  // manager is touched after that, so self needs no further check.
  VSLDownloadableResult result;
  result.content = reference.assetBundle;
  const auto versionName = reference.VersionName();
  // A failed save still counts as a successful download, since the bundle is open in memory; only
  // the metadata isn't updated.
  if (co_await AssetBundlesUtils::SavePersistentBundle(answer.body, savedName, name)) service->UpdateCachedBundleMetadata(versionName);
  result.info = "Download successful " + name;
  VSLLogger::Log(result.info);
  co_return result;
}

Task<HttpAnswer> DownloadManager::Download(const AssetBundleReference& reference) {
  VSLLogger::Log("Download Manager => start downloading bundle " + reference.VersionName());
  // An expected 3,000,000 bytes give 150 seconds and, with the margin, at most 3,065,536 bytes; up
  // to 1,200,000 bytes the minimum of 60 seconds holds.
  const double seconds = std::max(TIMEOUT_DURATION, std::ceil(reference.sizeBytes / SLOW_BYTES_PER_SECOND));
  const auto size = static_cast<std::uint64_t>(std::max(0.0, reference.sizeBytes));
  return Http::Get(reference.url)
      .MaxBytes(size ? size + kSpareBytes : kLargestUnknown)
      .Timeout(std::chrono::milliseconds(static_cast<std::int64_t>(seconds * 1000)))
      .ConnectTimeout(kLongestSilence)
      .LongestSilence(kLongestSilence)
      .OnProgress(this,
                  [this, name = reference.name](const HttpProgress& received) {
                    if (const auto running = _downloads.find(name); running != _downloads.end()) running->second.received = received;
                  })
      .Answer();
}

bool DownloadManager::Open(AssetBundleReference& reference, const std::string& bytes) {
  // Opened before the old one is closed, so bytes that can't be opened leave the entry as it was.
  const Ref<Bundle> opened = Bundle::Open(reference.name, bytes);
  if (!opened) return false;
  // Objects that were taken out of the old bundle stay.
  if (reference.assetBundle) reference.assetBundle->Close(Bundle::Objects::Kept);
  reference.assetBundle = opened;
  reference.dirty = false;
  // Load takes this as current without comparing time stamps, until SetServerBundlesMetadata
  // clears it.
  reference.isNew = true;
  return true;
}

bool DownloadManager::UseOtherVersion(const std::string& name) {
  for (const auto& file : AssetBundlesUtils::GetFilesFromLocalStorage()) {
    const auto saved = file.stem().string();
    const auto plus = saved.find('+');
    if (plus == saved.npos || saved.substr(0, plus) != name) continue;
    // For a stem "album+3&9" this cuts out "3". Without '&', find gives npos and the huge length
    // takes everything after the plus.
    const auto version = ParseNumber<std::int32_t>(saved.substr(plus + 1, saved.find('&') - plus - 1));
    if (!version) continue;
    auto& reference = _references[name];
    reference.name = name;
    // Load opens the version that the entry names, so the entry is switched first and switched
    // back if that fails. The first file that works wins, whatever its version.
    const auto wanted = std::exchange(reference.version, *version);
    if (GetAssetBundle(name)) return true;
    reference.version = wanted;
  }
  return false;
}

Task<> DownloadManager::FetchAssetBundle(std::string name, std::int32_t version) {
  const auto bundle = co_await RequestAssetBundle(name, version);
  if (!bundle) co_return;
  // The request has opened the bundle too, so it is closed again; Kept leaves objects that others
  // have taken from it.
  co_await UnloadBundleInNextFrame(bundle, false);
}

Task<> DownloadManager::UnloadBundleInNextFrame(Ref<Bundle> bundle, bool unloadAllLoadedObjects) {
  co_await NextFrame();
  if (bundle) bundle->Close(unloadAllLoadedObjects ? Bundle::Objects::Removed : Bundle::Objects::Kept);
}

void DownloadManager::OnUpdate() {
  std::erase_if(_downloads, [](const auto& download) { return download.second.task.IsDone(); });
  for (auto& [name, download] : _downloads) {
    const auto total = download.received.total;
    const float received = total ? static_cast<float>(download.received.received) / static_cast<float>(total) : 0;
    // Each update closes a tenth of the gap: with half received the display goes 0, 0.05, 0.095.
    download.progress += (received - download.progress) * 0.1f;
  }
  if (_updateDirtyBundlesAutomatically && Clock::Frame() % kFramesBetweenChecks == 0) FetchDirtyBundles();
}

void DownloadManager::FetchDirtyBundles() {
  for (auto& [name, reference] : _references) {
    // An entry gets its address from Refresh or Fetch; before that, this loop leaves it alone.
    if (!reference.dirty || reference.url.empty() || IsDownloading(name)) continue;
    // The mark may be out of date, since new metadata doesn't touch it, so it is worked out again
    // first. A failed download leaves it set, and the next check tries again.
    Load(reference);
    if (reference.dirty) DownloadAssetBundle(name);
  }
}

// ---- What is known of them

AssetBundleReference* DownloadManager::Find(const std::string& name) {
  const auto found = _references.find(name);
  return found == _references.end() ? nullptr : &found->second;
}

const AssetBundleReference* DownloadManager::Find(const std::string& name) const { return const_cast<DownloadManager*>(this)->Find(name); }

bool DownloadManager::IsDownloading(const std::string& name) const {
  const auto found = _downloads.find(name);
  return found != _downloads.end() && !found->second.task.IsDone();
}

bool DownloadManager::IsAssetBundleDirty(const std::string& name) const {
  const auto* reference = Find(name);
  return reference && reference->dirty;
}

float DownloadManager::GetDownloadProgress(const std::string& name) const { return IsDownloading(name) ? _downloads.at(name).progress : 1; }

std::int32_t DownloadManager::GetBundleVersionFromName(const std::string& name) const {
  const auto* reference = Find(name);
  return reference ? reference->version : -1;
}

std::int32_t DownloadManager::GetBundleVersionFromManifest(const std::string& name) const {
  // The manifest only decides whether there is a version; the number comes from the entry, which
  // may hold another one.
  return AssetBundleService::Instance()->GetBundleInfo(name) ? GetBundleVersionFromName(name) : -1;
}

bool DownloadManager::BundleDownloadedLocally(const std::string& name, std::int32_t version, bool isAlsoCheckDownloadComplete) const {
  if (isAlsoCheckDownloadComplete && IsDownloading(name)) return false;
  const auto partialName = AssetBundlesUtils::GetPartialName(name, version);
  return std::ranges::any_of(AssetBundlesUtils::GetFilesFromLocalStorage(),
                             [&](const auto& file) { return AssetBundlesUtils::FileIsAssetBundle(file, partialName); });
}

bool DownloadManager::BundlesDownloadedLocally(const std::vector<std::string>& names) const {
  const auto service = AssetBundleService::Instance();
  return std::ranges::all_of(names, [&](const auto& name) { return BundleDownloadedLocally(name, service->GetBundleVersion(name)); });
}

// ---- What the boot learns from the server

void DownloadManager::SetServerBundlesVersions(BundlesCache manifest) {
  const auto service = AssetBundleService::Instance();
  service->SetManifest(std::move(manifest));
  for (const auto& [name, infos] : service->Manifest()->BundlesVersions) {
    const auto* chosen = service->GetBundleInfo(name);
    if (!chosen) {
      VSLLogger::LogWarning(Format("No suitable version found for bundle {0} for client version {1}", name, service->GetClientVersion()));
      continue;
    }
    auto& reference = _references[name];
    reference.name = name;
    if (reference.version == 0) reference.version = chosen->Version;  // a version once chosen holds for the whole run
  }
}

void DownloadManager::SetServerBundlesMetadata(BundlesMetadata metadata) {
  AssetBundleService::Instance()->SetServerBundlesMetadata(std::move(metadata));
  for (auto& [name, reference] : _references) reference.isNew = false;
}

void DownloadManager::SetServerEssentialBundles(ServerEssentialBundlesData data) {
  StorageManager::assetDownloadRule = data.rule;
  for (const auto& [name, version] : data.bundles) {
    auto& reference = _references[name];
    reference.name = name;
    // Unlike the manifest's version this replaces one already set. Since SetServerBundlesVersions
    // fills only a 0, a version other than 0 holds whichever of the two calls comes first.
    reference.version = version;
  }
}

Task<VSLDownloadableResult> DownloadManager::UpdateAssetBundleData(std::vector<std::string> names) {
  // A call during a run gets that run's task, and its own names aren't looked at.
  if (!_refreshing || _refreshing->IsDone()) _refreshing = Refresh(std::move(names));
  return *_refreshing;
}

Task<VSLDownloadableResult> DownloadManager::Refresh(std::vector<std::string> names) {
  const Ref<DownloadManager> self = this;
  const auto service = AssetBundleService::Instance();
  VSLDownloadableResult result;
  for (const auto& name : names) {
    VSLLogger::Log("UpdateAssetBundleDataRoutine " + name);
    co_await NextFrame();
    const auto version = service->GetBundleVersion(name);
    if (version < 0) VSLLogger::LogException("Could not find bundle: " + name + " in the manifest");
    // The answer goes into an object of its own, so a failed request leaves the entry with its old
    // address and checksum.
    const auto offered = std::make_shared<AssetBundleReference>();
    offered->name = name;
    offered->version = version;
    co_await StorageManager::GetBundleData(name, version, offered);
    if (!self) co_return Failed("The game ended");
    if (!offered->error.empty()) {
      result = Failed(offered->error);
      TellFailure("bundle_meta_download_fail", name, "11");
      continue;
    }
    auto& reference = _references[name];
    reference.name = name;
    // There is nothing to do if stamp and address both match; else the new data are stored and
    // Load settles the dirty mark, by which later requests download.
    if (service->IsStoredCopyFresh(offered->VersionName()) && reference.url == offered->url) continue;
    reference.url = offered->url;
    reference.crc = offered->crc;
    reference.sizeBytes = offered->sizeBytes;
    Load(reference);
  }
  co_return result;
}

// ---- Assets

Ref<Object> DownloadManager::LoadAsset(const TypeInfo& type, const std::string& assetName, const std::string& bundleName,
                                       bool unloadAfter) {
  const auto bundle = GetAssetBundle(bundleName);
  if (!bundle) {
    VSLLogger::LogException("Bundle is null: " + bundleName + " " + assetName);
    return {};
  }
  const Ref<Object> asset = bundle->Load(type, assetName);
  if (!asset) {
    VSLLogger::LogException(Format("Couldn't load the asset {0} from bundle {1}. Returning null", assetName, bundleName));
  } else if (unloadAfter) {
    // The bundle stays open until the next frame, and Kept lets the asset outlive it.
    UnloadBundleInNextFrame(bundle, false);
  }
  return asset;
}

Ref<Node> DownloadManager::CopyFromBundle(const std::string& assetName, const std::string& bundleName, Node* parent, bool unloadAfter) {
  const auto original = GetAssetFromBundle<Node>(assetName, bundleName, unloadAfter);
  if (!original) return {};
  // The template itself is switched off before it is copied, so that the copy starts out inactive.
  original->SetActive(false);
  return &original->Copy(parent);
}

Ref<VSLBaseDialog> DownloadManager::FetchDialogFromBundle(const std::string& assetName, const std::string& bundleName,
                                                          VSLDialogsEnum dialogType, bool unloadAfter) {
  const auto copy = CopyFromBundle(assetName, bundleName, &DialogsManager::Instance()->GetNode(), unloadAfter);
  auto* dialog = copy ? copy->Get<VSLBaseDialog>() : nullptr;
  if (dialog) dialog->DialogType = dialogType;
  return dialog;
}

}  // namespace Vostrel
