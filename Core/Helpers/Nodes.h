#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Node.h"
#include "Engine/UI/Canvas.h"

namespace Vostrel {

namespace VSLGeneralUtils {

void DestoryChildren(Node& root);
// Moves a node to another parent, where it stays in its place on the screen. One that is there already is left alone.
void ReparentObjectBetweenCanvases(Ref<Node> parent, Ref<Node> target, bool isResetScale = true, bool isFirstSibling = false,
                                   bool forceReParent = false);
// The anchored position that puts `to` onto the place of `from`.
Vector2 SwitchToRectNode(const Node& from, const Node& to);

}  // namespace VSLGeneralUtils

namespace VSLRectNodeExtensions {

// Along the parent's width, between paddings on the left and right that are fractions of it.
void SetChildPositionHorizontalByPercentage(const Node& parent, Node& child, float percentage, Vector2 padding);

}  // namespace VSLRectNodeExtensions

// A node's rectangle as it was, so that an animation can be undone.
struct VSLRectNodeCopy {
  VSLRectNodeCopy() = default;
  explicit VSLRectNodeCopy(const Node& node)
      : AnchorMin(node.AnchorMin()),
        AnchorMax(node.AnchorMax()),
        Pivot(node.Pivot()),
        SizeDelta(node.SizeDelta()),
        AnchoredPosition(node.AnchoredPosition()),
        Rotation(node.Rotation()) {}
  void ApplyToRectNode(Node& node) const;

  Vector2 AnchorMin, AnchorMax, Pivot, SizeDelta, AnchoredPosition;
  Vector3 Rotation;
};

// Where a node was in the world, with its scale.
struct VSLNodeCopy {
  VSLNodeCopy() = default;
  explicit VSLNodeCopy(const Node& node) : Position(node.Position()), Scale(node.Scale()), Rotation(node.Rotation()) {}
  void ApplyToNode(Node& node) const;

  Vector3 Position, Scale{1, 1, 1}, Rotation;
};

// These ignore a fader that is none.
namespace GroupFaderExtensions {

void SetActive(Group* group, bool isActive, bool isInteractable, bool blocksTouches);
inline void SetVisibility(Group* group, bool isVisible) { SetActive(group, isVisible, isVisible, isVisible); }
inline void Show(Group* group) { SetVisibility(group, true); }
inline void Hide(Group* group) { SetVisibility(group, false); }

}  // namespace GroupFaderExtensions

}  // namespace Vostrel
