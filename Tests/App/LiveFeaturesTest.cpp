/*
 * Boots the whole game against the test server and checks that the lobby opens without its live
 * features, and that they appear once the server can provide them. One table tells for each
 * feature how to break it and how to see that it is there. Have turns a Trouble into a server
 * scenario and toggles, EnterLobby boots and times the lobby, and ExpectAll waits for the
 * features. The test repeats this for each trouble, then compares the times with an untroubled
 * start.
 */
#include "App/Server/VSLHttpService.h"
#include "App/Session/AuthenticationDataService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Album/IVSLAlbumCollectionService.h"
#include "Features/Builder/BuilderView.h"
#include "Features/ChipMaster/IVSLChipmasterService.h"
#include "Features/DailyBonus/DailyBonusDialog.h"
#include "Features/Elevator/IVSLElevatroService.h"
#include "Features/LiveOps/IVSLLiveOpsService.h"
#include "Features/Missions/IVSLDailyMissionsService.h"
#include "Features/Missions/IVSLSeasonPassService.h"
#include "Features/Pachinko/IVSLPachinkoService.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {
namespace {

// Something that the lobby can do without.
struct LiveFeature {
  const char* toggle;  // none: it comes with the login, so it only returns with the next one
  // With a toggle, data is the request whose answer the scenario replaces. Without one, it is the
  // field of the login's lobby_data that is set to null.
  const char *data, *bundle;
  bool (*isThere)();
};
const LiveFeature kFeatures[] = {
    {"album", "/rest/album/state", "album_1", [] { return GetService<IVSLAlbumCollectionService>()->IsReady(); }},
    {"daily_missions", "daily_missions_get_data", "daily_missions", [] { return GetService<IVSLDailyMissionsService>()->IsEnabled(); }},
    {"chipmaster", "chipmaster", "chip_master", [] { return GetService<IVSLChipmasterService>()->LocalSettings() != nullptr; }},
    {"live_ops", "live_ops", "lightning_rush", [] { return GetService<IVSLLiveOpsService>()->IsLiveOpsActive(); }},
    {"pachinko", "/rest/pachinko/state", "pachinko", [] { return GetService<IVSLPachinkoService>()->IsReady(); }},
    {"elevator", "get_elevator_data", "elevator",
     [] {
       // There may be no data yet, so it is checked before its Settings are read.
       const auto data = GetService<IVSLElevatroService>()->GetData();
       return data && data->Settings;
     }},
    {"season_pass", "get_season_pass_data", "season_pass", [] { return GetService<IVSLSeasonPassService>()->IsEnabled(); }},
    {nullptr, "reward_calendar", "daily_bonus_basic", [] { return World::Find<DailyBonusDialog>() != nullptr; }},
    {nullptr, "builder", "builder_basic", [] { return BuilderView::Current() && BuilderView::Current()->ProgressBar(); }},
};

// A failure that hits all features at once.
struct Trouble {
  const char* name;
  // An empty object leaves that side working, so Have({}) means that everything works and is
  // switched on.
  JsonObject data, bundle;
  bool isOn = true;
};

struct LiveFeaturesTest : WholeGameTest {
  LiveFeaturesTest() : WholeGameTest("album,builder,chipmaster,dailybonus,elevator,liveops,missions,pachinko,season") {
    // Stored before the game boots, since EnterLobby waits for the lobby without signing in by
    // hand.
    AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = "7001", .password = "s3cret"});
  }

  // Sets the scenario for a trouble, without presents, whose window would cover the lobby.
  void Have(const Trouble& trouble) {
    JsonObject scenario{{"get_pending_rewards", {{"merge", {{"rewards_per_source", JsonArray()}}}}}}, login;
    for (const auto& feature : kFeatures) {
      if (!trouble.bundle.empty()) scenario["/AssetBundles/Android/" + std::string(feature.bundle) + "+1"] = trouble.bundle;
      if (feature.toggle && !trouble.data.empty()) scenario[feature.data] = trouble.data;
      // Features without a toggle can't be switched off or refused one by one, so both kinds of
      // trouble remove them from the login. A missing bundle leaves the login as it is.
      if (!feature.toggle && (!trouble.data.empty() || !trouble.isOn)) login[feature.data] = nullptr;
    }
    scenario["login_v2"] = {{"merge", {{"login_data", {{"lobby_data", login}}}}}};
    // The scenario has to be in place before the toggles go out, because a feature that is
    // switched on may ask for its data right away.
    server.Scenario(scenario);
    Switch(trouble.isOn ? "enabled" : "disabled");
  }
  void Switch(const char* state) {
    JsonObject toggles;
    for (const auto& feature : kFeatures) {
      if (feature.toggle) toggles[feature.toggle] = state;
    }
    server.Tell("/practice/features", toggles);
  }
  static bool IsNoneThere() {
    return std::ranges::none_of(kFeatures, [](const auto& feature) { return feature.isThere(); });
  }
  // Without a new login, the two features that have no toggle are skipped, as nothing could have
  // brought them back.
  static void ExpectAll(bool hasSignedIn) {
    for (const auto& feature : kFeatures) {
      if (!feature.toggle && !hasSignedIn) continue;
      EXPECT_TRUE(Until(feature.isThere)) << feature.data << Story();
    }
  }
  // Seconds that the lobby takes to be ready.
  static double EnterLobby() {
    World::Clear();
    Scenes::Load("Boot");
    EXPECT_TRUE(UntilScreen(VSLScreensEnum::LOBBY)) << Story();
    // The clock starts once the lobby is the current screen, so booting and login don't count,
    // only the wait until it is ready.
    const double start = Clock::Time();
    EXPECT_TRUE(UntilReady(VSLScreensEnum::LOBBY)) << Story();
    return Clock::Time() - start;
  }
};

TEST_F(LiveFeaturesTest, TheLobbyDoesWithoutThemAndTheyComeWhenTheyCan) {
  const Trouble troubles[] = {
      {"bundle missing", {}, {{"status", 404}, {"replace", "none"}}},  // first, before the device has stored the bundles
      {"no answer", {{"silent", true}}},
      {"an error", {{"refuse", {{"code", 500}, {"message", "Broken"}}}}},
      {"switched off", {}, {}, false},
  };
  server.Tell("/practice/calendar", JsonObject());  // yesterday's is claimed
  std::vector<double> seconds;
  for (const auto& trouble : troubles) {
    SCOPED_TRACE(trouble.name);
    Have(trouble);
    seconds.push_back(EnterLobby());
    EXPECT_TRUE(IsNoneThere());
    // The trouble ends while the same lobby stays open, so the features with a toggle have to
    // arrive without a restart.
    Have({});
    ExpectAll(false);
  }
  // The last Have({}) still holds, so this start has no trouble. It gives the usual time and a
  // fresh login, which should bring the remaining two features as well.
  const double usual = EnterLobby();
  ExpectAll(true);
  // A trouble may cost the lobby less than 3 seconds: if it usually takes 2, each troubled start
  // must stay below 5. A lobby that waited long for a silent server would fail here.
  for (const double each : seconds) EXPECT_LT(each, usual + 3);

  const auto hasMissions = [] { return GetService<IVSLDailyMissionsService>()->IsEnabled(); };
  // Only the season's toggle changes. The missions' own toggle stays on, yet they have to go and
  // return with the season.
  server.Tell("/practice/features", {{"season_pass", "disabled"}});
  EXPECT_TRUE(Until([&] { return !hasMissions(); })) << "they go with the season";
  server.Tell("/practice/features", {{"season_pass", "enabled"}});
  EXPECT_TRUE(Until(hasMissions));
}

}  // namespace
}  // namespace Vostrel
