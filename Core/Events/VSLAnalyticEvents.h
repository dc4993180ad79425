#pragma once

#include "Core/Events/IVSLEventsService.h"
#include "Core/Events/VSLAnalyticsNames.h"
#include "Engine/Data/Boxed.h"
#include "Engine/Data/OrderedMap.h"

namespace Vostrel {

// An event that the analytics service reports, beside whoever else listens to it.
class VSLAnalyticEvent : public IVSLEvent {
 public:
  VSLEventNames EventName() const { return _eventName; }
  std::string EventNameString() const { return EnumName(_eventName); }

  // Fills DataConverted with the parameters by their names. Calling it twice is an error.
  void ConvertDictionary() const;

  // The analytics service brings the values into the form that is sent, for all of its adapters.
  mutable OrderedMap<VSLDataKey, Boxed> Data;
  mutable OrderedMap<std::string, Boxed> DataConverted;

 protected:
  explicit VSLAnalyticEvent(VSLEventNames eventName) : _eventName(eventName) {}
  // Leaves out what is none or an empty text.
  void AddIfPresent(VSLDataKey key, const Boxed& value);

 private:
  VSLEventNames _eventName;
};

struct VSLOnServiceLoadedEvent : VSLAnalyticEvent {
  explicit VSLOnServiceLoadedEvent(const std::string& serviceName);
};

struct VSLOnLobbyReadyEvent : VSLAnalyticEvent {
  VSLOnLobbyReadyEvent();
};

// Something was shown or, if it is no view, the player did something.
struct VSLOnBaseImpressionEvent : VSLAnalyticEvent {
  VSLOnBaseImpressionEvent(bool isView, const std::string& featureName, const std::string& impressionName, const std::string& action,
                           const std::string& assetName = {}, const std::string& pageName = {}, const Boxed& extraData = {});
};

struct VSLOnActionImpressionEvent : VSLAnalyticEvent {
  VSLOnActionImpressionEvent(const std::string& featureName, const std::string& impressionName, const std::string& action,
                             const Boxed& extraData = {}, const Boxed& trigger = {});
};

}  // namespace Vostrel
