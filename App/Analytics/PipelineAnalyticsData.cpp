/*
 * Makes the read settings usable: Initialize fills in numbers and turns the endpoint list into
 * EventsConfiguration, so it must run before IsValid, which rejects an empty map.
 */
#include "App/Analytics/PipelineAnalyticsData.h"

#include "Engine/Data/Format.h"

namespace Vostrel {

FIELDS(AnalyticsEndPointData, &T::event_type, &T::event_endpoint)
FIELDS(PipelineAnalyticsData, &T::timeout, &T::retries, &T::max_batch_size, &T::send_poll_time, &T::analytics_url,
       &T::analytics_endpoint_data, &T::trigger_events)

void PipelineAnalyticsData::Initialize() {
  const auto needs = [](std::int32_t& value, std::int32_t usual) {
    if (value < 1) value = usual;
  };
  needs(timeout, 6);
  needs(retries, 3);
  needs(max_batch_size, 10);
  needs(send_poll_time, 5);
  if (analytics_endpoint_data.empty()) return;
  EventsConfiguration.clear();
  // The list is moved out, so a second call finds it empty and keeps the map. When an event is
  // listed twice, try_emplace keeps the first entry.
  for (const auto& [event, endpoint] : std::exchange(analytics_endpoint_data, {})) {
    EventsConfiguration.try_emplace(event, endpoint);
  }
}

bool PipelineAnalyticsData::IsValid() const {
  const auto host = analytics_url.find("://");
  const bool isAddress = (analytics_url.starts_with("https://") || analytics_url.starts_with("http://")) &&
                         analytics_url.size() > host + 3 && analytics_url.find(' ') == std::string::npos;
  return isAddress && !EventsConfiguration.empty();
}

std::string PipelineAnalyticsData::ToString() const {
  return Format("Timeout = {0}, Retries = {1}, Max Batch Size = {2}, Poll Timer = {3}, URL = {4}, Events count: {5}", timeout, retries,
                max_batch_size, send_poll_time, analytics_url,
                EventsConfiguration.empty() ? "" : std::to_string(EventsConfiguration.size()));
}

}  // namespace Vostrel
