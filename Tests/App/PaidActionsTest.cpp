/*
 * Runs actions that cost or bring the player something through several ways of losing the server's
 * answer, and checks that each counts once at most. A row of kActions brings its screen up with
 * open, sends its request with act, and says how much of which currency changes. The test at the
 * end spoils the next answer, acts, leaves the screen, restarts the game and compares balances.
 * One server lives through all rounds of a row while the game starts anew, so open has to work
 * repeatedly and gains are measured against the balance of the same round.
 */
#include "Tests/App/PaidActions.h"

#include "App/Lobby/LobbyActions.h"
#include "Core/Economy/IVSLPendingRewardsService.h"
#include "Features/Banners/IVSLBannersService.h"
#include "Features/BetOnFlop/BTFMiniGameView.h"
#include "Features/Builder/BuilderView.h"
#include "Features/ChipMaster/IVSLChipmasterService.h"
#include "Features/Elevator/IVSLElevatroService.h"
#include "Features/MiniGames/MiniGameButtons.h"
#include "Features/Missions/IVSLDailyMissionsService.h"
#include "Features/Missions/IVSLSeasonPassService.h"
#include "Features/Offers/OutOfCurrencyService.h"
#include "Features/Pachinko/IVSLPachinkoService.h"
#include "Features/RabbitHunt/VSLRabbitHuntButtonComponent.h"
#include "Features/Reelvane/SlotButton.h"

namespace Vostrel {
namespace {

// A way in which the answer gets lost.
struct LostAnswer {
  const char* name;
  JsonObject change;
  // Whether the server carries out the first request although its answer is lost. It has to be
  // false exactly where change says unheard, because a gain of zero is accepted only then.
  bool isHeard;
  int seconds = 0;  // until the game knows that there is none, and has asked again
  bool isKill = false;
  bool isForGood = false;  // each further try fails in the same way
};
const LostAnswer kLostAnswers[] = {
    {"an error", {{"unheard", true}, {"refuse", {{"code", 500}}}}, false},
    {"silence", {{"silent", true}}, true, 48},
    {"cut before the server hears of it", {{"cut", true}, {"unheard", true}}, false},
    {"cut before the answer", {{"cut", true}}, true},
    {"a kill", {{"silent", true}}, true, 0, true},
    {"errors for good", {{"unheard", true}, {"refuse", {{"code", 500}}}}, false, 0, false, true},
    {"silence for good", {{"unheard", true}, {"silent", true}}, false, 12, false, true},
};

using Game = PaidActionsTest;

IVSLAlbumCollectionService& Album() { return *GetService<IVSLAlbumCollectionService>(); }
IVSLElevatroService& Elevator() { return *GetService<IVSLElevatroService>(); }
IVSLPachinkoService& Pachinko() { return *GetService<IVSLPachinkoService>(); }

// The server learns finds before the player enters. The icon is clicked only when data and
// settings have both arrived, and the result is true once the play button shows.
bool EnterElevator(Game& game, const char* finds) {
  game.server.Tell("/practice/elevator", {{"finds", finds}});
  if (!game.Enter() || !Game::Until([] { return Elevator().GetData() && Elevator().GetData()->Settings; })) return false;
  Elevator().OnIconClick();
  return Game::Until([] { return Game::Shows("play"); });
}
bool Ride(Game& game, const char* finds) {
  return EnterElevator(game, finds) && Game::Press("play") && Game::Until([] { return Game::Shows("door2"); });
}

// The next hand goes to its flop, where one other player waits for him, or ends before it.
bool SitDownForHand(Game& game, bool hasFlop) {
  JsonObject moves;
  for (int seat = 1; seat <= 5; ++seat) moves[std::to_string(seat)] = JsonArray{hasFlop ? "call" : "fold"};
  game.server.Tell("/practice/hand", {{"board", "QC 8S 3C 2H 5D"}, {"moves", moves}});
  return game.SitDown(1, hasFlop ? 0.1 : 0.3);
}

// Chips of that kind wait in the inbox when the player comes to the lobby, which then shows this dialog.
bool FindsInInbox(Game& game, const char* type, VSLDialogsEnum dialog) {
  game.server.Tell("/practice/reward", {{"reward", 2500}, {"type", type}});
  return game.Enter(false) && Game::Until([=] { return DialogsManager::Instance()->IsShowing(dialog); });
}

// The request is the name by which the test counts what the server received. Where the answer goes
// by another name, that one stands last in the row, and the fault is hung on it instead.
const PaidAction kActions[] = {
    {"unpack", "album", "/rest/album/unpack",
     [](Game& game) {
       // The test has entered already, so this row only waits for the album and then has the
       // server hand over a pack. Rows such as exchange tell the server first and enter again, so
       // that the game starts with the new state.
       if (!Game::Until([] { return Album().IsReady(); })) return false;
       game.server.Tell("/practice/album", {{"pack", 1}});
       return Game::Until([] { return Game::Shows("tapHint"); });
     },
     [](Game&) { return Game::Until([] { return Game::Touch("dim"), !Game::Shows("tapHint"); }); }},

    {"exchange", "album", "/rest/album/exchange",
     [](Game& game) {
       game.server.Tell("/practice/album", {{"points", 60}});
       if (!game.Enter() || !Game::Until([] { return Album().IsReady(); })) return false;
       LobbyActions::Find(VSLBottomBarButtonActionType::Album)();
       // Until repeats this, and the comma makes each round tap first and look afterwards, so a
       // tap that came too early is made up for by the next.
       return Game::Until([] { return Game::Touch("duplicates"), Game::Shows("explanation"); });
     },
     [](Game&) { return Game::Press("two"); }, VSLCurrency::chips, 40000},

    {"drop", "pachinko", "/rest/pachinko/play",
     [](Game& game) {
       // Five balls leave enough for the drop. It spends one and wins two, so the row expects 2 -
       // 1 = 1 more.
       game.server.Tell("/practice/pachinko", {{"balls", 5}});
       if (!game.Enter() || !Game::Until([] { return Pachinko().IsReady(); })) return false;
       Pachinko().OpenPachinkoScreen();
       return Game::Until([] { return Game::Shows("hole2"); });
     },
     // The ball wins two.
     [](Game&) { return Game::Until([] { return Game::Touch("hole2"), Pachinko().IsBallRunning(); }); }, VSLCurrency::balls, 1},

    {"start", "elevator", "start_elevator", [](Game& game) { return EnterElevator(game, "win"); },
     [](Game&) { return Game::Press("play"); }, VSLCurrency::elevator_tokens, -5},
    {"guess", "elevator", "guess_elevator", [](Game& game) { return Ride(game, "ghost"); }, [](Game&) { return Game::Press("door2"); }},
    {"quit", "elevator", "quit_elevator",
     [](Game& game) { return Ride(game, "win") && Game::Press("door2") && Game::Press("quit") && Game::Press("getOff"); },
     [](Game&) { return Game::Press("link"); }, VSLCurrency::chips, 10000},

    {"bet", "", "bet_on_flop_v2",
     [](Game& game) {
       // Moving carries the present hand to its end while the mini game is missing. Once its view
       // is there the player holds still, so that the first betting round is open when act places
       // its bets.
       return SitDownForHand(game, true) && Game::Until([] {
                if (!World::Find<BTFMiniGameView>()) Game::Move(1);  // it comes with the next hand
                return World::Find<BTFMiniGameView>() && Game::Moves() && Game::Stage() == GameEnum::GAME_HAND_FIRST_BETS;
              });
     },
     [](Game&) {
       auto& board = *World::Find<BTFMiniGameView>();
       if (board.IsMinimized()) board.TryToggleView();
       Game::Frames(20, 0.05);
       // The first two bets are free.
       for (int chip = 0; chip < 3; ++chip) board.GetNode().GetAllInChildren<BTFBetButton>().at(1)->BetButton->Click();
       return Game::Until([] { return Game::Move(1), Game::Stage() >= GameEnum::GAME_HAND_FLOP; });
     }},

    {"race", "race", "mini_game_start",
     [](Game& game) {
       // The winner is not the first lane, on which act bets, so no prize can cover up the 200
       // chips of the stake.
       game.server.Tell("/practice/race", {{"winner", 3}});
       return game.SitDown(0, 0.1) && Game::Until([] {
                for (const auto& place : World::FindAll<MiniGameButtonsPlace>()) {
                  if (auto* button = place->GetNode().GetInChildren<Button>()) Input::Tap(button->GetNode());
                }
                return Game::Shows("_contestantsBetButtons");
              });
     },
     [](Game&) {
       return Game::Until([] {
         const auto& lane = DialogsManager::Instance()->VisibleDialog()->GetNode().FindDescendant("_contestantsBetButtons")->Child(0);
         // The button going out of use is the sign that the bet was taken. It is tapped only
         // before that, with a frame between two rounds for the game to react.
         if (lane.Get<Button>()->interactable) Input::Tap(lane);
         Game::Frames(1);
         return !lane.Get<Button>()->interactable;
       });
     },
     VSLCurrency::chips, -200},

    {"spin", "", "reelvane_do_spin",
     [](Game& game) {
       game.server.Tell("/practice/slots", {{"hand", "KS QD 7H 5C 2S"}, {"free", 0}});
       return game.SitDown(4, 0.6) && Game::Until([] {
                Game::Move(0);
                const auto* place = World::Find<SlotButton>();
                const auto* button = place ? place->GetNode().FindDescendant("slotButtonPanel") : nullptr;
                // Looked at before the slot button, so that the panel isn't tapped again once it
                // is open.
                if (Game::Shows("spin")) return true;
                if (button && button->IsActiveInHierarchy()) Input::Tap(*button);
                return false;
              });
     },
     [](Game&) { return Game::Frames(10, 0.05), Game::Press("spin"); }, VSLCurrency::none, 0, "reelvane_spin"},

    {"hunt", "", "rabbit_hunt_use",
     [](Game& game) {
       // A rabbit hunt shows the board cards that would have come, so the others fold and the hand
       // ends before its flop.
       return SitDownForHand(game, false) && Game::Until([] {
                Game::Move(1);
                return World::Find<VSLRabbitHuntButtonComponent>() && Game::Stage() >= GameEnum::GAME_HAND_SHOW_WINS;
              });
     },
     [](Game&) { return Input::Tap(World::Find<VSLRabbitHuntButtonComponent>()->GetNode()), Game::Frames(2), true; }},

    {"build", "builder", "builder_build",
     [](Game& game) {
       game.server.Tell("/practice/builder", {{"group", 1}, {"diamonds", 20}});
       if (!game.Enter() || !Game::Until([] { return BuilderView::Current() && BuilderView::Current()->ProgressBar(); })) return false;
       LobbyActions::Find(VSLBottomBarButtonActionType::OpenCitiesBook)();
       return Game::Until([] { return Game::Lighthouse() != nullptr; });
     },
     [](Game&) { return Game::Until([] { return Input::Tap(*Game::Lighthouse()), Game::Frames(1), Game::IsBuilding(); }); },
     VSLCurrency::diamonds, -5},

    {"claim", "dailybonus", "reward_calendar_claim",
     [](Game& game) {
       game.server.Tell("/practice/calendar", {{"tier", 1}, {"day", 0}});
       return game.Enter(false) && Game::Until([] { return Game::Shows("tapToCollect"); });
     },
     [](Game&) { return Game::Until([] { return Input::Tap({540, 960}), Game::Windows().empty(); }); }, VSLCurrency::chips, 10000},

    {"giftForChips", "", "claim_free_offer",
     [](Game& game) {
       game.server.Tell("/practice/chips", {{"chips", 500}});
       // The balance has to arrive before open returns, because the test reads its starting point
       // right after. Otherwise the step to 500 would be counted into the gain of 25000.
       if (!Game::Until([] { return Game::Owned()["chips"] == 500; })) return false;
       OutOfCurrencyService::Instance()->ShowOutOfCurrecnyOfferDialog({.tData = Models().lobbyData->tables.front()});
       return Game::Until([] { return Game::Shows("offer1"); });
     },
     [](Game&) { return Game::Press("offer1"); }, VSLCurrency::chips, 25000},

    {"giftBanner", "", "banner_claim",
     [](Game& game) {
       // No pending rewards are reported, so that no window of theirs keeps the banner from being
       // clicked below.
       game.server.Scenario({{"get_pending_rewards", {{"merge", {{"rewards_per_source", JsonArray()}}}}}});
       game.server.Tell("/practice/banners", {{"shown", JsonArray{"gift"}}});
       return Game::Until([] {
         const auto banners = GetService<IVSLBannersService>();
         const auto pictures = banners->GetBannerAssetsInfoById(61);
         if (pictures && pictures->isLoaded && Game::Windows().empty()) banners->OnIconButtonClick(banners->GetBannerInfo(61));
         return Game::Shows("actionButtonImage");
       });
     },
     [](Game&) { return Game::Press("actionButtonImage"); }, VSLCurrency::chips, 20000},

    {"inbox", "", "get_inbox_claim_reward", [](Game& game) { return FindsInInbox(game, "reward", VSLDialogsEnum::reward_collect); },
     [](Game&) { return Game::Press("collectButton"); }, VSLCurrency::chips, 2500, "gotInboxClaimReward"},
    {"friends", "", "get_inbox_claim_reward",
     [](Game& game) { return FindsInInbox(game, "invite", VSLDialogsEnum::invite_reward_collect); },
     [](Game&) { return Game::Press("button"); }, VSLCurrency::none, 0, "gotInboxClaimReward"},

    {"coupon", "", "claim_coupon", [](Game& game) { return game.Enter(); },
     [](Game& game) {
       // Act runs once for each lost answer against the same server. The counter gives WELCOME1,
       // WELCOME2 and so on, so no round uses up the code of another.
       static int coupons = 0;
       game.kits.Raise("attribution.deepLink", {{"deep_link_value", "coupon"}, {"deep_link_sub1", "WELCOME" + std::to_string(++coupons)}});
       return true;
     },
     VSLCurrency::chips, 5000},

    {"gift", "", "claim_pending_rewards",
     [](Game& game) {
       if (!game.Enter()) return false;
       game.server.Tell("/practice/pending", {{"type", "chips"}, {"amount", 700}});
       // An empty scenario takes back what was set before. The lobby is then announced by hand,
       // which has the pending reward fetched without entering once more.
       game.server.Scenario(JsonObject());
       GetService<IVSLPendingRewardsService>()->OnLobbyReady(false);
       GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnLobbyReadyEvent());
       return Game::Until([] { return Game::Shows("collectButton"); });
     },
     [](Game&) { return Game::Press("collectButton"); }},

    {"mission", "missions,season", "daily_missions_collect",
     [](Game& game) {
       // No screen is opened here. Act calls the service itself and returns true whatever comes of
       // it; the test sees from the server's count whether the request went out.
       if (!Game::Until([] { return GetService<IVSLDailyMissionsService>()->IsEnabled(); })) return false;
       game.server.Tell("/practice/missions", JsonObject());
       return true;
     },
     [](Game&) { return GetService<IVSLDailyMissionsService>()->CollectRequest(0, VSLMissionType::Regular, {}), true; }},

    {"season", "season", "season_pass_collect",
     [](Game& game) {
       if (!Game::Until([] { return GetService<IVSLSeasonPassService>()->IsEnabled(); })) return false;
       // Each round adds tokens on the same server, so the wait is for a milestone beyond the
       // present one, not for a fixed index.
       const auto reached = GetService<IVSLSeasonPassService>()->GetCurrentMilestoneIndex();
       game.server.Tell("/practice/season", {{"tokens", 500}});
       GetService<IVSLDailyMissionsService>()->OnDailyMissionsError.SafeInvoke();  // then the season is asked about
       return Game::Until([=] { return GetService<IVSLSeasonPassService>()->GetCurrentMilestoneIndex() > reached; });
     },
     [](Game&) { return GetService<IVSLSeasonPassService>()->CollectPrizes(), true; }},

    {"ranking", "chipmaster", "chipmaster_claim_reward",
     [](Game& game) {
       if (!Game::Until([] { return GetService<IVSLChipmasterService>()->LocalSettings() != nullptr; })) return false;
       game.server.Tell("/practice/chipmaster/end", JsonObject());
       return true;
     },
     [](Game&) { return GetService<IVSLChipmasterService>()->SendClaimRequest(), true; }, VSLCurrency::chips, 1000000},
};

TEST_P(PaidActionsTest, HappensOnceAndItsScreenCanBeLeft) {
  const auto& action = GetParam();
  ASSERT_TRUE(Enter()) << Story();  // so that the server knows him
  for (const auto& [name, change, isHeard, seconds, isKill, isForGood] : kLostAnswers) {
    SCOPED_TRACE(name);
    ASSERT_TRUE(action.open(*this)) << Open() << Story();
    // Read after open, which may change balances itself: Ride has paid for its start by now.
    const auto before = Owned();
    JsonObject trouble = change;
    // With times = 1 only the first answer is spoiled, and a repeated request gets through. For
    // good means without that limit.
    if (!isForGood) trouble["times"] = 1;
    With({{action.answer ? action.answer : action.request, trouble}});
    const auto asked = server.Received(action.request).size();
    ASSERT_TRUE(action.act(*this)) << Open() << Story();
    EXPECT_TRUE(Until([&] { return server.Received(action.request).size() > asked; })) << Open() << Story();
    Wait(3);  // until a cut is over
    if (!isKill) ASSERT_TRUE(Leave()) << Open() << Story();
    // Half a second a frame: 48 seconds make 96 frames, and 0 makes none.
    Frames(2 * seconds, 0.5);
    if (!isKill) Wait(3);  // for what is asked once the connection is back
    // What the game shows when all is settled. After the restart the balances come from the
    // server, and both have to agree.
    const auto shown = Owned();
    Kill();
    ASSERT_TRUE(Enter()) << Story();
    if (!isKill) {
      Until([&] { return Owned() == shown; });  // some of it loads later
      EXPECT_EQ(Owned(), shown) << "is what the server has";
    }
    if (action.currency == VSLCurrency::none) continue;
    const auto currency = EnumName(action.currency);
    // For start, 20 tokens before and 15 after give -5, which passes. A request carried out twice
    // would give -10 and fail.
    const auto gain = Owned()[currency] - before.at(currency);
    // Where the first request was lost there may have been another one.
    EXPECT_TRUE(gain == action.change || (gain == 0 && !isHeard)) << gain;
  }
}

// The names become part of the test names, so googletest wants them unique and made of letters,
// digits and underscores only.
INSTANTIATE_TEST_SUITE_P(All, PaidActionsTest, testing::ValuesIn(kActions), [](const auto& info) { return std::string(info.param.name); });

}  // namespace
}  // namespace Vostrel
