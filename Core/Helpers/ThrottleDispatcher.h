#pragma once

#include "Core/Base/Vostrel.h"

// Keeps actions from being repeated too soon. Times are seconds of game time.
namespace Vostrel::ThrottleDispatcher {

// Whether the action of that id may run now.
bool CheckIfRunable(const std::string& id);
// Runs the action and starts its cooldown. False, and nothing runs, during the last run's cooldown.
bool RunAction(const std::function<void()>& action, const std::string& id, float cooldown);

}  // namespace Vostrel::ThrottleDispatcher
