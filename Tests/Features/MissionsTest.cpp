/*
 * Checks the daily missions at two levels. The model is first tried alone with a day made by hand,
 * to settle which empty places offer an extra mission and what the indicator counts. Then the
 * whole game plays against the practice server: missions are finished there, collected and bought
 * by taps, and the results are read from the cards' labels and the player's balances. Game and
 * server answer in their own time, so each tap and most of the readings after it wait for their
 * condition.
 */
#include "App/Session/AuthenticationDataService.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Core/Tutorials/VSLFtueStateManager.h"
#include "Features/Missions/IVSLDailyMissionsService.h"
#include "Features/Missions/VSLDailyMissionsMissionsTabComponent.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {
namespace {

// The type "EMPTY" stands for a place without a mission; any other type fills the place.
VSLDailyMissionMissionData Mission(const std::string& type, bool finished = false) {
  VSLDailyMissionMissionData mission;
  mission.type = type;
  mission.cap = 10;
  mission.finished = finished;
  return mission;
}

TEST(DailyMissionsModel, OffersAsManyExtraMissionsAsThePlayerMayBuy) {
  VSLDailyMissionsResponse day;
  // Places 0, 2 and 3 are empty, but with two extras only the first two of them, 0 and 2, may be
  // bought.
  day.regular_missions = {Mission("EMPTY"), Mission("hands", true), Mission("EMPTY"), Mission("EMPTY")};
  day.premium_missions = {Mission("EMPTY"), Mission("wins", true)};
  day.has_extra_regular = 2;
  day.has_extra_premium = 1;
  VSLDailyMissionsModel model({}, day);
  const auto purchasable = [&](VSLMissionType type) {
    std::string places;
    // Runs from -1 to 4 on purpose, past both ends of the lists: such places must count as not
    // purchasable.
    for (std::int32_t i = -1; i < 5; ++i) places += model.IsPurchasable(i, type) ? std::to_string(i) : "";
    return places;
  };
  EXPECT_EQ(purchasable(VSLMissionType::Regular), "02");
  // Place 0 is empty and one extra is there, but premium places are offered only after the
  // purchase set below.
  EXPECT_EQ(purchasable(VSLMissionType::Premium), "");
  model.SetVIPPurchased();
  EXPECT_EQ(purchasable(VSLMissionType::Premium), "0");
  // One finished regular mission and one finished premium mission; empty places add nothing.
  EXPECT_EQ(model.GetIndicatorCount(), 2);

  // Places outside the list are refused and leave the count as it was, while filling premium place
  // 0 with a finished mission raises it from 2 to 3.
  EXPECT_FALSE(model.UpdateMissionData(7, VSLMissionType::Regular, Mission("wins", true)));
  EXPECT_FALSE(model.UpdateMissionData(-1, VSLMissionType::Premium, Mission("wins", true)));
  EXPECT_EQ(model.GetIndicatorCount(), 2);
  EXPECT_TRUE(model.UpdateMissionData(0, VSLMissionType::Premium, Mission("wins", true)));
  EXPECT_EQ(model.GetIndicatorCount(), 3);
}

struct MissionsTest : WholeGameTest {
  MissionsTest() : WholeGameTest("missions,season") {}
  bool EnterLobby() {
    AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = "7001", .password = "s3cret"});
    WithoutPresents();
    if (!StartToLobby()) return false;
    Frames(20, 0.05);
    // Clears whatever popups have opened during the frames before, since they would cover the
    // buttons.
    GetService<IVSLPopupService>()->DestroyAll();
    return Until([] { return Missions().IsEnabled(); });
  }
  static IVSLDailyMissionsService& Missions() { return *GetService<IVSLDailyMissionsService>(); }
  static std::int64_t Owned(VSLCurrency currency) { return VSLCurrenciesService::Instance()->Balance(currency); }
  static Node* Part(std::int32_t card, std::string_view name) {
    const auto* tab = World::Find<VSLDailyMissionsMissionsTabComponent>();
    const auto* found = tab ? tab->Mission(card, VSLMissionType::Regular) : nullptr;
    // Gives null while the tab or the card is not there, so it can be asked in a wait before the
    // popup is open. Label does not check and needs a part that exists.
    return found ? found->GetNode().FindDescendant(name) : nullptr;
  }
  static std::string Label(std::int32_t card, std::string_view name) { return Part(card, name)->Get<Text>()->text; }
  // Takes a way to find the node rather than the node, because a card may change while waiting; it
  // is found again for the tap itself.
  static bool Press(const std::function<Node*()>& find) {
    const auto isFree = [&] {
      const auto* node = find();
      if (!node || !node->IsActiveInHierarchy()) return false;
      const Vector3 middle = node->ToWorld()(node->GetRect().Center());
      const auto* hit = Input::NodeAt({middle.x, middle.y});
      // The topmost node at the button's middle must be the button or something inside it;
      // anything else covers it, and the wait goes on.
      return hit && (hit == node || hit->IsChildOf(*node));
    };
    if (!Until(isFree)) return false;
    Input::Tap(*find());
    Frames(1);
    return true;
  }
};

TEST_F(MissionsTest, AreCollectedReplacedAndBought) {
  ASSERT_TRUE(EnterLobby()) << Story();
  VSLFtueStateManager::RequestFTUEStateUpdate(VSLDailyMissionsModel::FEATURE_NAME, VSLDailyMissionsModel::FTUE_BIT);
  // Opening the missions before this is known would bring up the tutorial over the cards.
  ASSERT_TRUE(Until([] { return !VSLDailyMissionsModel::ShouldShowFtue(); })) << Story();
  Missions().OpenDailyMissions();
  ASSERT_TRUE(Until([] { return Part(0, "_headlineText") != nullptr; })) << Story();

  const auto chips = Owned(VSLCurrency::chips);
  EXPECT_EQ(Label(0, "_headlineText"), "Play 10 hands");
  server.Tell("/practice/missions", JsonObject{{"tokens", 12}});
  ASSERT_TRUE(Press([] { return Part(0, "_collectButton"); })) << Story();
  ASSERT_TRUE(Press([] { return Part(1, "_collectButton"); })) << Story();
  EXPECT_TRUE(Until([] { return Label(0, "_headlineText") == "Play 25 hands"; }));
  // Only cards 0 and 1 have been collected so far, and together they pay 30,000 chips. On failure
  // the sum really gained is printed.
  EXPECT_TRUE(Until([&] { return Owned(VSLCurrency::chips) == chips + 30000; })) << Owned(VSLCurrency::chips) - chips;

  // The third place has no other mission today, but an extra one.
  ASSERT_TRUE(Press([] { return Part(2, "_collectButton"); })) << Story();
  ASSERT_TRUE(Press([] { return Part(2, "_purchaseButton"); })) << Story();
  EXPECT_TRUE(Until([] { return Label(2, "_headlineText") == "Play 5 hands"; }));
  EXPECT_TRUE(Until([] { return Owned(VSLCurrency::elevator_tokens) == 17; }));
}

}  // namespace
}  // namespace Vostrel
