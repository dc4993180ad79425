/*
 * Runs the cards on the table: the shared board, the cards dealt to the seats, the winning cards
 * and the rabbit hunt. UpdateData turns up only board cards that are new since the last call,
 * counted by cardIndex, and ShowCard records their codes in shownCards. The position of a code in
 * that list is the position of its card, which is how the highlights find it. ResetCards empties
 * both for the next hand, and it also stops delayed turns and the announcement of the flop.
 */
#include "Features/Table/CardsController.h"

#include "App/Dialogs/DialogsManager.h"
#include "App/Session/ModelsManager.h"
#include "App/SoundsManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Engine/Animation/Tween.h"
#include "Features/Table/GameEnum.h"

namespace Vostrel {
namespace {

const Registered<CardsController> registered;

constexpr std::size_t _river = 4;
constexpr float _flopTurns = 0.9f, _cardTurns = 0.5f, _slowTurns = 2.3f, _turnSpeed = 1.5f, _slowCascade = 0.5f;
constexpr float _flopDelay = 1, _cascadeDelay = 0.14f, _dealDuration = 0.36f, _dealerReach = 0.55f;

// A player who has folded, or who is buying chips, gets no cards.
bool IsPlayerDealtIn() {
  // Without a player model only the rebuy dialog can hold the cards back.
  const auto player = Models().playerModel;
  return DialogsManager::Instance()->VisibleDialogType() != VSLDialogsEnum::rebuy &&
         (!player || player->playerAction != GameEnum::GAME_ACTION_FOLD);
}

}  // namespace

void CardsController::Init() {
  VSLBaseMono::Init();
  ResetCards();
  ResetDeckCards();
}

bool CardsController::UpdateData(const std::vector<std::string>& board, bool checkOldCards, bool isSlow) {
  if (checkOldCards && !board.empty()) {
    // A different first card means that another hand has begun, so the old board is cleared first.
    // A board that starts with a hidden card does not count as different.
    const bool isOther = !oldTableCards.empty() && CardBuilderBase::IsCard(board[0]) && board[0] != oldTableCards[0];
    if (isOther) ResetCards();
    oldTableCards = board;
  }
  const auto before = cardIndex;
  // Stops at the first hidden or missing card, so the board fills from the left without gaps.
  // After a flop cardIndex is 3, and a board with a fourth card turns up only that one.
  for (; cardIndex < board.size() && CardBuilderBase::IsCard(board[cardIndex]); ++cardIndex) {
    const float cascade = isSlow ? _slowCascade : _cascadeDelay;
    ShowCard(cardIndex, board[cardIndex], cascade * static_cast<float>(cardIndex - before), isSlow);
  }
  return cardIndex > before;
}

float CardsController::TurnsIn(std::size_t cardsBefore, bool isSlow) {
  // Time that the new cards need, given how many lie there already. A slow flop adds the longer
  // gaps before its second and third card: 0.9 + 2 * (0.5 - 0.14) = 1.62 seconds.
  if (cardsBefore == 0) return _flopTurns + (isSlow ? 2 * (_slowCascade - _cascadeDelay) : 0);
  if (!isSlow) return _cardTurns;
  // A held river takes 2.3 seconds. A held turn plays at 1.5 times the speed and takes about 1.53,
  // in step with the animator speed set in ShowCard.
  return cardsBefore == _river ? _slowTurns : _slowTurns / _turnSpeed;
}

void CardsController::ShowCard(std::size_t position, const std::string& code, float delay, bool isSlow) {
  if (position >= cards.size()) return;
  shownCards.push_back(code);
  auto& card = *cards[position];
  card.animator->SetBool("isIdeal", false);
  card.cardFace->SetActive(true);
  card.rabbitHuntHolder->SetActive(true);
  card.BuildCard(code);
  card.SetColor(Color::White());
  const bool isHeld = isSlow && position >= 3;  // only turn and river are held back
  card.animator->SetBool("isSlow", isHeld);
  card.animator->speed = isHeld && position < _river ? _turnSpeed : 1;
  // The delayed turn is tied to the card's animator, which lets ResetCards kill it before it shows
  // a card of the old hand.
  const auto turn = [&card] {
    card.animator->SetBool("isShow", true);
    SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::DRAWING_CARD_04);
  };
  if (delay > 0) Tween::Call(delay, turn).Target(*card.animator);
  else turn();
  // Only the third card starts this, so the flop is told once a hand. The routine gets its own
  // copy of the codes, as shownCards may change during the delay.
  if (shownCards.size() == 3) _tellingFlop = StartRoutine(TellFlop(shownCards));
}

Routine CardsController::TellFlop(std::vector<std::string> flop) {
  co_await Seconds(_flopDelay);
  FlopCardsShown.SafeInvoke(flop);
}

void CardsController::ResetCards() {
  _tellingFlop.Stop();  // the next hand has its own flop
  cardIndex = 0;
  shownCards.clear();
  for (const auto& card : cards) {
    Tween::KillAll(*card->animator);
    card->animator->Play("Empty", 0);  // the next cards may come at once, and turn up too
    card->animator->SetBool("isIdeal", true);
    card->animator->SetBool("isShow", false);
    card->animator->SetBool("isWin", false);
    card->cardFace->SetActive(false);
    card->rabbitHuntHolder->SetActive(false);
    card->cardGlow->SetActive(false);
    card->cardDynamicGlow->GetNode().SetActive(false);
    card->SetColor(Color::White());
  }
}

void CardsController::ResetDeckCards() {
  // Nothing to do unless cards were being dealt. Lowering the flag also cancels deals that are
  // still waiting, since DelayDealCards looks at it after its delay.
  if (!std::exchange(isDealCards, false)) return;
  for (const auto& card : deckCards) {
    card->animator->SetBool("isIdeal", true);
    card->animator->SetBool("isDeal", false);
    card->animator->SetInteger("playerId", -1);
    card->animator->SetInteger("cardId", -1);
  }
}

void CardsController::DealCardsFromDeck(std::size_t index, int playerId, int cardId, float delay) {
  if (index < deckCards.size()) StartRoutine(DelayDealCards(index, playerId, cardId, delay));
}

Routine CardsController::DelayDealCards(std::size_t index, int playerId, int cardId, float delay) {
  co_await Seconds(delay);
  // Checked after the wait, because the deal may have been reset or the player may have folded
  // meanwhile. Only place 0, the player's own, depends on whether he is dealt in.
  if (!isDealCards || (playerId == 0 && !IsPlayerDealtIn())) co_return;
  SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::DRAWING_CARD_03);
  Node& card = deckCards[index]->GetNode();
  const auto onBoard = [&card](const Node& node) {
    const auto place = node.Position();
    // Seats and dealer have other parents than the card, so their world positions are converted to
    // the space of the card's parent.
    return card.Parent()->ToLocal({place.x, place.y});
  };
  // From before the dealer, so that no card crosses his face.
  if (dealer) card.SetAnchoredPosition(onBoard(*dealer) * _dealerReach);
  if (places) Tween::Move(card, onBoard(places->Child(static_cast<std::size_t>(playerId))), _dealDuration).Ease(Ease::OutCubic);
  auto& animator = *deckCards[index]->animator;
  animator.SetInteger("playerId", playerId);
  animator.SetInteger("cardId", cardId);
  animator.SetBool("isIdeal", false);
  animator.SetBool("isDeal", true);
}

CardBuilder3D* CardsController::Shown(const std::string& code) const {
  // A code that is not on the board gives the size of the list as its position, which the next
  // line turns into null. The same line covers a list longer than the row of cards.
  const auto position = static_cast<std::size_t>(std::ranges::find(shownCards, code) - shownCards.begin());
  return position < std::min(shownCards.size(), cards.size()) ? cards[position].Get() : nullptr;
}

void CardsController::Jump(CardBuilder3D& card) {
  card.animator->SetBool("isIdeal", false);
  card.animator->SetBool("isWin", true);
  card.SetColor(Color::White());
}

void CardsController::ShowWinCards(const std::vector<std::string>& codes) {
  // The first set of winning cards stays; later calls are ignored until ClearShowenCards lowers
  // the flag.
  if (std::exchange(isWinCards, true)) return;
  for (const auto& card : cards) {
    card->animator->SetBool("isWin", false);
    // The whole board is dimmed first, and Jump then gives the winning cards their full colour
    // back.
    card->SetColor(kDimmed);
    card->cardGlow->SetActive(false);
  }
  for (const auto& code : codes) {
    if (auto* card = Shown(code)) {
      Jump(*card);
      card->cardGlow->SetActive(true);
    }
  }
}

void CardsController::ClearShowenCards() {
  isWinCards = false;
  for (const auto& card : cards) {
    card->animator->SetBool("isWin", false);
    card->SetColor(Color::White());
    card->cardGlow->SetActive(false);
  }
}

void CardsController::ShowBTFWinCards(const std::vector<std::string>& codes, float duration) {
  for (const auto& code : codes) {
    if (auto* card = Shown(code)) {
      Jump(*card);
      card->cardDynamicGlow->color = _cardBTFOutlineColor;
      card->cardDynamicGlow->GetNode().SetActive(true);
    }
  }
  // These highlights end by themselves after the duration. Unlike ShowWinCards, this does not dim
  // the other cards, and it may be called repeatedly.
  StartRoutine(HideBTFWinCards(codes, duration));
}

Routine CardsController::HideBTFWinCards(std::vector<std::string> codes, float duration) {
  co_await Seconds(duration);
  for (const auto& code : codes) {
    // The card is looked up again after the wait; if the board has been reset meanwhile, the code
    // is no longer found and nothing is touched.
    if (auto* card = Shown(code)) {
      if (!card->cardGlow->IsActive()) card->animator->SetBool("isWin", false);  // else the hand has been won with it
      card->cardDynamicGlow->GetNode().SetActive(false);
    }
  }
}

void CardsController::SetRabbitBacks(const Node& back) {
  for (const auto& card : cards) {
    // Each card gets its own copy of the back, placed in its holder and kept hidden until a rabbit
    // card is shown.
    card->SetRabbitBack(back.Copy(card->rabbitHuntHolder.Get()));
    card->SetRabbitHuntActive(false);
  }
}

void CardsController::PreShowRabbitCard(std::size_t position, const std::string& code, bool playBeatAnimation) {
  if (position >= cards.size()) return;
  // Recording the code lets the highlights find this card too. cardIndex stays as it is, because
  // the card was not dealt by UpdateData.
  shownCards.push_back(code);
  auto& card = *cards[position];
  card.animator->SetBool("isIdeal", false);
  card.animator->SetBool("isCardUp", true);
  // The picture is loaded below but its face stays hidden under the back until RevealRabbitCards
  // switches it on.
  card.cardFace->SetActive(false);
  card.rabbitHuntHolder->SetActive(true);
  card.BuildCard(code);
  card.SetColor(Color::White());
  card.SetRabbitHuntActive(true);
  if (playBeatAnimation) card.PlayRabbitHuntBeatAnimation();
}

void CardsController::RevealRabbitCards(const std::vector<std::int32_t>& positions, const std::vector<std::string>& values) {
  for (const auto position : positions) {
    const auto at = static_cast<std::size_t>(position);
    // A negative position becomes a huge number in the conversion above, so this check skips it
    // along with positions past the end.
    if (at >= std::min(cards.size(), values.size())) continue;
    auto& card = *cards[at];
    // The values are indexed by board position, not by their order in the request: position 4
    // takes values[4].
    card.BuildCard(values[at]);
    card.cardFace->SetActive(true);
    card.rabbitHuntHolder->SetActive(true);
    card.SetRabbitHuntActive(true);
    card.PlayRabbitHuntRevealAnimation();
  }
}

// Puts away the backs and the raised pose only; faces and recorded codes remain until ResetCards.
void CardsController::ResetRabbit() {
  for (const auto& card : cards) {
    card->rabbitHuntHolder->SetActive(false);
    card->SetRabbitHuntActive(false);
    card->animator->SetBool("isCardUp", false);
  }
}

void CardsController::Describe(Description<CardsController>& d) {
  using C = CardsController;
  d.Base<VSLBaseMono>().Fields<&C::cards, &C::deckCards, &C::dealer, &C::places, &C::_cardBTFOutlineColor>();
}

}  // namespace Vostrel
