/*
 * Turns a component's enabled flag and its node's activity into hook calls. Wake and Sleep keep
 * _awake and the walk lists in step, so a second call in a row changes nothing. Remove does the
 * last hooks and lets go of routines and subscriptions.
 */
#include "Engine/Scene/Component.h"

#include "Engine/Scene/Node.h"
#include "Engine/Scene/Walks.h"

namespace Engine {

Component::~Component() {
  Routines::StopAllOf(*this);
  Walks::Forget(*this);
}

const std::string& Component::Name() const { return _node->name; }

bool Component::IsActiveAndEnabled() const { return _enabled && _node->IsActiveInHierarchy(); }

void Component::SetEnabled(bool enabled) {
  if (_enabled == enabled) return;
  _enabled = enabled;
  if (!enabled) return Sleep();
  if (_node->IsActiveInHierarchy()) Wake();
}

RoutineHandle Component::StartRoutine(Routine routine) {
  if (!_node->IsActiveInHierarchy()) {
    ReportError("Routine not started: " + _node->name + " is inactive");
    return {};
  }
  return Routines::Start(std::move(routine), this);
}

void Component::StopAllRoutines() { Routines::StopAllOf(*this); }

void Component::Wake() {
  if (IsRetired()) return;  // a destroyed component stays in its node until the end of the frame
  if (!_created) {
    _created = true;
    Guarded([this] { OnCreated(); });
  }
  // OnCreated may have disabled the component or deactivated the node, so both are asked again.
  if (_awake || !IsActiveAndEnabled()) return;
  _awake = true;
  // Entered before the hook, so that a Sleep from inside OnEnabled finds the entries to blank.
  Walks::Enter(*this, _started);
  Guarded([this] { OnEnabled(); });
}

void Component::Sleep() {
  if (!_awake) return;
  _awake = false;
  Walks::Leave(*this);
  Guarded([this] { OnDisabled(); });
}

void Component::Remove() {
  Sleep();
  StopAllRoutines();
  if (_created) Guarded([this] { OnDestroyed(); });
  _subscriptions.clear();
}

}  // namespace Engine
