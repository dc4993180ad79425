#pragma once

#include <functional>

#include "Engine/Loop/Task.h"

namespace Engine {

// Runs work that touches neither scene nor assets, such as decoding, on another thread. The task ends on the main
// thread, and fails with what the work threw.
Task<> RunAside(std::function<void()> work);

}  // namespace Engine
