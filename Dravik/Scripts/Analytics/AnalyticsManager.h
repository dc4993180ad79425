#pragma once

#include "Core/Services/Events/VSLAnalyticEvents.h"

namespace Vostrel {

// The game's way to report what happened.
class AnalyticsManager {
 public:
  using Parameters = OrderedMap<VSLDataKey, Boxed>;

  static void LogEvent(VSLEventNames eventType, const Parameters& parameters = {});

  // Marks all that this run of the program sends.
  static const std::string& flowUID();
};

}  // namespace Vostrel
