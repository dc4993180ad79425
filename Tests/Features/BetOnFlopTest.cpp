/*
 * Follows the side game in which a player at a table bets on the coming flop. The stakes and the
 * undoing of bets are tried by themselves first. The other tests sit the player at a practice
 * table, tell the server the board of the next hand, bet before the flop and compare the balance
 * and the result shown. Tables must be opened with their pace before the player sits down, and a
 * hand's board told before it is dealt. Lost answers, cut connections and fast hands check that
 * chips and boards stay right when messages don't come as expected.
 */
#include <random>

#include "App/AppManager.h"
#include "App/Dialogs/InfoToaster.h"
#include "Features/BetOnFlop/BTFMiniGameView.h"
#include "Features/BetOnFlop/BTFMinigameShakeManager.h"
#include "Features/MiniGames/MiniGameManager.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/TableModel.h"
#include "Tests/Features/AtTheTable.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;
using testing::FieldsAre;

// With two free bets, the three taps on 7 cost 0, 0 and 1000, and 5000 on 3 brings the sum to 6000
// of the 6500 he has.
TEST(BetOnFlopBoardTest, FreeBetsGoFirstAndEachTapIsTakenBack) {
  BTFBets bets;
  bets.Reset(2);
  for (int tap = 0; tap < 3; ++tap) EXPECT_TRUE(bets.Place(7, 1000, 6500));
  EXPECT_TRUE(bets.Place(3, 5000, 6500));
  EXPECT_FALSE(bets.Place(3, 1000, 6500));  // he has only 500 left
  // Each entry holds the line, the chips paid on it and the number of free bets on it.
  EXPECT_THAT(bets.LiveBets(), ElementsAre(FieldsAre(7, 1000, 2), FieldsAre(3, 5000, 0)));
  EXPECT_EQ(bets.accumulatedBets, 6000);
  // Undo takes back one tap at a time and gives false when none is left. The free bets must return
  // as well, not just the chips.
  while (bets.Undo()) {
  }
  EXPECT_THAT(bets.LiveBets(), testing::IsEmpty());
  EXPECT_EQ(bets.freeBetsLeft, 2);
  EXPECT_EQ(bets.accumulatedBets, 0);
}

TEST(BetOnFlopBoardTest, TheStakeStepsBetweenItsEnds) {
  BTFBetAmountController stake;
  // With no amounts the stake is 0, and stepping up must do nothing rather than leave the empty
  // list.
  stake.Initialize({});  // nothing to bet with
  stake.IncreaseAmountClicked();
  EXPECT_EQ(stake.CurrentBetAmount(), 0);
  stake.Initialize({100, 500, 1000});
  EXPECT_EQ(stake.CurrentBetAmount(), 500);
  // The first step goes from 500 to 1000, and the second has nowhere to go and stays there.
  stake.IncreaseAmountClicked();
  stake.IncreaseAmountClicked();
  EXPECT_EQ(stake.CurrentBetAmount(), 1000);
  EXPECT_FALSE(stake.IsIncreaseButtonEnabled());
  // Giving the same amounts again keeps the player's 1000 instead of going back to the 500 it
  // began with.
  stake.Initialize({100, 500, 1000});  // the next hand
  EXPECT_EQ(stake.CurrentBetAmount(), 1000);
  EXPECT_TRUE(stake.IsDecreaseButtonEnabled());
}

struct BetOnFlopTest : TableGameTest {
  // The first three cards are the flop: a club, a spade and a club. The red 2H and 5D come later
  // and don't matter.
  static constexpr const char* kBlackFlop = "QC 8S 3C 2H 5D";  // pays 8 for 1 on the second line

  static BTFMiniGameView* Board() { return World::Find<BTFMiniGameView>(); }
  static bool IsOpen() { return MiniGameManager::Instance()->IsAnyMiniGameShowing(); }

  // The game's clock is faster than the server's, so the player gets long turns. One other player is enough, and the hands are
  // short.
  void OpenQuickTables() { server.OpenTables(JsonObject{{"seed", 7}, {"pace", 0.1}, {"bots", 1}, {"turn", 25}}); }
  // Tables slow enough to see how a hand went.
  void OpenSlowTables() { server.OpenTables(JsonObject{{"seed", 7}, {"pace", 0.4}, {"turn", 60}}); }
  // The tables are to be opened before this. It ends only when the side games are active, as they
  // load after the table itself.
  bool StartAtTable() {
    WithoutPresents();
    return StartToLobby() && SitDown() && Until([] { return MiniGameManager::Instance()->IsActive(); });
  }
  // Checks and calls until the condition holds.
  static bool PlayUntil(const std::function<bool()>& condition) {
    // Moves first and then looks at the condition. Move does nothing while it isn't the player's
    // turn, so this can run in every round.
    return Until([&] { return Move(1), condition(); });
  }
  // Plays until the next hand, before the player's first move.
  bool UntilHeMayBet(const char* flop, const JsonObject& moves = {}) {
    if (!Until(&IsTurn)) return false;  // no hand is dealt unseen while one waits for him
    // The board is told while the server waits for the player's move, so it is sure to meet the
    // next hand and not the one after.
    server.Tell("/practice/hand", {{"board", flop}, {"moves", moves}});
    const auto before = Table().gameData ? Table().gameData->gameNo : 0;
    // True as soon as a later hand than the remembered one is running.
    const auto isBefore = [=] { return Table().gameData && Table().gameData->gameNo > before; };
    // The second wait makes no moves, so the player's first turn of the new hand is still open
    // when this returns.
    return PlayUntil(isBefore) && Until([] { return IsOpen() && IsTurn() && Table().gameData->hand == GameEnum::GAME_HAND_FIRST_BETS; });
  }
  static void Bet(std::size_t line) {
    // A minimized board has to come in first, and one second of frames lets it arrive; a tap is
    // made at a place on the screen and would miss a board that is still moving.
    if (Board()->IsMinimized()) Board()->TryToggleView();
    Frames(20, 0.05);
    Input::Tap(Board()->GetNode().GetAllInChildren<BTFBetButton>().at(line)->GetNode());
    Frames(2);
  }
  static std::string Shown(std::string_view label) { return Board()->GetNode().FindDescendant(label)->Get<Text>()->text; }
};

TEST_F(BetOnFlopTest, ARightGuessPaysAndAWrongOneCosts) {
  OpenSlowTables();
  ASSERT_TRUE(StartAtTable()) << Story();
  ASSERT_TRUE(UntilHeMayBet(kBlackFlop)) << Story();
  const auto before = Balance();
  for (const int line : {1, 1, 1, 2}) Bet(line);  // the first two are free
  EXPECT_EQ(Balance(), before);
  const auto stake = Table().gameData->tableData->bb * 2;
  ASSERT_TRUE(Until([] {
    if (Table().gameData->hand == GameEnum::GAME_HAND_FIRST_BETS) Move(1);  // the next card waits for him
    return Board() && Board()->GetNode().FindDescendant("result")->IsActiveInHierarchy();
  })) << Story();
  ASSERT_TRUE(Until([] { return Shown("winResultText").size() > 4; }));
  EXPECT_EQ(Shown("winResultMultipliers"), "All black x 8");
  // Two stakes are paid. The line that wins holds one of them and two free bets, which together
  // count as another, so 8 x 2 = 16 stakes come back and 14 remain as gain.
  EXPECT_TRUE(Until([&] { return Balance() == before - 2 * stake + 8 * (stake + stake); })) << Balance() - before;
  EXPECT_EQ(Balance(VSLCurrency::btf), 0);
  EXPECT_TRUE(PlayUntil([] { return !IsOpen(); })) << Story();
  EXPECT_THAT(Reported(), testing::IsEmpty());
}

// Three visits to a table with chance bets, folds and cuts, to see that the balance stays right
// and that leaving clears the side game away. The seed is fixed, so the generator gives the same
// numbers in every run.
TEST_F(BetOnFlopTest, ManyBetsLeaveNothingBehind) {
  server.OpenTables(JsonObject{{"seed", 7}, {"pace", 0}});
  WithoutPresents();
  ASSERT_TRUE(StartToLobby()) << Story();
  Models().settingsData.autoRebuyEnabled = true;
  std::mt19937 random{5};
  std::vector<std::size_t> nodes;
  int bets = 0;
  // The number of cuts in each visit, one at every eighth hand: none at first, then after 8 and 16
  // hands, then after 8.
  for (const int cuts : {0, 2, 1}) {
    ASSERT_TRUE(SitDown()) << Story();
    std::int32_t hands = 0, last = -1;
    ASSERT_TRUE(Until([&] {
      const auto& game = Table().gameData;
      if (!game) return false;
      // The exchange notices a new hand number once, so hands goes up, and a connection is cut, at
      // most once a hand however many frames it lasts.
      if (std::exchange(last, game->gameNo) != game->gameNo && ++hands % 8 == 0 && hands / 8 <= cuts) server.CutConnections();
      if (IsTurn() && IsOpen() && game->hand == GameEnum::GAME_HAND_FIRST_BETS && random() % 3 > 0) {
        if (Board()->IsMinimized()) Board()->TryToggleView();
        Board()->GetNode().GetAllInChildren<BTFBetButton>().at(random() % 5)->BetButton->Click();
        ++bets;
      }
      // Folds about once in six turns, and otherwise checks or calls.
      Move(random() % 6 == 0 ? 0 : 1);
      return hands > 16;
    })) << hands
        << Story();
    EXPECT_FALSE(ChipsOnceShown().is_null()) << Balance();
    Hud().BackToLobby();
    ASSERT_TRUE(UntilReady(VSLScreensEnum::LOBBY)) << Story();
    // Three seconds to close what belonged to the table, so that the count below doesn't include
    // things on their way out.
    Frames(60, 0.05);
    AppManager::Instance()->CloseAllPopupsAndDialogs();
    Frames(20, 0.05);
    EXPECT_FALSE(MiniGameManager::Instance()->IsActive());
    EXPECT_FALSE(Board());
    // Inactive components count too, since what is merely hidden was also left behind. The check
    // after the loop fails only if both later visits add 20 or more: 500, 560 and 570 would pass.
    nodes.push_back(World::FindAll<Component>(Inactive::Included).size());
  }
  EXPECT_GT(bets, 15);
  // Some things are made once and kept, such as a friend's notice; what is left behind grows with each visit.
  EXPECT_TRUE(nodes[1] < nodes[0] + 20 || nodes[2] < nodes[1] + 20) << testing::PrintToString(nodes);
  EXPECT_THAT(Reported(), testing::IsEmpty());
}

// The table tells a flop a second after it is open, and hands may be shorter.
TEST_F(BetOnFlopTest, NoFlopIsTakenForThatOfTheNextHand) {
  OpenQuickTables();
  ASSERT_TRUE(StartAtTable()) << Story();
  ASSERT_TRUE(UntilHeMayBet(kBlackFlop)) << Story();
  // Here the server runs a hundred times faster than the game: 3000 rounds are up to 30 seconds
  // for it and 0.3 for the game. So a new hand can begin before the game has dealt with the last
  // flop.
  const auto untilInNoTime = [this](const std::function<bool()>& condition) {
    for (int i = 0; i < 3000 && !condition(); ++i) server.Pass(0.01), Frame(0.0001), Move(1);
    return condition();
  };
  ASSERT_TRUE(untilInNoTime([] { return Table().gameData->hand >= GameEnum::GAME_HAND_FLOP; })) << Story();
  server.Tell("/practice/hand", {{"board", kBlackFlop}});
  Frames(10, 0.05);  // the board goes
  const auto hand = Table().gameData->gameNo;
  ASSERT_TRUE(untilInNoTime([=] { return Table().gameData->gameNo > hand && IsOpen(); })) << Story();
  ASSERT_TRUE(Until([hasBet = false]() mutable {
    const bool isBeforeFlop = Table().gameData->hand == GameEnum::GAME_HAND_FIRST_BETS;
    // Bets on his turns before the flop. Once he has bet he makes no moves after the flop, which
    // keeps this hand in place until its result shows; before that he plays on to reach a hand he
    // can bet in.
    if (IsOpen() && IsTurn() && isBeforeFlop) Bet(1), hasBet = true;
    if (!hasBet || isBeforeFlop) Move(1);
    return Board() && Board()->GetNode().FindDescendant("result")->IsActiveInHierarchy();
  })) << Story();
  // A result taken from the last hand's flop would have shown while this hand was still before its
  // own.
  EXPECT_GE(Table().gameData->hand, GameEnum::GAME_HAND_FLOP);
}

TEST_F(BetOnFlopTest, WhoFoldsKeepsHisBets) {
  OpenQuickTables();
  ASSERT_TRUE(StartAtTable()) << Story();
  ASSERT_TRUE(UntilHeMayBet(kBlackFlop)) << Story();
  const auto before = Balance();
  Bet(1);
  Move(0);
  EXPECT_TRUE(Until([] { return !IsOpen() || Table().gameData->hand > GameEnum::GAME_HAND_FLOP_BETS; })) << Story();
  // The flop is one on which the second line wins, so the balance may have grown, but folding
  // mustn't make him lose by the bet.
  EXPECT_GE(Balance(), before);
}

// A bet is either paid for and settled, or neither; the side game closes, and is back with the next hand.
TEST_F(BetOnFlopTest, NothingIsLostWhenTheAnswerIs) {
  const std::pair<const char*, JsonObject> troubles[] = {
      {"an error", {{"refuse", {{"code", 400}, {"message", "Too late"}}}, {"times", 1}}},
      {"silence", {{"silent", true}, {"times", 1}}},
      {"a cut", {{"cut", true}, {"times", 1}}},
      {"damage", {{"damage", true}, {"times", 1}}},
  };
  OpenQuickTables();
  ASSERT_TRUE(StartAtTable()) << Story();
  for (const auto& [name, trouble] : troubles) {
    SCOPED_TRACE(name);
    // The ace of hearts makes this flop no longer all black, so the second line loses and no prize
    // hides a wrong balance.
    ASSERT_TRUE(UntilHeMayBet("AH 8S 3C 2H 5D")) << Story();
    server.Scenario({{"bet_on_flop_v2", trouble}});
    Bet(1);
    ASSERT_TRUE(PlayUntil([] { return !IsOpen(); })) << Story();
    EXPECT_FALSE(ChipsOnceShown().is_null()) << Balance();
  }
  // After all four troubles the side game must still open for another hand.
  ASSERT_TRUE(UntilHeMayBet(kBlackFlop)) << Story();
}

// The poker must go on when the side game can't be had: its bundle isn't found, nobody answers,
// its settings are broken off in the middle, or it is disabled.
TEST_F(BetOnFlopTest, ATableDoesWithoutIt) {
  const std::pair<const char*, std::pair<std::string, JsonObject>> troubles[] = {
      {"bundle missing", {"/AssetBundles/Android/bet_on_flop+1", {{"status", 404}, {"replace", "none"}}}},
      {"no answer", {"get_mini_games", {{"silent", true}}}},
      {"nonsense", {"get_mini_games", {{"replace", {{"bet_on_flop", "{\"bet_units\": 7"}, {"poker_dice", "{}"}}}}}},
      {"switched off", {"get_mini_games", {{"replace", {{"bet_on_flop", "{\"enabled\": false}"}}}}}},
  };
  OpenQuickTables();
  ASSERT_TRUE(StartToLobby()) << Story();
  for (const auto& [name, trouble] : troubles) {
    SCOPED_TRACE(name);
    server.Scenario({{trouble.first, trouble.second}});
    ASSERT_TRUE(SitDown()) << Story();
    // Reaching the flop shows that the table isn't waiting for the side game.
    ASSERT_TRUE(PlayUntil([] { return Table().gameData && Table().gameData->hand >= GameEnum::GAME_HAND_FLOP; })) << Story();
    EXPECT_FALSE(MiniGameManager::Instance()->IsActive());
    Hud().BackToLobby();
    ASSERT_TRUE(UntilReady(VSLScreensEnum::LOBBY)) << Story();
  }
}

// The reminders, hand by hand, for a player who has never opened the side game.
TEST_F(BetOnFlopTest, ItRemindsWhoKeepsItMinimized) {
  using enum BTFMinigameShakeManager::Reminder;
  ASSERT_TRUE(StartToLobby()) << Story();
  BTFMinigameShakeManager reminders(3);
  std::vector<BTFMinigameShakeManager::Reminder> hands;
  for (int hand = 0; hand < 9; ++hand) hands.push_back(reminders.OnNewHand());
  // With 3 given, a shake comes at hands 1, 4 and 7. Opening at hand 5 and the tooltip at hand 6
  // come once in these nine hands.
  EXPECT_THAT(hands, ElementsAre(Shake, None, None, Shake, Open, Tooltip, Shake, None, None));
  EXPECT_TRUE(reminders.IsMinimized());
  const auto isFirst = [](const Json& stored) { return stored.at("key") == "timesFeatureWasOpened" && stored.at("value") == 0; };
  EXPECT_TRUE(Until([&] { return std::ranges::any_of(server.Received("set_player_attribute"), isFirst); }));
  reminders.Maximize();
  // A new object reads what Maximize stored, so the choice isn't lost with the old one.
  EXPECT_FALSE(BTFMinigameShakeManager(3).IsMinimized());
}

TEST_F(BetOnFlopTest, TheGamesAreAskedForUntilTheAnswerComes) {
  OpenSlowTables();
  WithoutPresents();
  ASSERT_TRUE(StartToLobby()) << Story();
  // Only the first request goes unanswered, so the side game can become active only if it is asked
  // for again.
  server.Scenario({{"get_mini_games", {{"silent", true}, {"times", 1}}}});
  ASSERT_TRUE(SitDown()) << Story();
  ASSERT_TRUE(Until([&] { return !server.Received("get_mini_games").empty(); }));
  EXPECT_TRUE(PlayUntil([] { return MiniGameManager::Instance()->IsActive(); })) << Story();
}

TEST_F(BetOnFlopTest, AWinIsToldThoughTheNextCardComesAtOnce) {
  OpenQuickTables();
  ASSERT_TRUE(StartAtTable()) << Story();
  const auto prize = [] { return Hud().CurrentScreen()->GetNode().FindDescendant("flopPrize"); };
  JsonObject calls;
  // Every seat is told to call, so that nobody's raise or fold changes how the hand goes.
  for (int seat = 1; seat <= 5; ++seat) calls[std::to_string(seat)] = JsonArray{"call"};
  // The answer to the bet comes at once and then 2000 late, when the table may have moved on from
  // the flop.
  for (const int answerTakes : {0, 2000}) {
    SCOPED_TRACE(answerTakes);
    // The prize of the first round has to be gone, or the second would take it for its own.
    ASSERT_TRUE(Until([&] { return !prize(); }));
    ASSERT_TRUE(UntilHeMayBet(kBlackFlop, calls)) << Story();
    server.Scenario({{"bet_on_flop_v2", {{"delay", answerTakes}}}});
    Bet(1);
    ASSERT_TRUE(PlayUntil([&] { return prize() != nullptr; })) << Story();
    EXPECT_THAT(prize()->FindDescendant("amount")->Get<Text>()->text, testing::HasSubstr("800"));
  }
}

TEST_F(BetOnFlopTest, ItWaitsForANoticeAndThenFollowsSwipes) {
  OpenSlowTables();
  ASSERT_TRUE(StartAtTable()) << Story();
  ASSERT_TRUE(UntilHeMayBet(kBlackFlop)) << Story();
  const auto hand = Table().gameData->gameNo;
  // Plays on to the time between two hands, so that the notice is already up when the next one
  // opens the side game.
  ASSERT_TRUE(PlayUntil([] { return Table().gameData->hand < GameEnum::GAME_HAND_DEAL_PLAYERS_CARDS; })) << Story();
  DialogsManager::Instance()->AddToasterToQueue(VSLDialogsEnum::information, InfoToasterData{.message = "News", .autoCloseTimer = 1000});
  ASSERT_TRUE(PlayUntil([=] { return Table().gameData->gameNo > hand && IsOpen(); })) << Story();
  const auto middleOf = [](const char* part) { return Board()->GetNode().FindDescendant(part)->Position(); };
  // Compares only the middle with the right edge of the screen, which is the side where the tab
  // and the board hide.
  const auto isSeen = [&](const char* part) { return middleOf(part).x < World::ScreenSize().x; };
  Wait(1);
  ASSERT_TRUE(DialogsManager::Instance()->IsShowing(VSLDialogsEnum::information));
  EXPECT_FALSE(isSeen("tab"));
  DialogsManager::Instance()->CloseDialogByType(VSLDialogsEnum::information);
  Wait(4);
  ASSERT_TRUE(isSeen("tab"));

  const auto swipe = [&](const char* part, float way) {
    const Vector2 from{middleOf(part).x, middleOf(part).y};
    Input::Press(from);
    // Drags in three parts with a frame before each, so that the game sees a movement and not a
    // jump. A negative way goes left.
    for (const float done : {0.3f, 0.6f, 1.f}) Frames(1), Input::Drag(from + Vector2{done * way, 0});
    Input::Release();
    Wait(0.6);
  };
  swipe("tab", -300);
  EXPECT_TRUE(isSeen("board"));
  swipe("board", 50);  // too short
  EXPECT_FALSE(Board()->IsMinimized());
  swipe("board", 300);
  EXPECT_TRUE(Board()->IsMinimized());
  EXPECT_FALSE(isSeen("board"));

  // What the menu does to it stays for the next hands, too.
  const auto isKeptMinimized = [] { return Models().playerModel->playerAttributes.at("isFeatureMinimized") == 1; };
  Board()->TryToggleView();
  EXPECT_FALSE(isKeptMinimized());
  // Minimizing from outside the board must be stored just as the player's own choice is, so the
  // attribute is checked and not the board's place.
  MiniGameManager::Instance()->MinimizeActiveMiniGame(MiniGameType::bet_on_flop);
  EXPECT_TRUE(isKeptMinimized());

  server.Tell("/practice/give", {{"type", "chips"}, {"amount", 500}});  // its notice is no dialog of the game's own
  ASSERT_TRUE(PlayUntil([] { return DialogsManager::Instance()->IsToasterShowing() && IsOpen(); })) << Story();
  Wait(1);
  EXPECT_FALSE(isSeen("tab"));
}

}  // namespace
}  // namespace Vostrel
