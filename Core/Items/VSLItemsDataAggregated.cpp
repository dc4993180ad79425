/*
 * Sorts rewards into a shown and an ignored list, adding equal items together within each. Both
 * ways of adding end in AddReward, and listeners of OnUpdated are told at most once per call from
 * outside.
 */
#include "Core/Items/VSLItemsDataAggregated.h"

#include "Core/Helpers/Sum.h"

namespace Vostrel {

// The ignored types are stored before the items are added, because AddReward sorts by them. No one
// can have subscribed yet, so nothing is notified.
VSLItemsDataAggregated::VSLItemsDataAggregated(const Items& items, std::vector<VSLItemType> ignored)
    : _ignoreCurrencies(std::move(ignored)) {
  AddRewards(items, false);
}

void VSLItemsDataAggregated::AddReward(VSLItemBaseData item, bool notify) {
  // Decided when the item is added; a type ignored later doesn't move items that are already in
  // Rewards.
  const bool isIgnored = std::ranges::find(_ignoreCurrencies, item.ItemType) != _ignoreCurrencies.end();
  auto& target = isIgnored ? IgnoredRewards : Rewards;
  // Equal items of 10 and 5 end as one of 15, at the place of the first.
  const auto same = std::ranges::find_if(target, [&](const auto& one) { return one.Equals(item); });
  if (same == target.end()) target.push_back(std::move(item));
  else same->ItemAmount = Sum(same->ItemAmount, item.ItemAmount);
  if (notify) InvokeChanges();
}

void VSLItemsDataAggregated::AddRewards(const Items& items, bool notify) {
  // Each item is added silently, so views refresh once for the whole batch.
  for (const auto& item : items) AddReward(item, false);
  if (notify) InvokeChanges();
}

std::string VSLItemsDataAggregated::ToString() const {
  std::string text;
  for (const auto* items : {&Rewards, &IgnoredRewards}) {
    for (const auto& item : *items) {
      text += (text.empty() ? "" : ", ") + EnumName(item.ItemType) + ":" + std::to_string(item.ItemAmount);
    }
  }
  return text;
}

}  // namespace Vostrel
