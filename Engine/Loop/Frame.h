#pragma once

namespace Engine {

// One turn of the program; `elapsed` is the real time in seconds since the one before.
void RunFrame(double elapsed);

// Frames a second that the program aims at; -1: as many as the screen shows.
struct FrameRate {
  static inline int target = -1;
};

}  // namespace Engine
