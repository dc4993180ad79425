#pragma once

#include "Features/Table/GameModel.h"
#include "Features/Table/PlayerView.h"

namespace Vostrel {

// An occupied seat: what the server says of it, drawn by its view.
class PlayerController : public Object {
 public:
  using Seat = GameModel::PlayerOnTableData;

  void Init(PlayerView& seatView, const Seat& seat);
  void UpdateData(const Seat& seat);
  // Puts the view at a place of the table, where 0 is the player's own. Only the first call counts.
  void SetPlayerPosition(int place, Node& parent);
  void Clear();  // also destroys the view

  void UpdateAmountLabel();
  void UpdateBetLabel();
  // The player's own move, shown before the server has confirmed it. What he calls comes on top of his bet.
  void SetLocalBetType(const std::string& action, std::int64_t amount);
  // For when no move is under way. True when one was shown that the server didn't get, or for which it made another.
  bool TakeBackUnplayedMove();
  void ShowBetAnew();
  void ShowCards(const std::string& card1, const std::string& card2);

  void SetTurn(bool value);
  void ClearTurn();
  void UpdateTalk() {
    if (isInit) view->SetTimerFiller();
  }
  Callback<> TimeIsUp;  // only raised for the player's own seat

  void SetWinner(const std::string& cards);
  void ClearWinner() {
    if (isInit) view->ClearWinner();
  }
  void ResetPlayer();

  const Seat& Data() const { return playerOnTableData; }
  int GetPlayerTablePosition() const { return parentPosition; }
  // The number of a place's first or second card among the ten that are dealt; -1 for an unknown place.
  static int GetPlayerCardPosition(int place, int card);

  bool isLocalPlayer = false, isInit = false, isOnPosition = false, isTurn = false;
  Ref<PlayerView> view;

 private:
  void TakeSeat(const Seat& seat);
  void OpenPlayerProfile();
  void Fold() { view->SetFoldMode(isLocalPlayer); }

  Seat playerOnTableData;
  int parentPosition = 0;
  std::string curAction, curBet;  // what the bet label shows now
  std::int32_t currentGameNo = -1;
  std::optional<std::pair<std::string, std::string>> _shownAhead;  // the own move, and the bet before it
};

}  // namespace Vostrel
