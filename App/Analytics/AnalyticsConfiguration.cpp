/*
 * Gives the analytics manager its configuration, either a fixed list of early events or the one
 * fetched from the server. Both paths fill the same data, initialize it and hand it to
 * SetupNativeAnalytics, which does the final check. A failed fetch leaves the configuration in
 * force as it was.
 */
#include "App/Analytics/AnalyticsConfiguration.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Server/GameApi.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Engine/Data/Settings.h"

namespace Vostrel {
namespace {

using enum VSLEventNames;

constexpr auto kCollectorOnly = static_cast<EventEndpoint>(7);

Task<> Fetch() {
  const auto& server = Models().configData.gameServerType;
  const auto body = co_await GameApi::GetUrl(ConfigModel::GetCleanServerPath(server) + "events/config/", 10);
  if (!body) co_return VSLLogger::LogException("Error: failed to get native analytics configs");
  Guarded([&] { AnalyticsConfiguration::Take(ParseJson(*body)); });
}

}  // namespace

void AnalyticsConfiguration::UseBuiltIn() {
  PipelineAnalyticsData data;
  data.analytics_url = Models().configData.GetServiceAddress("analytics");
  // While the socket is connected, an event of these types has the open batch sent at once.
  data.trigger_events = {app_start, impression, technical_event};
  for (const auto event : {app_start, impression, technical_event, received_geo, request_geo, request_user_init, request_essential_bundles,
                           download_essential_bundle_start, download_essential_bundle_end, request_socket_connect, login_scene_page,
                           login_scene_page_button, client_start_flow}) {
    data.analytics_endpoint_data.push_back({event, kCollectorOnly});
  }
  data.Initialize();
  AnalyticsManager::Instance()->SetupNativeAnalytics(data);
}

void AnalyticsConfiguration::Request() { Fetch(); }

void AnalyticsConfiguration::Take(const Json& configuration) {
  PipelineAnalyticsData data;
  if (!Guarded([&] { FieldNameJson().ReadJson(configuration, data); }) || configuration.is_null()) return;
  data.Initialize();
  // This must come before the setup, which restores stored batches at once and does so only if
  // this model is valid.
  if (data.IsValid()) Models().analyticsConfigurationModel = data;
  AnalyticsManager::Instance()->SetupNativeAnalytics(data);
}

}  // namespace Vostrel
