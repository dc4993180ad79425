#pragma once

#include <vector>

namespace Engine {

class Component;
class Node;
class Object;

// The lists that a frame walks: who wants to start, to update, to be removed.
struct Walks {
  std::vector<Component*> starting, updating, updatingLate;
  std::vector<Node*> dyingNodes;
  std::vector<Component*> dyingComponents;

  static Walks& Current();
  static void Enter(Component& component, bool started);
  static void Leave(Component& component);
  static void Forget(Component& component);
};

}  // namespace Engine
