/*
 * Runs stored dynamic actions when an event with their trigger id arrives. Other code fills and
 * empties a map from trigger id to a list of actions by registering and unregistering; OnTrigger,
 * subscribed in Start, looks up the event's id there and passes the actions one by one to the
 * dynamic actions service.
 */
#include "Core/Services/VSLTriggersService.h"

#include <algorithm>

#include "Engine/Data/Copy.h"

namespace Vostrel {

void VSLTriggersService::Describe(Description<VSLTriggersService>& d) {
  d.Base<VSLBaseService>().Implements<IVSLTriggersService>();
  d.Injected<&VSLTriggersService::_eventsService, &VSLTriggersService::_dynamicActionService>();
}

void VSLTriggersService::Start() {
  _eventsService->AddEventListener(this, &VSLTriggersService::OnTrigger);
  OnInitComplete();
}

void VSLTriggersService::RemoveListeners() {
  if (_eventsService) _eventsService->RemoveEventListener(this, &VSLTriggersService::OnTrigger);
}

void VSLTriggersService::RegisterTriggerActions(const std::string& triggerId, const std::vector<VSLDynamicActionData>& actions) {
  auto& registered = _triggerActions[triggerId];
  registered.insert(registered.end(), actions.begin(), actions.end());
}

// Takes out one stored copy for each action passed, found by comparing data and not identity: with
// an action registered twice, one call naming it once leaves one to run. Unknown ids and actions
// are skipped.
void VSLTriggersService::UnRegisterTriggerActions(const std::string& triggerId, const std::vector<VSLDynamicActionData>& actions) {
  const auto found = _triggerActions.find(triggerId);
  if (found == _triggerActions.end()) return;
  for (const auto& action : actions) {
    const auto same = std::ranges::find_if(found->second, [&](const auto& one) { return SameData(one, action); });
    if (same != found->second.end()) found->second.erase(same);
  }
  if (found->second.empty()) _triggerActions.erase(found);
}

void VSLTriggersService::OnTrigger(const IVSLTriggerEvent& event) {
  const auto found = _triggerActions.find(event.TriggerID());
  if (found == _triggerActions.end()) return;
  // The actions are copied first, as one of them may register or remove others.
  for (const auto& action : std::vector(found->second)) _dynamicActionService->DoDynamicActions({action});
}

}  // namespace Vostrel
