#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// Which part of the game sells. The names of these two travel to the server and to analytics.
ENUMERATION(VSLPurchaseSource,
            none, store, out_of_currency, po, rolling_offer, golden_wheel, decoy_offer, elevator, _,
            lobby_bottom_bar, piggy, season_pass)

// What brought the player there.
ENUMERATION(VSLPurchaseTrigger,
            none, lobby, join_table, quick_table, create_table, poker_table, reboost, friend_invite, reelvane,
            login, table_gifts, mini_game, lucky_wheel, store, golden_wheel, elevator, piggy, season_pass,
            daily_missions, collect_rewards, pachinko, bet_on_flop)

// How a purchase came about.
struct VSLAfterPurchaseData {
  VSLPurchaseSource Source = VSLPurchaseSource::none;
  VSLPurchaseTrigger Trigger = VSLPurchaseTrigger::none;
};

}  // namespace Vostrel
