/*
 * Checks how a LiveEvent lives: its content loads, it tells Ready, places icons, opens its popup,
 * and at its end closes the popup before it tells Ended. The LiveEvents fixture feeds it by hand
 * through Run and writes what happens, in order, into one string that the tests compare.
 * AskingEvent covers events that fetch their own data, and counts the fetches within spans of
 * time. Time passes only as the tests run frames, ten to a second.
 */
#include "App/Events/EventIcon.h"
#include "App/Events/EventIcons.h"
#include "App/Events/LiveEvent.h"
#include "App/Screens/HUDManager.h"
#include "Core/Base/VSLTimeManager.h"
#include "Core/Data/IVSLPlayerState.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Events/VSLFeatureEvents.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Events/VSLTableEvents.h"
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
  // The comma makes this return true after the icon has moved under the lobby's node, where
  // Icons() counts it.
  bool AddIcon(Node& icon, bool) override { return icon.SetParent(&GetNode()), true; }
  void RemoveIcon(Node& icon, bool, bool) override { Destroy(&icon); }
};

struct LiveEvents : PopupsTest {
  LiveEvents() {
    content.Add("party/Icon.xml", "<node/>");
    content.Add("party/Popup.xml", R"(<node><TestPopup analyticsArgs="test, popup"/></node>)");
    // The count of automatic openings is kept in the preferences, so one left by another test
    // would use up the limit of 1.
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
  // A second Run while the event is on only moves its end, so "ready" isn't told again. Three
  // seconds are 30 frames, and the rest of the 45 leave time for the popup to close.
  Run(3);  // the server sends a new end
  Frames(45);
  EXPECT_EQ(seen, "ready party_popup -party_popup ended");
  EXPECT_EQ(Icons(), 0u);
  EXPECT_FALSE(event.IsRunning());

  // The count outlives the first run. With the limit of 1 used up, the lobby opens nothing this
  // time, while ShowPopup still works because it doesn't depend on the limit.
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
    // The event had 2 seconds, and 40 frames are 4. The icon goes on time, but the popup and the
    // "ended" wait until the hold is released at the end of this block.
    const auto hold = event.Hold();
    Frames(30);
    EXPECT_EQ(Icons(), 0u);
    EXPECT_EQ(seen, "ready party_popup");
  }
  Frames(5);
  EXPECT_EQ(seen, "ready party_popup -party_popup ended");
}

TEST_F(LiveEvents, LetTheProgramEndDuringAHold) {
  Run(10);
  Frames(5);
  // The hold outlives the world it came from. Ending it afterwards must neither throw nor report
  // anything.
  auto hold = event.Hold();
  event.End();
  World::Clear();
  EXPECT_NO_THROW(hold.End());
  EXPECT_THAT(Reported(), IsEmpty());
}

TEST_F(ProgramTest, TheFailingEndOfASubscriptionIsReported) {
  {
    // The function runs when the subscription is destroyed. An exception that got out of a
    // destructor would end the program, so it has to be caught and reported there.
    const Subscription failing([] { throw std::runtime_error("gone already"); });
  }
  EXPECT_THAT(Reported(), testing::Contains(testing::HasSubstr("gone already")));
}

TEST_F(LiveEvents, OpenOnePopupForEachVisitToTheLobbyWhateverTheServersLimit) {
  const auto flow = std::make_shared<VSLPopupFlow>(VSLPopupFlow{.rules = std::make_shared<VSLPopupRules>(VSLPopupRules{0, 0})});
  popups->OnLogin(std::make_shared<VSLPopupFlows>(VSLPopupFlows{flow, flow}));
  LiveEvent fair{{.name = "fair", .popupId = "fair_popup"}};
  fair.Run({.bundle_name = "party", .dialog_name = "Popup", .auto_show = true, .auto_show_limit = 1}, 100);
  Run(100);
  Frames(5);
  // Both events may open by themselves once. The first visit opens only the party's popup, and
  // closing it must not bring up the fair's. By the second visit the party has used its limit, so
  // the fair gets its turn. Going to the game in between makes the next lobby a new visit.
  for (const auto* expected : {"ready party_popup -party_popup", "ready party_popup -party_popup fair_popup -fair_popup"}) {
    GoTo(VSLScreensEnum::LOBBY);
    LobbyReady();
    ASSERT_TRUE(popups->IsShowingPopups());
    Front().ClosePopup();
    Frames(5);
    EXPECT_EQ(seen, expected);
    GoTo(VSLScreensEnum::GAME);
  }
}

TEST_F(LiveEvents, HaveNoIconAtAPrivateTable) {
  const auto news = [this] { event.Run({.bundle_name = "party", .table_icon_name = "Icon"}, 100); };
  news();
  Frames(5);
  events->InvokeVSLEvent(VSLOnGameUpdateEvent(true));
  // Fresh news at a private table must not bring the icon back. The update from an open table then
  // does so without another Run.
  news();
  EXPECT_FALSE(event.TableIcon());
  events->InvokeVSLEvent(VSLOnGameUpdateEvent(false));
  EXPECT_TRUE(event.TableIcon());
}

TEST_F(LiveEvents, TellOnceAtEachTableAndInTheLobbyThatTheirIconCame) {
  content.Add("party/TableIcon.xml", R"(<node><EventIcon label="." pill="." ring="." progress="." dot="."/><Text/><Image/></node>)");
  event.Run({.bundle_name = "party", .icon_name = "TableIcon", .table_icon_name = "TableIcon"}, 100);
  Frames(5);
  for (const auto& icon : {event.LobbyIcon(), event.TableIcon()}) icon->Get<EventIcon>()->Came.Add([this] { Seen("came"); });
  for (const auto* expected : {"ready came", "ready came came"}) {
    // Two updates from the same table count as one arrival. Only the sitout below makes the next
    // update count as a new table, hence one more "came" in each round.
    for (int i = 0; i < 2; ++i) events->InvokeVSLEvent(VSLOnGameUpdateEvent(false));
    EXPECT_EQ(seen, expected);
    events->InvokeVSLEvent(VSLOnSitoutEvent());
  }
  LobbyReady();
  // The lobby has already told its arrival, so neither this late answer nor the refresh may add a
  // fourth "came".
  events->InvokeVSLEvent(VSLOnSitoutEvent());  // the answer may come late
  event.Refresh();
  EXPECT_EQ(seen, "ready came came came");
}

TEST_F(LiveEvents, ShowTheIconThatTheServerWantsNow) {
  // An empty name takes the icon away from an event that keeps running, and naming it again brings
  // it back.
  for (const auto* icon : {"Icon", "", "Icon"}) {
    event.Run({.bundle_name = "party", .icon_name = icon}, 100);
    Frames(5);
    EXPECT_EQ(Icons(), *icon ? 1u : 0u);
  }
}

TEST_F(LiveEvents, DropContentOfAnEventGoneBy) {
  // Loading takes 10 frames and the event ends after 2, so the content arrives for nobody and
  // "ready" is never told.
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
  // The missing bundle is tried again without a new Run, so the icon appears within these 10
  // seconds.
  Frames(100);
  EXPECT_EQ(Icons(), 1u);
}

// An event that asks for itself. It runs for `secondsLeft`, if the server answers.
struct AskingEvent : ProgramTest {
  // The event is optional so that it can be built here, after Boot, and not with the other
  // members. The socket flag is static and would leak into other tests, which is why the
  // destructor resets it.
  AskingEvent() {
    Boot<Socket, VSLAssetFactoryService, VSLFeaturesToggleService>();
    party.emplace(LiveEvent::Kind{.name = "party", .renews = true});
    party->FetchWhileOn("party", [this] { return Fetch(); });
    VSLSocketIOHandler::IsSocketConnected = true;
  }
  ~AskingEvent() override { VSLSocketIOHandler::IsSocketConnected = false; }

  // Counts the request at once, before any delay, and reads the answer's settings after it. False
  // means that no answer came, which makes the event ask again. An answer with no seconds left
  // still returns true.
  Task<bool> Fetch() {
    ++asked;
    if (delay > 0) co_await Seconds(delay);
    if (answers) party->Run({.bundle_name = "party"}, secondsLeft);
    co_return answers;
  }
  void LogIn(const std::string& toggle = "enabled") {
    events->InvokeVSLEvent(VSLOnUserLoggedInEvent("7", {std::make_shared<FeatureToggleData>(FeatureToggleData{"party", toggle})}));
  }
  // Starts the count anew, so the result covers this span alone: 5.5 seconds are 55 frames.
  int AskedWithin(double seconds) {
    asked = 0;
    Frames(static_cast<int>(seconds * 10));
    return asked;
  }

  Content content{{{"party/Icon.xml", "<node/>"}}};
  std::optional<LiveEvent> party;
  int asked = 0;
  bool answers = true;
  double delay = 0;
  std::int64_t secondsLeft = 1000;
};

TEST_F(AskingEvent, AsksWhileItsToggleIsOnAndNotTooOften) {
  LogIn("disabled");
  EXPECT_EQ(AskedWithin(5), 0);
  answers = VSLSocketIOHandler::IsSocketConnected = false;
  LogIn();
  EXPECT_EQ(AskedWithin(5), 0);
  VSLSocketIOHandler::IsSocketConnected = true;
  // Unanswered fetches repeat with pauses, 4 in 10 seconds. One answer with 1000 seconds left then
  // stops them.
  EXPECT_EQ(AskedWithin(10), 4);
  answers = true;
  EXPECT_EQ(AskedWithin(10), 1);
  party->FetchAgain();
  // FetchAgain doesn't ask at once: the request comes between 20 and 40 seconds later.
  EXPECT_EQ(AskedWithin(20), 0);
  EXPECT_EQ(AskedWithin(20), 1);
  LogIn("disabled");
  EXPECT_EQ(AskedWithin(40), 0);
  LogIn();
  EXPECT_EQ(AskedWithin(1), 1);
}

TEST_F(AskingEvent, StaysAwayWhenItIsSwitchedOffDuringAFetch) {
  delay = 1;
  LogIn();
  // Half a second into a fetch that takes one, so the answer falls due after the toggle has gone
  // off.
  Frames(5);
  LogIn("disabled");
  Frames(20);
  EXPECT_EQ(asked, 1);
  EXPECT_FALSE(party->IsRunning());
}

TEST_F(AskingEvent, AsksRightAfterItsEndUntilTheAnswerHasTimeLeft) {
  VSLTimeManager::Instance()->StartTimer(100, "another", {}, {});  // all timers tick together
  // These 0.7 seconds put the login out of step with the timer already running. An end told on a
  // shared tick that comes too soon would set isEarly.
  Frames(7);
  secondsLeft = 5;
  LogIn();
  EXPECT_EQ(AskedWithin(0.3), 1);
  bool isEarly = false;
  party->TimeOver.Add([&] { isEarly |= ServerTimeService::CurrentServerDateTime() < party->EndTimeUtc(); });
  // Changed only after the first answer, which gave 5 seconds. The fetch after that end gets an
  // answer with no time left, so the event keeps asking until secondsLeft is 1000 again.
  secondsLeft = 0;
  EXPECT_EQ(AskedWithin(5.5), 1);
  EXPECT_FALSE(isEarly);
  EXPECT_EQ(AskedWithin(10), 3) << "with growing pauses";
  secondsLeft = 1000;
  EXPECT_EQ(AskedWithin(60), 1);
}

TEST_F(AskingEvent, RestsFromALogOutToTheNextLogin) {
  answers = false;
  LogIn();
  Frames(5);
  events->InvokeVSLEvent(VSLOnUserLogOutEvent());
  EXPECT_EQ(AskedWithin(20), 0);

  // Now the log out falls into the middle of a fetch. Its answer must be dropped, and the next
  // login has to ask afresh.
  answers = true;
  delay = 1;
  LogIn();
  Frames(5);
  events->InvokeVSLEvent(VSLOnUserLogOutEvent());
  Frames(10);
  EXPECT_FALSE(party->IsRunning()) << "the answer was for the player who left";
  LogIn();
  EXPECT_EQ(AskedWithin(2), 1);
  EXPECT_TRUE(party->IsRunning());
}

}  // namespace
}  // namespace Vostrel
