/*
 * Keeps the poker screen in step with the table's state. The model's signal leads to UpdateData,
 * which restarts the SetData routine; that one compares the game number and stage with those last
 * drawn, and so resets the table, enters a new stage or merely refreshes the seats. Cards, bets,
 * pot and turn follow in that order. Initialize and Clear bracket a stay at a table, and the
 * fields at -1 mean that nothing has been drawn yet. Side games and rewards borrow the board and
 * the head of the screen through counters and an owner.
 */
#include "Features/Table/GameManager.h"

#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Server/LobbyResponses.h"
#include "App/Session/ModelsManager.h"
#include "App/TopBar/VSLTopBarManager.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/Hud/PotPanel.h"
#include "Features/Table/Hud/PromptsPanel.h"
#include "Features/Table/Panels/GameMenuPanel.h"
#include "Features/Table/Panels/RebuyOffer.h"
#include "Features/Table/Reboosts.h"
#include "Features/Table/TableArt.h"
#include "Features/Table/TableConnection.h"
#include "Features/Table/TableModel.h"
#include "Features/Table/TableMood.h"
#include "Features/Table/UIManager.h"

namespace Vostrel {
namespace {

const Registered<GameManager> registered;

constexpr float _reconnectionDelay = 1.75f, _sweepDelay = 0.5f, _potDelay = 1.2f;
constexpr std::int32_t _dealing = GameEnum::GAME_HAND_DEAL_PLAYERS_CARDS, _flop = GameEnum::GAME_HAND_FLOP,
                       _lastTurn = GameEnum::GAME_HAND_LAST_BETS, _end = GameEnum::GAME_HAND_SHOW_WINS;
constexpr std::int32_t kMaintenanceNotice = 10;  // minutes

// What a table is told beside its state, by type.
template <class T, auto Handler>
void News(GameManager& table, const Boxed& data) {
  // Every handler is offered every piece of news, so one of another type is simply passed over.
  const auto* news = data.As<T>();
  if (!news) return;
  if constexpr (std::invocable<decltype(Handler), GameManager&>) (table.*Handler)();
  else (table.*Handler)(*news);
}
void TextNews(GameManager& table, const Boxed& data) {
  const auto text = data.ToString();
  if (text == "maintenance_break" || text == "maintenance_over") table.ShowMaintenance(text == "maintenance_break");
}
constexpr void (*kNews[])(GameManager&, const Boxed&) = {
    News<PrivateGameInvitesModel, &GameManager::ShowInvitations>,
    TextNews,
};

// A player who has bet all that such a table allows can do no more either.
bool IsAllIn(const GameModel& game, const PlayerModel& player) {
  using namespace GameEnum;
  const auto most = game.tableData->maxraise;
  // A posted blind isn't a choice, so even one that reaches the limit leaves the player his move.
  // A limit of 0 counts as none.
  const bool isBlind = player.playerAction == GAME_ACTION_SB || player.playerAction == GAME_ACTION_BB;
  return player.playerAction == GAME_ACTION_ALLIN ||
         (!isBlind && Table().GameType() == VSLTableData::GameType::AllInFold && most > 0 && player.lbet >= most);
}

}  // namespace

// ---- The screen

void GameManager::OnStart() {
  Table().GotState.Add(this, [this] { UpdateData(); });
  Hud().SetScreen(*this);
  _topBarView = VSLTopBarManager::Instance()->TryGetOrCreateTopBarOfType(VSLTopBarType::poker_table, *_topBarParent);
}

void GameManager::Initialize(const Boxed& data) {
  BaseScreen::Initialize(data);
  // Set again here, since Clear drops it and BeginAnew runs both on the same screen.
  _instance = this;
  Models().isInsideGame = true;
  cardsController->Init();
  tableRoot->Show(Models().curTableId);
  gameUI->Hide();
  ResetTable();
  OnReady();
}

void GameManager::OnReady() {
  BaseScreen::OnReady();
  UpdateData();
}

// The faces stay until the next screen covers them.
void GameManager::Clear() {
  BaseScreen::Clear();
  // Stopped before the reset, or a waiting routine could draw the old table onto the cleared
  // screen.
  setDataCoroutin.Stop();
  ResetTable();
  for (const auto& [index, seat] : playersList) {
    if (seat->view) seat->view->ClearTimer();
  }
  // With -1 the next state counts as a new hand, whatever its number and stage.
  currentGameNo = currentHand = currentDealer = currentPlayerTurn = -1;
  _instance = nullptr;
}

// The top bar and the icons of events share the room between the upper faces.
void GameManager::UseHead(bool isUsed) {
  // Counted, as several users may overlap: the icons come back when the last one has finished.
  _headUses += isUsed ? 1 : -1;
  for (const auto& icons : {events, missionBar}) icons->SetActive(_headUses == 0);
}

// The table's top bar is only shown while a reward flies to it.
void GameManager::SetTopBarVisible(bool isVisible, Callback<> done) {
  // `done` is also called when nothing has to move, as a reward may be waiting for it.
  if (!_topBarView) return done.SafeInvoke();
  _topBarUses += isVisible ? 1 : -1;
  // Asked for again while the bar is still sliding in: this caller joins those who wait for its
  // arrival.
  if (isVisible && _topBarUses > 1 && _topBarComing) return _topBarComing.Add(done);
  // Only the first use shows the bar and only the last one hides it. A second reward, or one of
  // two ending, changes just the count.
  if (_topBarUses != (isVisible ? 1 : 0)) return done.SafeInvoke();
  UseHead(isVisible);
  Node& bar = _topBarView->GetNode();
  if (isVisible) {
    bar.SetActive(true);
    _topBarComing = std::exchange(done, {});
    // Emptied before it is called, so that a callback which asks for the bar again doesn't find it
    // still coming.
    done.Add(this, [this] { std::exchange(_topBarComing, {}).SafeInvoke(); });
  } else {
    // Somebody may have asked for the bar while it slid out; then it must stay active.
    done.Add(this, [this] { _topBarView->GetNode().SetActive(_topBarUses > 0); });
  }
  _topBarView->SetVisible(isVisible, done);
}

// At the dealing stage itself a side game on the board forbids interruptions; before it only an
// open panel does.
bool GameManager::MayBeInterrupted() const {
  if (Table().IsTableEmpty()) return true;
  const auto stage = Table().gameData->hand;
  return (stage < _dealing || (stage == _dealing && !_onBoard)) && !TablePanel::IsAnyOpen();
}

std::optional<Vector3> GameManager::NoticePlace() const {
  const auto& game = Table().gameData;
  if (!game || game->hand >= _flop || _onBoard) return std::nullopt;
  return cardsController->GetNode().Position();
}

bool GameManager::HasNoticeOnBoard() const {
  const auto dialogs = DialogsManager::Instance();
  return NoticePlace() && (dialogs->IsToasterShowing() || dialogs->IsAnyDialogShowing()) && !dialogs->IsScreenCovered();
}

void GameManager::SetBtfParent(Node& view) {
  view.SetParent(btfHolder.Get(), Keep::LocalPlacement);
  view.SetScale({1, 1, 1});
  view.SetLocalPosition({0, 0, 0});
}

void GameManager::TakeBoard(Node& by, bool isTaken) {
  // A view that gives back the board after another has taken it must not free it for the new
  // owner.
  if (!isTaken && _onBoard != &by) return;
  _onBoard = isTaken ? &by : nullptr;
  if (isTaken) DialogsManager::Instance()->ClearTheWay();
}

void GameManager::BeginAnew() {
  // Clear still walks the seats, so they are dropped only after it. Initialize then draws the new
  // table if its state is already there.
  Clear();
  for (const auto& [index, seat] : playersList) seat->Clear();
  playersList.clear();
  Initialize();
}

void GameManager::ShowGameExit() { GameMenuPanel::LeaveToLobby(); }

void GameManager::ShowBuyInDialog() { RebuyOffer::Show(); }

void GameManager::OnBackKey() {
  if (!TablePanel::CloseLast()) ShowGameExit();
}

// A connection that comes back soon isn't worth a word.
void GameManager::ShowReconnection(bool isShown) {
  if (!isShown) {
    _reconnection.Kill();
    _reconnection = {};
    return gameUI->Prompts().ShowReconnection(false);
  }
  // A pending SetData would call this with false and take the notice down again.
  setDataCoroutin.Stop();
  // Repeated calls neither restart the delay nor show the notice twice; the handle is only emptied
  // when the connection is back.
  if (_reconnection != Tween()) return;
  _reconnection = Tween::Call(_reconnectionDelay, [this] { gameUI->Prompts().ShowReconnection(true); }).Target(*this);
}

std::optional<Vector3> GameManager::LocalPlayerPosition() const {
  return playersTablePosition.empty() ? std::nullopt : std::optional(playersTablePosition[0]->Position());
}

// ---- States of the table

void GameManager::UpdateData(const Boxed& data) {
  BaseScreen::UpdateData(data);
  if (!isInit) return;
  // With data it is news beside the state; without, the models have changed and the table is drawn
  // anew.
  if (!data.IsNone()) {
    for (const auto& take : kNews) take(*this, data);
    return;
  }
  if (!Table().gameData) return ResetTable();
  setDataCoroutin.Stop();  // only the newest state is drawn
  setDataCoroutin = StartRoutine(SetData());
}

void GameManager::ShowMaintenance(bool isShown) {
  if (isShown) gameUI->Prompts().ShowMaintenance(kMaintenanceNotice);
  else gameUI->Prompts().HideMaintenance();
}

void GameManager::ShowInvitations(const PrivateGameInvitesModel& invites) {
  for (const auto& invite : invites.invites_data) DialogsManager::Instance()->AddToasterToQueue(VSLDialogsEnum::game_invitation, invite);
}

Routine GameManager::SetData() {
  // States that arrive within one frame restart the routine, so only the last of them is drawn.
  co_await EndOfFrame();
  const auto game = Table().gameData;
  const auto player = Models().playerModel;
  if (!isReady || !game || !game->tableData || !player) co_return;
  const auto& table = *game->tableData;
  gameUI->UpdateData();
  ShowReconnection(false);

  if (Table().IsPlayerOut()) co_return TableConnection::Instance()->OnSeatLost();
  if (currentGameNo != game->gameNo) {
    currentGameNo = game->gameNo;
    // Forgetting the stage makes OnStage run even if the new hand is at the same stage as the last
    // one drawn.
    currentHand = currentDealer = -1;  // he may have missed how the last hand ended
    // Chips already bet are added back, so that the stack is compared as it was before any bet.
    _chipsBefore = player->potOnTable + player->lbet;
    ResetTable();
    gameUI->BeginHand();
  }
  if (currentHand == game->hand) {
    UpdatePlayerList();
  } else {
    if (!isGameStop) gameUI->Pot().UpdateWinType("");
    _previousHand = std::exchange(currentHand, game->hand);
    OnStage(currentHand);
  }
  auto* seat = LocalPlayer();
  // The server still waits for a move that was shown here but not taken as answered, so the seat
  // shows it no longer.
  const bool isTakenBack = seat && !TableConnection::Instance()->IsAnswered(game->turn) && seat->TakeBackUnplayedMove();
  // Fold and all-in come first; in other cases the mode is left alone unless a move was taken
  // back.
  if (player->playerAction == GameEnum::GAME_ACTION_FOLD) gameUI->SetMode(HandMode::Folded);
  else if (IsAllIn(*game, *player)) gameUI->SetMode(HandMode::AllIn);
  else if (isTakenBack) gameUI->SetMode(HandMode::Playing);
  GetNode().Get<TableMood>()->HoldBreath(game->IsRunOut());
  Reboosts::UseByItself();
  SetDealer();

  if (currentHand >= _flop && currentHand <= _end && cardsController->UpdateData(table.tablecards, true, game->IsRunOut())) {
    isTableCardsDraw = true;
    // New board cards end a round. With nobody to move or no bet yet, the bets lying there are old
    // and are swept.
    if (game->turn.seat == -1 || game->last_bet == 0) ClearPlayersBets();
    else std::ranges::for_each(playersList, [](const auto& seat) { seat.second->ShowBetAnew(); });  // these are the new round's
  }
  if (currentHand > _dealing && table.clearBets) {
    // Leaves the last bet visible for a moment before it slides away.
    co_await Seconds(_sweepDelay);
    if (Table().gameData != game) co_return;  // the player has left meanwhile
    // Further states of this stage may ask for the sweep too, but the round ends once.
    if (!std::exchange(_isRoundOver, true)) gameUI->EndRound();
    ClearPlayersBets();
    // The pot's new amount waits for the chips that slide towards it.
    Tween::Call(_potDelay, this, &GameManager::UpdateTablePot);
  } else {
    UpdateTablePot();
  }

  // Turns exist from stage 5, the first bets, to stage 11, the last ones. In the first bets a
  // state that sweeps the bets shows no turn.
  const bool isBetting = currentHand > _dealing && currentHand <= _lastTurn && game->turn.seat != -1;
  if (isBetting && !(table.clearBets && currentHand == _dealing + 1)) SetPlayerTurn();
  else ClearPlayerTurn();
  if (currentHand == _end) StopGame();
}

void GameManager::OnStage(std::int32_t stage) {
  // Makes the first turn of the stage count as new, also when the same seat is to move, so its
  // time is measured again.
  currentPlayerTurn = -1;
  isCleaningBets = _isRoundOver = false;
  if (stage < 2) {
    Reboosts::EndWithHand();
    ResetTable();
  }
  if (stage == _dealing) {
    gameUI->BeginHand();
    ResetTable();
    // The reset has hidden the dealer's mark, and SetDealer would skip a dealer it already knows.
    currentDealer = -1;
    // Comes after ResetTable, whose reset of the deck cards ends the dealing.
    cardsController->isDealCards = true;
  }
  if (stage > _dealing) cardsController->ResetDeckCards();
  // Must precede the deal, which reads the seats' places and data.
  UpdatePlayerList();
  if (stage == _dealing) StartDealCards();
  if (MayBeInterrupted()) DialogsManager::Instance()->ShowWaiting();
  else if (stage >= _flop) DialogsManager::Instance()->ClearTheWay();
}

void GameManager::UpdatePlayerList() {
  const auto game = Table().gameData;
  const auto player = Models().playerModel;
  const auto places = static_cast<std::int32_t>(playersTablePosition.size());
  // Places are counted from the player's own seat, so when it changes every face has to move and
  // is built again.
  if (_ownSeat != player->playerIndex) {
    _ownSeat = player->playerIndex;
    for (const auto& [index, seat] : playersList) seat->Clear();
  }
  for (std::int32_t index = 1; index <= places; ++index) {
    const auto* data = game->GetPlayerOnTable(index);
    // Empty seats get a controller as well; the other loops rely on there being no null in the map
    // and ask only for isInit.
    auto& seat = playersList[index];
    if (!seat) seat = std::make_unique<PlayerController>();
    const bool isSomebodyElse = seat->isInit && (!data || data->id != seat->Data().id);
    if (isSomebodyElse) seat->Clear();
    if (!data) continue;
    if (seat->isInit) {
      seat->UpdateData(*data);
    } else {
      // With five places and the player in seat 3, seat 3 gets place 0, seat 4 place 4 and seat 1
      // place 2.
      const auto place = static_cast<std::size_t>((_ownSeat - index + places) % places);
      Node& view = playerPrefab->Copy(playersTablePosition[place].Get());
      view.SetActive(true);
      seat->Init(*view.Get<PlayerView>(), *data);
      seat->SetPlayerPosition(static_cast<int>(place), *playersTablePosition[place]);
      // Emptied first, as a controller that is used again would otherwise call the handler twice.
      seat->TimeIsUp = {};
      seat->TimeIsUp.Add(this, &GameManager::ClearPlayerTurn);
    }
    seat->view->SetChipLeaderVisibility(index == game->currentChipLeaderPosition);
  }
}

PlayerController* GameManager::LocalPlayer() const {
  const auto player = Models().playerModel;
  return player ? SeatOf(player->playerId) : nullptr;
}

Node* GameManager::PlaceOf(const std::string& playerId) const {
  const auto* seat = SeatOf(playerId);
  return seat && seat->view ? &seat->view->GetNode() : nullptr;
}

PlayerController* GameManager::SeatOf(const std::string& playerId) const {
  for (const auto& [index, seat] : playersList) {
    // Cleared seats stay in the map, so their old data must not be matched.
    if (seat->isInit && seat->Data().id == playerId) return seat.get();
  }
  return nullptr;
}

void GameManager::ShowPlayerCards(const ShowCardsData& cards) {
  if (auto* seat = SeatOf(cards.id)) seat->ShowCards(cards.card1, cards.card2);
}

void GameManager::Describe(Description<GameManager>& d) {
  using C = GameManager;
  d.Base<BaseScreen>()
      .Fields<&C::gameUI, &C::cardsController, &C::tableRoot, &C::m_chipCollectionEffect, &C::dealerObj, &C::playerPrefab,
              &C::_topBarParent, &C::events, &C::missionBar, &C::btfHolder, &C::playersTablePosition, &C::dealerPosition>();
  d.Methods<&C::ShowGameExit>();
}

}  // namespace Vostrel
