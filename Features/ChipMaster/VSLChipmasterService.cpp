#include "Features/ChipMaster/VSLChipmasterService.h"

#include "App/AppManager.h"
#include "App/Dialogs/DialogTemplates.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Events/EventIcons.h"
#include "App/Lobby/LobbyStep.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Events/VSLAlertEvents.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Helpers/GrowingPause.h"
#include "Core/Items/IVSLItemsService.h"
#include "Core/Helpers/VSLPlayerUtils.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Server/ServerPush.h"
#include "Core/Server/VSLSocketIOHandler.h"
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

// ---- Where the rest of the game meets it

VSLChipmasterService* ChipMaster() {
  return dynamic_cast<VSLChipmasterService*>(FindService<IVSLChipmasterService>().Get());
}

void OnStatus(const VSLChipmasterResponse& status) {
  if (auto* chipMaster = ChipMaster()) chipMaster->OnStatusReceived(status);
}
const ServerPushes pushes{{"chipmaster", WirePush<OnStatus>}};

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
  _event.opensAnyway = [this] { return _status && _status->metadata->popup_policy != VSLChipmasterPopupPolicy::never; };
  _eventsService->AddEventListener<VSLOnUserLoggedInEvent>(this, &T::RequestStatusRefresh);
  _eventsService->AddEventListener<VSLOnSocketReconnectEvent>(this, &T::RequestStatusRefresh);
  _eventsService->AddEventListener(this, &T::OnTableUpdate);
  if (const auto connection = VSLSocketIOHandler::Instance()) connection->On("disconnect", this, &T::OnDisconnect);
  OnInitComplete();
}

// ---- How it stands

// Its answer is a push, too.
Task<> VSLChipmasterService::AskForStatus() {
  co_await EndWith(this);
  if (std::exchange(_isAsking, true)) co_return;
  for (GrowingPause pause; VSLPlayerUtils::HasPlayer(); co_await RealSeconds(pause.Next())) {
    const auto& player = *Models().playerModel;
    const auto answer = co_await Ask<VSLChipmasterResponse>("chipmaster", {{"displayName", Boxed(player.playerDisplay)},
                                                                  {"country", Boxed(player.country)},
                                                                  {"level", Boxed(player.playerLevel)}});
    if (answer) break;
  }
  _isAsking = false;
}

void VSLChipmasterService::RefreshStatusOnHashChange(const std::string& hash) {
  if (hash != VSLChipmasterMetaData::SavedHash()) AskForStatus();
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
  if (before && _status->state < before->state) _rankSeen = 0;  // another event
  if (_rankSeen == 0) _rankSeen = _status->position;
  _event.Run(_status->metadata->Looks(), _status->time_left);
  if (isStep(live, live) && before->position != _status->position) return OnMoved(before->position, 0);
  ResponseReceivedAction.SafeInvoke();
  if (!isStep(buy_in, live)) return;
  ClosePopups();
  ShowPopup(true);  // at the table between two hands
}

void VSLChipmasterService::OnContent() {
  _settings = _event.Content()->Load<VslChipmasterLocalSettings>("ChipmasterLocalSettings");
  if (std::exchange(_isOfferDue, false)) ShowPopup(true);
}

void VSLChipmasterService::OnEnded() {
  ClosePopups();
  _status.reset();
  _settings = nullptr;
  _rankSeen = 0;
}

void VSLChipmasterService::OnTimeOver() {
  if (_status && !_status->IsEventFinished()) AskForStatus();
}

void VSLChipmasterService::OnDisconnect() { ClosePopups(); }

// ---- Its popups

void VSLChipmasterService::OnLobbyReady(bool isFirst) {
  using enum VSLChipmasterPopupPolicy;
  const auto policy = _status ? _status->metadata->popup_policy : never;
  if (policy == never || (policy == appload && !isFirst)) return;
  if (IsFeatureEnabled()) ShowPopup(true);
  else _isOfferDue = true;
}

void VSLChipmasterService::ShowPopup(bool isByItself) {
  if (!IsFeatureEnabled()) return;
  if (_status->state == VSLChipmasterEventState::past_event) return VSLLogger::LogError("Feature disabled but trying to show POPUP.");
  const auto& id = _status->state == VSLChipmasterEventState::buy_in ? ASSET_NAME_BUYIN_POPUP : ASSET_NAME_LEADERBOARD_POPUP;
  if (_popupService->IsPopupActive(id)) return;
  const auto popup = std::make_shared<VSLBasePopupData>();
  _event.FillPopup(*popup, isByItself);
  popup->PopupID = id;
  popup->PopupAssetName = _event.Looks().bundle_name + "/" + popup->PopupID;
  popup->PopupCategory = VSLPopupCategory::Feature;
  popup->CloseActions.Add(this, &VSLChipmasterService::RequestStatusRefresh);
  _popupService->AddPopupToDisplayQueue(popup);
}

void VSLChipmasterService::ClosePopups() {
  _popupService->RemovePopupsFromQueueByID(ASSET_NAME_BUYIN_POPUP);
  _popupService->RemovePopupsFromQueueByID(ASSET_NAME_LEADERBOARD_POPUP);
  _eventsService->InvokeVSLEvent(VSLChipmasterClosePopupsEvent());
}

// ---- The ranking

Task<IVSLChipmasterService::Leaderboard> VSLChipmasterService::FetchLeaderboard(bool isRequestFullData) {
  co_await EndWith(this);
  for (int left = _settings ? _settings->LeaderboardDownloadRetryTimes : -1; left >= 0 && IsFeatureEnabled(); --left) {
    const auto asking = Ask<VSLChipmasterLeaderboardResponse>(
        "chipmaster_leaderboard", {{"bid", Boxed(_status->bucket_data.id)}, {"is_full", Boxed(isRequestFullData)}});
    const double end = Clock::RealTime() + std::max(0.1f, _settings->LeaderboardDownloadRetryDelay);
    co_await Until([asking, end] { return (asking.IsDone() && asking.Result()) || Clock::RealTime() > end; });
    if (!asking.IsDone() || !asking.Result()) continue;
    const auto board = *asking.Result();
    RefreshStatusOnHashChange(board.hash);
    if (_status && _status->position != board.position) OnMoved(std::exchange(_status->position, board.position), 0);
    co_return board;
  }
  VSLLogger::LogError("Failed to download leaderboard");
  co_return std::nullopt;
}

// It may have got through though no answer came.
Task<bool> VSLChipmasterService::SendClaimRequest() {
  co_await EndWith(this);
  const auto hold = _event.Hold();
  if (_status && _status->state == VSLChipmasterEventState::past_event) {  // it is his already
    Give(std::exchange(_status->reward, {}), _status->updatedXpLevel);
    AskForStatus();
    co_return true;
  }
  const auto answer = co_await Ask<VSLChipmasterClaimResponse>("chipmaster_claim_reward");
  if (answer) {
    if (_status) _status->is_claimable = false;
    Give(answer->Rewards, answer->updated_xp_level);
  } else if (!answer.reply) {
    AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
  }
  AskForStatus();
  co_return bool(answer);
}

void VSLChipmasterService::Give(const std::vector<VSLItemBaseData>& rewards, float level) {
  if (rewards.empty()) return;
  if (rewards.front().ItemType != VSLItemType::Xp) return GetService<IVSLItemsService>()->RewardsClaimed(rewards);
  const auto& player = *Models().playerModel;
  const float before = static_cast<float>(player.playerLevel) + player.playerLevelPrg;
  Hud().RewardExperience(level - before, {.duration = _settings ? _settings->PrizeAnimationDuration : 1});
}

void VSLChipmasterService::OnMoved(std::int32_t before, std::int64_t gain) {
  const auto rank = _status->position;
  RankMoved.SafeInvoke(gain, before, rank);
  ResponseReceivedAction.SafeInvoke();
  if (rank > 0 && rank < before && !_popupService->IsPopupActive(ASSET_NAME_LEADERBOARD_POPUP)) Celebrate(before, rank);
}

// ---- At the table

void VSLChipmasterService::OnTableUpdate(const VSLOnGameUpdateEvent& event) {
  if (!event.IsPrivateTable) _event.Refresh();
  else if (const auto icon = _event.TableIcon()) RemoveEventIcon(*icon);
  OnTableState();
}

// Who has won is told by a notice. The others look where they stand now.
void VSLChipmasterService::OnTableState() {
  const auto& game = Table().gameData;
  if (!game || game->hand != kHandOver || game->gameNo == _handSeen || !Table().joinedGameData) return;
  _handSeen = game->gameNo;
  const auto* own = game->GetPlayerOnTable(Table().joinedGameData->seat);
  if (own && own->potwin == 0) RefreshPosition();
}

Task<> VSLChipmasterService::RefreshPosition() {
  co_await EndWith(this);
  if (!IsFeatureEnabled() || !_status->IsPlayerSignedUp()) co_return;
  const auto url = Format(_status->metadata->cache_service_url, VSLPlayerUtils::GetCID(), _status->bucket_data.id);
  const auto answer = co_await Http::Get(url).Timeout(std::chrono::seconds(static_cast<int>(_settings->PositionRequestTimeout))).Answer();
  if (!answer.IsSuccess()) co_return VSLLogger::LogWarning(answer.Problem());
  VSLChipmasterPositionResponse found;
  if (!FieldNameJson().Read(answer.body, found) || !_status || found.position == _status->position) co_return;
  OnMoved(std::exchange(_status->position, found.position), 0);
}

void VSLChipmasterService::OnChipmasterTableNotice(const VSLChipmasterTableNotice& notice) {
  if (!IsFeatureEnabled()) return;
  RefreshStatusOnHashChange(notice.notice_data.hash);
  for (const auto& entry : notice.notice_data.response) {
    if (entry.cid != VSLPlayerUtils::GetCID() || !_status || _status->IsEventFinished()) continue;
    _status->items = entry.updated_items;
    if (entry.registration_data) OnStatusReceived(*entry.registration_data);
    else OnMoved(std::exchange(_status->position, entry.position), entry.gain);
  }
}

Node* VSLChipmasterService::MakeOvertakeToaster(Node& parent) const {
  const auto toaster = IsFeatureEnabled() ? _event.Content()->Load<Node>("OvertakeToaster") : nullptr;
  return toaster ? &toaster->Copy(&parent) : nullptr;
}

// The one who was passed last stands right behind now.
Task<> VSLChipmasterService::Celebrate(std::int32_t from, std::int32_t to) {
  co_await EndWith(this);
  const auto board = co_await FetchLeaderboard(false);
  VSLChipmasterOvertake overtake{.From = from, .To = to};
  if (board && to < std::ssize(board->leaderboard)) {
    if (const auto passed = co_await FetchProfileData(board->leaderboard[to].cid)) overtake.Passed = *passed;
  }
  if (_status && _status->position == to) {
    DialogsManager::Instance()->AddToasterToQueue(VSLDialogsEnum::chipmaster_overtake_toaster, Boxed(overtake));
  }
}

}  // namespace Vostrel
