/*
 * Shows the sets as pages to swipe through, with a bar of icons that moves along.
 * VSLAlbumSetsPager takes its pages from the pool and starts the bar, VSLAlbumIconSetsPager; a
 * move in one is passed on to the other. A page, VSLAlbumSetCardsPage, holds pooled cards just
 * from PrepPage to UnPrepPage, so sets that aren't prepared cost no cards. Init has to come before
 * any move, and Dispose gives pages and icons back to the pool.
 */
#include "Features/Album/VSLAlbumSetsPager.h"

#include "Core/Events/VSLAnalyticEvents.h"

namespace Vostrel {
namespace {

const Registered<VSLAlbumSetCardsPage, VSLAlbumIconSetsPager, VSLAlbumSetsPager> registered;

std::int32_t CountOf(const std::vector<VSLCardSetData>& sets) { return static_cast<std::int32_t>(sets.size()); }

}  // namespace

// ---- A page

void VSLAlbumSetCardsPage::Init(VSLAlbumSetCardsPageComponentData data) {
  VSLBaseMonoOf::Init(std::move(data));
  const auto& set = InjectedData.CardSetData;
  rewardView->Init(set.SetCompleteReward);
  auto icon = _albumService->GetSetIconComponentData(set.SetId);
  // Taken before the icon's data is moved into setIcon below.
  _collected = icon.ProgressData.CurrentAmount;
  _followingCards = _collected.Subscribe(this, &VSLAlbumSetCardsPage::OnCardsChanged);
  setIcon->Init(std::move(icon));
}

void VSLAlbumSetCardsPage::OnCardsChanged(float) {
  // A page that isn't prepared has nothing to refresh, as PrepPage asks for the cards anew.
  if (!IsPrepped) return;
  UnPrepPage();
  PrepPage();
}

void VSLAlbumSetCardsPage::PrepPage() {
  if (IsPrepped) return;
  auto cards = _albumService->GetCardsComponentDataPerSetID(InjectedData.CardSetData.SetId);
  // Limits the cards to the places on the page, which also keeps cardHolders[i] in range below.
  // With 12 cards and 9 holders the first 9 are shown.
  cards.resize(std::min(cards.size(), cardHolders.size()));
  _poolableCards = _poolService->GetPoolables<VSLInAlbumCardComponent>(_albumService->GetPrefabsData().CardPrefabDataForSetPage,
                                                                       static_cast<std::int32_t>(cards.size()));
  for (std::size_t i = 0; i < _poolableCards.size(); ++i) {
    Node& card = _poolableCards[i]->GetNode();
    card.SetParent(cardHolders[i].Get(), Keep::LocalPlacement);
    card.SetAnchoredPosition({});
    card.SetActive(true);
    cardHolders[i]->SetActive(true);
    // Set before the cards take their data in InitComponentsWithData, so that a press on a card
    // reaches the popup.
    cards[i]->OnCardClicked = InjectedData.OnCardClicked;
  }
  InitComponentsWithData(_poolableCards, cards);
  IsPrepped = true;
}

void VSLAlbumSetCardsPage::UnPrepPage() {
  // Clears the flag and stops if it was already clear, so the cards go back to the pool once,
  // however often this is called.
  if (!std::exchange(IsPrepped, false)) return;
  _poolService->ReturnPoolables(std::exchange(_poolableCards, {}));
}

// Comes when the page has settled. The service then hears that the set was watched, and IsFocused
// notes that the cards were really seen.
void VSLAlbumSetCardsPage::OnPageFocusEnd() {
  const auto& set = InjectedData.CardSetData.SetId;
  _albumService->OnSetWatched(set);
  IsFocused = true;
  // The impression needs two analytics arguments. This check stays last because nothing after it
  // runs without them.
  if (analyticsArgs.size() < 2) return;
  InvokeImpressionEvent(VSLOnBaseImpressionEvent(true, analyticsArgs[0], analyticsArgs[1], "open", {}, {}, Boxed(set)));
}

void VSLAlbumSetCardsPage::OnPageUnFocusEnd() {
  // Cards are marked as watched when the player leaves the page, and not if it never got the
  // focus.
  if (!std::exchange(IsFocused, false)) return;
  for (const auto& card : _poolableCards) card->SetWatched();
}

void VSLAlbumSetCardsPage::OnReturnedToPool() {
  _followingCards.End();
  UnPrepPage();
  // The icon is part of the page and wasn't taken from the pool by itself, so the page has to pass
  // the call on to end its subscriptions.
  setIcon->OnReturnedToPool();
  IsFocused = false;
  OnReset();
}

void VSLAlbumSetCardsPage::Describe(Description<VSLAlbumSetCardsPage>& d) {
  using T = VSLAlbumSetCardsPage;
  d.Base<VSLBaseMonoOf>().Implements<IVSLPoolable, IVSLPagePrepable, IVSLPageFocusable, IVSLBasePageComponent>();
  d.Injected<&T::_albumService, &T::_poolService>().Fields<&T::rewardView, &T::setIcon, &T::cardHolders>();
}

// ---- The icons

void VSLAlbumIconSetsPager::Init(VSLAlbumSetPagerData data) {
  VSLPagerComponent::Init(std::move(data));
  InitPages();
  ImmediateSetPagerToIndex(InjectedData.InitialPageIndex, true);
  OrderPages();
}

void VSLAlbumIconSetsPager::InitPages() {
  const auto& sets = InjectedData.CardSetsData;
  _poolableIcons =
      _poolService->GetPoolables<VSLAlbumSetIconComponent>(_albumService->GetPrefabsData().SetIconNavigationPrefabData, CountOf(sets));
  for (std::int32_t i = 0; i < std::ssize(_poolableIcons); ++i) {
    auto icon = _albumService->GetSetIconComponentData(sets[i].SetId);
    // A press moves the bar, and the bar's OnPageChangedStart then moves the pages.
    icon.OnClickedAction.Add(this, [this, i] { MovePagerToIndex(i); });
    AddPage(&*_poolableIcons[i], false);
    _poolableIcons[i]->Init(std::move(icon));
  }
  VSLPagerComponent::InitPages();
}

void VSLAlbumIconSetsPager::Dispose() {
  _poolService->ReturnPoolables(std::exchange(_poolableIcons, {}));
  VSLPagerComponent::Dispose();
}

void VSLAlbumIconSetsPager::Describe(Description<VSLAlbumIconSetsPager>& d) {
  d.Base<VSLPagerComponent>().Injected<&VSLAlbumIconSetsPager::_albumService, &VSLAlbumIconSetsPager::_poolService>();
}

// ---- The pages

void VSLAlbumSetsPager::Init(VSLAlbumSetPagerData data) {
  VSLPagerComponent::Init(std::move(data));
  // Tells the popup that the sets are open before the pages are built.
  InjectedData.PageEnterAction.SafeInvoke(std::string(VSLAlbumPopupPages::SETS_PAGE));
  InitPages();
  ImmediateSetPagerToIndex(InjectedData.InitialPageIndex, false);
  // The bar and the swipes are set up once. A second Init without a Dispose between renews the
  // pages and stops here.
  if (std::exchange(_isInitialized, true)) return;
  VSLAlbumSetPagerData icons;
  icons.InitialPageIndex = InjectedData.InitialPageIndex;
  icons.CardSetsData = InjectedData.CardSetsData;
  // One half of the link between the two pagers. The other is in OnPagerStartMove.
  icons.OnPageChangedStart.Add(this, [this](std::int32_t index) { MovePagerToIndex(index); });
  bottomBarNavigation->Init(std::move(icons));
  swipeDetector->OnSwipeDetected.AddOnce(this, &VSLAlbumSetsPager::OnSwipe);
}

void VSLAlbumSetsPager::InitPages() {
  const auto& sets = InjectedData.CardSetsData;
  // Pages that are still held from an earlier Init are filled again instead of taking more from
  // the pool.
  if (_pagesComponents.empty()) {
    const auto& page = _albumService->GetPrefabsData().AlbumSetPageAssetData;
    _pagesComponents = _poolService->GetPoolables<VSLAlbumSetCardsPage>(page, CountOf(sets));
  }
  for (std::size_t i = 0; i < _pagesComponents.size(); ++i) {
    AddPage(&*_pagesComponents[i], false);
    _pagesComponents[i]->Rect().SetSize(GetNode().Size());  // a page is as large as the screen
    _pagesComponents[i]->Init({sets[i], InjectedData.OnCardClicked});
  }
  VSLPagerComponent::InitPages();
  OrderPages();
}

void VSLAlbumSetsPager::OnSwipe(Vector2 direction) {
  // A swipe of (30, 10) is across and turns the page, (10, 30) isn't, and neither is an even (20,
  // 20).
  const bool isAcross = std::abs(direction.x) > std::abs(direction.y);
  // While a card or the store lies over the sets, a swipe must not turn the pages below it.
  if (isAcross && InjectedData.CurrentPage == std::string(VSLAlbumPopupPages::SETS_PAGE)) VSLPagerComponent::OnSwipe(direction);
}

void VSLAlbumSetsPager::OnPagerStartMove(bool isSilent) {
  VSLPagerComponent::OnPagerStartMove(isSilent);
  // Until Init has got as far as the bar, the bar has no data to move with.
  if (_isInitialized) bottomBarNavigation->MovePagerToIndex(_currentPageIndex);
}

void VSLAlbumSetsPager::OnBackButtonClicked() {
  // The popup hears of the exit before the pages are given back.
  InjectedData.PageExitAction.SafeInvoke(std::string(VSLAlbumPopupPages::SETS_PAGE));
  Dispose();
}

void VSLAlbumSetsPager::Dispose() {
  // The popup calls this whenever it closes, also after the back button or if the sets were never
  // opened. The flag makes those calls do nothing.
  if (!std::exchange(_isInitialized, false)) return;
  _poolService->ReturnPoolables(std::exchange(_pagesComponents, {}));
  swipeDetector->OnSwipeDetected.Remove(this, &VSLAlbumSetsPager::OnSwipe);
  bottomBarNavigation->Dispose();
  VSLPagerComponent::Dispose();
  GetNode().SetActive(false);
}

void VSLAlbumSetsPager::Describe(Description<VSLAlbumSetsPager>& d) {
  using T = VSLAlbumSetsPager;
  d.Base<VSLPagerComponent>().Injected<&T::_albumService, &T::_poolService>();
  d.Fields<&T::bottomBarNavigation, &T::swipeDetector>().Methods<&T::OnBackButtonClicked>();
}

}  // namespace Vostrel
