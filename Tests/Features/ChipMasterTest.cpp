/*
 * Plays the chipmaster event in the whole game against the test server, from buy-in through the
 * live ranking to the claim of a prize. The tests move the event by telling the server what
 * happened or by changing its answers, wait until the service reports the new state, and then read
 * or press the popups. Join brings a player to the open ranking, where several tests begin. Views
 * come and go on their own, so they are searched for again at each step instead of being kept.
 */
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Preferences.h"
#include "Engine/UI/Canvas.h"
#include "Features/ChipMaster/VSLChipmasterBuyinPopup.h"
#include "Features/ChipMaster/VSLChipmasterIconComponent.h"
#include "Features/ChipMaster/VSLChipmasterLeaderboardPopup.h"
#include "Features/ChipMaster/VSLChipmasterOvertakeToaster.h"
#include "Tests/Features/Store/Shopping.h"

namespace Vostrel {
namespace {

struct ChipMasterTest : ShoppingTest {
  ChipMasterTest() : ShoppingTest("chipmaster") {
    // Nothing that an earlier test stored may be found here, since one of the tests is about what
    // an earlier run leaves behind.
    Preferences::DeleteAll();
    server.Scenario({{"get_pending_rewards", {{"merge", {{"rewards_per_source", JsonArray()}}}}},
                     {"banners", {{"replace", {{"banners", JsonArray()}}}}}});
    SignedIn();
  }
  static IVSLChipmasterService& Service() { return *GetService<IVSLChipmasterService>(); }
  // The settings are asked for first, so that a service which has none yet counts as not ready and
  // its status isn't read.
  static bool UntilState(VSLChipmasterEventState state) {
    return Until([=] { return Service().LocalSettings() && Service().Status()->state == state; });
  }
  void Win(std::int64_t chips) { server.Tell("/practice/chipmaster", {{"chips", chips}}); }
  static std::string Shown(const Component& view, std::string_view label) {
    return view.GetNode().FindDescendant(label)->Get<Text>()->text;
  }
  // The 30000 chips are what takes him from buy_in to live. The steps depend on each other, so the
  // first that fails ends it with false.
  bool Join() {
    if (!EnterLobby() || !UntilState(VSLChipmasterEventState::buy_in)) return false;
    Win(30000);
    return UntilState(VSLChipmasterEventState::live) && Open();
  }
  // True as soon as the popup exists, which may be before its rows have arrived. Tests that read
  // the rows wait for a label as well.
  static bool Open() {
    Service().ShowChipmasterPopup();
    return Until([] { return Ranking() != nullptr; });
  }
  static VSLChipmasterLeaderboardPopup* Ranking() { return World::Find<VSLChipmasterLeaderboardPopup>(); }
  // This row is a node of its own beside those under rows. The ranking must be open, as nothing
  // here checks for null.
  static Node& OwnRow() { return *Ranking()->GetNode().FindDescendant("fakePlayerEntry"); }
  // The wait also ends when the ranking closes, since its row can't be read then. The last check
  // turns that case into false.
  static bool OwnRowShows(const std::string& earned) {
    const auto shows = [&] { return OwnRow().IsActive() && OwnRow().FindDescendant("earnedLabel")->Get<Text>()->text == earned; };
    return Until([&] { return !Ranking() || shows(); }) && Ranking();
  }
  static std::int64_t Chips() { return VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips); }
  // Presses a button until its view has closed, as the view ignores presses while it opens.
  template <class T>
  static bool Press(std::string_view button) {
    // Without this wait a view that hasn't opened yet would be taken for one that has closed.
    if (!Until([] { return World::Find<T>() != nullptr; })) return false;
    return Until([=] {
      if (!World::Find<T>()) return true;
      auto* node = World::Find<T>()->GetNode().FindDescendant(button);
      // Tapping again at each poll is harmless to the result, because success is measured by the
      // view being gone and not by the number of taps.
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
  // Gives the ranking three seconds to open by itself, which it must not do here.
  Wait(3);
  EXPECT_FALSE(Ranking()) << "in the lobby it is opened by a tap";
  ASSERT_TRUE(Open() && Press<VSLChipmasterLeaderboardPopup>("_closeButton")) << Story();

  const auto before = Service().Status()->position;
  Win(300000);
  ASSERT_TRUE(Until([] { return World::Find<VSLChipmasterOvertakeToaster>() != nullptr; })) << Story();
  // A smaller position is a better rank.
  EXPECT_LT(Service().Status()->position, before);
  EXPECT_THAT(Shown(*World::Find<VSLChipmasterOvertakeToaster>(), "title"), testing::StartsWith("You passed "));

  server.Tell("/practice/chipmaster/end", JsonObject());
  ASSERT_TRUE(UntilState(VSLChipmasterEventState::current_finished)) << Story();
  // Read after the event has ended and before the claim, so the difference is the prize alone.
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
  EXPECT_TRUE(Until([] { return DialogsManager::Instance()->IsShowing(VSLDialogsEnum::permissions_loop); }))
      << "the first step to any table" << Story();
}

// The server leaves the looks out when the client has them.
TEST_F(ChipMasterTest, ItComesBackWithTheLooksOfAnEarlierRun) {
  ASSERT_TRUE(EnterLobby()) << Story();
  ASSERT_TRUE(UntilState(VSLChipmasterEventState::buy_in)) << Story();
  // The next login gets null in place of the looks. UntilState needs the settings, so it can
  // succeed only if the client takes the looks from what it kept in the first run.
  server.Scenario(
      {{"chipmaster", {{"merge", {{"metadata", nullptr}}}}}, {"get_pending_rewards", {{"merge", {{"rewards_per_source", JsonArray()}}}}}});
  ASSERT_TRUE(StartToLobby()) << Story();
  EXPECT_TRUE(UntilState(VSLChipmasterEventState::buy_in)) << Story();
}

TEST_F(ChipMasterTest, WithoutAnAnswerItsPopupClosesAgain) {
  // Must be set before Join, which opens the popup and thereby asks for the ranking. Join still
  // succeeds, as it waits for the popup and not for its contents.
  server.Scenario({{"chipmaster_leaderboard", {{"silent", true}}}});
  ASSERT_TRUE(Join()) << Story();
  EXPECT_TRUE(Until([] { return !Ranking(); })) << Story();
}

TEST_F(ChipMasterTest, ACutClosesItAndWithoutTimeLeftItIsAskedForLessAndLess) {
  ASSERT_TRUE(Join()) << Story();
  Wait(3);
  server.CutConnections();
  EXPECT_TRUE(Until([] { return !Ranking(); })) << Story();
  // With no time left, a client that refreshes whenever the time is up would ask without end.
  server.Scenario({{"chipmaster", {{"merge", {{"time_left", 0}, {"position", 1234}}}}}});
  Service().RequestStatusRefresh();
  ASSERT_TRUE(Until([] { return Service().Status()->time_left == 0; })) << Story();
  const auto asked = server.Received("chipmaster").size();
  Wait(60);
  // Fewer than ten requests in a minute: asking once a second would make about sixty.
  EXPECT_LT(server.Received("chipmaster").size(), asked + 10);
  std::string rank;
  // Each digit of the rank has its own text under the reels, so they are joined in the order of
  // the nodes before comparing.
  for (const auto* digit : World::Find<VSLChipmasterIconComponent>()->GetNode().FindDescendant("reels")->GetAllInChildren<Text>())
    rank += digit->text;
  EXPECT_EQ(rank, "1234");
}

TEST_F(ChipMasterTest, WhoHasWonNothingContinuesWithoutAnError) {
  ASSERT_TRUE(Join() && Until([] { return Shown(*Ranking(), "nextLabel").starts_with("Win "); })) << Story();
  // The event is over, there is nothing to claim, and the server would refuse a claim. The button
  // has to close the ranking all the same.
  server.Scenario(
      {{"chipmaster", {{"merge", {{"state", 3}, {"is_claimable", false}}}}}, {"chipmaster_claim_reward", {{"refuse", {{"code", 71}}}}}});
  Service().RequestStatusRefresh();
  ASSERT_TRUE(UntilState(VSLChipmasterEventState::current_finished)) << Story();
  EXPECT_EQ(Shown(*Ranking(), "nextLabel"), "The next one is yours!");
  ASSERT_TRUE(Press<VSLChipmasterLeaderboardPopup>("ctaButton")) << Story();
  // Leaves time for the refusal to arrive and for an error popup to appear, or else the next check
  // would prove nothing.
  Wait(2);
  EXPECT_FALSE(GetService<IVSLPopupService>()->IsShowingPopups());
}

TEST_F(ChipMasterTest, TheRankingTakesSlowRepliesAndPagesAndTheOwnRowIsTheUsers) {
  // Neither row is the player's, who is 7001, so his own row can't be filled from this page.
  const JsonArray first{{{"cid", "1"}, {"items", 90000}}, {{"cid", "2"}, {"items", 80000}}};
  server.Scenario({{"get_pending_rewards", {{"merge", {{"rewards_per_source", JsonArray()}}}}},
                   {"banners", {{"replace", {{"banners", JsonArray()}}}}},
                   {"chipmaster_leaderboard", {{"delay", 4000}, {"merge", {{"leaderboard", first}}}}}});
  ASSERT_TRUE(Join()) << Story();
  ASSERT_TRUE(OwnRowShows("30K")) << Story();
  // From here on requests for the ranking stay unanswered, so a change in the own row can come
  // only from the page pushed next.
  server.Scenario({{"chipmaster_leaderboard", {{"silent", true}}}});
  // The position stays the same and the user's items rise to 41000, which the row has to show as
  // 41K.
  server.Push("chipmaster_leaderboard_page", {{"position", Service().Status()->position},
                                              {"leaderboard", first},
                                              {"user", {{"cid", "7001"}, {"items", 41000}}},
                                              {"hash", VSLChipmasterMetaData::SavedHash()}});
  EXPECT_TRUE(OwnRowShows("41K")) << Story();
}

// Also when his new place is in sight from the beginning.
TEST_F(ChipMasterTest, WhoClimbsSeesHimselfOnceAndCountsFromHisOldRank) {
  ASSERT_TRUE(Join() && Until([] { return Shown(*Ranking(), "nextLabel").starts_with("Win "); })) << Story();
  const auto before = Service().Status()->position;
  Win(2000);
  // Waits for the service to know the better rank. The row is watched from here on, while it still
  // shows the old one.
  ASSERT_TRUE(Until([=] { return Service().Status()->position < before; })) << Story();
  // Collects the ranks that the row shows one after the other. Climbing from 40 to 38 has to give
  // "40 38 ", and a 39 in between would fail.
  std::string ranks;
  std::size_t most = 0;
  for (int i = 0; i < 60; ++i) {
    Frame(0.05);
    const auto rank = OwnRow().FindDescendant("rankLabel")->Get<Text>()->text + " ";
    if (!ranks.ends_with(rank)) ranks += rank;
    const auto rows = Ranking()->GetNode().FindDescendant("rows")->GetAllInChildren<VSLChipmasterLeaderboardEntryComponent>();
    // A row that is faded out completely doesn't count as seen. The parameter is auto, so the call
    // of Get needs the word template.
    const auto isOwn = [](const auto* row) { return row->CurrentCid() == "7001" && row->GetNode().template Get<Group>()->alpha > 0; };
    // Adds the separate own row to the matching rows of the list. A maximum of 1 over all frames
    // means that he was seen, but never in two places at once.
    most = std::max<std::size_t>(most, std::ranges::count_if(rows, isOwn) + OwnRow().IsActive());
  }
  EXPECT_EQ(ranks, Format("{0} {1} ", before, Service().Status()->position));
  EXPECT_EQ(most, 1u);
}

TEST_F(ChipMasterTest, AClaimWhoseAnswerIsLostIsNotCalledAFailure) {
  ASSERT_TRUE(Join()) << Story();
  const auto chips = Chips();
  // The server does the claim and keeps quiet about it. The client has to learn of the prize from
  // the balance and the next event.
  server.Scenario({{"chipmaster_claim_reward", {{"silent", true}}}});
  server.Tell("/practice/chipmaster/end", JsonObject());
  ASSERT_TRUE(Press<VSLChipmasterLeaderboardPopup>("ctaButton")) << Story();
  EXPECT_TRUE(Until([=] { return Chips() == chips + 1'000'000; })) << Story();
  EXPECT_TRUE(UntilState(VSLChipmasterEventState::buy_in)) << Story();
  EXPECT_FALSE(GetService<IVSLPopupService>()->IsShowingPopups());
}

TEST_F(ChipMasterTest, PrizesOfAPastEventAreShown) {
  ASSERT_TRUE(EnterLobby()) << Story();
  ASSERT_TRUE(UntilState(VSLChipmasterEventState::buy_in)) << Story();
  const auto chips = Chips();
  // The second place of a past event is worth 500'000 and waits to be claimed by the button.
  server.Tell("/practice/chipmaster/past", {{"position", 2}});
  ASSERT_TRUE(UntilState(VSLChipmasterEventState::past_event)) << Story();
  World::Find<VSLChipmasterIconComponent>()->OnCtaButtonClicked();
  ASSERT_TRUE(Press<VSLChipmasterLeaderboardPopup>("ctaButton")) << Story();
  ASSERT_TRUE(UntilState(VSLChipmasterEventState::buy_in)) << Story();
  EXPECT_TRUE(Until([=] { return Chips() == chips + 500'000; })) << Story();

  // This prize of 250'000 is claimed already, so the chips have to come without a press: 500'000 +
  // 250'000 = 750'000 in all.
  server.Tell("/practice/chipmaster/past", {{"position", 3}, {"isClaimed", true}});
  EXPECT_TRUE(Until([=] { return Chips() == chips + 750'000; })) << Story();
}

TEST_F(ChipMasterTest, TheHandThatRegistersShowsItsGain) {
  ASSERT_TRUE(EnterLobby()) << Story();
  ASSERT_TRUE(UntilState(VSLChipmasterEventState::buy_in)) << Story();
  std::int64_t shown = 0;
  // Adds the gains up instead of keeping the last, so a notice that is reported twice would give
  // 52000.
  Service().RankMoved.Add([&](std::int64_t gain, std::int32_t, std::int32_t) { shown += gain; });
  // A copy of the real status with its state moved on to live, so the looks and their hash in the
  // notice are those the client knows.
  auto status = *Service().Status();
  status.state = VSLChipmasterEventState::live;
  VSLChipmasterTableNotice notice;
  notice.notice_data = {{{.has_registered_now = true, .cid = "7001", .gain = 26000, .registration_data = status}}, status.metadata->hash};
  Service().OnChipmasterTableNotice(notice);
  // No frame runs between the notice and this check, so RankMoved has to be raised within the
  // call.
  EXPECT_EQ(shown, 26000);
  // Unlike after a win in the lobby, here the ranking opens without a tap.
  EXPECT_TRUE(Until([] { return Ranking() != nullptr; })) << Story();
}

}  // namespace
}  // namespace Vostrel
