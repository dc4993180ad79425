/*
 * Takes in the game's events, fills in the parameters they share and hands them on. LogEvent
 * queues an event or, when immediate, processes it on the spot; OnUpdate takes one queued event at
 * a time. Process adds the defaults, asks the native collector first and then calls the outside
 * channels that its answer doesn't exclude. The collector gets the boxed parameters, the channels
 * only texts. Init must have run before an event is processed, as it creates the collector that
 * Process uses without a check.
 */
#include "App/Analytics/AnalyticsManager.h"

#include "App/Analytics/AppsFlyerManager.h"
#include "App/Analytics/CrashAnalyticsManager.h"
#include "App/Analytics/NativeAnalyticsManager.h"
#include "App/AppManager.h"
#include "App/Boot/DeviceIDManager.h"
#include "App/Boot/GeoManager.h"
#include "App/Boot/GlobalEnumSettings.h"
#include "App/Notifications/OneSignalManager.h"
#include "App/Server/RequestEnvelope.h"
#include "App/Session/ModelsManager.h"
#include "App/Session/TemporaryIdHandler.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Helpers/Platform.h"
#include "Core/Helpers/Random.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Phone.h"
#include "Engine/Kits/Reports.h"

namespace Vostrel {
namespace {

using enum VSLDataKey;

// Finds a manager without creating it: analytics mustn't change the order in which they start.
template <class T>
T* Existing(Ref<T>& manager) {
  // The found manager is kept in the caller's reference, so the world is searched again only while
  // there is none.
  if (!manager) manager = World::Find<T>();
  return manager ? &*manager : nullptr;
}

Boxed OrNone(const std::string& text) { return text.empty() ? Boxed("none") : Boxed(text); }
// An empty text becomes a none value: the collector then writes the key with a JSON null, while
// the channels don't get the key.
Boxed OrNull(const std::string& text) { return text.empty() ? Boxed() : Boxed(text); }

AnalyticsManager::Parameters AboutStart() {
  const auto* geo = World::Find<GeoManager>();
  return {{unity_version, Boxed(GlobalEnumSettings::Instance().appVersion)},
          {ip, Boxed(geo ? geo->GeoData.query : "")},
          {isp, Boxed(geo ? geo->GeoData.isp : "")},
          {connection_type, Boxed(VSLGeneralUtils::GetConnectionType())},
          {device_id, Boxed(DeviceIDManager::DeviceId)}};
}

}  // namespace

void AnalyticsManager::Describe(Description<AnalyticsManager>& d) { d.Base<VSLSingleton<AnalyticsManager>>(); }

void AnalyticsManager::Init() {
  World::SurviveScenes(GetNode());
  _nativeAnalyticsManager = &GetNode().Add<NativeAnalyticsManager>();
  if (const auto service = FindService<IVSLAnalyticsService>()) service->AddAdapter(*this);
  CrashAnalyticsManager::Instance();  // made early, as its kit takes a while to get ready
  Channel(EventEndpoint::firebase).Add(&CrashAnalyticsManager::LogEvent);
  Channel(EventEndpoint::appsflyer).Add(&AppsFlyerManager::LogEvent);
}

void AnalyticsManager::SetupNativeAnalytics(const PipelineAnalyticsData& configuration) {
  if (configuration.IsValid()) return _nativeAnalyticsManager->Setup(configuration);
  VSLLogger::LogException("ERROR: Failed to initialize native analytics manager, config data is in valid: " + configuration.ToString());
}

const std::string& AnalyticsManager::flowUID() {
  // A function's static is made once, at the first call, so later calls in this run give the same
  // id.
  static const std::string id = [] {
    const auto made = VSLGeneralUtils::NewGuid();
    VSLLogger::Log("Generated session FLOW_GUID: " + made);
    return made;
  }();
  return id;
}

// ---- Events

void AnalyticsManager::LogEvent(VSLEventNames eventType, Parameters parameters, bool isImmediate) {
  const auto manager = Instance();
  if (!manager) return;
  // An immediate event skips the queue and so overtakes those that still wait.
  if (isImmediate) manager->Process({eventType, std::move(parameters)});
  else manager->_pendingEvents.push_back({eventType, std::move(parameters)});
}

void AnalyticsManager::LogTexts(VSLEventNames eventType, const Texts& texts) {
  Parameters parameters;
  for (const auto& [key, text] : texts) parameters[key] = Boxed(text);
  LogEvent(eventType, std::move(parameters));
}

void Impression(const std::string& feature, const std::string& name, const std::string& action, AnalyticsManager::Parameters more) {
  // A caller's own event_type stays, as try_emplace keeps an existing value; feature, name and a
  // given action overwrite what `more` holds for them.
  more.try_emplace(event_type, Boxed(action.empty() ? "impression_view" : "impression_action"));
  more[feature_name] = Boxed(feature);
  more[impression_name] = Boxed(name);
  if (!action.empty()) more[VSLDataKey::action] = Boxed(action);
  AnalyticsManager::LogEvent(VSLEventNames::impression, std::move(more));
}

void AnalyticsManager::FireAppStartEvent() {
  auto parameters = AboutStart();
  parameters[appsflyer_id] = Boxed(Kits::Attribution().InstallId());
  LogEvent(VSLEventNames::app_start, std::move(parameters), true);
}

void AnalyticsManager::FireAppLoadedEvent() {
  auto parameters = AboutStart();
  parameters[appsflyer_sdk_version] = Boxed(Kits::Attribution().Version());
  LogEvent(VSLEventNames::app_loaded, std::move(parameters), true);
}

void AnalyticsManager::UserTurnEvent(std::int32_t tableTurnTime, std::int32_t turnTime, std::int32_t turnTimeLeft) {
  LogEvent(VSLEventNames::user_turn, {{game_id, Models().curGameId},
                                      {game_no, Models().currentGameNo},
                                      {table_id, Models().curTableId},
                                      {table_turn_time, tableTurnTime},
                                      {turn_time, turnTime},
                                      {turn_time_left, turnTimeLeft}});
}

void AnalyticsManager::ReportEvent(const VSLAnalyticEvent& event) { LogEvent(event.EventName(), event.Data); }

void AnalyticsManager::OnUpdate() {
  if (_pendingEvents.empty()) return;
  // The event is taken off the queue before it is processed, so events logged meanwhile join the
  // end. With three waiting, the last goes out in the third update.
  auto event = std::move(_pendingEvents.front());
  _pendingEvents.pop_front();
  Process(std::move(event));
}

void AnalyticsManager::Process(AnalyticsEvent event) {
  // The defaults come first, as the texts, the login's user_id and the collector all draw on them.
  AddDefaults(event.parameters);
  NamedTexts texts;
  for (const auto& [key, value] : event.parameters) {
    if (auto text = value.IsNone() ? "" : value.ToString(); !text.empty()) texts[EnumName(key)] = std::move(text);
  }
  // By now user_id is either the event's own or the known player's. Where that is empty, the key
  // is missing from the texts and the user isn't set.
  if (event.eventType == VSLEventNames::user_login || event.eventType == VSLEventNames::create_new_user) {
    if (const auto id = texts.find("user_id"); id != texts.end()) OneSignalManager::SetUser(id->second);
  }
  // The answer names the channels to leave out, so the collector has to be asked before they are
  // called. It also comes for events the collector itself doesn't take.
  const auto skipped = _nativeAnalyticsManager->TryHandleNativeAnalyticsEvent(event.eventType, event.parameters);
  for (const auto& [channel, listeners] : _channels) {
    if (!Skips(skipped, channel)) listeners.SafeInvoke(EnumName(event.eventType), texts);
  }
}

void AnalyticsManager::AddDefaults(Parameters& parameters) {
  // try_emplace keeps what the event brought: a level given as 7 stays 7 even if the player's is
  // 9.
  const auto add = [&](VSLDataKey key, const auto& value) { parameters.try_emplace(key, value); };
  // A text of spaces alone counts as unknown and adds no key at all, unlike OrNone and OrNull,
  // with which the key is still added.
  const auto addIfKnown = [&](VSLDataKey key, const std::string& text) {
    if (!Trimmed(text).empty()) add(key, text);
  };
  if (!ModelsManager::Instance()) return;  // the game is ending
  const auto* player = Models().playerModel.get();
  const auto* app = Existing(_app);
  const auto* geo = Existing(_geo);

  add(user_id, OrNull(KnownPlayerId()));
  addIfKnown(advertising_id, Models().advertisingID);
  add(platform, VSLGeneralUtils::GetPlatformName());
  add(os, VSLGeneralUtils::GetPlatformName() + " " + VSLGeneralUtils::FetchOsVersion());
  add(device, Kits::Phone().DeviceModel());
  addIfKnown(device_id, DeviceIDManager::DeviceId);
  // Without a player the balance is left out, while level below is sent as 0 and user_status as
  // none.
  if (player) add(balance_chips, VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips));
  add(user_status, player ? Boxed(player->client_level) : Boxed("none"));
  add(level, player ? player->playerLevel : 0);
  add(session_id, OrNone(app ? app->SessionID : ""));
  add(version, GlobalEnumSettings::Instance().BUILD_VERSION);
  add(country, OrNone(geo ? geo->countryCode : ""));
  add(temp_id, TemporaryIdHandler::TryFetchTempId().value_or("none"));
  add(flow_id, flowUID());
  add(appsflyer_id, OrNull(Kits::Attribution().InstallId()));
}

}  // namespace Vostrel
