/*
 * Draws the player's two cards and a meter of what his hand is worth. Draw stores the newest rank
 * and, when the board has grown, holds the meter back until the new cards have turned. Hide stops
 * that wait and forgets the board, and Draw calls it itself while there are no cards to show.
 * ShowCardsLocal marks the cards as shown for some seconds and lights them up even after a fold.
 */
#include "Features/Table/Hud/OwnHandPanel.h"

#include "Features/Table/CardsController.h"
#include "Features/Table/GameEnum.h"

namespace Vostrel {
namespace {

const Registered<OwnHandPanel> registered;

constexpr std::int64_t kRankSteps = 43, kScaledRank = 99;

}  // namespace

void OwnHandPanel::Describe(Description<OwnHandPanel>& d) {
  using C = OwnHandPanel;
  d.Base<HudPanel>()
      .Fields<&C::cardsObj, &C::CardImageOutline1, &C::CardImageOutline2, &C::handRank, &C::card1Image, &C::card2Image, &C::handRankLabel,
              &C::handRankFill, &C::handRankColors, &C::_showCardsLocalContainer>();
}

void OwnHandPanel::Draw(const HudState& state) {
  const auto& player = state.player;
  const bool isDealing = state.game.hand == GameEnum::GAME_HAND_DEAL_PLAYERS_CARDS;  // the cards are still flying to the player
  const bool hasBoth = !player.card1.empty() && !player.card2.empty();
  if (isDealing || !hasBoth || player.playerAction == GameEnum::GAME_ACTION_WAIT) return Hide();
  cardsObj->SetActive(true);
  DrawCard(*card1Image, *CardImageOutline1, player.card1, state);
  DrawCard(*card2Image, *CardImageOutline2, player.card2, state);

  // A folded hand has no rank, which hides the meter.
  _rank = state.mode == HandMode::Folded ? 0 : state.game.handRank;
  _rankName = state.game.handName;
  const auto before = std::exchange(_boardSize, std::ranges::count_if(state.game.tableData->tablecards, CardBuilderBase::IsCard));
  // When the board grows from 3 cards to 4, the wait is asked for with 3 cards already turned.
  if (before < _boardSize) {  // the meter doesn't tell the cards before they have turned
    _boardOpens.Kill();
    const float seconds = CardsController::TurnsIn(static_cast<std::size_t>(before), state.game.IsRunOut());
    // The call reads the fields when it fires, so a rank that arrives during the wait is the one
    // shown.
    _boardOpens = Tween::Call(seconds, [this] { ShowHandRank(_rank, _rankName); }).Target(*this);
  } else if (!_boardOpens.IsAlive()) {
    // While a wait is running, a redraw only stores the rank; showing it here would give the cards
    // away early.
    ShowHandRank(_rank, _rankName);
  }
}

void OwnHandPanel::DrawCard(CardBuilder2D& card, Node& outline, const std::string& code, const HudState& state) {
  const bool isShowdown = !state.winningCards.empty();
  const bool isWinning = isShowdown && state.winningCards.find(code) != std::string::npos;
  card.BuildCard(code);
  outline.SetActive(isWinning);
  const bool isOut = state.mode == HandMode::Folded && !_showCardsLocalContainer->IsActive();
  // At a showdown the cards outside the winning hand are dimmed. Before it, only a folded hand is,
  // unless its cards are being shown.
  card.SetColor(isOut || (isShowdown && !isWinning) ? kDimmed : Color::White());
}

void OwnHandPanel::ShowCardsLocal(float seconds) {
  _showCardsLocalContainer->SetActive(true);
  card1Image->SetColor(Color::White());
  card2Image->SetColor(Color::White());
  // A second call starts the time afresh; otherwise the earlier timer would take the mark away too
  // soon.
  _hideCards.Kill();
  _hideCards = Tween::Call(seconds, [this] { _showCardsLocalContainer->SetActive(false); }).Target(*this);
}

void OwnHandPanel::Hide() {
  _boardOpens.Kill();
  // The next board counts as new from its first card.
  _boardSize = 0;
  _showCardsLocalContainer->SetActive(false);
  cardsObj->SetActive(false);
  handRank->SetActive(false);
}

void OwnHandPanel::ShowHandRank(std::int64_t value, const std::string& name) {
  const float part = static_cast<float>(value) / static_cast<float>(value > kScaledRank ? 100 : kRankSteps);
  handRank->SetActive(value > 0);
  handRankLabel->text = name;
  handRankFill->fillAmount = std::clamp(part, 0.f, 1.f);
  // A value of 6 gives 6/43, about 0.14, and the first colour; 17 gives about 0.40 and the second;
  // 18 gives about 0.42 and the third. The list needs at least three colours.
  handRankFill->color = handRankColors.at(part <= 0.15f ? 0 : part <= 0.4f ? 1 : 2);
}

}  // namespace Vostrel
