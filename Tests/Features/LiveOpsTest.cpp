/*
 * Checks the mission live op in two ways. The first test runs the arithmetic of plain progress
 * records and needs no game. The others start the whole game against the test server, tell that
 * server what happened, and wait until the client has caught up. The fixture saves credentials in
 * its constructor, so they are there before any test enters the lobby.
 */
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/ModelsManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Preferences.h"
#include "Features/LiveOps/VSLMissionIcons.h"
#include "Features/LiveOps/VSLMissionPopup.h"
#include "Features/LiveOps/VSLMissionTableBar.h"
#include "Features/Table/JoinTableManager.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;
using testing::FieldsAre;

std::vector<std::pair<int, int>> Divided(std::vector<VSLProgressBar> bars, std::int32_t gain) {
  VSLMissionProgressData progress{.bar = std::move(bars), .gain = gain};
  progress.DivideGain();
  std::vector<std::pair<int, int>> steps;
  for (const auto& bar : progress.bar) steps.emplace_back(bar.start, bar.levelGain);
  return steps;
}

TEST(LiveOpsRecords, AGainIsDividedAmongTheBarsThatItFilled) {
  EXPECT_THAT(Divided({{.cap = 100, .start = 40}}, 30), ElementsAre(FieldsAre(40, 30)));
  // Of 140 points the first bar takes the 60 it lacks (100 - 40), the second its whole 50, and the
  // last the 30 that remain. Bars after the first begin at 0, whatever start they came with.
  EXPECT_THAT(Divided({{.cap = 100, .start = 40}, {.cap = 50}, {.cap = 200, .start = 30}}, 140),
              ElementsAre(FieldsAre(40, 60), FieldsAre(0, 50), FieldsAre(0, 30)));
  EXPECT_THAT(Divided({}, 5), ElementsAre());
  EXPECT_FALSE(VSLProgressBar().IsFilled()) << "without a cap";

  constexpr auto most = std::numeric_limits<std::int32_t>::max();
  // A bar with another after it counts as filled, so it gets all its room even from a gain of 1.
  // That room, cap + 5, doesn't fit 32 bits and is held at the largest value. The last bar then
  // gets 0, not a negative rest.
  EXPECT_THAT(Divided({{.cap = most, .start = -5}, {.cap = 10}}, 1), ElementsAre(FieldsAre(-5, most), FieldsAre(0, 0)));
  // In 32 bits the sum of start and gain would wrap to a negative number and the bar would look
  // empty.
  EXPECT_TRUE((VSLProgressBar{.cap = 10, .start = most, .levelGain = most}.IsFilled()));
  VSLMissionProgressData huge{.bar = {{.cap = 10, .start = most}}, .gain = most};
  huge.SummarizeCurrentBar();
  EXPECT_EQ(huge.prog, most);
}

struct LiveOpsTest : WholeGameTest {
  LiveOpsTest() : WholeGameTest("liveops") {
    AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = "7001", .password = "s3cret"});
    WithoutPresents();
  }
  static IVSLLiveOpsService& Missions() { return *GetService<IVSLLiveOpsService>(); }
  static bool EnterLobby() {
    // The lobby can be ready before the live op is known, so both are awaited.
    return StartToLobby() && Until([] { return Missions().IsLiveOpsActive(); });
  }
  static std::int64_t Chips() { return VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips); }
};

TEST_F(LiveOpsTest, AHandFillsTwoBarsAtTheTable) {
  ASSERT_TRUE(EnterLobby()) << Story();
  GetService<IVSLPopupService>()->DestroyAll();
  EXPECT_EQ(Missions().GetTableMultiplier(3), 3);
  EXPECT_EQ(Missions().GetTableMultiplier(99), 0);
  const auto gain = [this](int points) { server.Tell("/practice/liveops", JsonObject{{"points", points}}); };
  gain(4);
  Wait(1);
  EXPECT_EQ(Missions().LocalPlayerMissionData().prog, 4) << "of a hand that ended after he had left its table";
  JoinTableManager::Instance()->SendJoinTable({.tableId = 1});
  ASSERT_TRUE(Until([] { return World::Find<VSLMissionTableBar>() != nullptr; })) << Story();
  const auto chips = Chips();
  // 4 + 33 make 37 points. 30 are used up before the bar of 35, which keeps 7.
  gain(33);
  EXPECT_TRUE(Until([] { return Missions().LocalPlayerMissionData().cap == 35; })) << Story();
  EXPECT_EQ(Missions().LocalPlayerMissionData().prog, 7);
  EXPECT_TRUE(Until([=] { return Chips() == chips + 10000; })) << Chips() - chips;
  auto& bar = *World::Find<VSLMissionProgressComponent>();
  // The model already holds the new values while the bar is still moving towards them, so its text
  // is read only after the animation.
  EXPECT_TRUE(bar.IsAnimating());
  const double began = Clock::Time();
  EXPECT_TRUE(Until([&] { return !bar.IsAnimating(); }));
  EXPECT_LT(Clock::Time() - began, 2) << "nobody waits that long";
  EXPECT_EQ(bar.GetNode().FindDescendant("textComponent")->Get<Text>()->text, "7 / 35");

  const VSLItemBaseData won{VSLItemType::Chips, 20'000}, more{VSLItemType::Diamonds, 50};
  // The pair comes first, so the same bar has to show its amount again after hiding it.
  for (const auto& rewards : {std::vector{won, more}, {won}}) {
    bar.Show({.rewards = rewards, .cap = 35});
    EXPECT_EQ(bar.GetNode().FindDescendant("amountText")->IsActive(), rewards.size() == 1) << "one amount stands for one thing";
  }
}

TEST_F(LiveOpsTest, HugePointsAreShownAsTheyAre) {
  ASSERT_TRUE(EnterLobby()) << Story();
  auto& tasks = *Missions().CreateComponentInstance("Tasks", nullptr);
  // 2,000,000,000 times 3 passes the 32-bit limit of 2,147,483,647.
  tasks.Get<VSLMissionContentComponent>()->Show({{.value = 2'000'000'000, .index = 1}}, 3);
  EXPECT_EQ(tasks.FindDescendant("amount")->Get<Text>()->text, "6000000000");
}

TEST_F(LiveOpsTest, ItsIconFollowsTheServer) {
  ASSERT_TRUE(EnterLobby()) << Story();
  const auto tell = [this](const JsonObject& news) {
    server.Scenario({{"live_ops", {{"merge", news}}}});
    server.Tell("/practice/clock", JsonObject());  // with which the live op is told again
  };
  const auto icon = [] { return World::Find<VSLMissionLobbyIconComponent>(); };
  // Waiting for a calm icon first proves that the urgency below comes from the new threshold.
  ASSERT_TRUE(Until([=] { return icon() && !icon()->GetNode().GetInChildren<EventIcon>()->IsUrgent(); })) << Story();
  tell({{"liveOp", {{"timer_threshold", 9'999'999}}}});
  EXPECT_TRUE(Until([=] { return icon()->GetNode().GetInChildren<EventIcon>()->IsUrgent(); })) << Story();
  tell({{"metadata", {{"hide_icon", true}}}});
  EXPECT_TRUE(Until([=] { return !icon(); })) << Story();
}

TEST_F(LiveOpsTest, ItsEndClosesThePopupAndAnErrorDoesNot) {
  ASSERT_TRUE(EnterLobby()) << Story();
  GetService<IVSLPopupService>()->DestroyAll();
  Missions().OnIconPressed();
  ASSERT_TRUE(Until([] { return World::Find<VSLMissionPopup>() != nullptr; })) << Story();
  // The preference under this fixed key holds the name of a second one. It is read now because
  // both must be gone at the end.
  const auto hash = Preferences::GetString("liveops_hash_key");
  EXPECT_TRUE(Preferences::HasKey(hash));
  const auto tell = [this](const JsonObject& data) { server.Tell("/practice/push", JsonObject{{"event", "live_ops"}, {"data", data}}); };
  tell(JsonObject{{"error", {{"code", 500}, {"error", "broken"}}}});
  // One second of game time in which the error could do harm. Something that must not happen can't
  // be awaited.
  for (int i = 0; i < 20; ++i) Frame(0.05);
  EXPECT_TRUE(Missions().IsLiveOpsActive());
  tell(JsonObject{{"expire", 0}});
  EXPECT_TRUE(Until([] { return !World::Find<VSLMissionPopup>(); })) << Story();
  EXPECT_FALSE(Missions().IsLiveOpsActive());
  EXPECT_FALSE(Preferences::HasKey(hash) || Preferences::HasKey("liveops_hash_key"));
}

}  // namespace
}  // namespace Vostrel
