#pragma once

#include "Core/Items/VSLBaseItemView.h"
#include "Core/Views/VSLBaseTooltip.h"
#include "Core/Views/VSLTimerComponent.h"
#include "Features/Album/IVSLAlbumCollectionService.h"

namespace Vostrel {

// An offer of the store: what it holds, and its price or how long it takes until it can be had again.
class VSLAlbumDuplicateStoreItemView : public VSLBaseMonoOf<std::shared_ptr<VSLAlbumDuplicateStoreItemData>> {
 public:
  using VSLBaseMonoOf::Init;
  void Init(std::shared_ptr<VSLAlbumDuplicateStoreItemData> item) override;
  void OnItemClicked();
  static void Describe(Description<VSLAlbumDuplicateStoreItemView>& d);

 private:
  void SetView();
  void OnCooldownEnded();
  Task<> Exchange();

  Ref<IVSLAlbumCollectionService> _albumService;
  Ref<VSLBaseTooltip> tooltip;  // says that the player lacks points
  std::vector<Ref<VSLBaseItemView>> rewardsView;
  Ref<VSLTimerComponent> timerComponent;
  Ref<Text> priceText;
  Ref<Node> timerHolder, priceHolder, affordable, waiting;
};

// The page of the album where the points of duplicates buy something.
class VSLAlbumDuplicateStoreView : public VSLBaseMonoOf<VSLAlbumDuplicateViewData> {
 public:
  using VSLBaseMonoOf::Init;
  void Init(VSLAlbumDuplicateViewData data) override;
  void Hide();
  void OnDisabled() override;
  static void Describe(Description<VSLAlbumDuplicateStoreView>& d);

 private:
  void RefreshStoreState();
  void OnPointsChanged(std::int32_t points);
  void OnDuplicateStorePurchaseComplete(const VSLOnDuplicateStorePurchaseComplete&) { RefreshStoreState(); }
  void CheckTutorial();

  Ref<IVSLAlbumCollectionService> _albumService;
  Ref<VSLTimerComponent> timerComponent;
  Ref<VSLTextComponent> duplicatePointsText;
  Ref<VSLPageDisplayComponent> pageDisplayComponent;
  std::vector<Ref<VSLAlbumDuplicateStoreItemView>> itemViews;
  Ref<VSLFtueSequencerComponent> ftueSequencerComponent;
  Subscription _followingPoints;
};

}  // namespace Vostrel
