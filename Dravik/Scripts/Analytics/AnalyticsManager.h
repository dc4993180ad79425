#pragma once

#include "Core/Services/Events/VSLAnalyticEvents.h"

namespace Vostrel {

// The game's way to report what happened.
class AnalyticsManager {
 public:
  using Parameters = OrderedMap<VSLDataKey, Boxed>;

  using Texts = std::vector<std::pair<VSLDataKey, std::string>>;

  static void LogEvent(VSLEventNames eventType, const Parameters& parameters = {});
  static void LogTexts(VSLEventNames eventType, const Texts& texts);

  // Marks all that this run of the program sends.
  static const std::string& flowUID();
};

}  // namespace Vostrel
