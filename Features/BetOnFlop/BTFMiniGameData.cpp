/*
 * Lists the fields by which the game's table data, bets and results are exchanged, and turns
 * results into a total and multipliers into text.
 */
#include "Features/BetOnFlop/BTFMiniGameData.h"

#include "Engine/Data/Boxed.h"

namespace Vostrel {

FIELDS(BetButtonParams, &T::id, &T::title, &T::multiplier)
FIELDS_OF(BaseMiniGameTableResponse, BTFMiniGameData, &T::arrangement, &T::bet_units, &T::instructions, &T::freeBetsCount, &T::free_bet,
          &T::disable_time, &T::shake_limit)
FIELDS(SingleBet, &T::id, &T::amount, &T::freeBets)
FIELDS(BTFSingleResult, &T::betTypeId, &T::title, &T::multiplier, &T::betAmount, &T::freeBetsAmount, &T::winAmount, &T::cards)
FIELDS_OF(VSLBaseResponse, BTFPlayerBetData, &T::cid, &T::gameId, &T::gameNo, &T::bets, &T::isEnabled, &T::results)

std::int64_t TotalWin(const std::vector<BTFSingleResult>& results) {
  std::int64_t total = 0;
  // Negative wins count as 0, and the total stops at INT64_MAX: with 10 left below it, a win of 25
  // adds 10.
  for (const auto& result : results) total += std::clamp<std::int64_t>(result.winAmount, 0, INT64_MAX - total);
  return total;
}

std::string MultiplierText(float multiplier) { return Boxed(multiplier).ToString("0.##"); }

}  // namespace Vostrel
