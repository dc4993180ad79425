#pragma once

#include "App/Language/LocalizationEnum.h"
#include "App/Session/PlayerModel.h"
#include "Features/Table/GameModel.h"

// What a player may do at the table.
namespace Vostrel {

enum class Move : std::int32_t { Check, Call, Bet, Fold };
std::string MoveName(Move move);  // as the server calls it

// "Call" adds the amount, "bet" names the player's whole bet of the round.
struct PlayerMove {
  Move move = Move::Fold;
  std::int64_t amount = 0;
  friend bool operator==(const PlayerMove&, const PlayerMove&) = default;
};

// A move chosen before the turn has come.
enum class EarlyMove : std::int32_t { None, CheckOrFold, Check, Call, CallAny, AllIn };
struct EarlyChoice {
  EarlyMove move = EarlyMove::None;
  std::int64_t toCall = 0;  // the amount to call when the move was chosen
  std::int32_t round = 0;   // of bets, for which it holds
};

// The round of bets that is played, or the next one when this one is over. Each has two stages.
inline std::int32_t RoundOfBets(const GameModel& game, bool isOver) { return (game.hand + (isOver ? 1 : 0)) / 2; }

struct MoveOffer {
  std::int64_t toCall = 0;
  bool check = false, call = false, raise = false;  // folding is always allowed
  // The buttons shown before the player's turn.
  LocalizationEnum foldCaption{}, callAnyCaption{};
  EarlyMove checkOrCall = EarlyMove::None, callAny = EarlyMove::CallAny;  // what these buttons choose
  bool canCheckOrCall = false;
  // The move that an early choice becomes when the turn comes. None when the choice no longer fits the bets.
  std::optional<PlayerMove> chosen;
};

MoveOffer OfferMoves(const PlayerModel& player, const GameModel& game, VSLTableData::GameType type, EarlyChoice choice = {});

}  // namespace Vostrel
