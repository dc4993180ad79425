/*
 * Holds back repeated actions by remembering, for each id, the game time until which it must wait;
 * an unknown id may run at once.
 */
#include "Core/Helpers/ThrottleDispatcher.h"

#include "Engine/Loop/Clock.h"

namespace Vostrel {
namespace {

std::unordered_map<std::string, double> actionsToThrottle;  // until when each action is held back

}  // namespace

bool ThrottleDispatcher::CheckIfRunable(const std::string& id) {
  const auto found = actionsToThrottle.find(id);
  return found == actionsToThrottle.end() || Clock::Time() > found->second;
}

bool ThrottleDispatcher::RunAction(const std::function<void()>& action, const std::string& id, float cooldown) {
  if (!CheckIfRunable(id)) return false;
  if (action) action();
  // Set after the action, so one that throws starts no cooldown. A null action does start it.
  actionsToThrottle[id] = Clock::Time() + cooldown;
  return true;
}

}  // namespace Vostrel
