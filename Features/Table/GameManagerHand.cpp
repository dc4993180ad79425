// How a hand goes: cards, turns, the pot and who wins it.

#include "App/Session/ModelsManager.h"
#include "App/SoundsManager.h"
#include "Core/Events/VSLTableEvents.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Table/GameManager.h"
#include "Features/Table/TableConnection.h"
#include "Features/Table/UIManager.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

constexpr float _dealCardsDelay = 0.3f, _dealerDuration = 0.3f, _winnerDelay = 1, _nextWinnerDelay = 3.5f, _potLeaves = 0.5f;


bool IsDealtIn(const GameModel::PlayerOnTableData& seat) {
  return seat.action != "wait" && seat.action != "fold" && seat.pot != 0;
}

std::vector<std::string> CardsIn(const std::string& text) {
  std::vector<std::string> cards;
  for (std::size_t at = 0; at + 2 <= text.size(); at += 3) cards.push_back(text.substr(at, 2));
  return cards;
}

}  // namespace

// ---- Moves and turns

void GameManager::OnGameActions(const std::string& action, std::int64_t bet) {
  ClearPlayerTurn();
  if (auto* seat = LocalPlayer()) seat->SetLocalBetType(action, bet);
  TableConnection::Instance()->SendGameActions(action, bet);
  _isIgnoreMyTurnAfterGameAction = true;
}

void GameManager::SetPlayerTurn() {
  const auto& game = *Table().gameData;
  const bool isMine = Table().isPlayerTurn();
  const auto before = std::exchange(currentPlayerTurn, game.tomove);
  if (isMine && before == currentPlayerTurn && _isIgnoreMyTurnAfterGameAction) return;
  for (const auto& [index, seat] : playersList) {
    if (seat->isInit) seat->SetTurn(index == currentPlayerTurn);
  }
  gameUI->ShowUI("playerTurn", isMine);
}

void GameManager::ClearPlayerTurn() {
  if (!Table().IsTableEmpty()) gameUI->ShowUI("playerTurn", false);
  for (const auto& [index, seat] : playersList) {
    if (seat->isInit) seat->ClearTurn();
  }
}

void GameManager::UpdatePlayerTurnTimer(std::int32_t seconds) {
  const auto game = Table().gameData;
  auto* seat = LocalPlayer();
  if (!game || !seat || !seat->isTurn) return;
  if (seconds >= game->Timer) return seat->ClearTurn();
  game->Timer -= seconds;
  seat->UpdateTalk();
}

// ---- Dealing

void GameManager::SetDealer() {
  const auto dealer = Table().gameData->tableData->dealer;
  if (dealer < 0 || dealer == currentDealer) return;
  currentDealer = dealer;
  const auto found = playersList.find(dealer);
  if (found == playersList.end() || !found->second->isInit || !IsDealtIn(found->second->Data())) return;
  const auto& spot = dealerPosition.at(static_cast<std::size_t>(found->second->GetPlayerTablePosition()));
  dealerObj->SetActive(true);
  Tween::MoveWorld(*dealerObj, spot->Position(), _dealerDuration);
}

// Round the table from the small blind on, twice.
void GameManager::StartDealCards() {
  int smallBlind = 0;
  std::map<int, int> places;  // by order
  for (const auto& [index, seat] : playersList) {
    if (seat->isInit && seat->Data().isSmall) smallBlind = seat->GetPlayerTablePosition();
  }
  for (const auto& [index, seat] : playersList) {
    if (!seat->isInit || !IsDealtIn(seat->Data())) continue;
    const int place = seat->GetPlayerTablePosition();
    places[(smallBlind - place + 5) % 5] = place;
  }
  int dealt = 0;
  for (const int card : {1, 2}) {
    for (const auto& [order, place] : places) {
      const auto index = static_cast<std::size_t>(2 * order + card - 1);
      cardsController->DealCardsFromDeck(index, place, card, _dealCardsDelay * static_cast<float>(++dealt));
    }
  }
}

// ---- The pot

void GameManager::ClearPlayersBets() {
  if (std::exchange(isCleaningBets, true)) return;
  bool areSliding = false;
  for (const auto& [index, seat] : playersList) {
    if (seat->isInit) areSliding |= seat->view->betLabel->MoveBetToTablepot();
  }
  if (areSliding) SoundsManager::Instance()->PlayOneSound("Chips_slide");
}

void GameManager::UpdateTablePot() {
  const auto game = Table().gameData;
  if (!game || !game->tableData || currentHand < 2 || isGameStop) return;
  const auto& pot = game->tableData->tablepot;
  if (pot.empty() || pot == "0") return;
  const bool hasSign = pot.find(TextHelper::currencySign) != std::string::npos;
  gameUI->UpdatePotAmount(hasSign ? pot : TextHelper::currencySign + pot);
}

// ---- The end

void GameManager::StopGame() {
  if (std::exchange(isGameStop, true)) return;
  ClearPlayersBets();
  gameUI->ShowUI("stopGame");
  GetService<IVSLPopupService>()->OnStopGame();
  const auto& game = *Table().gameData;
  const auto active = std::ranges::count_if(game.players, [](const auto& one) { return one.second.action != "fold"; });
  if (game.winnersData.empty()) return;
  showWinnersCoroutine.Stop();
  showWinnersCoroutine = StartRoutine(ShowWinners(game.winnersData, !isTableCardsDraw && active < 2));
}

Routine GameManager::ShowWinners(std::vector<GameModel::WinnerData> winners, bool isOnlyOne) {
  co_await Seconds(_winnerDelay);
  for (auto i = winners.size(); i-- > 0;) {
    if (auto* seat = SeatOf(winners[i].winnerName)) ShowWinner(*seat, winners[i], isOnlyOne);
    if (i == 0) co_return;
    if (winners[i].winType == "split") continue;  // all shares are shown together
    co_await Seconds(_nextWinnerDelay);
    cardsController->ClearShowenCards();
  }
}

void GameManager::ShowWinner(PlayerController& seat, const GameModel::WinnerData& winner, bool isSimple) {
  seat.SetWinner(isSimple ? "" : winner.winCards);
  if (seat.isLocalPlayer) gameUI->SetWinnerMode(isSimple ? "" : winner.winCards);
  if (!isSimple && seat.Data().potwin > 0) gameUI->UpdatePotAmount(TextHelper::CurrencyString(seat.Data().potwin, false));
  const auto target = seat.view->ChipsPosition();
  m_chipCollectionEffect->Spawn({.to = m_chipCollectionEffect->GetNode().ToLocal({target.x, target.y})});
  Tween::Call(_potLeaves, [this] { gameUI->UpdatePotAmount(""); }).Target(*m_chipCollectionEffect);
  if (isSimple || winner.winCards.empty()) return;
  cardsController->ShowWinCards(CardsIn(winner.winCards));
  gameUI->UpdateWinType(winner.winName);
}

void GameManager::ResetTable() {
  GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnGameResetTableEvent());
  isGameStop = isTableCardsDraw = isCleaningBets = false;
  showWinnersCoroutine.Stop();
  dealerObj->SetActive(false);
  gameUI->UpdateWinType("");
  gameUI->UpdatePotAmount("");
  cardsController->ClearShowenCards();
  cardsController->ResetCards();
  cardsController->ResetDeckCards();
  m_chipCollectionEffect->EndAllActiveSpawns();
  for (const auto& [index, seat] : playersList) {
    seat->ResetPlayer();
    if (seat->isInit) seat->view->betLabel->StopBet();
  }
}

}  // namespace Vostrel
