#include <cstdlib>
#include <random>

#include "App/AppManager.h"
#include "Core/Events/VSLEventsService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/BetOnFlop/BTFMiniGameView.h"
#include "Features/MiniGames/MiniGameButtons.h"
#include "Features/RabbitHunt/VSLRabbitHuntButtonComponent.h"
#include "Features/Reelvane/ReelvaneDialog.h"
#include "Features/Reelvane/SlotButton.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/TableModel.h"
#include "Tests/Features/AtTheTable.h"

namespace Vostrel {
namespace {

using enum VSLDialogsEnum;

// A restless player: between his moves he plays whatever lies beside the table.
struct SideGamesTest : TableGameTest {
  SideGamesTest() : TableGameTest("race") {}

  int Draw(int sides) { return static_cast<int>(random() % static_cast<unsigned>(sides)); }
  static bool IsPressable(const Node* node) {
    const auto* button = node ? node->Get<Button>() : nullptr;
    return button && button->interactable && node->IsActiveInHierarchy();
  }
  bool Tap(const char* game, Node* node) {
    if (!IsPressable(node)) return false;
    Input::Tap(*node);
    if (game) ++played[game];
    return true;
  }

  // ---- While others play

  void PlayBeside() {
    if (DialogsManager::Instance()->IsShowing(race)) return PlayRace();
    if (DialogsManager::Instance()->IsShowing(reelvane)) return PlaySlots();
    if (const auto* hunt = World::Find<VSLRabbitHuntButtonComponent>(); hunt && Tap("rabbit hunt", &hunt->GetNode())) return;
    if (wish == 0) {
      for (const auto& place : World::FindAll<MiniGameButtonsPlace>()) {
        if (auto* button = place->GetNode().GetInChildren<Button>()) return void(Tap(nullptr, &button->GetNode()));
      }
    } else if (wish == 1) {
      if (const auto* slots = World::Find<SlotButton>()) Tap(nullptr, slots->GetNode().FindDescendant("slotButtonPanel"));
    }
  }
  void PlayRace() {
    auto& lane = Find(race, "_contestantsBetButtons")->Child(static_cast<std::size_t>(Draw(4)));
    if (Tap("race", &lane) || Tap(nullptr, Find(race, "newRound"))) return;
    if (Draw(20) == 0) Tap(nullptr, Find(race, "_raceStateContestants"));  // to hurry it
  }
  void PlaySlots() {
    using State = ReelvaneDialog::State;
    const auto* machine = dynamic_cast<ReelvaneDialog*>(DialogsManager::Instance()->GetDialogIfShowing(reelvane));
    if (machine->CurrentState() == State::IdleFreeSpins || machine->CurrentState() == State::IdleBetSpins) {
      Tap("slots", Find(reelvane, "spin"));
    }
  }

  // ---- In his turn

  void BetOnFlop() {
    auto* board = World::Find<BTFMiniGameView>();
    if (!board || Table().gameData->hand != GameEnum::GAME_HAND_FIRST_BETS) return;
    if (board->IsMinimized() && !board->TryToggleView()) return;
    for (int bets = Draw(4); bets > 0; --bets) {
      board->GetNode().GetAllInChildren<BTFBetButton>().at(static_cast<std::size_t>(Draw(5)))->BetButton->Click();
      ++played["bet on flop"];
    }
  }
  void PlayTurn() {
    BetOnFlop();
    // Mostly folds, which leaves time for the side games, or calls; seldom raises.
    const auto moves = Moves();
    const auto most = Draw(8) == 0 ? moves.size() : std::min<std::size_t>(2, moves.size());
    moves[random() % most]->Click();
  }

  // What he sees is what the server has, and no chips have come from nowhere or gone there. A race that he can't see any
  // more ends first; the others wait for his move.
  void CheckChips() {
    const auto chips = ChipsOnceShown();
    ASSERT_FALSE(chips.is_null()) << "Hand " << hands << ": " << Balance() << " and " << Models().playerModel->potOnTable
                                  << " are shown, the server has " << server.Ask("/practice/chips") << Story();
    if (allChips == 0) allChips = chips.at("all").to_number<std::int64_t>();
    EXPECT_EQ(chips.at("all").to_number<std::int64_t>(), allChips) << "Hand " << hands;
  }

  // Plays until the player's turn in the next hand.
  bool PlayHand() {
    const auto before = Table().gameData ? Table().gameData->gameNo : 0;
    const bool isNext = Until([&] {
      if (!IsTurn()) return PlayBeside(), false;
      if (Table().gameData->gameNo != before) return true;
      return PlayTurn(), false;
    });
    ++hands;
    wish = Draw(3);
    return isNext;
  }

  // How many components there are below each root. Singletons begin when they are first needed.
  using Left = std::map<std::string, std::size_t>;
  static Left WhatIsLeft() {
    Left left{{"routines", Routines::Count()}};
    left["listeners"] = dynamic_cast<VSLEventsService&>(*GetService<IVSLEventsService>()).CountListeners();
    for (const auto& component : World::FindAll<Component>(Inactive::Included)) {
      const auto* root = &component->GetNode();
      while (root->Parent()) root = root->Parent();
      if (!root->name.starts_with("(singleton)")) ++left[root->name];
    }
    return left;
  }

  std::mt19937 random{19};
  std::map<std::string, int> played;
  int hands = 0, wish = 0;
  std::int64_t allChips = 0;
};

TEST_F(SideGamesTest, NoChipIsLostAndNothingIsLeftOver) {
  // For a longer run: DRAVIK_HANDS=2000
  const char* wanted = std::getenv("DRAVIK_HANDS");
  const int visits = 5, each = (wanted ? std::atoi(wanted) : 200) / visits;
  // Presents, and friends' invitations and greetings, would add views of their own.
  server.Scenario({{"get_pending_rewards", {{"merge", {{"rewards_per_source", JsonArray()}}}}},
                   {"direct_invite", {{"silent", true}}},
                   {"generalNotice", {{"silent", true}}}});
  server.OpenTables(JsonObject{{"seed", 19}, {"pace", 0.05}});
  ASSERT_TRUE(StartToLobby()) << Story();
  Models().settingsData.autoRebuyEnabled = true;
  std::vector<Left> left;
  for (int visit = 0; visit < visits; ++visit) {
    ASSERT_TRUE(SitDown()) << Story();
    for (int hand = 0; hand < each; ++hand) {
      ASSERT_TRUE(PlayHand()) << hands << Story();
      CheckChips();
      ASSERT_FALSE(HasFailure());
    }
    Hud().BackToLobby();
    ASSERT_TRUE(UntilReady(VSLScreensEnum::LOBBY)) << Story();
    Frames(100, 0.05);
    AppManager::Instance()->CloseAllPopupsAndDialogs();  // closes the lobby's greetings
    CheckChips();
    // Some nodes are made at the first visits and kept. Others may still be closing.
    const auto isAsBefore = [&] { return std::ranges::find(left, WhatIsLeft()) != left.end(); };
    if (visit == visits - 1) {
      EXPECT_TRUE(Until(isAsBefore)) << testing::PrintToString(left) << testing::PrintToString(WhatIsLeft());
    }
    Frames(100, 0.05);
    left.push_back(WhatIsLeft());
  }
  for (const auto* game : {"bet on flop", "race", "slots", "rabbit hunt"}) {
    EXPECT_GT(played[game], hands / 40) << game << " of " << testing::PrintToString(played);
  }
  EXPECT_THAT(Reported(), testing::IsEmpty());
}

}  // namespace
}  // namespace Vostrel
