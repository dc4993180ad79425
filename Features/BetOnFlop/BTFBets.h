#pragma once

#include "Features/BetOnFlop/BTFMiniGameData.h"

namespace Vostrel {

// What the player has put on the board in this hand. Free bets go first. Nothing is paid before betting closes.
class BTFBets {
 public:
  struct SingleUserAction {
    std::int32_t ButtonId = 0;
    std::int64_t BetAmount = 0;  // the stake when he tapped
    bool isFreeBet = false;
  };

  void Reset(std::int64_t freeBets);
  // None when the player's chips don't cover it.
  std::optional<SingleUserAction> Place(std::int32_t line, std::int64_t stake, std::int64_t chips);
  // Takes the last bet back and returns it; none when the board is empty.
  std::optional<SingleUserAction> Undo();

  const SingleBet& On(std::int32_t line) { return _lines[line]; }
  std::vector<SingleBet> LiveBets() const;  // as they are sent to the server
  const std::vector<SingleUserAction>& Actions() const { return _playerActions; }
  bool IsEmpty() const { return _playerActions.empty(); }
  std::int64_t FreeBetsPlaced() const { return std::ranges::count(_playerActions, true, &SingleUserAction::isFreeBet); }

  std::int64_t freeBetsLeft = 0;
  std::int64_t accumulatedBets = 0;  // chips on all lines

 private:
  void Change(const SingleUserAction& action, int sign);

  OrderedMap<std::int32_t, SingleBet> _lines;
  std::vector<SingleUserAction> _playerActions;
};

// Steps through the stakes, from the middle one on.
class BTFBetAmountController : public Object {
 public:
  void Initialize(std::vector<std::int64_t> betUnits);
  void IncreaseAmountClicked() { Step(1); }
  void DecreaseAmountClicked() { Step(-1); }
  bool IsIncreaseButtonEnabled() const { return Next(1) != nullptr; }
  bool IsDecreaseButtonEnabled() const { return Next(-1) != nullptr; }
  std::int64_t CurrentBetAmount() const { return _currentBetAmount; }

  Callback<> BetAmountChanged;

 private:
  const std::int64_t* Next(int direction) const;  // null past either end, and when the stake isn't in the list
  void Step(int direction);

  std::vector<std::int64_t> _betUnits;
  std::int64_t _currentBetAmount = 0;
};

}  // namespace Vostrel
