/*
 * Holds the server's answers as plain records that are filled from JSON by way of their Describe
 * functions. The structs nest as the messages do, and the member names are the names used in the
 * JSON, so renaming one changes what is read. A member keeps the default given here until reading
 * sets it. Parts that may be absent altogether are optional, and parts kept as Json are left for
 * other code to interpret.
 */
#pragma once

#include "Core/Server/VSLBaseResponse.h"
#include "Engine/Base/Json.h"

// What the game server tells a player at a table.
namespace Vostrel {

// "gotPoker": the hand as it stands now.
struct PokerResponse : VSLBaseResponse {
  // One seat as the server reports it. The seats are plain values, so an unoccupied one still
  // exists here and is recognised by its empty id.
  struct PlayerOnTableData {
    std::string id;  // empty: nobody sits there
    std::int64_t bank = 0, pot = 0, potwin = 0;
    std::string bet, lbet;
    // Cards are joined by a bar, rank before suit, as in tablecards and its example below.
    std::string cards;  // "AS|KD"
    std::string avat;   // his avatar's id
    std::string display, action, streak;
    bool ghost = false;
    // For example, 12.25 is level 12 with a quarter of the way to level 13 done.
    float xpLvl = 0;  // the level, and as its fraction the progress to the next one
    std::int64_t reboost = 0, reboostAmount = 1;
    bool canShowCards = false;
    static void Describe(Description<PlayerOnTableData>& d);
  };

  std::int32_t pos = 0;  // the player's own seat; -1: he has none
  bool checked = false;
  std::int64_t mylbet = 0, balance = 0, rake = 0, handRank = 0;
  std::string handName;
  // To be compared with the server's clock, since the device's own may differ.
  std::int64_t timer_ts = 0;  // when the turn ends, in ms of the server's clock
  std::int32_t gameID = 0, gameNo = 0;
  std::string shifttomove, tablename;
  std::int32_t dealer = 0;
  std::int64_t winpot = 0, sb = 0, bb = 0;
  // Kept as a float because the number may have a fraction. Hand() first limits it to -1 to 1000,
  // which keeps the conversion to an integer defined, then cuts the fraction: 2.7 gives 2 and 5000
  // gives 1000.
  float hand = 0;  // see Hand()
  // A number here, while the member of the same name in JoinGameResponse is raw Json.
  std::int32_t bet_status = 0;
  std::int64_t last_bet = 0;
  std::int32_t tomove = 0;
  std::string tablepot;
  std::int64_t cardbet = 0, mraise = 0, maxraise = 0;
  std::int32_t clearBets = 0, chip_leader = 0;
  // Separate members because the JSON has a key for each seat. Seat() reaches them by number.
  PlayerOnTableData p1, p2, p3, p4, p5, p6, p7, p8, p9;
  std::string winner;  // empty while the hand has no winners
  // Five rows of the same length follow, apart from the cards' list; the digit at the end of a
  // name ties an id to its cards, type and name. WinnerAt() reads them together.
  std::string winner1, winner2, winner3, winner4, winner5;
  std::string win1, win2, win3, win4, win5;  // the winning cards
  std::string winType1, winType2, winType3, winType4, winType5;
  std::string winName1, winName2, winName3, winName4, winName5;
  std::int32_t speed = 0;
  std::string tablecards;  // "AS|KD|2C"
  std::string wait_message;

  // The stage of the hand.
  std::int32_t Hand() const { return static_cast<std::int32_t>(std::clamp(hand, -1.f, 1000.f)); }

  // A view of one winner made of references into the response. Keep it no longer than the response
  // itself, and copy the strings if they are needed later.
  struct Winner {
    const std::string &id, &cards, &type, &name;
  };
  // Seats and winners count from 1.
  const PlayerOnTableData& Seat(int index) const;
  Winner WinnerAt(int index) const;
  static void Describe(Description<PokerResponse>& d);
};

// "gotJoinTable"
struct JoinGameResponse : VSLBaseResponse {
  // Where the player has been placed: his seat, the table and the game.
  struct JoinData {
    std::int32_t seat = 0;
    bool isPrivate = false;
    std::int32_t tableId = 0, gameId = 0;
    std::string tabletype, joinType, table_session;
    std::int32_t game_type_int = 0;
    static void Describe(Description<JoinData>& d);
  };
  struct JoinReboostData {
    std::int32_t amount = 0;
    bool active = false;
    static void Describe(Description<JoinReboostData>& d);
  };
  // These defaults count for settings that are present but lack a field. When the server sends no
  // settings, the optional below stays empty instead.
  struct VideoSettings {
    std::int32_t fps = 24, width = 360, height = 360, factor = 1;
    static void Describe(Description<VideoSettings>& d);
  };

  JoinData join_data;
  // The hand in progress can come along with the join, in the same form as a "gotPoker" push. It
  // is empty when the answer has none.
  std::optional<PokerResponse> got_poker;
  // Kept unparsed, so a change in its layout doesn't touch this struct.
  Json mission;  // read by the missions
  std::optional<JoinReboostData> reboost;
  std::optional<VideoSettings> video_settings;
  Json bet_status;  // the raise multipliers, read by BetControl
  static void Describe(Description<JoinGameResponse>& d);
};

// "gotJoinGameInvitesStatus"
struct JoinGameInvitesStatusResponse : VSLBaseResponse {
  struct UserData {
    std::string username, avatar;
    // Read as a number, not as a JSON boolean.
    std::int32_t online = 0;
    static void Describe(Description<UserData>& d);
  };
  std::int32_t gameId = 0;
  std::int32_t wait_timer = 0, remove_timer = 0;  // seconds
  std::vector<UserData> users;
  static void Describe(Description<JoinGameInvitesStatusResponse>& d);
};

// "sitoutRsp"
struct SitoutResponse : VSLBaseResponse {
  // Wrapped in an optional below, so a reader must check that it is there before using the message
  // or the balance.
  struct SitoutData {
    std::string message;
    std::int64_t balance = 0;
    bool allow_no_camera = false;
    static void Describe(Description<SitoutData>& d);
  };
  std::optional<SitoutData> sitout_data;
  static void Describe(Description<SitoutResponse>& d);
};

// "playermove"
struct PlayerMoveResponse : VSLBaseResponse {
  std::string action, state;
  // The move's request sends a member of the same name, which lets an answer be matched to its
  // move.
  std::int32_t request_id = 0;
  static void Describe(Description<PlayerMoveResponse>& d);
};

// "gotTableGifts"
struct TableGiftInfoRespnose : VSLBaseResponse {
  struct TableGiftData {
    std::string playerName;
    // Both are whole numbers, and giftId is of the same type as the id in GiftData.
    std::int32_t giftExpire = 0, giftId = 0;
    static void Describe(Description<TableGiftData>& d);
  };
  std::vector<TableGiftData> table_gifts;
  static void Describe(Description<TableGiftInfoRespnose>& d);
};

// "create_table"
struct CreateGameResponse : VSLBaseResponse {
  struct TableData {
    std::int32_t gameId = 0, tablelow = 0, tablelimit = 0;
    static void Describe(Description<TableData>& d);
  };
  // Not optional: without data from the server its numbers remain 0.
  TableData table_data;
  static void Describe(Description<CreateGameResponse>& d);
};

// "update_active_tables"
struct UpdateActiveTablesResponse : VSLBaseResponse {
  // Two separate lists of table ids; both are empty until they are read.
  std::vector<std::int32_t> tableIds, visibleTableIds;
  std::int32_t recommended_table = 0, tables_config_id = 0;
  static void Describe(Description<UpdateActiveTablesResponse>& d);
};

// "get_gifts_data"
struct GiftsResponse : VSLBaseResponse {
  struct GiftData {
    std::int32_t id = 0;
    std::int64_t order = 0, price = 0;
    bool locked = false;
    std::string lock_text;
    static void Describe(Description<GiftData>& d);
  };
  struct GiftsBundleData {
    std::string bundle_name;
    std::int32_t version = 0;
    static void Describe(Description<GiftsBundleData>& d);
  };
  std::vector<GiftData> gifts;
  // Empty when the answer names no bundle, even if it lists gifts.
  std::optional<GiftsBundleData> gifts_data;
  static void Describe(Description<GiftsResponse>& d);
};

}  // namespace Vostrel
