#pragma once

#include <typeindex>

#include "Core/Services/IVSLBaseService.h"

namespace Vostrel {

// What travels on the bus: a small class with what happened, made by who raises it.
//
//   struct VSLOnLevelUpEvent : IVSLEvent {
//     explicit VSLOnLevelUpEvent(std::int64_t newLevel) : NewLevel(newLevel) {}
//     std::int64_t NewLevel;
//   };
struct IVSLEvent {
  virtual ~IVSLEvent() = default;
};

// The application's event bus. Listeners of a class also hear the events of all classes derived from it. A failing
// listener is reported and the next one still runs; one whose owner is gone is skipped.
//
//   _eventsService->InvokeVSLEvent(VSLOnLevelUpEvent(7));
//   _eventsService->AddEventListener(this, &VSLVaultService::OnLevelUp);        // void OnLevelUp(const VSLOnLevelUpEvent&)
//   _eventsService->AddEventListener<VSLOnLevelUpEvent>(this, &View::Refresh);  // void Refresh()
class IVSLEventsService : public virtual IVSLBaseService {
 public:
  virtual void InvokeVSLEvent(const IVSLEvent& event) = 0;

  // Within one class of events lower priorities run first, equal ones in the order in which they were added.
  template <class T, class C, class E>
  void AddEventListener(T* owner, void (C::*handler)(const E&), int priorityLowerFirst = 100) {
    C* target = owner;
    Add(KeyOf<E>(), {IdOf(target, handler), Guard(*owner),
                     [target, handler](const void* event) { (target->*handler)(*static_cast<const E*>(event)); }, priorityLowerFirst});
  }
  template <class E, class T, class C>
  void AddEventListener(T* owner, void (C::*handler)(), int priorityLowerFirst = 100) {
    C* target = owner;
    Add(KeyOf<E>(), {IdOf(target, handler), Guard(*owner), [target, handler](const void*) { (target->*handler)(); }, priorityLowerFirst});
  }
  // Adds a function as a listener; the returned id removes it.
  template <class E, class F>
    requires std::invocable<F&, const E&>
  CallbackId AddEventListener(F function, int priorityLowerFirst = 100) {
    const auto id = CallbackId::New();
    Add(KeyOf<E>(), {id, Guard(), [function](const void* event) mutable { function(*static_cast<const E*>(event)); }, priorityLowerFirst});
    return id;
  }

  template <class T, class C, class E>
  void RemoveEventListener(T* owner, void (C::*handler)(const E&)) {
    Remove(KeyOf<E>(), IdOf(static_cast<C*>(owner), handler));
  }
  template <class E, class T, class C>
  void RemoveEventListener(T* owner, void (C::*handler)()) {
    Remove(KeyOf<E>(), IdOf(static_cast<C*>(owner), handler));
  }
  template <class E>
  void RemoveEventListener(const CallbackId& id) {
    Remove(KeyOf<E>(), id);
  }

 protected:
  struct VSLPriorityAction {
    CallbackId id;
    Guard guard;
    std::function<void(const void* event)> action;
    int priority;
  };
  // A class of events that is listened to.
  struct EventKey {
    std::type_index type;
    std::string_view name;
    const void* (*cast)(const IVSLEvent&);  // the event as that class; null if it isn't one
  };
  template <class E>
  static EventKey KeyOf() {
    return {typeid(E), ShortTypeName<E>(), [](const IVSLEvent& event) -> const void* { return dynamic_cast<const E*>(&event); }};
  }

  virtual void Add(const EventKey& key, VSLPriorityAction action) = 0;
  virtual void Remove(const EventKey& key, const CallbackId& id) = 0;

 private:
  template <class C, class Method>
  static CallbackId IdOf(const C* target, Method method) {
    CallbackId id{target};
    static_assert(sizeof method <= sizeof id.method);
    std::memcpy(id.method.data(), &method, sizeof method);
    return id;
  }
};

}  // namespace Vostrel
