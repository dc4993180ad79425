/*
 * Turns drag events into the offset for Swipe and the direction for SwipeEnd, with the length
 * updated before either is invoked.
 */
#include "Features/Table/Panels/MiniGestureRecognizer.h"

namespace Vostrel {
namespace {

const Registered<MiniGestureRecognizer> registered;

}  // namespace

void MiniGestureRecognizer::Describe(Description<MiniGestureRecognizer>& d) { d.Base<Component>(); }

MiniGestureRecognizer::SwipeDirection MiniGestureRecognizer::GetSwipeFromDirection(Vector2 movement) {
  using enum SwipeDirection;
  // The longer axis wins and a tie counts as vertical: (3, -2) gives Right, (2, -2) gives Down.
  if (std::abs(movement.x) > std::abs(movement.y)) return movement.x > 0 ? Right : Left;
  return movement.y > 0 ? Up : Down;
}

void MiniGestureRecognizer::OnDrag(const PointerEvent& event) {
  // A zero delta would read as Down, so the last real direction stays.
  if (!(event.delta == Vector2())) _direction = GetSwipeFromDirection(event.delta);
  _length = event.position.y - event.start.y;
  Swipe.SafeInvoke(event.position - event.start);
}

void MiniGestureRecognizer::OnEndDrag(const PointerEvent& event) {
  _length = event.position.y - event.start.y;
  SwipeEnd.SafeInvoke(_direction);
}

}  // namespace Vostrel
