#include "Core/Economy/VSLPendingRewardsService.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Data/IVSLPlayerState.h"

namespace Vostrel {
namespace {

std::string PlayerId() { return IVSLPlayerState::Current ? IVSLPlayerState::Current->PlayerId() : ""; }

constexpr std::size_t kMostPopups = 3;

// Joins the rewards for which `key` gives the same value.
std::vector<VSLPendingRewards> JoinedBy(const std::vector<VSLPendingRewards>& rewards, auto key) {
  std::vector<VSLPendingRewards> joined;
  for (const auto& one : rewards) {
    const auto same = std::ranges::find(joined, std::invoke(key, one), key);
    if (same == joined.end()) {
      joined.push_back(one);
      continue;
    }
    if (same->Source != one.Source) same->Source.clear();
    same->Rewards.insert(same->Rewards.end(), one.Rewards.begin(), one.Rewards.end());
    same->TransactionIds.insert(same->TransactionIds.end(), one.TransactionIds.begin(), one.TransactionIds.end());
  }
  return joined;
}

}  // namespace

void VSLPendingRewardsService::Describe(Description<VSLPendingRewardsService>& d) {
  using T = VSLPendingRewardsService;
  d.Base<VSLBaseService>().Implements<IVSLPendingRewardsService>();
  d.Injected<&T::_socketIOService, &T::_eventsService, &T::_itemsService, &T::_featuresToggleService>();
}

void VSLPendingRewardsService::Start() {
  AddListeners();
  OnInitComplete();
}

void VSLPendingRewardsService::AddListeners() {
  VSLBaseService::AddListeners();
  _eventsService->AddEventListener(this, &VSLPendingRewardsService::OnApplicationPause);
  _eventsService->AddEventListener<VSLOnSocketReconnectEvent>(this, &VSLPendingRewardsService::OnSocketReconnect);
  _socketIOService->On<VSLPendingRewardsGetData>(std::string(API_GET_PENDING_REWARDS),
                                                 [this](const auto& answer) { OnPendingRewards(answer); });
  _socketIOService->On<VSLPendingRewardsClaimData>(std::string(API_CLAIM_PENDING_REWARDS),
                                                   [this](const auto& answer) { OnClaimed(answer); });
}

void VSLPendingRewardsService::RemoveListeners() {
  VSLBaseService::RemoveListeners();
  _eventsService->RemoveEventListener(this, &VSLPendingRewardsService::OnApplicationPause);
  _eventsService->RemoveEventListener<VSLOnSocketReconnectEvent>(this, &VSLPendingRewardsService::OnSocketReconnect);
}

// ---- Asking

void VSLPendingRewardsService::OnApplicationPause(const VSLOnApplicationPauseEvent& event) {
  if (!event.Paused && IsAppChargeEnabled()) Check(VSLPendingRewardTrigger::ApplicationPause);
}

void VSLPendingRewardsService::OnSocketReconnect() {
  if (IsAppChargeEnabled()) Check(VSLPendingRewardTrigger::SocketReconnect);
}

void VSLPendingRewardsService::OnLobbyReady(bool isFirstLobbyOpen) {
  Check(VSLPendingRewardTrigger::Lobby, isFirstLobbyOpen);
}

bool VSLPendingRewardsService::IsAppChargeEnabled() const {
  const auto feature = _featuresToggleService->GetFeatureData(std::string(FEATURE_TOGGLE_TYPE));
  if (!feature) {
    VSLLogger::Log("There is no AppCharge feature data from feature toggle.");
    return false;
  }
  const bool isEnabled = ToFeatureState(feature->state) == FeatureState::Enabled;
  VSLLogger::Log(Format("{0} enabled: {1}.", FEATURE_TOGGLE_TYPE, isEnabled));
  return isEnabled;
}

void VSLPendingRewardsService::Check(VSLPendingRewardTrigger trigger, bool isEverySource) {
  if (IsWaiting()) return;
  JsonObject request{{"cid", PlayerId()}, {"trigger", static_cast<int>(trigger)}};
  if (!isEverySource) request["sources"] = JsonArray{Json(APP_CHARGE_SOURCE_KEY)};
  _socketIOService->Send(std::string(API_GET_PENDING_REWARDS), request);
}

// ---- Showing

bool VSLPendingRewardsService::IsWaiting() {
  std::erase_if(_waiting, [](const Waiting& one) { return one.popup.expired(); });
  return !_waiting.empty();
}

void VSLPendingRewardsService::OnPendingRewards(const VSLPendingRewardsGetData& answer) {
  // Two requests may have been under way at once; the first answer has opened the popups.
  if (IsWaiting()) return;
  auto sources = JoinedBy(answer.PendingRewards, &VSLPendingRewards::Source);
  // Too many sources share one popup, so that the player needn't collect each.
  if (sources.size() > kMostPopups) sources = JoinedBy(sources, [](const VSLPendingRewards&) { return 0; });
  for (auto rewards = sources.rbegin(); rewards != sources.rend(); ++rewards) {
    Show(*rewards, answer.Trigger != VSLPendingRewardTrigger::Lobby);
  }
}

void VSLPendingRewardsService::Show(const VSLPendingRewards& rewards, bool isShownWithOtherPopups) {
  const auto ids = rewards.TransactionIds;
  const auto popup = std::make_shared<VSLRewardCollectPopupData>();
  popup->PopupAssetName = "general_rewards/GenericRewardCollectWithClaimPopup";
  if (rewards.Source != APP_CHARGE_SOURCE_KEY) {
    popup->Texts = {(rewards.Source.empty() ? "All your" : "Your " + rewards.Source) + "\nUnclaimed Rewards"};
  }
  popup->CollectActions.Add(this, [this, ids] { Claim(ids); });
  // However the popup closes, its rewards are credited, so the server must hear of the claim.
  popup->CloseActions.Add(this, [this, ids] {
    if (std::ranges::count(_waiting, ids, &Waiting::transactionIds)) Claim(ids);
  });
  _waiting.push_back({ids, popup});
  _itemsService->OpenGenericRewardsCollectPopup(rewards.Rewards, popup, isShownWithOtherPopups);
}

// ---- Claiming

void VSLPendingRewardsService::Claim(const std::vector<std::string>& transactionIds) {
  for (auto& one : _waiting) one.isClaimed |= one.transactionIds == transactionIds;
  JsonArray ids;
  for (const auto& id : transactionIds) ids.emplace_back(id);
  _socketIOService->Send(std::string(API_CLAIM_PENDING_REWARDS), {{"cid", PlayerId()}, {"transaction_ids", ids}});
}

void VSLPendingRewardsService::OnClaimed(const VSLPendingRewardsClaimData& answer) {
  std::vector<std::shared_ptr<VSLRewardCollectPopupData>> claimed;
  std::erase_if(_waiting, [&](const Waiting& one) {
    // An answer that names nothing is for all.
    const bool isMeant = answer.TransactionIds.empty() ? answer.Error.is_null() || one.isClaimed
                                                       : std::ranges::is_permutation(one.transactionIds, answer.TransactionIds);
    if (isMeant) claimed.push_back(one.popup.lock());
    return isMeant;
  });
  for (const auto& popup : claimed) {
    if (!popup) continue;
    const bool isRefused = !answer.Error.is_null() && popup->AggregatedRewardData;
    if (isRefused) popup->AggregatedRewardData->Clear();  // a refused claim credits nothing
    popup->ClaimActions.SafeInvoke();
  }
}

}  // namespace Vostrel
