#pragma once

#include "Engine/Loop/Clock.h"
#include "Engine/UI/Graphic.h"

namespace Engine {

// Stops touches and shows nothing.
class TouchArea : public Graphic {
 public:
  void Draw(Painter&) override {}
  static void Describe(Description<TouchArea>& d) { d.Base<Graphic>(); }
};

// Covers what comes or changes by itself: who touches it in the first moment means what was there before.
class TouchPause : public TouchArea {
 public:
  void OnEnabled() override { Begin(); }
  void Begin() { _ends = Clock::RealTime() + kReaction; }
  bool IsHit(Vector2 worldPoint) const override { return Clock::RealTime() < _ends && TouchArea::IsHit(worldPoint); }
  static void Describe(Description<TouchPause>& d) { d.Base<TouchArea>(); }

 private:
  static constexpr double kReaction = 0.3;  // seconds
  double _ends = 0;
};

}  // namespace Engine
