#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// Whose popup it is. The server decides how urgent that is.
enum class VSLPopupPriorityCategory : std::int32_t {
  Blocked = -1, Default = 0, ActionBanner, Vault, Pachinko, Album, Chipmaster, Missions, DailyMissions, DailyBonus,
  WelcomeReward, Elevator, OutOfCurrency, NoConnection = 1000
};

inline auto Members(VSLPopupPriorityCategory) {
  using enum VSLPopupPriorityCategory;
  return Enumerate<Blocked, Default, ActionBanner, Vault, Pachinko, Album, Chipmaster, Missions, DailyMissions,
                   DailyBonus, WelcomeReward, Elevator, OutOfCurrency, NoConnection>();
}

}  // namespace Vostrel
