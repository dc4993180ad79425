#pragma once

#include "Core/Base/VSLSingleton.h"
#include "Engine/Data/OrderedMap.h"

namespace Vostrel {

// Sends events to the phone's analytics kit, once that is ready.
class CrashAnalyticsManager : public VSLSingleton<CrashAnalyticsManager> {
 public:
  using Parameters = OrderedMap<std::string, std::string>;
  static void Describe(Description<CrashAnalyticsManager>& d);

  static void LogEvent(const std::string& name, const Parameters& parameters);

  void Init() override;
  void OnUpdate() override;

 private:
  bool _isReady = false;
  std::vector<std::pair<std::string, Parameters>> _waiting;
};

}  // namespace Vostrel
