#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// The dialogs and toasters. A member's name is also that of its built-in template.
ENUMERATION(VSLDialogsEnum, none = 0, choose_table = 1, hand_rank = 2, buy_in = 3, store = 5, settings = 6, profile = 7, friends = 8,
            poker_rules = 12, report = 13, update = 14, next_open = 15, purchase_thanks = 16, maintenance = 17, change_country = 18,
            reward_collect = 19, claim_coupon = 21, level_up = 22, empty_table = 23, need_more_chips = 24, rebuy = 25, send_hello = 27,
            confirm = 28, friend_request_received = 29, friend_request_accepted = 30, game_invitation = 31, friend_request_expired = 32,
            connect_facebook = 35, mission = 39, invite_reward_collect = 40, reelvane = 42, daily_bonus = 48, information = 49,
            att_request = 50, invite_push_notifications_disabled = 51, report_text = 52, report_fallback = 54, showface_tooltip_middle = 55,
            showface_tooltip_bottom = 56, landing = 58, authentication = 59, name_submit = 60, phone_verification = 61, game_welcome = 62,
            ready_room = 63, permissions_loop = 64, force_account_connection = 66, facetime_tooltip = 70, race = 71, arena_book = 74,
            completed_chapter = 75, completed_arena = 76, chapter_completed_reward = 77, diamond_popup = 78, delete_account_final = 79,
            accounts = 80, bet_on_flop = 83, daily_missions_progress_toaster = 91, currency_reward_toast = 93, out_of_currency = 94,
            chipmaster_overtake_toaster = 95)

}  // namespace Vostrel
