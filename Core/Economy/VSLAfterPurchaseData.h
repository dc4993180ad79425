#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// Which part of the game sells. The names of sources and triggers are sent to the server and to analytics.
ENUMERATION(VSLPurchaseSource, none, store, out_of_currency, po, rolling_offer, golden_wheel, decoy_offer, elevator, _, lobby_bottom_bar,
            piggy, season_pass)

// What brought the player to the offer.
ENUMERATION(VSLPurchaseTrigger, none, lobby, join_table, quick_table, create_table, poker_table, reboost, friend_invite, reelvane, login,
            table_gifts, mini_game, lucky_wheel, store, golden_wheel, elevator, piggy, season_pass, daily_missions, collect_rewards,
            pachinko, bet_on_flop)

// What follows a purchase.
enum class VSLDialogPurchaseType : std::int32_t {
  FIND_TABLE,
  CREATE_TABLE,
  JOIN_TABLE,
  REBUY,
  CHIPMASTER,
  MID_GAME_PURCHASE,
  BANNER_JOIN,
  ELEVATOR,
  VAULT,
  SEASON_PASS
};

ENUMERATION(VSLPurchaseStatus, Verified, Failed, Cancelled, Pending)

// How a purchase came about, and what the player was about to do.
struct VSLAfterPurchaseData {
  VSLPurchaseSource Source = VSLPurchaseSource::none;
  VSLPurchaseTrigger Trigger = VSLPurchaseTrigger::none;
  std::int32_t CashierId = 0, OfferId = 0;
  std::int32_t BannerId = -1;
  std::string CashierSetKey;  // the store's row; empty for other sellers
  VSLDialogPurchaseType BuyInAction = VSLDialogPurchaseType::FIND_TABLE;
  bool InsideGame = false;
  std::int32_t GameId = 0, TableId = -1;
  std::int64_t TableLimit = -1;  // the chips that he will sit down with
  std::string Invites;           // the friends for his new table, as the server reads them
  std::string Sku;               // the store's product; empty for what is free

  // The seller may replace the usual thanks and the usual loader with its own.
  bool HasOwnThanks = false, HasOwnLoader = false;

  // Whether both are purchases of the same offer.
  bool IsAbout(const VSLAfterPurchaseData& other) const {
    return CashierId == other.CashierId && OfferId == other.OfferId && Sku == other.Sku;
  }
};

}  // namespace Vostrel
