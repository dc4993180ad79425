#pragma once

#include "Core/Economy/VSLCurrency.h"
#include "Core/Server/VSLBaseResponse.h"
#include "Engine/Animation/Ease.h"
#include "Engine/Data/OrderedMap.h"
#include "Features/MiniGames/IBaseMiniGameController.h"

namespace Vostrel {

// What a winner pays for each chip of the bet, by name. In a race each contestant draws one of them.
using RaceMultipliers = OrderedMap<std::string, std::int64_t>;

struct RaceMiniGameTableResponse : BaseMiniGameTableResponse {
  std::int32_t free_bet_daily = 0;  // left today
  std::int64_t free_bet_daily_amount = 0;
  std::int32_t info_popup_timer = 0;  // seconds
  std::vector<std::int64_t> bets;
  std::int32_t default_bet_index = 0;
  RaceMultipliers multipliers;  // in the order of their pictures
  static void Describe(Description<RaceMiniGameTableResponse>& d);
};

struct RaceMiniGameModel : BaseMiniGameModel {
  explicit RaceMiniGameModel(const RaceMiniGameTableResponse& data);
  bool IsValid() const override;

  bool HasFreeBet() const { return freeBetsLeft > 0; }
  std::int64_t BetAmount() const { return HasFreeBet() ? table.free_bet_daily_amount : table.bets[betIndex]; }
  // Chooses the next higher or lower bet, if there is one.
  void StepBet(bool isIncrease);

  RaceMiniGameTableResponse table;
  float InfoHeaderTimeout = 5;
  std::int32_t freeBetsLeft = 0;
  std::size_t betIndex = 0;
};

// The server's answer to a bet. It names the winner already; the player learns that from the race.
struct RaceMiniGameOutcomeResponse : VSLBaseResponse {
  std::int32_t winning_option = -1;                 // the contestant
  std::map<VSLCurrency, std::int64_t> reward_data;  // what the bet pays if it wins
  bool is_killswitch_engaged = false, has_enough_chips = true, is_free_bet = false;
  std::int32_t free_bets_left = 0;
  RaceMultipliers multipliers;  // of the contestants, in the order of their lanes
  static void Describe(Description<RaceMiniGameOutcomeResponse>& d);
};

class RaceMiniGameDefinitions : public BaseMiniGameDefinitions {
 public:
  static void Describe(Description<RaceMiniGameDefinitions>& d);

  // Null, with a report, for an index past the last.
  Ref<Sprite> GetContestantSprite(std::size_t contestant) const;
  Ref<Sprite> GetMultiplierSprite(std::size_t multiplier) const;

  std::vector<Ref<Sprite>> _contestantsSprites, _multiplierSprites;
  // The final run: how far each is on its way at each part of the time.
  std::vector<AnimationCurve> _raceContestantsLerpCurves, _raceWinningContestantsLerpCurves;
  float _raceContestantLerpStartTime = 0, _raceContestantLerpDuration = 1;  // seconds of the race
  float _contestantStartLocalXPosition = 0, _contestantsFinalLocalXPosition = 0, _losingContestantsFinalLocalXPosition = 0;
};

// Who is where in one race. Losers run differently, as long as there are enough ways to lose.
class RaceFinalRun {
 public:
  RaceFinalRun() = default;
  RaceFinalRun(Ref<RaceMiniGameDefinitions> definitions, std::size_t winner);
  float PositionOf(std::size_t contestant, float seconds) const;

 private:
  Ref<RaceMiniGameDefinitions> _definitions;
  std::vector<AnimationCurve> _curves;
  std::size_t _winner = 0;
};

}  // namespace Vostrel
