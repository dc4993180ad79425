/*
 * Scrolls a content node behind a view by changing its anchored position. Drag, wheel, scrollbars
 * and gliding all end in SetContentAnchoredPosition, which holds locked axes still and measures
 * again. Both bounds are kept in the view's own space, and CalculateOffset derives from them what
 * would bring the content back to its edges. OnLateUpdate ties this together once per frame: it
 * measures, glides or estimates the finger's speed, and then tells scrollbars and listeners if
 * anything differs from the stored previous state.
 */
#include "Engine/UI/ScrollView.h"

#include <cmath>

#include "Engine/Loop/Clock.h"
#include "Engine/UI/Slider.h"

namespace Engine {
namespace {

const Registered<ScrollView> registered;

constexpr float kRubber = 0.55f;
constexpr float kLeastSpeed = 1;
constexpr float kSlack = 0.001f;
constexpr float kMeasurable = 0.01f;

// The further the content is pulled beyond an edge, the less it follows.
float RubberDelta(float excess, float viewSize) {
  if (viewSize <= 0) return 0;
  // The result nears viewSize but does not reach it: in a view of 400, an excess of 100 gives
  // about 48 and one of 1000 about 232.
  return (1 - 1 / (std::abs(excess) * kRubber / viewSize + 1)) * viewSize * (excess < 0 ? -1.f : 1.f);
}

}  // namespace

// This is the exact solution of a critically damped spring, so the path does not depend on the
// frame rate. From 100 towards 0 with no speed, seconds and elapsed both 0.1, the stiffness is 20,
// the pull 200 and the decay 0.135, which gives 300 * 0.135, about 41. The caller must keep speed
// between steps, as it is read and written here.
float ScrollView::Spring(float position, float target, float& speed, float seconds, float elapsed) {
  const float stiffness = 2 / std::max(seconds, 0.0001f);
  const float distance = position - target, pull = (speed + stiffness * distance) * elapsed;
  const float decay = std::exp(-stiffness * elapsed);
  speed = (speed - stiffness * pull) * decay;
  return target + (distance + pull) * decay;
}

void ScrollView::Describe(Description<ScrollView>& d) {
  d.Base<Component>()
      .Fields<&ScrollView::content, &ScrollView::horizontal, &ScrollView::vertical, &ScrollView::movementType, &ScrollView::elasticity,
              &ScrollView::rubberScale, &ScrollView::inertia, &ScrollView::decelerationRate, &ScrollView::scrollSensitivity,
              &ScrollView::horizontalScrollbarVisibility, &ScrollView::verticalScrollbarVisibility, &ScrollView::horizontalScrollbarSpacing,
              &ScrollView::verticalScrollbarSpacing, &ScrollView::onValueChanged>()
      .Optional<&ScrollView::viewport, &ScrollView::horizontalScrollbar, &ScrollView::verticalScrollbar>()
      .Methods<&ScrollView::StopMovement>();
}

// ---- Bounds

Rect ScrollView::BoundsInView(const Node& node) const {
  const Affine toView = View().ToWorld().Inverse();
  Vector2 min{1e30f, 1e30f}, max{-1e30f, -1e30f};
  // All corners are taken, since a turned node has its extremes at any of them; the result is the
  // upright box around it.
  for (const Vector2 corner : node.WorldCorners()) {
    const Vector2 at = toView(corner);
    min = {std::min(min.x, at.x), std::min(min.y, at.y)};
    max = {std::max(max.x, at.x), std::max(max.y, at.y)};
  }
  return {min.x, min.y, max.x - min.x, max.y - min.y};
}

void ScrollView::UpdateBounds(bool updateItems) {
  _viewBounds = View().GetRect();
  _contentBounds = content ? BoundsInView(*content) : Rect();
  if (!content) return;
  // Added or removed items change the content's size, so the layout is refreshed and the content
  // measured a second time.
  if (updateItems && UpdateItems(_viewBounds, _contentBounds)) {
    Layouts::Refresh(*content);
    _contentBounds = BoundsInView(*content);
  }
  // Content smaller than the view rests where its pivot holds it.
  const Vector2 pivot = content->Pivot();
  // The bounds are widened to the view, so that CalculateOffset sees no gap at rest. Content 200
  // wide in a view of 500 leaves a room of 300; with a pivot of 0.5 the bounds begin 150 further
  // left and are 500 wide.
  if (const float room = _viewBounds.width - _contentBounds.width; room > 0) {
    _contentBounds.x -= room * pivot.x;
    _contentBounds.width = _viewBounds.width;
  }
  if (const float room = _viewBounds.height - _contentBounds.height; room > 0) {
    _contentBounds.y -= room * pivot.y;
    _contentBounds.height = _viewBounds.height;
  }
}

Vector2 ScrollView::CalculateOffset(Vector2 movement) const {
  if (movementType == MovementType::Unrestricted) return {};
  // Gives the movement that closes a gap, thus with the opposite sign of the overshoot. In a view
  // from 0 to 400, content from 20 to 1000 gives -20, and content from -700 to 380 gives 20. The
  // slack keeps rounding errors from counting as a gap.
  const auto offset = [](float viewMin, float viewMax, float min, float max) {
    if (min > viewMin + kSlack) return viewMin - min;
    return max < viewMax - kSlack ? viewMax - max : 0;
  };
  const auto &view = _viewBounds, &inner = _contentBounds;
  // The vertical axis goes in mirrored and comes out negated, which makes the top the edge that is
  // tested first. A content top at 380 under a view top at 400 gives +20, so the content moves up.
  Vector2 result;
  if (horizontal) result.x = offset(view.x, view.Right(), inner.x + movement.x, inner.Right() + movement.x);
  // Lists begin at the top.
  if (vertical) result.y = -offset(-view.Top(), -view.y, -inner.Top() - movement.y, -inner.y - movement.y);
  return result;
}

void ScrollView::SetContentAnchoredPosition(Vector2 position) {
  if (!content) return;
  const Vector2 now = content->AnchoredPosition();
  if (!horizontal) position.x = now.x;
  if (!vertical) position.y = now.y;
  if (position == now) return;
  content->SetAnchoredPosition(position);
  // Whoever moved the content can go on with fresh bounds, and subclasses get to exchange their
  // items.
  UpdateBounds(true);
}

void ScrollView::ShiftContent(Vector2 by) {
  content->SetAnchoredPosition(content->AnchoredPosition() + by);
  // The start of the drag shifts along, or the next OnDrag would undo the shift; the previous
  // position does too, or the shift would be taken for finger speed.
  _contentStart += by;
  _previousPosition += by;
}

void ScrollView::UpdatePrevData() {
  _previousPosition = content ? content->AnchoredPosition() : Vector2();
  _previousView = _viewBounds;
  _previousContent = _contentBounds;
}

// ---- Touches

bool ScrollView::WantsDrag(Vector2 movement) const { return std::abs(movement.x) > std::abs(movement.y) ? horizontal : vertical; }

void ScrollView::OnBeginDrag(const PointerEvent& event) {
  if (!content) return;
  UpdateBounds();
  _pointerStart = View().ToLocal(event.position);
  _contentStart = content->AnchoredPosition();
  _dragging = true;
}

void ScrollView::OnDrag(const PointerEvent& event) {
  if (!_dragging || !content) return;
  UpdateBounds();
  // Reckoned from where the drag began and not from the last event, so that the rubber effect does
  // not add up from event to event.
  Vector2 position = _contentStart + View().ToLocal(event.position) - _pointerStart;
  // The bounds belong to the present position, so only the way from there is passed on.
  const Vector2 excess = CalculateOffset(position - content->AnchoredPosition());
  position += excess;
  if (movementType == MovementType::Elastic) {
    // The position is at the edge by now, and a part of the excess is given back: 100 beyond the
    // left edge in a view of 400 ends about 48 beyond it.
    position.x -= RubberDelta(excess.x, _viewBounds.width) * rubberScale;
    position.y -= RubberDelta(excess.y, _viewBounds.height) * rubberScale;
  }
  SetContentAnchoredPosition(position);
}

void ScrollView::OnWheel(const PointerEvent& event) {
  if (!content) return;
  UpdateBounds();
  Vector2 movement{event.wheel.x, -event.wheel.y};
  // Either wheel scrolls a view that has only one axis.
  if (!horizontal && movement.y == 0) movement.y = movement.x;
  if (!vertical && movement.x == 0) movement.x = movement.y;
  Vector2 position = content->AnchoredPosition() + movement * scrollSensitivity;
  // Elastic content may overshoot here, as Glide brings it back.
  if (movementType == MovementType::Clamped) position += CalculateOffset(position - content->AnchoredPosition());
  SetContentAnchoredPosition(position);
  UpdateBounds();
}

// ---- Position

float ScrollView::NormalizedPosition(Axis axis) {
  UpdateBounds();
  const bool wide = axis == Axis::X;
  const float view = wide ? _viewBounds.width : _viewBounds.height;
  const float hidden = (wide ? _contentBounds.width : _contentBounds.height) - view;
  const float before = wide ? _viewBounds.x - _contentBounds.x : _viewBounds.y - _contentBounds.y;
  // With nothing hidden there is no range to divide by.
  if (hidden <= kSlack) return before > 0 ? 1 : 0;
  // With a view from 0 to 400 and content from -150 to 850, 600 are hidden and 150 lie before the
  // view, which gives 0.25. Content pulled beyond an edge gives values below 0 or above 1.
  return before / hidden;
}

void ScrollView::SetNormalizedPosition(Vector2 position) {
  SetNormalizedPosition(position.x, Axis::X);
  SetNormalizedPosition(position.y, Axis::Y);
}

void ScrollView::SetNormalizedPosition(float position, Axis axis) {
  if (!content) return;
  Layouts::Refresh(*content);
  UpdateBounds();
  Vector2 to = content->AnchoredPosition();
  if (axis == Axis::X) {
    const float hidden = std::max(0.f, _contentBounds.width - _viewBounds.width);
    // The reverse of NormalizedPosition: at 0.5 with 600 hidden the content must begin 300 before
    // the view, so content at -150 moves by another -150.
    to.x += _viewBounds.x - position * hidden - _contentBounds.x;
    velocity.x = 0;
  } else {
    const float hidden = std::max(0.f, _contentBounds.height - _viewBounds.height);
    to.y += _viewBounds.y - position * hidden - _contentBounds.y;
    velocity.y = 0;
  }
  SetContentAnchoredPosition(to);
}

// ---- Scrollbars

void ScrollView::UpdateScrollbars() {
  const Vector2 offset = CalculateOffset({});
  const auto follow = [this](Scrollbar* bar, Axis axis, float view, float beyond) {
    if (!bar) return;
    const float whole = WholeSize(axis);
    // The handle shrinks while the content is beyond an edge: a view of 400 on a whole of 1000
    // gives 0.4, but 0.35 when pulled 50 too far. Follow raises no event, so the bar does not move
    // the content in return.
    bar->Follow(NormalizedPosition(axis), whole > 0 ? (view - std::abs(beyond)) / whole : 1);
  };
  follow(horizontalScrollbar.Get(), Axis::X, _viewBounds.width, offset.x);
  follow(verticalScrollbar.Get(), Axis::Y, _viewBounds.height, offset.y);
}

void ScrollView::UpdateScrollbarVisibility() {
  // Room that a shown scrollbar takes from the view.
  const auto show = [](Scrollbar* bar, ScrollbarVisibility visibility, bool needed, float Vector2::* side) {
    if (!bar) return 0.f;
    if (visibility != ScrollbarVisibility::Permanent) bar->GetNode().SetActive(needed);
    return bar->GetNode().IsActive() ? bar->GetNode().Size().*side : 0.f;
  };
  const auto expands = ScrollbarVisibility::AutoHideAndExpandViewport;
  const float right =
      show(verticalScrollbar.Get(), verticalScrollbarVisibility, _contentBounds.height > _viewBounds.height + 0.01f, &Vector2::x);
  const float bottom =
      show(horizontalScrollbar.Get(), horizontalScrollbarVisibility, _contentBounds.width > _viewBounds.width + 0.01f, &Vector2::y);
  if (!viewport || (verticalScrollbarVisibility != expands && horizontalScrollbarVisibility != expands)) return;
  Vector2 min = viewport->OffsetMin(), max = viewport->OffsetMax();
  // A bar 20 wide with a spacing of 5 sets the right edge to -25; a hidden bar gives the whole
  // width back.
  if (verticalScrollbarVisibility == expands) max.x = right > 0 ? -right - verticalScrollbarSpacing : 0;
  if (horizontalScrollbarVisibility == expands) min.y = bottom > 0 ? bottom + horizontalScrollbarSpacing : 0;
  viewport->SetOffsets(min, max);
}

// ---- Frame

void ScrollView::OnEnabled() {
  if (horizontalScrollbar) horizontalScrollbar->onValueChanged.AddOnce(this, &ScrollView::OnHorizontalScrollbar);
  if (verticalScrollbar) verticalScrollbar->onValueChanged.AddOnce(this, &ScrollView::OnVerticalScrollbar);
}

void ScrollView::OnDisabled() {
  if (horizontalScrollbar) horizontalScrollbar->onValueChanged.Remove(this, &ScrollView::OnHorizontalScrollbar);
  if (verticalScrollbar) verticalScrollbar->onValueChanged.Remove(this, &ScrollView::OnVerticalScrollbar);
  _dragging = false;
  // Leftover speed would otherwise carry the content on after enabling it again.
  velocity = {};
}

void ScrollView::Glide(Vector2 offset, float seconds) {
  if (offset == Vector2() && velocity == Vector2()) return;
  Vector2 position = content->AnchoredPosition();
  const auto glide = [&](float& at, float& speed, float beyond) {
    if (movementType == MovementType::Elastic && beyond != 0) {
      at = Spring(at, at + beyond, speed, elasticity, seconds);
    } else if (inertia) {
      // The power makes the loss independent of the frame rate: at a rate of 0.135, a speed of
      // 1000 falls to about 367 in half a second, however many steps that takes.
      speed *= std::pow(decelerationRate, seconds);
      if (std::abs(speed) < kLeastSpeed) speed = 0;
      at += speed * seconds;
    } else {
      speed = 0;
    }
  };
  glide(position.x, velocity.x, offset.x);
  glide(position.y, velocity.y, offset.y);
  if (movementType == MovementType::Clamped) position += CalculateOffset(position - content->AnchoredPosition());
  SetContentAnchoredPosition(position);
}

void ScrollView::OnLateUpdate() {
  // A dialog that has only begun to grow is too small to measure in.
  if (!content || std::abs(View().ToWorld().Determinant()) < kMeasurable) return;
  // This may resize the viewport, so it comes before measuring; it judges by the bounds measured
  // earlier.
  UpdateScrollbarVisibility();
  UpdateBounds(!(View().GetRect() == _previousView));  // a larger view shows more items
  const float seconds = Clock::RealDelta();
  const Vector2 offset = CalculateOffset({});
  if (!(offset == Vector2())) OnOutOfBounds(offset);
  if (seconds > 0) {
    if (!_dragging) Glide(offset, seconds);
    if (_dragging && inertia) {
      const Vector2 speed = (content->AnchoredPosition() - _previousPosition) / seconds;
      // Blending evens out jerky input: a frame of 0.02 seconds counts for a fifth. A finger that
      // rests before letting go brings the speed down again. The limit of 1 keeps long frames from
      // overshooting.
      velocity = Lerp(velocity, speed, std::min(1.f, seconds * 10));
    }
  }
  // The stored state may stay as it is when nothing differs, so the speed above is still measured
  // from the right position.
  if (_viewBounds == _previousView && _contentBounds == _previousContent && content->AnchoredPosition() == _previousPosition) {
    return;
  }
  UpdateScrollbars();
  onValueChanged(NormalizedPosition());
  UpdatePrevData();
}

}  // namespace Engine
