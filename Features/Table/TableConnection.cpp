/*
 * Keeps the player's seat in step with the server from joining to leaving, also when the
 * connection is cut. SetGameEvents switches the work at a table on and off, along with its
 * heartbeat, timers and unanswered move. States of the table arrive in OnGotPokerUpdate, which
 * watches for a lost seat and restarts the timer that asks for the next state. Leaving repeats the
 * sit-out until it is answered, then GoOn joins the next table or returns to the lobby. The reason
 * for a lost seat is stored first and told to the player later by TellSeatLost.
 */
#include "Features/Table/TableConnection.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/AtStart.h"
#include "App/Lobby/LobbyStep.h"
#include "App/Screens/HUDManager.h"
#include "App/Server/Requests.h"
#include "App/Session/LoginPart.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/DRKException.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Events/VSLAlertEvents.h"
#include "Core/Events/VSLTableEvents.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Preferences.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/GameManager.h"
#include "Features/Table/JoinTableManager.h"
#include "Features/Table/Reboosts.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

constexpr double kHeartbeat = 60, kSitoutRepeat = 2;
constexpr float kShortestResend = 0.2f;
constexpr int kSitoutTries = 30;

const VSLAlertTextData kMissedTurns{
    "Are you still there?",
    "You missed your turn, so your hand was folded and your seat is free again. All your other chips came back with you.", "I'm back"};
const VSLAlertTextData kNoChips{"You were out of chips", "Nobody can keep a seat without chips for long, so yours is free again.", "OK"};
const VSLAlertTextData kTableClosed{"This table has closed", "All your chips came back with you.", "OK"};
// He closed the game at the table, which then lost him for either reason.
const VSLAlertTextData kWasAway{"Your seat is free again", "You were away for too long. All your other chips came back with you.",
                                "I'm back"};

void Send(VSLNetworkEnum type) { AppManager::Instance()->Send(type); }

void RejoinGame(std::int32_t gameId) {
  JoinTableManager::Instance()->SendJoinTable({.gameId = gameId, .joinType = std::string(GameEnum::JOIN_GAME_TYPE_REJOIN)});
}

// Every table gets all three flags anew, so one that is not in the lists is hidden and inactive
// afterwards.
void OnGotActiveTables(const UpdateActiveTablesResponse& response) {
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

void TableConnection::Describe(Description<TableConnection>& d) { d.Base<VSLSingleton<TableConnection>>(); }

void TableConnection::Init() {
  World::SurviveScenes(GetNode());
  AppManager::Instance()->onRequestSent.Add(this, &TableConnection::OnRequestSent);
  Hud().onBackToLobby.Add(this, &TableConnection::GiveSeatBack);
  if (const auto socket = VSLSocketIOHandler::Instance()) {
    socket->On("disconnect", this, &TableConnection::OnDisconnect);
    socket->OnClearSocket.Add(this, [this] { SetGameEvents(false, true); });
  }
  if (!EventsService) return;
  EventsService->AddEventListener<VSLOnSocketReconnectEvent>(this, &TableConnection::OnReconnected);
  EventsService->AddEventListener(this, &TableConnection::OnBackFromAway);
}

void TableConnection::SetGameEvents(bool isOn, bool isClearData) {
  // Just a change has an effect. Once the events are off, another call to switch them off does not
  // clear the game data either, whatever isClearData says.
  if (_isGameOn == isOn) return;
  _isGameOn = isOn;
  VSLSocketIOHandler::Instance()->UpdateGameEvents(isOn);
  _heartbeat.Stop();
  if (isOn) {
    _heartbeat = StartRoutine(Heartbeat());
    return;
  }
  if (isClearData) Table().ClearGameData();
  _pokerUpdateTimer.Stop();
  ClearResponseTimerFlag();
  // The resend routine reads _move, so it has to stop before _move is emptied.
  _resend.Stop();
  _move.reset();  // after a rejoin the table's state tells whether the move arrived
}

Routine TableConnection::Heartbeat() {
  for (;;) {
    co_await Seconds(kHeartbeat);
    Send(VSLNetworkEnum::HEARTBEAT);
  }
}

// ---- Joining

void TableConnection::OnTableJoined(const JoinGameResponse& response, bool isSameTable) {
  VSLLogger::Log("CheckJoinGame joinType: " + response.join_data.joinType);
  SetGameEvents(true);
  _loading.reset();
  const auto table = GameManager::Instance();
  if (!table || !Hud().IsInsideGame()) {
    Hud().ShowScreen(VSLScreensEnum::GAME);
  } else {
    // After a rejoin at the same table the screen keeps what it shows, while another table starts
    // afresh. In both cases the state is asked for next.
    if (!isSameTable) table->BeginAnew();
    Send(VSLNetworkEnum::POKER);
  }

  if (!response.reboost) return;
  const auto currencies = VSLCurrenciesService::Instance();
  currencies->TrySetCurrencyAmount(VSLCurrency::reboosts, response.reboost->amount);
  Models().UpdateReboostActive(response.reboost->active);
  Hud().UpdateScreen(VSLScreensEnum::GAME, *response.reboost);
  if (currencies->HasCurrency(VSLCurrency::reboosts)) Reboosts::RequestReboostAmount();
}

bool TableConnection::NeedsMoreChipsToPlay() const {
  const auto& player = Models().playerModel;
  // A player who sits alone needs no chips yet, since there is nobody to play against.
  return player && !player->HasChipsAtTable() && Table().gameData && Table().gameData->players.size() > 1;
}

// A player who is all in has no chips either, but must see how his hand ends.
bool TableConnection::IsBroke() const { return NeedsMoreChipsToPlay() && !Models().playerModel->hasCards; }

void TableConnection::OfferRebuy() {
  if (_isLeaving || !IsBroke()) return;
  if (const auto table = GameManager::Instance()) table->ShowBuyInDialog();
}

// ---- The state of the table

// Uncovers the table once the server can be reached, or after a while.
Routine TableConnection::ResponseTimer() {
  // Counts whole seconds and looks at the connection after each one. With a setting of 10 and no
  // connection the table is uncovered after 10 seconds.
  for (auto left = Models().configData.responseTimer; left > 0; --left) {
    co_await Seconds(1);
    if (VSLSocketIOHandler::IsSocketConnected) break;
  }
  _loading.reset();
}

// Starts the response timer for the requests whose answers show that the server is there.
void TableConnection::OnRequestSent(VSLNetworkEnum type) {
  if (type != VSLNetworkEnum::POKER && type != VSLNetworkEnum::HEARTBEAT) return;
  ClearResponseTimerFlag();
  _responseTimer = StartRoutine(ResponseTimer());
}

// Each state of the table stops this timer and normally starts it again, so the request goes out
// just when no state has come for that long.
Routine TableConnection::PokerUpdateTimer() {
  co_await Seconds(Models().configData.responseTimer);
  VSLLogger::Log("===>>> PokerUpdateTimer OVER");
  Send(VSLNetworkEnum::POKER);
}

void TableConnection::OnGotPokerUpdate(const PokerResponse& response) {
  ClearResponseTimerFlag();
  _pokerUpdateTimer.Stop();
  if (response.IsError()) {
    _seatLost = kTableClosed;
    return Leave();
  }
  if (response.gameID != Models().curGameId) {
    return VSLLogger::Log(
        Format("OnGotPokerUpdate diffrent gameID: {0} ModelsManager.instance.curGameId: {1}", response.gameID, Models().curGameId));
  }

  const auto hand = response.Hand();
  // The same stage can be reported several times; comparing it with the last one logs the start of
  // a hand once.
  if (hand == GameEnum::GAME_HAND_DEAL_PLAYERS_CARDS && _lastHand != hand) {
    using enum VSLDataKey;
    AnalyticsManager::LogEvent(VSLEventNames::game_start, {{game_id, response.gameID},
                                                           {game_number, response.gameNo},
                                                           {chips, Models().playerModel ? Models().playerModel->potOnTable : 0},
                                                           {table_id, Models().curTableId},
                                                           {seat, Table().joinedGameData ? Table().joinedGameData->seat : 0}});
  }
  _lastHand = hand;

  if (!Table().CreateGameData(response, true)) return;
  if (Table().IsPlayerOut()) return OnSeatLost();
  _loading.reset();
  // As long as the state still shows the turn that was answered, the move may not have arrived and
  // the resending goes on. Any other state ends it.
  if (!Table().isPlayerTurn() || !IsMoveOfThisHand()) {
    _resend.Stop();
    _answered = {};  // a raise may bring the turn back in the same round
  }
  if (Table().gameData->players.size() != 1) _pokerUpdateTimer = StartRoutine(PokerUpdateTimer());
}

void TableConnection::OnSeatLost() {
  const auto& player = *Models().playerModel;
  // The order matters: without a place at the table the chips say nothing. A player who still has
  // chips there lost his seat by missing turns, otherwise by running out.
  _seatLost = player.playerIndex == -1 ? kTableClosed : player.HasChipsAtTable() ? kMissedTurns : kNoChips;
  AppManager::Instance()->CloseAllPopupsAndDialogs();
  Leave();
}

Routine TableConnection::ReturnToSeat() {
  // An empty value means there is nothing to return to, 0 that the seat is gone, and any other
  // number is the game to rejoin. Taking the value out makes this happen once. After a rejoin no
  // reason is told here.
  if (const auto game = std::exchange(_keptGame, std::nullopt)) {
    if (*game != 0) {
      RejoinGame(*game);
      co_return co_await Until([] { return !JoinTableManager::Instance()->IsJoining(); });
    }
    _seatLost = kWasAway;
  }
  co_await TellSeatLost();
}

Routine TableConnection::TellSeatLost() {
  const auto why = std::exchange(_seatLost, std::nullopt);
  if (!why) co_return;
  // The flag is shared because the alert's callback may outlive this routine. Whoever awaits the
  // routine goes on after the player has closed the alert.
  const auto isRead = std::make_shared<bool>(false);
  const Callback<> close([isRead] { *isRead = true; });
  GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnAlertEvent(*why, VSLAlertPopupType::Generic, {}, close, true));
  while (!*isRead) co_await NextFrame();
}

// ---- Moves

bool TableConnection::IsMoveOfThisHand() const {
  const auto& game = Table().gameData;
  return game && IsAnswered(game->turn);
}

bool TableConnection::SendGameActions(PlayerMove move, const GameModel::Turn& turn) {
  const auto& game = Table().gameData;
  if (!VSLSocketIOHandler::IsSocketConnected || !game || !Table().isPlayerTurn()) return false;
  // The caller passes the turn that the player saw. If the table has moved on since, or this turn
  // was answered before, the move is dropped.
  if (!game->turn.IsSameAs(turn) || IsAnswered(turn)) return false;
  _answered = turn;
  // The number grows while a move is unanswered and starts again at 0 after an answer. If a second
  // move goes out before the first is answered, it gets 1.
  const auto requestId = _move ? _move->lastMoveRequestId + 1 : 0;
  _move = VSLLastGameActionRequestData{MoveName(move.move), move.amount, requestId, turn.stage, turn.gameNo};
  AppManager::Instance()->Send(VSLNetworkEnum::PLAYER_MOVE, *_move);
  _resend.Stop();
  if (Models().configData.isActionResendEnabled) _resend = StartRoutine(ResendPlayerMove());
  return true;
}

Routine TableConnection::ResendPlayerMove() {
  // A missing or tiny setting would flood the server, so at least 0.2 seconds pass between two
  // sends.
  const float pause = std::max(kShortestResend, Models().configData.actionResponseTimeOut);
  for (;;) {
    co_await Seconds(pause);
    if (!IsMoveOfThisHand() || Table().gameData->turn.SecondsLeft() <= 0) co_return;
    // The repeat carries the same request number as the first send.
    AppManager::Instance()->Send(VSLNetworkEnum::PLAYER_MOVE, *_move);
  }
}

void TableConnection::OnPlayerMove(const PlayerMoveResponse& response) {
  _resend.Stop();
  // An answer to an older request leaves the newer move in place: 0 does not clear a move with
  // number 1.
  if (_move && response.request_id >= _move->lastMoveRequestId) _move.reset();
}

// Gifts that the player often makes stand first in his list.
void TableConnection::SendGiftToPlayer(const BuyGiftRequest& gift) {
  const auto popularity = "GIFT_POPULARITY_" + std::to_string(gift.giftId);
  // The count grows before the list is sorted, so this gift already counts in the new order.
  Preferences::SetInt(popularity, Preferences::GetInt(popularity) + 1);
  Table().ResortGiftList();
  AppManager::Instance()->Send(VSLNetworkEnum::BUY_GIFT, gift);
}

// ---- Leaving

void TableConnection::Leave() {
  _loading.emplace();
  GiveSeatBack();
  // While a sit-out is under way, its answer or the last try calls GoOn. Without a seat to give
  // back nobody else would, so it happens here.
  if (!_isLeaving) GoOn();
}

// Since the connection was cut he may not have seen the time run out.
void TableConnection::OnOfferOver() {
  if (!_isGameOn || !VSLSocketIOHandler::IsSocketConnected) _seatLost = kNoChips;
}

// Gives up a seat without waiting for the answer. The sit-out is counted, so OnSitout takes its
// answer for a late one and leaves the present table alone.
void TableConnection::LeaveUnheard() {
  Send(VSLNetworkEnum::SITOUT);
  ++_sitoutsOut;
  Send(VSLNetworkEnum::GET_BALANCE);
}

void TableConnection::GiveSeatBack() {
  SetGameEvents(false, true);
  // A second call while leaving must not start another round of sit-outs.
  if (_isLeaving || Models().curGameId == 0) return;
  // The seat of an unanswered join is given back too.
  if (const auto joining = JoinTableManager::Instance(); joining->TakeUnanswered()) joining->StopJoining();
  _isLeaving = true;
  _leaving = StartRoutine(AskToLeave());
}

void TableConnection::GoOn() {
  if (!JoinTableManager::Instance()->JoinNext() && Hud().IsInsideGame()) Hud().BackToLobby();
  _loading.reset();
}

// Just sends over a live connection count as tries, so waiting offline uses none up. Thirty sends
// two seconds apart take about a minute; after that the player goes on without an answer.
Routine TableConnection::AskToLeave() {
  for (int i = 0; i < kSitoutTries;) {
    if (VSLSocketIOHandler::IsSocketConnected) {
      Send(VSLNetworkEnum::SITOUT);
      ++_sitoutsOut;
      ++i;
    }
    co_await Seconds(kSitoutRepeat);
  }
  _isLeaving = false;
  Table().ResetGameData();
  GoOn();
}

void TableConnection::OnSitout(const SitoutResponse& response) {
  // Each repeated sit-out is answered, perhaps when the player already sits elsewhere.
  const bool isLate = !_isLeaving && _sitoutsOut > 0;
  // Lateness is decided before the count drops. After three sends the first answer ends the
  // leaving and leaves 2; the next two are ignored and bring the count to 0. A sit-out that comes
  // then is the server's own and is handled.
  if (_sitoutsOut > 0) --_sitoutsOut;
  if (isLate || (!_isLeaving && response.IsError())) return;
  _leaving.Stop();
  _isLeaving = false;
  UpdateActiveTables();
  if (response.IsError()) LeaveUnheard();  // he may still have his seat
  Table().UpdateOnSitOut(response);
  SetGameEvents(false, true);
  GoOn();
  // The balance is asked for unless another join is under way and the answer carried sit-out data.
  if (!JoinTableManager::Instance()->IsJoining() || !response.sitout_data) Send(VSLNetworkEnum::GET_BALANCE);
  if (EventsService) EventsService->InvokeVSLEvent(VSLOnSitoutEvent());
}

// A failed request is logged and leaves the tables' flags as they were. OnSitout does not wait for
// the result.
Task<> TableConnection::UpdateActiveTables() {
  const std::int32_t known = Models().lobbyData ? Models().lobbyData->currentTableConfigId : 0;
  const auto answer =
      co_await Ask<UpdateActiveTablesResponse>("update_active_tables", {{"current_config_id", Boxed(known)}}, FieldNameJson());
  if (answer) OnGotActiveTables(*answer);
  else VSLLogger::LogException(DRKException("UpdateActiveTables request failed with message " + answer.error.Message));
}

// ---- News of the connection

void TableConnection::OnDisconnect() {
  // Answers to earlier sit-outs are lost with the connection. If they stayed counted, the next
  // sit-out from the server would pass for a late one.
  _sitoutsOut = 0;
  _pokerUpdateTimer.Stop();
  if (const auto table = GameManager::Instance(); table && _isGameOn) table->ShowReconnection(true);
}

void TableConnection::Rejoin() {
  if (_isLeaving) return;
  if (Models().curGameId == 0) return GoOn();  // he was between two tables
  RejoinGame(Models().curGameId);
}

void TableConnection::OnReconnected() {
  // This is read first because SetGameEvents can clear the table data that IsBroke looks at.
  const bool needsChips = IsBroke();
  // The events go off so that OnTableJoined can switch them on again as a real change, with a new
  // heartbeat.
  SetGameEvents(false);
  if (!Models().isInsideGame) {
    // The server may have given him a seat although the answer to the join was lost, so that seat
    // is given back.
    if (JoinTableManager::Instance()->TakeUnanswered()) LeaveUnheard();
    return;
  }
  if (_isLeaving) {
    // A restart sends the sit-out at once and with all its tries, instead of sitting out the rest
    // of a pause.
    _leaving.Stop();
    _leaving = StartRoutine(AskToLeave());
    return;
  }
  const auto table = GameManager::Instance();
  // Without chips a rejoin would not let him play, so the buy-in comes first.
  if (needsChips && table) {
    table->ShowReconnection(false);
    Hud().ClearLoader();
    return table->ShowBuyInDialog();
  }
  Rejoin();
  if (table) table->ShowReconnection(true);
}

void TableConnection::OnBackFromAway(const VSLOnBackFromAwayEvent& event) {
  if (_isGameOn) Send(VSLNetworkEnum::HEARTBEAT);
  const auto popups = FindService<IVSLPopupService>();
  if (!Hud().IsInsideGame() || (popups && popups->IsPopupActive("out_of_chips"))) return;
  // After a short absence the screen and the turn's timer are refreshed and the seat is kept; a
  // longer one needs a rejoin.
  if (event.Seconds <= Models().configData.backgroundTimer) {
    Hud().UpdateScreen(VSLScreensEnum::GAME);
    if (const auto game = GameManager::Instance()) game->UpdatePlayerTurnTimer();
    return;
  }
  VSLLogger::Log("app was minimized for too long!!!");
  Rejoin();
  // Rejoin may have returned without joining, and then nothing would be there to uncover the
  // table.
  if (JoinTableManager::Instance()->IsJoining()) _loading.emplace();
}

namespace {
const AtStart start{[] { TableConnection::Instance(); }};
const LobbyStep returning{LobbyStart::RegistrationReward, [] { return TableConnection::Instance()->ReturnToSeat(); }};

// Where the player still has a seat.
struct ActiveTable {
  // The id from the login is handed on by OnLogin, and ReturnToSeat acts on it when its lobby step
  // comes.
  std::int32_t gameId = 0;
  static void Describe(Description<ActiveTable>& d);
};
FIELDS(ActiveTable, &T::gameId)

void OnLogin(const ActiveTable& table) { TableConnection::Instance()->OnSeatKept(table.gameId); }
const LoginPart<ActiveTable> login{"active_table", OnLogin};
}  // namespace

}  // namespace Vostrel
