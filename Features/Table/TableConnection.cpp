#include "Features/Table/TableConnection.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/GameEnum.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/DRKException.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Events/VSLTableEvents.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Features/Table/GameManager.h"
#include "Features/Table/JoinTableManager.h"

namespace Vostrel {
namespace {

constexpr double kHeartbeat = 60, kSitoutRepeat = 2, kDelayBeforeRejoin = 1;
constexpr float kShortestResend = 0.2f;
constexpr int kSitoutTries = 30;

ModelsManager& Models() { return *ModelsManager::Instance(); }
void Send(VSLNetworkEnum type) { AppManager::Instance()->Send(type); }
void ClearLoader() {
  if (const auto hud = HUDManager::Instance()) hud->ClearLoader();
}

// Reports what went wrong with a list that the lobby can do without for now.
void OnActiveTablesFailed(const std::string& message) {
  VSLLogger::LogException(DRKException("UpdateActiveTables request failed with message " + message));
}

void OnGotActiveTables(const UpdateActiveTablesResponse& response) {
  if (response.IsError()) return OnActiveTablesFailed(response.error->message);
  const auto& lobby = Models().lobbyData;
  if (!lobby) return;
  const auto has = [](const auto& ids, std::int32_t id) { return std::ranges::find(ids, id) != ids.end(); };
  lobby->currentTableConfigId = response.tables_config_id;
  for (auto& table : lobby->tables) {
    table.isVisible = has(response.visibleTableIds, table.tableId);
    table.isActive = has(response.tableIds, table.tableId);
    table.isRecommended = table.tableId == response.recommended_table;
  }
}

}  // namespace

void TableConnection::Init() { World::SurviveScenes(GetNode()); }

void TableConnection::SetGameEvents(bool isOn, bool isClearData) {
  if (_isGameOn == isOn) return;
  _isGameOn = isOn;
  VSLSocketIOHandler::Instance()->UpdateGameEvents(isOn);
  _heartbeat.Stop();
  if (isOn) {
    _heartbeat = StartRoutine(Heartbeat());
    return;
  }
  if (isClearData) Models().ClearGameData();
  ClearPokerUpdateTimeout();
  ClearResponseTimerFlag();
}

Routine TableConnection::Heartbeat() {
  for (;;) {
    co_await Seconds(kHeartbeat);
    Send(VSLNetworkEnum::HEARTBEAT);
  }
}

// ---- Joining

void TableConnection::OnTableJoined(const JoinGameResponse& response) {
  const auto& joinType = response.join_data.joinType;
  VSLLogger::Log("CheckJoinGame joinType: " + joinType);
  const auto hud = HUDManager::Instance();
  const auto table = GameManager::Instance();
  const bool isOtherTable = joinType == GameEnum::JOIN_GAME_TYPE_REJOIN || joinType == GameEnum::JOIN_GAME_TYPE_JUMP;
  if (table && Models().isInsideGame && isOtherTable) table->Clear();
  SetGameEvents(true);
  Models().IsJoiningTable = false;
  if (hud && hud->curScreenType == VSLScreensEnum::GAME && table) {
    hud->ClearLoader();
    Send(VSLNetworkEnum::POKER);
  } else if (hud) {
    hud->ShowScreen(VSLScreensEnum::GAME);
  }

  if (!response.reboost) return;
  const auto currencies = VSLCurrenciesService::Instance();
  currencies->TrySetCurrencyAmount(VSLCurrency::reboosts, response.reboost->amount);
  Models().UpdateReboostActive(response.reboost->active);
  if (hud) hud->UpdateScreen(VSLScreensEnum::GAME, *response.reboost);
  const bool isReboostEnabled = Models().lobbyData && Models().lobbyData->isReboostEnabled;
  if (isReboostEnabled && currencies->HasCurrency(VSLCurrency::reboosts)) Send(VSLNetworkEnum::REBOOST_AMOUNT);
}

bool TableConnection::NeedsMoreChipsToPlay() const {
  const auto& player = Models().playerModel;
  return player && player->potOnTable == 0 && player->lbet == 0 && Models().gameData &&
         Models().gameData->players.size() > 1;
}

// ---- The state of the table

// Takes the loader away once the server can be reached, or after a while.
Routine TableConnection::ResponseTimer() {
  for (auto left = Models().configData.responseTimer; left > 0; --left) {
    co_await Seconds(1);
    if (VSLSocketIOHandler::IsSocketConnected) break;
  }
  ClearLoader();
}

void TableConnection::OnRequestSent() {
  ClearResponseTimerFlag();
  _responseTimer = StartRoutine(ResponseTimer());
}

Routine TableConnection::PokerUpdateTimer() {
  _secondsToPokerRequest = static_cast<float>(Models().configData.responseTimer);
  for (; _secondsToPokerRequest > 0; --_secondsToPokerRequest) co_await Seconds(1);
  VSLLogger::Log("===>>> PokerUpdateTimer OVER");
  Send(VSLNetworkEnum::POKER);
}

void TableConnection::ClearPokerUpdateTimeout() {
  _pokerUpdateTimer.Stop();
  if (const auto hud = HUDManager::Instance()) hud->UpdateScreen(VSLScreensEnum::GAME, _secondsToPokerRequest);
}

void TableConnection::OnGotPokerUpdate(const PokerResponse& response) {
  ClearResponseTimerFlag();
  ClearPokerUpdateTimeout();
  const auto hud = HUDManager::Instance();
  if (response.IsError()) {
    if (hud) hud->BackToLobby();
    return;
  }
  auto& models = Models();
  if (response.gameID != models.curGameId) {
    return VSLLogger::Log(Format("OnGotPokerUpdate diffrent gameID: {0} ModelsManager.instance.curGameId: {1}",
                                 response.gameID, models.curGameId));
  }

  const auto hand = response.Hand();
  OnGotPokerAction.SafeInvoke(hand, response.tablecards);
  if (hand == GameEnum::GAME_HAND_DEAL_PLAYERS_CARDS && _lastHand != hand) {
    using enum VSLDataKey;
    AnalyticsManager::LogEvent(VSLEventNames::game_start,
                               {{game_id, response.gameID},
                                {game_number, response.gameNo},
                                {chips, models.playerModel ? models.playerModel->potOnTable : 0},
                                {table_id, models.curTableId},
                                {seat, models.joinedGameData ? models.joinedGameData->seat : 0}});
  }
  _lastHand = hand;

  // An unconfirmed move outlives the updates that come meanwhile.
  const auto move = models.gameData ? models.gameData->lastGameAction : std::nullopt;
  models.CreateGameData(response, true);
  if (!models.gameData) return;
  models.gameData->lastGameAction = move;
  if (hud) hud->ShowScreen(VSLScreensEnum::GAME);
  if (const auto table = GameManager::Instance(); table && table->IsReady()) ClearLoader();
  if (!models.isPlayerTurn() || !IsMoveOfThisHand()) _resend.Stop();
  if (models.gameData->players.size() != 1) _pokerUpdateTimer = StartRoutine(PokerUpdateTimer());
}

// ---- Moves

bool TableConnection::IsMoveOfThisHand() const {
  const auto& game = Models().gameData;
  return game && game->lastGameAction && game->lastGameAction->gameNumber == game->gameNo &&
         game->lastGameAction->handId == game->hand;
}

void TableConnection::SendGameActions(const std::string& action, std::int64_t bet) {
  const auto& game = Models().gameData;
  if (!game) return;
  auto& move = game->lastGameAction;
  const std::int32_t request = move ? move->lastMoveRequestId + 1 : 0;
  move = VSLLastGameActionRequestData{action, bet, request, game->hand, game->gameNo};
  Send(VSLNetworkEnum::PLAYER_MOVE);
  if (!Models().isActionResendEnabled()) return;
  _resend.Stop();
  _resend = StartRoutine(ResendPlayerMove());
}

Routine TableConnection::ResendPlayerMove() {
  const float pause = std::max(kShortestResend, Models().configData.actionResponseTimeOut);
  for (float left = static_cast<float>(Models().gameData->Timer) - pause;; left -= pause) {
    co_await Seconds(pause);
    if (left <= 0 || !IsMoveOfThisHand()) co_return;
    Send(VSLNetworkEnum::PLAYER_MOVE);
  }
}

void TableConnection::OnPlayerMove(const PlayerMoveResponse& response) {
  _resend.Stop();
  const auto& game = Models().gameData;
  if (!game || !game->lastGameAction) return;
  if (response.request_id >= game->lastGameAction->lastMoveRequestId) game->lastGameAction.reset();
}

// ---- Leaving

void TableConnection::SendSitout(std::int32_t gameToRejoin) {
  SetGameEvents(false, true);
  if (gameToRejoin) Models().rejoinGameId = gameToRejoin;
  if (_isSitoutSent || Models().curGameId == 0) return;
  _isSitoutSent = true;
  Send(VSLNetworkEnum::SITOUT);
}

void TableConnection::StartSitoutCoroutine() {
  _trySitout.Stop();
  _trySitout = StartRoutine(TrySitout());
}

Routine TableConnection::TrySitout() {
  for (int i = 0; i < kSitoutTries; ++i) {
    _isSitoutSent = false;
    SendSitout(Models().isNewTableFromTable ? Models().curGameId : 0);
    co_await Seconds(kSitoutRepeat);
  }
  if (const auto hud = HUDManager::Instance()) hud->BackToLobby(true);
}

void TableConnection::OnSitout(const SitoutResponse& response) {
  _trySitout.Stop();
  _isSitoutSent = false;
  UpdateActiveTables();
  auto& models = Models();
  models.UpdateOnSitOut(response);
  SetGameEvents(false, true);
  VSLLogger::Log(Format("models manager data on sitout: isNewTableFromTable: {0} rejoinGameId: {1}",
                        models.isNewTableFromTable, models.rejoinGameId));
  if (models.isNewTableFromTable) {
    JoinTableManager::Instance()->SendJoinTable(
        {.gameId = models.rejoinGameId, .joinType = std::string(GameEnum::JOIN_GAME_TYPE_NEW)});
  } else if (models.CheckForRejoinData()) {
    StartRoutine(DelayJoinGame());
  } else {
    if (const auto hud = HUDManager::Instance()) hud->ShowScreen(VSLScreensEnum::LOBBY);
    Send(VSLNetworkEnum::GET_BALANCE);
  }
  if (EventsService) EventsService->InvokeVSLEvent(VSLOnSitoutEvent());
}

Routine TableConnection::DelayJoinGame() {
  co_await Seconds(kDelayBeforeRejoin);
  JoinTableManager::Instance()->SendJoinTable(
      {.gameId = Models().curGameId, .buyin = Models().buyIn, .joinType = Models().joinType});
}

void TableConnection::UpdateActiveTables() {
  const auto& lobby = Models().lobbyData;
  const Callback<const UpdateActiveTablesResponse&> done = &OnGotActiveTables;
  const auto message = std::make_shared<VSLServerMessage<UpdateActiveTablesResponse>>(
      "update_active_tables", done,
      [](const VSLServerMessageError& error) { OnActiveTablesFailed(error.Message); }, false);
  message->AddParameter("current_config_id", lobby ? lobby->currentTableConfigId : 0);
  ServerCommunicationService::Instance()->SendMessage(message, true);
}

// ---- News of the connection

void TableConnection::OnDisconnect() {
  Models().IsJoiningTable = false;
  _pokerUpdateTimer.Stop();
  if (const auto table = GameManager::Instance(); table && _isGameOn) table->ShowReconnection(true);
}

void TableConnection::OnReconnected(std::int32_t secondsAway) {
  auto& models = Models();
  const bool needsChips = NeedsMoreChipsToPlay();
  SetGameEvents(false);
  _resend.Stop();
  if (!models.isInsideGame) return;
  const auto table = GameManager::Instance();
  if (_isSitoutSent) {
    VSLLogger::Log("AppManager ===>>> Send sitout again");
    return Send(VSLNetworkEnum::SITOUT);
  }
  if (needsChips) {
    const auto popups = GetService<IVSLPopupService>();
    const bool isOffered = DialogsManager::Instance()->IsShowing(VSLDialogsEnum::rebuy) ||
                           (popups && popups->IsPopupActive("out_of_chips"));
    if (table && !isOffered) table->ShowBuyInDialog();
    return ClearLoader();
  }
  JoinTableManager::Instance()->SendJoinTable(
      {.gameId = models.curGameId, .joinType = std::string(GameEnum::JOIN_GAME_TYPE_REJOIN)});
  if (!table) return;
  table->ShowReconnection(true);
  table->UpdatePlayerTurnTimer(secondsAway);
}

}  // namespace Vostrel
