#pragma once

#include <cstdint>
#include <string_view>

// The words of the poker table, as client and server exchange them.
namespace Vostrel::GameEnum {

inline constexpr std::string_view  // how a table is joined
    JOIN_GAME_TYPE_REJOIN = "rejoin", JOIN_GAME_TYPE_REBUY = "rebuy", JOIN_GAME_TYPE_JUMP = "jump",
    JOIN_GAME_TYPE_NEW = "new";

inline constexpr std::string_view  // what a player does
    GAME_ACTION_WAIT = "wait", GAME_ACTION_CHECK = "check", GAME_ACTION_CALL = "call", GAME_ACTION_CALL_ANY = "call_any",
    GAME_ACTION_SB = "sb", GAME_ACTION_BB = "bb", GAME_ACTION_BET = "bet", GAME_ACTION_RAISE = "raise",
    GAME_ACTION_ALLIN = "allin", GAME_ACTION_FOLD = "fold", GAME_ACTION_CHECK_OR_FOLD = "check_or_fold",
    GAME_ACTION_KICKED = "kicked", GAME_ACTION_AUTO_ALLIN = "auto_allin";

inline constexpr std::string_view  // how the table stands
    GAME_STATUS_WAITING = "waiting", GAME_STATUS_START = "startGame", GAME_STATUS_STOP = "stopGame",
    GAME_STATUS_PLAYER_TURN = "playerTurn", GAME_MAINTENANCE_UPDATE = "GAME_MAINTENANCE_UPDATE",
    GAME_EMPTY_TABLE = "GAME_EMPTY_TABLE";

enum Hand : std::int32_t {  // the stages of a hand
  GAME_HAND_SETING_DEALER, GAME_HAND_ADJUSTS_SMALL_BID, GAME_HAND_BET_SMALL_BLIND, GAME_HAND_BET_BIG_BLIND,
  GAME_HAND_DEAL_PLAYERS_CARDS, GAME_HAND_5, GAME_HAND_6, GAME_HAND_7, GAME_HAND_8, GAME_HAND_9, GAME_HAND_10,
  GAME_HAND_11, GAME_HAND_12, GAME_HAND_GIVE_WINPOT, GAME_HAND_PREPARES_TO_END, GAME_HAND_SHOW_WINS
};

}  // namespace Vostrel::GameEnum
