/*
 * Fills a tooltip with the contents of a multi item, or with a given list. SetItems remembers how
 * many items there are, and TryShow uses that number to decide which views appear.
 */
#include "Core/Items/VSLRewardToolTip.h"

namespace Vostrel {
namespace {

const Registered<VSLRewardToolTip> registered;

}  // namespace

FIELDS_OF(VSLBaseTooltip, VSLRewardToolTip, &T::itemsView)

void VSLRewardToolTip::Init(const VSLItemBaseData& item) {
  if (const auto* contents = item.GetExtraData<VSLMultiItemExtraData>()) Init(contents->Items);
}

void VSLRewardToolTip::Init(const std::vector<VSLItemBaseData>& items) {
  VSLBaseTooltip::Init();
  SetItems(items);
}

void VSLRewardToolTip::SetItems(const std::vector<VSLItemBaseData>& items) {
  _numOfAvailableRewards = items.size();
  InitComponentsWithData(itemsView, items, true);
}

void VSLRewardToolTip::TryShow() {
  VSLBaseTooltip::TryShow();
  // Set after the base class has shown the tooltip: with 4 views and 2 items, the last two are
  // hidden.
  for (std::size_t i = 0; i < itemsView.size(); ++i) itemsView[i]->GetNode().SetActive(i < _numOfAvailableRewards);
}

}  // namespace Vostrel
