/*
 * Recognises swipes in two ways. One component polls the first touch and reports as soon as it is
 * far enough from its start; the other compares where a pointer went down with where it came up.
 * In the polling one, a touch must end or be cancelled before the next can start a swipe.
 */
#include "Core/Views/VSLSwipeDetectors.h"

namespace Vostrel {
namespace {

const Registered<VSLSwipeDetectorComponent, BasicSwipeDetector> registered;

}  // namespace

void VSLSwipeDetectorComponent::OnUpdate() {
  if (Input::Touches().empty()) return;
  const Touch touch = Input::Touches().front();
  switch (touch.phase) {
    case TouchPhase::Began:
      if (!_isSwipePhaseEnded) return;
      _startTouchPosition = touch.start;
      _isSwiping = true;
      _isSwipePhaseEnded = false;
      return;
    case TouchPhase::Moved: return CheckSwipe(touch.position);
    case TouchPhase::Stationary: return;
    case TouchPhase::Ended:
    case TouchPhase::Cancelled: _isSwiping = false; _isSwipePhaseEnded = true;
  }
}

void VSLSwipeDetectorComponent::CheckSwipe(Vector2 position) {
  const Vector2 drag = position - _startTouchPosition;
  const float length = drag.Length();
  if (!_isSwiping || length <= _dpiThreshold) return;
  // Cleared before the event is raised, so further moves of this touch report nothing.
  _isSwiping = false;
  OnSwipeDetected(length > 1e-5f ? drag / length : Vector2());
}

void VSLSwipeDetectorComponent::Dispose() {
  _isSwiping = false;
  _isSwipePhaseEnded = true;
  _startTouchPosition = {};
}

FIELDS_OF(Component, VSLSwipeDetectorComponent, &T::thresholdPercentage, &T::OnSwipeDetected)

void BasicSwipeDetector::OnPointerUp(const PointerEvent& event) {
  const Vector2 drag = event.position - _startDragPosition;
  const float way = _isVertical ? drag.y : drag.x;
  // On a screen 1000 wide with a threshold of 0.1, a way of 99 is ignored and one of 100 counts.
  if (std::abs(way) / World::ScreenSize().x < _swipeThreshold) return;
  if (way > 0) _swipeMethod1();
  else _swipeMethod2();
}

FIELDS_OF(Component, BasicSwipeDetector, &T::_swipeMethod1, &T::_swipeMethod2, &T::_isVertical, &T::_swipeThreshold)

}  // namespace Vostrel
