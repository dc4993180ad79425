/*
 * Dispatches events to the listeners of their class and of its bases. Listeners are kept per class
 * in slots, sorted by priority, and the first invocation of an event's dynamic type flattens the
 * matching ones into a cached route. Adding, removing and releasing raise _version, which makes
 * the cached routes stale; the next invocation of a type rebuilds its own.
 */
#include "Core/Events/VSLEventsService.h"

#include <algorithm>

#include "Core/Base/VSLLogger.h"

namespace Vostrel {

void VSLEventsService::Describe(Description<VSLEventsService>& d) { d.Base<VSLBaseService>().Implements<IVSLEventsService>(); }

auto VSLEventsService::Find(const EventKey& key) {
  return std::ranges::find_if(eventDict, [&](const auto& one) { return one && one->key.type == key.type; });
}

void VSLEventsService::Add(const EventKey& key, VSLPriorityAction action) {
  VSLLogger::Log("AddEventListener " + std::string(key.name));
  ++_version;
  auto found = Find(key);
  if (found == eventDict.end()) {
    // Without a free slot, a new one is appended and listed as freed, so both cases continue the
    // same way.
    if (_freed.empty()) {
      _freed.push_back(eventDict.size());
      eventDict.emplace_back();
    }
    found = eventDict.begin() + static_cast<std::ptrdiff_t>(_freed.back());
    _freed.pop_back();
    found->emplace(Listened{key, {}});
  }
  auto& actions = (*found)->actions;
  // Listeners whose guard no longer holds are dropped here, when their class gets a new one.
  std::erase_if(actions, [](const auto& one) { return !one->guard.Holds(); });
  // An equal priority goes behind those already there: adding 0 to 0, 0, 110 inserts at index 2.
  const auto after = std::ranges::upper_bound(actions, action.priority, {}, [](const auto& one) { return one->priority; });
  actions.insert(after, std::make_shared<const VSLPriorityAction>(std::move(action)));
}

void VSLEventsService::Remove(const EventKey& key, const CallbackId& id) {
  VSLLogger::Log("RemoveEventListener " + std::string(key.name));
  const auto found = Find(key);
  if (found == eventDict.end()) return;
  ++_version;
  std::erase_if((*found)->actions, [&](const auto& one) { return one->id == id; });
  if (!(*found)->actions.empty()) return;
  found->reset();
  _freed.push_back(static_cast<std::size_t>(found - eventDict.begin()));
}

// Calls are ordered by slot first, so priorities only rank listeners of the same class.
std::shared_ptr<const VSLEventsService::Route> VSLEventsService::MakeRoute(const IVSLEvent& event,
                                                                           const std::source_location& where) const {
  auto route = std::make_shared<Route>();
  route->version = _version;
  route->logLine = VSLLogger::Line("InvokeVSLEvent " + ShortNameOf(typeid(event)), where);
  for (const auto& listened : eventDict) {
    const void* seen = listened ? listened->key.cast(event) : nullptr;
    if (!seen) continue;
    // The offset is the same for all objects of one dynamic type, so it can be cached and applied
    // to later events.
    const auto offset = static_cast<const char*>(seen) - reinterpret_cast<const char*>(&event);
    for (const auto& action : listened->actions) route->calls.push_back({action, offset});
  }
  return route;
}

void VSLEventsService::InvokeVSLEvent(const IVSLEvent& event) {
  auto& current = _routes[&typeid(event)];
  if (!current || current->version != _version) current = MakeRoute(event);
  // This copy keeps the route alive if a listener changes the listeners and invokes the same type
  // again, which replaces the cached one. A listener removed during the round is still called if
  // its guard holds.
  const auto route = current;
  VSLLogger::LogLine(route->logLine);
  for (const auto& [action, offset] : route->calls) {
    if (action->guard.Holds()) Guarded(action->action, reinterpret_cast<const char*>(&event) + offset);
  }
}

std::size_t VSLEventsService::CountListeners() const {
  std::size_t count = 0;
  for (const auto& listened : eventDict) {
    if (listened)
      count += static_cast<std::size_t>(std::ranges::count_if(listened->actions, [](const auto& one) { return one->guard.Holds(); }));
  }
  return count;
}

void VSLEventsService::ReleaseService(const Callback<>& released) {
  eventDict.clear();
  // Old indexes would point past the end of the emptied eventDict.
  _freed.clear();
  // Without this, cached routes would go on calling the listeners cleared above.
  ++_version;
  VSLBaseService::ReleaseService(released);
}

}  // namespace Vostrel
