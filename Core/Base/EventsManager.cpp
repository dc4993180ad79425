/*
 * Keeps one hub of events from scene to scene: the first instance stays, and a later one destroys
 * its own node.
 */
#include "Core/Base/EventsManager.h"

namespace Vostrel {
namespace {

const Registered<EventsManager> registered;

}  // namespace

void EventsManager::Describe(Description<EventsManager>& d) { d.Base<Component>(); }

void EventsManager::OnCreated() {
  if (instance && instance != this) return Engine::Destroy(&GetNode());
  instance = this;
  World::SurviveScenes(GetNode());
}

}  // namespace Vostrel
