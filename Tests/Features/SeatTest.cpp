/*
 * Plays the whole game against a practice server and checks how a seat is reached, exchanged,
 * given up, cut off and resumed. The fixture saves a guest's credentials, TakeSeat() leads from
 * the lobby to a table, and Spoil() tells the server how to treat the messages that follow. A
 * scenario therefore has to be set before the request that it should affect, and after those that
 * should succeed. The tests then compare the client's state in Models() and Table() with the
 * popups, the dialogs and the requests that reached the server.
 */
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/ModelsManager.h"
#include "App/Session/VSLRebuyItemData.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Friends/SocialTextureManager.h"
#include "Features/ReadyRoom/PermissionsLoopController.h"
#include "Features/Table/JoinTableManager.h"
#include "Features/Table/PlayerView.h"
#include "Features/Table/TableConnection.h"
#include "Features/Table/TableModel.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {
namespace {

// How the player comes to a seat, keeps and loses it, against the practice server.
struct SeatTest : WholeGameTest {
  SeatTest() {
    kits.Answer("crashReports.checkDependencies", "available");
    server.OpenTables(JsonObject{{"seed", 5}});
    Spoil({});
    AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = "7001", .password = "s3cret"});
  }
  // Adds an empty list of reward sources to every scenario that is set through here, so that no
  // presents get in the way in the lobby. Spoil({}) thereby also takes back an earlier delay.
  void Spoil(JsonObject more) {
    more["get_pending_rewards"] = {{"merge", {{"rewards_per_source", JsonArray()}}}};
    server.Scenario(more);
  }
  // Popups of the lobby get 20 frames to appear before they are closed, as they could otherwise
  // cover the table. The GAME screen alone is not enough at the end: the tests read
  // Table().gameData, which must have arrived too.
  static bool TakeSeat() {
    if (!UntilReady(VSLScreensEnum::LOBBY)) return false;
    Frames(20, 0.05);
    AppManager::Instance()->CloseAllPopupsAndDialogs();
    JoinTableManager::Instance()->SendJoinTable({.tableId = 1});
    return UntilReady(VSLScreensEnum::GAME) && Until([] { return bool(Table().gameData); });
  }
  // The wish for another table is given before Leave(), while curGameId still names the table
  // where the player sits.
  static void TakeNewTable() {
    JoinTableManager::Instance()->JoinAfterLeaving({.gameId = Models().curGameId, .joinType = "new"});
    TableConnection::Instance()->Leave();
  }
  static bool UntilTold(const char* popup) {
    return Until([=] { return GetService<IVSLPopupService>()->IsPopupActive(popup); });
  }
};

TEST_F(SeatTest, WhoIsRefusedANewTableIsInTheLobby) {
  const auto refusal = [](int code, const char* message) {
    // The refusal counts for one answer, so the TakeSeat() of the next case is granted again
    // although the scenario is still set.
    return JsonObject{{"refuse", {{"code", code}, {"message", message}}}, {"times", 1}};
  };
  const std::pair<const char*, JsonObject> cases[] = {{"full", refusal(3, "This table is full")},
                                                      {"no chips", refusal(6, "You need more chips")},
                                                      {"no answer", {{"silent", true}, {"times", 1}}}};
  ASSERT_TRUE(StartToLobby()) << Story();
  for (const auto& [what, fate] : cases) {
    ASSERT_TRUE(TakeSeat()) << what << Story();
    // Set after TakeSeat(), so that the first seat is granted and the request for the new table
    // meets this fate.
    Spoil({{"gotJoinTable", fate}});
    TakeNewTable();
    ASSERT_TRUE(UntilTold("error_popup")) << what << Story();
    Frames(20, 0.05);
    Input::Back();
    EXPECT_TRUE(UntilReady(VSLScreensEnum::LOBBY)) << what << Story();
  }
}

TEST_F(SeatTest, APhotographIsSeenThere) {
  ASSERT_TRUE(StartToLobby()) << Story();
  JoinTableManager::Instance()->CreatePrivateGame({1, true, "910000"}, Models().lobbyData->tables.front().tablelimit);  // calls a friend
  // Sprites are compared by identity: a seat must show the very image that the cache holds, not a
  // placeholder.
  ASSERT_TRUE(Until([] {
    const auto photograph = SocialTextureManager::Instance()->GetCachedImage("100200300401");
    return photograph && std::ranges::any_of(World::FindAll<PlayerView>(), [&](const auto* seat) {
             return seat->GetNode().FindDescendant("avatar")->template Get<Image>()->sprite == photograph;
           });
  })) << Story();
}

TEST_F(SeatTest, ASeatThatWasGivenUpIsNotTaken) {
  ASSERT_TRUE(StartToLobby()) << Story();
  const auto joining = JoinTableManager::Instance();
  // In both rounds the answer for table 1 is held back until the game has given up on it. In the
  // second round the player already waits for table 2 when the late answer may come, and it must
  // not be mistaken for the new one.
  for (const bool asksAgain : {false, true}) {
    SCOPED_TRACE(asksAgain ? "while he waits for another one" : "");
    Frames(20, 0.05);
    AppManager::Instance()->CloseAllPopupsAndDialogs();
    Spoil({{"gotJoinTable", {{"delay", 17000}}}});
    joining->SendJoinTable({.tableId = 1});
    ASSERT_TRUE(UntilTold("error_popup")) << Story();
    AppManager::Instance()->CloseAllPopupsAndDialogs();
    Spoil({{"gotJoinTable", {{"delay", 4000}}}});
    if (asksAgain) joining->SendJoinTable({.tableId = 2});
    // Shorter than the 4000 ms that the answer for table 2 takes. In the second round he must
    // therefore still be joining, and in neither round may he be inside a game.
    Wait(3);
    EXPECT_FALSE(Hud().IsInsideGame());
    EXPECT_EQ(joining->IsJoining(), asksAgain);
  }
  EXPECT_TRUE(UntilReady(VSLScreensEnum::GAME)) << Story();
  EXPECT_EQ(Models().curTableId, 2);

  // The next table may also answer first.
  Spoil({{"gotJoinTable", {{"delay", 17000}}}});
  joining->SendJoinTable({.tableId = 1});
  ASSERT_TRUE(UntilTold("error_popup")) << Story();
  AppManager::Instance()->CloseAllPopupsAndDialogs();
  Spoil({});
  // This request is no longer delayed and overtakes the one for table 1. The wait leaves time for
  // the older answer, which must not move him away from table 2.
  joining->SendJoinTable({.tableId = 2});
  Wait(4);
  EXPECT_EQ(Models().curTableId, 2);
}

TEST_F(SeatTest, ACutBetweenTwoTablesLeadsToTheNextOne) {
  ASSERT_TRUE(StartToLobby() && TakeSeat()) << Story();
  const auto before = Models().curGameId;
  Spoil({{"gotJoinTable", {{"cut", true}, {"times", 1}}}});
  TakeNewTable();
  // Zero also differs from the former id but names no game, so it is ruled out separately.
  ASSERT_TRUE(Until([=] { return Models().curGameId != 0 && Models().curGameId != before; })) << Story();
  EXPECT_EQ(Models().curTableId, 1) << "at the same stakes";
  EXPECT_TRUE(Until([] { return bool(Table().gameData); }));
}

TEST_F(SeatTest, OnlyWhoMustBuyLeavesWithoutIt) {
  using enum VSLDialogPurchaseType;
  using enum VSLDialogsEnum;
  ASSERT_TRUE(StartToLobby()) << Story();
  const struct {
    VSLDialogsEnum dialog;
    VSLDialogPurchaseType purpose;
    bool leaves;
  } cases[] = {{buy_in, JOIN_TABLE, false}, {rebuy, REBUY, true}};
  for (const auto& [dialog, purpose, leaves] : cases) {
    ASSERT_TRUE(TakeSeat()) << Story();
    DialogsManager::Instance()->ShowDialog(dialog, VSLRebuyItemData{.actionType = purpose, .tData = Models().lobbyData->tables.front()});
    Frames(20, 0.05);
    // A dialog may have no kickTimer node at all, which counts the same as a hidden one.
    EXPECT_EQ(Find(dialog, "kickTimer") && Find(dialog, "kickTimer")->IsActiveInHierarchy(), leaves);
    DialogsManager::Instance()->GetDialogIfShowing(dialog)->OnCloseClick();
    Frames(20, 0.05);
    EXPECT_EQ(TableConnection::Instance()->IsGameOn(), !leaves);
    // Brings the player who kept his seat back to the lobby, where the TakeSeat() of the next case
    // begins.
    TableConnection::Instance()->Leave();
  }
  EXPECT_TRUE(UntilReady(VSLScreensEnum::LOBBY)) << Story();
}

TEST_F(SeatTest, AfterACutThePlayerWithoutChipsIsAskedToBuyUnlessHeIsAllIn) {
  server.OpenTables(JsonObject{{"seed", 5}, {"turn", 60}, {"pace", 0}});
  ASSERT_TRUE(StartToLobby() && TakeSeat()) << Story();
  Models().settingsData.autoRebuyEnabled = false;
  for (const bool isAllIn : {true, false}) {
    SCOPED_TRACE(isAllIn ? "all in" : "broke");
    ASSERT_TRUE(Until([] { return TableConnection::Instance()->IsGameOn() && Table().isPlayerTurn(); })) << Story();
    auto& player = *Models().playerModel;
    // The chips are taken away in the client's model alone. With no chips, hasCards makes the
    // difference: with cards he is all in, without them he is broke.
    player.potOnTable = player.lbet = 0;
    player.hasCards = isAllIn;
    // The number of joins so far is the index of the first join after the cut, which is looked up
    // below.
    const auto joins = server.Received("get_jointable").size();
    const auto isOffered = [] { return DialogsManager::Instance()->IsShowing(VSLDialogsEnum::rebuy); };
    server.CutConnections();
    // Ends with whichever comes first: the offer to buy, or chips above zero, which show that the
    // server's state has replaced the emptied model.
    ASSERT_TRUE(Until([&] { return isOffered() || Models().playerModel->potOnTable > 0; })) << Story();
    Frames(20, 0.05);
    EXPECT_EQ(isOffered(), !isAllIn);
    if (isOffered()) ASSERT_TRUE(Press(VSLDialogsEnum::rebuy, "playButton")) << Story();
    ASSERT_TRUE(Until([] { return TableConnection::Instance()->IsGameOn(); })) << Story();
    EXPECT_EQ(server.Received("get_jointable").at(joins).at("joinType"), isAllIn ? "rejoin" : "rebuy");
  }

  // A refused rebuy doesn't leave him at a table that he no longer hears.
  Models().settingsData.autoRebuyEnabled = true;
  // Without a "times" this error replaces the answer to each join, so a repeated attempt can't
  // bring the seat back either.
  Spoil({{"gotJoinTable", {{"replace", {{"error", {{"code", 5}, {"error", "no"}, {"message", "No"}}}}}}}});
  Frames(20, 0.05);
  Models().playerModel->potOnTable = Models().playerModel->lbet = 0;
  Models().playerModel->hasCards = false;
  server.CutConnections();
  ASSERT_TRUE(UntilTold("error_popup")) << Story();
  Frames(20, 0.05);
  Input::Back();
  EXPECT_TRUE(UntilReady(VSLScreensEnum::LOBBY)) << Story();
}

TEST_F(SeatTest, AReboostThatNeverCameEndsWithItsHand) {
  server.OpenTables(JsonObject{{"seed", 5}, {"turn", 60}, {"pace", 0.05}});
  ASSERT_TRUE(StartToLobby() && TakeSeat() && Until([] { return Table().isPlayerTurn(); })) << Story();
  // Counted before the flag is set, so that the end of the test can demand exactly one further
  // request, even though a new hand has begun by then.
  const auto asked = server.Received("reboost_amount").size();
  Models().UpdateReboostActive(true);
  ASSERT_TRUE(TableConnection::Instance()->SendGameActions({Move::Fold}, Table().gameData->turn));
  // The hand's number is captured when the wait begins. A higher number shows that the next hand
  // runs, and his turn that it has reached him.
  ASSERT_TRUE(Until([hand = Models().currentGameNo] { return Models().currentGameNo > hand && Table().isPlayerTurn(); })) << Story();
  EXPECT_FALSE(Models().playerModel->reboostActive);
  EXPECT_EQ(server.Received("reboost_amount").size(), asked + 1);
}

TEST_F(SeatTest, WhoDoesNotBuyInGetsReadyAnew) {
  ASSERT_TRUE(StartToLobby()) << Story();
  Frames(20, 0.05);
  AppManager::Instance()->CloseAllPopupsAndDialogs();
  DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::buy_in, VSLRebuyItemData{.tData = Models().lobbyData->tables.front()});
  Frames(20, 0.05);
  DialogsManager::Instance()->GetDialogIfShowing(VSLDialogsEnum::buy_in)->OnCloseClick();
  // Either dialog will do, as the permissions may be asked for before the ready room opens.
  EXPECT_TRUE(Until([] {
    return World::Find<PermissionsLoopDialog>() || DialogsManager::Instance()->IsShowing(VSLDialogsEnum::ready_room);
  })) << Story();
}

TEST_F(SeatTest, AClosedAppComesBackToItsSeatOrTellsWhyNot) {
  // With 60 seconds for a turn, an absence of 0.5 seconds leaves him his seat. With 3 seconds he
  // stays away for 3.5, so his turn has run out when he returns.
  const struct {
    double turn;
    bool isKept;
  } cases[] = {{60, true}, {3, false}};
  for (const auto& [turn, isKept] : cases) {
    server.OpenTables(JsonObject{{"seed", 5}, {"turn", turn}, {"pace", 0}});
    ASSERT_TRUE(StartToLobby() && TakeSeat()) << Story();
    ASSERT_TRUE(Until([] { return Table().isPlayerTurn(); })) << Story();
    const auto game = Models().curGameId;
    // Clearing the world stands for closing the app. The practice server and the saved credentials
    // outlast it, and loading Boot is the new start.
    World::Clear();
    Wait(isKept ? 0.5 : turn + 0.5);
    Scenes::Load("Boot");
    if (isKept) {
      ASSERT_TRUE(UntilReady(VSLScreensEnum::GAME)) << Story();
      EXPECT_EQ(Models().curGameId, game);
      EXPECT_TRUE(Table().isPlayerTurn());
      TableConnection::Instance()->Leave();
      ASSERT_TRUE(UntilReady(VSLScreensEnum::LOBBY)) << Story();
    } else {
      ASSERT_TRUE(UntilReady(VSLScreensEnum::LOBBY) && UntilTold("general")) << Story();
    }
  }
}

}  // namespace
}  // namespace Vostrel
