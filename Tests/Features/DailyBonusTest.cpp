/*
 * Checks the daily bonus calendar, first its calculations on hand-made settings and then the
 * dialog in the whole game. A played test tells the server what was claimed last, may bend the
 * login's answer, and logs in, because the calendar comes with the login. It then collects, or
 * lets time pass, and compares the balances the client shows with those the server gives at
 * another login. Doing both matters: a reward shown but not credited, or credited twice, would
 * pass one of the two comparisons.
 */
#include "App/AppManager.h"
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/ModelsManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Engine/UI/Text.h"
#include "Features/DailyBonus/DailyBonusDialog.h"
#include "Features/DailyBonus/DailyBonusManager.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;

// Makes a calendar of four tiers with seven days each, without a server. The first week and the
// later ones have the same bar values, so the tests can use either.
DailyBonusSettings Calendar(DailyBonusStatus status, FutureCardsVisiblity policy = FutureCardsVisiblity::SHOW_ALL) {
  const DailyBonusRewardsArray chips{{{.ItemType = VSLItemType::Chips, .ItemAmount = 5}}};
  DailyBonusMetadata metadata{.rewards_config = {4, {{7, chips}}},
                              .tier_rewards_config = {4, chips},
                              .first_week_bar_values = {10, 10, 20},
                              .weekly_bar_values = {10, 10, 20},
                              .weekly_bar_sum = 100};
  DailyBonusResponse response;
  response.status = std::move(status);
  response.display_cards_policy = policy;
  return {std::move(response), std::move(metadata)};
}

std::vector<DailyBonusMilestoneState> States(const DailyBonusSettings& settings) {
  std::vector<DailyBonusMilestoneState> states;
  for (const auto& card : settings.DisplayMilestones()) states.push_back(card.state);
  return states;
}

TEST(DailyBonusCalendar, ShowsAsMuchOfTheComingDaysAsTheServerWants) {
  using enum DailyBonusMilestoneState;
  // The first two days are past and four are still to come, so seven cards in all.
  DailyBonusStatus third{.updated_tier = 1, .updated_day = 3};
  EXPECT_THAT(States(Calendar(third, FutureCardsVisiblity::HIDDEN)),
              ElementsAre(Past, Past, Current, FutureInvisible, FutureInvisible, FutureInvisible, FutureInvisible));
  // The policy changes today's card as well: it is Current when the coming days are hidden and
  // CurrentInstant here.
  EXPECT_THAT(States(Calendar(third, FutureCardsVisiblity::ONLY_NEXT_DAY)),
              ElementsAre(Past, Past, CurrentInstant, FutureVisible, FutureInvisible, FutureInvisible, FutureInvisible));
  // The last day gets one card for each of its three rewards, so there are 6 + 3 = 9 cards instead
  // of seven.
  DailyBonusStatus last{.updated_tier = 2, .updated_day = 7, .rewards_v2 = std::vector<VSLItemBaseData>(3)};
  EXPECT_THAT(States(Calendar(last)), ElementsAre(Past, Past, Past, Past, Past, Past, CurrentInstant, CurrentInstant, CurrentInstant));
}

TEST(DailyBonusCalendar, SurvivesWhatTheServerMayGetWrong) {
  EXPECT_FLOAT_EQ(Calendar({.updated_tier = 2, .updated_day = 3}).FetchLinearMilestoneFill(2, 3), 0.35f);
  // Day 99 lies far beyond the bar's three values, and the answer is still a usable fill of 0.1.
  EXPECT_FLOAT_EQ(Calendar({.updated_tier = 1, .updated_day = 1}).FetchLinearMilestoneFill(1, 99), 0.1f);
  // In each pair the tier lies outside 1 to 4 or the day outside 1 to 7. Such settings must fail
  // when they are made, before a dialog can use them.
  for (const auto& [tier, day] : {std::pair{0, 1}, {5, 1}, {1, 0}, {1, 8}, {-3, -3}})
    EXPECT_ANY_THROW(Calendar({.updated_tier = tier, .updated_day = day})) << tier << " " << day;
  // No more shields can be used than there were at the start, so 9 becomes 2.
  EXPECT_EQ(Calendar({.updated_tier = 1, .updated_day = 1, .start_shields = 2, .shields_used = 9, .max_shields = 3}).ShieldsUsed(), 2);
}

// ---- Played

struct DailyBonusTest : WholeGameTest {
  DailyBonusTest() : WholeGameTest("dailybonus") {
    WithoutPresents();
    AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = "7001", .password = "s3cret"});
  }

  // What the player claimed last, and how many days he missed since.
  void Claimed(int tier, int day, int shields = 0, int missed = 0) {
    // The next login offers the day after this one: day 0 leads to the first day of the tier and
    // day 6 to the seventh. This has to be told before the login.
    server.Tell("/practice/calendar", {{"tier", tier}, {"day", day}, {"shields", shields}, {"missed", missed}});
  }
  // Wraps a change to the calendar in the path it has within the login's answer. Inside the
  // fixture this name hides the free function above.
  static JsonObject Calendar(Json record) {
    return {{"merge", {{"login_data", {{"lobby_data", {{"reward_calendar", std::move(record)}}}}}}}};
  }
  static bool IsOpen() { return World::Find<DailyBonusDialog>() != nullptr; }
  static bool UntilClosed() {
    return Until([] { return !IsOpen(); });
  }
  // Waits for the button as long as the calendar tells its story.
  static bool Collect() {
    if (!Until(IsOpen)) return false;
    const Node& button = *World::Find<DailyBonusDialog>()->GetNode().FindDescendant("tapToCollect");
    // The button grows to its full size when it is ready. The limit lies just below 1 because the
    // scale is a float that need not reach it exactly.
    if (!Until([&] { return button.Scale().x > 0.99f; })) return false;
    Input::Tap(button);
    return UntilClosed();
  }
  // The order is chips, spins, diamonds. The gains in the tables follow it, and before[0] means
  // the chips.
  static std::vector<std::int64_t> Balances() {
    const auto of = [](VSLCurrency currency) { return VSLCurrenciesService::Instance()->Balance(currency); };
    return {of(VSLCurrency::chips), of(VSLCurrency::spins), of(VSLCurrency::diamonds)};
  }
  static double SecondsToLobby() {
    const double start = Clock::Time();
    EXPECT_TRUE(StartToLobby()) << Story();
    return Clock::Time() - start;
  }
  // The balances that the server has, read by logging in again.
  std::vector<std::int64_t> BalancesAfterRestart() {
    EXPECT_TRUE(StartToLobby()) << Story();
    return Balances();
  }
};

TEST_F(DailyBonusTest, EachDayIsCollectedByOneTap) {
  const struct {
    const char* name;
    int tier, day, shields, missed;
    // Three shields cover two missed days, so day 3 is followed by day 4 and its 25'000. One
    // shield doesn't, and he gets 10'000, as on the first day.
    std::vector<std::int64_t> gain;
  } cases[] = {{"the first day", 1, 0, 0, 0, {10'000, 0, 0}},
               {"the seventh, with the week's gift", 1, 6, 1, 0, {250'000, 5, 45}},
               {"shields saved it", 1, 3, 3, 2, {25'000, 0, 0}},
               {"too few shields", 2, 3, 1, 2, {10'000, 0, 0}}};
  auto before = BalancesAfterRestart();
  for (const auto& [name, tier, day, shields, missed, gain] : cases) {
    SCOPED_TRACE(name);
    Claimed(tier, day, shields, missed);
    ASSERT_TRUE(StartToLobby()) << Story();
    ASSERT_TRUE(Collect()) << Story();
    // The expected balances run on through all cases, so a reward that is lost or doubled in one
    // case is still missed in the next.
    for (std::size_t i = 0; i < gain.size(); ++i) before[i] += gain[i];
    EXPECT_EQ(Balances(), before);
    // The second login also shows that the server has marked the day as claimed, as no calendar
    // may come with it.
    EXPECT_EQ(BalancesAfterRestart(), before);
    EXPECT_FALSE(DailyBonusManager::Instance()->Settings()) << "is offered twice";
  }
}

TEST_F(DailyBonusTest, OddCalendarsAreShownAndCanBeCollected) {
  const auto item = [](const char* type, std::int64_t amount) { return JsonObject{{"type", type}, {"amount", amount}}; };
  const struct {
    const char* name;
    JsonObject status;  // of the seventh day
    // How many items the frame of the last day shows, which isn't always what is paid: a gift of
    // seven leaves it at three. The two billion shields lie just below the 32-bit limit of
    // 2'147'483'647, so adding two such amounts would overflow it.
    std::size_t rewardsShown;
  } cases[] = {
      {"four rewards", {{"rewards_v2", JsonArray{item("chips", 1), item("chips", 2), item("spins", 3), item("diamonds", 4)}}}, 4},
      {"no rewards", {{"rewards_v2", JsonArray()}}, 0},
      {"a gift of seven", {{"tier_rewards_v2", JsonArray(7, item("diamonds", 1))}}, 3},
      {"endless shields", {{"max_shields", 2'000'000'000}, {"rewards_v2", JsonArray{item("shields", 2'000'000'000)}}}, 1},
  };
  ASSERT_TRUE(StartToLobby()) << Story();  // so that the server knows him
  for (const auto& [name, status, rewardsShown] : cases) {
    SCOPED_TRACE(name);
    Claimed(1, 6);
    // Only the status is changed on its way to the client. The server keeps its own record, so the
    // claim that follows is an ordinary one.
    server.Scenario(JsonObject{{"login_v2", Calendar(JsonObject{{"status", status}})}});
    ASSERT_TRUE(StartToLobby() && Until(IsOpen)) << Story();
    EXPECT_EQ(World::Find<DailyBonusDialog>()->GetNode().FindDescendant("lastDayFrame")->GetAllInChildren<VSLBaseItemView>().size(),
              rewardsShown);
    ASSERT_TRUE(Collect()) << Story();
  }
}

TEST_F(DailyBonusTest, AChestsContentsAreCredited) {
  auto before = BalancesAfterRestart();
  Claimed(1, 0);
  // The chest's chips lie inside its extra data, and the client has to look there to credit them.
  // They equal the 10'000 that the server pays for the first day.
  const JsonObject chest{{"type", "multi_item"}, {"amount", 1}, {"extra_data", {{"items", {{{"type", "chips"}, {"amount", 10'000}}}}}}};
  server.Scenario(JsonObject{{"login_v2", Calendar(JsonObject{{"status", {{"rewards_v2", JsonArray{chest}}}}})}});
  ASSERT_TRUE(StartToLobby() && Collect()) << Story();
  before[0] += 10'000;
  // Waits instead of comparing at once, as the contents may be credited after the dialog has
  // closed.
  EXPECT_TRUE(Until([&] { return Balances() == before; })) << Balances()[0];
}

TEST_F(DailyBonusTest, WhatIsLeftOpenIsCollectedBeforeMidnightAndNotAfterIt) {
  ASSERT_TRUE(StartToLobby()) << Story();  // so that the server has no present for him any more
  for (const bool isAwayAtMidnight : {false, true}) {
    SCOPED_TRACE(isAwayAtMidnight);
    Claimed(2, 5);
    ASSERT_TRUE(StartToLobby()) << Story();
    // The time left is known only after a login, so one is made to read it and the next, after the
    // clock has moved, starts a minute before midnight.
    const auto left = DailyBonusManager::Instance()->Settings()->FetchRemainingSeconds();
    server.Tell("/practice/clock", {{"seconds", left - 60}});
    auto before = BalancesAfterRestart();
    ASSERT_TRUE(Until(IsOpen)) << Story();
    if (isAwayAtMidnight) {
      // While the game is paused, 100 seconds pass on the server and on the device alike, which is
      // more than the 60 left. On return the day is over and the reward must not be claimed.
      World::Pause(true);
      for (int i = 0; i < 100; ++i) server.Pass(1);
      Clock::Advance(100);
      World::Pause(false);
    } else {
      // The game stays open and nobody taps, so the dialog has to collect the 80'000 of day 6 by
      // itself before the minute is up.
      before[0] += 80'000;
    }
    ASSERT_TRUE(UntilClosed()) << Story();
    EXPECT_EQ(Balances(), before);
    EXPECT_EQ(BalancesAfterRestart(), before);
  }
}

TEST_F(DailyBonusTest, WhatComesInTheDaysLastSecondIsClaimedAtOnce) {
  auto before = BalancesAfterRestart();
  Claimed(1, 0);
  // No time is left for a tap, so the chips have to come without Collect.
  server.Scenario(JsonObject{{"login_v2", Calendar(JsonObject{{"seconds_to_next_reward", 0}})}});
  ASSERT_TRUE(StartToLobby()) << Story();
  before[0] += 10'000;
  EXPECT_TRUE(Until([&] { return Balances() == before; })) << Balances()[0];
}

TEST_F(DailyBonusTest, ACalendarBelongsToItsLogin) {
  ASSERT_TRUE(StartToLobby()) << Story();  // so that the server has no present for him any more
  Claimed(1, 0);
  server.Scenario(JsonObject{{"login_v2", Calendar(JsonObject{{"seconds_to_next_reward", 40}})}});
  ASSERT_TRUE(StartToLobby() && Collect()) << Story();
  const auto logins = server.Received("login_v2").size();
  // A minute of play, longer than the 40 seconds the calendar had left. The day's end must not
  // cause a new login once the reward is collected.
  for (int i = 0; i < 120; ++i) Frame(0.5);
  EXPECT_EQ(server.Received("login_v2").size(), logins) << "after midnight";

  Claimed(1, 1);
  server.Scenario(JsonObject());
  ASSERT_TRUE(StartToLobby() && Until(IsOpen)) << Story();
  // Leaves while the calendar is still open, so its settings would reach the next player if they
  // weren't dropped.
  AppManager::Instance()->OnUserActionLogOut();
  ASSERT_TRUE(UntilScreen(VSLScreensEnum::AUTHENTICATION)) << Story();
  EXPECT_FALSE(DailyBonusManager::Instance()->Settings()) << "waits for the next player";
}

TEST_F(DailyBonusTest, WhateverGoesWrongTheRewardComesOnce) {
  const struct {
    const char *name, *step;
    JsonObject change;
    bool isOffered;
  } cases[] = {
      {"a day that isn't there", "login_v2", Calendar(JsonObject{{"status", {{"updated_day", 12}}}}), false},
      {"refused", "reward_calendar_claim", {{"unheard", true}, {"refuse", {{"code", 500}}}}, true},
  };
  auto before = BalancesAfterRestart();
  // Measured in the undisturbed game, as the measure for the starts below: trouble with the
  // calendar may delay the lobby by less than three seconds.
  const double usual = SecondsToLobby();
  for (const auto& [name, step, change, isOffered] : cases) {
    SCOPED_TRACE(name);
    Claimed(1, 0);
    server.Scenario(JsonObject{{step, change}});
    EXPECT_LT(SecondsToLobby(), usual + 3);
    if (isOffered) {
      EXPECT_TRUE(Collect()) << Story();
      // The lost connection makes the client connect again. For ten seconds after that, the
      // refused calendar must not open a second time.
      server.CutConnections();
      for (int i = 0; i < 200; ++i) {
        Frame(0.05);
        ASSERT_FALSE(IsOpen()) << "again in the same game";
      }
    } else {
      for (int i = 0; i < 100; ++i) Frame(0.05);
      EXPECT_FALSE(IsOpen());
    }
    server.Scenario(JsonObject());
    ASSERT_TRUE(StartToLobby()) << Story();
    // Either nothing is offered any more or it can be collected now. In both cases the sums below
    // allow for exactly one reward of 10'000.
    EXPECT_TRUE(!DailyBonusManager::Instance()->Settings() || Collect()) << Story();
    before[0] += 10'000;
    EXPECT_EQ(Balances(), before);
    EXPECT_EQ(BalancesAfterRestart(), before);
  }
}

}  // namespace
}  // namespace Vostrel
