#pragma once

#include "Engine/Scene/Component.h"

namespace Engine {

// What is drawn together. Nodes are drawn parents first, siblings in order; a canvas with an order of its own
// is drawn among all canvases by that order, and its touches go with it.
class Canvas : public Component {
 public:
  bool ownOrder = false;
  int order = 0;
  static void Describe(Description<Canvas>& d);
};

// Fades, disables and hides from touches everything below its node.
class Group : public Component {
 public:
  float alpha = 1;
  bool interactable = true;
  bool blocksTouches = true;
  bool ignoresParentGroups = false;
  static void Describe(Description<Group>& d);
};

// Cuts what is below its node to the node's rectangle.
class Mask : public Component {
 public:
  float radius = 0;  // of rounded corners
  static void Describe(Description<Mask>& d);
};

}  // namespace Engine
