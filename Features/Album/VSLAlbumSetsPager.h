#pragma once

#include "Core/Items/VSLBaseItemsContainerView.h"
#include "Core/Views/VSLSwipeDetectors.h"
#include "Features/Album/IVSLAlbumCollectionService.h"
#include "Features/Album/VSLAlbumCardComponent.h"
#include "Features/Album/VSLAlbumSetIconComponent.h"

namespace Vostrel {

// A set with its cards. Its new cards keep their ribbons for as long as the player looks at them.
class VSLAlbumSetCardsPage : public VSLBaseMonoOf<VSLAlbumSetCardsPageComponentData>,
                             public IVSLPoolable,
                             public IVSLPagePrepable,
                             public IVSLPageFocusable,
                             public IVSLBasePageComponent {
 public:
  using VSLBaseMonoOf::Init;
  void Init(VSLAlbumSetCardsPageComponentData data) override;
  void PrepPage() override;
  void UnPrepPage() override;
  void OnPageFocusEnd() override;
  void OnPageUnFocusEnd() override;
  Node& Rect() override { return GetNode(); }
  void OnReturnedToPool() override;
  static void Describe(Description<VSLAlbumSetCardsPage>& d);

 private:
  void OnCardsChanged(float);  // a pack may be opened while the page is shown

  Ref<IVSLAlbumCollectionService> _albumService;
  Ref<IVSLPoolService> _poolService;
  Ref<VSLBaseItemsContainerView> rewardView;
  Ref<VSLAlbumSetIconComponent> setIcon;
  std::vector<Ref<Node>> cardHolders;  // cards beyond these places aren't shown
  std::vector<Ref<VSLInAlbumCardComponent>> _poolableCards;
  VSLReactiveObject<float> _collected;
  Subscription _followingCards;
};

// The icons of all sets below their pages.
class VSLAlbumIconSetsPager : public VSLPagerComponent<VSLAlbumSetPagerData> {
 public:
  using VSLPagerComponent::Init;
  void Init(VSLAlbumSetPagerData data) override;
  void InitPages() override;
  void Dispose() override;
  static void Describe(Description<VSLAlbumIconSetsPager>& d);

 private:
  Ref<IVSLAlbumCollectionService> _albumService;
  Ref<IVSLPoolService> _poolService;
  std::vector<Ref<VSLAlbumSetIconComponent>> _poolableIcons;
};

// All sets, page by page. The row of icons below follows the pages, and the other way round.
class VSLAlbumSetsPager : public VSLPagerComponent<VSLAlbumSetPagerData> {
 public:
  using VSLPagerComponent::Init;
  void Init(VSLAlbumSetPagerData data) override;
  void InitPages() override;
  void OnSwipe(Vector2 direction) override;
  void OnBackButtonClicked();
  void Dispose() override;
  static void Describe(Description<VSLAlbumSetsPager>& d);

 protected:
  void OnPagerStartMove(bool isSilent) override;

 private:
  Ref<IVSLAlbumCollectionService> _albumService;
  Ref<IVSLPoolService> _poolService;
  Ref<VSLAlbumIconSetsPager> bottomBarNavigation;
  Ref<VSLSwipeDetectorComponent> swipeDetector;
  std::vector<Ref<VSLAlbumSetCardsPage>> _pagesComponents;
  bool _isInitialized = false;
};

}  // namespace Vostrel
