/*
 * Checks how season pass prizes are found, collected and paid, from the model's arithmetic up to
 * the popups. The model tests feed a response made by hand into UpdateData and ask which milestone
 * comes next. The others enter the lobby, let the practice server change tokens, clock or prizes,
 * and compare the balance before and after a popup is answered. The free and the premium track are
 * collected apart, so buying the pass opens prizes of milestones that were passed long before.
 * Prizes left when a season ends are paid at the next login.
 */
#include "Core/Tutorials/VSLFtueStateManager.h"
#include "Engine/Data/Preferences.h"
#include "Features/Missions/IVSLDailyMissionsService.h"
#include "Features/Missions/SeasonProgressHeader.h"
#include "Features/SeasonPass/SeasonPassPopups.h"
#include "Features/SeasonPass/VSLSeasonPassModel.h"
#include "Features/SeasonPass/VSLSeasonPassTabComponent.h"
#include "Tests/App/Purchases/PaidEarlier.h"
#include "Tests/Features/Store/Shopping.h"

namespace Vostrel {
namespace {

// The first test below uses the token count as a mark, to tell which milestone was found.
VSLSeasonPassMilestoneData Milestone(std::int64_t tokens, bool isMystery = false) {
  VSLSeasonPassMilestoneData milestone;
  milestone.tokens_required = tokens;
  milestone.mystery = isMystery;
  return milestone;
}

TEST(SeasonPassModel, BoxesComeAfterTheTrackAndRepeat) {
  VSLSeasonPassResponse season;
  season.milestones = {Milestone(1), Milestone(10, true), Milestone(2), Milestone(20, true)};
  VSLSeasonPassModel model;
  // Writes down what Find gives for the indexes -1 to 6, with a dash where it gives null.
  const auto tokens = [&] {
    std::string found;
    for (std::int32_t i = -1; i < 7; ++i) found += model.Find(i) ? std::to_string(model.Find(i)->tokens_required) + " " : "- ";
    return found;
  };
  model.UpdateData(season);
  EXPECT_EQ(model.MilestonesAmount(), 2);
  // The two ordinary milestones come first, whatever their place in the response, and the boxes
  // then alternate: index 2 gives 10, 3 gives 20 and 4 gives 10 again. Nothing lies before index
  // 0.
  EXPECT_EQ(tokens(), "- 1 2 10 20 10 20 10 ");
  // Without a box there is nothing to repeat, so the indexes after the track are empty.
  season.milestones = {Milestone(0)};
  season.tokens_balance = 5;
  model.UpdateData(season);
  EXPECT_EQ(tokens(), "- 0 - - - - - - ");
  // Five tokens towards a milestone that needs none must not end in a division by zero.
  EXPECT_EQ(model.PartOfCurrent(), 0);
  // Index 1 is past the only milestone, so there is no current one to measure against and the part
  // is 0 again.
  season.current_milestone = 1;
  model.UpdateData(season);
  EXPECT_EQ(model.PartOfCurrent(), 0);
}

TEST(SeasonPassModel, ANewPassBringsPrizesOfMilestonesCollectedBefore) {
  VSLSeasonPassResponse season;
  for (std::int64_t i = 0; i < 4; ++i) {
    season.milestones.push_back(Milestone(i));
    season.milestones.back().free_rewards = {{VSLItemType::Chips, 10}};
    season.milestones.back().premium_rewards = {{VSLItemType::Chips, 50}, {VSLItemType::Diamonds, 2}};
  }
  season.current_milestone = 3;
  // Counts the milestones whose free prizes were taken: 0 and 1, so the next is 2.
  season.last_collected_milestone = 2;
  // The totals fit that state. One free prize of 10 is waiting, while the premium track has three,
  // from milestones 0 to 2: 3 times 50 chips and 3 times 2 diamonds.
  season.total_prizes = {.free = {{VSLItemType::Chips, 10}}, .premium = {{VSLItemType::Chips, 150}, {VSLItemType::Diamonds, 6}}};
  VSLSeasonPassModel model;
  model.UpdateData(season);
  EXPECT_EQ(model.FirstToCollect(false), 2);
  EXPECT_EQ(model.FirstToCollect(true), 0);
  // Now nothing is left up to the current milestone, so the next free prize is the one of
  // milestone 3.
  model.SetCollected();
  EXPECT_EQ(model.FirstToCollect(false), 3);
}

struct SeasonPassTest : ShoppingTest {
  SeasonPassTest() : ShoppingTest("missions,season") {
    Preferences::DeleteAll();
    WithoutPresents();
    SignedIn();
  }
  static IVSLSeasonPassService& Season() { return *GetService<IVSLSeasonPassService>(); }
  // The pass and the missions arrive on their own after the lobby is there, and the tests need
  // both.
  bool Enter() {
    return EnterLobby() && Until([] { return Season().IsEnabled() && GetService<IVSLDailyMissionsService>()->IsEnabled(); });
  }
  template <class T>
  static bool Press(std::string_view name) {
    // Looks the view up at each call, because the popup may not exist yet when the wait begins and
    // can go while frames run.
    const auto button = [=]() -> Node* {
      const auto* view = World::Find<T>();
      return view ? view->GetNode().FindDescendant(name) : nullptr;
    };
    // Being visible isn't enough: the button must also be open to touch, or the tap would land on
    // what lies over it.
    if (!Until([=] { return button() && button()->IsActiveInHierarchy() && CanBeTapped(button()); })) return false;
    Frames(20, 0.05);  // a popup can't be closed while it comes in
    Input::Tap(*button());
    Frames(1);
    return true;
  }
};

TEST_F(SeasonPassTest, PrizesAreCollectedAndThePassBringsMore) {
  ASSERT_TRUE(Enter()) << Story();
  VSLFtueStateManager::RequestFTUEStateUpdate("DailyMissions", 1);
  ASSERT_TRUE(Until([] { return VSLFtueStateManager::HasFlag("DailyMissions", 1); }));
  GetService<IVSLDailyMissionsService>()->OpenDailyMissions(VSLDailyMissionsPopupOpenState::SeasonPassView);
  const auto before = Balance();
  ASSERT_TRUE(Press<VSLSeasonPassCollectPopup>("collectPrizesButton")) << Story();
  ASSERT_TRUE(Until([] { return !World::Find<VSLSeasonPassCollectPopup>(); })) << Story();
  // The free prize alone; the premium one waits for the pass.
  EXPECT_EQ(Balance(), before + 10'000);
  EXPECT_EQ(Season().GetIndicatorCount(), 0) << "the premium prize isn't his";

  Season().PurchasePassButtonClicked.SafeInvoke(VSLPurchaseTrigger::season_pass);
  ASSERT_TRUE(Press<VSLSeasonPassPurchasePopup>("ctaButton")) << Story();
  // After the purchase the prizes come up by themselves, without another visit to the tab.
  ASSERT_TRUE(Press<VSLSeasonPassCollectPopup>("collectPrizesButton")) << Story();
  ASSERT_TRUE(Until([] { return !World::Find<VSLSeasonPassCollectPopup>(); })) << Story();
  EXPECT_TRUE(Season().HasPass());
  EXPECT_FALSE(World::Find<VSLSeasonPassPurchasePopup>());
  // The 10,000 from before and 40,000 from the premium track, both counted from the start of the
  // test.
  EXPECT_EQ(Balance(), before + 50'000);
  EXPECT_EQ(World::Find<SeasonProgressHeader>()->GetNode().FindDescendant("nextPrize")->GetInChildren<Text>()->text, "10") << "the pass's";
  EXPECT_TRUE(Until([] { return !World::Find<VSLSeasonPassTabComponent>()->GetNode().FindDescendant("scrollBlocker")->IsActive(); }));

  // Each touch of a parcel opens or closes the bubble that lists its prizes.
  const auto prizes = World::FindAll<VSLSeasonPassRewardComponent>();
  // A parcel is a prize made of several rewards; single ones have nothing to list.
  const auto parcel = std::ranges::find_if(prizes, [](const auto& prize) { return prize->Rewards().size() > 1; });
  ASSERT_NE(parcel, prizes.end());
  for (const bool opens : {true, false, true}) {
    // A real touch reaches the screen before the parcel reports it. If that touch already closed
    // the bubble, the event after it must not open it again, which the second round checks.
    Input::Press({540, 300});
    Frames(2, 0.05);
    Input::Release();
    (*parcel)->Pressed.SafeInvoke(**parcel);
    Frames(20, 0.05);
    EXPECT_EQ(World::Find<VSLSeasonPassTabComponent>()->GetNode().FindDescendant("rewardTooltip")->IsActive(), opens);
  }
}

TEST_F(SeasonPassTest, APassPaidEarlierCounts) {
  ASSERT_TRUE(Enter()) << Story();
  // Reports a purchase from an earlier run of the game. It takes the cashier's id from the
  // season's data, so the lobby has to be entered first.
  ReportPaidEarlier(kits, {.CashierId = Season().Model().Cashier().id,
                           .OfferId = 1,
                           .Sku = "season_pass",
                           .Source = VSLPurchaseSource::season_pass,
                           .Trigger = VSLPurchaseTrigger::season_pass});
  EXPECT_TRUE(Until([] { return Season().HasPass(); })) << Story();
  EXPECT_FALSE(DialogsManager::Instance()->IsShowing(VSLDialogsEnum::purchase_thanks)) << "with nothing in it";

  // Its owner has what was in chests at once.
  const auto chest = [](std::int64_t chips) {
    // Chips wrapped in a reward that holds other rewards, so they get to the balance by way of the
    // opened chest and not directly.
    return JsonArray{{{"type", "multi_item"}, {"amount", 1}, {"extra_data", {{"items", {{{"type", "chips"}, {"amount", chips}}}}}}}};
  };
  // Leaves no pending rewards from elsewhere, so the prizes of the pass are what changes the
  // balance.
  server.Scenario({{"get_pending_rewards", {{"merge", {{"rewards_per_source", JsonArray()}}}}},
                   {"get_season_pass_data", {{"merge", {{"prizes", {{"free", chest(10'000)}, {"premium", chest(40'000)}}}}}}}});
  // The changed answers take effect when the season's data is loaded again.
  ASSERT_TRUE(Enter()) << Story();
  WithoutPresents();
  const auto shown = [] { return VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips); };
  // Both are kept, the amount on display and the one he owns, because the display may lag behind
  // and the two needn't start out equal.
  const auto before = shown(), owned = Balance();
  Season().CollectPrizes();
  Wait(5);
  EXPECT_GT(Balance(), owned);
  // Both have to grow by the same amount. Opening the chest at once must not add its chips to the
  // display twice or leave them out.
  EXPECT_EQ(shown() - before, Balance() - owned);
}

TEST_F(SeasonPassTest, WhatWasNotCollectedComesWithTheNextLogin) {
  // The prizes are owed in both cases: when a new season follows, and when the feature is switched
  // off after the old one.
  for (const bool goesOn : {true, false}) {
    SCOPED_TRACE(goesOn ? "another season" : "no other season");
    ASSERT_TRUE(Enter()) << Story();
    server.Tell("/practice/season", {{"tokens", 140}});
    Season().ShowCollectPopup(false);
    ASSERT_TRUE(Until([] { return World::Find<VSLSeasonPassCollectPopup>() != nullptr; })) << Story();
    const auto before = Balance();
    // Moves the server's clock past the end of the season while the prizes are on offer. The popup
    // has to go without sending a request or paying anything.
    server.Tell("/practice/clock", {{"days", 29}});
    EXPECT_TRUE(Until([] { return !World::Find<VSLSeasonPassCollectPopup>(); })) << Story();
    EXPECT_TRUE(server.Received("season_pass_collect").empty());
    EXPECT_EQ(Balance(), before);

    JsonObject scenario{{"get_pending_rewards", {{"merge", {{"rewards_per_source", JsonArray()}}}}}};
    // The next login then finds the season pass disabled, yet the popup for what is owed must
    // still come.
    if (!goesOn) scenario["get_season_pass_data"] = {{"merge", {{"metadata", {{"enabled", false}}}}}};
    server.Scenario(scenario);
    // Starts the game afresh, since what is owed is paid at a login.
    World::Clear();
    ASSERT_TRUE(StartToLobby()) << Story();
    ASSERT_TRUE(Until([] {
      // Asked before the others are destroyed, or the awaited popup would be swept away with them.
      if (World::Find<VSLSeasonPassEndedPopup>()) return true;
      GetService<IVSLPopupService>()->DestroyAll();  // others come first
      return false;
    })) << Story();
    EXPECT_EQ(Balance(), before + 25'000) << "already his";
    ASSERT_TRUE(Press<VSLSeasonPassEndedPopup>("overridesCollectButton")) << Story();
    ASSERT_TRUE(Until([] { return !World::Find<VSLSeasonPassEndedPopup>(); })) << Story();
    // The 25,000 were added at the login, so the button closes the popup and must not pay them a
    // second time.
    EXPECT_EQ(Balance(), before + 25'000);
    EXPECT_EQ(Season().IsEnabled(), goesOn);
    WithoutPresents();
  }
}

}  // namespace
}  // namespace Vostrel
