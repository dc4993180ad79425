/*
 * Fetches asset bundles from the configured content server and opens them from memory. A request
 * has its name checked, is looked up among the tasks in _bundles, and only then becomes a
 * download. A std::exception on the way is logged and ends as a null bundle.
 */
#include "Dravik/Scripts/DownloadManager.h"

#include "Core/GeneralUtils/AssetBundlesUtils.h"
#include "Core/GeneralUtils/DravikStorageUtils.h"
#include "Core/Utils/VSLLogger.h"
#include "Engine/Data/Settings.h"

namespace Vostrel {
namespace {

bool IsBundleName(std::string_view name) {
  // The unsigned char parameter matters: isalnum is undefined for negative values, which a plain
  // char may have.
  return !name.empty() && std::ranges::all_of(name, [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '-'; });
}

std::string AddressOf(const std::string& name, std::int32_t version) {
  const std::string server = "servers." + Settings::Get("server", "DEV");
  const auto host = Settings::Get(server + ".host"), port = Settings::Get(server + ".port");
  return Format("{0}://{1}:{2}/AssetBundles/Android/{3}", port == "443" ? "https" : "http", host, port,
                AssetBundlesUtils::GetPartialWebName(name, version));
}

Task<Ref<Bundle>> Download(std::string name, std::int32_t version) {
  try {
    const auto downloading = DravikStorageUtils::DownloadFile(AddressOf(name, version));
    const std::string bytes = co_await downloading;
    co_return Bundle::Open(name, bytes);
  } catch (const std::exception& error) {
    VSLLogger::LogException(error, "AssetBundle " + name + " not downloaded");
    co_return nullptr;
  }
}

}  // namespace

void DownloadManager::Init() {
  World::SurviveScenes(GetNode());
  Current = this;
}

Task<Ref<Bundle>> DownloadManager::RequestAssetBundle(std::string bundleName, std::int32_t bundleVersion) {
  VSLLogger::Log(Format("Starting to request AssetBundle: {0} with version: {1}", bundleName, bundleVersion));
  if (!IsBundleName(bundleName)) co_return nullptr;
  const auto known = _bundles.find(bundleName);
  // A finished task that threw or gave a null bundle doesn't count as known, so the next request
  // downloads again.
  if (known != _bundles.end() && (!known->second.IsDone() || (!known->second.HasFailed() && known->second.Result()))) {
    co_return co_await Task(known->second);
  }
  const auto download = Download(bundleName, bundleVersion);
  // Stored before the await, or a request arriving meanwhile would start a second download.
  // Download already has its own copy of the name, so it can be moved here.
  _bundles.insert_or_assign(std::move(bundleName), download);
  co_return co_await download;
}

}  // namespace Vostrel
