/*
 * Checks that the chips on the top bar move straight to the server's total, however rewards,
 * totals and purchases overlap. Each Change in kChanges runs through one parameterised test: enter
 * the lobby, take a seat if needed, let the change happen, record the bar with Watch() and compare
 * bar, model and server. RewardsForWhom reuses the fixture for rewards that arrive together, while
 * a table loads or after a logout. A quiet Watch() comes before each measurement, so that earlier
 * animations don't count.
 */
#include "App/Dialogs/RewardToastDialog.h"
#include "App/Purchases/PurchaseResponseManager.h"
#include "App/TopBar/VSLTopBarManager.h"
#include "Core/Items/IVSLItemsService.h"
#include "Core/Items/VSLGenericRewardCollectPopup.h"
#include "Engine/Data/Preferences.h"
#include "Features/Table/JoinTableManager.h"
#include "Features/Table/TableConnection.h"
#include "Features/Wheels/WheelsModel.h"
#include "Tests/Features/Store/Shopping.h"

namespace Vostrel {
namespace {

using enum VSLCurrency;

// Change holds a pointer to a function that takes this type, so the name must be known before the
// type is defined.
struct BalancesTest;

// Something that changes the player's chips.
struct Change {
  const char* name;
  bool isAtTable;
  void (*happen)(BalancesTest& game);
  // The least the server's total must grow by. Leaving a table adds the stack on top.
  std::int64_t gain;
};

// The using lines make the inherited helpers public here, because the functions in kChanges are
// not members and could not call protected ones.
struct BalancesTest : ShoppingTest, testing::WithParamInterface<Change> {
  using ShoppingTest::OnTheServer;
  using ShoppingTest::server;
  using ShoppingTest::Until;
  using ShoppingTest::UntilReady;
  using ShoppingTest::UntilShown;

  BalancesTest() {
    With({});
    SignedIn();
  }
  // Replaces the server's whole scenario, so a delay from an earlier call ends here. Banners and
  // pending rewards are emptied each time, as their popups and chips would disturb the
  // measurement.
  void With(JsonObject scenario) {
    scenario["banners"] = {{"replace", {{"banners", JsonArray()}}}};
    scenario["get_pending_rewards"] = {{"merge", {{"rewards_per_source", JsonArray()}}}};
    server.Scenario(scenario);
  }
  void AskForSeat() {
    // Without bots the player sits alone and no hand changes his chips. The lobby must have been
    // entered, as the table comes from its data.
    server.OpenTables(JsonObject{{"bots", 0}});
    JoinTableManager::Instance()->SendJoinTable({.tableId = Models().lobbyData->tables.front().tableId});
  }
  // The server gives chips, and tells of them by these events.
  void Give(std::int64_t amount, JsonArray told) {
    server.Tell("/practice/give", JsonObject{{"type", "chips"}, {"amount", amount}, {"told", told}});
  }
  // None while no top bar is shown.
  static std::optional<std::int64_t> OnTopBar() {
    const auto* bar = VSLTopBarManager::Instance()->VisibleTopBar();
    if (!bar) return std::nullopt;
    auto text = bar->SubView(chips)->GetNode().FindDescendant("_currencyAmountText")->Get<Text>()->text;
    // Drops everything but digits, so a label of 1,500 reads as 1500.
    std::erase_if(text, [](char c) { return !std::isdigit(c); });
    return std::stoll(text);
  }
  // Records only changes: a bar showing 100, 100, 600 gives {100, 600}. A value shown for a single
  // frame is kept too, which is how a brief jump is caught. Frames without a top bar are skipped.
  static std::vector<std::int64_t> Watch() {
    std::vector<std::int64_t> seen;
    for (int frame = 0; frame < 160; ++frame) {
      Frame(0.05);
      if (const auto shown = OnTopBar(); shown && (seen.empty() || seen.back() != *shown)) seen.push_back(*shown);
    }
    return seen;
  }
};

const Change kChanges[] = {
    {"ATotalDuringAFlight", false,
     [](BalancesTest& game) {
       // The total arrives while the 500 are still on their way to the bar. It holds them already,
       // so the sum is 7500 and not 8000.
       game.Give(500, {"currency_rewards"});
       game.Give(7000, {"balance_update"});
     },
     7500},
    {"ARewardAndItsTotalAtATable", true, [](BalancesTest& game) { game.Give(500, {"currency_rewards", "balance_update"}); }, 500},
    {"ARewardThatTheTotalHeldAlreadyOnASlowLine", false,
     [](BalancesTest& game) {
       // The bar has the 500 before the claim tells of them once more. With the next total held
       // back by 2500 ms, a bar that added them again would show 1000 too much or too little for
       // long enough to be seen.
       const auto before = game.OnTheServer();
       game.Give(500, {"balance_update"});
       game.Until([=] { return BalancesTest::OnTopBar() == before + 500; });
       game.With({{"balance_update", {{"delay", 2500}}}});
       GetService<IVSLItemsService>()->RewardsClaimed(std::vector<VSLItemBaseData>{{VSLItemType::Chips, 500}});
     },
     500},
    {"TheBonusForContacts", false,
     [](BalancesTest& game) {
       // Given without any event, so the client learns of the chips only from the balance in
       // postedContacts.
       game.Give(10'000, {});
       game.server.Push("postedContacts", {{"post_data", {{"success", true}, {"balance", game.OnTheServer()}}}});
     },
     10'000},
    {"ARebuyThatTheBalanceHasFollowedAlready", true,
     [](BalancesTest&) { Hud().ConsumeCurrencyInGame(chips, 2000, {.updateCurrencyModel = false}); }, 0},
    {"APurchaseWhoseThanksGoWithTheSeat", true,
     [](BalancesTest& game) {
       const auto before = game.OnTheServer();
       PurchaseResponseManager::Instance()->Buy({.CashierId = 1, .OfferId = 1, .Sku = "chips_1"}, {.Source = VSLPurchaseSource::store});
       // ASSERT_TRUE leaves just this function; the test goes on and fails at its own checks. The
       // seat is given up only after the balance has grown, while the thanks are still open.
       ASSERT_TRUE(game.UntilShown(VSLDialogsEnum::purchase_thanks));
       game.Until([=] { return VSLCurrenciesService::Instance()->Balance(chips) > before; });
       TableConnection::Instance()->Leave();
     },
     100'000},
};

TEST_P(BalancesTest, TheTopBarGoesStraightToWhatTheServerHas) {
  const auto& change = GetParam();
  ASSERT_TRUE(EnterLobby()) << Story();
  Watch();
  if (change.isAtTable) {
    AskForSeat();
    ASSERT_TRUE(UntilReady(VSLScreensEnum::GAME)) << Story();
    Watch();
  }
  const auto before = OnTheServer();
  change.happen(*this);
  const auto seen = Watch();
  // Read after watching, so it includes whatever came in meanwhile, such as the stack of a player
  // who left.
  const auto owned = OnTheServer();
  EXPECT_GE(owned, before + change.gain) << "who leaves a table also gets his stack back";
  EXPECT_EQ(VSLCurrenciesService::Instance()->Balance(chips), owned);
  ASSERT_FALSE(seen.empty()) << Story();
  EXPECT_EQ(seen.back(), owned);
  // Straight means never down: 1000, 1500, 8500 passes, while 1000, 8500, 1500 fails even though
  // it might end right.
  EXPECT_TRUE(std::ranges::is_sorted(seen)) << testing::PrintToString(seen);
}

INSTANTIATE_TEST_SUITE_P(All, BalancesTest, testing::ValuesIn(kChanges), [](const auto& info) { return std::string(info.param.name); });

// The same helpers without a parameter. Tests of this suite run once each and must not call
// GetParam().
struct RewardsForWhom : BalancesTest {};

TEST_F(RewardsForWhom, WhoGetsSeveralAtOnceIsToldHisTotalOnce) {
  ASSERT_TRUE(EnterLobby()) << Story();
  Watch();
  const auto asked = server.Received("get_balance").size();
  GetService<IVSLItemsService>()->RewardsClaimed(std::vector<VSLItemBaseData>{{VSLItemType::Chips, 5}, {VSLItemType::Diamonds, 5}});
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
  Watch();
  // The claim of two rewards and the explicit request must merge into one message. As the server
  // never gave these rewards, its answer takes the bar back to the old total.
  EXPECT_EQ(server.Received("get_balance").size(), asked + 1);
  EXPECT_EQ(OnTopBar(), OnTheServer()) << "the server gave none of it";
}

TEST_F(RewardsForWhom, WhoseTableIsLoadingGetsThemAndTheirNotice) {
  ASSERT_TRUE(EnterLobby()) << Story();
  Watch();
  const auto give = [this] {
    const auto before = OnTheServer(diamonds);
    server.Tell("/practice/give", JsonObject{{"type", "diamonds"}, {"amount", 7}});
    Frame(kFrame);
    EXPECT_EQ(VSLCurrenciesService::Instance()->Balance(diamonds), before + 7);
  };
  // With balance_update silenced, the 7 diamonds can't reach the model by way of a total. The slow
  // answer to the join leaves time to give once before the table's screen is chosen, and once more
  // before it exists.
  With({{"gotJoinTable", {{"delay", 2000}}}, {"balance_update", {{"silent", true}}}});
  AskForSeat();
  give();
  ASSERT_TRUE(UntilScreen(VSLScreensEnum::GAME)) << Story();
  ASSERT_FALSE(Hud().CurrentScreen());
  give();
  With({});
  ASSERT_TRUE(UntilReady(VSLScreensEnum::GAME)) << Story();
  TableConnection::Instance()->Leave();  // notices wait while he sits there alone
  for (int notice = 0; notice < 2; ++notice) {
    ASSERT_TRUE(Until([] { return World::Find<RewardToastDialog>() != nullptr; })) << notice << Story();
    const Ref shown(World::Find<RewardToastDialog>());
    // Waits until this notice is destroyed, or the next round would find the same one again
    // instead of the second.
    ASSERT_TRUE(Until([&] { return !shown; }));
  }
}

TEST_F(RewardsForWhom, WhoHasLoggedOutLeavesNothingToTheNextPlayer) {
  ASSERT_TRUE(EnterLobby()) << Story();
  Watch();
  Preferences::SetInt("LOBBY_FTUE_LAST_STEP", 3);
  AppManager::Instance()->OnUserActionLogOut();
  ASSERT_TRUE(UntilShown(VSLDialogsEnum::landing)) << Story();
  server.Scenario(JsonObject());
  const JsonArray rewards{JsonObject{{"type", "chips"}, {"amount", 5}}};
  const auto reports = Reported().size();
  // All three messages reach a client on which nobody is signed in. None may open a popup, fill a
  // model or cause a report.
  server.Push("currency_rewards", {{"title", "Yours"}, {"rewarded_items", rewards}});
  server.Push(
      "get_pending_rewards",
      {{"trigger", 2},
       {"rewards_per_source", JsonArray{JsonObject{{"source", "Shop"}, {"transaction_ids", JsonArray{"a"}}, {"rewards", rewards}}}}});
  server.Push("gotWheelData", {{"wheel_data", {{"spins", 4}, {"enabled", true}}}});
  bool isAnythingShown = false;
  for (int frame = 0; frame < 60; ++frame) {
    Frame(0.05);
    isAnythingShown |= World::Find<RewardToastDialog>() || World::Find<VSLGenericRewardCollectPopup>();
  }
  EXPECT_FALSE(isAnythingShown);
  EXPECT_FALSE(Wheels().luckyWheelData);
  EXPECT_EQ(Reported().size(), reports) << testing::PrintToString(Reported());
  EXPECT_EQ(Preferences::GetInt("LOBBY_FTUE_LAST_STEP"), 0);

  SignedIn();
  ASSERT_TRUE(EnterLobby()) << Story();
  // The first request came from the lobby before the logout, so the second one belongs to the new
  // login.
  ASSERT_TRUE(Until([&] { return server.Received("get_pending_rewards").size() == 2; }));
  EXPECT_FALSE(server.Received("get_pending_rewards").back().as_object().contains("sources")) << "his first lobby asks for all";
}

}  // namespace
}  // namespace Vostrel
