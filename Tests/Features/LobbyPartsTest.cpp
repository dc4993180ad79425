/*
 * Tests parts of the lobby singly, without a server: the order of icons, the indicators of what is
 * new, the page centers of the carousel, and the tips. Most of them read the shared models, so the
 * base fixture supplies a player id and an empty lobby model, and a test fills that model before
 * it creates the part. What the server or other features would say is given as direct calls or as
 * events.
 */
#include "App/Events/EventIcon.h"
#include "App/Lobby/LobbyIconOrderManager.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Services/ServerTimeService.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Data/Preferences.h"
#include "Features/Lobby/TablesCarousel.h"
#include "Features/Lobby/TipsManager.h"
#include "Features/Lobby/VisualIndicatorService.h"
#include "Tests/App/Player.h"
#include "Tests/Engine/Data/ScratchData.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;

struct LobbyPartsTest : PlayerTest {
  LobbyPartsTest() {
    Player().playerId = "7001";
    Models().lobbyData = std::make_shared<LobbyModel>();
  }
  // The models outlive the fixture, so the next test must not find this lobby in them.
  ~LobbyPartsTest() override { Models().lobbyData = nullptr; }

  static LobbyModel& Lobby() { return *Models().lobbyData; }
  ScratchData data;
};

// ---- Icons

struct LobbyIcons : LobbyPartsTest {
  LobbyIcons() {
    Lobby().lobbyTopIconsOrderData = {{"wheel", "right", 1}, {"vault", "right", 5}, {"mission", "nowhere", 2}};
    // The root stays inactive until the manager has its reference and both columns exist.
    // Activated earlier, the manager would start without them.
    Node& root = Node::New("icons", nullptr, false);
    for (auto* column : {&left, &right}) {
      *column = &Node::New(column == &left ? "left" : "right", &root);
      (*column)->Add<LobbyIconContainerIdentifier>().ContainerId = (*column)->name;
    }
    manager = &root.Add<LobbyIconOrderManager>();
    SetReference(*manager, "_uiRoot", root);
    root.SetActive(true);
  }
  static void SetReference(Component& component, std::string_view name, Object& object) {
    // Fields are located from the start of the complete object, and a Component reference may
    // point elsewhere in it. Casting to void* yields that start.
    void* owner = dynamic_cast<void*>(&component);
    const auto* field = component.Type().FindField(name, owner);
    ASSERT_TRUE(field && field->type->assign(field->In(owner), &object));
  }
  static Node& Icon(const std::string& name) {
    Node& icon = Node::New(name);
    icon.Add<LobbyIconIdentifier>().ItemId = name;
    return icon;
  }
  static std::vector<std::string> In(const Ref<Node>& column) {
    std::vector<std::string> names;
    for (const auto& icon : column->Children()) {
      // A retired icon can still be among the children, though it no longer counts.
      if (!icon->IsRetired()) names.push_back(icon->name);
    }
    return names;
  }

  Ref<Node> left, right;
  Ref<LobbyIconOrderManager> manager;
};

TEST_F(LobbyIcons, StandWhereTheServerWantsThemAndGoWithTheirFeature) {
  Node& wheel = Icon("wheel");
  for (Node* icon : {&wheel, &Icon("vault"), &Icon("mission"), &Icon("stranger")}) EXPECT_TRUE(manager->AddIcon(*icon));
  // The higher number stands first: vault has 5, wheel 1. An icon with an unknown column, or with
  // no entry at all, goes to the left.
  EXPECT_THAT(In(right), ElementsAre("vault", "wheel"));
  EXPECT_THAT(In(left), ElementsAre("mission", "stranger"));

  // With false the icon is only hidden, so the same node can be added again and returns to its
  // place.
  manager->RemoveIcon(wheel, false);
  EXPECT_FALSE(wheel.IsActive());
  manager->AddIcon(wheel);
  EXPECT_TRUE(wheel.IsActive());
  EXPECT_THAT(In(right), ElementsAre("vault", "wheel"));

  GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnFeatureEndedEvent("vault"));
  EXPECT_THAT(In(right), ElementsAre("wheel"));
}

TEST_F(LobbyIcons, WantingSomethingComeFirst) {
  const auto add = [this](const std::string& name) -> EventIcon& {
    Node& icon = Assets::Load<Node>("ui/event_icon")->Copy();
    icon.name = name;
    icon.Add<LobbyIconIdentifier>().ItemId = name;
    manager->AddIcon(icon);
    return *icon.Get<EventIcon>();
  };
  const auto later = [](double hours) { return ServerTimeService::CurrentServerDateTime() + TimeSpan::FromHours(hours); };
  add("vault").CountTo(later(48));
  // By number alone wheel (1) would follow vault (5). The dot puts it ahead, and a countdown of 48
  // hours doesn't do the same for vault.
  add("wheel").SetDot(true);
  add("unknown").CountTo(later(1));
  // Dot and countdowns were set after the icons had been added, so the order is looked at only
  // after this event.
  GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnLobbyReadyEvent());
  EXPECT_THAT(In(right), ElementsAre("wheel", "vault"));
  add("calm");
  EXPECT_THAT(In(left), ElementsAre("unknown", "calm"));
}

// ---- What is new

struct Indicators : LobbyPartsTest {
  static VisualIndicatorService& Service() { return *VisualIndicatorService::Instance(); }
  static void Receive(VisualIndicatorContext context, std::int32_t seconds) {
    Service().OnReceivedNewIndicator({.indicator_context = context, .data = R"({"table_id": 3})", .expire_in = seconds});
  }
  static bool IsNew() { return Service().TryGetVisualIndicator(VisualIndicatorType::new_table).has_value(); }
  Indicators() { VisualIndicatorService::Reset(); }
};

TEST_F(Indicators, OutliveTheProgramForTheirPlayerUntilTheyExpireOrWereSeen) {
  Receive(VisualIndicatorContext::lobby, 3600);
  // Stands for a restart: memory is empty, and Initialize has to bring the indicator back from the
  // preferences.
  VisualIndicatorService::Reset();
  EXPECT_FALSE(IsNew());
  Service().Initialize();
  EXPECT_TRUE(IsNew());

  // Indicators are saved under the player's id, so another player sees none and the first finds
  // his again.
  Player().playerId = "7002";
  Service().Initialize();
  EXPECT_FALSE(IsNew());
  Player().playerId = "7001";
  Service().Initialize();
  EXPECT_TRUE(IsNew());

  Service().OnNotificationAcknowledged(VisualIndicatorType::new_table);
  EXPECT_FALSE(Preferences::HasKey("7001VisualIndicators"));
  // Already expired on arrival, yet it is still offered: expiry takes effect when Initialize loads
  // the saved ones.
  Receive(VisualIndicatorContext::lobby, -1);
  EXPECT_TRUE(IsNew());
  Service().Initialize();
  EXPECT_FALSE(IsNew());
}

TEST_F(Indicators, AreToldOnTheirScreenAlone) {
  int told = 0;
  Service().OnVisualIndicator.Add([&](const VisualIndicator&) { ++told; });
  Hud().curScreenType = VSLScreensEnum::GAME;
  Receive(VisualIndicatorContext::lobby, 60);
  EXPECT_EQ(told, 0);
  Receive(VisualIndicatorContext::all, 60);
  EXPECT_EQ(told, 1);
  // The HUD is shared, so its screen is put back for the tests that follow.
  Hud().curScreenType = VSLScreensEnum::EMPTY;
}

// ---- Pages of tables

TEST(TablesCarouselPages, SpreadOverTheContentAndEndAtItsEnd) {
  const auto centers = TablesCarousel::CreateLinearPageCenters(6, 2, 100, 10);
  ASSERT_EQ(centers.size(), 3u);
  // Centers are fractions of the content's length: six items of 100 and five gaps of 10 make 650.
  // Six items at two a page give three pages, the last exactly at 1.
  EXPECT_FLOAT_EQ(centers[1], 345.f / 650);
  EXPECT_EQ(centers[2], 1);
  EXPECT_TRUE(TablesCarousel::CreateLinearPageCenters(0, 1, 100, 10).empty());
}

// ---- Tips

struct LobbyTips : LobbyPartsTest {
  static TipsManager& Show(std::vector<std::string> tips) {
    Lobby().tips = std::move(tips);
    return *Assets::Load<Node>("Prefabs/lobby/tip")->Copy().Get<TipsManager>();
  }
};

TEST_F(LobbyTips, TurnWithEachVisitAndTouchAndPassOverUnreadableOnes) {
  // Index 1 has no semicolon, so it is reported and passed over for index 2. The next turn wraps
  // round to index 0.
  auto& tip = Show({"First;one", "broken", "Last;one"});
  EXPECT_EQ(Label(tip, "topText").text, "Last");
  EXPECT_THAT(Reported(), testing::Contains(testing::HasSubstr("Failed to read tip at index 1")));
  tip.OnPressed();
  // If this press counted, the tip would move on from "First", pass over the broken one and show
  // "Last" again.
  tip.OnPressed();  // too soon
  Frames(10);
  EXPECT_EQ(Label(tip, "topText").text, "First");
  EXPECT_EQ(Preferences::GetInt(TipsManager::TIP_INDEX_KEY), 0);
  // With no readable tip the search has to end, and the tip hides itself.
  EXPECT_FALSE(Show({"nothing", "to read"}).GetNode().IsActive());
}

}  // namespace
}  // namespace Vostrel
