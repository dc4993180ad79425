/*
 * Brings the asset bundles that the game can't do without onto the device, and moves the loading
 * bar meanwhile. PrepareContent leads: it learns from the server what there is, tries to open the
 * stored bundles, checks for newer copies, downloads if the stored set isn't complete, and at last
 * sets off the table pictures without waiting for them. The steps share essential_bundles, which
 * LearnWhatIsOffered shortens first, so the later ones see only names with a version in the
 * manifest. Tasks run from the moment they are called, which is why some are started and then
 * polled frame by frame.
 */
#include <numeric>

#include "App/Boot/GameStarter.h"
#include "App/Content/DownloadManager.h"
#include "App/Server/GameApi.h"
#include "App/Server/LobbyResponses.h"
#include "App/Session/ConfigModel.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Data/VSLJsonParsers.h"
#include "Core/Helpers/GrowingPause.h"
#include "Core/Helpers/Platform.h"
#include "Core/Server/VSLConnectionService.h"
#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

constexpr float kFrom = 0.11f, kTo = 0.9f;  // the part of the loading bar that stands for the bundles
// The 10 seconds limit the metadata request, the first wait for metadata and versions, the check
// of stored bundles, and the time before an older copy is accepted. The 60 are one round of
// waiting when there is no manifest.
constexpr double META_BUNDLE_DOWNLOAD_MAX_DURATION = 10, kLongWait = 60;

std::string SecondsSince(double start) { return Format("{0}", Clock::RealTime() - start); }

double BytesOf(const std::string& name, std::int32_t version) {
  return AssetBundleService::Instance()->GetBundleSize(AssetBundlesUtils::GetPartialName(name, version));
}

AnalyticsManager::Texts AboutBundle(const std::string& name, const std::string& status) {
  const auto version = DownloadManager::Instance()->GetBundleVersionFromManifest(name);
  return {{VSLDataKey::status, status},
          {VSLDataKey::name, name},
          {VSLDataKey::number, std::to_string(version)},
          {VSLDataKey::size, Format("{0}", BytesOf(name, version))},
          {VSLDataKey::connection_type, VSLGeneralUtils::GetConnectionType()},
          {VSLDataKey::quality, EnumName(VSLConnectionService::LastState())}};
}

void Show(const Ref<Text>& notice, std::string_view text) {
  if (!notice) return;
  notice->text = text;
  notice->GetNode().SetActive(!text.empty());
}

// Waits for a bundle that the game can't do without. An older copy will do after a while.
Task<> FetchEssential(std::string name, Ref<Text> notice) {
  const auto downloads = DownloadManager::Instance();
  const double begin = Clock::RealTime();
  // A copy that isn't dirty will do at once, a dirty one only after 10 seconds: refused at 4,
  // taken at 10. With no copy, another version is asked for, but not before that time. The test
  // runs between downloads, so it doesn't cut short one under way.
  const auto isThere = [&] {
    const bool isOld = downloads->IsAssetBundleDirty(name);
    const bool isLate = Clock::RealTime() - begin >= META_BUNDLE_DOWNLOAD_MAX_DURATION;
    if (downloads->GetAssetBundle(name)) return !isOld || isLate;
    return isLate && downloads->UseOtherVersion(name);
  };
  for (GrowingPause pause; !isThere();) {
    const double start = Clock::RealTime();
    AnalyticsManager::LogTexts(VSLEventNames::bundle_download_status, AboutBundle(name, "started"));
    const auto result = co_await downloads->DownloadAssetBundle(name);
    auto about = AboutBundle(name, EnumName(result.status));
    about.emplace_back(VSLDataKey::length, SecondsSince(start));
    if (result.status == VSLDownloadStatus::failure) about.emplace_back(VSLDataKey::error, result.info);
    AnalyticsManager::LogTexts(VSLEventNames::bundle_download_status, about);
    if (result.status != VSLDownloadStatus::failure) continue;
    Show(notice, result.isDeviceFull ? "Not enough space on your phone" : "Our servers are busy, trying again");
    co_await RealSeconds(pause.Next());
  }
}

// The pictures of the tables come along while the player already signs in.
Task<> FetchTableArt() {
  co_await Seconds(0.5);
  const auto body = co_await GameApi::Get("tables");
  if (!body) co_return;
  TablesDataResponse tables;
  if (!Guarded([&] { FieldNameJson().Read(*body, tables); })) co_return;
  for (const auto& table : tables.bundles) {
    co_await DownloadManager::Instance()->FetchAssetBundle(table.bundle, table.bundle_version);
    co_await Seconds(0.1);
  }
}

// What the server has: which versions there are, and how new each is.
Task<bool> LearnVersions() { return AssetBundleService::Instance()->Initialize(); }
Task<bool> LearnMetadata() {
  auto parameters = GameApi::DeviceId();
  parameters[std::string(ConfigModel::PARAMETER_KEY_FLOW_ID)] = AnalyticsManager::flowUID();
  const auto body = co_await GameApi::Get("get_assets_folder_metadata", {parameters, META_BUNDLE_DOWNLOAD_MAX_DURATION});
  BundlesMetadata metadata;
  if (!body || !Guarded([&] { VSLJsonParsers::Default().Read(*body, metadata); })) co_return false;
  DownloadManager::Instance()->SetServerBundlesMetadata(std::move(metadata));
  co_return true;
}

}  // namespace

// Asks again until something is learnt, but not beyond a time.
Routine GameStarter::Insist(Task<bool> (*learn)(), double end) {
  for (GrowingPause pause; Clock::RealTime() < end;) {
    const auto learning = learn();
    while (!learning.IsDone() && Clock::RealTime() < end) co_await NextFrame();
    // The order matters: the result may be read only when the task is done. One still running at
    // the end is left behind, not waited for.
    if (!learning.IsDone() || learning.Result()) break;
    Show(m_notice, "Our servers are busy, trying again");
    // With 2 seconds left a pause of 5 is cut to 2; the lower bound of 0 covers an answer that
    // came after the end.
    co_await RealSeconds(std::min(pause.Next(), std::max(0.0, end - Clock::RealTime())));
  }
  Show(m_notice, "");
}

Routine GameStarter::PrepareContent() {
  const auto downloads = DownloadManager::Instance();
  const auto rule = StorageManager::assetDownloadRule;
  const AnalyticsManager::Texts way{{VSLDataKey::endpoint, EnumName(rule.endpoint)}, {VSLDataKey::method, EnumName(rule.method)}};
  AnalyticsManager::LogTexts(VSLEventNames::request_essential_bundles, way);
  co_await LearnWhatIsOffered();
  // Stays off until the essential bundles are in place and is switched on again below; leaving
  // between the two would keep it off.
  downloads->UpdateDirtyBundlesAutomatically(false);
  bool isStored = downloads->BundlesDownloadedLocally(essential_bundles);
  for (std::size_t i = 0; isStored && i < essential_bundles.size(); ++i) {
    isStored = bool(downloads->GetAssetBundle(essential_bundles[i]));
    co_await NextFrame();  // reading one fills a frame
  }
  Mark("has_bundles_locally", 10, {{VSLDataKey::result, isStored ? "True" : "False"}});
  co_await CheckStoredBundles(way);

  ShowPercent(kFrom);
  AnalyticsManager::LogEvent(VSLEventNames::download_essential_bundle_start);
  const double start = Clock::RealTime();
  // isStored was settled before the check for newer copies, so a complete set starts the game even
  // if it is old.
  if (!isStored) co_await ForceEssentialDownload(rule.method);
  AnalyticsManager::LogEvent(VSLEventNames::download_essential_bundle_end);
  downloads->UpdateDirtyBundlesAutomatically(true);
  Mark("bundles_loaded", 90,
       {{VSLDataKey::endpoint, EnumName(rule.endpoint)},
        {VSLDataKey::method, isStored ? "loaded_locally" : EnumName(rule.method)},
        {VSLDataKey::duration, SecondsSince(start)}});
  Show(m_notice, "");
  ShowPercent(kTo);
  FetchTableArt();
}

Routine GameStarter::LearnWhatIsOffered() {
  // The game starts without the metadata and versions that haven't come in time.
  const double patienceEnds = Clock::RealTime() + META_BUNDLE_DOWNLOAD_MAX_DURATION;
  LearnVersions();  // meanwhile
  co_await Insist(&LearnMetadata, patienceEnds);
  // Both waits share one end: if the metadata take 7 seconds, 3 remain for the versions, and if
  // they take all 10, this second wait doesn't start.
  co_await Insist(&LearnVersions, patienceEnds);
  const auto service = AssetBundleService::Instance();
  while (!service->UseKeptManifest()) co_await Insist(&LearnVersions, Clock::RealTime() + kLongWait);
  const auto downloads = DownloadManager::Instance();
  // The filter below asks this manager for versions, so it must have them first.
  downloads->SetServerBundlesVersions(*service->Manifest());
  // Version 0 stays, a negative one goes. The name is dropped even if the phone has a copy, so
  // nothing later waits for a bundle that the server doesn't offer.
  std::erase_if(essential_bundles, [&](const std::string& name) {
    const bool isOffered = downloads->GetBundleVersionFromManifest(name) >= 0;
    if (isOffered) return false;
    const bool isKept = downloads->UseOtherVersion(name);
    VSLLogger::LogWarning("The server doesn't have the bundle " + name + (isKept ? ", the phone does" : ""));
    return true;
  });
}

// With the bundles on the device, the check for newer ones is waited for only briefly.
Routine GameStarter::CheckStoredBundles(AnalyticsManager::Texts about) {
  const auto downloads = DownloadManager::Instance();
  const double start = Clock::RealTime();
  auto checking = downloads->UpdateAssetBundleData(essential_bundles);
  const auto isLate = [&] { return Clock::RealTime() - start >= META_BUNDLE_DOWNLOAD_MAX_DURATION; };
  for (GrowingPause pause;;) {
    while (!checking.IsDone() && !isLate()) co_await NextFrame();
    // Not late here means that the loop above ended with a finished check, so its result can be
    // read.
    if (isLate() || checking.Result().status == VSLDownloadStatus::success) break;
    co_await RealSeconds(pause.Next());
    checking = downloads->UpdateAssetBundleData(essential_bundles);
  }
  // Empty when the time ran out with a check still running.
  about.emplace_back(VSLDataKey::result, checking.IsDone() ? EnumName(checking.Result().status) : "");
  about.emplace_back(VSLDataKey::duration, SecondsSince(start));
  Mark("bundles_meta", 11, about);
}

Routine GameStarter::ForceEssentialDownload(AssetDownloadMethod method) {
  const auto& names = essential_bundles;
  std::vector<Task<>> fetching;
  // The highest progress of each bundle, by its place in names. The list must keep its order and
  // length until the end.
  std::vector<float> received(names.size());
  const auto show = [&] {
    for (std::size_t i = 0; i < fetching.size(); ++i) {
      const float progress = DownloadManager::Instance()->GetDownloadProgress(names[i]);
      // A new try may start again from a low progress; the maximum keeps the bar from going back.
      if (fetching[i].IsDone()) received[i] = 1;
      else if (progress < 1) received[i] = std::max(received[i], progress);
    }
    // Bundles not yet begun count as 0. With one of four done and one at 0.5, the part is 1.5 / 4
    // = 0.375 and the bar stands at about 0.406.
    const float part = std::accumulate(received.begin(), received.end(), 0.f) / static_cast<float>(names.size());
    m_loadingProgress->SetProgress(std::lerp(kFrom, kTo, part));
    ShowPercent(m_loadingProgress->Progress());
    return std::ranges::all_of(fetching, &Task<>::IsDone);
  };
  m_loadingProgress->StopProgressRoutine();
  for (const auto& name : names) {
    // Fifo finishes each bundle before the next begins; otherwise all are begun at once and the
    // last loop waits for them.
    fetching.push_back(FetchEssential(name, m_notice));
    while (method == AssetDownloadMethod::Fifo && !show()) co_await NextFrame();
  }
  while (!show()) co_await NextFrame();
}

}  // namespace Vostrel
