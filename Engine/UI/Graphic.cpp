/*
 * Decides whether a point hits a graphic by testing it against the rectangle in the node's own
 * space.
 */
#include "Engine/UI/Graphic.h"

#include "Engine/Base/Describe.h"
#include "Engine/Render/Material.h"
#include "Engine/Scene/Node.h"

namespace Engine {

bool Graphic::IsHit(Vector2 worldPoint) const {
  const Node& node = GetNode();
  // A node scaled to nothing has no usable inverse, so it can't be hit.
  if (std::abs(node.ToWorld().Determinant()) < 1e-9f) return false;
  return node.GetRect().Contains(node.ToLocal(worldPoint));
}

void Graphic::Describe(Description<Graphic>& d) {
  d.Base<Component>().Fields<&Graphic::color, &Graphic::touchable>().Optional<&Graphic::material>();
}

}  // namespace Engine
