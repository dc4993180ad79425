/*
 * Plays the race mini game at a practice table and compares what the player sees with what the
 * server holds. StartAtTable seats him and waits until the mini game is active, Open taps its
 * button until the dialog shows, and TapLane then places the bet. Answers arrive over frames, so a
 * test waits for a visible sign, the running race or the button for a new round, before it checks
 * anything. The tests cover payouts, failing answers, the player's own turn and the table's menu.
 */
#include "App/AppManager.h"
#include "App/TopBar/VSLCurrenciesUpdateRegistry.h"
#include "Features/MiniGames/MiniGameButtons.h"
#include "Features/MiniGames/MiniGameManager.h"
#include "Features/Race/RaceMiniGameMainView.h"
#include "Features/Table/Panels/GameMenuPanel.h"
#include "Features/Table/TableModel.h"
#include "Tests/Features/AtTheTable.h"

namespace Vostrel {
namespace {

using enum VSLDialogsEnum;

struct RaceTest : TableGameTest {
  RaceTest() : TableGameTest("race") {}

  static bool IsOpen() { return DialogsManager::Instance()->IsShowing(race); }
  static bool Shows(std::string_view name) {
    const auto* node = Find(race, name);
    return node && node->IsActiveInHierarchy();
  }
  static std::string Text(std::string_view name) { return Find(race, name)->Get<Engine::Text>()->text; }

  bool StartAtTable(int bots) {
    WithoutPresents();
    server.OpenTables(JsonObject{{"seed", 5}, {"pace", 0.1}, {"bots", bots}});
    return StartToLobby() && SitDown() && Until([] { return MiniGameManager::Instance()->IsActive(); });
  }
  // Opens the race, waiting for its button to appear.
  static bool Open() {
    const bool isOpen = Until([] {
      if (auto* button = FindButton()) Input::Tap(*button);
      return IsOpen();
    });
    Frames(14, 0.05);
    return isOpen;
  }
  // Null while no place holds a button. Open and the folding loops rely on this: they ask again on
  // later frames instead of failing.
  static Node* FindButton() {
    for (const auto& place : World::FindAll<MiniGameButtonsPlace>()) {
      if (auto* button = place->GetNode().GetInChildren<Button>()) return &button->GetNode();
    }
    return nullptr;
  }
  static Node& Lane(std::size_t lane) { return Find(race, "_contestantsBetButtons")->Child(lane); }
  static void TapLane(std::size_t lane) { Input::Tap(Lane(lane)); }
  // Waits until the server has answered, or the dialog is gone.
  static bool UntilAnswered() {
    // The tap needs a frame to take effect. Without it the lane could still be interactable from
    // before the bet, and the wait would end at once.
    Frames(1);
    return Until([] { return !IsOpen() || Shows("_raceStateContestants") || Lane(0).Get<Button>()->interactable; });
  }
  static bool UntilItsEnd() {
    return Until([] {
      if (Shows("_raceStateContestants")) Input::Tap(*Find(race, "_raceStateContestants"));
      return Shows("newRound");
    });
  }
};

// Two bets are free, then each costs; two fast taps are one bet.
TEST_F(RaceTest, AWonBetPaysWhatItsDuckHid) {
  ASSERT_TRUE(StartAtTable(0)) << Story();
  ASSERT_TRUE(Open()) << Story();
  // Four small blinds make one bet, so at a small blind of 50 a paid round costs 200.
  const auto smallBlind = Table().joinedGameData->sb, bet = 4 * smallBlind;
  int won = 0, lost = 0;
  // Goes on until both a win and a loss were seen, but for at least four rounds, so that two free
  // and two paid bets are covered. The limit of 24 ends a run in which one of them doesn't come.
  for (int round = 0; round < 24 && (won == 0 || lost == 0 || round < 4); ++round) {
    SCOPED_TRACE(round);
    const auto before = Balance();
    const bool isFree = Text("_betText") == "FREE";
    EXPECT_EQ(isFree, round < 2);
    Frames(10, 0.05);
    TapLane(1);
    TapLane(2);
    ASSERT_TRUE(Until([] { return Shows("_raceStateContestants"); })) << Story();
    Frames(1);
    // While the race still runs the stake is gone but the prize isn't there yet: from 10,000 with
    // a bet of 200, a paid round shows 9,800 and a free one 10,000.
    EXPECT_EQ(VSLCurrenciesUpdateRegistry::Instance()->Shown(VSLCurrency::chips), isFree ? before : before - bet);
    ASSERT_TRUE(UntilItsEnd()) << Story();
    const bool isWon = Shows("_winScreen");
    ++(isWon ? won : lost);
    std::string digits = Text("stakeText");
    // Drops the currency sign and the separators, so "$1,200" becomes "1200". The digits are
    // parsed on a win alone, as std::stoll throws when there are none.
    std::erase_if(digits, [](char letter) { return letter < '0' || letter > '9'; });
    EXPECT_EQ(OnTheServer(), before - (isFree ? 0 : bet) + (isWon ? std::stoll(digits) : 0));
    ASSERT_TRUE(Press(race, "newRound"));
  }
  EXPECT_GT(won, 0);
  EXPECT_GT(lost, 0);
  EXPECT_THAT(Reported(), testing::IsEmpty());
}

TEST_F(RaceTest, AfterAnyTroubleTheNextBetIsTaken) {
  // Each trouble hits one request, since "times" is 1, and the round after it opens the race again
  // after whatever state this one left.
  const std::pair<const char*, JsonObject> troubles[] = {
      {"an error", {{"refuse", {{"code", 400}, {"message", "Closed"}}}, {"times", 1}}},
      {"silence", {{"silent", true}, {"times", 1}}},
      {"damage", {{"damage", true}, {"times", 1}}},
      {"no such winner", {{"merge", {{"winning_option", 9}}}, {"times", 1}}},
      {"a cut", {{"cut", true}, {"times", 1}}},
  };
  ASSERT_TRUE(StartAtTable(0)) << Story();
  for (const auto& [name, trouble] : troubles) {
    SCOPED_TRACE(name);
    ASSERT_TRUE(Open()) << Story();
    // Read before the bet, as the text the dialog has to return to when the trouble is over.
    const auto hint = Text("hint");
    server.Scenario({{"mini_game_start", trouble}});
    TapLane(0);
    ASSERT_TRUE(UntilAnswered()) << Story();
    EXPECT_FALSE(Shows("_raceStateContestants"));
    EXPECT_FALSE(ChipsOnceShown().is_null()) << Balance();
    EXPECT_TRUE(Until([&] { return !IsOpen() || Text("hint") == hint; })) << "the trouble is over, so nothing tells of it";
  }
  // Bets again once reconnected. The first answer may say that no free bet is left.
  EXPECT_TRUE(Until([] {
    if (auto* button = FindButton()) Input::Tap(*button);
    else if (IsOpen() && Lane(0).Get<Button>()->interactable) TapLane(0);
    return Shows("_raceStateContestants");
  })) << Story();
}

TEST_F(RaceTest, HisTurnComesFirstAndTheRaceGoesOn) {
  ASSERT_TRUE(StartAtTable(4)) << Story();
  // Move(0) is tried on each check and its result dropped by the comma; the wait ends when the
  // race's button appears.
  const auto fold = [] { return Until([] { return Move(0), FindButton() != nullptr; }); };
  ASSERT_TRUE(fold()) << Story();
  ASSERT_TRUE(Open()) << Story();
  // The bet is placed while the others still play, so that the player's next turn falls into the
  // race and has to close the dialog.
  TapLane(3);
  ASSERT_TRUE(Until(&IsTurn)) << Story();
  EXPECT_FALSE(IsOpen());
  // Gives the race ten seconds to finish behind the closed dialog. Opened again, it must show the
  // end of that round and not a fresh start.
  Frames(200, 0.05);
  ASSERT_TRUE(fold()) << Story();
  ASSERT_TRUE(Open()) << Story();
  EXPECT_TRUE(Shows("newRound"));
}

TEST_F(RaceTest, ItMakesWayForTheTablesMenu) {
  ASSERT_TRUE(StartAtTable(4)) << Story();
  ASSERT_TRUE(Until([] { return Move(0), FindButton() != nullptr; })) << Story();
  ASSERT_TRUE(Open()) << Story();
  auto& menu = *World::Find<GameMenuPanel>();
  Input::Tap(*menu.GetNode().FindDescendant("menuButton"));
  Frames(1);
  ASSERT_TRUE(menu.IsOpen());
  // The menu is open after one frame, while the race may take up to 0.6 seconds to go.
  Wait(0.6);
  EXPECT_FALSE(IsOpen());
}

}  // namespace
}  // namespace Vostrel
