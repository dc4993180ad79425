#include "Features/Vault/VSLVaultService.h"

#include "App/AppManager.h"
#include "App/Notifications/VSLLocalNotificationManager.h"
#include "App/Purchases/PurchaseResponseManager.h"
#include "App/Screens/HUDManager.h"
#include "Core/Events/VSLScreenEvents.h"
#include "Core/Items/IVSLItemsService.h"
#include "Core/Services/VSLServiceLocator.h"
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
  _event.mayShow = [this] { return IsIAPReady(); };
  _event.opensAnyway = [this] { return _vaultData && _vaultData->IsVaultFull(); };
  _event.Ready.Add(this, &VSLVaultService::OnContent);
  _event.Ended.Add(this, &VSLVaultService::OnEnded);
  _purchaseService->OnStoreControllerInitialized().Add(&_event, &LiveEvent::Refresh);
  _eventsService->AddEventListener<VSLOnSocketReconnectEvent>(this, &VSLVaultService::OnReconnected);
  _eventsService->AddEventListener(this, &VSLVaultService::OnPopupClosed);
  OnInitComplete();
}

// ---- What it holds

void VSLVaultService::OnGotVaultLoginData(const VSLVaultData& data) {
  if (!data.IsActive) return;
  _vaultData = data;
  _event.Run(data.meta, data.TimeLeft);
  ScheduleDangerNotification();
}

void VSLVaultService::OnGotVault(std::int64_t amount, std::int64_t cap, std::int32_t cashierId,
                                 const std::vector<VSLMilestone>& milestones) {
  if (!_vaultData) return;
  const bool isGain = Hud().IsInsideGame() && cashierId == _vaultData->Cashier.id && amount > _vaultData->Amount;
  const float before = _vaultData->CurrentProgress();
  const bool hasReached = isGain && _vaultData->HasJustReachedMilestone(amount - _vaultData->Amount);
  _vaultData->Amount = amount;
  _vaultData->Cap = cap;
  _vaultData->Cashier.id = cashierId;
  _vaultData->milestones = milestones;
  const float now = _vaultData->CurrentProgress();
  _eventsService->InvokeVSLEvent(VSLOnVaultTableProgress(isGain ? before : now, now, hasReached));
}

void VSLVaultService::OnGotVaultTableProgress(std::int64_t gain) {
  if (!_vaultData || gain <= 0) return;
  auto& vault = *_vaultData;
  const float before = vault.CurrentProgress();
  const bool hasReached = vault.HasJustReachedMilestone(gain);
  vault.Amount = gain < vault.Cap - vault.Amount ? vault.Amount + gain : std::max(vault.Amount, vault.Cap);
  _eventsService->InvokeVSLEvent(VSLOnVaultTableProgress(before, vault.CurrentProgress(), hasReached));
}

void VSLVaultService::OnReconnected() {
  if (_vaultData && Hud().IsInsideGame()) AppManager::Instance()->Send(VSLNetworkEnum::VAULT);
}

std::int64_t VSLVaultService::LastSeenAmount() const {
  const auto text = Preferences::GetString(LAST_SEEN_PROGRESS_KEY);
  std::int64_t amount = 0;
  std::from_chars(text.data(), text.data() + text.size(), amount);
  return amount;
}

void VSLVaultService::OnPopupClosed(const VSLOnPopupClosedEvent& event) {
  if (_vaultData && event.PopupID == "piggy_popup") {
    Preferences::SetString(LAST_SEEN_PROGRESS_KEY, std::to_string(_vaultData->Amount));
  }
}

// ---- Its time

bool VSLVaultService::IsIAPReady() const {
  return _purchaseService->IsStoreControllerInitialized() || (_vaultData && !_vaultData->meta.wait_for_iap);
}

void VSLVaultService::OnContent() { _settings = _event.Content()->Load<VSLVaultSettings>("VaultSettings"); }

void VSLVaultService::OnEnded() {
  if (_vaultData && _vaultData->meta.reset_auto_count) _event.ResetShownCount();
  _vaultData.reset();
  _settings = nullptr;
  Preferences::DeleteKey(LAST_SEEN_PROGRESS_KEY);
  VSLLocalNotificationManager::CancelNotification(VSLLocalNotificationEnum::VAULT1);
}

void VSLVaultService::ScheduleDangerNotification() const {
  const auto& meta = _vaultData->meta;
  if (!meta.send_danger_push) return;
  const std::int64_t lead = _vaultData->TimeLeft - meta.timer_danger_threshold_seconds;
  if (lead < 1) return VSLLocalNotificationManager::CancelNotification(VSLLocalNotificationEnum::VAULT1);
  const auto hours = Format("{0:#.#}", meta.timer_danger_threshold_seconds / 3600.f);
  VSLLocalNotificationManager::SendNotification(
      VSLLocalNotificationEnum::VAULT1, lead * 1000, "Don't lose your savings!",
      Format("Only {0} hours left to break into your Piggy Bank and cash in!", hours));
}

// ---- Breaking it

Task<> VSLVaultService::Break() {
  if (!_vaultData || IsInPurchaseProcess()) co_return;
  const Ref<VSLVaultService> self = this;
  const auto hold = _event.Hold();
  _isBreaking = true;
  const auto& offer = _vaultData->Offer();
  const auto buying = PurchaseResponseManager::Instance()->Buy(
      {.CashierId = _vaultData->Cashier.id, .OfferId = offer.id, .Sku = offer.price.sku},
      {.Source = VSLPurchaseSource::piggy, .Trigger = VSLPurchaseTrigger::piggy, .HasOwnThanks = true});
  const auto bought = co_await buying;
  if (!self) co_return;
  const bool isVerified = bought == VSLPurchaseStatus::Verified;
  _eventsService->InvokeVSLEvent(VSLOnVaultPurchaseEnded(isVerified));
  if (isVerified) {
    AppManager::Instance()->Send(VSLNetworkEnum::VAULT);
    const bool isSeen = GetService<IVSLPopupService>()->IsPopupActive("piggy_popup");
    if (isSeen && _settings) co_await Seconds(_settings->BreakAnimationLength);
    // REWARDS
  }
  if (!self) co_return;
  _isBreaking = false;
  if (_vaultData && _vaultData->meta.reset_auto_count) _event.ResetShownCount();
}

}  // namespace Vostrel
