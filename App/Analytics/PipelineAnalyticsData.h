#pragma once

#include <optional>

#include "Core/Events/VSLAnalyticsNames.h"

namespace Vostrel {

// Channels that an event is kept from, as flags.
enum class EventEndpoint : std::int32_t { blocked = -1, none = 0, firebase = 1, facebook = 2, appsflyer = 4, mixpanel = 8 };
inline bool Skips(EventEndpoint skipped, EventEndpoint channel) { return static_cast<int>(skipped) & static_cast<int>(channel); }

struct AnalyticsEndPointData {
  VSLEventNames event_type = VSLEventNames::first_launch;
  EventEndpoint event_endpoint = EventEndpoint::none;
  static void Describe(Description<AnalyticsEndPointData>& d);
};

// Which events are collected, where they go and how. The server decides.
struct PipelineAnalyticsData {
  std::int32_t timeout = 0;         // seconds
  std::int32_t retries = 0;         // after a failed post
  std::int32_t max_batch_size = 0;  // events
  std::int32_t send_poll_time = 0;  // seconds
  std::string analytics_url;
  std::vector<AnalyticsEndPointData> analytics_endpoint_data;
  std::vector<VSLEventNames> trigger_events;  // sent at once
  static void Describe(Description<PipelineAnalyticsData>& d);

  // Made by Initialize from what was read, which also puts the usual numbers in place of missing ones.
  std::map<VSLEventNames, EventEndpoint> EventsConfiguration;
  void Initialize();

  bool IsValid() const;
  std::string ToString() const;
};

}  // namespace Vostrel
