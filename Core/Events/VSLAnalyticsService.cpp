/*
 * Carries analytics events from the event bus to the adapters. Start subscribes ReportEvent to
 * VSLAnalyticEvent, so that events derived from it arrive too, and registers the built-in platform
 * adapter. A report first normalizes the values in Data, then converts the keys to names, then
 * hands the event to the adapters in the order they were added. User properties don't use the bus
 * and go straight to the adapters.
 */
#include "Core/Events/VSLAnalyticsService.h"

#include "Core/Base/VSLLogger.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Reports.h"

namespace Vostrel {

void VSLAnalyticsService::Describe(Description<VSLAnalyticsService>& d) {
  d.Base<VSLBaseService>().Implements<IVSLAnalyticsService>();
  d.Injected<&VSLAnalyticsService::_eventsService>();
}

void VSLAnalyticsService::Start() {
  // Events are reported after the usual listeners have heard them.
  _eventsService->AddEventListener(this, &VSLAnalyticsService::ReportEvent, 110);
  AddAdapter(_platform);
  OnInitComplete();
}

void VSLAnalyticsService::RemoveListeners() {
  if (_eventsService) _eventsService->RemoveEventListener(this, &VSLAnalyticsService::ReportEvent);
  VSLBaseService::RemoveListeners();
}

void VSLAnalyticsService::ReleaseService(const Callback<>& released) {
  _analyticAdapters.clear();
  VSLBaseService::ReleaseService(released);
}

void VSLAnalyticsService::SetUserProperties(VSLDataKey key, const Boxed& value) {
  if (value.IsNone()) {
    return VSLLogger::LogWarningFormat("key: {0} couldn't  as user property because it is null", key);
  }
  // The loop runs over a copy, so an adapter that adds another one or releases the service during
  // the call can't invalidate it.
  const auto adapters = _analyticAdapters;
  for (const auto& adapter : adapters) {
    if (adapter) adapter->SetUserProperty(key, value);
  }
  VSLLogger::Log(Format("User Property Set: {0}", key));
}

void VSLAnalyticsService::ReportEvent(const VSLAnalyticEvent& event) {
  // Data is mutable, so this rewrites the event itself, and listeners called later see the new
  // values. It must come before ConvertDictionary, which copies them.
  for (auto& [key, value] : event.Data) {
    if (value.Type() && value.Type()->kind == Kind::Enum) value = Boxed(value.ToString());
    // A flag becomes 1 or 0 because the platform adapter's switch has no case for bool and would
    // drop it.
    if (const auto* flag = value.As<bool>()) value = Boxed(*flag ? 1 : 0);
  }
  event.ConvertDictionary();
  const auto adapters = _analyticAdapters;
  for (const auto& adapter : adapters) {
    if (adapter) adapter->ReportEvent(event);
  }
  VSLLogger::Log(Format("ReportEvent with event: {0}, {1} values", event.EventNameString(), event.Data.size()));
}

void VSLAnalyticsPlatformAdapter::ReportEvent(const VSLAnalyticEvent& event) {
  VSLLogger::Log("ReportEvent with event: " + event.EventNameString());
  OrderedMap<std::string, Boxed> parameters;
  for (const auto& [name, value] : event.DataConverted) {
    if (value.IsNone()) {
      VSLLogger::LogWarning(name + " is null and was not sent to the analytics platform");
      continue;
    }
    switch (value.Type()->kind) {
      case Kind::String:
      case Kind::Int32:
      case Kind::Int64:
      case Kind::Float:
      case Kind::Double: parameters.try_emplace(name, value); break;
      // Values of other kinds are left out without a warning.
      default: break;
    }
  }
  Kits::Analytics().LogEvent(event.EventNameString(), parameters);
}

void VSLAnalyticsPlatformAdapter::SetUserProperty(VSLDataKey key, const Boxed& value) {
  if (value.IsNone()) {
    return VSLLogger::LogWarning(EnumName(key) + " is null and was not set as a property of the user");
  }
  Kits::Analytics().SetUserProperty(EnumName(key), value.ToString());
}

}  // namespace Vostrel
