#pragma once

#include "Engine/Input/Handlers.h"
#include "Engine/UI/Event.h"
#include "Engine/UI/Layout.h"

namespace Engine {

class Scrollbar;

// Moves its content under the finger. All times are real time, so that it works while the game is paused.
class ScrollView : public Component, public IPotentialDrag, public IDrag, public IWheel {
 public:
  enum class MovementType { Unrestricted, Elastic, Clamped };
  enum class ScrollbarVisibility { Permanent, AutoHide, AutoHideAndExpandViewport };

  Ref<Node> content;
  Ref<Node> viewport;  // what the content is seen through; none: the own node
  bool horizontal = true, vertical = true;
  MovementType movementType = MovementType::Elastic;
  float elasticity = 0.1f;  // seconds to return from beyond an edge
  float rubberScale = 1;    // how far it follows a finger beyond an edge
  bool inertia = true;
  float decelerationRate = 0.135f;  // what is left of the speed after a second
  float scrollSensitivity = 1;      // of the wheel
  Ref<Scrollbar> horizontalScrollbar, verticalScrollbar;
  ScrollbarVisibility horizontalScrollbarVisibility{}, verticalScrollbarVisibility{};
  float horizontalScrollbarSpacing = 0, verticalScrollbarSpacing = 0;
  Event<Vector2> onValueChanged;  // the normalised position
  Vector2 velocity;

  // The scroll position, from 0 at the left and the bottom to 1. Setting it stops the movement along that axis.
  Vector2 NormalizedPosition() { return {NormalizedPosition(Axis::X), NormalizedPosition(Axis::Y)}; }
  virtual float NormalizedPosition(Axis axis);
  void SetNormalizedPosition(Vector2 position);
  virtual void SetNormalizedPosition(float position, Axis axis);

  bool IsDragging() const { return _dragging; }
  void StopDrag() { _dragging = false; }
  virtual void StopMovement() { velocity = {}; }

  void OnPotentialDrag(const PointerEvent& event) override { velocity = {}; }
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override { _dragging = false; }
  bool WantsDrag(Vector2 movement) const override;
  void OnWheel(const PointerEvent& event) override;

  void OnEnabled() override;
  void OnDisabled() override;
  void OnLateUpdate() override;
  static void Describe(Description<ScrollView>& d);

 protected:
  Node& View() const { return viewport ? *viewport : GetNode(); }
  virtual void SetContentAnchoredPosition(Vector2 position);
  // Measures view and content. With items, subclasses may first add and remove what scrolled in and out.
  void UpdateBounds(bool updateItems = false);
  virtual bool UpdateItems(const Rect& view, const Rect& content) { return false; }
  virtual void OnOutOfBounds(Vector2 offset) {}
  // The size of everything there is to scroll, for the scrollbars.
  virtual float WholeSize(Axis axis) const { return axis == Axis::X ? _contentBounds.width : _contentBounds.height; }
  Rect BoundsInView(const Node& node) const;
  // How far the content is beyond its edges after a further movement.
  virtual Vector2 CalculateOffset(Vector2 movement) const;
  // Moves on by itself: back from beyond the edges, or with what speed it has left.
  virtual void Glide(Vector2 offset, float seconds);
  // One step of coming to rest at a target without swinging; returns the new position.
  static float Spring(float position, float target, float& speed, float seconds, float elapsed);
  // Moves the content without it counting as a movement: something was added or removed before what is seen.
  void ShiftContent(Vector2 by);
  void UpdatePrevData();

  Rect _viewBounds, _contentBounds;  // both as the view sees them

 private:
  void OnHorizontalScrollbar(float value) { SetNormalizedPosition(value, Axis::X); }
  void OnVerticalScrollbar(float value) { SetNormalizedPosition(value, Axis::Y); }
  void UpdateScrollbars();
  void UpdateScrollbarVisibility();

  bool _dragging = false;
  Vector2 _pointerStart, _contentStart, _previousPosition;
  Rect _previousView, _previousContent;
};

inline auto Members(ScrollView::MovementType) {
  using enum ScrollView::MovementType;
  return Enumerate<Unrestricted, Elastic, Clamped>();
}
inline auto Members(ScrollView::ScrollbarVisibility) {
  using enum ScrollView::ScrollbarVisibility;
  return Enumerate<Permanent, AutoHide, AutoHideAndExpandViewport>();
}

}  // namespace Engine
