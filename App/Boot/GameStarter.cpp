/*
 * Brings the program from its first scene to "AppMain" while a progress bar is shown. LoadServices
 * starts the services loader, whose callback makes the singletons, reports the start and begins
 * CheckServerStatus. LoadGame is the second half: it sends off requests that the start doesn't
 * wait for, and runs LoadMainScene, which takes the temporary id, the content, the country and the
 * scene strictly in turn.
 */
#include "App/Boot/GameStarter.h"

#include "App/Analytics/AnalyticsConfiguration.h"
#include "App/Analytics/AppsFlyerManager.h"
#include "App/AtStart.h"
#include "App/Boot/BootResponses.h"
#include "App/Boot/DeviceIDManager.h"
#include "App/Boot/GeoManager.h"
#include "App/Content/DownloadManager.h"
#include "App/Notifications/OneSignalManager.h"
#include "App/Notifications/VSLLocalNotificationManager.h"
#include "App/Server/GameApi.h"
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/ModelsManager.h"
#include "App/Session/TemporaryIdHandler.h"
#include "App/SoundsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Base/VSLTimeManager.h"
#include "Core/Data/VSLJsonParsers.h"
#include "Core/Economy/IVSLPurchaseService.h"
#include "Core/Server/VSLConnectionService.h"
#include "Engine/Assets/Scenes.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Settings.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Phone.h"
#include "Engine/Kits/Reports.h"
#include "Engine/Render/Font.h"

namespace Vostrel {
namespace {

const Registered<GameStarter> registered;

constexpr std::string_view LOADING_TEXT = "Loading: ";
constexpr int kCountryTries = 2;
constexpr double kLongestForCountry = 6;

// LoadGame doesn't wait for this. Without an answer or a store it ends quietly. A list that is
// empty, whether sent so or left by a failed read, is logged and the store's configuration stays
// untouched.
Task<> RequestStoreData() {
  const auto body = co_await GameApi::Get("skus");
  const auto store = FindService<IVSLPurchaseService>();
  if (!body || !store) co_return;
  StoreProductsResponse products;
  Guarded([&] { VSLJsonParsers::Default().Read(*body, products); });
  if (products.product_ids.empty()) VSLLogger::LogException("Game Starter => get pricing data FAILED " + *body);
  else store->SetStoreConfig(products.product_ids);
}

}  // namespace

FIELDS(ServerStatusResponseData::Bootstrap, &T::endpoint, &T::buttons_enabled)

FIELDS(ServerStatusResponseData, &T::isSoft, &T::isForce, &T::maintenanceBreak, &T::versionMessage, &T::remoteTimeout, &T::bootstrap)

FIELDS(MaintenanceData, &T::maintenance, &T::message)

FIELDS(StoreProductsResponse, &T::product_ids)

FIELDS_OF(VSLBaseMono, GameStarter, &T::m_loadingProgress, &T::m_noInternetConnection, &T::m_notice, &T::servicesLoader)

// ---- Services

Routine GameStarter::LoadServices() {
  m_loadingProgress->SetProgress(0);
  co_await NextFrame();  // the first picture comes before the work
  StartRoutine(PrepareScripts());
  servicesLoader->InitialServicesLoad(Callback<>(this, &GameStarter::OnInitialVSLManagersLoadComplete));
}

// One font in each frame, as a font can be a large file.
Routine GameStarter::PrepareScripts() {
  for (const auto* script : Font::kOtherScripts) {
    co_await NextFrame();
    Font::Prepare(script);
  }
}

void GameStarter::OnInitialVSLManagersLoadComplete() {
  VSLLocalNotificationManager::Init();
  CreateSingletons();
  AnalyticsConfiguration::UseBuiltIn();
  AnalyticsManager::FireAppStartEvent();
  // The bar's ranges follow each other: 0 to 0.05 here, 0.05 to 0.1 in LoadMainScene and 0.91 to
  // 0.95 in OpenMainScene. Change one only together with its neighbours, or the bar jumps.
  m_loadingProgress->StartProgressRoutine(0, 0.05f, 1, std::string(LOADING_TEXT));
  m_loadingProgress->SetDotsAnimationActive(true, 0.25f);
  StartRoutine(CheckServerStatus());
}

void GameStarter::CreateSingletons() {
  VSLTimeManager::Instance();
  // These run ahead of the singletons made below, so that their listeners are there from the
  // beginning.
  for (const auto start : AtBoot::All()) Guarded(start);
  AppsFlyerManager::Instance();
  const auto& server = Models().configData.gameServerType;
  // An address already in the settings is kept, otherwise the game server's path is written. This
  // stands before VSLConnectionService so that the address is there when the service is made.
  Settings::Set("pingAddress", Json(Settings::Get("pingAddress", ConfigModel::GetCleanServerPath(server).c_str())));
  VSLConnectionService::Instance();
  GeoManager::Instance();
  DownloadManager::Instance();
  SoundsManager::Instance();  // the boot's dialogs click too
  AuthenticationDataService::ConvertOldCredentials();
  if (const auto id = DeviceIDManager::GetDeviceID(); !id.empty()) DeviceIDManager::DeviceId = id;
  if (const auto id = Kits::Phone().AdvertisingId(); !id.empty()) Models().advertisingID = id;
}

// ---- To the main scene

void GameStarter::LoadGame() {
  AnalyticsConfiguration::Request();
  OneSignalManager::Instance();
  StartRoutine(LoadMainScene());
  RequestStoreData();
}

Routine GameStarter::LoadMainScene() {
  m_loadingProgress->StartProgressRoutine(0.05f, 0.1f, 1, std::string(LOADING_TEXT));
  co_await TemporaryIdHandler::RequestTempId(remoteTimeout);
  const auto temporaryId = TemporaryIdHandler::TryFetchTempId();
  Kits::CrashReports().SetCustomKey("temp_id", temporaryId.value_or("none"));
  co_await PrepareContent();
  co_await WaitForCountry();
  co_await OpenMainScene();
}

// The country's lookup began with the boot. It gets a little more time, and the game then starts without it.
Routine GameStarter::WaitForCountry() {
  // Both tries share one limit of 6 seconds. If the first fails after 2, the second has 4 left; if
  // the first uses up all 6, the second is still requested but not waited for. A country that is
  // already known skips the loop.
  const auto geo = GeoManager::Instance();
  const double start = Clock::RealTime();
  for (int i = 0; i < kCountryTries && !geo->geoIPResponseReceived; ++i) {
    geo->RequestCountryCodeByIP();
    while (geo->geoIPQueryRunning && Clock::RealTime() - start < kLongestForCountry) co_await NextFrame();
  }
  Mark("geo_result", 91,
       {{VSLDataKey::result, geo->geoIPResponseReceived ? "True" : "False"},
        {VSLDataKey::duration, Format("{0}", Clock::RealTime() - start)}});
}

Routine GameStarter::OpenMainScene() {
  ShowPercent(0.91f);
  m_loadingProgress->StartProgressRoutine(0.91f, 0.95f, 0.5f, std::string(LOADING_TEXT));
  const auto loading = Scenes::Load("AppMain");
  // While this is off, a progress of 0.9 counts as loaded. The scene takes over only when the flag
  // is set at the end, after the full bar has been seen.
  loading->mayActivate = false;
  while (loading->progress < 0.9f) co_await NextFrame();
  // Stopped first, as the routine is still moving the bar towards 0.95 and could overwrite the
  // full value.
  m_loadingProgress->StopProgressRoutine();
  m_loadingProgress->SetProgress(1);
  ShowPercent(1);
  co_await Seconds(0.2);  // so that the full bar is seen
  loading->mayActivate = true;
}

// ---- What is shown and told meanwhile

void GameStarter::OnUpdate() {
  constexpr int UPDATE_INTERNET_TILE_FRAME_FREQUENCY_FREQUENCY = 60;
  // Passes only on frames divisible by 60, such as 120 and 180, so the notice can lag behind the
  // connection by up to 59 frames.
  if (Clock::Frame() % UPDATE_INTERNET_TILE_FRAME_FREQUENCY_FREQUENCY) return;
  m_noInternetConnection->GetNode().SetActive(VSLConnectionService::LastState() == VSLConnectionState::DISCONNECTED);
}

void GameStarter::ShowPercent(float fraction) { m_loadingProgress->SetProgressTextAndPercent(LOADING_TEXT, fraction); }

// The list is taken by value, so the two entries are added to the method's own copy. Progress is
// in whole percent: 91 goes with ShowPercent(0.91f).
void GameStarter::Mark(std::string status, int progress, AnalyticsManager::Texts more) {
  more.emplace_back(VSLDataKey::status, std::move(status));
  more.emplace_back(VSLDataKey::progress, std::to_string(progress));
  AnalyticsManager::LogTexts(VSLEventNames::client_start_flow, more);
}

}  // namespace Vostrel
