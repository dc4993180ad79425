/*
 * Helpers that change nodes and faders in place: clearing children, changing parents, placing,
 * showing and hiding. The two copy structs read their values when they are made from a node and
 * write them to whichever node they are applied to.
 */
#include "Core/Helpers/Nodes.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/Guards.h"

namespace Vostrel {

void VSLGeneralUtils::DestoryChildren(Node& root) {
  for (const auto& child : root.Children()) Destroy(child.get());
}

void VSLGeneralUtils::ReparentObjectBetweenCanvases(Ref<Node> parent, Ref<Node> target, bool isResetScale, bool isFirstSibling,
                                                    bool forceReParent) {
  if (IsAnyNull(parent, target)) return VSLLogger::Log("Error: Null parameter, cannot re-parent.");
  if (target->Parent() == parent.Get() && !forceReParent) return;
  target->SetParent(parent.Get());
  if (isFirstSibling) target->SetAsFirstSibling();
  if (isResetScale) target->SetScale({1, 1, 1});
}

// The place of `from` as seen from `to` is the way still to go, so it is added to where `to` is
// now.
Vector2 VSLGeneralUtils::SwitchToRectNode(const Node& from, const Node& to) { return to.AnchoredPosition() + to.ToLocal(from.Position()); }

void VSLRectNodeExtensions::SetChildPositionHorizontalByPercentage(const Node& parent, Node& child, float percentage, Vector2 padding) {
  // Both anchors sit on the middle of the left edge, so x counts from there.
  child.SetAnchors({0, 0.5f}, {0, 0.5f});
  // With paddings of 0.1 and 0.2, a percentage of 0.5 gives 0.1 + 0.7 * 0.5 = 0.45 of the width.
  const float x = padding.x + (1 - padding.x - padding.y) * percentage;
  child.SetAnchoredPosition({parent.Size().x * x, child.AnchoredPosition().y});
}

void VSLRectNodeCopy::ApplyToRectNode(Node& node) const {
  node.SetAnchors(AnchorMin, AnchorMax);
  node.SetPivot(Pivot);
  node.SetSizeDelta(SizeDelta);
  node.SetAnchoredPosition(AnchoredPosition);
  node.SetRotation(Rotation);
}

void VSLNodeCopy::ApplyToNode(Node& node) const {
  node.SetRotation(Rotation);
  node.SetScale(Scale);
  node.SetPosition(Position);
}

void GroupFaderExtensions::SetActive(Group* group, bool isActive, bool isInteractable, bool blocksTouches) {
  if (!group) return;
  // Only the fader changes; the node itself isn't switched off.
  group->alpha = isActive ? 1 : 0;
  group->interactable = isInteractable;
  group->blocksTouches = blocksTouches;
}

}  // namespace Vostrel
