#pragma once

#include <memory>

#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Services/VSLBaseService.h"

namespace Vostrel {

// Where analytics go. Implemented by an Object.
class IVSLAnalyticAdapter {
 public:
  virtual ~IVSLAnalyticAdapter() = default;
  virtual void ReportEvent(const VSLAnalyticEvent& event) = 0;
  virtual void SetUserProperty(VSLDataKey key, const Boxed& value) = 0;
};

class IVSLAnalyticsService : public virtual IVSLBaseService {
 public:
  virtual void AddAdapter(IVSLAnalyticAdapter& adapter) = 0;
  virtual void SetUserProperties(VSLDataKey key, const Boxed& value) = 0;
};

// Sends what the device's analytics kit takes: texts, whole numbers and decimals.
class VSLAnalyticsPlatformAdapter : public Object, public IVSLAnalyticAdapter {
 public:
  void ReportEvent(const VSLAnalyticEvent& event) override;
  void SetUserProperty(VSLDataKey key, const Boxed& value) override;
};

// Reports every analytics event of the bus to all adapters.
class VSLAnalyticsService : public VSLBaseService, public IVSLAnalyticsService {
 public:
  static void Describe(Description<VSLAnalyticsService>& d);

  void AddAdapter(IVSLAnalyticAdapter& adapter) override { _analyticAdapters.emplace_back(&adapter); }
  void SetUserProperties(VSLDataKey key, const Boxed& value) override;
  void ReleaseService(const Callback<>& released = {}) override;

 protected:
  void Start() override;
  void RemoveListeners() override;

 private:
  void ReportEvent(const VSLAnalyticEvent& event);

  std::vector<Ref<IVSLAnalyticAdapter>> _analyticAdapters;
  VSLAnalyticsPlatformAdapter _platform;
  Ref<IVSLEventsService> _eventsService;
};

}  // namespace Vostrel
