/*
 * Holds the race's rules that need no dialog: which bet is chosen, whether the table's data can be
 * played, and where each contestant stands at a given second. The model turns the table response
 * into a starting bet and info time within usable limits. RaceFinalRun draws a curve per
 * contestant when it is built, and PositionOf afterwards only reads them, so the same second gives
 * the same place.
 */
#include "Features/Race/RaceMiniGameData.h"

#include "Core/Base/VSLLogger.h"
#include "Engine/Animation/Random.h"
#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

const Registered<RaceMiniGameDefinitions> registered;

Ref<Sprite> Find(const std::vector<Ref<Sprite>>& sprites, std::size_t index) {
  if (index < sprites.size()) return sprites[index];
  VSLLogger::LogException(Format("Failed to get sprite by index: {0}", index));
  return nullptr;
}

// Removes what it draws, so two losers don't share a list entry while entries last. Once the list
// is empty, the rest run linearly.
AnimationCurve Take(std::vector<AnimationCurve>& curves) {
  if (curves.empty()) return AnimationCurve::Linear();
  const auto drawn = static_cast<std::size_t>(RandomBetween(0, static_cast<float>(curves.size())));
  // The cap covers a draw equal to the upper bound: with three curves 2.7 becomes 2, and 3.0 is
  // brought down to 2 as well.
  const auto curve = curves.begin() + static_cast<std::ptrdiff_t>(std::min(drawn, curves.size() - 1));
  const auto taken = *curve;
  curves.erase(curve);
  return taken;
}

}  // namespace

FIELDS_OF(BaseMiniGameTableResponse, RaceMiniGameTableResponse, &T::free_bet_daily, &T::free_bet_daily_amount, &T::info_popup_timer,
          &T::bets, &T::default_bet_index, &T::multipliers)
FIELDS_OF(VSLBaseResponse, RaceMiniGameOutcomeResponse, &T::winning_option, &T::reward_data, &T::is_killswitch_engaged,
          &T::has_enough_chips, &T::is_free_bet, &T::free_bets_left, &T::multipliers)
FIELDS_OF(BaseMiniGameDefinitions, RaceMiniGameDefinitions, &T::_contestantsSprites, &T::_multiplierSprites, &T::_raceContestantsLerpCurves,
          &T::_raceWinningContestantsLerpCurves, &T::_raceContestantLerpStartTime, &T::_raceContestantLerpDuration,
          &T::_contestantStartLocalXPosition, &T::_contestantsFinalLocalXPosition, &T::_losingContestantsFinalLocalXPosition)

// ---- The model

RaceMiniGameModel::RaceMiniGameModel(const RaceMiniGameTableResponse& data)
    : BaseMiniGameModel(data), table(data), freeBetsLeft(data.free_bet_daily) {
  // Anything below one second keeps the default of 5; 8 gives 8.
  if (data.info_popup_timer >= 1) InfoHeaderTimeout = static_cast<float>(data.info_popup_timer);
  // A negative index becomes 0, and one past the end leaves betIndex at its initial 0. With five
  // bets, -1 and 7 both start at the lowest place in the list.
  const auto first = static_cast<std::size_t>(std::max(data.default_bet_index, 0));
  if (first < data.bets.size()) betIndex = first;
}

// BetAmount reads bets[betIndex] without a check, so an empty list must be turned away here.
bool RaceMiniGameModel::IsValid() const { return BaseMiniGameModel::IsValid() && !table.bets.empty() && !table.multipliers.empty(); }

void RaceMiniGameModel::StepBet(bool isIncrease) {
  if (isIncrease && betIndex + 1 < table.bets.size()) ++betIndex;
  if (!isIncrease && betIndex > 0) --betIndex;
}

// ---- Definitions

Ref<Sprite> RaceMiniGameDefinitions::GetContestantSprite(std::size_t contestant) const { return Find(_contestantsSprites, contestant); }
Ref<Sprite> RaceMiniGameDefinitions::GetMultiplierSprite(std::size_t multiplier) const { return Find(_multiplierSprites, multiplier); }

RaceFinalRun::RaceFinalRun(Ref<RaceMiniGameDefinitions> definitions, std::size_t winner) : _definitions(definitions), _winner(winner) {
  // These are copies, because Take erases from them; the shared definitions keep their full lists
  // for the next race.
  auto losing = definitions->_raceContestantsLerpCurves, winning = definitions->_raceWinningContestantsLerpCurves;
  for (std::size_t i = 0; i < definitions->_contestantsSprites.size(); ++i) {
    _curves.push_back(Take(i == winner ? winning : losing));
  }
}

float RaceFinalRun::PositionOf(std::size_t contestant, float seconds) const {
  const auto& all = *_definitions;
  // Before the start time the part stays 0, and after start plus duration it stays 1, so an
  // overshooting clock does no harm. The duration must be above zero.
  const float part = std::clamp((seconds - all._raceContestantLerpStartTime) / all._raceContestantLerpDuration, 0.f, 1.f);
  const float end = contestant == _winner ? all._contestantsFinalLocalXPosition : all._losingContestantsFinalLocalXPosition;
  // From start -4 to end 6, with a start time of 5 and a duration of 2, second 6 gives part 0.5. A
  // linear curve then places the contestant at -4 + 10 * 0.5 = 1. Losers share one end and differ
  // on the way by their curves.
  return all._contestantStartLocalXPosition + (end - all._contestantStartLocalXPosition) * _curves.at(contestant).At(part);
}

}  // namespace Vostrel
