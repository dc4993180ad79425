/*
 * Shows an item as amount, picture and animation, and skips all three when neither the item nor
 * its amount has changed. Init writes the amount at once, while the picture arrives through a task
 * that may finish after a later Init. _isInitialized separates the first item from updates and
 * decides about delays and the trigger.
 */
#include "Core/Items/VSLBaseItemView.h"

#include "Core/Items/IVSLItemsService.h"
#include "Core/Items/VSLRewardToolTip.h"

namespace Vostrel {
namespace {

const Registered<VSLBaseItemView, VSLMilestoneView> registered;

}  // namespace

void VSLBaseItemView::Describe(Description<VSLBaseItemView>& d) {
  using T = VSLBaseItemView;
  d.Base<VSLBaseMonoOf<VSLItemBaseData>>().Implements<IVSLPoolable>().Injected<&T::_itemsService>();
  d.Fields<&T::icon, &T::amountText>().Optional<&T::animator, &T::tooltip>();
  d.Fields<&T::isTexDelayedUpdate, &T::isTexDelayedInit, &T::replaceMultiItemAmount, &T::_itemsFormat, &T::convertItemDelayDuration,
           &T::isImageLoadDelayed>();
  d.Methods<&T::OnRewardPressed>();
}

void VSLBaseItemView::Init(VSLItemBaseData item) {
  VSLBaseMonoOf::Init(item);
  // Equals ignores amounts: going from 100 to 250 chips is an update of the same item, so its
  // picture stays visible while the icon is requested again.
  const bool isOther = !_currentRewardData || !_currentRewardData->Equals(item);
  if (!isOther && _currentRewardData->ItemAmount == item.ItemAmount) return;
  _currentRewardData = item;
  ShowAmount(item);
  ShowIcon(item, _isInitialized && isImageLoadDelayed ? convertItemDelayDuration : 0, isOther);
  Animate();
  // Set last, because the amount, the icon delay and the trigger above still need to know whether
  // this is the first item.
  _isInitialized = true;
}

void VSLBaseItemView::ShowAmount(const VSLItemBaseData& item) {
  const bool isDelayed = _isInitialized ? isTexDelayedUpdate : isTexDelayedInit;
  if (item.ItemType == VSLItemType::MultiItem) {
    auto amount = item.ItemAmount;
    // A multi item with amount 1 that holds 5000 chips shows 5000 if replacement is on; without
    // chips inside it keeps its own amount.
    if (const auto* contents = item.GetExtraData<VSLMultiItemExtraData>(); contents && replaceMultiItemAmount) {
      const auto chips = std::ranges::find(contents->Items, VSLItemType::Chips, &VSLItemBaseData::ItemType);
      if (chips != contents->Items.end()) amount = chips->ItemAmount;
    }
    if (amount < 2) return amountText->SetText("", isDelayed, std::string("{0}"));
    return amountText->SetText(amount, isDelayed);
  }
  if (const auto* format = _itemsFormat.TryGetValue(item.ItemType)) {
    return amountText->SetText(item.ItemAmount, isDelayed, *format);
  }
  amountText->SetText(item.ItemAmount, isDelayed);
}

// Init doesn't wait for this task, so the item is passed by value.
Task<> VSLBaseItemView::ShowIcon(VSLItemBaseData item, float delaySeconds, bool isOther) {
  co_await EndWith(this);
  // Each call takes a new number, and an older one gives up after its waits. If request 1 loads
  // longer than request 2, its late picture is dropped.
  const int request = ++_iconRequest;
  if (delaySeconds > 0) co_await Seconds(delaySeconds);
  if (!_itemsService || request != _iconRequest) co_return;
  const auto asking = _itemsService->RequestIcon(item);
  if (isOther && !asking.IsDone()) icon->SetEnabled(false);  // the picture of something else would be wrong
  const Ref<Sprite> found = co_await asking;
  if (request != _iconRequest) co_return;
  icon->sprite = found;
  icon->SetEnabled(static_cast<bool>(found));
}

void VSLBaseItemView::Animate() {
  if (animator) animator->SetTrigger(_isInitialized ? "Update" : "Show");
}

// Call this after Init: without an item nothing is multiplied, and Init itself writes the plain
// amount. With 100 chips and a multiplier of 3 the text becomes 300.
void VSLBaseItemView::SetMultiplier(VSLReactiveObject<std::int32_t> multiplier) {
  _generalMultiplier = multiplier;
  _followingMultiplier = _generalMultiplier.Subscribe(this, &VSLBaseItemView::ApplyMultiplier);
  ApplyMultiplier(_generalMultiplier.ReactiveValue());
}

void VSLBaseItemView::ApplyMultiplier(std::int32_t multiplier) {
  if (!_currentRewardData) return;
  amountText->SetText(_currentRewardData->ItemAmount * multiplier);
  Animate();
}

void VSLBaseItemView::OnRewardPressed() {
  if (!tooltip) return;
  tooltip->Init(InjectedData);
  tooltip->ToggleState();
}

void VSLBaseItemView::OnReturnedToPool() {
  GetNode().SetActive(false);
  // Otherwise a multiplier from the last use could still change the text of a pooled view.
  _followingMultiplier.End();
}

void VSLBaseItemView::OnDisabled() {
  _followingMultiplier.End();
  // The next new item counts as the first again: it plays Show, and its picture isn't delayed.
  _isInitialized = false;
}

void VSLMilestoneView::Describe(Description<VSLMilestoneView>& d) {
  d.Base<VSLBaseItemView>().Optional<&VSLMilestoneView::completeBackground, &VSLMilestoneView::completeCheckMark>();
}

void VSLMilestoneView::SetComplete() {
  if (completeBackground) completeBackground->SetActive(true);
  if (completeCheckMark) completeCheckMark->SetActive(true);
}

}  // namespace Vostrel
