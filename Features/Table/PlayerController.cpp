/*
 * Turns the server's data for one seat into calls on its PlayerView. Init comes first, since it
 * supplies the view that the other methods draw on. UpdateData stores the new seat and refreshes
 * amount and bet, with curAction and curBet telling whether the bet label has to change. The
 * player's own move can be drawn early by SetLocalBetType, and TakeBackUnplayedMove later compares
 * it with the server's data.
 */
#include "Features/Table/PlayerController.h"

#include "App/Dialogs/DialogsManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/Sound/Sound.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

constexpr std::string_view _allIn = "All In";
constexpr int _dealtHand = 4;  // the stage in which cards are dealt
constexpr float _arrivalDuration = 0.6f;

}  // namespace

// Needs the view, so Init sets that first. It runs for each update too, and decides anew whether
// the seat is the player's own; with no player model it is not.
void PlayerController::TakeSeat(const Seat& seat) {
  const auto player = Models().playerModel;
  playerOnTableData = seat;
  isLocalPlayer = player && seat.id == player->playerId;
  view->isLocalPlayer = isLocalPlayer;
  view->ownSeat->SetActive(isLocalPlayer);
  view->content->SetActive(!seat.isGhost);
}

void PlayerController::Init(PlayerView& seatView, const Seat& seat) {
  view = &seatView;
  isInit = true;
  TakeSeat(seat);
  view->mainButton->onClick.AddOnce(this, &PlayerController::OpenPlayerProfile);
  view->SetPlayer(seat.display, seat.avatarId);
  view->video->SetPlayer({seat.id, seat.avatarId, seat.index, isLocalPlayer});
  UpdateAmountLabel();
  // The own seat's bet label is left for a later update.
  if (!isLocalPlayer) UpdateBetLabel();
}

void PlayerController::OpenPlayerProfile() {
  const auto dialogs = DialogsManager::Instance();
  if (playerOnTableData.isGhost || dialogs->VisibleDialogType() == VSLDialogsEnum::empty_table) return;
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
  dialogs->ShowDialog(VSLDialogsEnum::profile, playerOnTableData);
}

void PlayerController::UpdateData(const Seat& seat) {
  if (!isInit) return;
  TakeSeat(seat);
  UpdateAmountLabel();
  UpdateBetLabel();
}

void PlayerController::SetPlayerPosition(int place, Node& parent) {
  // isInit is tested first, so a call before Init doesn't use up the one that counts.
  if (!isInit || std::exchange(isOnPosition, true)) return;
  parentPosition = place;
  Node& node = view->GetNode();
  node.SetParent(&parent, Keep::LocalPlacement);
  node.SetAnchoredPosition({});
  node.SetScale({0.4f, 0.4f, 1});
  Tween::Scale(node, 1, _arrivalDuration).Ease(Ease::OutBack);
  view->SetPlace(place);
  view->betLabel->UpdatePosition(place);
}

void PlayerController::Clear() {
  if (view) {
    // Stops the ticking sound and the running fill before their view is destroyed.
    view->ClearTimer();
    Destroy(&view->GetNode());
  }
  view = nullptr;
  isInit = isOnPosition = isTurn = false;
  curAction.clear();
  curBet.clear();
}

void PlayerController::UpdateAmountLabel() {
  const auto game = Table().gameData;
  if (!isInit || !game) return;
  const auto& seat = playerOnTableData;
  // An empty stack means all in only for someone still in the hand after the deal. With pot 0, a
  // player holding cards in stage 5 gets "All In", while one who has folded gets an empty label.
  const bool isPlaying = seat.hasCards && seat.action != GameEnum::GAME_ACTION_FOLD && game->hand > _dealtHand;
  const bool isAllIn = isPlaying && seat.pot == 0;
  view->SetAllIn(isAllIn && game->hand < GameEnum::GAME_HAND_SHOW_WINS);  // the flames end with the hand
  if (isAllIn) {
    view->SetAmount(std::string(_allIn));
  } else {
    view->SetAmount(seat.pot < 1 ? "" : TextHelper::CurrencyStringWithLimit(seat.pot, false));
  }
}

void PlayerController::UpdateBetLabel() {
  const auto game = Table().gameData;
  if (!isInit || !game) return;
  const auto& seat = playerOnTableData;
  view->SetWaiting(seat.action == GameEnum::GAME_ACTION_WAIT);
  if (seat.action == GameEnum::GAME_ACTION_WAIT) {
    view->betLabel->ClearBetType();
    return view->ClearCards();
  }
  // Catches a second raise under the same action: when lbet goes from "200" to "600", the action
  // is equal but the label must change. A bet that falls to "0" doesn't count.
  const bool hasRaisedAgain = seat.lbet != curBet && seat.lbet != "0";
  curBet = seat.lbet;
  if (seat.action != curAction || hasRaisedAgain) {
    if (seat.action == GameEnum::GAME_ACTION_FOLD) Fold();
    view->betLabel->SetBetType(seat.action, seat.lbet);
    if (seat.action.empty() && curAction == GameEnum::GAME_ACTION_CHECK) view->betLabel->ClearBetType();
    curAction = seat.action;
  }
  if (curAction != GameEnum::GAME_ACTION_FOLD && game->hand > _dealtHand) view->UpdateCards(seat.card1, seat.card2);
  // Runs once per game and only for the own seat: the first state of a new game takes away the
  // winner's marks.
  if (!isLocalPlayer || currentGameNo == game->gameNo) return;
  currentGameNo = game->gameNo;
  view->ClearWinner();
}

void PlayerController::SetLocalBetType(const std::string& action, std::int64_t amount) {
  const auto player = Models().playerModel;
  if (!isInit || !player) return;
  // The bet is kept as the server last named it, so that a later change shows that the move
  // arrived.
  _shownAhead = {action, playerOnTableData.lbet};
  if (action == GameEnum::GAME_ACTION_FOLD) Fold();
  const bool isCheck = action == GameEnum::GAME_ACTION_CALL && amount == 0;
  // A call of nothing is shown as a check. A fold without an amount also ends here.
  if (amount == 0) return view->betLabel->SetBetType(isCheck ? std::string(GameEnum::GAME_ACTION_CHECK) : action, "0");
  // A call brings only the chips to add, other moves the whole bet. With lbet 100 and a call of
  // 300 the bet becomes 400, and a pot of 1000 leaves 1000 + 100 - 400 = 700.
  if (action == GameEnum::GAME_ACTION_CALL) amount += player->lbet;
  if (action != GameEnum::GAME_ACTION_FOLD) {
    view->CleanFoldMode();
    const auto left = playerOnTableData.pot + player->lbet - amount;
    view->SetAmount(left < 1 ? std::string(_allIn) : TextHelper::CurrencyString(left, false));
  }
  view->betLabel->SetBetType(action, TextHelper::CurrencyString(amount, true, ""));
}

// Each shown move is judged once, as the exchange empties the record. The same action counts as
// confirmed. So does a changed bet, except after a fold: if "100" stood before a call and the
// server now says "400", the move arrived, whatever its action is called.
bool PlayerController::TakeBackUnplayedMove() {
  const auto shown = std::exchange(_shownAhead, std::nullopt);
  if (!shown || playerOnTableData.action == shown->first) return false;
  const auto& [action, bet] = *shown;
  if (action != GameEnum::GAME_ACTION_FOLD && playerOnTableData.lbet != bet) return false;  // as the server names what he has bet
  ShowBetAnew();
  return true;
}

void PlayerController::ShowBetAnew() {
  if (!isInit) return;
  view->CleanFoldMode();
  view->betLabel->ClearBetType();
  // Makes UpdateBetLabel see any action of the server as new and draw it again, a fold included.
  curAction.clear();
  UpdateBetLabel();
}

void PlayerController::ShowCards(const std::string& card1, const std::string& card2) {
  const auto seconds = Models().configData.showCardsDuration;
  if (isInit) view->ShowCards(card1, card2, static_cast<float>(seconds));
}

void PlayerController::SetTurn(bool value) {
  if (!isInit) return;
  isTurn = value;
  view->SetTurn(value);
  if (!value) return view->ClearTimer();
  Callback<> done;
  done.Add(this, [this] {
    // Read when the time runs out, not when the timer starts.
    if (isLocalPlayer) TimeIsUp();
  });
  view->StartTimer(std::move(done));
}

void PlayerController::ClearTurn() {
  // Brings back the server's amount in place of one that SetLocalBetType wrote, even if it wasn't
  // this player's turn.
  UpdateAmountLabel();
  if (isTurn) SetTurn(false);
}

void PlayerController::SetWinner(const std::string& cards) {
  const auto won = playerOnTableData.potwin;
  // With nothing won the amount is empty, and the view writes "Winner" instead.
  if (isInit) view->SetWinner(cards, won > 0 ? TextHelper::CurrencyString(won) : "");
}

void PlayerController::ResetPlayer() {
  playerOnTableData.hasCards = false;
  // Forgetting action and bet lets the next hand's first move be drawn even if it equals the last
  // one.
  curAction.clear();
  curBet.clear();
  if (isInit) view->ResetView();
}

// Two numbers per place, 0 to 9: place 2 has cards 4 and 5. Any card other than 0 counts as the
// second.
int PlayerController::GetPlayerCardPosition(int place, int card) { return place < 0 || place > 4 ? -1 : 2 * place + (card == 0 ? 0 : 1); }

}  // namespace Vostrel
