/*
 * Checks the ball game from the choice of a recorded fall to the collecting of what was won. The
 * first test asks the run logic alone; the others play on a practice server, where the next result
 * is fixed beforehand, a hole is pressed and the ball is followed until it has come to rest. What
 * the client shows is then compared with what the server holds, also after lost answers, refusals
 * and the end of the event.
 */
#include "Features/Pachinko/VSLPachinkoBoardView.h"

#include "Core/Tutorials/VSLFtueStateManager.h"
#include "Engine/Data/Preferences.h"
#include "Features/Pachinko/PachinkoGuides.h"
#include "Features/Pachinko/VSLPachinkoRunLogic.h"
#include "Tests/Features/Store/Shopping.h"

namespace Vostrel {
namespace {

TEST(PachinkoRuns, AnyRecordingWithTheSamePrizeWillDo) {
  // Each key names a start, an end bucket and two bumper hits; a number of 0 leaves the key
  // without a clip. Among 7 buckets, b and 6 - b lie on opposite sides: 1 mirrors 5, 2 mirrors 4,
  // and 3 mirrors itself.
  const VSLPachinkoRunLogic runs({{"start_index_0_end_bucket_index_5_bumpers_0_0", 1},
                                  {"start_index_0_end_bucket_index_4_bumpers_1_0", 1},
                                  {"start_index_0_end_bucket_index_2_bumpers_1_0", 1},
                                  {"start_index_0_end_bucket_index_3_bumpers_0_0", 0}},
                                 7);
  const struct {
    std::int32_t result;
    std::vector<std::int32_t> hits;
    std::int32_t shown;
    bool hasClip;
  } cases[] = {
      {1, {0, 0}, 5, true},                           // only the other side was recorded
      {5, {0, 0}, 5, true},    {4, {1, 0}, 4, true},  // always on its own side
      {3, {0, 0}, 3, false},                          // none left
      {99, {0, 0}, -1, false},                        // no such bucket
  };
  for (const auto& [result, hits, shown, hasClip] : cases) {
    SCOPED_TRACE(result);
    // Asked eight times, so that a choice which varies between calls is noticed. For result 4 with
    // hits 1 and 0, bucket 2 has a matching recording too, but must never come up.
    for (int i = 0; i < 8; ++i) {
      const auto fall = runs.FindFall({result, hits}, 0);
      EXPECT_EQ(!fall.clip.empty(), hasClip);
      // A shown of -1 stands for no particular bucket and makes this comparison pass. The next
      // line still wants an index from 0 to 6, even for result 99.
      EXPECT_EQ(shown < 0 ? shown : fall.key.EndBucketIndex, shown);
      EXPECT_TRUE(fall.key.EndBucketIndex >= 0 && fall.key.EndBucketIndex < 7);
    }
  }
}

struct PachinkoTest : ShoppingTest {
  PachinkoTest() : ShoppingTest("pachinko") {
    Preferences::DeleteAll();
    SignedIn();
    With({});
  }
  // Every scenario gets these two entries on top, replacing any of the same name, so that neither
  // pending rewards nor banners add to the balances being compared.
  void With(JsonObject scenario) {
    scenario["get_pending_rewards"] = {{"merge", {{"rewards_per_source", JsonArray()}}}};
    scenario["banners"] = {{"replace", {{"banners", JsonArray()}}}};
    server.Scenario(scenario);
  }
  static VSLPachinkoBoardView* Board() { return World::Find<VSLPachinkoBoardView>(); }
  static IVSLPachinkoService& Service() { return *GetService<IVSLPachinkoService>(); }
  static std::int64_t Balls() { return Service().GetPachinkoBallsAmount().ReactiveValue(); }
  void NextBall(int bucket, JsonArray hits) {
    server.Tell("/practice/pachinko", {{"next", {{"result_index", bucket}, {"bumper_hits", hits}}}});
  }
  bool Open() {
    if (!Until([] { return World::Find<VSLPachinkoIconWidgetView>() != nullptr; })) return false;
    Service().OpenPachinkoScreen();
    return Until([] { return Board() && Board()->CurrentPageID.ReactiveValue() == "main_page"; });
  }
  // False means that no ball started, or that it never came to rest. A drop that the server
  // refuses still counts as true, since only the fall is followed. The first check needs no frame
  // in between: the ball must be running as soon as the hole is pressed.
  static bool Drop(int hole = 2) {
    Board()->OnBallDropButtonPressed(hole);
    if (!Service().IsBallRunning()) return false;
    return Until([] { return !Service().IsBallRunning(); });
  }
};

TEST_F(PachinkoTest, ABallWinsWhatItLandsOnAndItIsCollectedOnce) {
  NextBall(0, {1, 0});  // before the state is asked for
  ASSERT_TRUE(EnterLobby()) << Story();
  const auto chips = Balance(), balls = Balls();
  ASSERT_TRUE(Open()) << Story();
  Board()->OnBallDropButtonPressed(2);
  EXPECT_EQ(Balls(), balls - 1) << "at once";
  Board()->OnBallDropButtonPressed(1);  // it hurries the first
  ASSERT_TRUE(Until([] { return !Service().IsBallRunning(); })) << Story();
  EXPECT_EQ(Balls(), Balance(VSLCurrency::balls));

  Board()->OnCloseClicked();
  // The list is copied between the first click, which doesn't collect yet, and the second, which
  // does. The third click must add nothing.
  const auto won = Service().GetPachinkoSessionRewardsAggregating()->Rewards;
  Board()->OnCloseClicked();  // collects
  Board()->OnCloseClicked();
  ASSERT_TRUE(Until([] { return !Board() && !Service().IsAwaitingRewards; })) << Story();
  std::int64_t gain = 0;
  // Only chips are summed, because the comparison below is made with the chips balance alone.
  for (const auto& item : won) gain += item.ItemType == VSLItemType::Chips ? item.ItemAmount : 0;
  const auto shown = VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips);
  EXPECT_EQ(shown, chips + gain);
  EXPECT_EQ(Balance(), shown) << "is what the server has";
}

TEST_F(PachinkoTest, AFailedDropLeavesTheServersBallsAndABoardThatCanBeLeft) {
  // In the first two cases the server never counts the drop, while in others it may have done so
  // before the answer was lost. Therefore the number of balls is compared with the server's, not
  // with a fixed one.
  const std::pair<const char*, JsonObject> troubles[] = {
      {"an error", {{"status", 500}, {"replace", "broken"}, {"unheard", true}}},
      {"cut before the server hears", {{"cut", true}, {"unheard", true}}},
      {"cut before the answer", {{"cut", true}}},
      {"silence", {{"silent", true}}},
      {"damage", {{"damage", true}}},
  };
  ASSERT_TRUE(EnterLobby()) << Story();
  ASSERT_TRUE(Open()) << Story();
  for (const auto& [name, trouble] : troubles) {
    SCOPED_TRACE(name);
    With({{"/rest/pachinko/play", trouble}});
    EXPECT_TRUE(Drop()) << Story();
    Wait(3);
    EXPECT_EQ(Balls(), Balance(VSLCurrency::balls));
  }
  With({});
  // The failed drops may have left alerts waiting, which are taken away before the game goes on.
  GetService<IVSLPopupService>()->RemovePopupsFromQueueByID("alert");
  EXPECT_TRUE(Drop()) << "goes on";
  Board()->CloseOnceOpen();
  EXPECT_TRUE(Until([] { return !Board() && !Service().IsAwaitingRewards; }));
  Wait(3);
  // Entering the lobby again brings the server's balance. If a prize from a lost answer had not
  // been credited yet, the shown sum would jump here.
  const auto shown = VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips);
  ASSERT_TRUE(EnterLobby()) << Story();
  EXPECT_EQ(VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips), shown) << "with what the client never heard of";
}

TEST_F(PachinkoTest, ARefusedDropFillsNoBumperAndShowsNoPrize) {
  // The state announces bucket 0 with two hits on the first bumper, but the play request is
  // refused, and only after a delay. So the client has a result in hand that it must not pay out.
  With({{"/rest/pachinko/state", {{"merge", {{"next_run_result", {{"result_index", 0}, {"bumper_hits", JsonArray{2, 0}}}}}}}},
        {"/rest/pachinko/play", {{"refuse", {{"code", 500}}}, {"unheard", true}, {"delay", 1500}}}});
  ASSERT_TRUE(EnterLobby() && Open()) << Story();
  // A flying prize would be one more child of the board, so this number must stay the same.
  const auto parts = Board()->GetNode().Children().size();
  const auto* ball = Board()->GetNode().GetInChildren<VSLGamePachinkoBallComponent>(Inactive::Included);
  ASSERT_TRUE(Drop()) << Story();
  // Only frames in which the ball is inactive are counted. The watch thus goes on for 40 frames of
  // 0.05 after the landing, however long the fall takes.
  for (int landed = 0; landed < 40; landed += !ball->GetNode().IsActive()) {
    Frame(0.05);
    ASSERT_EQ(Board()->GetNode().Children().size(), parts) << "a prize flies";
  }
  for (const auto* image : Board()->GetNode().GetInChildren<VSLPachinkoBonusBumperComponent>()->GetNode().GetAllInChildren<Image>()) {
    // Any value in between, such as 0.5, would be a bumper partly filled by the refused drop.
    EXPECT_TRUE(image->fillAmount == 0 || image->fillAmount == 1) << image->fillAmount;
  }
}

// x3 is offered from six balls on, and stays chosen below that.
TEST_F(PachinkoTest, AChosenMultiplierHoldsAsLongAsTheBallsAreEnough) {
  ASSERT_TRUE(EnterLobby() && Open()) << Story();
  const auto dropForChips = [&] {
    Frames(5, 0.05);
    // Bucket 0 without bumper hits pays no balls, so their number changes only by the price of
    // each drop.
    NextBall(0, {0, 0});
    return Drop();
  };
  ASSERT_TRUE(dropForChips() && dropForChips()) << Story();
  World::Find<VSLPachinkoBalanceView>()->OnMultiplierButtonPressed();
  ASSERT_TRUE(dropForChips()) << Story();
  // Two drops at one ball each and one at three lead from 10 over 9 and 8 to 5.
  ASSERT_EQ(Balls(), 5);
  ASSERT_TRUE(dropForChips()) << Story();
  // Five balls are fewer than the six from which x3 is offered, yet this drop costs three again.
  EXPECT_EQ(Balls(), 2);
}

TEST_F(PachinkoTest, TheEndOfTheEventTakesAlongWhatWasWon) {
  ASSERT_TRUE(EnterLobby()) << Story();
  NextBall(0, {0, 0});
  ASSERT_TRUE(Open()) << Story();
  ASSERT_TRUE(Drop()) << Story();  // the one that was drawn before
  Board()->OnBallDropButtonPressed(4);
  server.Tell("/practice/features", {{"pachinko", "disabled"}});  // while a ball falls
  EXPECT_TRUE(Until([] { return !Board() && !World::Find<VSLPachinkoIconWidgetView>(); })) << Story();
  // Nobody has clicked to collect. The shown sum is taken when the board has gone and must be the
  // server's too, so the end of the event has credited the prizes itself.
  const auto shown = VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips);
  Wait(3);
  EXPECT_EQ(Balance(), shown);
  EXPECT_FALSE(Service().IsBallRunning());
}

TEST_F(PachinkoTest, TheTutorialComesOnceAlsoForWhoLeavesItAtItsFirstStep) {
  ASSERT_TRUE(EnterLobby()) << Story();
  EXPECT_TRUE(Service().IsShowFtue());
  ASSERT_TRUE(Open()) << Story();
  // Opening the screen is enough to mark the tutorial as seen; no step of it is pressed here.
  EXPECT_TRUE(Until([] { return !Service().IsShowFtue(); })) << Story();
}

}  // namespace
}  // namespace Vostrel
