#pragma once

#include "Core/Items/VSLBaseItemsContainerView.h"
#include "Core/Views/VSLPageDisplayComponent.h"
#include "Features/Album/IVSLAlbumCollectionService.h"
#include "Features/Album/VSLAlbumSetIconComponent.h"

namespace Vostrel {

// Celebrates a complete set. Its reward flies to the counters when the popup closes.
class VSLAlbumSetCompletePopup : public VSLBasePopupOf<VSLAlbumSetCompletePopupData> {
 public:
  using VSLBasePopupOf::Init;
  void Init(std::shared_ptr<VSLBasePopupData> data) override;
  static void Describe(Description<VSLAlbumSetCompletePopup>& d);

 protected:
  void OnPopupClosed() override;

 private:
  Ref<IVSLAlbumCollectionService> _albumService;
  Ref<VSLAlbumSetIconComponent> setIcon;
  Ref<VSLBaseItemsContainerView> rewardsContainerView;
};

// The whole album is complete: its reward, and then the offer to begin anew.
class VSLAlbumCompleteSequence : public VSLBaseMono {
 public:
  using VSLBaseMono::Init;
  void Init(Callback<> completed);
  void OnCollectButtonClicked();
  void OnViewButtonClicked();
  void OnResetTutorialButtonClicked();
  void OnResetButtonClicked() { albumStartOverPage->TryHide(false); }
  static void Describe(Description<VSLAlbumCompleteSequence>& d);

 private:
  Routine Collect();

  Ref<IVSLAlbumCollectionService> _albumService;
  Ref<VSLPageDisplayComponent> albumCompletePage, albumStartOverPage, albumResetTutorialPage;
  Ref<VSLBaseItemsContainerView> albumCompleteRewardsView;
  Ref<Node> resetAlbumButtonGlow;
  float delayBeforeCollectAnimation = 0.5f, delayAfterCollectAnimation = 1;
  Callback<> _completed;
  bool _isPlaying = false;
};

}  // namespace Vostrel
