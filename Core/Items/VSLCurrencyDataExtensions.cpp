/*
 * Merges lists of rewards so that each kind appears once with its amounts summed. Both versions
 * for two lists join them first, then look up each entry among the sums found so far; the inputs
 * stay unchanged.
 */
#include "Core/Items/VSLCurrencyDataExtensions.h"

#include "Core/Helpers/Sum.h"

namespace Vostrel::VSLCurrencyDataExtensions {
namespace {

template <class T>
std::vector<T> Joined(std::vector<T> first, const std::vector<T>& second) {
  first.insert(first.end(), second.begin(), second.end());
  return first;
}

}  // namespace

std::vector<VSLBaseCurrencyData> AggregateRewards(const std::vector<VSLBaseCurrencyData>& first,
                                                  const std::vector<VSLBaseCurrencyData>& second) {
  std::vector<VSLBaseCurrencyData> sums;
  for (const auto& reward : Joined(first, second)) {
    // 100 chips and 5 xp joined with 50 chips give 150 chips, then 5 xp.
    const auto same = std::ranges::find(sums, reward.type, &VSLBaseCurrencyData::type);
    if (same == sums.end()) sums.push_back({.type = reward.type, .value = reward.value});
    else same->value = Sum(same->value, reward.value);
  }
  return sums;
}

std::vector<VSLItemBaseData> AggregateRewards(const std::vector<VSLItemBaseData>& items) {
  std::vector<VSLItemBaseData> sums;
  for (const auto& item : items) {
    // The sum starts with type and amount only, so pictures and other extra data are lost and
    // don't keep items apart. Packs a, b and a with amounts 1, 2 and 3 become a with 4 and b with
    // 2.
    VSLItemBaseData sum{.ItemType = item.ItemType, .ItemAmount = item.ItemAmount};
    if (item.GetExtraData<VSLItemIdExtraData>() && item.ItemType == VSLItemType::AlbumPack) sum.ExtraData = item.ExtraData;
    const auto same = std::ranges::find_if(sums, [&](const auto& one) { return one.Equals(sum); });
    if (same == sums.end()) sums.push_back(std::move(sum));
    else same->ItemAmount = Sum(same->ItemAmount, item.ItemAmount);
  }
  return sums;
}

std::vector<VSLItemBaseData> AggregateRewards(const std::vector<VSLItemBaseData>& first, const std::vector<VSLItemBaseData>& second) {
  return AggregateRewards(Joined(first, second));
}

}  // namespace Vostrel::VSLCurrencyDataExtensions
