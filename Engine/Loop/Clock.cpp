/*
 * Moves the clocks on by one frame; the scale affects game time alone, so at 0.5 a frame of 0.02
 * seconds adds 0.01.
 */
#include "Engine/Loop/Clock.h"

#include <cmath>

namespace Engine {

void Clock::Advance(double realSeconds) {
  ++_frame;
  _realDelta = static_cast<float>(realSeconds);
  _delta = _realDelta * _scale;
  _realTime += realSeconds;
  _time += realSeconds * _scale;
  _utcMs += std::llround(realSeconds * 1000);
}

}  // namespace Engine
