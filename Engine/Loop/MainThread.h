#pragma once

#include <functional>

namespace Engine {

// How other threads (sockets, HTTP, kits) hand their results over: the loop runs what was posted, in order, once
// a frame before any component. May be called from every thread.
void PostToMainThread(std::function<void()> action);

// Runs what was posted before this call; a failing action is reported and the next one still runs.
void RunPosted();

// At the end of the program: what is left isn't run any more, but what it holds goes while all it needs is still there.
void DropPosted();

}  // namespace Engine
