#pragma once

#include <cstdint>

namespace Engine {

// The only source of time. The loop advances it once a frame; a test advances it by as much as it likes.
class Clock {
 public:
  static double Time() { return _time; }          // game time, seconds since start
  static double RealTime() { return _realTime; }  // not scaled, goes on while the game is paused
  static float Delta() { return _delta; }         // game time of this frame
  static float RealDelta() { return _realDelta; }
  static std::int64_t Frame() { return _frame; }
  static std::int64_t UtcMs() { return _utcMs; }  // Unix time

  static float Scale() { return _scale; }
  static void SetScale(float scale) { _scale = scale; }  // 0 pauses game time
  static void SetUtcMs(std::int64_t utcMs) { _utcMs = utcMs; }

  static void Advance(double realSeconds);

 private:
  static inline double _time = 0, _realTime = 0;
  static inline float _delta = 0, _realDelta = 0, _scale = 1;
  static inline std::int64_t _frame = 0, _utcMs = 0;
};

}  // namespace Engine
