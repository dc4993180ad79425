/*
 * Runs the vault's popup on its own copy of the service's data. Init fills it, and a progress
 * event replaces the copy, redraws and counts up from the old amount. The button only asks the
 * service to buy, and the answer comes back as an event that either starts the break or shows the
 * button again. From the start of the break the copy is frozen, so that the emptied vault, which
 * the service fetches meanwhile, doesn't replace what was bought.
 */
#include "Features/Vault/VSLVaultView.h"

#include "App/Analytics/AnalyticsManager.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/Sound/Sound.h"

namespace Vostrel {
namespace {

const Registered<VSLVaultView, VSLVaultMilestoneComponent> registered;

using Items = std::vector<VSLItemBaseData>;

void Sort(Items& rewards) {
  using enum VSLItemType;
  constexpr VSLItemType priorityOrder[]{Chips, Reboosts, Spins, ElevatorTokens, PachinkoBalls, AlbumPack};
  const auto rank = [&](const VSLItemBaseData& item) {
    const auto* extra = item.GetExtraData<VSLItemIdExtraData>();
    const auto id = extra ? ParseNumber<std::int32_t>(extra->ItemID) : std::nullopt;
    // A type that isn't listed gets the end of the list from find, and so comes last. Within a
    // type lower ids go first, and items without a readable id go behind them. Equal ones keep
    // their order.
    return std::pair(std::ranges::find(priorityOrder, item.ItemType), id.value_or(std::numeric_limits<std::int32_t>::max()));
  };
  std::ranges::stable_sort(rewards, {}, rank);
}

}  // namespace

// ---- A gift

FIELDS_OF(Component, VSLVaultMilestoneComponent, &T::lockedHolder, &T::reachedHolder, &T::toolTip, &T::toolTipButton)

// `isOpen` counts the first time only: a vault that grows leaves the tooltip as the player has it.
void VSLVaultMilestoneComponent::SetMilestoneData(bool isLocked, const Items& rewards, bool isOpen) {
  // Has to be read before the tooltip's Init, or no call would count as the first.
  const bool isFirst = !toolTip->IsInitialized;
  // A reached gift has no tooltip to open any more, as its button is switched off below.
  if (!isLocked) toolTip->Hide(true);
  toolTip->Init(VSLItemsDataAggregated(rewards).Rewards);
  lockedHolder->SetActive(isLocked);
  reachedHolder->SetActive(!isLocked);
  toolTipButton->interactable = isLocked;
  if (isOpen && isFirst) toolTip->ToggleState();
}

// ---- The popup

void VSLVaultView::Describe(Description<VSLVaultView>& d) {
  using T = VSLVaultView;
  d.Base<VSLBasePopup>().Injected<&T::_vaultService, &T::_purchaseService>();
  d.Fields<&T::_vaultSubtitleLabel, &T::_vaultAmountLabel, &T::_vaultCTAButtonLabel, &T::_progressBarLabel, &T::_vaultCTAButton,
           &T::_dialogAnimator, &T::_timer, &T::_progressBarFillImage, &T::_breakAnimationItem, &T::_breakButtonItem, &T::_benefitsGameObj,
           &T::_noBenefitsText, &T::_benefitsItemsContainer, &T::_rewardsItemsContainer, &T::_milestoneComponents, &T::breakItems>();
  d.Methods<&T::OnCTAButtonClicked, &T::OnHit, &T::OnBroken>();
}

void VSLVaultView::Init(std::shared_ptr<VSLBasePopupData> injectedData) {
  // Only the lower base starts here. VSLBasePopup::Init follows once texts, gifts and timer are
  // set, and isn't called when there is nothing to show.
  VSLBaseMonoOf::Init(injectedData);
  const auto* vault = _vaultService->GetData();
  _settings = _vaultService->GetSettings();
  // The vault can have ended, or its content can be missing, by the time the popup opens.
  if (!vault || !_settings) return OnPopupClosed();
  _vaultData = *vault;
  closeTransitionSeconds = _settings->ExitAnimationLength;
  EventsService->AddEventListener(this, &VSLVaultView::OnProgress);
  EventsService->AddEventListener(this, &VSLVaultView::OnPurchaseEnded);
  ShowTexts();
  ShowMilestones();
  _timer->Init(VSLTimerComponentData{
      _vaultService->EndTimeUtc(), {}, VSLTimerColorData{_vaultData.meta.timer_danger_threshold_seconds, _settings->TimerDangerColor}});
  // A purchase can still be running from the last time the popup was open.
  _vaultCTAButton->GetNode().SetActive(!_vaultService->IsInPurchaseProcess());
  VSLBasePopup::Init(std::move(injectedData));
  // The bar starts at the amount seen last, while the number counts from 0.
  Fill(_vaultService->LastSeenAmount());
}

void VSLVaultView::ShowTexts() {
  // Offer takes the first offer without a test. GetVaultData lets no vault without offers through
  // at login, and later news changes only the cashier's id.
  const auto& [meta, offer] = std::tie(_vaultData.meta, _vaultData.Offer());
  const bool isFull = _vaultData.IsVaultFull();
  _vaultSubtitleLabel->text = isFull ? _settings->SubTitleFull : _settings->SubTitleNotFull;
  _vaultCTAButton->interactable = _vaultData.Amount > 0;  // an empty vault can't be bought
  _vaultCTAButtonLabel->text = Format(isFull ? meta.text_cta_button_full : meta.text_cta_button_notfull,
                                      _purchaseService->GetOfferPrice(offer.price.sku, offer.price.amount));
}

// With fewer gifts than slots the last ones are used.
void VSLVaultView::ShowMilestones() {
  const auto& milestones = _vaultData.milestones;
  // With 3 slots and 2 gifts, first is 1: slot 0 is hidden, and slots 1 and 2 show gifts 0 and 1.
  // With more gifts than slots the highest ones are left out.
  const auto slots = _milestoneComponents.size(), count = std::min(milestones.size(), slots), first = slots - count;
  Items earned;
  std::size_t reached = 0;
  for (std::size_t slot = 0; slot < slots; ++slot) {
    auto& view = *_milestoneComponents[slot];
    view.GetNode().SetActive(slot >= first);
    if (slot < first) continue;
    // A copy, so that sorting leaves the order in _vaultData alone.
    auto [rewards, requiredAmount] = milestones[slot - first];
    Sort(rewards);
    const bool isLocked = _vaultData.Amount < requiredAmount, isLast = slot + 1 == slots;
    // A gift at 50 of a cap of 200 sits at 0.25 of the bar. Without a cap it goes to the end.
    const float place = _vaultData.Cap > 0 ? static_cast<float>(requiredAmount) / static_cast<float>(_vaultData.Cap) : 1;
    view.GetNode().SetAnchors({place, 0.5f}, {place, 0.5f});
    view.SetMilestoneData(isLocked, rewards, isLocked && isLast);
    if (isLocked) continue;
    // Counts the reached gifts, which works because GetMilestones sorts them from low to high.
    reached = slot - first + 1;
    earned.insert(earned.end(), rewards.begin(), rewards.end());
  }
  Sort(earned);
  _benefitsGameObj->SetActive(count > 0);
  _noBenefitsText->SetActive(reached == 0);
  for (const auto& container : {_benefitsItemsContainer, _rewardsItemsContainer}) {
    container->GetNode().SetActive(reached > 0);
    if (reached > 0) container->Init(earned);
  }
  // Takes the slot of the highest reached gift, or of the first gift while none is reached. With 3
  // slots and 2 gifts, none or one reached gives 1 and both give 2. Without gifts it is the last
  // slot.
  const auto item = count == 0 ? slots - 1 : first + std::max<std::size_t>(reached, 1) - 1;
  _breakAnimationItem->sprite = _breakButtonItem->sprite = breakItems.at(item);
}

// ---- What it holds

void VSLVaultView::Fill(std::int64_t seen, std::int64_t shown) {
  const auto now = _vaultData.Amount;
  const bool wasFull = seen >= _vaultData.Cap, isFull = _vaultData.IsVaultFull();
  _filling.Kill();
  // A vault that has filled up since it was last seen starts as not full, so that the change can
  // play when the count ends.
  _dialogAnimator->Play(wasFull && isFull ? _settings->AnimationStateFull : _settings->AnimationStateNotFull);
  const auto show = [this, seen, shown, now](double part) {
    const auto between = [&](std::int64_t from) {
      // The end takes the exact amount, as a large one could lose digits on its way through a
      // double. From 40 to 100, a part of 0.5 gives 70.
      return part < 1 ? from + static_cast<std::int64_t>(static_cast<double>(now - from) * part) : now;
    };
    ShowProgress(between(seen));
    _vaultAmountLabel->text = TextHelper::CurrencyString(between(shown), false);
  };
  // Nothing has been added since, or the amount has shrunk, so the end is drawn at once.
  if (seen >= now) return show(1);
  // Puts the starting values in place before the tween's first step.
  show(0);
  _filling = Tween::Value(0.f, 1.f, _vaultData.meta.count_up_animation_duration, show).Ease(Ease::InOutSine).Target(*this);
  if (isFull) _filling.OnComplete(this, [this] { _dialogAnimator->Play(_settings->AnimationStateNotFullToFull); });
}

void VSLVaultView::ShowProgress(std::int64_t amount) {
  const auto cap = _vaultData.Cap;
  // An amount above the cap still gives a full bar, and a cap of 0 gives an empty one instead of a
  // division by zero.
  const double part = cap > 0 ? std::clamp(static_cast<double>(amount) / static_cast<double>(cap), 0., 1.) : 0;
  const bool isFull = part >= 1;
  // The text for a full vault comes before either form of progress. A part of 0.25 reads "25%" or,
  // for a cap of 200, "50 / 200".
  _progressBarLabel->text = isFull                                     ? _settings->ProgressBarFullText
                            : _vaultData.meta.use_progress_bar_percent ? Format("{0}%", std::nearbyint(part * 100))
                                                                       : Format("{0:N0} / {1:N0}", amount, cap);
  _progressBarFillImage->fillAmount = static_cast<float>(part);
  _progressBarFillImage->color = isFull ? _settings->ProgressBarFullColor : _settings->ProgressBarNotFullColor;
}

void VSLVaultView::OnProgress(const VSLOnVaultTableProgress&) {
  const auto* vault = _vaultService->GetData();
  if (!vault || _isBreaking) return;
  // Stores the new vault and hands back the old one, whose amount is where both the bar and the
  // number start.
  const auto before = std::exchange(_vaultData, *vault).Amount;
  ShowTexts();
  ShowMilestones();
  Fill(before, before);
}

// ---- Breaking it

void VSLVaultView::OnCTAButtonClicked() {
  VSLLogger::Log("The vault is to be opened");
  // Switched off before the store answers, so that it can't be pressed twice. ShowTexts sets it
  // again after a failed purchase.
  _vaultCTAButton->interactable = false;
  _vaultService->StartPurchase();
}

void VSLVaultView::OnPurchaseEnded(const VSLOnVaultPurchaseEnded& event) {
  // The exchange marks the break as begun and lets it start only once. A later event goes on
  // below, where the button stays hidden.
  if (event.Sucsess && !std::exchange(_isBreaking, true)) return StartRoutine(Break()), void();
  _vaultCTAButton->GetNode().SetActive(!_isBreaking);
  ShowTexts();
}

Routine VSLVaultView::Break() {
  InvokeImpressionEvent(ImpressionName(), "purchase", false);
  _vaultCTAButton->GetNode().SetActive(false);
  // A count that is still running would go on writing smaller amounts, so it is ended and the full
  // amount is set.
  _filling.Kill();
  _vaultAmountLabel->text = TextHelper::CurrencyString(_vaultData.Amount, false);
  _dialogAnimator->Play(_vaultData.IsVaultFull() ? _settings->AnimationStateBreakFull : _settings->AnimationStateBreakNotFull);
  // ShowRewards in the service waits for the same length, so the rewards fly as the popup closes.
  co_await Seconds(_settings->BreakAnimationLength);
  CloseOnceOpen();
}

void VSLVaultView::OnHit() { Sound::Play("Stop"); }

void VSLVaultView::OnBroken() {
  Sound::Play("Allin");
  Sound::Play("Jumping_chips_spin");
}

void VSLVaultView::OnCloseClicked() {
  // The break closes the popup itself at its end, so a press is ignored until then.
  if (!_isBreaking) VSLBasePopup::OnCloseClicked();
}

// ---- Analytics

void VSLVaultView::InvokeImpressionEvent(const std::string& impressionName, const std::string& action, bool isView) {
  AnalyticsManager::Parameters more = _vaultData.Told();
  const bool isOpening = action == "open";
  // Only an opening can count as a view. Other actions are told as actions, whatever isView says.
  more[VSLDataKey::event_type] = isOpening && isView ? "impression_view" : "impression_action";
  if (isOpening) more[VSLDataKey::auto_shown] = InjectedData->AutoShow ? "True" : "False";
  Impression(FeatureName(), impressionName, action, std::move(more));
}

}  // namespace Vostrel
