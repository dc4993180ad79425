/*
 * Copies, filters and merges lists of items. Both filters share one helper that works on its own
 * copy, so the caller's list stays as it was. The merge is different: it writes the pictures it
 * looks up back into the caller's items and returns a new, shorter list.
 */
#include "Core/Items/VSLItemBaseDataExtensions.h"

#include "Core/Helpers/Sum.h"

#include <algorithm>

namespace Vostrel::VSLItemBaseDataExtensions {
namespace {

Items Filtered(Items items, std::span<const VSLItemType> types, bool areWanted) {
  // An item goes when being listed differs from being wanted. With an empty type list, the wanted
  // filter returns nothing and the unwanted one returns everything.
  std::erase_if(items, [&](const auto& item) { return (std::ranges::find(types, item.ItemType) != types.end()) != areWanted; });
  return items;
}

}  // namespace

Items FilteredItemsByType(const Items& items, std::span<const VSLItemType> types) { return Filtered(items, types, true); }
Items FilteredItemsByNonType(const Items& items, std::span<const VSLItemType> types) { return Filtered(items, types, false); }

Items AggregateDataByGraphics(Items& items, const IVSLItemsService& itemsService) {
  Items merged;
  for (auto& item : items) {
    if (!item.GraphicData) item.GraphicData = itemsService.RequestIconConfig(item);
    // Pictures are compared by content, not by pointer. An item still without one after the lookup
    // matches nothing and keeps its own entry.
    const auto same = std::ranges::find_if(
        merged, [&](const auto& one) { return item.GraphicData && one.GraphicData && *one.GraphicData == *item.GraphicData; });
    // The first item of a picture lends the entry its type and extra data; later ones add only
    // their amount, so 5 and 3 become 8.
    if (same == merged.end()) merged.push_back(item);
    else same->ItemAmount = Sum(same->ItemAmount, item.ItemAmount);
  }
  return merged;
}

}  // namespace Vostrel::VSLItemBaseDataExtensions
