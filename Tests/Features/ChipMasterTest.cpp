#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Preferences.h"
#include "Features/ChipMaster/RankReels.h"
#include "Features/ChipMaster/VSLChipmasterBuyinPopup.h"
#include "Features/ChipMaster/VSLChipmasterIconComponent.h"
#include "Features/ChipMaster/VSLChipmasterLeaderboardPopup.h"
#include "Features/ChipMaster/VSLChipmasterOvertakeToaster.h"
#include "Tests/Features/Store/Shopping.h"

namespace Vostrel {
namespace {

struct ChipMasterTest : ShoppingTest {
  ChipMasterTest() : ShoppingTest("chipmaster") {
    Preferences::DeleteAll();
    server.Scenario({{"get_pending_rewards", {{"merge", {{"rewards_per_source", JsonArray()}}}}},
                     {"banners", {{"replace", {{"banners", JsonArray()}}}}}});
    SignedIn();
  }
  static IVSLChipmasterService& Service() { return *GetService<IVSLChipmasterService>(); }
  static bool UntilState(VSLChipmasterEventState state) {
    return Until([=] { return Service().LocalSettings() && Service().Status()->state == state; });
  }
  void Win(std::int64_t chips) { server.Tell("/practice/chipmaster", {{"chips", chips}}); }
  static std::string Shown(const Component& view, std::string_view label) {
    return view.GetNode().FindDescendant(label)->Get<Text>()->text;
  }
  // Until it has closed, as it doesn't listen before it is open.
  template <class T>
  static bool Press(std::string_view button) {
    if (!Until([] { return World::Find<T>() != nullptr; })) return false;
    return Until([=] {
      if (!World::Find<T>()) return true;
      auto* node = World::Find<T>()->GetNode().FindDescendant(button);
      if (CanBeTapped(node)) Input::Tap(*node);
      return false;
    });
  }
};

TEST_F(ChipMasterTest, WhoWinsEnoughIsRankedClimbsAndGetsHisPrize) {
  ASSERT_TRUE(EnterLobby()) << Story();
  ASSERT_TRUE(UntilState(VSLChipmasterEventState::buy_in)) << Story();
  World::Find<VSLChipmasterIconComponent>()->OnCtaButtonClicked();
  ASSERT_TRUE(Press<VSLChipmasterBuyinPopup>("_closeButton")) << Story();

  Win(30000);
  ASSERT_TRUE(UntilState(VSLChipmasterEventState::live)) << Story();
  ASSERT_TRUE(Until([] { return World::Find<VSLChipmasterLeaderboardPopup>() != nullptr; })) << "shows him where he is";
  ASSERT_TRUE(Press<VSLChipmasterLeaderboardPopup>("_closeButton")) << Story();

  const auto before = Service().Status()->position;
  Win(300000);
  ASSERT_TRUE(Until([] { return World::Find<VSLChipmasterOvertakeToaster>() != nullptr; })) << Story();
  EXPECT_LT(Service().Status()->position, before);
  EXPECT_THAT(Shown(*World::Find<VSLChipmasterOvertakeToaster>(), "title"), testing::StartsWith("You passed "));

  server.Tell("/practice/chipmaster/end", JsonObject());
  ASSERT_TRUE(UntilState(VSLChipmasterEventState::current_finished)) << Story();
  const auto chips = Balance();
  World::Find<VSLChipmasterIconComponent>()->OnCtaButtonClicked();
  ASSERT_TRUE(Press<VSLChipmasterLeaderboardPopup>("ctaButton")) << Story();
  EXPECT_TRUE(Until([=, this] { return Balance() == chips + 1'000'000; })) << Story();
  EXPECT_TRUE(UntilState(VSLChipmasterEventState::buy_in)) << "the next one has begun";
}

TEST_F(ChipMasterTest, ItsPlayButtonLeadsToATable) {
  ASSERT_TRUE(EnterLobby()) << Story();
  ASSERT_TRUE(UntilState(VSLChipmasterEventState::buy_in)) << Story();
  World::Find<VSLChipmasterIconComponent>()->OnCtaButtonClicked();
  ASSERT_TRUE(Press<VSLChipmasterBuyinPopup>("ctaButton")) << Story();
  EXPECT_TRUE(Until([] { return DialogsManager::Instance()->IsShowing(VSLDialogsEnum::permissions_loop); })) << "the first step to any table" << Story();
}

// The server leaves the looks out when the client has them.
TEST_F(ChipMasterTest, ItComesBackWithTheLooksOfAnEarlierRun) {
  ASSERT_TRUE(EnterLobby()) << Story();
  ASSERT_TRUE(UntilState(VSLChipmasterEventState::buy_in)) << Story();
  server.Scenario({{"chipmaster", {{"merge", {{"metadata", nullptr}}}}},
                   {"get_pending_rewards", {{"merge", {{"rewards_per_source", JsonArray()}}}}}});
  ASSERT_TRUE(StartToLobby()) << Story();
  EXPECT_TRUE(UntilState(VSLChipmasterEventState::buy_in)) << Story();
}

TEST_F(ChipMasterTest, WithoutAnAnswerItsPopupClosesAgain) {
  ASSERT_TRUE(EnterLobby()) << Story();
  ASSERT_TRUE(UntilState(VSLChipmasterEventState::buy_in)) << Story();
  server.Scenario({{"chipmaster_leaderboard", {{"silent", true}}}});
  Win(30000);
  ASSERT_TRUE(Until([] { return World::Find<VSLChipmasterLeaderboardPopup>() != nullptr; })) << Story();
  EXPECT_TRUE(Until([] { return !World::Find<VSLChipmasterLeaderboardPopup>(); })) << Story();
}

struct RankReelsTest : ProgramTest {};
TEST_F(RankReelsTest, RanksWithMoreDigitsThanReelsAreLeftOut) {
  Node& node = Node::New("rank");
  auto& reels = node.Add<RankReels>();
  reels.Show(12);
  EXPECT_FALSE(node.IsActive());
  EXPECT_THAT(Reported(), testing::Contains(testing::HasSubstr("Mismatch between number of reels")));
}

}  // namespace
}  // namespace Vostrel
