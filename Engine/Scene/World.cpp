/*
 * Holds the current scene and the lists that a frame walks, and runs the steps of a frame over
 * them. Components enter the lists when they wake and are blanked out when they sleep, so hooks
 * may do both during a walk. Destroy retires an object and queues nodes and components, which
 * RemoveDestroyed takes away later; DestroyNow removes them at once. Scene and lists are static
 * objects shared by the whole program.
 */
#include <algorithm>

#include "Engine/Scene/Node.h"
#include "Engine/Scene/Walks.h"

namespace Engine {
namespace {

// Blanks the entry instead of erasing it, since a walk in progress goes by index.
void Blank(std::vector<Component*>& list, Component* component) { std::ranges::replace(list, component, static_cast<Component*>(nullptr)); }

void Compact(std::vector<Component*>& list) { std::erase(list, nullptr); }

template <class Hook>
void Walk(std::vector<Component*>& list, Hook hook) {
  // The count is taken first, so a component that wakes during the walk has its first turn in the
  // next one.
  const auto count = list.size();
  for (std::size_t i = 0; i < count; ++i) {
    Component* component = list[i];
    if (component && !component->IsRetired()) Guarded([&] { hook(*component); });
  }
  Compact(list);
}

}  // namespace

Walks& Walks::Current() {
  static Walks walks;
  return walks;
}

void Walks::Enter(Component& component, bool started) {
  auto& walks = Current();
  if (!started) walks.starting.push_back(&component);
  if (component.Type().updates) walks.updating.push_back(&component);
  if (component.Type().updatesLate) walks.updatingLate.push_back(&component);
}

void Walks::Leave(Component& component) {
  auto& walks = Current();
  Blank(walks.starting, &component);
  while (!walks.starting.empty() && !walks.starting.back()) walks.starting.pop_back();
  if (component.Type().updates) Blank(walks.updating, &component);
  if (component.Type().updatesLate) Blank(walks.updatingLate, &component);
}

// Called by the component's destructor; the second loop of RemoveDestroyed ends only because of
// it.
void Walks::Forget(Component& component) { std::erase(Current().dyingComponents, &component); }

namespace {

struct Scene {
  std::string name;
  std::vector<std::unique_ptr<Node>> roots;
  Vector2 screen{1080, 1920};
  std::unique_ptr<Node> shelf;
};

Scene& Current() {
  static Scene scene;
  return scene;
}

}  // namespace

// Outside the unnamed namespace because Node.cpp declares it too, to reach the siblings of a root.
std::vector<std::unique_ptr<Node>>& RootsOfScene() { return Current().roots; }

std::span<const std::unique_ptr<Node>> World::Roots() { return Current().roots; }
const std::string& World::SceneName() { return Current().name; }
Vector2 World::ScreenSize() { return Current().screen; }

void World::SetScreenSize(Vector2 size) {
  if (Current().screen == size) return;
  Current().screen = size;
  for (const auto& root : Current().roots) {
    // A root can move without changing size: with anchors of 0.5, a screen going from 1080 to 1200
    // wide shifts it by 60. UpdateSize alone would not mark that.
    root->MarkMoved();
    root->UpdateSize();
  }
}

Node& World::Shelf() {
  if (!Current().shelf) {
    // Made without Node::New, which would add it to the roots, where searches would come across
    // it.
    Current().shelf.reset(new Node());
    Current().shelf->name = "Shelf";
  }
  return *Current().shelf;
}

void World::BeginScene(std::string name) {
  Current().name = std::move(name);
  for (const auto& root : Current().roots) {
    // Only queued here: the old roots stay in the list until RemoveDestroyed, next to what the new
    // scene adds.
    if (!root->_survivesScenes) Destroy(root.get());
  }
}

void World::SurviveScenes(Node& node) {
  Node* root = &node;
  while (root->_parent) root = root->_parent;
  // BeginScene looks at roots alone, so the mark has to go on the topmost node.
  root->_survivesScenes = true;
}

void World::Start() {
  // Starting may bring more components, which start in the same frame.
  auto& starting = Walks::Current().starting;
  for (std::size_t i = 0; i < starting.size(); ++i) {
    Component* component = starting[i];
    if (!component || component->IsRetired()) continue;
    // Set before the hook, so that a component switched off and on inside OnStart isn't queued to
    // start again.
    component->_started = true;
    Guarded([&] { component->OnStart(); });
  }
  starting.clear();
}

void World::Update() {
  Walk(Walks::Current().updating, [](Component& component) { component.OnUpdate(); });
}

void World::LateUpdate() {
  Walk(Walks::Current().updatingLate, [](Component& component) { component.OnLateUpdate(); });
}

void World::RemoveDestroyed() {
  // Removing an object runs its destructor, which takes it off its list, so the loops always ask
  // for the front. Nodes go first and take their queued components with them.
  auto& walks = Walks::Current();
  while (!walks.dyingNodes.empty()) walks.dyingNodes.front()->Remove();
  while (!walks.dyingComponents.empty()) DestroyNow(walks.dyingComponents.front());
}

void World::Pause(bool paused) {
  // The search goes by the activity of nodes, so disabled components on active nodes are told as
  // well.
  for (auto* component : FindAll<Component>()) {
    Guarded([&] { component->OnApplicationPause(paused); });
  }
}

void World::Quit() {
  for (auto* component : FindAll<Component>()) Guarded([&] { component->OnApplicationQuit(); });
}

void World::Clear() {
  while (!Current().roots.empty()) DestroyNow(Current().roots.back().get());
  Current().shelf.reset();
  Current().name.clear();
  Routines::Clear();
}

void Destroy(Object* object) {
  // A retired object is queued already or goes with its node, so a second call must not queue it
  // again.
  if (!object || object->IsRetired()) return;
  if (auto* node = dynamic_cast<Node*>(object)) {
    node->MarkRetired(true);
    node->_dying = true;
    Walks::Current().dyingNodes.push_back(node);
    return;
  }
  object->Retire();
  if (auto* component = dynamic_cast<Component*>(object)) {
    Walks::Current().dyingComponents.push_back(component);
  }
}

void DestroyNow(Object* object) {
  if (!object) return;
  if (auto* node = dynamic_cast<Node*>(object)) return node->Remove();
  auto* component = dynamic_cast<Component*>(object);
  if (!component) return object->Retire();
  // Revived so that its last hooks can still use it; erasing it from the node's list below then
  // deletes it.
  component->Revive();
  component->Remove();
  auto& siblings = component->GetNode()._components;
  std::erase_if(siblings, [&](const auto& one) { return one.get() == component; });
}

}  // namespace Engine
