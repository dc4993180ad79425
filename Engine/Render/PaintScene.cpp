/*
 * Walks the node tree and has each visible graphic draw itself, a node before its children. For
 * each node it first gathers what groups, masks and canvases say, then draws the node's graphics,
 * then goes on to the children. Alpha is handed down as an argument, while order and cut are state
 * of the painter and are put back before a node is left.
 */
#include "Engine/Render/PaintScene.h"

#include <unordered_map>

#include "Engine/Scene/Node.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Graphic.h"

namespace Engine {
namespace {

// The order counts: Paint skips the roles up to Graphic when it gathers groups, masks and
// canvases.
enum class Role { None, Graphic, Group, Mask, Canvas };

// Cached by class, since it is asked for every component in every frame.
Role RoleOf(const Component& component) {
  static std::unordered_map<const TypeInfo*, Role> roles;
  const auto [found, isNew] = roles.try_emplace(&component.Type(), Role::None);
  if (isNew) {
    found->second = dynamic_cast<const Graphic*>(&component)  ? Role::Graphic
                    : dynamic_cast<const Group*>(&component)  ? Role::Group
                    : dynamic_cast<const Mask*>(&component)   ? Role::Mask
                    : dynamic_cast<const Canvas*>(&component) ? Role::Canvas
                                                              : Role::None;
  }
  return found->second;
}

void Paint(Painter& painter, const Node& node, float alpha) {
  if (!node.IsActive() || node.IsRetired()) return;
  const auto cut = painter.GetCut();
  const int order = painter.Order();
  const Mask* mask = nullptr;

  // Groups and canvases hold for the node's own graphics too, wherever they stand among its components.
  for (const auto& component : node.Components()) {
    const Role role = RoleOf(*component);
    if (role <= Role::Graphic || !component->IsEnabled() || component->IsRetired()) continue;
    if (role == Role::Group) {
      const auto& group = static_cast<const Group&>(*component);
      // alpha is this call's own copy, so siblings don't see the change. A group of 0.5 inside
      // another of 0.5 gives 0.25.
      alpha = group.ignoresParentGroups ? group.alpha : alpha * group.alpha;
    } else if (role == Role::Mask) {
      mask = static_cast<const Mask*>(component.get());
    } else if (const auto& canvas = static_cast<const Canvas&>(*component); canvas.ownOrder) {
      painter.SetOrder(canvas.order);
    }
  }
  for (const auto& component : node.Components()) {
    if (RoleOf(*component) != Role::Graphic || !component->IsEnabled() || component->IsRetired()) continue;
    auto& graphic = static_cast<Graphic&>(*component);
    // Only the graphic is skipped, not the children: a group further down may ignore its parents
    // and be visible.
    if (alpha <= 0 || graphic.color.a <= 0) continue;
    painter.Place(node.ToWorld(), graphic.tint.WithAlpha(graphic.tint.a * alpha), graphic.material.Get());
    Guarded([&] { graphic.Draw(painter); });
  }
  // Added after the node's own graphics, so that the mask cuts only the children.
  if (mask) painter.AddMask(node.ToWorld(), node.GetRect(), mask->radius);
  if (const Rect& seen = painter.GetCut().bounds; seen.width > 0 && seen.height > 0) {
    for (const auto& child : node.Children()) Paint(painter, *child, alpha);
  }
  painter.SetOrder(order);
  painter.SetCut(cut);
}

}  // namespace

void PaintScene(Painter& painter) {
  for (const auto& root : World::Roots()) Paint(painter, *root, 1);
}

}  // namespace Engine
