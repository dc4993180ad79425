/*
 * Checks the Builder feature on two levels: the model alone, made from a hand-built response, and
 * then the whole game played against the test server. A played test first puts the player's
 * progress and diamonds on the server, enters the lobby so that the login brings them, opens the
 * book and taps its cards. What happened is read back from the cards offered, the items standing
 * in the scene, the model and the balances. The helpers look the book up anew at each call, and
 * those that read its cards need it open.
 */
#include "App/AppManager.h"
#include "App/Lobby/LobbyActions.h"
#include "App/Session/AuthenticationDataService.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Builder/ArenaBookDialog.h"
#include "Features/Builder/BuilderManager.h"
#include "Features/Builder/BuilderSequencer.h"
#include "Features/Builder/BuilderView.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

// Two arenas of one and two chapters, each with two groups: a and b, then c.
BuilderModel Book(BuilderUserStats stats) {
  const ChapterData chapter{.item_groups = {{{{"a"}, {"b"}}}, {{{"c"}}}}};
  BuilderResponse response;
  response.arenas = {{.name = "Coast", .chapters = {chapter}}, {.name = "Hills", .chapters = {chapter, chapter}}};
  response.user_state = std::move(stats);
  return BuilderModel(response);
}

TEST(BuilderModel, KnowsHowFarThePlayerIs) {
  using enum ChapterState;
  struct Case {
    BuilderUserStats stats;
    std::vector<ChapterState> states;
    int number, next;  // 0: none
    std::vector<std::string> built;
  };
  // The numbers in a row are arena, chapter and group, counted from 1, while the expected number
  // runs through all arenas. So arena 2, chapter 1 is chapter 2 of three, and its group 2 means
  // that the whole of group 1, a and b, is built. A group past the end, such as 3 or 99, counts
  // all items as built, and a name unknown to the chapter, such as x, is kept.
  const Case cases[] = {
      {{1, 1, 1, {}}, {in_progress, locked, locked}, 1, 2, {}},
      {{2, 1, 2, {}}, {completed, in_progress, locked}, 2, 3, {"a", "b"}},
      {{2, 2, 1, {"b"}}, {completed, completed, in_progress}, 3, 0, {"b"}},
      {{-1, 2, 3, {}}, {completed, completed, completed}, 3, 0, {"a", "b", "c"}},
      {{2, 9, 1, {}}, {completed, completed, completed}, 0, 0, {}},  // nonsense
      {{7, 1, 1, {}}, {completed, completed, completed}, 0, 0, {}},
      {{1, 1, 99, {"x"}}, {in_progress, locked, locked}, 1, 2, {"x", "a", "b", "c"}},
  };
  for (const auto& [stats, states, number, next, built] : cases) {
    SCOPED_TRACE(Format("arena {0}, chapter {1}, group {2}", stats.current_arena, stats.current_chapter, stats.current_item_group));
    const auto book = Book(stats);
    for (std::size_t i = 0; i < states.size(); ++i) EXPECT_EQ(book.Chapters()[i].State, states[i]) << i;
    // Without an argument this is the current chapter and with 1 the one after it. Either may be
    // null, which the table writes as 0.
    const auto* now = book.GetChapter();
    ASSERT_EQ(now ? now->Number : 0, number);
    EXPECT_EQ(book.GetChapter(1) ? book.GetChapter(1)->Number : 0, next);
    if (now) {
      EXPECT_THAT(now->BuiltItems, testing::UnorderedElementsAreArray(built));
    }
  }
}

// ---- Played

struct BuilderTest : WholeGameTest {
  BuilderTest() : WholeGameTest("builder") {
    WithoutPresents();
    AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = "7001", .password = "s3cret"});
  }

  // The state must be on the server before the login that reads it, so the first call in a test
  // starts the game twice and a later call once. An ASSERT in a helper like this one leaves the
  // helper but not the test that called it.
  void EnterLobby(JsonObject state) {
    if (!IsBooted()) {
      ASSERT_TRUE(StartToLobby()) << Story();  // so that the server knows him
    }
    server.Tell("/practice/builder", state);
    ASSERT_TRUE(StartToLobby()) << Story();
    GetService<IVSLPopupService>()->DestroyAll();
  }
  static bool IsThere() { return BuilderView::Current() && BuilderView::Current()->ProgressBar(); }
  // Null while the book isn't showing, so callers can poll it. A pointer kept across frames could
  // outlive the dialog.
  static ArenaBookDialog* Book() {
    return dynamic_cast<ArenaBookDialog*>(DialogsManager::Instance()->GetDialogIfShowing(VSLDialogsEnum::arena_book));
  }
  static void OpenBook() {
    ASSERT_TRUE(Until(IsThere)) << Story();
    LobbyActions::Find(VSLBottomBarButtonActionType::OpenCitiesBook)();
    ASSERT_TRUE(Until([] { return Book() != nullptr; })) << Story();
  }
  // A closed book counts as not building. Build relies on this when the server's answer makes the
  // book close during the animation.
  static bool IsBuilding() { return Book() && Book()->GetNode().Get<BuilderSequencer>()->IsRunning(); }
  // Builds an item and waits for the end of its animation.
  static void Build(const std::string& item) {
    Tap(item);
    ASSERT_TRUE(Until([] { return !IsBuilding(); })) << Story();
    for (int i = 0; i < 40; ++i) Frame(0.05);  // the server tells the balance
  }
  // Taps again, one frame apart, until the sequencer runs, since a single tap may come too early
  // to be taken. It therefore fails for an item that isn't offered, and a purchase that ends in a
  // refusal has to start the sequencer too.
  static void Tap(const std::string& item) {
    const auto tap = [&] {
      for (auto* card : Book()->GetNode().GetAllInChildren<ItemView>()) {
        if (card->Item().name == item) Input::Tap(card->GetNode());
      }
      Frames(1);
      return IsBuilding();
    };
    ASSERT_TRUE(Until(tap)) << Story();
  }
  static std::vector<std::string> Offered() {
    std::vector<std::string> names;
    for (const auto* card : Book()->GetNode().GetAllInChildren<ItemView>()) names.push_back(card->Item().name);
    return names;
  }
  static std::int64_t Diamonds() { return VSLCurrenciesService::Instance()->Balance(VSLCurrency::diamonds); }
  // An item stands when its node under _items is active. The names come in the order of the nodes,
  // not in that of building.
  static std::vector<std::string> Standing() {
    std::vector<std::string> names;
    const auto* scene = BuilderView::Current()->GetNode().GetInChildren<ChapterBackgroundView>();
    for (const auto& item : scene->GetNode().FindDescendant("_items")->Children()) {
      if (item->IsActive()) names.push_back(item->name);
    }
    return names;
  }
};

TEST_F(BuilderTest, APlaceIsBuiltToItsEndAndTheNextOneBegins) {
  EnterLobby({{"group", 3}, {"diamonds", 30}});
  OpenBook();
  Build("Balloon");
  EXPECT_EQ(Diamonds(), 20);
  // Starting at group 3 means that the four items of the earlier groups stand already, and the
  // Balloon is the fifth.
  EXPECT_EQ(Standing().size(), 5u);
  const auto chips = VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips);
  Build("Grand Hotel");
  // The hotel costs 15 and ends the chapter, whose reward includes 10 diamonds: 20 - 15 + 10 = 15.
  EXPECT_EQ(Diamonds(), 20 - 15 + 10);
  EXPECT_EQ(VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips), chips + 50000);
  EXPECT_EQ(BuilderManager::Instance()->Model()->GetChapter()->Data.name, "Moonlit Garden");
  // The scene now belongs to the new chapter, so the five items and the hotel are gone from it.
  EXPECT_THAT(Standing(), IsEmpty());
  EXPECT_TRUE(Until([] { return Book()->GetNode().GetAllInChildren<ItemView>().size() == 2; }));
  Build("Fountain");
  EXPECT_THAT(Standing(), ElementsAre("Fountain"));
}

TEST_F(BuilderTest, WhoHasTooFewDiamondsLearnsWhereTheyAre) {
  // The Lighthouse costs 5, one more than he has.
  EnterLobby({{"group", 1}, {"diamonds", 4}});
  OpenBook();
  Build("Lighthouse");
  EXPECT_TRUE(DialogsManager::Instance()->IsShowing(VSLDialogsEnum::diamond_popup));
  EXPECT_EQ(Diamonds(), 4);
  EXPECT_THAT(Standing(), IsEmpty());
}

TEST_F(BuilderTest, AChaptersRewardIsCountedOnceWhenTheBalanceComesFirst) {
  EnterLobby({{"group", 3}, {"diamonds", 30}});
  OpenBook();
  Build("Balloon");
  const auto chips = [] { return VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips); };
  const auto expected = chips() + 50000;
  // Tap and not Build, because the rest has to happen while the animation is still running.
  Tap("Grand Hotel");
  ASSERT_TRUE(Until([] { return BuilderManager::Instance()->Model()->GetChapter()->Number == 2; })) << Story();
  // The model has moved on to chapter 2, so the balance asked for here already contains the reward
  // that the animation has yet to show.
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);  // as after a reconnect
  std::int64_t most = 0;
  // The comma makes each poll record the chips before it asks whether the animation is over. A
  // reward added twice would leave its mark in the maximum, 50000 too high, even if a later
  // balance put it right.
  ASSERT_TRUE(Until([&] { return most = std::max(most, chips()), !IsBuilding(); })) << Story();
  EXPECT_EQ(most, expected);
}

TEST_F(BuilderTest, AfterALostAnswerTheBookShowsWhatWasPaidFor) {
  const struct {
    const char* name;
    JsonObject trouble;
    bool isHeard;
  } cases[] = {
      {"cut before the server hears of it", {{"cut", true}, {"unheard", true}, {"times", 1}}, false},
      {"cut before its answer comes", {{"cut", true}, {"times", 1}}, true},
      {"no answer", {{"silent", true}, {"times", 1}}, true},
  };
  for (const auto& [name, trouble, isHeard] : cases) {
    SCOPED_TRACE(name);
    EnterLobby({{"group", 1}, {"diamonds", 20}});
    OpenBook();
    // Set after the login and the opening of the book, so that the trouble meets the purchase
    // alone.
    server.Scenario({{"builder_build", trouble}});
    Build("Lighthouse");
    // If the server heard the request, the item is paid for, 20 - 5 = 15, and the book has to find
    // that out although no answer came. Otherwise nothing was bought and both cards stay.
    EXPECT_EQ(Diamonds(), isHeard ? 15 : 20);
    EXPECT_EQ(Standing(), isHeard ? std::vector<std::string>{"Lighthouse"} : std::vector<std::string>());
    EXPECT_EQ(Offered().size(), isHeard ? 1u : 2u);
  }
}

TEST_F(BuilderTest, ALostLastItemIsntTakenForBuiltByAnyChangeOfABalance) {
  EnterLobby({{"group", 3}, {"diamonds", 30}});
  OpenBook();
  Build("Balloon");
  server.Scenario({{"builder_build", {{"cut", true}, {"unheard", true}, {"times", 1}}}});
  // These 500 chips raise the balance just when the answer is missing. The client must not read
  // the rise as the reward of a finished chapter.
  server.Tell("/practice/give", {{"type", "chips"}, {"amount", 500}, {"told", JsonArray()}});
  Build("Grand Hotel");
  EXPECT_EQ(BuilderManager::Instance()->Model()->GetChapter()->Number, 1);
  EXPECT_THAT(Offered(), ElementsAre("Grand Hotel"));
  GetService<IVSLPopupService>()->DestroyAll();  // which told him that no answer came
  // The trouble was set for one time, so the same purchase goes through now.
  Build("Grand Hotel");
  EXPECT_EQ(BuilderManager::Instance()->Model()->GetChapter()->Number, 2);
}

TEST_F(BuilderTest, TheOpenBookFollowsTheServer) {
  // Lays the given fields over next_state in the server's answer to a purchase, leaving the rest
  // of that answer as it was.
  const auto nextState = [this](JsonObject state) { server.Scenario({{"builder_build", {{"merge", {{"next_state", state}}}}}}); };
  EnterLobby({{"group", 1}, {"diamonds", 20}});
  OpenBook();
  // Counting on by itself, the client would still offer the other item of group 1. The answer puts
  // him in group 2 with one item done, and the cards have to follow it.
  nextState({{"current_item_group", 2}, {"finished_in_current_item_group", JsonArray{"Ferris Wheel"}}});
  Build("Lighthouse");
  EXPECT_THAT(Offered(), ElementsAre("Beach Chairs"));

  EnterLobby({{"group", 1}, {"diamonds", 20}});
  OpenBook();
  nextState({{"current_arena", 40}});
  Build("Lighthouse");
  EXPECT_EQ(Book(), nullptr) << "as it has no such place";
  // The purchase itself was good, so its 5 diamonds stay spent although the book has closed.
  EXPECT_EQ(Diamonds(), 15);
}

TEST_F(BuilderTest, TheLobbyDoesWithoutIt) {
  const std::pair<const char*, JsonObject> troubles[] = {
      // First, before the device has stored the bundle.
      {"without the place", {{"/AssetBundles/Android/builder_bay+1", {{"status", 404}, {"replace", "none"}}}}},
      {"at a nonsensical place",
       {{"login_v2", {{"merge", {{"login_data", {{"lobby_data", {{"builder", {{"user_state", {{"current_arena", 40}}}}}}}}}}}}}}},
  };
  for (const auto& [name, trouble] : troubles) {
    SCOPED_TRACE(name);
    server.Scenario(trouble);
    ASSERT_TRUE(StartToLobby()) << Story();
    // Five seconds of play, in which a Builder that merely comes late would still be noticed.
    for (int i = 0; i < 100; ++i) Frame(0.05);
    EXPECT_FALSE(IsThere());
  }
  // With the troubles gone the next login has to bring the Builder back, so an earlier failure may
  // not be remembered.
  server.Scenario(JsonObject());
  ASSERT_TRUE(StartToLobby());
  EXPECT_TRUE(Until(IsThere));
}

}  // namespace
}  // namespace Vostrel
