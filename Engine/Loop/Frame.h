#pragma once

namespace Engine {

// One turn of the program; `elapsed` is the real time in seconds since the one before.
void RunFrame(double elapsed);

// Frames a second that the program aims at; -1: as many as the screen shows.
struct FrameRate {
  static inline int target = -1;
};

// Tells when to begin the next frame, so that there are as many a second as wanted.
class FramePacer {
 public:
  // When to begin the next frame; all times are seconds. Where each frame waits for the display anyway, this only guards
  // against displays that don't make it wait.
  double NextStart(double now, double rate, bool keepsStep);

 private:
  double _due = 0, _started = 0;
};

}  // namespace Engine
