#pragma once

#include "Core/Data/SerializableDictionary.h"
#include "Core/Server/VSLBaseResponse.h"
#include "Features/MiniGames/IBaseMiniGameController.h"

namespace Vostrel {

// A line that one can bet on: what the flop will be.
struct BetButtonParams {
  std::int32_t id = 0;
  std::string title;
  float multiplier = 0;
  static void Describe(Description<BetButtonParams>& d);
};

struct BTFMiniGameData : BaseMiniGameTableResponse {
  SerializableDictionary<std::string, BetButtonParams> arrangement;  // in the order of the board
  std::vector<std::int64_t> bet_units;                               // stakes, ascending
  std::vector<std::string> instructions;
  std::int64_t freeBetsCount = 0;
  std::int64_t free_bet = 0;      // what a free bet is worth, in chips
  std::int32_t disable_time = 0;  // the board is blocked when the player's own turn has only so many seconds left
  std::int32_t shake_limit = 0;
  static void Describe(Description<BTFMiniGameData>& d);
};

struct BTFMiniGameModel : BaseMiniGameModel {
  explicit BTFMiniGameModel(const BTFMiniGameData& data) : BaseMiniGameModel(data), table(data) {}
  BTFMiniGameData table;
};

// All that lies on one line.
struct SingleBet {
  std::int32_t id = 0;
  std::int64_t amount = 0, freeBets = 0;
  static void Describe(Description<SingleBet>& d);
};

struct BTFSingleResult {
  std::int32_t betTypeId = 0;
  std::string title;
  float multiplier = 0;
  std::int64_t betAmount = 0, freeBetsAmount = 0;
  std::int64_t winAmount = 0;      // 0: lost
  std::vector<std::string> cards;  // the flop's cards that made the line win
  static void Describe(Description<BTFSingleResult>& d);
};

// The answer to the bets. It has their results already; the player sees them when the flop is open.
struct BTFPlayerBetData : VSLBaseResponse {
  std::string cid;
  std::int32_t gameId = 0, gameNo = 0;
  std::vector<SingleBet> bets;
  bool isEnabled = true;
  std::vector<BTFSingleResult> results;
  static void Describe(Description<BTFPlayerBetData>& d);
};

std::int64_t TotalWin(const std::vector<BTFSingleResult>& results);
// "2.5", "18"
std::string MultiplierText(float multiplier);

}  // namespace Vostrel
