/*
 * Shows the buttons for the player's moves and sends the chosen move to the GameManager. In his
 * turn a press is played at once; before it, a press is kept in _choice with the amount and
 * betting round it was made for. Each redraw asks OfferMoves again, which also tells whether that
 * choice still stands. When the turn comes, PlayEarlyChoice uses up the choice and plays it, some
 * moves after a short pause.
 */
#include "Features/Table/Hud/MovesPanel.h"

#include "App/Language/LanguagesManager.h"
#include "App/Session/ModelsManager.h"
#include "App/SoundsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/GameManager.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

const Registered<MovesPanel, WaitingButton> registered;

constexpr float kEarlyMoveDelay = 0.5f, kMiddle = 0.34f;

std::string CallCaption(std::int64_t amount) {
  return LanguagesManager::GetText(LocalizationEnum::GAME_SCREEN_GAME_ACTION_CALL,
                                   {{"GAME_ACTION_CALL_AMOUNT", amount < 1 ? "" : TextHelper::CurrencyString(amount)}});
}

// Whether a turn may still come to the player: once the others are all in, the board is only opened.
bool IsBettingOn(const HudState& state) {
  if (state.game.hand < GameEnum::GAME_HAND_FIRST_BETS || state.game.hand > GameEnum::GAME_HAND_LAST_BETS) return false;
  // Without chips left the player has no more decisions to make.
  if (state.player.potOnTable <= 0) return false;
  // A debt alone is enough: with 150 still to call, the player gets a turn even if the others have
  // no chips left. With nothing to call, someone else must hold cards and chips and not have
  // folded, or nobody could raise.
  return state.game.GetPlayerCallBet() > 0 || std::ranges::any_of(state.game.players, [&](const auto& one) {
           const auto& [seat, other] = one;
           return seat != state.player.playerIndex && other.hasCards && other.pot > 0 && other.action != GameEnum::GAME_ACTION_FOLD;
         });
}

}  // namespace

void WaitingButton::Set(const std::string& caption, bool isSelected, bool isInteractable) {
  label->text = caption;
  label->SetAlpha(isInteractable ? 1 : 0.4f);
  on->SetActive(isSelected);
  button->interactable = isInteractable;
}

void WaitingButton::Describe(Description<WaitingButton>& d) {
  d.Base<Component>().Fields<&WaitingButton::button, &WaitingButton::on, &WaitingButton::label>();
}

void MovesPanel::Describe(Description<MovesPanel>& d) {
  using C = MovesPanel;
  d.Base<HudPanel>()
      .Fields<&C::playerTurnPanel, &C::othersTurnPanel, &C::checkButton, &C::callButton, &C::callLabel, &C::betControl,
              &C::waitingCheckFoldButton, &C::waitingCheckButton, &C::waitingCallAnyButton, &C::pause>();
  d.Methods<&C::OnCheckClick, &C::OnCallClick, &C::OnFoldClick, &C::OnWaitingCheckFoldClick, &C::OnWaitingCheckClick,
            &C::OnCallAnyButtonClicked>();
}

void MovesPanel::OnStart() {
  // The bet control only picks an amount. Its confirmation goes through Play like the other
  // buttons.
  betControl->ONConfirm.Add(this, [this](BetControl*, std::int64_t amount) { Play({Move::Bet, amount}); });
}

MoveOffer MovesPanel::Offer() const {
  const auto& game = Table().gameData;
  const auto& player = Models().playerModel;
  // Worked out anew on each call from the current models, so a click uses the present amount to
  // call and not the one last drawn. Without a game or a player the offer is empty.
  return game && player ? OfferMoves(*player, *game, Table().GameType(), _choice) : MoveOffer{};
}

void MovesPanel::Draw(const HudState& state) {
  const bool isOwnTurn = state.CanAct() && state.isOwnTurn;
  playerTurnPanel->SetActive(isOwnTurn);
  // Until the server has taken the player's move, the state is still the one before it.
  othersTurnPanel->SetActive(state.CanAct() && !Table().isPlayerTurn() && IsBettingOn(state));
  // Both button groups are hidden by now, so their contents needn't be updated.
  if (!state.CanAct()) return;
  const auto offer = Offer();
  checkButton->SetActive(offer.check);
  callButton->SetActive(offer.call);
  // Without a raise, the call button takes the raise button's place too.
  callButton->SetAnchors({kMiddle, 0}, {offer.raise ? 1 - kMiddle : 1, callButton->AnchorMax().y});
  callLabel->text = CallCaption(offer.toCall);
  betControl->GetNode().SetActive(offer.raise);
  // With neither check nor call on offer, the middle place is free for the raise control.
  betControl->TakeMiddle(!offer.check && !offer.call);
  if (isOwnTurn) betControl->UpdateData(state.game, state.player.potOnTable);
  DrawEarlyMoves();
}

void MovesPanel::Hide() {
  playerTurnPanel->SetActive(false);
  othersTurnPanel->SetActive(false);
  // An early choice must not outlive the hand it was made in.
  _choice = {};
}

// ---- Moves chosen before the turn

void MovesPanel::DrawEarlyMoves() {
  const auto offer = Offer();
  // The choice no longer fits the state, for example after a change of the amount or the round. It
  // is dropped before the buttons are drawn, so that none of them still looks selected.
  if (!offer.chosen) _choice = {};
  // Keeps the amount now on the buttons and begins the pause only when it differs from the one
  // before. A change from 100 to 300 begins it; drawing 300 again doesn't.
  if (std::exchange(_drawnToCall, offer.toCall) != offer.toCall) pause->Begin();
  using enum EarlyMove;
  waitingCheckFoldButton->Set(LanguagesManager::GetText(offer.foldCaption), _choice.move == CheckOrFold);
  waitingCheckButton->GetNode().SetActive(offer.checkOrCall != None);
  waitingCheckButton->Set(
      offer.toCall < 1 ? LanguagesManager::GetText(LocalizationEnum::GAME_SCREEN_GAME_ACTION_CHECK) : CallCaption(offer.toCall),
      _choice.move == Check || _choice.move == Call, offer.canCheckOrCall);
  auto& last = waitingCallAnyButton->GetNode();
  // Beside the check or call button this one starts at 0.68 of the width. Without that button it
  // starts at 0.34 and fills the gap.
  last.SetAnchors({offer.checkOrCall == None ? kMiddle : 2 * kMiddle, 0}, {1, last.AnchorMax().y});
  waitingCallAnyButton->Set(LanguagesManager::GetText(offer.callAnyCaption), _choice.move == CallAny || _choice.move == AllIn);
}

void MovesPanel::ChooseEarly(EarlyMove move) {
  const auto& game = Table().gameData;
  if (!game || !game->tableData) return;
  SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::CLICK_BUTTON);
  const bool isTakenBack = _choice.move == move;
  const bool isRoundOver = game->turn.seat == -1 || game->tableData->clearBets;  // he chooses for the next one
  // The choice is tied to the amount the player saw, _drawnToCall, so a later raise can't be taken
  // as agreed to.
  _choice = isTakenBack ? EarlyChoice{} : EarlyChoice{move, _drawnToCall, RoundOfBets(*game, isRoundOver)};
  DrawEarlyMoves();
}

void MovesPanel::ClearEarlyChoice() {
  _choice = {};
  DrawEarlyMoves();
}

bool MovesPanel::PlayEarlyChoice() {
  // The caller must make sure that there is a game.
  const auto& turn = Table().gameData->turn;
  // Answering true keeps a repeated turn from being handled as one without an early move while the
  // delayed move is still waiting.
  if (_playingLater.IsRunning() && _playedTurn.IsSameAs(turn)) return true;  // the server has told the turn once more
  const auto chosen = Offer().chosen;
  // Used up whatever happens next, so it can't be played in a later turn. `chosen` keeps its own
  // copy of the move.
  _choice = {};
  // False leaves the turn to the player himself, also when the connection is down.
  if (!chosen || !VSLSocketIOHandler::IsSocketConnected) return false;
  VSLLogger::Log("Auto acting: " + MoveName(chosen->move));
  // Check and fold are played at once. Other moves wait half a second, and _playedTurn remembers
  // which turn they answer.
  if (chosen->move == Move::Check || chosen->move == Move::Fold) Play(*chosen);
  else _playingLater = StartRoutine(PlayLater(*chosen, _playedTurn = turn));
  return true;
}

// Plays an early choice after a pause, so that the player sees that it was his turn.
Routine MovesPanel::PlayLater(PlayerMove move, GameModel::Turn turn) {
  co_await Seconds(kEarlyMoveDelay);
  // The manager is looked up after the pause, because the table may be gone by then. The move
  // carries the turn it was chosen for, not whichever is current now.
  if (const auto table = GameManager::Instance()) table->OnGameActions(move, turn);
}

void MovesPanel::Play(PlayerMove move) {
  const auto table = GameManager::Instance();
  const auto& game = Table().gameData;
  // The click sounds only when the table has accepted the move.
  if (!table || !game || !table->OnGameActions(move, game->turn)) return;
  SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::CLICK_BUTTON);
}

}  // namespace Vostrel
