#pragma once

#include "Engine/UI/Button.h"
#include "Features/Table/BetController.h"
#include "Features/Table/CardBuilder.h"
#include "Features/VideoChat/SeatVideo.h"

namespace Vostrel {

// A seat as it is drawn. PlayerController decides what it shows.
class PlayerView : public Component {
 public:
  static void Describe(Description<PlayerView>& d);

  void SetPlayer(const std::string& name, const std::string& avatarId);
  // Cards, bets and signs lie towards the middle of the table; 0 is the player's own place.
  void SetPlace(int place);
  void SetAmount(const std::string& amount) { totalAmountLabel->text = amount; }
  Vector3 ChipsPosition() const { return winnerGameObject->Position(); }
  void SetAllIn(bool isAllIn);
  void SetWaiting(bool isWaiting);  // the player waits for the next hand
  void SetChipLeaderVisibility(bool isVisible) { _chipLeaderCrownObject->SetActive(isVisible); }

  // ---- Cards. Those of the player himself lie below the table and not here.
  void UpdateCards(const std::string& card1, const std::string& card2);  // "fd" are hidden ones
  void ClearCards();
  void SetFoldMode(bool isLocal);
  void CleanFoldMode();
  void ShowCards(const std::string& card1, const std::string& card2, float seconds);
  void HideShownCards();
  bool IsShowingCards() const { return _showCardsContainer->IsActive(); }

  // ---- His turn: the ring empties and goes from green to red
  void SetTurn(bool isTurn);
  void StartTimer(Callback<> done);
  void SetTimerFiller();  // from the seconds that the hand has left
  void ClearTimer();

  void SetWinner(const std::string& cards, const std::string& amount = {});
  void ClearWinner();
  void ResetView();

  Ref<Button> mainButton;
  Ref<Node> content, ownSeat;
  Ref<BetController> betLabel;
  Ref<SeatVideo> video;
  bool isLocalPlayer = false;

  void OnDisabled() override { ClearTimer(); }

 private:
  void SetTimerColor();

  Ref<Animations> places;
  Ref<Node> main, plate, winnerGlow, allInGlow, waiting, timerTrack, timeLeft, cardsObj, backCardsImage, foldCardsImage, winnerGameObject,
      _chipLeaderCrownObject, CardImageOutline1, CardImageOutline2, _showCardsContainer;
  Ref<Image> timerImage, turnGlow, avatar;
  Ref<Text> totalAmountLabel, playerName, winnerLabel, timeLeftLabel;
  Ref<CardBuilder2D> card1Image, card2Image, _showCard1, _showCard2;
  std::vector<Color> timersColors;  // of the last quarter, the second and the first half

  bool isFoldMode = false, isLastVibrate = false, isTicking = false;
  std::string _card1, _card2;
  Tween timerFiller, _hideCards;
  Callback<> _timerDone;
};

}  // namespace Vostrel
