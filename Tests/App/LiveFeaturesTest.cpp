#include "App/Session/AuthenticationDataService.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Album/IVSLAlbumCollectionService.h"
#include "Features/ChipMaster/IVSLChipmasterService.h"
#include "Features/Elevator/IVSLElevatroService.h"
#include "Features/LiveOps/IVSLLiveOpsService.h"
#include "Features/Missions/IVSLDailyMissionsService.h"
#include "Features/Pachinko/IVSLPachinkoService.h"
#include "Features/SeasonPass/IVSLSeasonPassService.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {
namespace {

// Something that the lobby can do without.
struct LiveFeature {
  const char *toggle, *dataRequest, *bundle;
  bool (*isThere)();

  // What there is to collect, if anything, once testers have asked for it on the server's path.
  const char *collectRequest = "nothing", *path = nullptr;
  void (*collect)() = nullptr;
  VSLCurrency currency{};
  std::int64_t gain = 0;
};

// One floor up, and off.
Task<> RideElevator() {
  const auto elevator = GetService<IVSLElevatroService>();
  const auto starting = elevator->StartPlay();
  co_await starting;
  const auto opening = elevator->SendGuessRequest();
  co_await opening;
  const auto leaving = elevator->SendQuitRequest();
  co_await leaving;
  elevator->ClaimPrizes({});
}

const LiveFeature kFeatures[] = {
    {"album", "/rest/album/state", "album_1",
     [] { return GetService<IVSLAlbumCollectionService>()->IsReady(); },
     "/rest/album/exchange", "/practice/album",
     [] {
       auto& album = *GetService<IVSLAlbumCollectionService>();
       album.RequestDuplicateStoreExchange(album.GetDuplicateStoreData().DuplicateStoreItems.at(1));
     }, VSLCurrency::chips, 40000},
    {"daily_missions", "daily_missions_get_data", "daily_missions",
     [] { return GetService<IVSLDailyMissionsService>()->IsEnabled(); },
     "daily_missions_collect", "/practice/missions",
     [] { GetService<IVSLDailyMissionsService>()->CollectRequest(0, VSLMissionType::Regular, {}); }, VSLCurrency::chips, 10000},
    {"chipmaster", "chipmaster", "chip_master",
     [] { return GetService<IVSLChipmasterService>()->LocalSettings() != nullptr; },
     "chipmaster_claim_reward", "/practice/chipmaster/end",
     [] { GetService<IVSLChipmasterService>()->SendClaimRequest(); }, VSLCurrency::chips, 1000000},
    {"live_ops", "live_ops", "lightning_rush",
     [] { return GetService<IVSLLiveOpsService>()->IsLiveOpsActive(); }},
    {"pachinko", "/rest/pachinko/state", "pachinko",
     [] { return GetService<IVSLPachinkoService>()->IsReady(); },
     "/rest/pachinko/play", "/practice/pachinko",
     [] { GetService<IVSLPachinkoService>()->TryRunPachinko(0, 1, [](auto, auto) -> Task<> { co_return; }); },
     VSLCurrency::balls, 1},  // that wins two
    {"elevator", "get_elevator_data", "elevator",
     [] {
       const auto data = GetService<IVSLElevatroService>()->GetData();
       return data && data->Settings;
     },
     "quit_elevator", "/practice/elevator", [] { RideElevator(); }, VSLCurrency::chips, 10000},
    {"season_pass", "get_season_pass_data", "season_pass", [] { return GetService<IVSLSeasonPassService>()->IsEnabled(); },
     "season_pass_collect", "/practice/season", [] { GetService<IVSLSeasonPassService>()->CollectPrizes(); },
     VSLCurrency::chips, 10000},
};

struct LiveFeaturesTest : WholeGameTest {
  LiveFeaturesTest() : WholeGameTest("album,chipmaster,elevator,liveops,missions,pachinko,season") { AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = "7001", .password = "s3cret"}); }

  // Each feature's part of a scenario. Presents would only come before the lobby.
  void ForEach(const std::function<std::pair<std::string, Json>(const LiveFeature&)>& change) {
    JsonObject scenario{{"get_pending_rewards", {{"merge", {{"rewards_per_source", JsonArray()}}}}}};
    for (const auto& feature : kFeatures) {
      const auto [name, value] = change(feature);
      scenario[name] = value;
    }
    server.Scenario(scenario);
  }
  void Switch(const char* state) {
    JsonObject toggles;
    for (const auto& feature : kFeatures) toggles[feature.toggle] = state;
    server.Tell("/practice/features", toggles);
  }
  static bool UntilThere(bool isThere = true) {
    return Until([=] { return std::ranges::all_of(kFeatures, [=](const auto& feature) { return feature.isThere() == isThere; }); });
  }
  // Seconds that the lobby takes to be ready.
  static double EnterLobby() {
    World::Clear();
    Scenes::Load("Boot");
    EXPECT_TRUE(UntilScreen(VSLScreensEnum::LOBBY)) << Story();
    const double start = Clock::Time();
    EXPECT_TRUE(UntilReady(VSLScreensEnum::LOBBY)) << Story();
    return Clock::Time() - start;
  }
  static std::int64_t Owned(VSLCurrency currency) { return VSLCurrenciesService::Instance()->Balance(currency); }
};

TEST_F(LiveFeaturesTest, TheLobbyDoesWithoutThemAndTheyComeWhenTheyCan) {
  const JsonObject error{{"replace", {{"error", {{"code", 500}, {"error", "broken"}, {"message", "Broken"}}}}}};
  const std::pair<const char*, std::function<std::pair<std::string, Json>(const LiveFeature&)>> troubles[] = {
      // First, as later the device has them.
      {"bundle missing", [](const auto& feature) {
         return std::pair("/AssetBundles/Android/" + std::string(feature.bundle) + "+1", JsonObject{{"status", 404}, {"replace", "none"}});
       }},
      {"no answer", [](const auto& feature) { return std::pair(feature.dataRequest, JsonObject{{"silent", true}}); }},
      {"an error", [&](const auto& feature) { return std::pair(feature.dataRequest, error); }},
      {"switched off", {}},
  };
  const auto none = [](const auto&) { return std::pair("nothing", JsonObject()); };
  std::vector<double> seconds;
  for (const auto& [name, trouble] : troubles) {
    SCOPED_TRACE(name);
    Switch(trouble ? "enabled" : "disabled");
    ForEach(trouble ? trouble : none);
    seconds.push_back(EnterLobby());
    EXPECT_TRUE(UntilThere(false));
    ForEach(none);
    Switch("enabled");
    EXPECT_TRUE(UntilThere()) << Story();
  }
  const double usual = EnterLobby();
  for (const double each : seconds) EXPECT_LT(each, usual + 3);
}

TEST_F(LiveFeaturesTest, ACollectThatIsCutOffCountsOnce) {
  const std::pair<const char*, JsonObject> cuts[] = {
      {"before the server hears of it", {{"cut", true}, {"unheard", true}, {"times", 1}}},
      {"before its answer comes", {{"cut", true}, {"times", 1}}},
  };
  for (const auto& [name, cut] : cuts) {
    for (const auto& feature : kFeatures) {
      if (!feature.collect) continue;
      SCOPED_TRACE(feature.toggle + std::string(", cut ") + name);
      EnterLobby();
      GetService<IVSLPopupService>()->DestroyAll();
      ASSERT_TRUE(UntilThere());
      server.Tell(feature.path, JsonObject());
      ForEach([&](const auto& each) { return std::pair(each.collectRequest, cut); });
      const auto before = Owned(feature.currency);
      feature.collect();
      for (int i = 0; i < 600; ++i) Frame(0.05);
      const auto shown = Owned(feature.currency);
      EnterLobby();
      EXPECT_EQ(Owned(feature.currency), shown) << "is what the server has";
      EXPECT_EQ(shown, before + (cut.contains("unheard") ? 0 : feature.gain));
    }
  }
}

}  // namespace
}  // namespace Vostrel
