#include "App/Session/AuthenticationDataService.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Missions/IVSLDailyMissionsService.h"
#include "Features/Missions/VSLDailyMissionsMissionPanelComponent.h"
#include "Features/Missions/VSLDailyMissionsMissionsTabComponent.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {
namespace {

VSLDailyMissionMissionData Mission(const std::string& type, bool finished = false) {
  VSLDailyMissionMissionData mission;
  mission.type = type;
  mission.cap = 10;
  mission.finished = finished;
  return mission;
}

TEST(DailyMissionsModel, OffersAsManyExtraMissionsAsThePlayerMayBuy) {
  VSLDailyMissionsResponse day;
  day.regular_missions = {Mission("EMPTY"), Mission("hands", true), Mission("EMPTY"), Mission("EMPTY")};
  day.premium_missions = {Mission("EMPTY"), Mission("wins", true)};
  day.has_extra_regular = 2;
  day.has_extra_premium = 1;
  VSLDailyMissionsModel model({}, day);
  const auto purchasable = [&](VSLMissionType type) {
    std::string places;
    for (std::int32_t i = -1; i < 5; ++i) places += model.IsPurchasable(i, type) ? std::to_string(i) : "";
    return places;
  };
  EXPECT_EQ(purchasable(VSLMissionType::Regular), "02");
  EXPECT_EQ(purchasable(VSLMissionType::Premium), "");
  model.SetVIPPurchased();
  EXPECT_EQ(purchasable(VSLMissionType::Premium), "0");
  EXPECT_EQ(model.GetIndicatorCount(), 2);

  EXPECT_FALSE(model.UpdateMissionData(7, VSLMissionType::Regular, Mission("wins", true)));
  EXPECT_FALSE(model.UpdateMissionData(-1, VSLMissionType::Premium, Mission("wins", true)));
  EXPECT_EQ(model.GetIndicatorCount(), 2);
  EXPECT_TRUE(model.UpdateMissionData(0, VSLMissionType::Premium, Mission("wins", true)));
  EXPECT_EQ(model.GetIndicatorCount(), 3);
}

struct MissionsTest : WholeGameTest {
  Ref<IVSLDailyMissionsService> missions;

  void Open() {
    AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = "7001", .password = "s3cret"});
    WithoutPresents();
    ASSERT_TRUE(StartToLobby()) << Story();
    GetService<IVSLPopupService>()->DestroyAll();
    missions = GetService<IVSLDailyMissionsService>();
    ASSERT_TRUE(Until([&] { return missions->IsEnabled(); })) << Story();
    missions->OpenDailyMissions();
    ASSERT_TRUE(Until([&] { return Card(0) != nullptr; })) << Story();
    Until([&] { return PressIn(nullptr, "skip"); });  // the tutorial
    Until([&] { return PressIn(nullptr, "primary_button"); });
  }
  static VSLDailyMissionsMissionPanelComponent* Card(std::int32_t index) {
    const auto* tab = World::Find<VSLDailyMissionsMissionsTabComponent>();
    return tab ? tab->Mission(index, VSLMissionType::Regular) : nullptr;
  }
  static bool PressIn(const Node* parent, std::string_view name) {
    auto* node = parent ? parent->FindDescendant(name) : nullptr;
    if (!node || !node->IsActiveInHierarchy()) return false;
    Input::Tap(*node);
    Frames(1);
    return true;
  }
  static std::string Text(std::int32_t index, std::string_view name) {
    return Card(index)->GetNode().FindDescendant(name)->Get<Engine::Text>()->text;
  }
};

}  // namespace
}  // namespace Vostrel
