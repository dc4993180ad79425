/*
 * Follows single popups and alerts from request to closing, with the loading, transitions, back
 * key and screen changes on the way. Most tests add requests to the queue, act on the popup in
 * front and compare seen, where "a" is an opening and "-a" a closing. The alert tests send events
 * instead; the manager in their fixture turns these into popups, and the tests press buttons and
 * read texts on the result.
 */
#include "Core/Popups/VSLAlertsManager.h"
#include "Core/Popups/VSLGenericAlertPopup.h"
#include "Core/Popups/VSLLayeringManager.h"
#include "Engine/Data/Serializer.h"
#include "Tests/Core/Popups/Popups.h"

namespace Vostrel {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;

using Popups = PopupsTest;

TEST_F(Popups, ComeFromBundles) {
  content.framesToLoad = 3;
  popups->AddPopupToDisplayQueue(Request("a", "album/Main"));
  popups->AddPopupToDisplayQueue(Request("b", "album/Main"));
  // Dropped as a repeat, although the first request for a has not opened anything yet.
  popups->AddPopupToDisplayQueue(Request("a", "album/Main"));  // both are still loading
  popups->AddPopupToDisplayQueue(Request("c", "album/Missing"));
  popups->AddPopupToDisplayQueue(Request("d", "nowhere/Main"));
  popups->AddPopupToDisplayQueue(Request("e", "bare"));
  Frames(8);
  Front().ClosePopup();
  // Already b: it opens as soon as a closes, with no frame between. The requests that fail to load
  // don't hold up the queue.
  Front().ClosePopup();
  EXPECT_EQ(seen, "a -a b -b");
  EXPECT_THAT(Reported(), Contains(EndsWith("failded to load asset nowhere/Main. Popup can not be shown")));
  EXPECT_THAT(Reported(), Contains(EndsWith("Failed to load popup e -- bare")));
  EXPECT_FALSE(popups->IsShowingPopups());
}

TEST_F(Popups, CloseAfterTheirTransition) {
  int closed = 0;
  const auto request = Request("a", "slow");
  request->CloseActions.Add([&] { ++closed; });
  popups->AddPopupToDisplayQueue(request);
  // Comes during the opening transition and has no effect: six frames later the popup is still
  // there.
  Front().ClosePopup();
  Frames(6);
  EXPECT_EQ(seen, "a");
  Front().ClosePopup();
  // The second call falls into the closing transition and must not run the close actions twice.
  Front().ClosePopup();
  EXPECT_EQ(closed, 0);
  Frames(6);
  EXPECT_EQ(seen, "a -a");
  EXPECT_EQ(closed, 1);
}

TEST_F(Popups, LeaveWithTheScreenAlsoWhileTheyOpen) {
  popups->AddPopupToDisplayQueue(Request("a", "slow"));
  GoTo(VSLScreensEnum::GAME);
  Frames(10);
  EXPECT_EQ(seen, "a -a");
}

TEST_F(Popups, MayCloseWhileTheyOpen) {
  const auto request = Request("a");
  request->ToDirectPageID = "page";
  // Closes the popup from inside its own opening. Its opening is then never noted, only "-a", and
  // the queue must still go on to b.
  request->OpenActions.Add([&] { popups->ActivePopups().back()->OnRelogin(); });
  popups->AddPopupToDisplayQueue(request);
  popups->AddPopupToDisplayQueue(Request("b"));
  EXPECT_EQ(seen, "-a b");
}

TEST_F(Popups, TheFrontOneAnswersTheBackKey) {
  popups->AddPopupToDisplayQueue(Request("a"));
  auto over = Request("b");
  over->CanBeShownWithOtherPopups = true;
  popups->AddPopupToDisplayQueue(over);
  auto& popup = dynamic_cast<TestPopup&>(Front());
  // On this page the popup keeps the back key to itself, so neither it nor the one behind it
  // closes.
  popup.OnPopupPageEnter("closable");
  PressBack();
  EXPECT_EQ(seen, "a b");
  popup.OnPopupPageEnter("other");
  PressBack();
  EXPECT_EQ(seen, "a b -b");
  PressBack();
  EXPECT_EQ(seen, "a b -b -a");
}

TEST_F(Popups, IgnorePressesWhileBlocked) {
  popups->AddPopupToDisplayQueue(Request("a"));
  Front().StartRoutine(Front().BlockUiForSeconds(2));
  PressBack();
  // 1.9 of the 2 blocked seconds, so the next press is still ignored; three more frames make 2.2.
  Frames(19);
  PressBack();
  EXPECT_EQ(seen, "a");
  Frames(3);
  PressBack();
  EXPECT_EQ(seen, "a -a");
}

TEST_F(Popups, LeaveNothingBehind) {
  const auto nodes = [] {
    std::size_t count = 0;
    // Inactive nodes are counted too, as a popup that is only hidden would be a leak as well.
    for (const auto& root : World::Roots()) root->ForEach([&](Node&) { ++count; }, Inactive::Included);
    return count;
  };
  popups->AddPopupToDisplayQueue(Request("first", "slow"));
  Front().OnRelogin();
  Frames(2);
  // Counted after a first popup has come and gone, so that whatever is made once and kept doesn't
  // look like a leak.
  const auto before = nodes(), routines = Routines::Count();
  for (int i = 0; i < 1000; ++i) {
    popups->AddPopupToDisplayQueue(Request("a", i % 2 ? "slow" : "plain"));
    Front().OnRelogin();
    // Ten popups open and close for each frame, half of them with a transition that is cut short.
    if (i % 10 == 0) Frames(1);
  }
  Frames(2);
  EXPECT_EQ(nodes(), before);
  EXPECT_EQ(Routines::Count(), routines);
}

TEST_F(Popups, PrioritiesFollowTheServer) {
  using enum VSLPopupPriorityCategory;
  VSLPopupFlows flows;
  JsonSerializer().Read(R"({"login_flow_data": {"priorities": {"Daily Bonus": 300, "out of currency": 7, "Chess": 1},
                            "rules": {"max_popups": -1, "delay": 2}},
                            "back_from_game_flow_data": {"priorities": {"Vault": 10}}})",
                        flows);
  popups->OnLogin(std::make_shared<VSLPopupFlows>(flows));
  // Neither empty flows nor null may wipe out the priorities received before.
  popups->OnLogin(std::make_shared<VSLPopupFlows>());
  popups->OnLogin(nullptr);
  const auto priorities = [this] {
    std::vector<int> all;
    for (const auto category : {DailyBonus, OutOfCurrency, Vault, Blocked, VSLPopupPriorityCategory(99)}) {
      all.push_back(popups->GetCategoryPriority(category));
    }
    return all;
  };
  // The names match whatever their case and spaces: "out of currency" sets OutOfCurrency. Vault
  // isn't in the login flow and keeps its default of 60; a category that isn't known gets 1.
  EXPECT_THAT(priorities(), ElementsAre(300, 7, 60, -1, 1));
  GoTo(VSLScreensEnum::GAME);
  // The flow for coming back from a game replaces the first one as a whole: Vault is now 10, and
  // the two others fall back to their defaults of 150 and 1.
  EXPECT_THAT(priorities(), ElementsAre(150, 1, 10, -1, 1));
  EXPECT_THAT(Logged(), Contains("Unknown popup priority category: Chess"));
  EXPECT_THAT(Logged(), Contains(EndsWith("received rules.max_popups == -1. Adjusted as unlimited.")));
}

// ---- Main canvas

TEST_F(Popups, MoveToANewMainCanvas) {
  // Needs the built assets, because the canvas template comes from there.
  Assets::Open(std::filesystem::path(SOURCE_DIR) / "build/assets/Resources");
  Node& first = Assets::Load<Node>("Prefabs/MainCanvas")->Copy();
  popups->AddPopupToDisplayQueue(Request("a", "album/Main"));
  Frames(5);
  Node& popup = Front().GetNode();
  EXPECT_TRUE(popup.IsChildOf(first));

  popups->TryReplaceMainCanvas();  // there is none
  Frames(5);
  // A canvas that can't be loaded leaves the old one and its popup in place.
  EXPECT_TRUE(popup.IsChildOf(first));
  EXPECT_THAT(Reported(), Contains(EndsWith("Failed to load asset MainCanvas from bundle layering_system_1")));

  content.Add("layering_system_1/MainCanvas.xml", R"(<use template="Prefabs/MainCanvas"/>)");
  popups->TryReplaceMainCanvas();
  Frames(5);
  // The open popup is moved over and not made again; the old canvas goes, so just one layering
  // manager is left.
  EXPECT_TRUE(popup.IsChildOf(popups->MainCanvas()->LayeringObject()));
  EXPECT_FALSE(popup.IsRetired());
  EXPECT_EQ(World::FindAll<VSLLayeringManager>().size(), 1u);
  // The popup also has to outlive a change of scene.
  World::BeginScene("next");
  EXPECT_FALSE(popup.IsRetired());
}

// ---- Alerts

struct Alerts : PopupsTest {
  Alerts() { Assets::Open(std::filesystem::path(SOURCE_DIR) / "build/assets/Resources"); }
  // Takes the event by value because it sets the restart flag on it. The frames give the alert
  // time to open.
  void Raise(VSLOnAlertEvent event, bool forceRestart = false) {
    event.ForceRestartAlert = forceRestart;
    events->InvokeVSLEvent(event);
    Frames(5);
  }
  std::string Shown() {
    std::string texts;
    // Joins the texts with bars, such as "Hello|Ok", so an empty title or a missing button can be
    // seen in one comparison.
    for (const auto* text : Front().GetNode().GetAllInChildren<Text>()) (texts += texts.empty() ? "" : "|") += text->text;
    return texts;
  }
  void Press(std::string_view button) { Front().GetNode().FindDescendant(button)->Get<Button>()->Click(); }
  VSLAlertsManager manager;
  std::string done;
  // Each call adds a word to done, which shows both the order and any call made twice.
  Callback<> next{[this] { done += "next "; }}, close{[this] { done += "close "; }};
};

TEST_F(Alerts, ShowWhatTheyHaveToTell) {
  Raise(VSLOnAlertEvent({"", "Hello"}));
  // The same text while the first is open adds no second alert, as the single pair in seen shows
  // at the end.
  Raise(VSLOnAlertEvent({"", "Hello"}));
  EXPECT_EQ(Shown(), "Hello|Ok");
  Press("alertCloseButton");
  Frames(5);
  Raise(VSLOnAlertEvent({"Table", "Leave?", "Stay", "Leave"}, VSLAlertPopupType::Generic, next, close), true);
  EXPECT_EQ(Shown(), "Table|Leave?|Stay|Leave");
  Press("actionButton");
  // The first press decides: neither a second one nor the close button may call anything during
  // closing.
  Press("actionButton");
  Press("alertCloseButton");
  Frames(5);
  EXPECT_EQ(done, "next ");
  EXPECT_EQ(seen, "general -general general -general");
}

TEST_F(Alerts, OnlyTheSameTextAgainTellsNothingNew) {
  Callback<> raiseAnother([this] { events->InvokeVSLEvent(VSLOnAlertEvent({"", "Failed"})); });
  Raise(VSLOnAlertEvent({"", "Try?", "", "Yes"}, VSLAlertPopupType::Generic, raiseAnother));
  // Has the same text but other callbacks. No second alert opens, and the empty action here
  // doesn't remove the first one: the press below still raises "Failed".
  Raise(VSLOnAlertEvent({"", "Try?", "", "Yes"}, VSLAlertPopupType::Generic, {}, close));
  EXPECT_EQ(popups->ActivePopups().size(), 1u);
  Press("actionButton");
  Frames(5);
  EXPECT_EQ(done, "") << "he didn't choose to close it";
  EXPECT_EQ(Shown(), "Failed|Ok");
  Raise(VSLOnAlertEvent({"", "Other"}));
  Raise(VSLOnAlertEvent({"", "Other"}, VSLAlertPopupType::Generic, {}, close));
  EXPECT_EQ(Shown(), "Other|Ok");
  Press("alertCloseButton");
  // The first "Other" had no close callback, so the one called here came with the repeat.
  EXPECT_EQ(done, "close ");
}

TEST_F(Alerts, BackCountsAsCloseWhenAsked) {
  const auto raise = [&](bool inBack) { Raise(VSLOnAlertEvent({"", "a"}, VSLAlertPopupType::Error, next, close, inBack)); };
  raise(false);
  PressBack();
  Frames(5);
  EXPECT_EQ(done, "");
  // With the last flag set, the back key counts as the close button. Two presses give one call,
  // and it comes only after the closing frames.
  raise(true);
  PressBack();
  PressBack();
  EXPECT_EQ(done, "");
  Frames(5);
  EXPECT_EQ(done, "close ");
}

TEST_F(Alerts, ARestartCantBeDismissed) {
  Raise(VSLOnAlertEvent({"", "a"}, VSLAlertPopupType::Error));
  Raise(VSLOnAlertEvent({"", "b", "", "Restart"}, VSLAlertPopupType::Error, next), true);
  EXPECT_EQ(Shown(), "b|Restart");
  PressBack();
  Frames(5);
  // Both alerts are still there: the back key closes neither the restart nor the one behind it.
  EXPECT_EQ(popups->ActivePopups().size(), 2u);
  Press("actionButton");
  Frames(5);
  EXPECT_EQ(done, "next ");
  // With the restart gone, the alert that lay behind it is in front again.
  EXPECT_EQ(Shown(), "a|Ok");
}

}  // namespace
}  // namespace Vostrel
