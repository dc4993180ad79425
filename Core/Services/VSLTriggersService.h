#pragma once

#include <map>

#include "Core/Events/IVSLEventsService.h"
#include "Core/Services/IVSLDynamicActionsService.h"
#include "Core/Services/VSLBaseService.h"

namespace Vostrel {

// An event that sets off the actions registered for its id.
struct IVSLTriggerEvent : IVSLEvent {
  virtual std::string TriggerID() const = 0;
};

class IVSLTriggersService : public virtual IVSLBaseService {
 public:
  // The same action may be registered several times, and then runs as often.
  virtual void RegisterTriggerActions(const std::string& triggerId, const std::vector<VSLDynamicActionData>& actions) = 0;
  virtual void UnRegisterTriggerActions(const std::string& triggerId, const std::vector<VSLDynamicActionData>& actions) = 0;
};

class VSLTriggersService : public VSLBaseService, public IVSLTriggersService {
 public:
  static void Describe(Description<VSLTriggersService>& d);

  void RegisterTriggerActions(const std::string& triggerId, const std::vector<VSLDynamicActionData>& actions) override;
  void UnRegisterTriggerActions(const std::string& triggerId, const std::vector<VSLDynamicActionData>& actions) override;

 protected:
  void Start() override;
  void RemoveListeners() override;

 private:
  void OnTrigger(const IVSLTriggerEvent& event);

  Ref<IVSLEventsService> _eventsService;
  Ref<IVSLDynamicActionsService> _dynamicActionService;
  std::map<std::string, std::vector<VSLDynamicActionData>> _triggerActions;
};

}  // namespace Vostrel
