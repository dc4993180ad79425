// What the game sends to the server and to analytics at which moment. Each row starts the game once, so a row holds all that
// its moment sends.

#include "Tests/App/Moments.h"

// Signing in and out, the session

// Friends, profile and settings

// The lobby, balances and wheels

// The table and the ready room

// Side games

// Vault, chip master and VIP

// Missions, season and live ops
#include "Features/Missions/VSLDailyMissionsWidget.h"

// Daily bonus, builder and album

// Elevator and pachinko

// Store, offers and banners

namespace Vostrel {
namespace {

using Play = MomentsTest;

const GameMoment kMoments[] = {
    // ---- Signing in and out, the session
    {"login", "", [](Play& game) { return game.With({}), game.StartToLobby(); },
     {Sends("login_v2", {{"cid", "7001"}, {"code", nullptr}}), Logs("start_session", {{"session_id", "*"}}), LogsNo("create_new_user")}},
    {"reconnect", "", [](Play& game) { return game.Lobby() && (game.server.CutConnections(), true); },
     {Sends("get_balance"), SendsNo("login_v2"), SendsNo("get_config")}},

    // ---- Friends, profile and settings

    // ---- The lobby, balances and wheels

    // ---- The table and the ready room

    // ---- Side games

    // ---- Vault, chip master and VIP

    // ---- Missions, season and live ops
    {"first_visit_to_the_missions", "missions,season",
     [](Play& game) {
       if (!game.Lobby() || !Play::Until([] { return World::Find<VSLDailyMissionsWidget>() && GetService<IVSLSeasonPassService>()->IsEnabled(); })) return false;
       return game.Mark() && Play::Until([] { return Play::TouchBelow(Hud().CurrentScreen()->GetNode(), "LobbyWidget(Clone)"); }) &&
              Play::Until([] { return Play::Touch("next"), Play::Shows("collectPrizesButton"); });
     },
     {Logs("impression", {{"feature_name", "lobby"}, {"impression_name", "mission_active"}, {"action", "click"}, {"event_type", nullptr}}),
      Sends("ftue_state_update_v2", {{"feature", "DailyMissions"}, {"changed_bit", 1}})}},
    {"season_collected", "season",
     [](Play& game) {
       return game.Lobby() && Play::Until([] { return GetService<IVSLSeasonPassService>()->IsEnabled(); }) && game.Mark() &&
              (GetService<IVSLSeasonPassService>()->CollectPrizes(), true);
     },
     {Sends("season_pass_collect"), Sends("get_season_pass_data")}},
    {"season_back_in_the_lobby", "season", [](Play& game) { return game.Lobby() && game.SitDown(0, 0.1) && game.Mark() && Play::LeaveTable(); },
     {Sends("get_season_pass_data")}},

    // ---- Daily bonus, builder and album

    // ---- Elevator and pachinko

    // ---- Store, offers and banners
};

TEST_P(MomentsTest, SendsWhatItsRowSays) {
  const auto& moment = GetParam();
  ASSERT_TRUE(moment.happens(*this)) << Open() << Story();
  const auto told = [this](const Outgoing& outgoing) {
    auto text = outgoing.event + (" " + JsonText(outgoing.members)) + "\nOf that name there were:";
    for (const auto& message : Since(outgoing)) text += "\n" + JsonText(message);
    return text;
  };
  const auto isComplete = [&] {
    return std::ranges::all_of(moment.outgoing, [this](const Outgoing& one) { return !one.isWanted || HasGoneOut(one); });
  };
  // What must go out has 20 seconds of the game's time; what must not is looked for half a second after that.
  Until([&, end = Clock::RealTime() + 20] { return isComplete() || Clock::RealTime() > end; });
  for (int i = 0; i < 10; ++i) Frame(0.05);
  ASSERT_TRUE(Settle()) << Story();
  for (const auto& one : moment.outgoing) EXPECT_EQ(HasGoneOut(one), one.isWanted) << told(one);
}

INSTANTIATE_TEST_SUITE_P(All, MomentsTest, testing::ValuesIn(kMoments), [](const auto& info) { return std::string(info.param.name); });

}  // namespace
}  // namespace Vostrel
