#include "App/Session/AuthenticationDataService.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Elevator/VSLElevatorPopupComponent.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {
namespace {

struct ElevatorTest : WholeGameTest {
  static IVSLElevatroService& Elevator() { return *GetService<IVSLElevatroService>(); }
  static bool IsReady() { return Elevator().GetData() && Elevator().GetData()->Settings; }

  void EnterLobby() {
    AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = "7001", .password = "s3cret"});
    WithoutPresents();
    ASSERT_TRUE(StartToLobby()) << Story();
    Frames(20, 0.05);
    GetService<IVSLPopupService>()->DestroyAll();
    ASSERT_TRUE(Until([] { return IsReady(); })) << Story();
  }
  void Open(const char* finds) {
    server.Tell("/practice/elevator", {{"finds", finds}});
    Elevator().OnIconClick();
  }
  static Node* Part(std::string_view name) {
    const auto* popup = World::Find<VSLElevatorPopupComponent>();
    return popup ? popup->GetNode().FindDescendant(name) : nullptr;
  }
  static bool IsSeen(std::string_view name) {
    const auto* part = Part(name);
    return part && part->IsActiveInHierarchy();
  }
  // Once it may be pressed.
  static bool Press(std::string_view name) {
    const auto isFree = [=] {
      const auto* node = Part(name);
      if (!node || !node->IsActiveInHierarchy()) return false;
      const auto* button = node->Get<Button>();
      const Vector3 middle = node->ToWorld()(node->GetRect().Center());
      const auto* hit = Input::NodeAt({middle.x, middle.y});
      return button->interactable && hit && (hit == node || hit->IsChildOf(*node));
    };
    if (!Until(isFree)) return false;
    Input::Tap(*Part(name));
    Frames(1);
    return true;
  }
  static std::int64_t Owned(VSLCurrency currency) { return VSLCurrenciesService::Instance()->Balance(currency); }
  static std::int32_t Floor() { return Elevator().GetData()->CurrentStep().index; }
};

TEST_F(ElevatorTest, BringsWhatIsBehindTheDoorsUnlessTheGhostKeepsIt) {
  EnterLobby();
  const auto chips = Owned(VSLCurrency::chips), tokens = Owned(VSLCurrency::elevator_tokens);
  Open("big");
  ASSERT_TRUE(Press("play")) << Story();
  ASSERT_TRUE(Press("door2")) << Story();
  EXPECT_TRUE(Until([] { return Floor() == 1; }));
  EXPECT_EQ(Owned(VSLCurrency::elevator_tokens), tokens - 5);
  ASSERT_TRUE(Press("quit")) << Story();          // gets off
  ASSERT_TRUE(Press("getOff")) << Story();
  ASSERT_TRUE(Press("link")) << Story();          // and means it
  EXPECT_TRUE(Until([] { return !World::Find<VSLElevatorPopupComponent>(); })) << Story();
  EXPECT_EQ(Owned(VSLCurrency::chips), chips + 20000);

  Open("ghost");
  ASSERT_TRUE(Press("play")) << Story();
  ASSERT_TRUE(Press("door1")) << Story();
  ASSERT_TRUE(Until([] { return IsSeen("ghostPage"); })) << Story();
  ASSERT_TRUE(Press("_closeButton")) << Story();
  ASSERT_TRUE(Press("link")) << Story();
  EXPECT_TRUE(Until([] { return IsSeen("intro"); })) << Story();
  EXPECT_EQ(Owned(VSLCurrency::chips), chips + 20000);
  EXPECT_EQ(Owned(VSLCurrency::elevator_tokens), tokens - 10);
}

// The player sees what has become of his ride, has paid once and can go on.
TEST_F(ElevatorTest, GoesOnAfterALostAnswer) {
  struct Case {
    const char* name;
    JsonObject trouble;
    bool isHeard;
  };
  const Case cases[] = {
      {"cut before the server hears of it", {{"cut", true}, {"unheard", true}, {"times", 1}}, false},
      {"cut before the answer comes", {{"cut", true}, {"times", 1}}, true},
      {"no answer", {{"silent", true}, {"times", 1}}, true},
      {"an error", {{"replace", {{"error", {{"code", 500}, {"error", "broken"}, {"message", "Broken"}}}}}, {"unheard", true}, {"times", 1}}, false},
  };
  for (const auto& [name, trouble, isHeard] : cases) {
    SCOPED_TRACE(name);
    server.Tell("/practice/elevator", {{"finds", "win"}});
    EnterLobby();
    server.Tell("/practice/missions", {{"part", 0}, {"tokens", 10}});
    Elevator().OnIconClick();
    ASSERT_TRUE(Press("play")) << Story();
    ASSERT_TRUE(Until([] { return IsSeen("doorsPage") && Part("door2")->Get<Button>()->interactable; })) << Story();
    server.Scenario({{"guess_elevator", trouble}});
    ASSERT_TRUE(Press("door2")) << Story();
    ASSERT_TRUE(Until([] { return Part("door3") && Part("door3")->Get<Button>()->interactable; })) << Story();
    EXPECT_EQ(Floor(), isHeard ? 1 : 0);
  }
}

}  // namespace
}  // namespace Vostrel
