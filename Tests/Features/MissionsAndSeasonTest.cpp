// The missions and the season together, when answers are late, lost or refused and when things change behind the player's back.

#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Tutorials/VSLFtueStateManager.h"
#include "Features/Banners/BannerAction.h"
#include "Features/Friends/FriendResponses.h"
#include "Features/Missions/VSLDailyMissionsPopup.h"
#include "Features/Missions/VSLDailyMissionsWidget.h"
#include "Features/SeasonPass/SeasonPassPopups.h"
#include "Features/SeasonPass/VSLSeasonPassTabComponent.h"
#include "Tests/App/PaidActions.h"
#include "Tests/App/Purchases/PaidEarlier.h"

namespace Vostrel {
namespace {

using enum VSLMissionType;
using testing::ElementsAre;

// Drives the missions and season services of a played game against the practice server. The
// services are fetched anew on each call, so a test that starts to the lobby twice keeps no
// pointer from the first start.
struct MissionsAndSeason : PlayedGame {
  MissionsAndSeason() : PlayedGame("missions,season") {}

  static IVSLDailyMissionsService& Missions() { return *GetService<IVSLDailyMissionsService>(); }
  static IVSLSeasonPassService& Season() { return *GetService<IVSLSeasonPassService>(); }
  // Whether the condition holds within so many game seconds, which are fewer than any pause between two requests.
  static bool Within(double seconds, const std::function<bool()>& condition) {
    // The deadline is fixed once, when the lambda is made. Until ends on success as well as on
    // time running out, so the condition is asked once more at the end to tell the two apart.
    return Until([&, end = Clock::RealTime() + seconds] { return condition() || Clock::RealTime() > end; }) && condition();
  }
  // The scenario is set before the start, so it already covers the requests made on the way to the
  // lobby. Both features must be enabled before this returns true, since the tests read their
  // models straight away.
  bool Begin(JsonObject scenario = {}, bool knowsMissions = true) {
    With(std::move(scenario));
    if (!StartToLobby() || !Until([] { return Missions().IsEnabled() && Season().IsEnabled(); })) return false;
    GetService<IVSLPopupService>()->DestroyAll();
    // The tutorial is left unseen here, so the first opening of the popup brings it up. Otherwise
    // it is marked as seen, and the wait is needed because the update is only a request.
    if (!knowsMissions) return true;
    VSLFtueStateManager::RequestFTUEStateUpdate("DailyMissions", 1);
    return Until([] { return !VSLDailyMissionsModel::ShouldShowFtue(); });
  }
  bool FinishAll() {
    server.Tell("/practice/missions", JsonObject{{"tokens", 12}});
    // The server changes first and the game learns of it later, so a test may collect only once
    // the model itself counts three.
    return Until([] { return Missions().Model()->GetIndicatorCount() == 3; });
  }
  static Node* Popup() {
    const auto* popup = World::Find<VSLDailyMissionsPopup>();
    return popup ? &popup->GetNode() : nullptr;
  }
  static bool OpenPopup(VSLDailyMissionsPopupOpenState state = VSLDailyMissionsPopupOpenState::Default) {
    Missions().OpenDailyMissions(state);
    return Until([] { return Popup() != nullptr; });
  }
  // Nothing is checked for null on the way, so the missions tab must be open and both the card and
  // the named part must exist.
  static Node& Part(std::int32_t card, std::string_view name, VSLMissionType row = Regular) {
    return *World::Find<VSLDailyMissionsMissionsTabComponent>()->Mission(card, row)->GetNode().FindDescendant(name);
  }
  static bool Tap(std::int32_t card, std::string_view name) {
    // The part is looked up again on each try, since a card may change while waiting. The comma
    // runs one frame after a successful touch and still yields true; a failed touch runs no frame
    // here.
    return Until([=] { return TouchBelow(Part(card, name), name) && (Frames(1), true); });
  }
  static std::string TextOf(const Node& node) { return node.GetInChildren<Text>()->text; }
  void GrantPass() {
    // The purchase is reported as made earlier instead of going through the shop. It carries the
    // cashier id of the running season, so the season must be loaded before this is called.
    ReportPaidEarlier(kits, {.CashierId = Season().Model().Cashier().id,
                             .OfferId = 1,
                             .Sku = "season_pass",
                             .Source = VSLPurchaseSource::season_pass,
                             .Trigger = VSLPurchaseTrigger::season_pass});
  }
};

TEST_F(MissionsAndSeason, OnlyAsManyExtraMissionsAreOfferedAsCanBeBought) {
  ASSERT_TRUE(Begin() && FinishAll() && OpenPopup()) << Story();
  EXPECT_NE(TextOf(*Popup()->FindDescendant("timerView")), "5h 3m 12s") << "the template's";
  // Only the days are compared, because the smaller units run on while the test does.
  EXPECT_EQ(TextOf(*Popup()->FindDescendant("_seasonPassTimer")).substr(0, 3), "27d");
  // Card 2 has a single mission for the day, while cards 1 and 0 each have one more behind the
  // first. That makes five collects: one, two and two.
  for (const int card : {2, 1, 1, 0, 0}) {  // until all three are empty, the last one first
    server.Tell("/practice/missions", JsonObject());
    // The title is kept from before the collect, as its change is the sign that the card has moved
    // on to its next mission or to an empty place.
    const auto title = Missions().Model()->Find(card, Regular)->title.ToString();
    ASSERT_TRUE(Until([=] { return Missions().Model()->Find(card, Regular)->finished; }) && Tap(card, "_collectButton")) << Story();
    ASSERT_TRUE(Until([=] { return Missions().Model()->Find(card, Regular)->title.ToString() != title; })) << Story();
    Wait(2);
  }
  const auto offered = [] {
    std::string places;
    for (int card = 0; card < 3; ++card) places += Part(card, "_purchaseButton").IsActiveInHierarchy() ? std::to_string(card) : "";
    return places;
  };
  // All three places are empty but only two extra missions are to be had, so the first two places
  // offer one and place 2 does not. Buying at place 1 uses up one of the two, which leaves the
  // offer at place 0 alone.
  EXPECT_EQ(offered(), "01");
  ASSERT_TRUE(Tap(1, "_purchaseButton")) << Story();
  EXPECT_TRUE(Within(10, [&] { return offered() == "0"; })) << offered();
}

TEST_F(MissionsAndSeason, ThePremiumMissionsFollowThePass) {
  ASSERT_TRUE(Begin()) << Story();
  GrantPass();
  ASSERT_TRUE(Until([] { return Season().HasPass(); })) << Story();
  // Asked without any further wait: the lock has to open in the same moment as the season reports
  // the pass.
  EXPECT_FALSE(Missions().Model()->IsLocked(Premium));
  EXPECT_TRUE(Within(5, [] { return World::Find<VSLSeasonPassCollectPopup>() != nullptr; })) << "he is thanked";
  GetService<IVSLPopupService>()->DestroyAll();

  ASSERT_TRUE(OpenPopup()) << Story();
  // The season has 27 days and some hours left, so 29 days lead past its end while the popup is
  // open. The wait asks for an enabled season without a pass, so a season that is merely gone does
  // not count.
  server.Tell("/practice/clock", {{"days", 29}});
  ASSERT_TRUE(Until([] { return Season().IsEnabled() && !Season().HasPass(); })) << Story();
  EXPECT_TRUE(Missions().Model()->IsLocked(Premium));
}

TEST_F(MissionsAndSeason, TheSeasonIsAskedAboutAfterACollectWithoutAnswer) {
  ASSERT_TRUE(Begin() && FinishAll()) << Story();
  // Only the first answer is cut off, so whatever the game asks afterwards is answered as usual.
  With({{"daily_missions_collect", {{"cut", true}, {"times", 1}}}});
  Missions().CollectRequest(0, Regular, {});
  // Both must hold at the same time: the season stands at milestone index 2 and card 0 has an
  // unfinished mission again. The collect's own answer brought neither, so the game has to have
  // asked for them.
  EXPECT_TRUE(Within(25, [] { return Season().GetCurrentMilestoneIndex() == 2 && !Missions().Model()->Find(0, Regular)->finished; }));
}

TEST_F(MissionsAndSeason, APopupOpenedAgainFollowsASlowCollect) {
  ASSERT_TRUE(Begin() && FinishAll() && OpenPopup()) << Story();
  With({{"daily_missions_collect", {{"delay", 5000}}}});
  ASSERT_TRUE(Tap(0, "_collectButton")) << Story();
  GetService<IVSLPopupService>()->DestroyAll();
  // One very short frame lets the old popup go while nearly all of the five seconds' delay is
  // still ahead, so the collect is under way when the new popup opens.
  Frames(1, 0.01);
  ASSERT_TRUE(OpenPopup()) << Story();
  // The new popup was never tapped, so it can know of the running collect only from state that
  // outlives the old one.
  EXPECT_TRUE(Part(0, "_loadingContainer").IsActive());
  EXPECT_TRUE(Within(20, [] { return TextOf(Part(0, "_headlineText")) == "Play 25 hands"; }));
  EXPECT_FALSE(Part(0, "_loadingContainer").IsActive());
}

TEST_F(MissionsAndSeason, TheNextDayComesRightAfterMidnightAndPaysWhatWasFinished) {
  constexpr std::int64_t kDay = 86'400;
  // Moves the clock to twenty seconds before midnight UTC. At 10:00:00, 36,000 seconds of the day
  // are gone, so it moves on by 86,400 - 36,000 - 20 = 50,380 seconds, to 23:59:40. In the last
  // twenty seconds of a day the value is negative. It has to come before Begin, so that the game
  // loads its missions with the day nearly over.
  server.Tell("/practice/clock", {{"seconds", kDay - Clock::UtcMs() / 1000 % kDay - 20}});
  ASSERT_TRUE(Begin() && FinishAll() && OpenPopup()) << Story();
  const auto chips = Owned()["chips"];
  ASSERT_LT(Missions().SecondsLeft(), 21);
  // The countdown may be seen at zero or may already have jumped to the new day between two looks,
  // so either ends the wait.
  ASSERT_TRUE(Until([] { return Missions().SecondsLeft() == 0 || Missions().SecondsLeft() > 20; }));
  // More than half a day left can only be the new day's countdown, and the cards must have stopped
  // loading as well.
  EXPECT_TRUE(Within(3, [] { return Missions().SecondsLeft() > kDay / 2 && !Part(0, "_loadingContainer").IsActive(); }));
  // Nothing was tapped here, yet the chips rise by 30,000, the same sum MissionsTest sees after
  // collecting cards 0 and 1 by hand.
  EXPECT_TRUE(Within(5, [=] { return Owned()["chips"] == chips + 30'000; }));
}

TEST_F(MissionsAndSeason, ARefusedPrizeIsToldAndASeasonSwitchedOffGoes) {
  ASSERT_TRUE(Begin() && OpenPopup(VSLDailyMissionsPopupOpenState::SeasonPassView)) << Story();
  With({{"season_pass_collect", {{"refuse", {{"code", 5}, {"message", "No"}}}}}});
  ASSERT_TRUE(Press("collectPrizesButton")) << Story();
  EXPECT_TRUE(Within(10, [] { return Touch("alertCloseButton"); }));
  server.Tell("/practice/features", {{"season_pass", "disabled"}});
  // Waits for the season tab alone to go and asks nothing about the popup around it.
  EXPECT_TRUE(Within(10, [] { return !World::Find<VSLSeasonPassTabComponent>(); }));
}

TEST_F(MissionsAndSeason, ABannerOpensTheSeasonAtTheNextMilestone) {
  ASSERT_TRUE(Begin()) << Story();
  server.Tell("/practice/season", {{"tokens", 500}});
  // The tokens were told to a server whose game was already running; the second start makes the
  // game load the season with them.
  ASSERT_TRUE(Begin()) << Story();
  Season().CollectPrizes();
  ASSERT_TRUE(Until([] { return !Season().Model().HasPrizesToCollect(); }) && OpenPopup(VSLDailyMissionsPopupOpenState::SeasonPassView))
      << Story();
  Wait(1);
  const auto steps = World::FindAll<VSLSeasonPassRewardStepComponent>();
  const auto next = std::ranges::find_if(steps, [](const auto* step) { return step->GetNode().FindDescendant("highlighter")->IsActive(); });
  ASSERT_NE(next, steps.end());
  // The centre of the highlighted step is taken to world coordinates and must lie more than 100
  // units inside both screen edges, which shows that the list has scrolled to it.
  const float x = (*next)->GetNode().ToWorld()((*next)->GetNode().GetRect().Center()).x;
  EXPECT_TRUE(x > 100 && x < World::ScreenSize().x - 100) << x;

  // Two collect answers are fed straight into the flow, 0.2 seconds apart and without the server.
  // From index 3 these would be milestones 4 and 5, and the highlight must end on step 5 although
  // the second answer follows so closely on the first.
  const auto latest = Season().GetCurrentMilestoneIndex() + 2;
  for (int milestone = latest - 1; milestone <= latest; ++milestone, Wait(0.2)) {
    VSLDailyMissionsMissionCollectResponse collected;
    collected.season_pass_progress = {.current_milestone = milestone, .balance = Season().GetSeasonTokenBalance()};
    Missions().OnCollectResponseFlow.SafeInvoke(collected);
  }
  Wait(2);
  // The steps were gathered before the answers came and are used again by index, so the list must
  // not be rebuilt in between.
  EXPECT_TRUE(steps.at(latest)->GetNode().FindDescendant("highlighter")->IsActive()) << "one mission after the other";

  Input::Tap(*Popup()->FindDescendant("SeasonHeader")->FindDescendant("track"));
  Frames(1);
  EXPECT_TRUE(Popup()->Find("card")->Find("tooltip")->IsActive());

  VSLDailyMissionsMissionCollectResponse last;
  // A current milestone equal to the number of milestones leaves none ahead, so the popup for
  // buying the pass opens with nothing to list.
  last.season_pass_progress = {.current_milestone = Season().GetMilestoneCount()};
  Missions().OnCollectResponseFlow.SafeInvoke(last);
  Input::Tap(*Popup()->FindDescendant("purchasePassButton"));
  ASSERT_TRUE(Until([] { return Shows("ctaButton"); })) << Story();
  EXPECT_FALSE(Shows("ahead")) << "an empty list of prizes";
}

TEST_F(MissionsAndSeason, APrizeLeftAfterTheTutorialIsOffered) {
  ASSERT_TRUE(Begin({}, false) && OpenPopup()) << Story();
  Wait(1);
  GrantPass();
  ASSERT_TRUE(Until([] {
    // The tutorial is looked for on each try and skipped whenever it is there, until the popup for
    // collecting comes up.
    if (auto* tutorial = World::Find<VSLDailyMissionsFtueController>()) tutorial->OnSkipClicked();
    return World::Find<VSLSeasonPassCollectPopup>() != nullptr;
  })) << Story();
  Wait(1);
  // Closed without collecting, so the prize is still owed and the missions popup has to offer it.
  World::Find<VSLSeasonPassCollectPopup>()->OnCloseClicked();
  EXPECT_TRUE(Within(3, [] { return Popup()->FindDescendant("collectButton")->IsActiveInHierarchy(); }));
  EXPECT_TRUE(Within(5, [] { return !Popup()->FindDescendant("premiumLock")->IsActive(); })) << "he has bought the pass meanwhile";
}

TEST_F(MissionsAndSeason, UnshownPrizesDoNotWaitForTheNextPlayer) {
  ASSERT_TRUE(Begin()) << Story();
  server.Tell("/practice/clock", {{"days", 29}});
  // The season's request stays without an answer for the whole second start, so the game reaches
  // the lobby not knowing how the season ended. The silence is lifted only just before the players
  // change.
  With({{"get_season_pass_data", {{"silent", true}}}});
  ASSERT_TRUE(StartToLobby()) << Story();
  With({});
  GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnUserLogOutEvent());
  GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnUserLoggedInEvent("7001", {}));
  ASSERT_TRUE(Until([] { return Season().IsEnabled(); })) << Story();
  EXPECT_FALSE(Within(5, [] { return World::Find<VSLSeasonPassEndedPopup>() != nullptr; }));
}

// On a first start the season's content is the last to arrive.
TEST_F(MissionsAndSeason, ASeasonThatComesLateIsShownAndExplained) {
  With({{"/AssetBundles/Android/season_pass+1", {{"delay", 9000}}}});
  ASSERT_TRUE(StartToLobby() && Until([] { return Missions().IsEnabled(); })) << Story();
  GetService<IVSLPopupService>()->DestroyAll();
  ASSERT_TRUE(OpenPopup()) << Story();
  // Makes sure the popup really was open before the season arrived; otherwise the header below
  // would prove nothing.
  ASSERT_FALSE(Season().IsEnabled());
  ASSERT_TRUE(Until([] { return Season().IsEnabled(); })) << Story();
  Wait(2);
  EXPECT_TRUE(Shows("SeasonHeader"));
  int steps = 0;
  // The limit of nine only stops a tutorial that would not end. One of six steps leaves the loop
  // with its controller gone and the count at 6.
  for (; steps < 9 && World::Find<VSLDailyMissionsFtueController>(); ++steps, Wait(1)) {
    World::Find<VSLDailyMissionsFtueController>()->OnNextClicked();
  }
  EXPECT_EQ(steps, 6);
}

TEST_F(MissionsAndSeason, WhatWasCollectedIsForgottenBehindAWindow) {
  ASSERT_TRUE(Begin() && FinishAll()) << Story();
  const Ref button = &World::Find<VSLDailyMissionsIndicatorHolder>()->GetNode();
  const auto isInvited = [&] { return button->FindDescendant("collectObject")->IsActive(); };
  ASSERT_TRUE(Until(isInvited)) << Story();
  // The button is switched off while the missions are collected, as it would be behind a window,
  // so it has to find the new state when it is switched on again.
  button->SetActive(false);
  for (int card = 0; card < 3; ++card) Missions().CollectRequest(card, Regular, {});
  ASSERT_TRUE(Until([] { return !Missions().HasMissionToCollect(); })) << Story();
  button->SetActive(true);
  Wait(10);
  EXPECT_FALSE(isInvited());
}

TEST_F(MissionsAndSeason, ABannerNamesThePageInAnyCaseOrByNumber) {
  ASSERT_TRUE(Begin()) << Story();
  for (const auto& [extra, isInfo] : {std::pair{"infoscreen", true}, {"2", true}, {"Default", false}}) {
    VSLBannerInfo banner;
    // The banner is read from JSON rather than filled in by hand, so the parsing of the page's
    // name is tested along with the action.
    VSLJsonParsers::Default().ReadJson(JsonObject{{"extra", {{"action_type", "open_daily_missions"}, {"action_extra", extra}}}}, banner);
    BannerAction::Find(banner)->run(banner);
    ASSERT_TRUE(Until([] { return Popup() != nullptr; })) << Story();
    EXPECT_EQ(Shows("infoScreen"), isInfo) << extra;
    GetService<IVSLPopupService>()->DestroyAll();
    // One frame lets the destroyed popup go, so the next round cannot take it for its own.
    Frames(1);
  }
}

TEST_F(MissionsAndSeason, NoticesShowTheLatestProgressAfterFinishedMissionsAndPeople) {
  ASSERT_TRUE(Begin()) << Story();
  auto& dialogs = *DialogsManager::Instance();
  std::vector<std::string> told;
  // Notices are recorded as they close, so the list gives the order in which they were shown.
  dialogs.ToasterClosedEvent.Add([&](VSLDialogsEnum type) { told.push_back(EnumName(type)); });
  dialogs.ShowDialog(VSLDialogsEnum::change_country);  // notices wait behind it
  for (int hands = 1; hands <= 3; ++hands) server.Tell("/practice/missions", JsonObject{{"part", 0.1}});
  ASSERT_TRUE(Until([] { return Missions().Model()->Find(0, Regular)->progress == 3; })) << Story();
  // The missions' notices are given time to queue up first, so the friend's notice is the last to
  // join and owes its later place to rank, not to arrival.
  Wait(3);
  dialogs.AddToasterToQueue(VSLDialogsEnum::friend_request_accepted, FriendNoticeResponse{.from = "7", .avatar = "3", .name = "Amelia"});
  dialogs.CloseDialogByType(VSLDialogsEnum::change_country);
  constexpr auto progress = VSLDialogsEnum::daily_missions_progress_toaster;
  ASSERT_TRUE(UntilShown(progress));
  const auto* first = dialogs.GetDialogIfShowing(progress)->Data.As<VSLDailyMissionsMissionProgressUpdate>();
  // Three updates were joined into one notice, from the progress before the first hand to the
  // latest, 0 to 3. This mission is finished, which puts it ahead of the friend's notice.
  EXPECT_EQ(std::pair(first->old_progress, first->mission.progress), std::pair(0l, 3l));
  EXPECT_TRUE(first->mission.finished);
  Wait(25);
  // The finished mission comes first, then the friend, then the two missions still under way: one
  // notice for each mission in spite of three updates.
  EXPECT_THAT(told, ElementsAre(EnumName(progress), "friend_request_accepted", EnumName(progress), EnumName(progress)));
  // The handler holds a reference to a local list, while the dialogs manager is a shared instance,
  // so it must be removed before the list goes.
  dialogs.ToasterClosedEvent.Clear();

  dialogs.ShowDialog(VSLDialogsEnum::change_country);
  server.Tell("/practice/missions", JsonObject{{"part", 0.1}});
  Wait(3);
  ASSERT_TRUE(OpenPopup()) << Story();
  dialogs.CloseDialogByType(VSLDialogsEnum::change_country);
  // The comma drops the result of the touch: only the popup's absence ends the wait, and the
  // button is touched again until then.
  ASSERT_TRUE(Until([] { return Touch("_closeButton"), !Popup(); })) << Story();
  EXPECT_FALSE(Within(5, [&] { return dialogs.IsShowing(progress); })) << "he has read it there";
}

}  // namespace
}  // namespace Vostrel
