/*
 * Names the members through which the table's responses are read from JSON, and gives
 * PokerResponse access to its seats and winners by number. The field lists supply the Describe
 * functions that the header declares. A member added to a struct there must be added to its list
 * here as well, or the reader won't know of it.
 */
#include "Features/Table/TableResponses.h"

namespace Vostrel {

// The type of p1 to p9 has a list of its own, as do the other nested structs below. FIELDS_OF
// additionally names the base class, whose fields belong to the response too.
FIELDS(PokerResponse::PlayerOnTableData, &T::id, &T::bank, &T::pot, &T::potwin, &T::bet, &T::lbet, &T::cards, &T::avat, &T::display,
       &T::action, &T::streak, &T::ghost, &T::xpLvl, &T::reboost, &T::reboostAmount, &T::canShowCards)
FIELDS_OF(VSLBaseResponse, PokerResponse, &T::pos, &T::checked, &T::mylbet, &T::balance, &T::rake, &T::handRank, &T::handName, &T::timer_ts,
          &T::gameID, &T::gameNo, &T::shifttomove, &T::tablename, &T::dealer, &T::winpot, &T::sb, &T::bb, &T::hand, &T::bet_status,
          &T::last_bet, &T::tomove, &T::tablepot, &T::cardbet, &T::mraise, &T::maxraise, &T::clearBets, &T::chip_leader, &T::p1, &T::p2,
          &T::p3, &T::p4, &T::p5, &T::p6, &T::p7, &T::p8, &T::p9, &T::winner, &T::winner1, &T::winner2, &T::winner3, &T::winner4,
          &T::winner5, &T::win1, &T::win2, &T::win3, &T::win4, &T::win5, &T::winType1, &T::winType2, &T::winType3, &T::winType4,
          &T::winType5, &T::winName1, &T::winName2, &T::winName3, &T::winName4, &T::winName5, &T::speed, &T::tablecards, &T::wait_message)
FIELDS(JoinGameResponse::JoinData, &T::seat, &T::isPrivate, &T::tableId, &T::gameId, &T::tabletype, &T::joinType, &T::table_session,
       &T::game_type_int)
FIELDS(JoinGameResponse::JoinReboostData, &T::amount, &T::active)
FIELDS(JoinGameResponse::VideoSettings, &T::fps, &T::width, &T::height, &T::factor)
FIELDS_OF(VSLBaseResponse, JoinGameResponse, &T::join_data, &T::got_poker, &T::mission, &T::reboost, &T::video_settings, &T::bet_status)
FIELDS(JoinGameInvitesStatusResponse::UserData, &T::username, &T::avatar, &T::online)
FIELDS_OF(VSLBaseResponse, JoinGameInvitesStatusResponse, &T::gameId, &T::wait_timer, &T::remove_timer, &T::users)
FIELDS(SitoutResponse::SitoutData, &T::message, &T::balance, &T::allow_no_camera)
FIELDS_OF(VSLBaseResponse, SitoutResponse, &T::sitout_data)
FIELDS_OF(VSLBaseResponse, PlayerMoveResponse, &T::action, &T::state, &T::request_id)
FIELDS(TableGiftInfoRespnose::TableGiftData, &T::playerName, &T::giftExpire, &T::giftId)
FIELDS_OF(VSLBaseResponse, TableGiftInfoRespnose, &T::table_gifts)
FIELDS(CreateGameResponse::TableData, &T::gameId, &T::tablelow, &T::tablelimit)
FIELDS_OF(VSLBaseResponse, CreateGameResponse, &T::table_data)
FIELDS_OF(VSLBaseResponse, UpdateActiveTablesResponse, &T::tableIds, &T::visibleTableIds, &T::recommended_table, &T::tables_config_id)
FIELDS(GiftsResponse::GiftData, &T::id, &T::order, &T::price, &T::locked, &T::lock_text)
FIELDS(GiftsResponse::GiftsBundleData, &T::bundle_name, &T::version)
FIELDS_OF(VSLBaseResponse, GiftsResponse, &T::gifts, &T::gifts_data)

const PokerResponse::PlayerOnTableData& PokerResponse::Seat(int index) const {
  using T = PokerResponse;
  // Pointers to members, in the order of the seats, let a number choose among fields that the
  // server sends under separate names.
  static constexpr std::array seats{&T::p1, &T::p2, &T::p3, &T::p4, &T::p5, &T::p6, &T::p7, &T::p8, &T::p9};
  // Seat(3) takes position 2, which is p3. An index of 0 or of 10 lies outside the nine entries,
  // and at() throws std::out_of_range.
  return this->*seats.at(index - 1);
}

// Gathers what the response spreads over four rows of fields for one winner.
PokerResponse::Winner PokerResponse::WinnerAt(int index) const {
  using T = PokerResponse;
  // The four arrays run in parallel: the same position must mean the same winner in all of them.
  // WinnerAt(2) joins winner2, win2, winType2 and winName2.
  static constexpr std::array ids{&T::winner1, &T::winner2, &T::winner3, &T::winner4, &T::winner5},
      cards{&T::win1, &T::win2, &T::win3, &T::win4, &T::win5}, types{&T::winType1, &T::winType2, &T::winType3, &T::winType4, &T::winType5},
      names{&T::winName1, &T::winName2, &T::winName3, &T::winName4, &T::winName5};
  const auto at = index - 1;
  // The result refers to the strings of this response and copies none, so the response must
  // outlive it. An index outside 1 to 5 throws, while a place without a winner gives whatever its
  // fields hold.
  return {this->*ids.at(at), this->*cards.at(at), this->*types.at(at), this->*names.at(at)};
}

}  // namespace Vostrel
