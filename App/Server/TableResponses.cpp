/*
 * Describes the answers about poker tables: which members each response and its nested data have,
 * and that the responses build on VSLBaseResponse. Nested structs have a Describe of their own, so
 * a change to one touches only its own list. PokerResponse keeps seats and winners in numbered
 * members; Seat and WinnerAt turn a number that counts from 1 into the matching member.
 */
#include "App/Server/TableResponses.h"

namespace Vostrel {

void PokerResponse::PlayerOnTableData::Describe(Description<PlayerOnTableData>& d) {
  using T = PlayerOnTableData;
  // The members are template arguments, so a renamed one stops the build here. A member added to
  // the struct but not to this list stays out of the description without any error.
  d.Fields<&T::id, &T::bank, &T::pot, &T::potwin, &T::bet, &T::lbet, &T::cards, &T::avat, &T::display,
           &T::action, &T::streak, &T::ghost, &T::xpLvl, &T::reboost, &T::reboostAmount, &T::canShowCards>();
}

void PokerResponse::Describe(Description<PokerResponse>& d) {
  using T = PokerResponse;
  d.Base<VSLBaseResponse>();
  // Seats and winners are separate numbered members here, not lists. Another seat would need its
  // member, an entry in this list and one in the array in Seat; another winner needs four of each,
  // for id, cards, type and name, with the arrays in WinnerAt.
  d.Fields<&T::pos, &T::checked, &T::mylbet, &T::balance, &T::rake, &T::handRank, &T::handName, &T::timer_ts,
           &T::gameID, &T::gameNo, &T::shifttomove, &T::tablename, &T::dealer, &T::winpot, &T::sb, &T::bb,
           &T::hand, &T::bet_status, &T::last_bet, &T::tomove, &T::tablepot, &T::cardbet, &T::mraise,
           &T::maxraise, &T::clearBets, &T::chip_leader, &T::p1, &T::p2, &T::p3, &T::p4, &T::p5, &T::p6,
           &T::p7, &T::p8, &T::p9, &T::winner, &T::winner1, &T::winner2, &T::winner3, &T::winner4,
           &T::winner5, &T::win1, &T::win2, &T::win3, &T::win4, &T::win5, &T::winType1, &T::winType2,
           &T::winType3, &T::winType4, &T::winType5, &T::winName1, &T::winName2, &T::winName3, &T::winName4,
           &T::winName5, &T::speed, &T::tablecards, &T::wait_message>();
}

void JoinGameResponse::JoinData::Describe(Description<JoinData>& d) {
  using T = JoinData;
  d.Fields<&T::seat, &T::isPrivate, &T::tableId, &T::gameId, &T::tabletype, &T::joinType, &T::table_session,
           &T::game_type_int>();
}

void JoinGameResponse::MiniGameData::Describe(Description<MiniGameData>& d) {
  using T = MiniGameData;
  d.Fields<&T::bets, &T::factor, &T::duration>();
}

void JoinGameResponse::JoinReboostData::Describe(Description<JoinReboostData>& d) {
  using T = JoinReboostData;
  d.Fields<&T::amount, &T::active>();
}

void JoinGameResponse::VideoSettings::Describe(Description<VideoSettings>& d) {
  using T = VideoSettings;
  d.Fields<&T::fps, &T::width, &T::height, &T::factor>();
}

void JoinGameResponse::Describe(Description<JoinGameResponse>& d) {
  using T = JoinGameResponse;
  d.Base<VSLBaseResponse>();
  // JoinData, MiniGameData, JoinReboostData and VideoSettings have their own descriptions above;
  // their inner fields don't belong in this list.
  d.Fields<&T::join_data, &T::mini_game_race, &T::got_poker, &T::mission, &T::reboost, &T::video_settings,
           &T::bet_status>();
}

void JoinGameInvitesStatusResponse::UserData::Describe(Description<UserData>& d) {
  using T = UserData;
  d.Fields<&T::username, &T::avatar, &T::online>();
}

void JoinGameInvitesStatusResponse::Describe(Description<JoinGameInvitesStatusResponse>& d) {
  using T = JoinGameInvitesStatusResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::gameId, &T::wait_timer, &T::remove_timer, &T::users>();
}

void SitoutResponse::SitoutData::Describe(Description<SitoutData>& d) {
  using T = SitoutData;
  d.Fields<&T::message, &T::balance, &T::allow_no_camera>();
}

void SitoutResponse::Describe(Description<SitoutResponse>& d) {
  using T = SitoutResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::sitout_data>();
}

void PlayerMoveResponse::Describe(Description<PlayerMoveResponse>& d) {
  using T = PlayerMoveResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::action, &T::state, &T::request_id>();
}

void MiniGameRaceResponse::RaceData::Describe(Description<RaceData>& d) {
  using T = RaceData;
  d.Fields<&T::win>();
}

void MiniGameRaceResponse::Describe(Description<MiniGameRaceResponse>& d) {
  using T = MiniGameRaceResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::race_data>();
}

void TableGiftInfoRespnose::TableGiftData::Describe(Description<TableGiftData>& d) {
  using T = TableGiftData;
  d.Fields<&T::playerName, &T::giftExpire, &T::giftId>();
}

void TableGiftInfoRespnose::Describe(Description<TableGiftInfoRespnose>& d) {
  using T = TableGiftInfoRespnose;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::table_gifts>();
}

void CreateGameResponse::TableData::Describe(Description<TableData>& d) {
  using T = TableData;
  d.Fields<&T::gameId, &T::tablelow, &T::tablelimit>();
}

void CreateGameResponse::Describe(Description<CreateGameResponse>& d) {
  using T = CreateGameResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::table_data>();
}

void ActiveTableResponse::ActiveTable::Describe(Description<ActiveTable>& d) {
  using T = ActiveTable;
  d.Fields<&T::gameId>();
}

void ActiveTableResponse::Describe(Description<ActiveTableResponse>& d) {
  using T = ActiveTableResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::active_table>();
}

void PlayGameResponse::GameData::Describe(Description<GameData>& d) {
  using T = GameData;
  // The id is gameID here and in PokerResponse, but gameId in JoinData, TableData and ActiveTable,
  // so entries can't be copied between these lists unchanged.
  d.Fields<&T::gameID, &T::seats, &T::tabletype, &T::tablelow, &T::tablelimit, &T::storeId, &T::socketSpeed,
           &T::playMoney>();
}

void PlayGameResponse::Describe(Description<PlayGameResponse>& d) {
  using T = PlayGameResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::game_data>();
}

void HandRankResponse::Describe(Description<HandRankResponse>& d) {
  using T = HandRankResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::name, &T::value>();
}

// Returns a reference into this response, so the result must not outlive it. Seats count from 1 to
// 9.
const PokerResponse::PlayerOnTableData& PokerResponse::Seat(int index) const {
  using T = PokerResponse;
  // Pointers to members belong to no object, so one constant table serves every response; this->*
  // applies the chosen one to this response.
  static constexpr std::array seats{&T::p1, &T::p2, &T::p3, &T::p4, &T::p5, &T::p6, &T::p7, &T::p8, &T::p9};
  // Seat(1) reads position 0, which is p1, and Seat(9) reads position 8, which is p9. For Seat(0)
  // the -1 turns into a huge unsigned position, so at() throws std::out_of_range, as it does for
  // Seat(10).
  return this->*seats.at(index - 1);
}

// Gathers what four groups of numbered members say of one winner. Numbers run from 1 to 5, and
// others throw as in Seat. The member named plain winner can't be reached this way.
PokerResponse::Winner PokerResponse::WinnerAt(int index) const {
  using T = PokerResponse;
  // One position picks from all four arrays, so they must keep the same order, or one winner's
  // cards would come with another's name.
  static constexpr std::array ids{&T::winner1, &T::winner2, &T::winner3, &T::winner4, &T::winner5},
      cards{&T::win1, &T::win2, &T::win3, &T::win4, &T::win5},
      types{&T::winType1, &T::winType2, &T::winType3, &T::winType4, &T::winType5},
      names{&T::winName1, &T::winName2, &T::winName3, &T::winName4, &T::winName5};
  const auto at = index - 1;
  // The braces fill Winner by position: id, cards, type, name. WinnerAt(2) takes winner2, win2,
  // winType2 and winName2.
  return {this->*ids.at(at), this->*cards.at(at), this->*types.at(at), this->*names.at(at)};
}

}  // namespace Vostrel
