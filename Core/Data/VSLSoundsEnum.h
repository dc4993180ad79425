/*
 * Gives the names of sound clips constants, so that code such as the dialogs, which pass them to
 * Sound::Play, shares one spelling.
 */
#pragma once

#include <string_view>

// Names of sound clips.
namespace Vostrel::VSLSoundsEnum {

// The texts follow no common style, as "Alert" and "select" or "Win" and "winner" show, so a
// clip's name can't be worked out from its constant.
inline constexpr std::string_view CLICK_BUTTON = "Click_bt", ALERT = "Alert", SELECT = "select", LEVERS_SLIDERS = "Levers_Sliders",
                                  FRIEND_SAY_HI = "Hay_bt", GIFT = "gift", ALL_IN = "Allin", BET_AND_CALL = "Bet_and_call", CHECK = "Check",
                                  FOLD = "Fold", DRAWING_CARD_03 = "DrawingCard03", DRAWING_CARD_04 = "DrawingCard04", MY_TURN = "My_turn",
                                  TIMER_LOOP = "timer_loop", WIN = "Win", WINNER = "winner", SPIN = "Spin", SPIN_CLICK = "Spin_click",
                                  STOP = "Stop", JUMPING_CHIPS_SPIN = "Jumping_chips_spin", SPIN_COMPLETE = "Spin_Complete",
                                  SPIN_MUSIC_FULL = "Spin_Music_full";

}  // namespace Vostrel::VSLSoundsEnum
