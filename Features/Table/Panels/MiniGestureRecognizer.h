#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Input/Handlers.h"

namespace Vostrel {

// Tells of the strokes of a finger that begin on its node.
class MiniGestureRecognizer : public Component, public IDrag {
 public:
  enum class SwipeDirection : std::int32_t { Up, Down, Right, Left };
  static void Describe(Description<MiniGestureRecognizer>& d);
  static SwipeDirection GetSwipeFromDirection(Vector2 movement);

  Callback<Vector2> Swipe;                  // the finger's way since the stroke began
  Callback<SwipeDirection> SwipeEnd;        // the stroke's last direction
  float Length() const { return _length; }  // how far the last stroke went upwards

  void OnBeginDrag(const PointerEvent& event) override { _direction = GetSwipeFromDirection(event.delta); }
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;

 private:
  SwipeDirection _direction = SwipeDirection::Left;
  float _length = 0;
};

}  // namespace Vostrel
