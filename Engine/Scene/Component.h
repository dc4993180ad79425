#pragma once

#include <vector>

#include "Engine/Base/Callback.h"
#include "Engine/Base/Describe.h"
#include "Engine/Loop/Routine.h"

namespace Engine {

class Node;
void DestroyNow(Object* object);

// What a node can do. Hooks may do anything, also deactivate or destroy their own node.
class Component : public Object {
 public:
  ~Component() override;

  Node& GetNode() const { return *_node; }
  const TypeInfo& Type() const { return *_type; }
  const std::string& Name() const;

  // A component also sleeps while its node or an ancestor is inactive.
  bool IsEnabled() const { return _enabled; }
  bool IsActiveAndEnabled() const;
  void SetEnabled(bool enabled);

  // Starts a routine, whose first step runs inside this call. It ends for good when the node stops being active in the
  // hierarchy or is destroyed, not when only the component is disabled. Nothing runs on an inactive node.
  RoutineHandle StartRoutine(Routine routine);
  void StopAllRoutines();

  // Keeps a subscription until this component ends.
  void Own(Subscription subscription) { _subscriptions.push_back(std::move(subscription)); }

  // ---- Hooks, in the order of a component's life. Created runs once, when the node is first active in the
  // hierarchy; Start before the first frame in which the component is enabled.
  virtual void OnCreated() {}
  virtual void OnEnabled() {}
  virtual void OnStart() {}
  virtual void OnUpdate() {}
  virtual void OnLateUpdate() {}
  virtual void OnDisabled() {}
  virtual void OnDestroyed() {}
  // The node's size, or its place among its ancestors, changed.
  virtual void OnRectChanged() {}
  virtual void OnChildrenChanged() {}
  virtual void OnApplicationPause(bool paused) {}
  virtual void OnApplicationQuit() {}

  template <class T>
  static void FillHooks(T*, TypeInfo& info) {
    info.updates = !std::is_same_v<decltype(&T::OnUpdate), void (Component::*)()>;
    info.updatesLate = !std::is_same_v<decltype(&T::OnLateUpdate), void (Component::*)()>;
  }

 private:
  friend class Node;
  friend class World;
  friend void DestroyNow(Object*);

  void Wake();
  void Sleep();
  void Remove();

  Node* _node = nullptr;
  const TypeInfo* _type = nullptr;
  bool _enabled = true, _created = false, _awake = false, _started = false;
  std::vector<Subscription> _subscriptions;
};

}  // namespace Engine
