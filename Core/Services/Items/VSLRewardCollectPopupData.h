/*
 * Carries won items to a popup, along with the base's popup name and priority.
 */
#pragma once

#include "Core/Services/Items/VSLItemsDataAggregated.h"
#include "Core/Services/Popup/VSLBasePopupData.h"

namespace Vostrel {

struct VSLRewardCollectPopupData : VSLBasePopupData {
  static void Describe(Description<VSLRewardCollectPopupData>& d) { d.Base<VSLBasePopupData>(); }
  // Null until whoever makes the request sets it.
  std::shared_ptr<VSLItemsDataAggregated> AggregatedRewardData;
};

}  // namespace Vostrel
