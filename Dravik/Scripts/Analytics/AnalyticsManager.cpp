/*
 * Wraps an event name and its parameters in one event type and passes it to the events service.
 * LogTexts goes through LogEvent after boxing its strings.
 */
#include "Dravik/Scripts/Analytics/AnalyticsManager.h"

#include "Core/GeneralUtils/Random.h"
#include "Core/Services/ServiceLocator/VSLServiceLocator.h"
#include "Core/Utils/VSLLogger.h"

namespace Vostrel {
namespace {

struct GameAnalyticEvent : VSLAnalyticEvent {
  GameAnalyticEvent(VSLEventNames eventType, const AnalyticsManager::Parameters& parameters)
      : VSLAnalyticEvent(eventType) {
    Data = parameters;
  }
};

}  // namespace

void AnalyticsManager::LogEvent(VSLEventNames eventType, const Parameters& parameters) {
  // Without an events service the event is dropped, with no log.
  if (const auto events = GetService<IVSLEventsService>()) events->InvokeVSLEvent(GameAnalyticEvent(eventType, parameters));
}

void AnalyticsManager::LogTexts(VSLEventNames eventType, const Texts& texts) {
  Parameters parameters;
  // When a key occurs twice, the later text replaces the earlier.
  for (const auto& [key, text] : texts) parameters[key] = Boxed(text);
  LogEvent(eventType, parameters);
}

const std::string& AnalyticsManager::flowUID() {
  // Made and logged on the first call; later calls return the same id.
  static const std::string id = [] {
    const auto made = VSLGeneralUtils::NewGuid();
    VSLLogger::Log("Generated session FLOW_GUID: " + made);
    return made;
  }();
  return id;
}

}  // namespace Vostrel
