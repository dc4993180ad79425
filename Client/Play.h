#pragma once

#include <cstdint>

#include "Client/Options.h"

namespace Client {

// For a player, until he closes the window.
void PlayInWindow(const Options& options);

// Without a window, by what `options.taps` say, and with a picture of the end. False if that failed.
bool PlayHeadless(const Options& options);

// ---- What both need

std::int64_t UtcMs();

// Whether the first screen can be used; says so once.
bool IsReady();

void OnLowMemory();

}  // namespace Client
