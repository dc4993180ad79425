#pragma once

namespace Engine {

// One turn of the program; `elapsed` is the real time in seconds since the one before.
void RunFrame(double elapsed);

}  // namespace Engine
