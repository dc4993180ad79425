/*
 * Finds the node that a touch at a world point belongs to. It walks the trees of the world in
 * drawing order, parents before children, and keeps the latest graphic that is hit, unless an
 * earlier one has a higher canvas order. Order and touch blocking are passed down by value, so a
 * change holds for a node and what is below it, not for its siblings.
 */
#include "Engine/Input/Input.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Graphic.h"

namespace Engine {
namespace {

// Follows the drawing: what is drawn last over the point is hit.
class Search {
 public:
  explicit Search(Vector2 point) : _point(point) {}

  void Walk(Node& node, int order, bool stopsTouches) {
    if (!node.IsActive() || node.IsRetired()) return;
    const Graphic* graphic = nullptr;
    bool inside = true;
    for (const auto& component : node.Components()) {
      if (!component->IsEnabled() || component->IsRetired()) continue;
      if (const auto* canvas = dynamic_cast<const Canvas*>(component.get())) {
        if (canvas->ownOrder) order = canvas->order;
      } else if (const auto* group = dynamic_cast<const Group*>(component.get())) {
        // A group that doesn't block shuts out everything below it, until a blocking group that
        // ignores its parents opens it again.
        stopsTouches = group->blocksTouches && (stopsTouches || group->ignoresParentGroups);
      } else if (dynamic_cast<const Mask*>(component.get())) {
        inside = node.GetRect().Contains(node.ToLocal(_point));
      } else if (const auto* found = dynamic_cast<const Graphic*>(component.get())) {
        if (found->touchable) graphic = found;
      }
    }
    // At equal order the later node wins; a hit of order 5 stays against a later one of order 0.
    if (graphic && stopsTouches && (!hit || order >= _order) && graphic->IsHit(_point)) {
      hit = &node;
      _order = order;
    }
    // A mask cuts off only the children; its own graphic was tested above.
    if (!inside) return;
    for (const auto& child : node.Children()) Walk(*child, order, stopsTouches);
  }

  Node* hit = nullptr;

 private:
  const Vector2 _point;
  int _order = 0;
};

}  // namespace

Node* Input::NodeAt(Vector2 point) {
  Search search(point);
  for (const auto& root : World::Roots()) search.Walk(*root, 0, true);
  return search.hit;
}

}  // namespace Engine
