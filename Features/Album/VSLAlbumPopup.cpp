/*
 * Runs the album screen: it fills the main page from the album service, opens the other pages over
 * it and follows the points and cards while it is open. Init fills the page and subscribes;
 * OnPopupClosed gives the icons back and ends both subscriptions. Presses on the icons pass
 * through TakesPress, and the Show methods then check CurrentPageID to decide whether their page
 * may open. Pages report their own entry and exit, either through the actions set by
 * SetPopupPageActions or by calling OnPopupPageEnter and OnPopupPageExit here.
 */
#include "Features/Album/VSLAlbumPopup.h"

#include "App/Dialogs/ConfirmPopupDialog.h"
#include "App/Dialogs/DialogsManager.h"
#include "Core/Events/VSLAnalyticEvents.h"

namespace Vostrel {
namespace {

const Registered<VSLAlbumPopup> registered;

constexpr float kBetweenPresses = 0.3f;

}  // namespace

void VSLAlbumPopup::Describe(Description<VSLAlbumPopup>& d) {
  using T = VSLAlbumPopup;
  d.Base<VSLBasePopup>().Injected<&T::_albumService, &T::_poolService>();
  d.Fields<&T::rewardView, &T::endAlbumTimer, &T::albumProgress, &T::albumSetsPager, &T::duplicateStoreView, &T::albumSetsIconsContainer,
           &T::rewardsSection, &T::resetSection, &T::loadingSection, &T::duplicateStoreBadge, &T::duplicatePointsText,
           &T::albumCompleteSequence, &T::infoPager, &T::cardPageView, &T::ftueSequencerComponent>();
  d.Methods<&T::OnDuplicateStoreIconClicked, &T::OnInfoIconClicked, &T::OnInfoCloseButtonClicked, &T::OnResetButtonClicked>();
}

void VSLAlbumPopup::Init(std::shared_ptr<VSLBasePopupData> data) {
  VSLBasePopup::Init(std::move(data));
  ShowSets();
  albumProgress->Init(_albumService->GetAlbumProgressData());
  ShowRewards();
  endAlbumTimer->Init(VSLTimerComponentData{_albumService->GetFeatureEndUtcTime(), {this, &VSLAlbumPopup::CloseOnceOpen}});
  _points = _albumService->GetDuplicateStoreData().DuplicatePoints;
  _followingPoints = _points.Subscribe(this, &VSLAlbumPopup::UpdateStore);
  // Fills the badge and the text at once, without waiting for the first change of the points.
  UpdateStore(_points.ReactiveValue());
  // Follows the cards because a reset can show up as a change in their number, see OnCardsChanged.
  _followingCards = _albumService->GetAlbumProgressData().CurrentAmount.Subscribe(this, &VSLAlbumPopup::OnCardsChanged);
}

void VSLAlbumPopup::OnPopupOpened() {
  VSLBasePopup::OnPopupOpened();
  // A popup that opens straight to one of its pages skips the tutorial, which belongs to a plain
  // opening on the main page.
  if (InjectedData->ToDirectPageID.empty()) CheckTutorial();
}

void VSLAlbumPopup::OnPopupClosed() {
  // Does nothing if the sets were never opened or were already left.
  albumSetsPager->Dispose();
  // The exchange empties the list first, so a second close would not return the same icons twice.
  _poolService->ReturnPoolables(std::exchange(_albumSetsIcons, {}));
  _followingPoints.End();
  _followingCards.End();
  VSLBasePopup::OnPopupClosed();
}

// ---- Its main page

void VSLAlbumPopup::ShowSets() {
  const auto sets = _albumService->GetAllSetsData();
  _albumSetsIcons = _poolService->GetPoolables<VSLAlbumSetIconComponent>(_albumService->GetPrefabsData().SetIconPrefabData,
                                                                         static_cast<std::int32_t>(sets.size()));
  // Icon i stands for set i. The same index later goes to ShowSetPage as the pager's first page,
  // so both rely on GetAllSetsData keeping its order.
  for (std::int32_t i = 0; i < std::ssize(_albumSetsIcons); ++i) {
    auto set = _albumService->GetSetIconComponentData(sets[i].SetId);
    set.OnClickedAction.Add(this, [this, i] {
      if (TakesPress()) ShowSetPage(i);
    });
    Node& icon = _albumSetsIcons[i]->GetNode();
    icon.SetActive(true);
    _albumSetsIcons[i]->Init(std::move(set));
    icon.SetParent(albumSetsIconsContainer.Get(), Keep::LocalPlacement);
  }
}

// Shows the rewards while cards are missing and the reset section once the album is complete, and
// hides the loading section in both cases. The state is asked from the service on each call, so it
// can be called again after anything that may have changed it.
void VSLAlbumPopup::ShowRewards() {
  const bool isComplete = _albumService->IsAlbumComplete();
  rewardsSection->SetActive(!isComplete);
  resetSection->SetActive(isComplete);
  loadingSection->SetActive(false);
  rewardView->Init(_albumService->GetAlbumRewards());
}

// A "Start over" whose answer was lost may turn out later to have worked.
void VSLAlbumPopup::OnCardsChanged(float) {
  if (resetSection->IsActive() && !_albumService->IsAlbumComplete()) ShowRewards();
}

// Reads the offers' State as it stands and doesn't work it out again from the points, so the
// states must be up to date before this runs.
void VSLAlbumPopup::UpdateStore(std::int32_t points) {
  const auto items = _albumService->GetDuplicateStoreData().DuplicateStoreItems;
  duplicateStoreBadge->SetActive(
      std::ranges::any_of(items, [](const auto& item) { return item->State == VSLPurchasableItemState::Purchasable; }));
  duplicatePointsText->text = Format("{0:N0}", points);
}

void VSLAlbumPopup::CheckTutorial() {
  // Without a configuration there is no tutorial to show, and its component is left as it is.
  const auto* tutorial = _albumService->AlbumFtueStepsConfig();
  if (!tutorial) return;
  ftueSequencerComponent->GetNode().SetActive(true);
  ftueSequencerComponent->Init({tutorial->StepsData, 0, "album_ftue"});
}

// ---- Pages

void VSLAlbumPopup::OpenToDirectPage(const std::string& pageId) {
  if (pageId == VSLAlbumPopupPages::ALBUM_COMPLETE) StartCompleteSequence();
  if (pageId == VSLAlbumPopupPages::INFO_PAGE) ShowInfo();
  if (pageId == VSLAlbumPopupPages::SETS_PAGE) ShowSetPage(0);
  if (pageId == VSLAlbumPopupPages::DUPLICATE_STORE_PAGE) ShowDuplicateStore();
  VSLBasePopup::OpenToDirectPage(pageId);
}

// True means that the page was dealt with here, false leaves it to the caller. The comma runs the
// closing call first and then gives true, whatever that call does.
bool VSLAlbumPopup::ClosePage(const std::string& pageId) {
  if (pageId == VSLAlbumPopupPages::ALBUM_COMPLETE) return true;  // stays until its prize is collected
  if (pageId == VSLAlbumPopupPages::INFO_PAGE) return OnInfoCloseButtonClicked(), true;
  if (pageId == VSLAlbumPopupPages::SETS_PAGE) return albumSetsPager->OnBackButtonClicked(), true;
  if (pageId == VSLAlbumPopupPages::DUPLICATE_STORE_PAGE) return duplicateStoreView->Hide(), true;
  if (pageId == VSLAlbumPopupPages::CARD_PAGE) return cardPageView->OnCloseButtonClicked(), true;
  return false;
}

void VSLAlbumPopup::ShowSetPage(std::int32_t index) {
  // Opens from the main page alone, so a repeated call while the sets are shown doesn't start the
  // pager again.
  if (!IsOn(VSLBasePopupPages::MAIN_PAGE)) return;
  VSLAlbumSetPagerData sets;
  SetPopupPageActions(sets);
  sets.InitialPageIndex = index;
  sets.CardSetsData = _albumService->GetAllSetsData();
  // The pager compares this with SETS_PAGE before it takes a swipe.
  sets.CurrentPage = CurrentPageID;
  sets.OnCardClicked.Add(this, &VSLAlbumPopup::ShowCardPage);
  // Between these two calls the pages are sliding, and ShowCardPage refuses presses on cards.
  sets.OnPageChangedStart.Add(this, [this](std::int32_t) { _isPagerMoving = true; });
  sets.OnPageChangedEnd.Add(this, [this](std::int32_t) { _isPagerMoving = false; });
  albumSetsPager->GetNode().SetActive(true);
  albumSetsPager->Init(std::move(sets));
}

void VSLAlbumPopup::ShowCardPage(std::shared_ptr<VSLInAlbumCardComponentData> card, Node& place) {
  // TakesPress comes last because it also starts the pause between presses. A press refused for
  // the page or for a moving pager therefore doesn't block the next one.
  if (!IsOn(VSLAlbumPopupPages::SETS_PAGE) || _isPagerMoving || !TakesPress()) return;
  VSLCardPageComponentData page;
  SetPopupPageActions(page);
  page.baseCardComponentData = std::move(card);
  page.CardRectTransform = &place;
  cardPageView->Init(std::move(page));
}

void VSLAlbumPopup::ShowDuplicateStore() {
  // Once the event's time is over the store no longer opens, though the information still can.
  if (!IsOnMainOrSets() || _albumService->IsEventTimeEnded()) return;
  auto store = _albumService->GetDuplicateStoreData();
  SetPopupPageActions(store);
  duplicateStoreView->GetNode().SetActive(true);
  duplicateStoreView->Init(std::move(store));
}

void VSLAlbumPopup::ShowInfo() {
  if (!IsOnMainOrSets()) return;
  VSLBaseInfoPagerData info;
  info.PagesData = _albumService->GetInfoPagesData();
  // The pager's parent is what is shown and hidden, here and in OnInfoCloseButtonClicked.
  infoPager->GetNode().Parent()->SetActive(true);
  infoPager->Init(std::move(info));
  OnPopupPageEnter(std::string(VSLAlbumPopupPages::INFO_PAGE));
}

void VSLAlbumPopup::StartCompleteSequence() {
  // Brings the section under the sequence up to date first, so the right one is there when the
  // sequence ends.
  ShowRewards();
  OnPopupPageEnter(std::string(VSLAlbumPopupPages::ALBUM_COMPLETE));
  albumCompleteSequence->Init([this] { OnPopupPageExit(std::string(VSLAlbumPopupPages::ALBUM_COMPLETE)); });
}

// ---- Presses

// Ignores presses for a moment after each one, so that a quick player can't open two pages at once.
bool VSLAlbumPopup::TakesPress() {
  if (IsUIBlocked() || IsClosing) return false;
  // For example, a press 0.1 s after an accepted one finds the UI blocked and is refused.
  StartRoutine(BlockUiForSeconds(kBetweenPresses));
  return true;
}

void VSLAlbumPopup::OnDuplicateStoreIconClicked() {
  if (!TakesPress()) return;
  // The impression needs a third analytics argument. With fewer it is left out, and the store
  // opens all the same.
  if (analyticsArgs.size() > 2) VSLBasePopup::InvokeImpressionEvent(analyticsArgs[2], "click", false);
  ShowDuplicateStore();
}

void VSLAlbumPopup::OnInfoIconClicked() {
  if (TakesPress()) ShowInfo();
}

void VSLAlbumPopup::OnInfoCloseButtonClicked() {
  // ClosePage comes here too, without TakesPress. This check keeps the exit from being reported
  // when the page isn't the current one.
  if (!IsOn(VSLAlbumPopupPages::INFO_PAGE)) return;
  infoPager->Dispose();
  infoPager->GetNode().Parent()->SetActive(false);
  OnPopupPageExit(std::string(VSLAlbumPopupPages::INFO_PAGE));
}

void VSLAlbumPopup::OnResetButtonClicked() {
  if (!TakesPress()) return;
  const auto close = [] { DialogsManager::Instance()->CloseDialogByType(VSLDialogsEnum::confirm); };
  DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::confirm,
                                         ConfirmDialogInfo{.ConfirmAction = Callback<>([self = Ref(this), close] {
                                                             close();
                                                             if (self) self->ResetAlbum();
                                                           }),
                                                           .BackAction = Callback<>(close),
                                                           .TitleMessage = "Start over?",
                                                           .Message = "All cards leave the album, and you can win its prizes again.",
                                                           .ConfirmButtonText = "Start over"});
}

Task<> VSLAlbumPopup::ResetAlbum() {
  co_await EndWith(this);
  resetSection->SetActive(false);
  loadingSection->SetActive(true);
  albumCompleteSequence->OnResetButtonClicked();
  // The answer isn't looked at. ShowRewards asks the service again, so after a failed request the
  // album still counts as complete and the reset section comes back in place of the loading one.
  co_await _albumService->RequestReset();
  ShowRewards();
  // The badge depends on the offers as well as on the points, so it is refreshed even if the
  // points stay the same.
  UpdateStore(_points.ReactiveValue());
}

}  // namespace Vostrel
