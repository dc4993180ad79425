// How a hand goes: cards, turns, the pot and who wins it.

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/Session/ModelsManager.h"
#include "App/SoundsManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Events/VSLTableEvents.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/GameManager.h"
#include "Features/Table/Hud/PotPanel.h"
#include "Features/Table/TableConnection.h"
#include "Features/Table/TableModel.h"
#include "Features/Table/TableMood.h"
#include "Features/Table/UIManager.h"

namespace Vostrel {
namespace {

constexpr float _dealCardsDelay = 0.3f, _dealerDuration = 0.3f, _winnerDelay = 1, _nextWinnerDelay = 3.5f, _potLeaves = 0.5f;

// Somebody who waits, has folded or has a `pot` of 0 gets no cards and no dealer's mark.
bool IsDealtIn(const GameModel::PlayerOnTableData& seat) {
  return seat.action != GameEnum::GAME_ACTION_WAIT && seat.action != GameEnum::GAME_ACTION_FOLD && seat.pot != 0;
}

}  // namespace

// ---- Moves and turns

bool GameManager::OnGameActions(PlayerMove move, const GameModel::Turn& turn) {
  // A refused move changes nothing on the screen.
  if (!TableConnection::Instance()->SendGameActions(move, turn)) return false;
  const auto& game = *Table().gameData;
  // The turn ends here without waiting for the server's answer. If the move turns out not to be
  // answered, SetData takes it back.
  ClearPlayerTurn();
  if (auto* seat = LocalPlayer()) seat->SetLocalBetType(MoveName(move.move), move.amount);
  if (move.move == Move::Fold) gameUI->SetMode(HandMode::Folded);
  AnalyticsManager::UserTurnEvent(game.speed, static_cast<std::int32_t>(_turnSeconds), static_cast<std::int32_t>(turn.SecondsLeft()));
  return true;
}

void GameManager::SetPlayerTurn() {
  const auto& turn = Table().gameData->turn;
  const bool isMine = Table().isPlayerTurn();
  // A state that still names the player after he has answered must not light his turn again.
  if (isMine && TableConnection::Instance()->IsAnswered(turn)) return;
  // Taken only when the seat changes, as later states of the same turn would find less time left.
  if (std::exchange(currentPlayerTurn, turn.seat) != turn.seat) _turnSeconds = turn.SecondsLeft();
  for (const auto& [index, seat] : playersList) {
    if (seat->isInit) seat->SetTurn(index == currentPlayerTurn);
  }
  gameUI->ShowTurn(isMine);
}

// Also called when a seat's time is up. currentPlayerTurn is kept, so a repeated state of the same
// turn doesn't measure its time anew.
void GameManager::ClearPlayerTurn() {
  gameUI->ShowTurn(false);
  for (const auto& [index, seat] : playersList) {
    if (seat->isInit) seat->ClearTurn();
  }
}

void GameManager::UpdatePlayerTurnTimer() {
  const auto& game = Table().gameData;
  auto* seat = LocalPlayer();
  if (!game || !seat || !seat->isTurn) return;
  if (game->turn.SecondsLeft() <= 0) seat->ClearTurn();
  else seat->UpdateTalk();
}

// ---- Dealing

void GameManager::SetDealer() {
  const auto dealer = Table().gameData->tableData->dealer;
  // An unchanged dealer is skipped, or the mark would pop up again with every state.
  if (dealer < 0 || dealer == currentDealer) return;
  currentDealer = dealer;
  const auto found = playersList.find(dealer);
  if (found == playersList.end() || !found->second->isInit || !IsDealtIn(found->second->Data())) return;
  // Indexed by place on the screen, not by seat number.
  const auto& spot = dealerPosition.at(static_cast<std::size_t>(found->second->GetPlayerTablePosition()));
  dealerObj->SetActive(true);
  dealerObj->SetPosition(spot->Position());  // a jump, as a slide would cross faces
  dealerObj->SetScale({0, 0, 1});
  Tween::Scale(*dealerObj, 1, _dealerDuration).Ease(Ease::OutBack);
}

// Deals twice round the table, beginning with the small blind.
void GameManager::StartDealCards() {
  int smallBlind = 0;
  std::map<int, int> places;  // by their order in the deal
  for (const auto& [index, seat] : playersList) {
    if (!seat->isInit) continue;
    seat->view->HideShownCards();  // of the last hand
    if (seat->Data().isSmall) smallBlind = seat->GetPlayerTablePosition();
  }
  for (const auto& [index, seat] : playersList) {
    if (!seat->isInit || !IsDealtIn(seat->Data())) continue;
    const int place = seat->GetPlayerTablePosition();
    // Places run against the seat numbers, so subtracting deals in rising seat order. With the
    // small blind at place 3, place 3 comes first with 0, place 2 gets 1 and place 4 gets 4. The
    // formula holds for five places.
    places[(smallBlind - place + 5) % 5] = place;
  }
  int dealt = 0;
  for (const int card : {1, 2}) {
    for (const auto& [order, place] : places) {
      // The two cards of a seat lie side by side: the fourth in order uses 6 and 7. Seats without
      // cards leave gaps here but not in the delay.
      const auto index = static_cast<std::size_t>(2 * order + card - 1);
      // The first card leaves after 0.3 seconds; with three players the sixth leaves after 1.8.
      cardsController->DealCardsFromDeck(index, place, card, _dealCardsDelay * static_cast<float>(++dealt));
    }
  }
}

// ---- The pot

void GameManager::ClearPlayersBets() {
  // One sweep per stage; OnStage and ResetTable allow the next one.
  if (std::exchange(isCleaningBets, true)) return;
  bool areSliding = false;
  for (const auto& [index, seat] : playersList) {
    // `|=` always evaluates its right side, so every label moves, and the sound plays once for all
    // of them.
    if (seat->isInit) areSliding |= seat->view->betLabel->MoveBetToTablepot(gameUI->Pot().Place());
  }
  if (areSliding) SoundsManager::Instance()->PlayOneSound("Chips_slide");
}

void GameManager::UpdateTablePot() {
  const auto game = Table().gameData;
  // Checked again here because a delayed call may come after the player has left. Once the hand
  // has stopped, the label belongs to the payouts.
  if (!game || !game->tableData || currentHand < 2 || isGameStop) return;
  const auto& pot = game->tableData->tablepot;
  if (pot.empty() || pot == "0") return;
  const bool hasSign = pot.find(TextHelper::currencySign) != std::string::npos;
  gameUI->Pot().UpdatePotAmount(hasSign ? pot : TextHelper::currencySign + pot);
}

// ---- The end

void GameManager::StopGame() {
  // The final stage can arrive in several states, but the hand ends once.
  if (std::exchange(isGameStop, true)) return;
  // While he was away the board may have been opened further than he saw.
  const auto open = std::ranges::count_if(Table().gameData->tableData->tablecards, CardBuilderBase::IsCard);
  // Twice the open cards gives the stage: 3 is 6, the flop; 4 is 8, the turn; 5 is 10, the river.
  // A later stage already seen is kept.
  _previousHand = std::max(_previousHand, 2 * static_cast<std::int32_t>(open));
  GetService<IVSLEventsService>()->InvokeVSLEvent(
      VSLOnGameRoundEndedEvent(VSLHandToGameStageEnum(_previousHand), Boxed(std::to_string(Models().curTableId)),
                               Boxed(std::to_string(Models().curGameId)), Boxed(std::to_string(Models().currentGameNo))));
  ClearPlayersBets();
  gameUI->EndHand();
  GetService<IVSLPopupService>()->OnStopGame();
  const auto& game = *Table().gameData;
  const auto active = std::ranges::count_if(game.players, [](const auto& one) { return one.second.action != GameEnum::GAME_ACTION_FOLD; });
  if (game.winnersData.empty()) return;
  showWinnersCoroutine.Stop();
  // With no board cards drawn and fewer than two players left, the win is shown simply, without
  // cards or a hand's name.
  showWinnersCoroutine = StartRoutine(ShowWinners(game.winnersData, !isTableCardsDraw && active < 2));
}

// Takes the winners by value, as the routine runs on after the state they came from may have been
// replaced.
Routine GameManager::ShowWinners(std::vector<GameModel::WinnerData> winners, bool isOnlyOne) {
  co_await Seconds(_winnerDelay);
  const bool hasSidePots = std::ranges::count(winners, "side", &GameModel::WinnerData::winType) > 0;
  // Goes from the last entry to the first; the count is tested before it is lowered, so an empty
  // list ends at once.
  for (auto i = winners.size(); i-- > 0;) {
    if (auto* seat = SeatOf(winners[i].winnerName))
      ShowWinner(*seat, winners[i], !hasSidePots ? "" : winners[i].winType == "side" ? "Side pot" : "Main pot", isOnlyOne);
    if (i == 0) co_return;
    if (winners[i].winType == "split") continue;  // all shares are shown together
    co_await Seconds(_nextWinnerDelay);
    // The next winner's cards would not light up while these are still shown. After the last
    // winner they stay until the reset.
    cardsController->ClearShowenCards();
  }
}

void GameManager::ShowWinner(PlayerController& seat, const GameModel::WinnerData& winner, const std::string& pot, bool isSimple) {
  seat.SetWinner(isSimple ? "" : winner.winCards);
  if (seat.isLocalPlayer) {
    // Getting back only his own chips is no win: from 1,000 with 400 bet, 600 and a return of 400
    // make 1,000 again, which counts as paid back.
    const bool hasGained = seat.Data().pot + seat.Data().potwin > _chipsBefore;
    gameUI->SetWinnerMode(hasGained ? HandMode::Won : HandMode::PaidBack, isSimple ? "" : winner.winCards);
    if (hasGained) GetNode().Get<TableMood>()->Celebrate();
  }
  if (!isSimple && seat.Data().potwin > 0) {
    // The label now tells this winner's share, and is emptied as the chips leave.
    gameUI->Pot().UpdatePotAmount(TextHelper::CurrencyString(seat.Data().potwin));
  }
  const auto target = seat.view->ChipsPosition();
  m_chipCollectionEffect->Spawn({.to = m_chipCollectionEffect->GetNode().ToLocal({target.x, target.y})});
  Tween::Call(_potLeaves, [this] { gameUI->Pot().UpdatePotAmount(""); }).Target(*m_chipCollectionEffect);
  if (isSimple || winner.winCards.empty()) return;
  cardsController->ShowWinCards(CardBuilderBase::CardsIn(winner.winCards));
  gameUI->Pot().UpdateWinType(winner.winName, pot);
}

void GameManager::ResetTable() {
  GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnGameResetTableEvent());
  isGameStop = isTableCardsDraw = isCleaningBets = false;
  // Stopped before the labels and cards are cleared, or the next winner would be shown on the
  // fresh table.
  showWinnersCoroutine.Stop();
  dealerObj->SetActive(false);
  gameUI->Pot().UpdateWinType("");
  gameUI->Pot().UpdatePotAmount("");
  cardsController->ClearShowenCards();
  cardsController->ResetCards();
  cardsController->ResetDeckCards();
  m_chipCollectionEffect->EndAllActiveSpawns();
  for (const auto& [index, seat] : playersList) {
    seat->ResetPlayer();
    // The bet label belongs to the view, which is reached only on seats in use.
    if (seat->isInit) seat->view->betLabel->StopBet();
  }
}

}  // namespace Vostrel
