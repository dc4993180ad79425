/*
 * Plays the elevator game against a scripted server and checks what the player sees, which
 * requests go out and what his balances become. Most tests get to the lobby with EnterLobby, tell
 * the server what the doors hide, open the popup through its icon and then press buttons found by
 * node name. A scenario changes how the server answers a request by that request's name, so it has
 * to be set before the request is sent. Balances are compared with values read before the ride,
 * which keeps the tests free of the starting amounts.
 */
#include "App/AppManager.h"
#include "App/Session/AuthenticationDataService.h"
#include "Core/Base/VSLTimeManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Popups/VSLGenericAlertPopup.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Elevator/ElevatorIcons.h"
#include "Features/Elevator/VSLElevatorPopupComponent.h"
#include "Features/Table/JoinTableManager.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {
namespace {

struct ElevatorTest : WholeGameTest {
  ElevatorTest() : WholeGameTest("elevator") {}

  static IVSLElevatroService& Elevator() { return *GetService<IVSLElevatroService>(); }
  // Data without Settings doesn't count as ready, and the first check keeps the second from
  // reading through null.
  static bool IsReady() { return Elevator().GetData() && Elevator().GetData()->Settings; }

  // A failed ASSERT leaves just this helper and not the test that called it. Each Story() prints
  // what led there.
  void EnterLobby(JsonObject scenario = {}) {
    AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = "7001", .password = "s3cret"});
    // This replaces whatever the caller's scenario says about pending rewards. An empty list
    // leaves nothing to hand out on arrival.
    scenario["get_pending_rewards"] = {{"merge", {{"rewards_per_source", JsonArray()}}}};
    server.Scenario(scenario);
    ASSERT_TRUE(StartToLobby()) << Story();
    Frames(20, 0.05);
    // Popups that came up on entering the lobby would lie over the elevator's buttons, and Press
    // would wait in vain.
    GetService<IVSLPopupService>()->DestroyAll();
    ASSERT_TRUE(Until([] { return IsReady(); })) << Story();
  }
  void Open(const char* finds) {
    server.Tell("/practice/elevator", JsonObject{{"finds", finds}});
    Frames(10, 0.05);  // one that has just closed is gone
    Elevator().OnIconClick();
  }
  // Null means either that no popup is open or that it has no such node. Callers that use the
  // result directly must first have waited for the part to be seen.
  static Node* Part(std::string_view name) {
    const auto* popup = World::Find<VSLElevatorPopupComponent>();
    return popup ? popup->GetNode().FindDescendant(name) : nullptr;
  }
  static bool IsSeen(std::string_view name) {
    const auto* part = Part(name);
    return part && part->IsActiveInHierarchy();
  }
  // IsSeen comes first because Part may be null. Unlike Press, this doesn't ask whether something
  // else covers the button.
  static bool CanPress(std::string_view name) { return IsSeen(name) && Part(name)->Get<Button>()->interactable; }
  static void CloseAlert() {
    if (auto* alert = World::Find<VSLGenericAlertPopup>()) alert->CloseOnceOpen();
  }
  // Presses a button as soon as it can be pressed.
  static bool Press(std::string_view name) {
    // A button is free when a touch at its centre would reach it. The node that is hit may also be
    // a child, such as the button's label; anything else lies on top, and the wait goes on.
    const auto isFree = [=] {
      const auto* node = Part(name);
      if (!node || !node->IsActiveInHierarchy()) return false;
      const auto* button = node->Get<Button>();
      const Vector3 middle = node->ToWorld()(node->GetRect().Center());
      const auto* hit = Input::NodeAt({middle.x, middle.y});
      return button->interactable && hit && (hit == node || hit->IsChildOf(*node));
    };
    if (!Until(isFree)) return false;
    Input::Tap(*Part(name));
    // One frame lets the game react to the tap before the caller looks at the result.
    Frames(1);
    return true;
  }
  static std::int64_t Owned(VSLCurrency currency) { return VSLCurrenciesService::Instance()->Balance(currency); }
  static std::int32_t Floor() { return Elevator().GetData()->CurrentStep().index; }
};

// Two rides in a row. The first takes 20000 chips home and costs 5 tokens. The second meets the
// ghost and is given up, so the chips stay at +20000, and the tokens end at 5 below the start, not
// 10.
TEST_F(ElevatorTest, BringsWhatIsBehindTheDoorsUnlessTheGhostKeepsIt) {
  EnterLobby();
  const auto chips = Owned(VSLCurrency::chips), tokens = Owned(VSLCurrency::elevator_tokens);
  Open("big");
  ASSERT_TRUE(Press("play")) << Story();
  ASSERT_TRUE(Press("door2")) << Story();
  EXPECT_TRUE(Until([] { return Floor() == 1; }));
  EXPECT_EQ(Owned(VSLCurrency::elevator_tokens), tokens - 5);
  ASSERT_TRUE(Press("quit")) << Story();  // gets off
  ASSERT_TRUE(Press("getOff")) << Story();
  ASSERT_TRUE(Press("link")) << Story();  // and means it
  EXPECT_TRUE(Until([] { return !World::Find<VSLElevatorPopupComponent>(); })) << Story();
  EXPECT_EQ(Owned(VSLCurrency::chips), chips + 20000);

  Open("ghost");
  ASSERT_TRUE(Press("play")) << Story();
  ASSERT_TRUE(Press("door1")) << Story();
  ASSERT_TRUE(Until([] { return IsSeen("ghostPage"); })) << Story();
  ASSERT_TRUE(Press("_closeButton")) << Story();
  ASSERT_TRUE(Press("link")) << Story();
  EXPECT_TRUE(Until([] { return IsSeen("intro"); })) << Story();
  EXPECT_EQ(Owned(VSLCurrency::chips), chips + 20000);
  // Waited for, not read at once, since the balance may settle after the intro is back.
  EXPECT_TRUE(Until([=] { return Owned(VSLCurrency::elevator_tokens) == tokens - 5; }));
}

TEST_F(ElevatorTest, WhoHurriesOpensNoDoorUnseen) {
  EnterLobby();
  Open("big");
  ASSERT_TRUE(Press("play") && Press("door2")) << Story();
  ASSERT_TRUE(Until([] { return Floor() == 1; }));
  // The tap is inside the condition, so it is repeated at each poll while the first door's result
  // plays. These touches may shorten the show but mustn't reach a door of the next floor.
  ASSERT_TRUE(Until([] {
    Input::Tap({540, 960});  // faster, please
    return IsSeen("quit");
  })) << Story();
  // Gives a guess caused by a stray tap time to reach the server before the requests are counted.
  Frames(20);
  EXPECT_EQ(server.Received("guess_elevator").size(), 1u);
}

// The player sees what has become of his ride, has paid once and can go on.
TEST_F(ElevatorTest, GoesOnAfterALostAnswer) {
  struct Case {
    const char* name;
    JsonObject trouble;
    // Whether the server acted on the request although its answer was lost. If it did, the ride
    // has begun and is paid for; if not, the player is back where he was and has to press again.
    bool isHeard;
  };
  // With "times" at 1 the trouble hits one request, so whatever the game sends next gets a proper
  // answer.
  const Case cases[] = {
      {"cut before the server hears of it", {{"cut", true}, {"unheard", true}, {"times", 1}}, false},
      {"cut before the answer comes", {{"cut", true}, {"times", 1}}, true},
      {"no answer", {{"silent", true}, {"times", 1}}, true},
      {"an error", {{"refuse", {{"code", 500}, {"message", "Broken"}}}, {"unheard", true}, {"times", 1}}, false},
  };
  for (const auto& [name, trouble, isHeard] : cases) {
    SCOPED_TRACE(name);
    server.Tell("/practice/elevator", JsonObject{{"finds", "win"}});
    EnterLobby();
    server.Scenario(JsonObject{{"start_elevator", trouble}});
    Frames(10, 0.05);
    const auto tokens = Owned(VSLCurrency::elevator_tokens);
    Elevator().OnIconClick();
    ASSERT_TRUE(Press("play")) << Story();
    EXPECT_TRUE(Until([=] { return isHeard ? CanPress("door2") : CanPress("play"); })) << Story();
    // At this point a heard start has cost 5 tokens and an unheard one nothing. After the second
    // press of an unheard start both cases stand at 5, which is checked again below.
    EXPECT_EQ(Owned(VSLCurrency::elevator_tokens), tokens - (isHeard ? 5 : 0));
    CloseAlert();
    if (!isHeard) {
      ASSERT_TRUE(Press("play")) << Story();
    }
    ASSERT_TRUE(Until([] { return CanPress("door2"); })) << Story();
    server.Scenario(JsonObject{{"guess_elevator", trouble}});
    ASSERT_TRUE(Press("door2")) << Story();
    ASSERT_TRUE(Until([] { return CanPress("door3"); })) << Story();
    // A heard guess has moved the ride to floor 1, an unheard one has left it on 0. In both cases
    // the doors can be pressed again without a new payment.
    EXPECT_EQ(Floor(), isHeard ? 1 : 0);
    EXPECT_EQ(Owned(VSLCurrency::elevator_tokens), tokens - 5);
    CloseAlert();
  }
}

TEST_F(ElevatorTest, GivesAllPrizesOnTheRoofAlsoWhenNoBalancesAreTold) {
  EnterLobby();
  server.Tell("/practice/elevator", {{"finds", "win"}, {"floor", 8}});
  JsonArray grand;
  for (const auto* type : {"chips", "diamonds", "reboosts", "spins", "btf"}) {
    grand.push_back({{"grand_prize_reward", {{"type", type}, {"amount", 5}}}});
  }
  // The answer carries no balances and the separate update stays silent, so the game has to add up
  // the winnings itself.
  server.Scenario({{"guess_elevator", {{"merge", {{"updated_items_balance", nullptr}, {"grand_prize", grand}}}}},
                   {"balance_update", {{"silent", true}}}});
  const auto chips = Owned(VSLCurrency::chips);
  Elevator().OnIconClick();
  ASSERT_TRUE(Press("play") && Press("door2") && Until([] { return IsSeen("roofPage"); })) << Story();
  // The page may keep spare places for prizes that are switched off, so the active ones are
  // counted: five, one for each type.
  EXPECT_EQ(std::ranges::count_if(Part("grandPrize")->Children(), &Node::IsActive), std::ssize(grand));
  World::Find<VSLElevatorPopupComponent>()->CloseOnceOpen();
  ASSERT_TRUE(Until([] { return !World::Find<VSLElevatorPopupComponent>(); })) << Story();
  EXPECT_EQ(Owned(VSLCurrency::chips), chips + 1'150'000);
}

// The server asks for 500 steps, but the column must stop at 30 nodes.
TEST_F(ElevatorTest, BuildsNoMoreFloorsThanItsColumnHolds) {
  EnterLobby({{"get_elevator_data", {{"merge", {{"numberOfSteps", 500}}}}}});
  Open("win");
  ASSERT_TRUE(Until([] { return CanPress("play"); })) << Story();
  EXPECT_LE(Part("StepsParent")->Children().size(), 30u);
}

TEST_F(ElevatorTest, ShowsEveryKindOfWinnings) {
  JsonArray won;
  for (const auto* type : {"chips", "diamonds", "reboosts", "spins", "btf", "elevator_tokens"})
    won.push_back({{"type", type}, {"amount", 5}});
  // State 1 together with the prizes makes the popup open on the winnings instead of the intro.
  // Both must be in the scenario before the lobby is entered, because the data is fetched by then.
  EnterLobby({{"get_elevator_data", {{"merge", {{"state", 1}, {"player_all_prizes", won}}}}}});
  Elevator().OnIconClick();
  ASSERT_TRUE(Until([] { return IsSeen("winnings"); })) << Story();
  EXPECT_EQ(std::ranges::count_if(Part("winnings")->Find("rewards")->Children(), &Node::IsActive), std::ssize(won));
}

TEST_F(ElevatorTest, KeepsTheTextsThatTheServerLeavesOut) {
  // The null takes the titles out of the server's metadata, so the texts checked below have to
  // come from elsewhere.
  EnterLobby({{"get_elevator_data", {{"merge", {{"metadata", {{"intro_pages_titles", nullptr}}}}}}}});
  Open("win");
  ASSERT_TRUE(Until([] { return CanPress("play"); })) << Story();
  for (const auto* text : Part("infoText")->GetAllInChildren<Text>()) EXPECT_NE(text->text, "");
}

TEST_F(ElevatorTest, ItsRingAtTheTableStartsAnewAfterAPrize) {
  EnterLobby();
  JoinTableManager::Instance()->SendJoinTable({.tableId = 1});
  ASSERT_TRUE(Until([] { return World::Find<VSLElevatorTableProgressComponent>() != nullptr; })) << Story();
  const Ref icon(World::Find<VSLElevatorTableProgressComponent>());
  server.Push("elevator_bar_progress", {{"prizes", JsonArray{5}}, {"progress", 0.2}, {"next_prize", 5}});
  const auto shown = [&] { return icon->GetNode().FindDescendant("progress")->Get<Image>()->fillAmount; };
  // The push reports a prize and a new progress of 0.2 at once. The ring must first fill up for
  // the prize and drop to 0.2 afterwards.
  ASSERT_TRUE(Until([&] { return shown() == 1; })) << Story();
  Wait(10);
  EXPECT_NEAR(shown(), 0.2, 0.01);
}

TEST_F(ElevatorTest, IgnoresAnAnswerThatComesAfterTheLogOut) {
  EnterLobby();
  server.Scenario({{"start_elevator", {{"delay", 300}}}});
  // The request is under way when the player logs out. It still has to finish, so that nobody
  // waits for it forever, but with an empty result.
  const auto starting = Elevator().StartPlay();
  AppManager::Instance()->OnUserActionLogOut();
  ASSERT_TRUE(Until([&] { return starting.IsDone(); })) << Story();
  EXPECT_FALSE(starting.Result());
}

TEST_F(ElevatorTest, LetsARideEndWhoseEventIsOver) {
  // Just the first answer has the short time of 30 seconds. The ride starts within it, and the
  // door is opened after the timer has run out; the 10000 chips are still paid.
  EnterLobby({{"get_elevator_data", {{"merge", {{"time_left_seconds", 30}}}, {"times", 1}}}});
  const auto chips = Owned(VSLCurrency::chips);
  Open("win");
  ASSERT_TRUE(Press("play")) << Story();
  ASSERT_TRUE(Until([] { return VSLTimeManager::Instance()->GetTimerValue("elevator_time_id") < 1; }));
  ASSERT_TRUE(Press("door2")) << Story();
  ASSERT_TRUE(Press("quit")) << Story();
  ASSERT_TRUE(Press("getOff")) << Story();
  ASSERT_TRUE(Press("link")) << Story();
  EXPECT_TRUE(Until([] { return !World::Find<VSLElevatorPopupComponent>(); })) << Story();
  EXPECT_EQ(Owned(VSLCurrency::chips), chips + 10000);
}

}  // namespace
}  // namespace Vostrel
