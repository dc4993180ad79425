#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// Whose popup it is. The server decides how urgent that is.
ENUMERATION(VSLPopupPriorityCategory,
            Blocked = -1, Default = 0, ActionBanner, Vault, Pachinko, Album, Chipmaster, Missions, DailyMissions,
            DailyBonus, WelcomeReward, Elevator, OutOfCurrency, NoConnection = 1000)

}  // namespace Vostrel
