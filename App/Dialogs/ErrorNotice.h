#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Base/Callback.h"

namespace Vostrel {

// What went wrong, often in the server's own words.
struct ErrorNotice {
  std::string message;
  std::string title = "Oops, Something happened";
  Callback<> closed;         // however the player closes it
  bool mustRestart = false;  // the notice can't be closed
};

// Shows the error and removes the loader, as the step that it covered has failed.
void ShowError(const ErrorNotice& notice);

}  // namespace Vostrel
