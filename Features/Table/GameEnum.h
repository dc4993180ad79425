#pragma once

#include <cstdint>
#include <string_view>

// The words of the poker table, as client and server exchange them.
namespace Vostrel::GameEnum {

inline constexpr std::string_view  // how a table is joined
    JOIN_GAME_TYPE_REJOIN = "rejoin",
    JOIN_GAME_TYPE_REBUY = "rebuy", JOIN_GAME_TYPE_JUMP = "jump", JOIN_GAME_TYPE_NEW = "new";

inline constexpr std::string_view  // what a player does
    GAME_ACTION_WAIT = "wait",
    GAME_ACTION_CHECK = "check", GAME_ACTION_CALL = "call", GAME_ACTION_CALL_ANY = "call_any", GAME_ACTION_SB = "sb", GAME_ACTION_BB = "bb",
    GAME_ACTION_BET = "bet", GAME_ACTION_RAISE = "raise", GAME_ACTION_ALLIN = "allin", GAME_ACTION_FOLD = "fold",
    GAME_ACTION_CHECK_OR_FOLD = "check_or_fold", GAME_ACTION_KICKED = "kicked", GAME_ACTION_AUTO_ALLIN = "auto_allin";

enum Hand : std::int32_t {  // the stages of a hand
  GAME_HAND_SETING_DEALER,
  GAME_HAND_ADJUSTS_SMALL_BID,
  GAME_HAND_BET_SMALL_BLIND,
  GAME_HAND_BET_BIG_BLIND,
  GAME_HAND_DEAL_PLAYERS_CARDS,
  GAME_HAND_FIRST_BETS,
  GAME_HAND_FLOP,
  GAME_HAND_FLOP_BETS,
  GAME_HAND_TURN,
  GAME_HAND_TURN_BETS,
  GAME_HAND_RIVER,
  GAME_HAND_LAST_BETS,
  GAME_HAND_12,
  GAME_HAND_GIVE_WINPOT,
  GAME_HAND_SHOW_WINS,
  GAME_HAND_END
};

}  // namespace Vostrel::GameEnum
