#pragma once

#include <optional>
#include <span>
#include <vector>

#include "Core/Base/VSLLogger.h"
#include "Core/Items/IVSLItemsService.h"

namespace Vostrel::VSLItemBaseDataExtensions {

using Items = std::vector<VSLItemBaseData>;

Items FilteredItemsByType(const Items& items, std::span<const VSLItemType> types);
Items FilteredItemsByNonType(const Items& items, std::span<const VSLItemType> types);

// An item's extra data; none, with a report, when it is of another class.
template <class T>
std::optional<VSLItemBaseDataOf<T>> ToTypedItemData(const VSLItemBaseData& item) {
  if (const T* extra = item.ExtraData.As<T>()) return VSLItemBaseDataOf<T>{item.ItemType, item.ItemAmount, *extra};
  VSLLogger::LogException("Failed to convert item data to type " + FullTypeName<T>());
  return std::nullopt;
}

template <class T>
std::vector<std::optional<VSLItemBaseDataOf<T>>> FilteredItemsByType(const Items& items, std::span<const VSLItemType> types) {
  std::vector<std::optional<VSLItemBaseDataOf<T>>> typed;
  for (const auto& item : FilteredItemsByType(items, types)) typed.push_back(ToTypedItemData<T>(item));
  return typed;
}

// Adds up what shows the same picture, at the place of the first one. Items that lack a picture get that of their type.
Items AggregateDataByGraphics(Items& items, const IVSLItemsService& itemsService);

}  // namespace Vostrel::VSLItemBaseDataExtensions
