/*
 * Declares the album screen, which joins the base popup's life cycle to the album service and the
 * views of its pages. The public methods are entry points for the popup system and the buttons,
 * while the private ones show the pages or keep the main page up to date. CurrentPageID decides
 * which page may open next.
 */
#pragma once

#include "Core/Scrolling/VSLBaseInfoPager.h"
#include "Core/Views/VSLTimerComponent.h"
#include "Features/Album/VSLAlbumCompleteSequence.h"
#include "Features/Album/VSLAlbumDuplicateStoreView.h"
#include "Features/Album/VSLAlbumFtueSequencerComponent.h"
#include "Features/Album/VSLAlbumSetsPager.h"
#include "Features/Album/VSLCardPageView.h"

namespace Vostrel {

// The album's screen. Its pages lie over one another: the sets, a card, the store of duplicates, the information.
class VSLAlbumPopup : public VSLBasePopup {
 public:
  using VSLBasePopup::Init;
  void Init(std::shared_ptr<VSLBasePopupData> data) override;
  void OpenToDirectPage(const std::string& pageId) override;
  // Gives true when it has dealt with the page, even if the page stays open.
  bool ClosePage(const std::string& pageId) override;

  // ---- Presses
  void OnDuplicateStoreIconClicked();
  void OnInfoIconClicked();
  void OnInfoCloseButtonClicked();
  void OnResetButtonClicked();
  static void Describe(Description<VSLAlbumPopup>& d);

 protected:
  void OnPopupOpened() override;
  void OnPopupClosed() override;

 private:
  // Not a plain question: when it gives true it also blocks the UI for a moment. Call it after the
  // other checks.
  bool TakesPress();
  bool IsOn(std::string_view page) const { return CurrentPageID == std::string(page); }
  bool IsOnMainOrSets() const { return IsOn(VSLBasePopupPages::MAIN_PAGE) || IsOn(VSLAlbumPopupPages::SETS_PAGE); }
  void ShowSets();
  void ShowRewards();
  void OnCardsChanged(float);
  void UpdateStore(std::int32_t points);
  void ShowSetPage(std::int32_t index);
  void ShowCardPage(std::shared_ptr<VSLInAlbumCardComponentData> card, Node& place);
  void ShowDuplicateStore();
  void ShowInfo();
  void StartCompleteSequence();
  void CheckTutorial();
  Task<> ResetAlbum();

  Ref<IVSLAlbumCollectionService> _albumService;
  Ref<IVSLPoolService> _poolService;
  Ref<VSLBaseItemsContainerView> rewardView;
  Ref<VSLTimerComponent> endAlbumTimer;
  Ref<VSLFillTweenBase> albumProgress;
  Ref<VSLAlbumSetsPager> albumSetsPager;
  Ref<VSLAlbumDuplicateStoreView> duplicateStoreView;
  Ref<Node> albumSetsIconsContainer, rewardsSection, resetSection, loadingSection, duplicateStoreBadge;
  Ref<Text> duplicatePointsText;
  Ref<VSLAlbumCompleteSequence> albumCompleteSequence;
  Ref<VSLBaseInfoPager> infoPager;
  Ref<VSLCardPageView> cardPageView;
  Ref<VSLAlbumFtueSequencerComponent> ftueSequencerComponent;

  // In the order of the sets, so an index here is also the index of the set's page.
  std::vector<Ref<VSLAlbumSetIconComponent>> _albumSetsIcons;
  // Kept so that ResetAlbum can read the current points again.
  VSLReactiveObject<std::int32_t> _points;
  // Both start in Init and end in OnPopupClosed.
  Subscription _followingPoints, _followingCards;
  // True from the start to the end of a page change. Cards can't be opened meanwhile.
  bool _isPagerMoving = false;
};

}  // namespace Vostrel
