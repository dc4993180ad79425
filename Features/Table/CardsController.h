#pragma once

#include "Features/Table/CardBuilder.h"

namespace Vostrel {

// The board, and the face-down cards that fly from the dealer to the seats.
class CardsController : public VSLBaseMono {
 public:
  static void Describe(Description<CardsController>& d);

  void Init() override;
  // Turns up the cards that are new; true when there were any. A different first card begins a new board. Cards turn
  // slowly when all are all in.
  bool UpdateData(const std::vector<std::string>& board, bool checkOldCards = true, bool isSlow = false);
  void ShowCard(std::size_t position, const std::string& code, float delay = 0, bool isSlow = false);
  // Seconds until the board, which has so many cards now, has turned up the next ones.
  static float TurnsIn(std::size_t cardsBefore, bool isSlow);
  void ResetCards();
  Callback<const std::vector<std::string>&> FlopCardsShown;

  // ---- Dealing: marked when it begins, ended by the reset
  bool isDealCards = false;
  // Flies a card from the dealer to the first or second card of a place, where 0 is the player's own.
  void DealCardsFromDeck(std::size_t index, int playerId, int cardId, float delay);
  void ResetDeckCards();

  // ---- Lights, on those of the codes that are on the board
  void ShowWinCards(const std::vector<std::string>& codes);  // further calls do nothing until the cards are cleared
  void ClearShowenCards();
  void ShowBTFWinCards(const std::vector<std::string>& codes, float duration);

  // ---- The rabbit hunt: what would have come
  void SetRabbitBacks(const Node& back);
  void PreShowRabbitCard(std::size_t position, const std::string& code, bool playBeatAnimation);
  void RevealRabbitCards(const std::vector<std::int32_t>& positions, const std::vector<std::string>& values);
  void ResetRabbit();

 private:
  CardBuilder3D* Shown(const std::string& code) const;
  void Jump(CardBuilder3D& card);
  Routine TellFlop(std::vector<std::string> flop);
  Routine DelayDealCards(std::size_t index, int playerId, int cardId, float delay);
  Routine HideBTFWinCards(std::vector<std::string> codes, float duration);

  std::vector<Ref<CardBuilder3D>> cards, deckCards;
  Ref<Node> dealer;  // where dealt cards start
  Ref<Node> places;  // where they land, beginning with the player's own place
  Color _cardBTFOutlineColor;

  std::size_t cardIndex = 0;  // the next to turn up
  std::vector<std::string> shownCards, oldTableCards;
  bool isWinCards = false;
  RoutineHandle _tellingFlop;
};

}  // namespace Vostrel
