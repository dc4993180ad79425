/*
 * Keeps the player's status in the chip event and passes changes on to the icon and the popups.
 * Server replies and table notices come in through the handlers registered here, which update
 * _status and _leaderboard and then call the actions. _event tracks content and time, and OnEnded
 * drops what belongs to one event, so methods that wait must check _status or IsFeatureEnabled
 * again afterwards. A changed rank goes through OnMoved, which tells the listeners and may start
 * the overtake toaster.
 */
#include "Features/ChipMaster/VSLChipmasterService.h"

#include "App/AppManager.h"
#include "App/Dialogs/DialogTemplates.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/ErrorNotice.h"
#include "App/Lobby/LobbyStep.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Helpers/VSLPlayerUtils.h"
#include "Core/Items/IVSLItemsService.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Server/ServerPush.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Net/Http.h"
#include "Features/ChipMaster/ChipMasterPeople.h"
#include "Features/ChipMaster/VSLChipmasterOvertakeToaster.h"
#include "Features/Table/TableModel.h"
#include "Features/Table/TableNotices.h"

namespace Vostrel {
namespace {

const std::string ASSET_NAME_BUYIN_POPUP = "chipmaster_buyin", ASSET_NAME_LEADERBOARD_POPUP = "chipmaster_leaderboard";
constexpr std::int32_t kHandOver = 15;  // the last stage of a hand
constexpr float kGainSeconds = 2;       // the icon shows the gain before the ranking covers it
constexpr double kLongestShow = 5;      // seconds that the hand's end may take

// ---- Pushes and hooks

VSLChipmasterService* ChipMaster() { return dynamic_cast<VSLChipmasterService*>(FindService<IVSLChipmasterService>().Get()); }

void OnStatus(const VSLChipmasterResponse& status) {
  if (auto* chipMaster = ChipMaster()) chipMaster->OnStatusReceived(status);
}
void OnLeaderboard(const VSLChipmasterLeaderboardResponse& board) {
  if (auto* chipMaster = ChipMaster()) chipMaster->OnLeaderboardResponseReceived(board);
}
void OnClaim(const VSLChipmasterClaimResponse& claim) {
  if (auto* chipMaster = ChipMaster()) chipMaster->OnClaimResponseReceived(claim);
}
// The replies to all requests are taken here, however late they come.
const ServerPushes pushes{
    {"chipmaster", WirePush<OnStatus>},
    {"chipmaster_leaderboard", WirePush<OnLeaderboard>},
    {"chipmaster_leaderboard_page", WirePush<OnLeaderboard>},
    {"chipmaster_claim_reward", WirePush<OnClaim>},
    {"chipmaster_claim_past_reward", WirePush<OnClaim>},
};

void OnNotice(const VSLChipmasterTableNotice& notice) {
  if (auto* chipMaster = ChipMaster()) chipMaster->OnChipmasterTableNotice(notice);
}
const TableNotices notices{{"chipmaster", WirePush<OnNotice>}};

Routine ShowInLobby() {
  const auto& lobby = Models().lobbyData;
  if (auto* chipMaster = ChipMaster()) chipMaster->OnLobbyReady(lobby && lobby->firstTimeInLobby);
  co_return;
}
const LobbyStep step{LobbyStart::ChipMaster, &ShowInLobby};

Node* FetchToaster(VSLDialogsEnum, Node& parent) {
  auto* chipMaster = ChipMaster();
  return chipMaster ? chipMaster->MakeOvertakeToaster(parent) : nullptr;
}
const DialogSource toasters{{VSLDialogsEnum::chipmaster_overtake_toaster, &FetchToaster}};

}  // namespace

void VSLChipmasterService::Describe(Description<VSLChipmasterService>& d) {
  using T = VSLChipmasterService;
  d.Base<VSLBaseService>().Implements<IVSLChipmasterService>();
  d.Injected<&T::_eventsService, &T::_popupService>();
}

void VSLChipmasterService::Start() {
  using T = VSLChipmasterService;
  _event.Ready.Add(this, &T::OnContent);
  _event.Ended.Add(this, &T::OnEnded);
  _event.TimeOver.Add(this, &T::OnTimeOver);
  // metadata can be read without a check of its own: a status is stored only after
  // CompleteMetadata has succeeded.
  _event.opensAnyway = [this] { return _status && _status->metadata->popup_policy != VSLChipmasterPopupPolicy::never; };
  _eventsService->AddEventListener<VSLOnUserLoggedInEvent>(this, &T::OnLoggedIn);
  _eventsService->AddEventListener<VSLOnSocketReconnectEvent>(this, &T::AskForStatusAnew);
  _eventsService->AddEventListener<VSLOnGameUpdateEvent>(this, &T::OnTableState);
  OnInitComplete();
}

void VSLChipmasterService::OnLoggedIn() {
  const auto connection = VSLSocketIOHandler::Instance();  // it is made after this service
  // A new login may find the same connection, which must not get the listener a second time.
  if (std::exchange(_connection, connection) != connection) connection->On("disconnect", this, &VSLChipmasterService::ClosePopups);
  AskForStatus();
}

// ---- The status

void VSLChipmasterService::AskForStatusOnce() {
  if (!_isAsking) AskForStatus();
}

Task<> VSLChipmasterService::AskForStatus() {
  co_await EndWith(this);
  // A newer call raises the counter, which ends the older loop at its next check and leaves
  // _isAsking to the newer one.
  const int request = ++_statusRequests;
  _isAsking = true;
  for (GrowingPause pause; request == _statusRequests && VSLPlayerUtils::HasPlayer(); co_await RealSeconds(pause.Next())) {
    const auto& player = *Models().playerModel;
    const auto answer = co_await Ask<VSLChipmasterResponse>(
        "chipmaster",
        {{"displayName", Boxed(player.playerDisplay)}, {"country", Boxed(player.country)}, {"level", Boxed(player.playerLevel)}});
    // The answer's content is taken in by OnStatusReceived; here it only ends the retries, which
    // also stop on logout.
    if (answer) break;
  }
  if (request == _statusRequests) _isAsking = false;
}

void VSLChipmasterService::RefreshStatusOnHashChange(const std::string& hash) {
  if (hash != VSLChipmasterMetaData::SavedHash()) AskForStatusOnce();
}

void VSLChipmasterService::OnStatusReceived(VSLChipmasterResponse status) {
  if (status.IsError() || !VSLPlayerUtils::HasPlayer()) return;
  if (status.state != VSLChipmasterEventState::disabled && !status.CompleteMetadata()) {
    VSLLogger::LogError("No meta data received or found in cache - disabling feature.");
    status.state = VSLChipmasterEventState::disabled;
  }
  if (status.state == VSLChipmasterEventState::disabled) return _event.End();
  const auto before = std::exchange(_status, std::move(status));
  const auto isStep = [&](VSLChipmasterEventState from, VSLChipmasterEventState to) {
    return before && before->state == from && _status->state == to;
  };
  using enum VSLChipmasterEventState;
  // The state moves forward within an event, so a step back means the next one, and the rank seen
  // in the old one must not start a climb. Zero stands for not yet noted and is replaced by the
  // present position.
  if (before && _status->state < before->state) _rankSeen = 0;  // a new event has begun
  if (_rankSeen == 0) _rankSeen = _status->position;
  const bool isCounted = before && _status->IsEventFinished();  // an event that is over has no more time than it had
  _event.Run(_status->metadata->Looks(), isCounted ? std::min<std::int64_t>(_status->time_left, _event.SecondsLeft()) : _status->time_left);
  // OnMoved calls ResponseReceivedAction too, so returning here keeps it from being called twice.
  // The status names no gain, hence 0.
  if (isStep(live, live) && before->position != _status->position) return OnMoved(before->position, 0);
  ResponseReceivedAction.SafeInvoke();
  if (isStep(buy_in, live)) ClosePopups();
}

void VSLChipmasterService::OnContent() {
  _settings = _event.Content()->Load<VslChipmasterLocalSettings>("ChipmasterLocalSettings");
  // Settles an offer that OnLobbyReady put off because the feature wasn't ready. Inside a game the
  // offer lapses, as the mark is cleared either way.
  if (std::exchange(_isOfferDue, false) && !Hud().IsInsideGame()) ShowPopup(Opening::ByPolicy);
}

void VSLChipmasterService::OnEnded() {
  ClosePopups();
  _status.reset();
  _settings = nullptr;
  _leaderboard.reset();
  _rankSeen = 0;
  _isOfferDue = false;
}

// The server may need a while to end the event, and tells of no time left meanwhile.
Task<> VSLChipmasterService::OnTimeOver() {
  co_await EndWith(this);
  // If the last status still gave time, the server is asked at once and the pauses start anew; if
  // it gave none, each further try waits for the next pause.
  if (_status && _status->time_left > 0) _overtime = {};
  else co_await RealSeconds(_overtime.Next());
  if (_status && !_status->IsEventFinished() && _event.SecondsLeft() == 0) AskForStatusOnce();
}

// ---- Popups

void VSLChipmasterService::OnLobbyReady(bool isFirst) {
  using enum VSLChipmasterPopupPolicy;
  const auto policy = _status ? _status->metadata->popup_policy : never;
  // The policies always and table pass each time the lobby is ready, appload only the first time;
  // others stop here.
  if (policy != always && policy != table && (policy != appload || !isFirst)) return;
  if (IsFeatureEnabled()) ShowPopup(Opening::ByPolicy);
  else _isOfferDue = true;
}

void VSLChipmasterService::ShowPopup(Opening opening) {
  if (!IsFeatureEnabled()) return;
  const bool isByItself = opening != Opening::ByPlayer;
  if (isByItself && _status->state == VSLChipmasterEventState::past_event) return;
  const auto& id = _status->state == VSLChipmasterEventState::buy_in ? ASSET_NAME_BUYIN_POPUP : ASSET_NAME_LEADERBOARD_POPUP;
  if (_popupService->IsPopupActive(id)) return;
  const auto popup = std::make_shared<VSLBasePopupData>();
  _event.FillPopup(*popup, isByItself);
  popup->PopupID = id;
  popup->PopupAssetName = _event.Looks().bundle_name + "/" + popup->PopupID;
  popup->PopupCategory = VSLPopupCategory::Feature;
  if (opening == Opening::AfterJoining) popup->CanBeShownWithOldDialogs = true;
  if (id == ASSET_NAME_BUYIN_POPUP) popup->CloseActions.Add(this, &VSLChipmasterService::RequestStatusRefresh);
  _popupService->AddPopupToDisplayQueue(popup);
}

void VSLChipmasterService::ClosePopups() {
  _popupService->RemovePopupsFromQueueByID(ASSET_NAME_BUYIN_POPUP);
  _popupService->RemovePopupsFromQueueByID(ASSET_NAME_LEADERBOARD_POPUP);
  // This reaches a ranking that is already open: it listens for the event and closes itself.
  _eventsService->InvokeVSLEvent(VSLChipmasterClosePopupsEvent());
}

// ---- The ranking

Task<IVSLChipmasterService::Leaderboard> VSLChipmasterService::FetchLeaderboard(bool isRequestFullData) {
  co_await EndWith(this);
  // Counts replies instead of comparing boards, as the same ranking may come again. A late reply
  // to an earlier request counts as well.
  const auto hasCome = [this, before = _leaderboardsHeard] { return _leaderboardsHeard != before; };
  // With 2 retries there are up to 3 requests; without settings there is none. The feature is
  // checked anew in each round, before _settings and _status are read.
  for (int left = _settings ? _settings->LeaderboardDownloadRetryTimes : -1; left >= 0 && IsFeatureEnabled(); --left) {
    // Not awaited: the reply comes through OnLeaderboardResponseReceived, and the wait below only
    // watches the counter.
    Ask<VSLBaseResponse>("chipmaster_leaderboard", {{"bid", Boxed(_status->bucket_data.id)}, {"is_full", Boxed(isRequestFullData)}});
    const double end = Clock::RealTime() + std::max(0.1f, _settings->LeaderboardDownloadRetryDelay);
    co_await Until([=] { return hasCome() || Clock::RealTime() > end; });
    if (hasCome()) co_return _leaderboard;
    // The full ranking is meant for the popup; once that is no longer active, the retries stop
    // without an error.
    if (isRequestFullData && !_popupService->IsPopupActive(ASSET_NAME_LEADERBOARD_POPUP)) co_return std::nullopt;
  }
  VSLLogger::LogError("Failed to download leaderboard");
  co_return std::nullopt;
}

void VSLChipmasterService::OnLeaderboardResponseReceived(const VSLChipmasterLeaderboardResponse& board) {
  if (board.IsError() || !_status) return;
  _leaderboard = board;
  ++_leaderboardsHeard;
  RefreshStatusOnHashChange(board.hash);
  // The new rank is stored before OnMoved runs, which reads it from _status and gets the old one
  // as its argument. A later board with the same rank therefore reports no second move.
  if (_status->IsPlayerSignedUp() && _status->position != board.position) OnMoved(std::exchange(_status->position, board.position), 0);
  LeaderboardResponseReceivedAction.SafeInvoke(board);
}

// ---- The prize

Task<> VSLChipmasterService::SendClaimRequest() {
  co_await EndWith(this);
  const auto hold = _event.Hold();
  // Read before the request, for the status can change or vanish while it runs.
  const bool hasPrize = _status && _status->HasPrize();
  if (_status && _status->state == VSLChipmasterEventState::past_event) {  // the server has paid it already
    _status->is_claimable = false;
    // Emptying the reward as it is given keeps a second call from giving it again.
    Give(std::exchange(_status->reward, {}), _status->updatedXpLevel);
    co_return AskForStatusAnew();
  }
  const auto answer = co_await Ask<VSLChipmasterClaimResponse>("chipmaster_claim_reward");
  // Success is dealt with in OnClaimResponseReceived, which also serves an answer that comes after
  // this wait has ended.
  if (answer || !VSLPlayerUtils::HasPlayer()) co_return;
  // A claim whose answer was lost may well be paid: the balance and the status will show it.
  // Who has won nothing only wants to go on, and isn't told of a refusal.
  const bool isRefused = answer.reply || answer.error.ErrorCode == VSLServerMessageError::Offline;
  if (hasPrize && isRefused) ShowError({.message = answer.error.Message});
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
  AskForStatusAnew();
}

void VSLChipmasterService::OnClaimResponseReceived(const VSLChipmasterClaimResponse& claim) {
  if (claim.IsError()) return;
  if (_status) _status->is_claimable = false;
  ClosePopups();
  Give(claim.Rewards, claim.updated_xp_level);
  AskForStatusAnew();
}

void VSLChipmasterService::Give(const std::vector<VSLItemBaseData>& rewards, float level) {
  if (rewards.empty()) return;
  if (rewards.front().ItemType != VSLItemType::Xp) return GetService<IVSLItemsService>()->RewardsClaimed(rewards);
  const auto& player = *Models().playerModel;
  // Level and progress form one number: from level 12 with 0.5 progress to 12.75 the gain is 0.25.
  const float before = static_cast<float>(player.playerLevel) + player.playerLevelPrg;
  Hud().RewardExperience(level - before, {.duration = _settings ? _settings->PrizeAnimationDuration : 1});
}

// Expects _status to be set and to hold the new rank already.
void VSLChipmasterService::OnMoved(std::int32_t before, std::int64_t gain) {
  const auto rank = _status->position;
  // RankMoved goes first: an active icon starts its animation on it and then ignores the action
  // that follows. The other way round it would show the new rank and jump back to the old one.
  RankMoved.SafeInvoke(gain, before, rank);
  ResponseReceivedAction.SafeInvoke();
  // A player without a rank comes with a before of 0, which no rank is below, so his first place
  // isn't celebrated.
  if (rank > 0 && rank < before && !_popupService->IsPopupActive(ASSET_NAME_LEADERBOARD_POPUP)) Celebrate(before, rank);
}

// ---- At the table

// A hand's winner is told his new rank by a notice; the other players look theirs up.
void VSLChipmasterService::OnTableState() {
  const auto& game = Table().gameData;
  // The event may come several times in a hand's last stage; _handSeen lets each hand through
  // once.
  if (!game || game->hand != kHandOver || game->gameNo == _handSeen || !Table().joinedGameData) return;
  _handSeen = game->gameNo;
  const auto* own = game->GetPlayerOnTable(Table().joinedGameData->seat);
  if (own && own->potwin == 0) RefreshPosition();
}

Task<> VSLChipmasterService::RefreshPosition() {
  co_await EndWith(this);
  // A table that was left counts as the next hand, so the wait doesn't run to its limit.
  const auto isNext = [] { return !Table().gameData || Table().gameData->hand == 0; };
  const double latest = Clock::Time() + kLongestShow;
  co_await Until([=] { return isNext() || Clock::Time() > latest; });
  if (!isNext()) co_return VSLLogger::LogError("Timeout waiting for currentHand to become 0.");
  co_await Seconds(0.1);
  if (!IsFeatureEnabled() || !_status->IsPlayerSignedUp()) co_return;
  const auto url = Format(_status->metadata->cache_service_url, VSLPlayerUtils::GetCID(), _status->bucket_data.id);
  const auto answer = co_await Http::Get(url).Timeout(std::chrono::seconds(static_cast<int>(_settings->PositionRequestTimeout))).Answer();
  if (!answer.IsSuccess()) co_return VSLLogger::LogWarning(answer.Problem());
  VSLChipmasterPositionResponse found;
  // _status is checked again after the request. An unchanged rank is dropped, so that no empty
  // move is reported.
  if (!FieldNameJson().Read(answer.body, found) || !_status || found.position == _status->position) co_return;
  OnMoved(std::exchange(_status->position, found.position), 0);
}

void VSLChipmasterService::OnChipmasterTableNotice(const VSLChipmasterTableNotice& notice) {
  if (!IsFeatureEnabled()) return;
  RefreshStatusOnHashChange(notice.notice_data.hash);
  for (const auto& entry : notice.notice_data.response) {
    // _status is tested for each entry, since OnStatusReceived below may end the event within the
    // loop.
    if (entry.cid != VSLPlayerUtils::GetCID() || !_status || _status->IsEventFinished()) continue;
    _status->items = entry.updated_items;
    OnMoved(std::exchange(_status->position, entry.position), entry.gain);
    if (!entry.has_registered_now || !entry.registration_data) continue;
    // If this status takes the event from buy_in to live, it also closes the buy-in popup, before
    // the ranking is due.
    OnStatusReceived(*entry.registration_data);
    ShowRankingAfterGain();
  }
}

Task<> VSLChipmasterService::ShowRankingAfterGain() {
  co_await EndWith(this);
  co_await Seconds(kGainSeconds);
  ShowPopup(Opening::AfterJoining);  // it waits for the end of the hand
}

Node* VSLChipmasterService::MakeOvertakeToaster(Node& parent) const {
  // Gives null when the feature is off or the toaster can't be loaded; otherwise the caller gets a
  // fresh copy made for parent.
  const auto toaster = IsFeatureEnabled() ? _event.Content()->Load<Node>("OvertakeToaster") : nullptr;
  return toaster ? &toaster->Copy(&parent) : nullptr;
}

// The notice names the player who was passed last: he is now one rank behind.
Task<> VSLChipmasterService::Celebrate(std::int32_t from, std::int32_t to) {
  co_await EndWith(this);
  const auto board = co_await FetchLeaderboard(false);
  VSLChipmasterOvertake overtake{.From = from, .To = to};
  // Rank to + 1 has index to: after a rise to 4 the passed player is at index 4, rank 5. If the
  // list is too short or no profile comes, the toaster does without a name.
  if (board && to < std::ssize(board->leaderboard)) {
    if (const auto passed = co_await FetchProfileData(board->leaderboard[to].cid)) overtake.Passed = *passed;
  }
  // A further move during the fetches makes this one out of date, and a further rise has its own
  // call.
  if (_status && _status->position == to) {
    DialogsManager::Instance()->AddToasterToQueue(VSLDialogsEnum::chipmaster_overtake_toaster, Boxed(overtake));
  }
}

}  // namespace Vostrel
