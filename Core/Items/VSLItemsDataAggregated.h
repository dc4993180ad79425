#pragma once

#include "Core/Items/VSLItemBaseData.h"

namespace Vostrel {

// Rewards as views show them: equal items are one, with the sum of their amounts.
class VSLItemsDataAggregated : public Object {
 public:
  using Items = std::vector<VSLItemBaseData>;

  // Items of the ignored types are kept apart.
  explicit VSLItemsDataAggregated(const Items& items = {}, std::vector<VSLItemType> ignored = {});

  void AddReward(VSLItemBaseData item, bool notify = true);
  void AddRewards(const Items& items, bool notify = true);
  void AddIgnoreCurrency(VSLItemType type) { _ignoreCurrencies.push_back(type); }
  void Clear() { Rewards.clear(); }
  void InvokeChanges() { OnUpdated.SafeInvoke(); }
  std::string ToString() const;

  Callback<> OnUpdated;
  Items Rewards, IgnoredRewards;

 private:
  std::vector<VSLItemType> _ignoreCurrencies;
};

}  // namespace Vostrel
