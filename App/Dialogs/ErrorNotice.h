#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Base/Callback.h"

namespace Vostrel {

// What went wrong, often in the server's own words.
struct ErrorNotice {
  std::string message;
  std::string title = "Oops, Something happened";
  Callback<> closed;         // however the player closes it
  bool mustRestart = false;  // it can't be closed
};

// Tells the player, and takes the loader away: what he waits for won't come.
void ShowError(const ErrorNotice& notice);

}  // namespace Vostrel
