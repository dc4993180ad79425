#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Base/Callback.h"
#include "Engine/Base/Describe.h"
#include "Engine/Scene/Node.h"

namespace Engine {

// A call bound by a template: a described method, by the name that leads to it from an object.
struct BoundCall {
  Ref<Object> target;        // a component, or a node for SetActive
  std::string method;        // "OnClose", or through a field of the target: "_owner.Show"
  std::string argument;      // as text; see hasArgument
  bool hasArgument = false;  // otherwise the method gets what the event says, if it takes that

  void Invoke(const ValueType* type, const void* value) const;
  static void Describe(Description<BoundCall>& d);
};

// The calls that a template binds to an event. Copied with their node, they then point into the copy.
class BoundEvents {
 public:
  std::vector<BoundCall> calls;

  // A failing call is reported and the next one still runs.
  void Invoke(const ValueType* type = nullptr, const void* value = nullptr) const;
  static void Describe(Description<BoundEvents>& d);
};

// Adds calls written as text, apart by ";":
//   OnBackClick           of a component of the root
//   _owner.Show(3)        of what a field of such a component refers to at that time
//   panel.SetActive(true) of a component of the node of that name below the root, or of the node itself
// False, with the reason, when a call leads nowhere; the ones before it stay.
bool Bind(BoundEvents& events, Node& root, std::string_view text, std::string& error);

// An event of a component: what data bound to it, then what code added.
template <class... Args>
class Event : public Callback<Args...> {
 public:
  using Callback<Args...>::Callback;
  BoundEvents bound;

  // Failing listeners are reported and the next ones still run.
  void operator()(Args... args) const {
    if constexpr (sizeof...(Args) == 0) {
      bound.Invoke();
    } else {
      InvokeBound(args...);
    }
    Callback<Args...>::SafeInvoke(args...);
  }
  void SafeInvoke(Args... args) const { (*this)(args...); }
  // Removes the listeners that code added; bound calls stay.
  void RemoveAllListeners() { this->Clear(); }

  static void Describe(Description<Event>& d) { d.template Fields<&Event::bound>(); }

 private:
  template <class First, class... Others>
  void InvokeBound(const First& first, const Others&...) const {
    bound.Invoke(&ValueTypeOf<std::remove_cvref_t<First>>(), &first);
  }
};

// The bound calls of an event field that is known by its type alone; null for other fields.
BoundEvents* BoundEventsOf(const ValueType& type, void* value);

}  // namespace Engine
