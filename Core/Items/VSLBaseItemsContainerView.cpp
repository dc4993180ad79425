/*
 * Spreads a shared set of rewards over a fixed list of item views and refreshes them whenever the
 * set reports an update. The collect panel adds a callback for its button.
 */
#include "Core/Items/VSLBaseItemsContainerView.h"

#include "Core/Items/VSLItemBaseDataExtensions.h"

namespace Vostrel {
namespace {

const Registered<VSLBaseItemsContainerView, VSLBaseCollectItemsPanel> registered;

}  // namespace

void VSLBaseItemsContainerView::Describe(Description<VSLBaseItemsContainerView>& d) {
  using T = VSLBaseItemsContainerView;
  d.Base<VSLBaseMonoOf>().Fields<&T::itemViews, &T::isAggregateByGraphics>().Injected<&T::_itemsService>();
}

void VSLBaseItemsContainerView::Init(std::shared_ptr<VSLItemsDataAggregated> rewards) {
  // Must come before the base replaces InjectedData, or the old rewards would go on refreshing
  // this view. The new rewards must not be null.
  if (InjectedData) InjectedData->OnUpdated.Remove(this, &VSLBaseItemsContainerView::RefreshView);
  VSLBaseMonoOf::Init(std::move(rewards));
  RefreshView();
  InjectedData->OnUpdated.Add(this, &VSLBaseItemsContainerView::RefreshView);
}

void VSLBaseItemsContainerView::RefreshView() {
  // Works on a copy, so merging by picture leaves the shared rewards as they are.
  auto rewards = InjectedData->Rewards;
  if (isAggregateByGraphics) rewards = VSLItemBaseDataExtensions::AggregateDataByGraphics(rewards, *_itemsService);
  InitComponentsWithData(itemViews, rewards, true);
  for (auto i = rewards.size(); i < itemViews.size(); ++i) itemViews[i]->GetNode().SetActive(false);  // there may have been more
}

void VSLBaseCollectItemsPanel::Describe(Description<VSLBaseCollectItemsPanel>& d) {
  d.Base<VSLBaseItemsContainerView>().Methods<&VSLBaseCollectItemsPanel::OnCollectPressed>();
}

void VSLBaseCollectItemsPanel::Init(std::shared_ptr<VSLItemsDataAggregated> rewards, Callback<> onCollect) {
  // Stored first, so the callback is in place once the rewards show.
  _onCollectAction = std::move(onCollect);
  Init(std::move(rewards));
}

}  // namespace Vostrel
