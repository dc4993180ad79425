#pragma once

#include "Core/Events/IVSLEventsService.h"
#include "Core/Items/VSLItemBaseData.h"

namespace Vostrel {

// The player has claimed rewards. The HUD credits the currencies, the album takes the packs.
struct VSLOnItemsRewardEvent : IVSLEvent {
  explicit VSLOnItemsRewardEvent(std::vector<VSLItemBaseData> items) : ItemsData(std::move(items)) {}
  std::vector<VSLItemBaseData> ItemsData;  // the contents of multi items follow at the end
};

}  // namespace Vostrel
