#include "App/Events/EventIcons.h"
#include "App/Events/LiveEvent.h"
#include "App/Screens/HUDManager.h"
#include "Core/Data/IVSLPlayerState.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Events/VSLFeatureEvents.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Core/Services/VSLFeaturesToggleService.h"
#include "Engine/Data/Preferences.h"
#include "Tests/Core/Popups/Popups.h"
#include "Tests/Core/Server/Socket.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Has room for icons, as the lobby has.
struct IconPlace : Component, IEventIconPlace {
  static void Describe(Description<IconPlace>& d) { d.Base<Component>(); }
  void OnCreated() override { TakeLobbyIcons(); }
  bool AddIcon(Node& icon, bool) override { return icon.SetParent(&GetNode()), true; }
  void RemoveIcon(Node& icon, bool, bool) override { Destroy(&icon); }
};

struct LiveEvents : PopupsTest {
  LiveEvents() {
    content.Add("party/Icon.xml", "<node/>");
    content.Add("party/Popup.xml", R"(<node><TestPopup analyticsArgs="test, popup"/></node>)");
    Preferences::DeleteKey("party_count");
    event.Ready.Add([this] { Seen("ready"); });
    event.Ended.Add([this] { Seen("ended"); });
  }
  void Run(std::int64_t seconds, const std::string& bundle = "party") {
    event.Run({.bundle_name = bundle, .dialog_name = "Popup", .icon_name = "Icon", .auto_show = true, .auto_show_limit = 1}, seconds);
  }
  void LobbyReady() {
    events->InvokeVSLEvent(VSLOnLobbyReadyEvent());
    Frames(5);
  }
  std::size_t Icons() { return lobby->GetNode().Children().size(); }

  Ref<IconPlace> lobby = &Node::New("lobby").Add<IconPlace>();
  LiveEvent event{{.name = "party", .popupId = "party_popup", .shownCount = "party_count"}};
};

TEST_F(LiveEvents, OpenByThemselvesAFewTimesAndLeaveWithoutATrace) {
  Run(10);
  Frames(5);
  EXPECT_EQ(Icons(), 1u);
  EXPECT_EQ(seen, "ready");
  LobbyReady();
  EXPECT_EQ(seen, "ready party_popup");
  Run(3);  // news
  Frames(45);
  EXPECT_EQ(seen, "ready party_popup -party_popup ended");
  EXPECT_EQ(Icons(), 0u);
  EXPECT_FALSE(event.IsRunning());

  Run(10);
  Frames(5);
  LobbyReady();
  EXPECT_EQ(seen, "ready party_popup -party_popup ended ready");
  event.ShowPopup();
  Frames(5);
  events->InvokeVSLEvent(VSLOnUserLogOutEvent());
  Frames(5);
  EXPECT_EQ(seen, "ready party_popup -party_popup ended ready party_popup -party_popup ended");
}

TEST_F(LiveEvents, WaitForAPurchaseBeforeTheyEnd) {
  Run(2);
  Frames(5);
  event.ShowPopup();
  Frames(5);
  {
    const auto hold = event.Hold();
    Frames(30);
    EXPECT_EQ(Icons(), 0u);
    EXPECT_EQ(seen, "ready party_popup");
  }
  Frames(5);
  EXPECT_EQ(seen, "ready party_popup -party_popup ended");
}

TEST_F(LiveEvents, DropContentOfAnEventGoneBy) {
  content.framesToLoad = 10;
  Run(10);
  Frames(2);
  event.End();
  Frames(20);
  EXPECT_EQ(seen, "ended");
  Run(100, "nowhere");
  Frames(20);
  EXPECT_EQ(Icons(), 0u);
  content.Add("nowhere/Icon.xml", "<node/>");  // the server has it at last
  Frames(100);
  EXPECT_EQ(Icons(), 1u);
}

// Asks while its toggle is on, and not too often.
TEST_F(ProgramTest, LiveEventsAskForThemselvesWhileTheirToggleIsOn) {
  Boot<Socket, VSLFeaturesToggleService>();
  int asked = 0;
  bool answers = false;
  LiveEvent party{{.name = "party", .popupId = "party_popup"}};
  party.FetchWhileOn("party", [&]() -> Task<bool> {
    ++asked;
    if (answers) party.Run({.bundle_name = "party"}, -5);  // its end has passed
    co_return answers;
  });
  const auto toggle = [&](const std::string& state) {
    events->InvokeVSLEvent(VSLOnUserLoggedInEvent("7", {std::make_shared<FeatureToggleData>(FeatureToggleData{"party", state})}));
  };
  toggle("disabled");
  Frames(50);
  EXPECT_EQ(asked, 0);
  toggle("enabled");
  Frames(50);
  EXPECT_EQ(asked, 0);  // there is no connection
  VSLSocketIOHandler::IsSocketConnected = true;
  Frames(100);  // 10 seconds
  EXPECT_EQ(asked, 4);
  answers = true;
  Frames(100);
  EXPECT_EQ(asked, 5);
  party.FetchAgain();
  Frames(200);
  EXPECT_EQ(asked, 5);
  Frames(200);
  EXPECT_EQ(asked, 6);
  toggle("disabled");
  Frames(400);
  EXPECT_EQ(asked, 6);
  toggle("enabled");
  Frames(10);
  EXPECT_EQ(asked, 7);
  VSLSocketIOHandler::IsSocketConnected = false;
}

}  // namespace
}  // namespace Vostrel
