#pragma once

#include <functional>

namespace Engine {

// How other threads (sockets, HTTP, kits) hand their results over: the loop runs what was posted, in order, once
// a frame before any component. May be called from every thread.
void PostToMainThread(std::function<void()> action);

// Runs what was posted before this call; a failing action is reported and the next one still runs.
void RunPosted();

// Drops what is posted without running it. For the end of the program, so that what the actions hold is destroyed while
// everything it needs is still there.
void DropPosted();

}  // namespace Engine
