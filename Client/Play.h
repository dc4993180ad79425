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

// In the background no frame runs. On a desktop the game is there while its window is minimised.
void GoAway();
void ComeBack();
bool IsAway();

void OnLowMemory();

}  // namespace Client
