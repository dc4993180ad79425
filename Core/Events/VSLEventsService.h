#pragma once

#include <memory>
#include <optional>
#include <source_location>
#include <unordered_map>
#include <vector>

#include "Core/Events/IVSLEventsService.h"
#include "Core/Services/VSLBaseService.h"

namespace Vostrel {

class VSLEventsService : public VSLBaseService, public IVSLEventsService {
 public:
  static void Describe(Description<VSLEventsService>& d);

  void InvokeVSLEvent(const IVSLEvent& event) override;
  void ReleaseService(const Callback<>& released = {}) override;
  std::size_t CountListeners() const;  // counts those whose owners are alive

 protected:
  void Start() override { OnInitComplete(); }
  void Add(const EventKey& key, VSLPriorityAction action) override;
  void Remove(const EventKey& key, const CallbackId& id) override;

 private:
  struct Listened {
    EventKey key;
    std::vector<std::shared_ptr<const VSLPriorityAction>> actions;  // in the order of their calls
  };
  // Everything that one class of events calls. Made anew after a change; a call in progress keeps the one it has.
  struct Route {
    struct Call {
      std::shared_ptr<const VSLPriorityAction> action;
      std::ptrdiff_t offset;  // of the class listened to, within the event
    };
    std::uint64_t version;
    std::string logLine;
    std::vector<Call> calls;
  };

  std::shared_ptr<const Route> MakeRoute(const IVSLEvent& event, const std::source_location& where = std::source_location::current()) const;
  auto Find(const EventKey& key);

  // The classes listened to. Each keeps its slot while it has listeners; a new one takes the slot freed last.
  std::vector<std::optional<Listened>> eventDict;
  std::vector<std::size_t> _freed;
  std::uint64_t _version = 0;
  std::unordered_map<const std::type_info*, std::shared_ptr<const Route>> _routes;
};

}  // namespace Vostrel
