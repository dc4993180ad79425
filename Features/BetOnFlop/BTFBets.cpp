/*
 * Keeps the bets of a hand and the stake for the next one. Place and Undo both go through Change
 * with opposite signs, so line totals, accumulatedBets and freeBetsLeft stay in step with the list
 * of taps.
 */
#include "Features/BetOnFlop/BTFBets.h"

namespace Vostrel {

void BTFBets::Reset(std::int64_t freeBets) {
  _lines.clear();
  _playerActions.clear();
  accumulatedBets = 0;
  freeBetsLeft = freeBets;
}

void BTFBets::Change(const SingleUserAction& action, int sign) {
  auto& line = _lines[action.ButtonId];
  line.id = action.ButtonId;
  if (action.isFreeBet) {
    line.freeBets += sign;
    freeBetsLeft -= sign;
  } else {
    line.amount += sign * action.BetAmount;
    accumulatedBets += sign * action.BetAmount;
  }
}

std::optional<BTFBets::SingleUserAction> BTFBets::Place(std::int32_t line, std::int64_t stake, std::int64_t chips) {
  const bool isFree = freeBetsLeft > 0;
  // Chips already on the board count as spent: with 100 chips and 80 placed, a stake of 30 is
  // refused, as 20 are left. A free bet skips this check.
  if (stake <= 0 || (!isFree && chips - accumulatedBets < stake)) return std::nullopt;
  Change(_playerActions.emplace_back(SingleUserAction{line, stake, isFree}), 1);
  return _playerActions.back();
}

std::optional<BTFBets::SingleUserAction> BTFBets::Undo() {
  if (_playerActions.empty()) return std::nullopt;
  // A copy, since pop_back destroys the element.
  const auto last = _playerActions.back();
  _playerActions.pop_back();
  Change(last, -1);
  return last;
}

std::vector<SingleBet> BTFBets::LiveBets() const {
  std::vector<SingleBet> bets;
  for (const auto& [id, bet] : _lines) {
    // Undo leaves lines with zeros behind, which are skipped here.
    if (bet.amount > 0 || bet.freeBets > 0) bets.push_back(bet);
  }
  // Lines with chips come first, those with free bets alone after them; within both groups the
  // order stays.
  std::ranges::stable_partition(bets, [](const SingleBet& bet) { return bet.amount > 0; });
  return bets;
}

// ---- The stake

void BTFBetAmountController::Initialize(std::vector<std::int64_t> betUnits) {
  _betUnits = std::move(betUnits);
  // Of 10, 20, 50 and 100 this takes index 2, so 50. A stake chosen earlier is kept.
  if (_currentBetAmount == 0 && !_betUnits.empty()) _currentBetAmount = _betUnits[_betUnits.size() / 2];
}

const std::int64_t* BTFBetAmountController::Next(int direction) const {
  const auto now = std::ranges::find(_betUnits, _currentBetAmount);
  if (now == _betUnits.end()) return nullptr;
  const auto next = now - _betUnits.begin() + direction;
  return next < 0 || next >= std::ssize(_betUnits) ? nullptr : &_betUnits[static_cast<std::size_t>(next)];
}

void BTFBetAmountController::Step(int direction) {
  const auto* next = Next(direction);
  if (!next) return;
  _currentBetAmount = *next;
  BetAmountChanged.SafeInvoke();
}

}  // namespace Vostrel
