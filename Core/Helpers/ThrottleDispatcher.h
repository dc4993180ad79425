#pragma once

#include "Core/Base/Vostrel.h"

// Keeps actions from being repeated too soon. Times are seconds of game time.
namespace Vostrel::ThrottleDispatcher {

// Whether the action of that id may run now.
bool CheckIfRunable(const std::string& id);
// False, and nothing runs, during the cooldown that the last run began.
bool RunAction(const std::function<void()>& action, const std::string& id, float cooldown);

}  // namespace Vostrel::ThrottleDispatcher
