#pragma once

#include "Core/Economy/VSLPricingData.h"
#include "Core/Items/VSLMilestonesData.h"

// One line for each reward, in the order in which they first come.
namespace Vostrel::VSLCurrencyDataExtensions {

std::vector<VSLBaseCurrencyData> AggregateRewards(const std::vector<VSLBaseCurrencyData>& first,
                                                  const std::vector<VSLBaseCurrencyData>& second);
// Album packs of different ids stay apart.
std::vector<VSLItemBaseData> AggregateRewards(const std::vector<VSLItemBaseData>& items);
std::vector<VSLItemBaseData> AggregateRewards(const std::vector<VSLItemBaseData>& first, const std::vector<VSLItemBaseData>& second);

}  // namespace Vostrel::VSLCurrencyDataExtensions
