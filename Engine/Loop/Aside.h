#pragma once

#include <functional>

#include "Engine/Loop/Task.h"

namespace Engine {

// Runs work that touches neither scene nor assets, such as decoding, on another thread. The task ends on the main
// thread, and fails with what the work threw.
Task<> RunAside(std::function<void()> work);

// Like RunAside, for work whose result is only wanted later: other work goes first. It doesn't throw.
void PrepareAside(std::function<void()> work);

// Waits until nothing is under way, so that all of it ends with the next frame. For runs whose time isn't the real one.
void WaitForAside();

}  // namespace Engine
