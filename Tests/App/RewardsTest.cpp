/*
 * Plays rewards, costs and gifts, and reads the outcome from the balance, the label in the top
 * bar, the icons in flight and a count of callbacks. Unless told otherwise, a reward enters the
 * balance during the call, while the label waits for an icon to land and the callback for the end,
 * so the tests check these at separate moments. Frames takes a number of frames and often their
 * length in seconds, which lets a test stop in the middle of a flight. The gift tests at the end
 * follow a display until it has shown its rewards and left.
 */
#include "App/Flights/FlightBehaviours.h"
#include "App/Flights/GiftOpenEffectDisplay.h"
#include "Engine/Animation/Particles.h"
#include "Tests/App/Player.h"

namespace Vostrel {
namespace {

using enum VSLCurrency;
using testing::Contains;
using testing::HasSubstr;

// Flying icons are looked up below the RewardAnimationManager's node, and callbacks made by Count
// share one counter, so a test with several rewards must expect their sum or reset it.
class RewardsTest : public PlayerTest {
 protected:
  static std::size_t IconsInFlight() {
    std::size_t count = 0;
    for (const auto& child : RewardAnimationManager::Instance()->GetNode().Children()) {
      // The condition adds 0 or 1. Inactive children don't count, so an icon that has landed may
      // stay below the node without being taken for a flying one.
      count += child->Get<AdditionalFlightBehaviour>() && child->IsActive();
    }
    return count;
  }
  Callback<> Count() {
    // The callback holds a pointer to the fixture, so it must not run after the test has ended.
    return [this] { ++done; };
  }
  int done = 0;

 private:
  Ref<HUDManager> _hud;
};

TEST_F(RewardsTest, TheBalanceCountsWhenTheFirstIconLands) {
  auto& bar = ShowTopBar();
  // The point is optional and is read without a check, so the bar has to be shown first.
  const Vector2 counter = *VSLTopBarManager::Instance()->GetCurrencyBPoint(chips);
  Hud().RewardCurrency(chips, 1'000'000'007, {.start = Vector3{500, 300}}, Count());
  EXPECT_EQ(Balance(chips), 1'000'001'007);
  // After 0.2 s the icons are on their way: the balance has the reward already, but the label
  // still has the old 1000.
  Frames(4, 0.05);
  EXPECT_GT(IconsInFlight(), 3u);
  EXPECT_EQ(Shown(bar, chips), "$1,000");
  bool arrives = false;
  // Steps of 0.02 s are short enough to catch an icon close to the counter. The frame that changes
  // the label is still looked at, because the positions are read after it and before the next
  // check of the condition.
  while (Shown(bar, chips) == "$1,000") {
    Frames(1, 0.02);
    for (const auto& child : RewardAnimationManager::Instance()->GetNode().Children()) {
      arrives |= (Vector2(child->Position()) - counter).Length() < 60;
    }
  }
  EXPECT_TRUE(arrives);
  // The label starts with the first icon, but the callback belongs to the end of the whole reward.
  EXPECT_EQ(done, 0);
  Frames(60, 0.05);
  EXPECT_EQ(Shown(bar, chips), "$1B") << "longer than the bar has room for";
  EXPECT_EQ(IconsInFlight(), 0u);
  EXPECT_EQ(done, 1);
}

TEST_F(RewardsTest, EveryWayToShowARewardEndsWithTheSameBalance) {
  auto& bar = ShowTopBar();
  std::int64_t expected = 1000;
  for (const RewardShow& show : {RewardShow{},
                                 {.particles = false},
                                 {.text = false},
                                 {.textIndicator = true},
                                 {.particles = false, .text = false},
                                 {.duration = 0}}) {
    // The counter starts again for each way of showing, so a callback that is lost or comes twice
    // can't be evened out by another case.
    done = 0;
    // Six cases of 10 bring the balance from 1000 to 1060, and the label has to follow after each.
    expected += 10;
    Hud().RewardCurrency(chips, 10, show, Count());
    Frames(60, 0.05);
    EXPECT_EQ(Balance(chips), expected);
    EXPECT_EQ(Shown(bar, chips), TextHelper::CurrencyString(expected, false));
    EXPECT_EQ(done, 1);
  }
  // Nothing has to fly for an amount of 0, so the callback comes within the call: done goes from
  // the 1 of the last case to 2 without a frame in between.
  Hud().RewardCurrency(chips, 0, {}, Count());
  EXPECT_EQ(done, 2);
  Hud().ConsumeCurrency(diamonds, 5, {}, Count());
  EXPECT_EQ(Balance(diamonds), 15);
  Frames(60, 0.05);
  EXPECT_EQ(Shown(bar, diamonds), "15");
  EXPECT_EQ(done, 3);
  // Only 15 diamonds are left of the 20, so a cost of 16 stops at 0 and doesn't make the balance
  // negative.
  Hud().ConsumeCurrency(diamonds, 16, {}, Count());
  EXPECT_EQ(Balance(diamonds), 0) << "more than there is";
}

// Each case starts from 1000, begins a reward or cost and gets a new total from outside while it
// runs. The label may stand still or come closer to the balance of the moment, but it must not
// jump past it or turn back.
TEST_F(RewardsTest, ALabelOnlyMovesTowardsTheBalanceWhateverComesDuringAFlight) {
  struct Case {
    const char* what;
    std::function<void()> begin;
    std::int64_t total;  // the balance that the server sends while the reward flies
  };
  // With this the call leaves the balance alone and changes just what is shown; the balance then
  // comes from the total alone.
  const RewardShow onlyShown{.updateCurrencyModel = false};
  const Case cases[]{
      {"a higher total", [] { Hud().RewardCurrency(chips, 500); }, 9000},
      {"a lower total", [] { Hud().RewardCurrency(chips, 500); }, 200},
      {"a total that held the reward already", [] { Hud().RewardCurrency(chips, 500); }, 1000},
      {"two at once", [] { Hud().RewardCurrency(chips, 500), Hud().RewardCurrency(chips, 70, {.duration = 3}); }, 1570},
      {"a reward that only comes with the total", [&] { Hud().RewardCurrency(chips, 500, onlyShown); }, 1500},
      {"a cost that the label has shown already", [&] { Hud().ConsumeCurrency(chips, 500, onlyShown); }, 1000},
      {"a cost", [] { Hud().ConsumeCurrency(chips, 500); }, 400},
  };
  auto& bar = ShowTopBar();
  const auto shown = [] { return VSLCurrenciesUpdateRegistry::Instance()->Shown(chips); };
  for (const auto& one : cases) {
    // The earlier case has left its own total, so the balance is put back and one frame lets the
    // label take it over.
    Player().CurrenciesModel[chips] = 1000;
    Frames(1);
    one.begin();
    // 120 frames of 0.05 s make 6 s, enough for the longer reward of 3 s to end as well.
    for (int frame = 0; frame < 120; ++frame) {
      const auto before = shown();
      // The total arrives after 0.15 s, when the flight has begun. In the first case the balance
      // goes from 1000 to 1500 by the reward and then to 9000 by the server.
      if (frame == 3) Player().CurrenciesModel[chips] = one.total;
      Frames(1, 0.05);
      // The bounds are the label before the frame and the balance after it, in whichever order
      // they lie. With 1000 shown and a balance of 200, anything from 200 to 1000 passes.
      ASSERT_THAT(shown(), testing::AllOf(testing::Ge(std::min(before, Balance(chips))), testing::Le(std::max(before, Balance(chips)))))
          << one.what;
    }
    EXPECT_EQ(Shown(bar, chips), TextHelper::CurrencyString(one.total, false)) << one.what;
  }
}

// The player starts at level 3 with a progress of 0.75. Adding 0.5 gives 1.25, which is one more
// level and a rest of 0.25. The model has this at once, the label after the flight.
TEST_F(RewardsTest, ExperienceGoesOverIntoTheNextLevel) {
  auto& bar = ShowTopBar();
  Hud().RewardExperience(0.5f, {}, Count());
  EXPECT_EQ(Player().playerLevel, 4);
  EXPECT_FLOAT_EQ(Player().playerLevelPrg, 0.25f);
  Frames(60, 0.05);
  EXPECT_EQ(Label(bar, "_levelText").text, "4");
  EXPECT_EQ(done, 1);
}

TEST_F(RewardsTest, ClaimedItemsAreCreditedAndSeveralHaveOneEnd) {
  ShowTopBar();
  // The result isn't needed; the call is there so that the HUD exists before the event is sent.
  Hud();
  Frames(1);
  events->InvokeVSLEvent(VSLOnItemsRewardEvent({{VSLItemType::Chips, 50}, {VSLItemType::Diamonds, 2}}));
  EXPECT_EQ(Balance(chips), 1050);
  EXPECT_EQ(Balance(diamonds), 22);
  // A negative amount in the event lowers the balance, here from 22 to 10.
  events->InvokeVSLEvent(VSLOnItemsRewardEvent({{VSLItemType::Diamonds, -12}}));
  EXPECT_EQ(Balance(diamonds), 10) << "the server's new balance was lower";

  const std::vector<VSLItemBaseData> credited{{VSLItemType::Chips, 50}, {VSLItemType::GoldenWheel, 1}, {VSLItemType::Tickets, 3}};
  // The chips were credited by the event above, so the balance stays at 1050 and they are only
  // animated. The golden wheel is credited by this call. The three items share one callback, which
  // waits for the last of them.
  Hud().AnimateCurrencyRewards(credited, Count());
  EXPECT_EQ(Balance(chips), 1050);
  EXPECT_EQ(Balance(golden_wheel), 1) << "nobody else credits it";
  EXPECT_EQ(done, 0);
  Frames(80, 0.05);
  EXPECT_EQ(done, 1);
}

// A table that writes down in which order the top bar is asked to come and go, and that answers
// immediately so that the reward can go on.
class TopBarTable : public BaseScreen {
 public:
  // Being ready is what the waiting reward needs from a screen, so the flag is set here without
  // the base class.
  void Initialize(const Boxed&) override { isReady = true; }
  std::optional<Vector3> LocalPlayerPosition() const override { return Vector3{540, 100}; }
  void SetTopBarVisible(bool isVisible, Callback<> finished) override {
    shown.push_back(isVisible);
    finished.SafeInvoke();
  }
  std::vector<bool> shown;
};

// The reward is credited even though no table is there yet, but its animation and callback wait
// until a ready screen is set. The bar is then shown for the flight and hidden again.
TEST_F(RewardsTest, AtATableTheTopBarComesAndGoes) {
  Hud().curScreenType = VSLScreensEnum::GAME;
  Hud().RewardCurrencyInGame(chips, 5, {}, Count());
  EXPECT_EQ(Balance(chips), 1005) << "while the table loads";
  Frames(60, 0.05);
  EXPECT_EQ(done, 0);
  auto& table = Node::New("table").Add<TopBarTable>();
  Hud().SetScreen(table);
  Frames(60, 0.05);
  EXPECT_THAT(table.shown, testing::ElementsAre(true, false));
  EXPECT_EQ(done, 1);
}

// ---- The flight itself

struct FlightCase {
  // The lower and upper limit for the number of icons. Whether they apply depends on
  // followsAmount.
  Vector2Int objectCount;
  double amount;
  bool followsAmount;
  // The bounds of the expected number, both included. They differ only where the number is drawn
  // at random.
  std::size_t least, most;
};

// When the number follows the amount, the upper limit caps it, so 50 gives 8, but the lower limit
// doesn't raise it: 3 stays 3 despite the 4. Fractions give whole icons, 2.5 two and 0.4 still
// one. Otherwise the number is drawn from the range without its upper end, 4 to 7 for {4, 8},
// while equal limits give exactly that number and {0, 0} still gives one.
TEST_F(RewardsTest, HowManyIconsFly) {
  const auto manager = RewardAnimationManager::Instance();
  for (const auto& one : std::initializer_list<FlightCase>{{{4, 10}, 3, true, 3, 3},
                                                           {{4, 10}, 0.4, true, 1, 1},
                                                           {{4, 10}, 2.5, true, 2, 2},
                                                           {{4, 8}, 50, true, 8, 8},
                                                           {{4, 8}, 50, false, 4, 7},
                                                           {{5, 5}, 50, false, 5, 5},
                                                           {{0, 0}, 50, false, 1, 1}}) {
    MovementData flight;
    flight.objectCount = one.objectCount;
    flight.move.duration = {1, 1};
    manager->RunShowRewardAnimation({.type = diamonds, .amount = one.amount, .overrideBurstWithRewardAmount = one.followsAmount}, Count(),
                                    {}, &flight);
    // The move takes 1 s, so after 0.5 s no icon has landed and the whole group can be counted.
    Frames(10, 0.05);
    EXPECT_GE(IconsInFlight(), one.least) << one.amount;
    EXPECT_LE(IconsInFlight(), one.most) << one.amount;
    Frames(20, 0.1);
    EXPECT_EQ(IconsInFlight(), 0u);
  }
  EXPECT_EQ(done, 7);
}

// Three icons start 0.5 s apart and burst for 0.1 s. If the first didn't wait, it would have
// landed after about 0.6 s, before the third had even appeared at 1 s.
TEST_F(RewardsTest, NoIconMovesOnBeforeAllHaveBurst) {
  MovementData flight;
  flight.objectCount = {3, 3};
  flight.delayBetweenSpawn = {0.5f, 0.5f};
  flight.doBurst = true;
  flight.burstRange = {50, 50};
  flight.burst.duration = {0.1f, 0.1f};
  flight.move.duration = {0.5f, 0.5f};
  const auto start = Vector3{500, 500};
  int updates = 0;
  RewardAnimationManager::Instance()->RunShowRewardAnimation(
      {.type = diamonds, .amount = 1, .OverrideStartLocation = start, .OverrideTargetLocation = Vector3{500, 1500}}, Count(),
      [&] { ++updates; }, &flight);
  // At 1.2 s the third has burst as well, so the three must be active and still close to the
  // start.
  Frames(12, 0.1);
  EXPECT_EQ(IconsInFlight(), 3u);
  for (const auto& child : RewardAnimationManager::Instance()->GetNode().Children()) {
    if (!child->Get<AdditionalFlightBehaviour>() || !child->IsActive()) continue;
    // The burst goes 50 units away; the one unit more leaves room for rounding.
    EXPECT_LT((child->Position() - start).Length(), 51);
  }
  Frames(20, 0.1);
  // The update callback comes once for the flight and not once per icon.
  EXPECT_EQ(updates, 1);
  EXPECT_EQ(done, 1);
}

// Callers wait for their callbacks, so a reward without a currency and a flight without move data
// have to end at once and not leave them hanging.
TEST_F(RewardsTest, WhatCantFlyStillCallsBack) {
  int updates = 0;
  const auto manager = RewardAnimationManager::Instance();
  manager->RunShowRewardAnimation({.type = none}, Count(), [&] { ++updates; });
  // No frame has run, so both callbacks came within the call.
  EXPECT_EQ(done + updates, 2);
  Node& icon = Node::New("icon");
  manager->GetNode().Get<GenericFlyingObjectsController>()->RunFlight(&icon, {}, nullptr, Count());
  EXPECT_EQ(done, 2);
  EXPECT_THAT(Reported(), Contains(HasSubstr("Null Move Data Received!")));
}

// Amount 1 gives a single icon and so a single trail. The second round shows that the first has
// left nothing behind that would be counted again.
TEST_F(RewardsTest, EachFlightHasATrailThatStaysUntilItIsGone) {
  const auto manager = RewardAnimationManager::Instance();
  const auto trails = [&] { return manager->GetNode().GetAllInChildren<Particles>().size(); };
  for (int flight = 0; flight < 2; ++flight) {
    manager->RunShowRewardAnimation({.type = diamonds, .amount = 1, .overrideBurstWithRewardAmount = true}, Count());
    Frames(10, 0.05);
    // While done equals the number of the round, this flight hasn't ended. The loop below stops at
    // the first frame after its callback, when the icon is gone but the trail isn't.
    EXPECT_EQ(trails(), 1u);
    while (done == flight) Frames(1, 0.02);
    EXPECT_EQ(IconsInFlight(), 0u);
    EXPECT_EQ(trails(), 1u) << "its last sparks";
    Frames(40, 0.05);
    EXPECT_EQ(trails(), 0u);
  }
}

// ---- Gifts

TEST_F(RewardsTest, AGiftShowsItsRewardsInRowsAndLeaves) {
  // Three rewards are passed, but the one of type btf gets no view. The other two go into separate
  // rows, which is why each row has one child.
  auto& gift = Make<GiftOpenEffectDisplay>("Prefabs/gifts/chest");
  gift.Initialize(
      {540, 1920},
      {{.type = chips, .amountText = "10K"}, {.type = btf, .amountText = "nobody shows this"}, {.type = diamonds, .amountText = "5"}});
  gift.RunStartAnimation(Count());
  // After 2 s the rewards are visible and the callback is still to come; 3 s later the gift has
  // left.
  Frames(40, 0.05);
  const auto rows = gift.GetNode().Find("rewardRows");
  ASSERT_EQ(rows->Child(0).ChildCount(), 1u);
  ASSERT_EQ(rows->Child(1).ChildCount(), 1u);
  EXPECT_EQ(rows->Child(0).Child(0).Find("text")->Get<Text>()->text, "10K");
  EXPECT_TRUE(rows->Child(1).Child(0).IsActiveInHierarchy());
  EXPECT_EQ(done, 0);
  Frames(60, 0.05);
  EXPECT_EQ(done, 1);
}

TEST_F(RewardsTest, ItemsOfAGiftHaveViewsOfTheirOwn) {
  auto& gift = Make<DailyBonusGiftOpenEffectDisplay>("Prefabs/gifts/items");
  // The round brackets ask for three copies of the same item. They are spread over the rows as two
  // and one.
  gift.Initialize({540, 1920}, std::vector<VSLItemBaseData>(3, {VSLItemType::Diamonds, 7}));
  gift.RunStartAnimation(Count());
  Frames(40, 0.05);
  EXPECT_EQ(gift.GetNode().Find("rewardRows")->Child(0).ChildCount(), 2u);
  EXPECT_EQ(gift.GetNode().Find("rewardRows")->Child(1).ChildCount(), 1u);
  EXPECT_EQ(Label(gift, "amountText").text, "7");
  Frames(70, 0.05);
  EXPECT_EQ(done, 1);
}

// Ending a gift early drops the callback given at the start. Only the one given to RunEndAnimation
// comes, and the 5 s that follow would reveal a late call of the first.
TEST_F(RewardsTest, AGiftThatIsEndedInFlightDoesntCallBack) {
  auto& gift = Make<GiftOpenEffectDisplay>("Prefabs/gifts/chest");
  gift.Initialize({540, 1920}, {{.type = chips, .amountText = "10K"}});
  gift.RunStartAnimation([] { FAIL(); });
  Frames(5, 0.05);
  gift.RunEndAnimation(Count());
  Frames(100, 0.05);
  EXPECT_EQ(done, 1);
}

// Here the display is made from a key and removes itself when it is done, so after the callback
// none may be found. A key that isn't known is reported.
TEST_F(RewardsTest, GiftsByKeyGoWhenTheyAreDone) {
  AnimationUtilities::PlayGiftAnimation("red", {540, 1920}, {.type = chips, .amountText = "10K"}, Count());
  EXPECT_TRUE(World::Find<GiftOpenEffectDisplay>());
  Frames(120, 0.05);
  EXPECT_EQ(done, 1);
  EXPECT_FALSE(World::Find<GiftOpenEffectDisplay>());
  AnimationUtilities::PlayGiftAnimation("unknown", {}, {}, Count());
  EXPECT_THAT(Reported(), Contains(HasSubstr("Couldn't show gift animation")));
}

}  // namespace
}  // namespace Vostrel
