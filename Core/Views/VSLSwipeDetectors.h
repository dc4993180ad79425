#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Input/Input.h"
#include "Engine/UI/Event.h"

namespace Vostrel {

namespace VSLInputUtils {

// Buttons ask this to ignore presses with several fingers.
inline bool IsMultiTouchDetected() { return Input::TouchCount() > 1; }

}  // namespace VSLInputUtils

// Tells one swipe for each touch, wherever on the screen it is.
class VSLSwipeDetectorComponent : public Component {
 public:
  float thresholdPercentage = 0.05f;  // of the screen's width
  Event<Vector2> OnSwipeDetected;     // with its direction, one unit long

  bool IsSwiping() const { return _isSwiping; }
  float DPIThreshHoldTarget() const { return _dpiThreshold; }
  void Dispose();

  void OnStart() override { _dpiThreshold = thresholdPercentage * World::ScreenSize().x; }
  void OnUpdate() override;
  void OnDisabled() override { Dispose(); }
  static void Describe(Description<VSLSwipeDetectorComponent>& d);

 private:
  void CheckSwipe(Vector2 position);

  Vector2 _startTouchPosition;
  bool _isSwiping = false, _isSwipePhaseEnded = true;
  float _dpiThreshold = 0;
};

// Tells in which of two directions a finger was drawn over its node.
class BasicSwipeDetector : public Component, public IPointerDown, public IPointerUp {
 public:
  void OnPointerDown(const PointerEvent& event) override { _startDragPosition = event.position; }
  void OnPointerUp(const PointerEvent& event) override;
  static void Describe(Description<BasicSwipeDetector>& d);

 private:
  Event<> _swipeMethod1, _swipeMethod2;  // to the right or up, to the left or down
  bool _isVertical = false;
  float _swipeThreshold = 0.1f;  // of the screen's width, also for the vertical ones
  Vector2 _startDragPosition;
};

}  // namespace Vostrel
