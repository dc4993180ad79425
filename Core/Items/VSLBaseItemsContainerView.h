#pragma once

#include "Core/Items/VSLBaseItemView.h"
#include "Core/Items/VSLItemsDataAggregated.h"

namespace Vostrel {

// Shows rewards, each in one of its views, and follows what is added to them.
class VSLBaseItemsContainerView : public VSLBaseMonoOf<std::shared_ptr<VSLItemsDataAggregated>> {
 public:
  static void Describe(Description<VSLBaseItemsContainerView>& d);
  using VSLBaseMonoOf::Init;
  void Init(std::shared_ptr<VSLItemsDataAggregated> rewards) override;
  void Init(const std::vector<VSLItemBaseData>& items) { Init(std::make_shared<VSLItemsDataAggregated>(items)); }
  void RefreshView();

 private:
  Ref<IVSLItemsService> _itemsService;
  std::vector<Ref<VSLBaseItemView>> itemViews;
  bool isAggregateByGraphics = true;  // items with the same picture share a view
};

// Rewards with a button that collects them.
class VSLBaseCollectItemsPanel : public VSLBaseItemsContainerView {
 public:
  static void Describe(Description<VSLBaseCollectItemsPanel>& d);
  using VSLBaseItemsContainerView::Init;
  void Init(std::shared_ptr<VSLItemsDataAggregated> rewards, Callback<> onCollect);
  void OnCollectPressed() { _onCollectAction(); }

 private:
  Callback<> _onCollectAction;
};

}  // namespace Vostrel
