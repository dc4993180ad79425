/*
 * Runs the store page where duplicate points are exchanged, and the offers on it. The page shares
 * its item data with the offer views; when points change or a purchase completes, it hands the
 * items out again and each offer redraws itself from its current state. An offer sends its
 * exchange through the album service and redraws when the answer is there. The page's listeners
 * are set up in Init and taken down in OnDisabled.
 */
#include "Features/Album/VSLAlbumDuplicateStoreView.h"

#include "Core/Base/Impressions.h"

namespace Vostrel {
namespace {

const Registered<VSLAlbumDuplicateStoreItemView, VSLAlbumDuplicateStoreView> registered;

}  // namespace

// ---- An offer

void VSLAlbumDuplicateStoreItemView::Init(std::shared_ptr<VSLAlbumDuplicateStoreItemData> item) {
  VSLBaseMonoOf::Init(std::move(item));
  SetView();
}

void VSLAlbumDuplicateStoreItemView::SetView() {
  using enum VSLPurchasableItemState;
  // Reads the shared item afresh, so calling this again is enough to show a new state. The item
  // must not be null.
  const auto& item = *InjectedData;
  const bool isCooling = item.State == Cooldown;
  timerHolder->SetActive(isCooling);
  priceHolder->SetActive(!isCooling);
  // Of the two states that show a price, only Purchasable lights the offer up; with
  // InsufficientFunds the price stands alone.
  affordable->SetActive(item.State == Purchasable);
  waiting->SetActive(false);
  if (isCooling) {
    timerComponent->Init(VSLTimerComponentData{item.CooldownTimeToEndUtc, {this, &VSLAlbumDuplicateStoreItemView::OnCooldownEnded}});
  }
  // Spare views are hidden: with three views and two rewards, the third goes dark.
  for (std::size_t i = 0; i < rewardsView.size(); ++i) rewardsView[i]->GetNode().SetActive(i < item.RewardsData.size());
  InitComponentsWithData(rewardsView, item.RewardsData);
  priceText->text = Format("{0:N0}", item.Price);
}

void VSLAlbumDuplicateStoreItemView::OnItemClicked() {
  if (InjectedData->State == VSLPurchasableItemState::Purchasable) {
    // The waiting node doubles as the lock: while it shows, further clicks don't send a second
    // exchange. During a cooldown a click does nothing at all.
    if (!waiting->IsActive()) Exchange();
  } else if (InjectedData->State == VSLPurchasableItemState::InsufficientFunds) {
    tooltip->Init(VSLGeneralPanelInfoData{});
    tooltip->ToggleState();
  }
}

Task<> VSLAlbumDuplicateStoreItemView::Exchange() {
  co_await EndWith(this);
  affordable->SetActive(false);
  waiting->SetActive(true);
  co_await _albumService->RequestDuplicateStoreExchange(InjectedData);
  // Runs whether or not the exchange worked, since the task returns no result; SetView also takes
  // the waiting sign away.
  SetView();
}

void VSLAlbumDuplicateStoreItemView::OnCooldownEnded() {
  // The refresh comes first so that SetView can read the state it leaves behind.
  _albumService->RequestRefreshDuplicateStore();
  SetView();
}

void VSLAlbumDuplicateStoreItemView::Describe(Description<VSLAlbumDuplicateStoreItemView>& d) {
  using T = VSLAlbumDuplicateStoreItemView;
  d.Base<VSLBaseMonoOf>().Injected<&T::_albumService>().Methods<&T::OnItemClicked>();
  d.Fields<&T::tooltip, &T::rewardsView, &T::timerComponent, &T::priceText, &T::timerHolder, &T::priceHolder, &T::affordable,
           &T::waiting>();
}

// ---- The page

void VSLAlbumDuplicateStoreView::Init(VSLAlbumDuplicateViewData data) {
  VSLBaseMonoOf::Init(std::move(data));
  InjectedData.PageEnterAction.SafeInvoke(std::string(VSLAlbumPopupPages::DUPLICATE_STORE_PAGE));
  // The impression and the tutorial wait until the page has appeared.
  pageDisplayComponent->TryShow([this] {
    ReportImpression(*this);
    CheckTutorial();
  });
  EventsService->AddEventListener(this, &VSLAlbumDuplicateStoreView::OnDuplicateStorePurchaseComplete);
  _followingPoints = InjectedData.DuplicatePoints.Subscribe(this, &VSLAlbumDuplicateStoreView::OnPointsChanged);
  // When the album's time runs out, the page closes by the same path as its Hide button.
  timerComponent->Init(VSLTimerComponentData{_albumService->GetFeatureEndUtcTime(), {this, &VSLAlbumDuplicateStoreView::Hide}});
  // Shows the starting balance; later changes arrive through OnPointsChanged.
  duplicatePointsText->RollTo(InjectedData.DuplicatePoints.ReactiveValue());
  RefreshStoreState();
}

void VSLAlbumDuplicateStoreView::RefreshStoreState() {
  const auto& items = InjectedData.DuplicateStoreItems;
  for (std::size_t i = 0; i < itemViews.size(); ++i) itemViews[i]->GetNode().SetActive(i < items.size());
  InitComponentsWithData(itemViews, items);
}

void VSLAlbumDuplicateStoreView::OnPointsChanged(std::int32_t points) {
  duplicatePointsText->RollTo(points);
  // A new balance can change which offers are affordable, so the offers are redrawn along with the
  // number.
  RefreshStoreState();
}

void VSLAlbumDuplicateStoreView::CheckTutorial() {
  const auto* tutorial = _albumService->DuplicateStoreStepsConfig();
  // Null means that the tutorial is done or that the album has none.
  if (!tutorial) return;
  ftueSequencerComponent->GetNode().SetActive(true);
  ftueSequencerComponent->Init({tutorial->StepsData, 0, "duplicate_store_ftue"});
}

void VSLAlbumDuplicateStoreView::Hide() {
  // The exit action is called once the page has gone, not when hiding begins.
  pageDisplayComponent->TryHide(false,
                                [this] { InjectedData.PageExitAction.SafeInvoke(std::string(VSLAlbumPopupPages::DUPLICATE_STORE_PAGE)); });
}

void VSLAlbumDuplicateStoreView::OnDisabled() {
  // Init is the one place that subscribes again, so a page that was disabled needs a new Init to
  // follow points and purchases.
  _followingPoints.End();
  if (EventsService) EventsService->RemoveEventListener(this, &VSLAlbumDuplicateStoreView::OnDuplicateStorePurchaseComplete);
}

void VSLAlbumDuplicateStoreView::Describe(Description<VSLAlbumDuplicateStoreView>& d) {
  using T = VSLAlbumDuplicateStoreView;
  d.Base<VSLBaseMonoOf>().Injected<&T::_albumService>().Methods<&T::Hide>();
  d.Fields<&T::timerComponent, &T::duplicatePointsText, &T::pageDisplayComponent, &T::itemViews, &T::ftueSequencerComponent>();
}

}  // namespace Vostrel
