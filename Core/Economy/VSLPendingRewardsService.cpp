/*
 * Asks the server for rewards earned outside of the game, shows them in popups and claims them
 * once a popup is collected or closed. An answer meant for the lobby is kept in _later until the
 * lobby has finished its opening; others are shown at once. Shown batches stay in _waiting until
 * their claim is answered or given up, or their popup is gone. As long as one waits, no check is
 * sent and no answer accepted, so that rewards aren't shown twice.
 */
#include "Core/Economy/VSLPendingRewardsService.h"

#include "Core/Base/VSLCoroutineRunner.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Data/IVSLPlayerState.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Helpers/VSLWaits.h"

namespace Vostrel {
namespace {

std::string PlayerId() { return IVSLPlayerState::Current ? IVSLPlayerState::Current->PlayerId() : ""; }

constexpr std::size_t kMostPopups = 3;
constexpr float kLongestForClaim = 15;  // seconds

// One popup for each source; more than a few would be a chore, so then one popup has them all.
std::vector<std::vector<VSLPendingRewards>> ByPopup(const std::vector<VSLPendingRewards>& batches) {
  // Batches from A, B and A give two popups, the first with both of A. Batches from A, B, C and D
  // need a fourth, so the groups made so far are dropped for a single popup with all four.
  std::vector<std::vector<VSLPendingRewards>> popups;
  for (const auto& batch : batches) {
    // A popup is created with its first batch, so front() is valid here.
    const auto same = std::ranges::find(popups, batch.Source, [](const auto& popup) { return popup.front().Source; });
    if (same != popups.end()) same->push_back(batch);
    else if (popups.size() < kMostPopups) popups.push_back({batch});
    else return {batches};
  }
  return popups;
}

// One shared transaction id is enough; an empty list on either side gives false.
bool NamesAnyOf(const std::vector<std::string>& transactions, const std::vector<VSLPendingRewards>& batches) {
  return std::ranges::any_of(batches, [&](const auto& batch) {
    return std::ranges::find_first_of(batch.TransactionIds, transactions) != batch.TransactionIds.end();
  });
}

}  // namespace

void VSLPendingRewardsService::Describe(Description<VSLPendingRewardsService>& d) {
  using T = VSLPendingRewardsService;
  d.Base<VSLBaseService>().Implements<IVSLPendingRewardsService>();
  d.Injected<&T::_socketIOService, &T::_eventsService, &T::_itemsService, &T::_featuresToggleService>();
}

void VSLPendingRewardsService::Start() {
  // Comes before the service reports itself ready, so that it is listening by then.
  AddListeners();
  OnInitComplete();
}

void VSLPendingRewardsService::AddListeners() {
  VSLBaseService::AddListeners();
  _eventsService->AddEventListener(this, &VSLPendingRewardsService::OnApplicationPause);
  // This handler takes no event, so the type must be named; for the pause it follows from the
  // handler's parameter.
  _eventsService->AddEventListener<VSLOnSocketReconnectEvent>(this, &VSLPendingRewardsService::OnSocketReconnect);
  _eventsService->AddEventListener<VSLOnLobbyReadyEvent>(this, &VSLPendingRewardsService::OnLobbyFlowEnded);
  _socketIOService->On<VSLPendingRewardsGetData>(std::string(API_GET_PENDING_REWARDS),
                                                 [this](const auto& answer) { OnPendingRewards(answer); });
  _socketIOService->On<VSLPendingRewardsClaimData>(std::string(API_CLAIM_PENDING_REWARDS),
                                                   [this](const auto& answer) { OnClaimed(answer); });
}

void VSLPendingRewardsService::RemoveListeners() {
  VSLBaseService::RemoveListeners();
  _eventsService->RemoveEventListener(this, &VSLPendingRewardsService::OnApplicationPause);
  _eventsService->RemoveEventListener<VSLOnSocketReconnectEvent>(this, &VSLPendingRewardsService::OnSocketReconnect);
  _eventsService->RemoveEventListener<VSLOnLobbyReadyEvent>(this, &VSLPendingRewardsService::OnLobbyFlowEnded);
}

// ---- Asking

void VSLPendingRewardsService::OnApplicationPause(const VSLOnApplicationPauseEvent& event) {
  // Acts on the return to the app, not on leaving it.
  if (!event.Paused && IsAppChargeEnabled()) Check(VSLPendingRewardTrigger::ApplicationPause);
}

void VSLPendingRewardsService::OnSocketReconnect() {
  if (IsAppChargeEnabled()) Check(VSLPendingRewardTrigger::SocketReconnect);
}

void VSLPendingRewardsService::OnLobbyReady(bool isFirstLobbyOpen) {
  // Must be set before the check, so that its answer is held back until OnLobbyFlowEnded.
  _isLobbyBusy = true;
  if (isFirstLobbyOpen) _later.reset();  // they may be the last player's
  // What is still kept will be shown when the lobby is ready, so it needs no new check. The first
  // opening asks for every source, later ones only for one.
  if (!_later || _later->PendingRewards.empty()) Check(VSLPendingRewardTrigger::Lobby, isFirstLobbyOpen);
}

void VSLPendingRewardsService::OnLobbyFlowEnded() {
  _isLobbyBusy = false;
  // Empties _later before showing, so that the next lobby event can't show the same answer again.
  if (const auto answer = std::exchange(_later, std::nullopt)) Show(*answer);
}

// Decides about the checks after a pause or a reconnect; those of the lobby don't depend on it. A
// missing feature counts as disabled.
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
  // Rewards on display aren't claimed yet or still await their answer, so the server could send
  // them a second time.
  if (IsWaiting()) return;
  JsonObject request{{"cid", PlayerId()}, {"trigger", static_cast<int>(trigger)}};
  if (!isEverySource) request["sources"] = JsonArray{Json(APP_CHARGE_SOURCE_KEY)};
  _socketIOService->Send(std::string(API_GET_PENDING_REWARDS), request);
}

// ---- Showing

bool VSLPendingRewardsService::IsWaiting() {
  // More than a question: it also drops entries whose popup no longer exists. Otherwise a popup
  // that vanished without a claim would block all further checks.
  std::erase_if(_waiting, [](const Waiting& one) { return one.popup.expired(); });
  return !_waiting.empty();
}

void VSLPendingRewardsService::OnPendingRewards(const VSLPendingRewardsGetData& answer) {
  if (IsWaiting()) return;  // two checks were on their way at once
  if (_isLobbyBusy && answer.Trigger == VSLPendingRewardTrigger::Lobby) return void(_later = answer);
  // Whoever returns is shown at once what would else wait for the lobby.
  const auto isShownNow = [&](const auto& batch) { return NamesAnyOf(batch.TransactionIds, answer.PendingRewards); };
  // A batch goes as a whole if it shares even one transaction: with t1 and t2 kept and t2 in the
  // answer, both leave. Unrelated batches go on waiting for the lobby.
  if (_later) std::erase_if(_later->PendingRewards, isShownNow);
  Show(answer);
}

void VSLPendingRewardsService::Show(const VSLPendingRewardsGetData& answer) {
  auto popups = ByPopup(answer.PendingRewards);
  // Opens the popups from last to first. An empty answer makes none, so the overload below gets at
  // least one batch each time.
  for (auto batches = popups.rbegin(); batches != popups.rend(); ++batches) {
    Show(std::move(*batches), answer.Trigger != VSLPendingRewardTrigger::Lobby);
  }
}

void VSLPendingRewardsService::Show(std::vector<VSLPendingRewards> batches, bool isShownWithOtherPopups) {
  std::vector<VSLItemBaseData> rewards;
  auto source = batches.front().Source;
  for (const auto& batch : batches) {
    rewards.insert(rewards.end(), batch.Rewards.begin(), batch.Rewards.end());
    // Batches of different sources leave the name empty, which selects the "All your" text below.
    if (batch.Source != source) source.clear();
  }
  const auto popup = std::make_shared<VSLRewardCollectPopupData>();
  popup->PopupAssetName = "general_rewards/GenericRewardCollectWithClaimPopup";
  if (source != APP_CHARGE_SOURCE_KEY) popup->Texts = {(source.empty() ? "All your" : "Your " + source) + "\nUnclaimed Rewards"};
  // The popup itself holds this action, so a shared pointer in it would keep the popup alive for
  // good, and its entry in _waiting would never expire.
  const auto claim = [this, popup = popup.get()] { Claim(popup); };
  popup->CollectActions.Add(this, claim);
  popup->CloseActions.Add(this, claim);  // closing it in any way credits the rewards, so the server must know
  // Entered before the popup opens, so that Claim can find it from the start. The batches are
  // moved away here, so rewards and source had to be taken from them earlier.
  _waiting.push_back({std::move(batches), popup});
  _itemsService->OpenGenericRewardsCollectPopup(rewards, popup, isShownWithOtherPopups);
}

// ---- Claiming

void VSLPendingRewardsService::Claim(const VSLRewardCollectPopupData* popup) {
  const auto waiting = std::ranges::find(_waiting, popup, [](const Waiting& one) { return one.popup.lock().get(); });
  // The entry is gone once the claim was answered or given up, so closing the popup after that
  // sends nothing.
  if (waiting == _waiting.end()) return;
  // Lets OnClaimed match the entry even if the answer names no transactions, as a refusal may.
  waiting->isClaimed = true;
  for (const auto& batch : waiting->batches) {
    JsonArray ids;
    for (const auto& id : batch.TransactionIds) ids.emplace_back(id);
    // Each batch is claimed by a message of its own: a popup with three batches sends three.
    _socketIOService->Send(std::string(API_CLAIM_PENDING_REWARDS), {{"cid", PlayerId()}, {"transaction_ids", ids}});
  }
  // The timer holds the popup only weakly, so waiting for 15 seconds doesn't keep it alive.
  const auto giveUp = [this, claimed = waiting->popup] { CloseUnanswered(claimed); };
  VSLCoroutineRunner::StartCoroutine(VSLGeneralUtils::Wait(kLongestForClaim, giveUp));
}

// Nobody knows what was paid, so nothing is shown, and the server's total settles it.
void VSLPendingRewardsService::CloseUnanswered(const std::weak_ptr<VSLRewardCollectPopupData>& claimed) {
  const auto popup = claimed.lock();
  const auto unanswered = [&](const Waiting& one) { return one.popup.lock() == popup; };
  // An answer in time has already removed the entry, so nothing is erased and the popup isn't
  // closed twice. A null popup must be ruled out first, as it would match every expired entry.
  if (!popup || std::erase_if(_waiting, unanswered) == 0) return;
  if (popup->AggregatedRewardData) popup->AggregatedRewardData->Clear();
  popup->ClaimActions.SafeInvoke();
}

// Whatever the answer says, it closes the popups whose claims were sent.
void VSLPendingRewardsService::OnClaimed(const VSLPendingRewardsClaimData& answer) {
  // A popup that wasn't claimed yet is closed too if the answer names one of its transactions.
  const auto isAnswered = [&](const Waiting& one) { return one.isClaimed || NamesAnyOf(answer.TransactionIds, one.batches); };
  std::vector<Waiting> answered;
  std::ranges::copy_if(_waiting, std::back_inserter(answered), isAnswered);
  // The entries leave _waiting before any action runs, so an action that leads back into this
  // service can't disturb the loop or find them again.
  std::erase_if(_waiting, isAnswered);
  for (const auto& one : answered) {
    const auto popup = one.popup.lock();
    if (!popup) continue;
    // Of several batches the others may have been paid: the server's total settles that.
    const bool bringsNothing = !answer.Error.is_null() && one.batches.size() == 1;
    // With an error, a popup of one batch is emptied before it closes, while one of two or more
    // keeps its rewards.
    if (bringsNothing && popup->AggregatedRewardData) popup->AggregatedRewardData->Clear();
    popup->ClaimActions.SafeInvoke();
  }
}

}  // namespace Vostrel
