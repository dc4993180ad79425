/*
 * Plays whole sessions against a test server: the client enters the lobby, sits down, clicks its
 * way through hands and leaves. OtherPhone is a second client with its own socket, which
 * registers, rejoins after a lost connection and moves whenever a state gives it the turn. Seeds
 * are fixed for the tables and for the moves of both players. The tests then look at what remains,
 * such as routines, components and chips, and at what the players were shown on the way.
 */
#include <random>

#include "App/Flights/GiftOpenEffectDisplay.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Net/SocketIo.h"
#include "Features/FaceTime/FaceTimeManager.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/JoinTableManager.h"
#include "Features/Table/TableConnection.h"
#include "Features/Table/TableModel.h"
#include "Tests/Features/AtTheTable.h"

namespace Vostrel {
namespace {

// A missing name reads as 0, while a value that isn't a number throws.
std::int64_t Number(const Json& object, std::string_view name) {
  const auto* found = object.as_object().if_contains(name);
  return found ? found->to_number<std::int64_t>() : 0;
}

// Another phone, which sits down at the first table and plays by itself. Only what the server sends it is known to it.
struct OtherPhone {
  explicit OtherPhone(const std::string& url)
      : socket(url, {.reconnectDelay = std::chrono::milliseconds(20), .reconnectDelayMax = std::chrono::milliseconds(50)}) {
    // This also fires after a lost connection. Without a cid it has to register, and that answer
    // leads to the first Join; with one it goes straight back to the game in gameId.
    socket.On("connect", [this] {
      if (cid.empty()) Ask("register_v2", {{"facebookId", "ben"}, {"displayName", "Ben Stone"}});
      else Join("rejoin");
    });
    socket.On("register_v2", [this] {
      cid = Told().at("registration_data").at("cid").as_string();
      Join("");
    });
    // A refusal is dropped before join_data is read. A successful answer brings a state along,
    // which may already ask for a move.
    socket.On("gotJoinTable", [this] {
      if (Told().as_object().contains("error")) return;
      gameId = Number(Told().at("join_data"), "gameId");
      OnState(Told().at("got_poker"));
    });
    socket.On("gotPoker", [this] { OnState(Told()); });
    socket.On("balance_update", [this] {
      for (const auto& balance : Told().at("currencies").as_array()) {
        if (Number(balance, "CurrencyType") == 1) chips = Number(balance, "Amount");
      }
    });
  }

  static const Json& Told() { return SocketIo::CurrentPacket()->arguments.at(0); }
  void Ask(std::string_view event, JsonObject data) {
    data["uid"] = "other phone";
    if (!cid.empty()) data["cid"] = cid;
    socket.Emit(event, {data});
  }
  void Join(std::string_view type) { Ask("get_jointable", {{"tableId", "1"}, {"gameId", std::to_string(gameId)}, {"joinType", type}}); }
  // hasLeft is set first, so that a late state causes neither a move nor a rebuy. The balance is
  // asked for after the sit-out, when the stack is no longer in play.
  void Leave() {
    hasLeft = true;
    Ask("sitout", {});
    Ask("get_balance", {});
  }

  void OnState(const Json& state) {
    const auto* own = state.as_object().if_contains("p" + std::to_string(Number(state, "pos")));
    if (!own || hasLeft) return;
    level = own->at("xpLvl").to_number<double>();
    const bool isShowdown = Number(state, "hand") >= GameEnum::GAME_HAND_SHOW_WINS;
    for (int seat = 1; seat <= 5; ++seat) {
      const auto* other = state.as_object().if_contains("p" + std::to_string(seat));
      // Both pointers come from the same state, so comparing them is enough to skip its own seat.
      if (!other || other == own || !other->as_object().contains("cards")) continue;
      const auto& cards = other->at("cards").as_string();
      if (!isShowdown && !cards.empty() && cards != "fd|fd") ++cardsSeen;
    }
    // Waiting with nothing in the pot means that it is out of chips, so it buys in again instead
    // of looking for a turn.
    if (own->at("action") == "wait" && Number(*own, "pot") == 0) return Join("rebuy");
    if (Number(state, "tomove") != Number(state, "pos")) return;
    // Of the ten values 0 and 1 fold, 2 to 7 call, and 8 and 9 raise.
    const auto chance = random() % 10;
    Ask("get_playermove", {{"action", chance < 2   ? "fold"
                                      : chance < 8 ? "call"
                                                   : "raise"},
                           {"betamount", Number(state, "mraise")},
                           {"request_id", ++moves},
                           {"hand_id", Number(state, "hand")},
                           {"game_no", Number(state, "gameNo")}});
  }

  SocketIo socket;
  std::string cid;
  // chips stays -1 until a balance arrives, which tells a test when to stop waiting.
  std::int64_t gameId = 0, chips = -1;
  double level = 0;
  int moves = 0, cardsSeen = 0;
  bool hasLeft = false;
  std::mt19937 random{3};
};

struct TablePlayTest : TableGameTest {
  std::mt19937 random{7};

  bool EnterLobby() {
    if (!StartToLobby()) return false;
    // One second of frames lets the lobby's popups come up, so that they can be destroyed
    // together.
    Frames(20, 0.05);
    GetService<IVSLPopupService>()->DestroyAll();
    return true;
  }

  // Folds and calls more than it raises, so that the chips last.
  void PlayTurn() {
    const auto buttons = Moves();
    // Seven draws in eight choose among the first two buttons, the eighth among all. Without
    // buttons most is 0, and the check below keeps the modulo from dividing by it.
    const auto most = random() % 8 == 0 ? buttons.size() : std::min<std::size_t>(2, buttons.size());
    if (most > 0) buttons[random() % most]->Click();
  }
  void PlayHands(std::int32_t count, int cuts) {
    std::int32_t hands = 0, last = -1;
    // Until calls this repeatedly, so it both plays and counts. The exchange stores the current
    // gameNo and returns the previous one; equal numbers mean that the hand is still the same.
    const auto hasPlayed = [&] {
      PlayTurn();
      const auto& game = Table().gameData;
      if (!game || std::exchange(last, game->gameNo) == game->gameNo) return false;
      // With 80 hands and 3 cuts the connections go at hands 20, 40 and 60; hands < count spares
      // the last. The division needs count to be greater than cuts.
      if (++hands % (count / (cuts + 1)) == 0 && hands < count) server.CutConnections();
      return hands >= count;
    };
    Until(hasPlayed);
    EXPECT_GE(hands, count) << Story();
  }
};

TEST_F(TablePlayTest, HundredsOfHandsLeaveNothingBehind) {
  server.OpenTables(JsonObject{{"seed", 7}, {"pace", 0}});
  ASSERT_TRUE(EnterLobby()) << Story();
  Models().settingsData.autoRebuyEnabled = true;
  std::vector<std::size_t> routines, nodes;
  for (const int cuts : {0, 2, 3, 1}) {
    ASSERT_TRUE(SitDown()) << Story();
    PlayHands(80, cuts);
    Hud().BackToLobby();
    ASSERT_TRUE(UntilReady(VSLScreensEnum::LOBBY)) << Story();
    // Five seconds before and after the closing let late popups come and routines end, so that the
    // counts show what stays.
    Frames(100, 0.05);
    AppManager::Instance()->CloseAllPopupsAndDialogs();  // closes the lobby's greetings
    Frames(100, 0.05);
    EXPECT_FALSE(TableConnection::Instance()->IsGameOn());
    EXPECT_FALSE(JoinTableManager::Instance()->IsJoining());
    routines.push_back(Routines::Count());
    nodes.push_back(World::FindAll<Component>(Inactive::Included).size());
  }
  // Some things are made once and kept, or come late; what is left over would grow every time.
  for (const auto& count : {routines, nodes}) {
    // adjacent_find looks for a round that didn't exceed the one before. Counts of 10, 14, 14, 15
    // pass, while 10, 12, 14, 16 grow each time and fail.
    EXPECT_NE(std::ranges::adjacent_find(count, std::greater_equal{}), count.end()) << testing::PrintToString(count);
  }
  EXPECT_THAT(Reported(), testing::IsEmpty());

  // The server counts the chips of a table after each hand; what the player has is what it says.
  const auto shown = Balance();
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
  Frames(20, 0.05);
  EXPECT_EQ(Balance(), shown);
}

TEST_F(TablePlayTest, TwoPlayersShareATable) {
  // Without bots the two can win chips only from each other, which the sum at the end relies on.
  server.OpenTables(JsonObject{{"seed", 11}, {"pace", 0}, {"bots", 0}});
  WithoutPresents();
  ASSERT_TRUE(EnterLobby()) << Story();
  Models().settingsData.autoRebuyEnabled = true;
  const auto before = Balance();
  ASSERT_TRUE(SitDown()) << Story();
  int cardsSeen = 0;
  Table().GotState.Add([&] {
    const auto& game = *Table().gameData;
    for (const auto& [index, seat] : game.players) {
      const bool isHidden = seat.card1.empty() || seat.card1 == "fd" || seat.id == Models().PlayerId();
      if (game.hand < GameEnum::GAME_HAND_SHOW_WINS && !isHidden) ++cardsSeen;
    }
  });
  OtherPhone other(server.Url("/socket.io/"));
  ASSERT_TRUE(Until([] { return !Table().IsTableEmpty(); })) << Story();
  const auto& seats = Table().gameData->players;
  EXPECT_TRUE(std::ranges::any_of(seats, [](const auto& seat) { return seat.second.display == "Ben Stone"; }));
  PlayHands(80, 3);
  EXPECT_GT(other.moves, 60);
  EXPECT_EQ(cardsSeen + other.cardsSeen, 0);

  Hud().BackToLobby();
  ASSERT_TRUE(UntilReady(VSLScreensEnum::LOBBY)) << Story();
  other.Leave();
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
  ASSERT_TRUE(Until([&] { return other.chips >= 0; }));
  Frames(20, 0.05);
  // Only new levels bring chips from outside.
  std::int64_t rewards = 0;
  // Each level from 4 on brings its number times 1000: level 6 has brought 4000 + 5000 + 6000 =
  // 15000, level 3 nothing.
  for (const auto level : {static_cast<std::int64_t>(other.level), Models().playerModel->playerLevel}) {
    for (std::int64_t reached = 4; reached <= level; ++reached) rewards += reached * 1000;
  }
  // Both began with the same amount, hence twice before. Chips lost or made up at the table would
  // break the sum.
  EXPECT_EQ(Balance() + other.chips, 2 * before + rewards);
  EXPECT_THAT(Reported(), testing::IsEmpty());
}

TEST_F(TablePlayTest, WhoLosesHisSeatIsToldWhy) {
  server.OpenTables(JsonObject{{"seed", 5}});
  WithoutPresents();
  ASSERT_TRUE(EnterLobby()) << Story();
  const auto before = Balance();
  ASSERT_TRUE(SitDown()) << Story();
  server.OpenTables(JsonObject{{"seed", 6}});  // closes the player's table
  ASSERT_TRUE(Until([] { return GetService<IVSLPopupService>()->IsPopupActive("general"); })) << Story();
  EXPECT_EQ(Hud().curScreenType, VSLScreensEnum::LOBBY);
  EXPECT_EQ(Balance(), before);
}

TEST_F(TablePlayTest, AFaceBeforeTheCameraEarnsAGift) {
  kits.Answer("videoCall.create", true);
  kits.Answer("videoCall.canDetectFaces", true);
  server.OpenTables(JsonObject{{"seed", 5}, {"pace", 0.05}});
  ASSERT_TRUE(EnterLobby()) << Story();
  ASSERT_TRUE(SitDown()) << Story();
  kits.Raise("videoCall.firstLocalFrame", JsonObject());
  const auto* place = World::Find<FaceTimeManager>();
  ASSERT_TRUE(place);
  // The button appears only as play goes on, so each look also takes the player's turn if he has
  // it.
  const auto isClaimable = [&] {
    PlayTurn();
    const auto* button = place->GetNode().FindDescendant("_claimButton");
    return button && button->IsActiveInHierarchy();
  };
  ASSERT_TRUE(Until(isClaimable)) << Story();
  EXPECT_EQ(FaceTime().shown.eventId, "hello");
  ASSERT_FALSE(AnimationUtilities::HasGiftAnimation(FaceTime().ShownEvent()->gift_animation_id))
      << "a gift that the client doesn't know opens as the usual one";
  // A claim that is lost can be made again once the player has had no company for a while.
  server.Scenario({{"facetime_claim", {{"unheard", true}, {"silent", true}, {"times", 1}}}});
  place->GetNode().GetInChildren<Button>()->Click();
  ASSERT_TRUE(Until([&] { return PlayTurn(), !place->GetNode().GetInChildren<Button>(); })) << Story();
  // A game without players stands for the lack of company. The server's next states bring the
  // others back, and the button has to return with them.
  Table().gameData = std::make_shared<GameModel>();
  Table().GotState();
  ASSERT_TRUE(Until(isClaimable)) << Story();
  // Two quick taps must count as one claim: the next gift is "smile", with Raw still at 0.
  for (int taps = 0; taps < 2; ++taps) place->GetNode().GetInChildren<Button>()->Click();
  ASSERT_TRUE(Until([&] { return PlayTurn(), FaceTime().shown.eventId == "smile"; })) << Story();
  EXPECT_EQ(FaceTime().shown.Raw(), 0);
  EXPECT_THAT(Reported(), testing::IsEmpty());
}

}  // namespace
}  // namespace Vostrel
