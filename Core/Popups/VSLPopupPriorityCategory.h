#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// The feature that a popup belongs to. The server gives each category its priority.
ENUMERATION(VSLPopupPriorityCategory, Blocked = -1, Default = 0, ActionBanner, Vault, Pachinko, Album, Chipmaster, Missions, DailyMissions,
            DailyBonus, WelcomeReward, Elevator, OutOfCurrency, NoConnection = 1000)

}  // namespace Vostrel
