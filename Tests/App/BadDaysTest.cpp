/*
 * Starts the whole game against a server that cuts, garbles, refuses, delays or dies, and expects
 * the player to reach the lobby all the same. Each test gives the server a scenario, calls Start()
 * to load the Boot scene afresh, then lets GetsToPlay() run frames and press what is on offer
 * until Plays() holds. What the phone has saved survives a Start(), so a player is new only after
 * ForgetPlayer().
 */
#include "App/AppManager.h"
#include "App/Boot/GameStarter.h"
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/ModelsManager.h"
#include "Core/Popups/VSLGenericAlertPopup.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Engine/UI/Text.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {
namespace {

// A player who starts the game on a bad day and presses what he is offered.
struct BadDaysTest : WholeGameTest {
  static constexpr auto kManifest = "/AssetBundles/Versions/GlobalManifest/manifest.json";
  // The requests and messages on the way from boot to lobby, for new and returning players alike.
  // Each() makes all of them fail in the same way.
  static constexpr std::array kSteps{"/api/status", "/geo/json/", "/api/init", "/api/get_assets_folder_metadata",
                                     kManifest,     "gotConfig",  "user_init", "login_v2",
                                     "register_v2", "change_name"};

  BadDaysTest() { Settings::Set("pingAddress", Json(server.Url())); }

  // Taps only what a player could reach: the node must be active, and a hit test at its centre
  // must find it or one of its children. A button under a popup is therefore left alone, and false
  // lets the caller try something else.
  static bool Touch(Node* node) {
    if (!node || !node->IsActiveInHierarchy()) return false;
    const Vector3 middle = node->ToWorld()(node->GetRect().Center());
    const auto* hit = Input::NodeAt({middle.x, middle.y});
    if (!hit || (hit != node && !hit->IsChildOf(*node))) return false;
    Input::Tap(*node);
    return true;
  }
  // One press per call, alerts first because they cover the rest. While the name can't be saved
  // yet a name is typed, and a later call presses the save button.
  static void PressSomething() {
    for (auto* alert : World::FindAll<VSLGenericAlertPopup>()) {
      if (Touch(alert->GetNode().FindDescendant("alertCloseButton"))) return;
    }
    if (Touch(Find(VSLDialogsEnum::landing, "play")) || Touch(Find(VSLDialogsEnum::name_submit, "_activeSaveButton"))) return;
    if (Find(VSLDialogsEnum::name_submit, "_inactiveSaveButton")) Input::Type("Ann");
  }
  // IsBooted() comes first, so that the manager and the screens aren't asked for while the game is
  // still booting.
  static bool Plays() { return IsBooted() && AppManager::Instance()->loggedIn && Hud().curScreenType == VSLScreensEnum::LOBBY; }
  bool GetsToPlay() {
    int frame = 0;
    const auto playing = [&] {
      if (Plays()) return true;
      // Only each tenth frame presses, which leaves dialogs some time to react and to open or
      // close.
      if (++frame % 10 == 0) PressSomething();
      return false;
    };
    // Until gives up after a time limit, so three rounds allow for a start that has to sit through
    // several timeouts.
    for (int i = 0; i < 3; ++i) {
      if (Until(playing)) return true;
    }
    return false;
  }
  static void Start() {
    World::Clear();
    Scenes::Load("Boot");
  }
  static JsonObject Each(const Json& change) {
    JsonObject scenario;
    for (const auto* step : kSteps) scenario[step] = change;
    return scenario;
  }
};

TEST_F(BadDaysTest, WhateverAnswerFailsOnceThePlayerGetsToPlay) {
  const std::pair<const char*, Json> cases[] = {
      {"cut", JsonObject{{"cut", true}, {"times", 1}}},
      {"nonsense", JsonObject{{"replace", "<html>Please log in</html>"}, {"times", 1}}},
      {"damaged", JsonObject{{"damage", true}, {"times", 1}}},
      {"empty", JsonObject{{"replace", JsonObject()}, {"times", 1}}},
      {"refused", JsonObject{{"status", 503}, {"refuse", {{"code", 503}, {"message", "Busy"}}}, {"times", 1}}},
      {"silence", JsonObject{{"silent", true}, {"times", 1}}},
  };
  for (const auto& [name, change] : cases) {
    SCOPED_TRACE(name);
    AuthenticationDataService::ForgetPlayer();
    // With "times" at 1 each step fails once and then works. The scenario is used up by the first
    // start, so it is set again for the second.
    server.Scenario(Each(change));
    Start();
    EXPECT_TRUE(GetsToPlay()) << "as a new player" << Story();
    server.Scenario(Each(change));
    Start();
    EXPECT_TRUE(GetsToPlay()) << "who comes back" << Story();
  }
}

TEST_F(BadDaysTest, WhatIsNeverToBeHadKeepsNobodyOut) {
  Start();
  // The cases below take content away for good, which can only go well because this first start
  // has fetched it. Nobody is forgotten in between, so they all concern a returning player.
  ASSERT_TRUE(GetsToPlay()) << Story();  // has all content now
  const JsonObject down{{"status", 500}, {"replace", "down"}}, silent{{"silent", true}};
  const std::pair<const char*, JsonObject> cases[] = {
      {"the content server is down", {{kManifest, down}, {"/api/get_assets_folder_metadata", down}}},
      {"the content server is silent", {{kManifest, silent}, {"/api/get_assets_folder_metadata", silent}}},
      {"nobody knows the phone", {{"/api/init", down}, {"user_init", JsonObject{{"replace", {{"temp_id", ""}}}}}, {"/geo/json/", silent}}},
      {"nobody knows whether it may start", {{"/api/status", silent}, {"/api/maintenance", silent}}},
      {"each login takes 16 seconds", {{"login_v2", {{"delay", 16000}}}}},
      {"all bundles are for newer clients",
       {{kManifest, {{"replace", {{"BundlesVersions", {{"currencies", JsonArray{{{"MinimumVersion", 999999}, {"Version", 2}}}}}}}}}}}},
  };
  for (const auto& [name, scenario] : cases) {
    SCOPED_TRACE(name);
    server.Scenario(scenario);
    Start();
    EXPECT_TRUE(GetsToPlay()) << Story();
  }
}

TEST_F(BadDaysTest, AFullPhoneIsToldAndTriedAgain) {
  server.Scenario(JsonObject{{"/api/get_assets_folder_metadata", {{"merge", {{"currencies+1", {{"size", "1e18"}}}}}}}});
  Start();
  const auto notice = [] {
    // GameStarter is looked up only in the Boot scene. Once the game has moved on, or while the
    // notice is hidden, the text is empty and the wait goes on.
    const auto* node = World::SceneName() == "Boot" ? World::Find<GameStarter>()->GetNode().FindDescendant("m_notice") : nullptr;
    return node && node->IsActiveInHierarchy() ? node->Get<Text>()->text : std::string();
  };
  EXPECT_TRUE(Until([&] { return notice() == "Not enough space on your phone"; })) << Story();
  server.Scenario(JsonObject());
  Start();
  EXPECT_TRUE(GetsToPlay()) << Story();
}

TEST_F(BadDaysTest, ASecondOutageIsToldWhileTheFirstOnesNoticeCloses) {
  LeavesBalancesOpen();  // the server forgets its players when it dies
  Start();
  ASSERT_TRUE(GetsToPlay()) << Story();
  const auto isConnected = [] { return VSLSocketIOHandler::IsSocketConnected; };
  const auto isTold = [] { return GetService<IVSLPopupService>()->IsPopupActive("no_connection"); };
  server.CutConnections();
  // Both waits are needed: the connection must be seen to drop and to return, so that the next
  // outage is a second one and begins while the first notice may still be closing.
  ASSERT_TRUE(Until([&] { return !isConnected(); }) && Until(isConnected));
  server.Stop();
  ASSERT_TRUE(Until([&] { return !isConnected(); }));
  Wait(3);
  EXPECT_TRUE(isTold());
  server.Start();
  EXPECT_TRUE(Until([&] { return !isTold(); }));
}

TEST_F(BadDaysTest, AServerThatDiesComesBackToTheSameStep) {
  LeavesBalancesOpen();  // the server forgets its players when it dies
  const std::pair<const char*, std::function<bool()>> moments[] = {
      {"while bundles come", [] { return World::SceneName() == "Boot" && AssetBundleService::Instance()->Manifest(); }},
      {"before the configuration", [] { return IsBooted(); }},
      {"at the sign-in", [] { return IsBooted() && DialogsManager::Instance()->IsShowing(VSLDialogsEnum::landing); }},
      {"at the name", [] { return IsBooted() && DialogsManager::Instance()->IsShowing(VSLDialogsEnum::name_submit); }},
  };
  for (const auto& [name, isReached] : moments) {
    SCOPED_TRACE(name);
    AuthenticationDataService::ForgetPlayer();
    Start();
    int frame = 0;
    ASSERT_TRUE(Until([&] {
      if (isReached()) return true;
      // The name dialog comes after the sign-in, so someone has to press play to get there. For
      // the other moments nothing is pressed, or the game could run past them.
      if (++frame % 10 == 0 && std::string_view(name) == "at the name") PressSomething();
      return false;
    }));
    server.Stop();
    // The server stays away for 60 frames of 0.05, which add up to 3, while the game keeps running
    // and notices the loss.
    for (int i = 0; i < 60; ++i) Frames(1, 0.05);
    server.Start();
    EXPECT_TRUE(GetsToPlay()) << Story();
  }
}

}  // namespace
}  // namespace Vostrel
