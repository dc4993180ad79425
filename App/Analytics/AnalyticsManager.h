#pragma once

#include <deque>

#include "App/Analytics/PipelineAnalyticsData.h"
#include "Core/Base/VSLSingleton.h"
#include "Core/Events/VSLAnalyticsService.h"

namespace Vostrel {

class AppManager;
class GeoManager;
class NativeAnalyticsManager;

// The game's way to report what happened. Every event gets the parameters that all have, and goes to the game's own
// collector and to the outside channels:
//
//   AnalyticsManager::Instance()->Channel(EventEndpoint::facebook).Add(this, &FacebookManager::LogEvent);
//
// Events wait for a frame of their own. Those of the bus come here too.
class AnalyticsManager : public VSLSingleton<AnalyticsManager>, public IVSLAnalyticAdapter {
 public:
  using Parameters = OrderedMap<VSLDataKey, Boxed>;
  using Texts = std::vector<std::pair<VSLDataKey, std::string>>;
  using NamedTexts = OrderedMap<std::string, std::string>;
  static void Describe(Description<AnalyticsManager>& d);

  static void LogEvent(VSLEventNames eventType, Parameters parameters = {}, bool isImmediate = false);
  static void LogTexts(VSLEventNames eventType, const Texts& texts);
  static void FireAppStartEvent();
  static void FireAppLoadedEvent();
  static void UserTurnEvent(std::int32_t tableTurnTime, std::int32_t turnTime, std::int32_t turnTimeLeft);

  // Marks all that this run of the program sends.
  static const std::string& flowUID();

  // Takes events unless the server keeps them from it. Parameters without a text are left out.
  Callback<const std::string&, const NamedTexts&>& Channel(EventEndpoint channel) { return _channels[channel]; }
  // Sets which events are collected from now on. An invalid configuration changes nothing.
  void SetupNativeAnalytics(const PipelineAnalyticsData& configuration);

  void ReportEvent(const VSLAnalyticEvent& event) override;
  void SetUserProperty(VSLDataKey, const Boxed&) override {}

  void Init() override;
  void OnUpdate() override;

 private:
  struct AnalyticsEvent {
    VSLEventNames eventType;
    Parameters parameters;
  };
  void Process(AnalyticsEvent event);
  void AddDefaults(Parameters& parameters);

  std::deque<AnalyticsEvent> _pendingEvents;
  std::map<EventEndpoint, Callback<const std::string&, const NamedTexts&>> _channels;
  Ref<NativeAnalyticsManager> _nativeAnalyticsManager;
  Ref<AppManager> _app;
  Ref<GeoManager> _geo;
};

// Tells that something of a feature was shown or, with an action, used. `more` may name another event_type.
void Impression(const std::string& feature, const std::string& name, const std::string& action = {},
                AnalyticsManager::Parameters more = {});

}  // namespace Vostrel
