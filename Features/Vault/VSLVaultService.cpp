/*
 * Keeps the vault that runs, from the login until its event ends, and tells the views when it
 * changes. Login data starts the event, and later news changes the amount and sends a progress
 * event. A purchase goes through Break, which waits for the store, tells the views how it ended
 * and shows the rewards. The vault can end during such a wait, so _vaultData is tested again after
 * it.
 */
#include "Features/Vault/VSLVaultService.h"

#include "App/AppManager.h"
#include "App/Notifications/VSLLocalNotificationManager.h"
#include "App/Screens/HUDManager.h"
#include "Core/Events/VSLScreenEvents.h"
#include "Core/Items/IVSLItemsService.h"
#include "Core/Items/VSLItemBaseDataExtensions.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Preferences.h"

namespace Vostrel {
namespace {

const std::string LAST_SEEN_PROGRESS_KEY = "VAULT_LAST_SEEN_PROGRESS";

}  // namespace

void VSLVaultService::Describe(Description<VSLVaultService>& d) {
  using T = VSLVaultService;
  d.Base<VSLBaseService>().Implements<IVSLVaultService>().Injected<&T::_eventsService, &T::_purchaseService>();
}

void VSLVaultService::Start() {
  // Both callbacks read the service when they are called, so they can be set before there is a
  // vault.
  _event.mayShow = [this] { return IsIAPReady(); };
  _event.opensAnyway = [this] { return _vaultData && _vaultData->IsVaultFull(); };
  _event.Ready.Add(this, &VSLVaultService::OnContent);
  _event.Ended.Add(this, &VSLVaultService::OnEnded);
  // IsIAPReady can change its answer once the store is ready, so the event has to look again.
  _purchaseService->OnStoreControllerInitialized().Add(&_event, &LiveEvent::Refresh);
  _eventsService->AddEventListener<VSLOnSocketReconnectEvent>(this, &VSLVaultService::OnReconnected);
  _eventsService->AddEventListener(this, &VSLVaultService::OnPopupClosed);
  OnInitComplete();
}

// ---- What it holds

void VSLVaultService::OnGotVaultLoginData(const VSLVaultData& data) {
  // An inactive vault is ignored and leaves one that is already held untouched.
  if (!data.IsActive) return;
  _vaultData = data;
  PurchaseResponseManager::Instance()->PurchaseEndedEvent.AddOnce(this, &VSLVaultService::OnPurchaseEnded);
  // Comes after the data is stored, as the callbacks from Start read _vaultData.
  _event.Run(data.meta, data.TimeLeft);
  ScheduleDangerNotification();
}

void VSLVaultService::OnGotVault(const VSLVaultData& news) {
  // News has no looks and no offers, so it can't start a vault that the login hasn't brought.
  if (!_vaultData) return;
  auto& vault = *_vaultData;
  // A drop, another cashier's id or news outside a game is no gain. The event then gets the new
  // share at both ends, and the icon jumps there.
  const bool isGain = Hud().IsInsideGame() && news.Cashier.id == vault.Cashier.id && news.Amount > vault.Amount;
  const float before = vault.CurrentProgress();
  // Asked while Amount and milestones are still the old ones.
  const bool hasReached = isGain && vault.HasJustReachedMilestone(news.Amount - vault.Amount);
  vault.Amount = news.Amount;
  vault.Cap = news.Cap;
  vault.Cashier.id = news.Cashier.id;
  vault.milestones = news.milestones;
  // Without a time left the running timer stays as it is.
  if (news.TimeLeft > 0) _event.Run(vault.meta, news.TimeLeft);
  const float now = vault.CurrentProgress();
  _eventsService->InvokeVSLEvent(VSLOnVaultTableProgress(isGain ? before : now, now, hasReached));
}

void VSLVaultService::OnGotVaultTableProgress(std::int64_t gain) {
  if (!_vaultData || gain <= 0) return;
  auto& vault = *_vaultData;
  const float before = vault.CurrentProgress();
  const bool hasReached = vault.HasJustReachedMilestone(gain);
  // Compares with the room that is left, so a huge gain can't overflow. At 90 of 100 a gain of 5
  // gives 95 and a gain of 20 stops at 100. An amount that is above the cap already stays.
  vault.Amount = gain < vault.Cap - vault.Amount ? vault.Amount + gain : std::max(vault.Amount, vault.Cap);
  _eventsService->InvokeVSLEvent(VSLOnVaultTableProgress(before, vault.CurrentProgress(), hasReached));
}

void VSLVaultService::OnReconnected() {
  if (_vaultData && Hud().IsInsideGame()) AppManager::Instance()->Send(VSLNetworkEnum::VAULT);
}

std::int64_t VSLVaultService::LastSeenAmount() const {
  // Text that is no number counts as 0, and the popup then fills its bar from the start.
  return ParseNumber<std::int64_t>(Preferences::GetString(LAST_SEEN_PROGRESS_KEY)).value_or(0);
}

void VSLVaultService::OnPopupClosed(const VSLOnPopupClosedEvent& event) {
  if (_vaultData && event.PopupID == "piggy_popup") {
    Preferences::SetString(LAST_SEEN_PROGRESS_KEY, std::to_string(_vaultData->Amount));
  }
}

// ---- Its time

bool VSLVaultService::IsIAPReady() const {
  // While no vault is held, only the store's own state counts.
  return _purchaseService->IsStoreControllerInitialized() || (_vaultData && !_vaultData->meta.wait_for_iap);
}

void VSLVaultService::OnContent() { _settings = _event.Content()->Load<VSLVaultSettings>("VaultSettings"); }

void VSLVaultService::OnEnded() {
  // Has to come before the reset, which takes meta with it.
  if (_vaultData && _vaultData->meta.reset_auto_count) _event.ResetShownCount();
  _vaultData.reset();
  _settings = nullptr;
  // Otherwise the next vault would start from the amount seen in this one.
  Preferences::DeleteKey(LAST_SEEN_PROGRESS_KEY);
  VSLLocalNotificationManager::CancelNotification(VSLLocalNotificationEnum::VAULT1);
}

void VSLVaultService::ScheduleDangerNotification() const {
  const auto& meta = _vaultData->meta;
  if (!meta.send_danger_push) return;
  // Widened to 64 bits before the subtraction, which also leaves room for the factor of 1000
  // below. With 7200 seconds left and a threshold of 3600 the push is set for 3,600,000
  // milliseconds from now.
  const std::int64_t lead = std::int64_t{_vaultData->TimeLeft} - meta.timer_danger_threshold_seconds;
  // The danger time has begun or is under a second away, so a push that was planned before is
  // dropped.
  if (lead < 1) return VSLLocalNotificationManager::CancelNotification(VSLLocalNotificationEnum::VAULT1);
  const auto hours = Format("{0:#.#}", meta.timer_danger_threshold_seconds / 3600.f);
  VSLLocalNotificationManager::SendNotification(VSLLocalNotificationEnum::VAULT1, lead * 1000, "Don't lose your savings!",
                                                Format("Only {0} hours left to break into your Piggy Bank and cash in!", hours));
}

// ---- Breaking it

Task<> VSLVaultService::Break() {
  if (!_vaultData || IsInPurchaseProcess()) co_return;
  // Tested after the waits, as the service can be gone by then. No member may be used before that
  // test.
  const Ref<VSLVaultService> self = this;
  const auto hold = _event.Hold();
  _isBreaking = true;
  // Refers into _vaultData, which can be reset during the purchase, so it is used only before the
  // wait.
  const auto& offer = _vaultData->Offer();
  const auto outcome = co_await PurchaseResponseManager::Instance()->Buy(
      {.CashierId = _vaultData->Cashier.id, .OfferId = offer.id, .Sku = offer.price.sku},
      {.Source = VSLPurchaseSource::piggy, .Trigger = VSLPurchaseTrigger::piggy, .HasOwnThanks = true});
  if (!self) co_return;
  const bool isBroken = outcome == VSLPurchaseStatus::Verified;
  // Sent after a failure too, so that the popup can bring its button back.
  _eventsService->InvokeVSLEvent(VSLOnVaultPurchaseEnded(isBroken));
  if (isBroken) {
    AppManager::Instance()->Send(VSLNetworkEnum::VAULT);
    co_await ShowRewards(outcome.rewards);
  }
  if (!self) co_return;
  _isBreaking = false;
  if (_vaultData && _vaultData->meta.reset_auto_count) _event.ResetShownCount();
}

// The rewards fly once the popup has played the break. Until then the shown balance stands still.
Task<> VSLVaultService::ShowRewards(std::vector<VSLItemBaseData> rewards) {
  // Kept here because OnEnded can clear _settings during the waits, and no member is needed after
  // them.
  const auto settings = _settings;
  if (settings && GetService<IVSLPopupService>()->IsPopupActive("piggy_popup")) {
    // Lives to the end of this block, so the balance is free again just before the rewards fly.
    const auto held = Hud().HoldBack(rewards);
    co_await Seconds(settings->BreakAnimationLength);
  }
  Hud().AnimateCurrencyRewards(rewards);
  if (settings) co_await Seconds(settings->ExitAnimationLength);
  constexpr VSLItemType packs[]{VSLItemType::AlbumPack};
  // Only album packs are passed on to the items service. The other rewards just get their
  // animation here.
  const auto won = VSLItemBaseDataExtensions::FilteredItemsByType(rewards, packs);
  if (!won.empty()) GetService<IVSLItemsService>()->RewardsClaimed(won);
}

// A purchase from an earlier run is granted and thanked for elsewhere. Only the emptied vault is left to fetch.
void VSLVaultService::OnPurchaseEnded(const VSLAfterPurchaseData& data, const PurchaseOutcome& outcome) {
  // While Break runs it fetches the vault itself, so this doesn't ask a second time.
  const bool isOwn = data.Source == VSLPurchaseSource::piggy && !_isBreaking;
  if (isOwn && outcome == VSLPurchaseStatus::Verified) AppManager::Instance()->Send(VSLNetworkEnum::VAULT);
}

}  // namespace Vostrel
