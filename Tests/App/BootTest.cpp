/*
 * Starts the whole game from its Boot scene against a local server and checks where it ends up: at
 * the sign-in, at a dialog that stops it, or at the popup that waits for a connection. The fixture
 * points the ping address at the same server, so stopping the server takes the ping away too. What
 * the server will answer has to be set before the scene loads, because the start asks for it at
 * once. Waiting goes through the fixture's own Until, which also records the loading bar.
 */
#include "App/Boot/GeoManager.h"
#include "App/Dialogs/VSLNoConnectionPopup.h"
#include "App/Session/ModelsManager.h"
#include "App/Session/TemporaryIdHandler.h"
#include "Core/Server/VSLConnectionService.h"
#include "Core/Views/ProgressBars.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Sound/Sound.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;

struct BootTest : WholeGameTest {
  std::vector<float> progress;  // of the loading bar, whenever it moved

  BootTest() { Settings::Set("pingAddress", Json(server.Url())); }

  // Hides the base's Until to look at the bar each time the condition is checked. A value is
  // stored when it differs from the last one: 0, 0, 0.4, 0.4, 1 becomes 0, 0.4, 1. A step back
  // would be stored as well, which is what the sorted check relies on.
  bool Until(const std::function<bool()>& condition) {
    return WholeGameTest::Until([&] {
      const auto* bar = World::Find<SimpleProgressBar>();
      if (bar && (progress.empty() || progress.back() != bar->Progress())) progress.push_back(bar->Progress());
      return condition();
    });
  }
  // The scene's name isn't enough, since the first test uses the current screen right afterwards.
  bool UntilSignIn() {
    return Until([] { return World::SceneName() == "Authentication" && Hud().CurrentScreen(); });
  }
  bool UntilDialog() {
    return Until([] { return World::Find<VSLBaseDialog>(); });
  }
  // The steps that analytics were told of.
  std::vector<std::string> Marks() {
    std::vector<std::string> marks;
    for (const auto& event : server.Received("analytics")) {
      if (event.at("event_type") == "client_start_flow") marks.emplace_back(event.at("data").at("status").as_string());
    }
    return marks;
  }
};

TEST_F(BootTest, TheGameComesUpToTheSignIn) {
  Scenes::Load("Boot");
  ASSERT_TRUE(UntilSignIn());
  // The marks travel over the network and may arrive after the sign-in shows. Waiting for six or
  // more lets a surplus one end the wait and then fail the exact comparison.
  EXPECT_TRUE(Until([this] { return Marks().size() >= 6; }));
  EXPECT_THAT(Marks(),
              ElementsAre("server_init_start", "server_init_end", "has_bundles_locally", "bundles_meta", "bundles_loaded", "geo_result"));
  EXPECT_EQ(kits.Count("facebook.logEvent"), kits.Count("attribution.logEvent")) << "no channel misses the start";
  EXPECT_TRUE(std::ranges::is_sorted(progress));
  EXPECT_EQ(progress.back(), 1);
  EXPECT_EQ(GeoManager::Instance()->countryCode, "US");
  EXPECT_EQ(Models().configData.registerBonus, 50000);
  EXPECT_TRUE(TemporaryIdHandler::TryFetchTempId());
  EXPECT_TRUE(Hud().CurrentScreen()->IsReady());
}

TEST_F(BootTest, TheServerDecidesWhetherAClientMayStart) {
  const struct {
    const char* name;
    JsonObject scenario;
    VSLDialogsEnum dialog;
    bool isForced = false;
  } cases[] = {
      {"maintenance goes before an update",
       {{"/api/status", {{"merge", {{"maintenanceBreak", 1}, {"isForce", true}}}}}},
       VSLDialogsEnum::maintenance},
      {"an old client", {{"/api/status", {{"merge", {{"isForce", true}}}}}}, VSLDialogsEnum::update, true},
      {"only the other server knows",
       {{"/api/status", {{"status", 503}}}, {"/api/maintenance", {{"merge", {{"maintenance", true}}}}}},
       VSLDialogsEnum::maintenance},
  };
  // In the first case both flags are set, yet isMustUpdate has to stay false, because maintenance
  // wins. In the last one the status request fails with 503 and the answer comes from the second
  // address.
  for (const auto& [name, scenario, dialog, isForced] : cases) {
    SCOPED_TRACE(name);
    server.Scenario(scenario);
    Scenes::Load("Boot");
    EXPECT_TRUE(UntilDialog());
    Input::Back();
    // Just lets three seconds of the game's clock pass, so the result is ignored. The end is
    // worked out once, when the lambda is made.
    Until([&, end = Clock::Time() + 3] { return Clock::Time() > end; });
    EXPECT_TRUE(DialogsManager::Instance()->IsShowing(dialog));
    EXPECT_EQ(World::SceneName(), "Boot");
    EXPECT_EQ(Models().configData.isMustUpdate, isForced);
    // Without this the next round would find the old dialog and stop waiting too early.
    World::Clear();
  }
}

TEST_F(BootTest, AnOfferedUpdateCanWait) {
  server.Scenario(JsonObject{{"/api/status", {{"merge", {{"isSoft", true}, {"remoteTimeout", 0.2}}}}}});
  Preferences::SetInt("SOUND_FX_SETTINGS", 0);
  Scenes::Load("Boot");
  ASSERT_TRUE(UntilDialog());
  Node& dialog = DialogsManager::Instance()->VisibleDialog()->GetNode();
  Frames(1);
  EXPECT_TRUE(Sound::IsMuted(SoundKind::Effect)) << "its buttons click";
  // Opening the store page must leave the dialog open, because the tap on notNow below uses the
  // same node.
  Input::Tap(*dialog.FindDescendant("updateNowButton"));
  Frames(1);
  EXPECT_EQ(kits.Last("phone.openUrl")["url"], "https://dravik.example/update/android");
  Input::Tap(*dialog.FindDescendant("notNow"));
  EXPECT_TRUE(UntilSignIn());
}

TEST_F(BootTest, WithoutAConnectionItWaits) {
  server.Stop();
  Scenes::Load("Boot");
  const auto popups = [] { return GetService<IVSLPopupService>(); };
  // Early in the start neither the locator nor the popup service need exist, so both are tested
  // before the popup is asked for.
  ASSERT_TRUE(Until([&] { return VSLServiceLocator::Instance() && popups() && popups()->IsPopupActive("no_connection"); }));
  GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnScreenChangedEvent(VSLScreensEnum::GAME, VSLScreensEnum::LOBBY));
  // Gives a wrongly closed popup the time to vanish before the check.
  Wait(2);
  EXPECT_TRUE(popups()->IsPopupActive("no_connection"));
  server.Start();
  EXPECT_TRUE(UntilSignIn());
  EXPECT_FALSE(popups()->IsPopupActive("no_connection"));

  VSLNoConnectionPopup::Show();  // the internet fails, but not the game server
  Wait(2);
  EXPECT_TRUE(popups()->IsPopupActive("no_connection"));
  GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnScreenChangedEvent(VSLScreensEnum::LOBBY, VSLScreensEnum::AUTHENTICATION));
  Wait(2);
  EXPECT_FALSE(popups()->IsPopupActive("no_connection"));
}

}  // namespace
}  // namespace Vostrel
