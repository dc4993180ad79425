/*
 * Adds to the common popup data the rewards that the collect popup shows, shared with its opener.
 */
#pragma once

#include "Core/Items/VSLItemsDataAggregated.h"
#include "Core/Popups/VSLBasePopupData.h"

namespace Vostrel {

struct VSLRewardCollectPopupData : VSLBasePopupData {
  static void Describe(Description<VSLRewardCollectPopupData>& d);
  std::shared_ptr<VSLItemsDataAggregated> AggregatedRewardData;
};

}  // namespace Vostrel
