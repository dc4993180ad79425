// Trouble on the line at the table: whatever is lost, and whatever is open meanwhile, the screen comes to rest as the server has it.

#include "App/Screens/LoaderController.h"
#include "Features/Table/GameManager.h"
#include "Features/Table/Hud/OwnHandPanel.h"
#include "Features/Table/Panels/GameMenuPanel.h"
#include "Features/Table/Panels/GiftsPanelController.h"
#include "Features/Table/Panels/TableGifts.h"
#include "Features/Table/TableConnection.h"
#include "Tests/App/PaidActions.h"

namespace Vostrel {
namespace {

// Declared ahead because each needs the other: a trouble takes the test as its argument, and the
// test has the trouble as its parameter.
struct TableTroublesTest;
struct TableTrouble {
  const char* name;
  // False means that a step on the way could not be taken, and the test then stops before it
  // checks anything. As this is a plain function pointer, the lambdas in the list below cannot
  // capture.
  bool (*play)(TableTroublesTest& game);  // up to the trouble and through it
};

// The player sits at seat 1 with one or two bots, and has a minute for each move.
struct TableTroublesTest : PlayedGame, testing::WithParamInterface<TableTrouble> {
  static constexpr int kTurn = 60;

  TableTroublesTest() : PlayedGame("") {}

  // ---- Getting there
  bool Lobby(const char* hand, int bots = 2) {
    // He has to be logged in before the tables are opened. The fixed seed makes the hands repeat,
    // and the given text sets what matters for a case, such as cards, stacks and the bots' moves.
    if (!Enter()) return false;
    server.OpenTables(JsonObject{{"seed", 7}, {"turn", kTurn}, {"bots", bots}});
    server.Tell("/practice/hand", ParseJson(hand));
    return true;
  }
  // Only sends the request and so is always true. Sit waits for the table, while a case in which
  // no answer comes uses Lobby and Join alone.
  static bool Join() { return JoinTableManager::Instance()->SendJoinTable({.tableId = 1, .buyin = 10000}), true; }
  bool Sit(const char* hand, int bots = 2) { return Lobby(hand, bots) && Join() && UntilReady(VSLScreensEnum::GAME); }
  // False if the part is missing or hidden, so that a chain of steps ends there. The button may be
  // on the named node itself or somewhere below it.
  static bool Click(std::string_view name) {
    const auto* node = Hud().CurrentScreen()->GetNode().FindDescendant(name);
    if (!node || !node->IsActiveInHierarchy()) return false;
    return (node->Get<Button>() ? node->Get<Button>() : node->GetInChildren<Button>())->Click(), true;
  }
  static bool Turn() {
    // The comma lets a wait stand within a chain of conditions: it passes the time and then counts
    // as true.
    return Until([] { return Moves() != nullptr; }) && (Wait(1), true);
  }
  static bool Call() { return Click("callButton") || Click("checkButton"); }
  // He is to move on the flop, where `other` has made these moves, or will make them later.
  bool OnFlop(const char* hand) { return Sit(hand) && Turn() && Call() && (Wait(1), Turn()); }
  bool FacingABet() { return OnFlop(R"({"moves": {"2": ["call", "bet 400"], "3": []}})"); }
  bool ToCheck() { return OnFlop(R"({"moves": {"2": ["call", "check", "bet 400"], "3": []}})"); }
  // He is all in, and will lose.
  bool Doomed(bool buysByItself, int bots) {
    // His 2C 7D finds no pair on this board and loses to the aces. Seat 2 has 20000 against the
    // 10000 he bought in for, so he loses his whole stack.
    const auto* hand =
        R"({"seats": {"1": "2C 7D", "2": "AS AH"}, "board": "KS QD 9H 4C 3S", "chips": {"2": 20000}, "moves": {"2": [], "3": ["fold"]}})";
    if (!Sit(hand, bots)) return false;
    Models().settingsData.autoRebuyEnabled = buysByItself;
    if (!Turn() || !Click("btnAction")) return false;
    auto& slider = *Moves()->GetInChildren<Slider>();
    slider.SetValue(slider.maxValue);
    // Returns at stage 10, with the hand still running, so that a case can open the store before
    // his chips are gone. Broke then waits for the hand to be over.
    return Click("btnConfirm") && Until([] { return Stage() == 10; });
  }
  static bool IsOffered() { return IsPopup("out_of_chips") || DialogsManager::Instance()->IsShowing(VSLDialogsEnum::rebuy); }
  static bool IsPopup(const char* id) { return GetService<IVSLPopupService>()->IsPopupActive(id); }
  static bool OpenStore() { return DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::store, VSLAfterPurchaseData()) != nullptr; }
  static bool Broke() {
    return Until([] { return Stage() == 0; }) && (Wait(2), true);
  }
  static bool GiveToAll() {
    const auto& other = Table().gameData->players.at(2);
    World::Find<GiftsPanelController>(Inactive::Included)->SetData(other.id, 2);
    // With two bots there are three seats, and the gift is shown at each of them, his own
    // included.
    return Click("giftsListObj") && Click("sendAllButton") && Until([] { return GiftsShown() == 3; });
  }
  static std::int64_t GiftsShown() {
    return std::ranges::count_if(World::FindAll<GiftSpot>(), [](const auto* spot) { return bool(spot->picture->sprite); });
  }

  // ---- Troubles
  bool Lose(const char* request, JsonObject how, int times = 1) {
    // The server doesn't take the request in at all, so a lost move leaves the turn as it was.
    // `how` is a copy, and the further fields tell what he notices: a cut or just silence.
    how["unheard"] = true;
    how["times"] = times;
    return With({{request, how}}), true;
  }
  bool Cut() { return server.CutConnections(), true; }
  // He is back after a cut, and the server has his seat for him, but its answer is slow.
  bool Returning() {
    if (!Sit("{}")) return false;
    With({{"gotJoinTable", {{"delay", 3000}, {"times", 1}}}});
    // The flag still reads as connected right after the cut, so the loss is awaited first and only
    // then the new connection. The three seconds' delay leaves him joining when this returns.
    return Cut() && Until([] { return !VSLSocketIOHandler::IsSocketConnected; }) &&
           Until([] { return VSLSocketIOHandler::IsSocketConnected && JoinTableManager::Instance()->IsJoining(); }) && (Wait(0.5), true);
  }
  // No frame runs for so long.
  bool Stall(int seconds) {
    // The server lives through the time second by second and may move on to another street. Then
    // the clock jumps in one go with its scale at 0, and no frame is drawn in between.
    for (int i = 0; i < seconds; ++i) server.Pass(1);
    const float scale = Clock::Scale();
    Clock::SetScale(0);
    Clock::Advance(seconds);
    Clock::SetScale(scale);
    return true;
  }

  // ---- What holds at rest
  Json ServersTable() {
    // Null when the server has no table for him, which the test takes to mean that he belongs in
    // the lobby.
    const auto tables = server.Ask("/practice/tables").as_array();
    return tables.empty() ? Json() : tables.front();
  }
  bool IsAwaited() {
    const auto table = ServersTable();
    const auto* turn = table.is_object() ? table.get_object().if_contains("turn") : nullptr;
    // He is the only one at the table who is no bot, so a turn of any other seat means that the
    // server waits for him.
    return turn && !table.at("seats").at(std::to_string(turn->to_number<int>())).at("isBot").as_bool();
  }
  // Reads what he is told, closes what is open, and takes chips when they are offered.
  static void Tidy() {
    // Touches one button at most in each call, since the windows may be different afterwards. The
    // order of the names decides: an offer of chips is taken with playButton before any other
    // button could turn it down.
    if (!VSLSocketIOHandler::IsSocketConnected || IsPopup("no_connection") || Touch("alertCloseButton") || Windows().empty()) return;
    for (const auto* button : {"playButton", "giveUpButton", "closeButton", "_closeButton", "close"}) {
      if (Touch(button)) return;
    }
  }
  static bool IsMoveUnderWay() { return Table().gameData && TableConnection::Instance()->IsAnswered(Table().gameData->turn); }
  bool ComesToRest() {
    // Four calm seconds in a row are needed, and any unrest sets the count back to 0. Calm from
    // second 10 on still gives true only at second 31, and after 150 seconds it gives up.
    for (int calm = 0, second = 0; second < 150; ++second) {
      Wait(1);
      Tidy();
      // At rest he is either in the lobby, or the server waits for his move and none is on its
      // way. In both cases no window or loader may be left open.
      const bool isResting =
          (!Hud().IsInsideGame() || (IsAwaited() && !IsMoveUnderWay())) && Windows().empty() && !LoaderController::IsShown();
      calm = isResting ? calm + 1 : 0;
      if (calm >= 4 && second > 30) return true;  // longer than the game waits for any answer
    }
    return false;
  }
  // A hidden text gives the same empty string as a missing one, so a label that should be empty
  // may also be hidden.
  static std::string Shown(const Node& below, std::string_view name) {
    const auto* node = below.FindDescendant(name);
    return node && node->IsActiveInHierarchy() ? node->Get<Text>()->text : "";
  }
};

TEST_P(TableTroublesTest, TheScreenComesToRestAsTheServerHasIt) {
  ASSERT_TRUE(GetParam().play(*this)) << Open() << Story();
  EXPECT_TRUE(ComesToRest()) << Open() << Story();
  // From here on the line is to be free of troubles, so that the gifts and his last move get
  // through.
  With({});
  const auto table = ServersTable();
  // Screen and server must agree on whether he sits at a table. If both say no, the lobby is the
  // right end and there is nothing more to compare.
  ASSERT_EQ(Hud().IsInsideGame(), !table.is_null()) << Story();
  if (table.is_null()) return;

  EXPECT_TRUE(TableConnection::Instance()->IsGameOn());
  EXPECT_TRUE(Moves()) << Story();
  const auto& screen = GameManager::Instance()->GetNode();
  EXPECT_EQ(Shown(screen, "footerLabel"), "");
  for (const auto& [index, seat] : Table().gameData->players) {
    const auto* view = GameManager::Instance()->PlaceOf(seat.id);
    if (seat.isGhost || seat.action == GameEnum::GAME_ACTION_WAIT) continue;
    const auto chips = table.at("seats").at(std::to_string(index)).at("chips").to_number<std::int64_t>();
    // Stacks are compared with the server's own count. An empty stack reads "All In", and a bet of
    // "0" below leaves its label empty.
    EXPECT_EQ(Shown(*view, "totalAmountLabel"), chips > 0 ? TextHelper::CurrencyStringWithLimit(chips, false) : "All In") << index;
    EXPECT_EQ(view->FindDescendant("betAmount")->Get<Text>()->text, seat.lbet == "0" ? "" : TextHelper::currencySign + seat.lbet) << index;
  }
  const auto gifts = GiftsShown();
  // Asks the server for the gifts again. If the number shown changes with the answer, the screen
  // had lost some or kept those of another table.
  AppManager::Instance()->Send(VSLNetworkEnum::GIFTS);
  Wait(0.3);
  EXPECT_EQ(gifts, GiftsShown());
  // The last proof is a move: once he has checked or called, the server must no longer be waiting
  // for him.
  EXPECT_TRUE(Call() && (Wait(0.3), !IsAwaited())) << "His move doesn't arrive" << Story();
}

using Game = TableTroublesTest;
const TableTrouble kTroubles[] = {
    {"joinWithoutAnswer", [](Game& game) { return game.Lobby("{}") && (game.With({{"gotJoinTable", {{"silent", true}}}}), game.Join()); }},
    {"leavingRefused",
     [](Game& game) {
       // The request to leave is lost, and the refusal is pushed half a second later by hand,
       // while he is still waiting for the answer.
       if (!game.Sit("{}") || !game.Lose("sitout", {{"silent", true}})) return false;
       TableConnection::Instance()->Leave();
       game.Wait(0.5);
       game.server.Push("sitoutRsp", {{"error", {{"code", 500}, {"error", "refused"}, {"message", "Refused"}}}});
       return true;
     }},
    {"leavesBeforeHisReturnIsAnswered", [](Game& game) { return game.Returning() && (TableConnection::Instance()->Leave(), true); }},
    {"foldLostInACut",
     [](Game& game) { return game.FacingABet() && game.Lose("get_playermove", {{"cut", true}}) && (game.Move(0), true); }},
    {"needlessFoldLostForATurn",
     [](Game& game) { return game.ToCheck() && game.Lose("get_playermove", {{"silent", true}}, game.kTurn) && (game.Move(0), true); }},
    {"raiseRefused",
     [](Game& game) {
       // The raise itself never reaches the server, so after the refusal it is still his turn and
       // he must be able to move again.
       if (!game.FacingABet() || !game.Lose("get_playermove", {{"silent", true}}) || !game.Click("btnAction")) return false;
       if (!game.Click("btnConfirm")) return false;
       game.server.Push("playermove", {{"error", {{"code", 500}, {"error", "refused"}, {"message", "Refused"}}}});
       return true;
     }},
    {"backAStreetLater", [](Game& game) { return game.ToCheck() && game.Cut() && game.Stall(game.kTurn + 15); }},
    {"storeOpenWhenHisChipsWereLost", [](Game& game) { return game.Doomed(false, 1) && game.OpenStore() && game.Broke(); }},
    {"storeOpenInACut", [](Game& game) { return game.Doomed(true, 2) && game.OpenStore() && game.Broke() && game.Cut(); }},
    {"rebuyLostAgainstOne",
     [](Game& game) {
       // The offer must have come before its answer is made to fail, and only the first request is
       // lost, so a later try can succeed.
       return game.Doomed(false, 1) && game.Until(game.IsOffered) && game.Lose("get_jointable", {{"silent", true}}) &&
              game.Press("playButton");
     }},
    {"noOfferForWhoIsPoor",
     [](Game& game) {
       // He has no chips left outside the table either, and the request for an offer is refused,
       // so he must not be left waiting for a window that never comes.
       if (!game.Doomed(false, 1)) return false;
       game.server.Tell("/practice/chips", {{"chips", 0}});
       return game.With({{"out_of_currency", {{"refuse", {{"code", 404}}}, {"times", -1}}}}), game.Broke();
     }},
    {"offerEndsAfterACut",
     [](Game& game) {
       // He is out of chips when the line is cut, and does nothing until he finds himself outside
       // the game.
       return game.Doomed(false, 2) && game.Broke() && game.Cut() && game.Until([] { return !Hud().IsInsideGame(); }) &&
              game.Press("alertCloseButton");  // he is told why he is in the lobby
     }},
    {"giftsAfterACut", [](Game& game) { return game.FacingABet() && game.GiveToAll() && game.Cut(); }},
    {"giftsStayAtTheirTable", [](Game& game) { return game.FacingABet() && game.GiveToAll() && (GameMenuPanel::GoToNewTable(), true); }},
};
// The names become part of the tests' names, so each has to be unique and made of letters and
// digits only.
INSTANTIATE_TEST_SUITE_P(At, TableTroublesTest, testing::ValuesIn(kTroubles),
                         [](const auto& info) { return std::string(info.param.name); });

}  // namespace
}  // namespace Vostrel
