/*
 * Feeds snapshots of a poker table to the table prefab and checks what the screen, the bets and
 * the sounds make of them. State builds a snapshot for one stage of a hand, a test changes the few
 * fields it is about, and Draw puts it into the shared table model and lets GameManager update
 * from it. Tests then look nodes up by name, tap them or call a panel directly. What comes later
 * in an animation needs Frames before it can be checked. The offer of moves, the card deck and the
 * chip amounts are tested by plain calls without a drawn table.
 */
#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/Loading.h"
#include "App/Session/VSLRebuyItemData.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Events/VSLTableEvents.h"
#include "Core/Server/ServerPush.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Core/Services/ServerTimeService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Sound/Sound.h"
#include "Features/Table/BetControl.h"
#include "Features/Table/ChipPile.h"
#include "Features/Table/GameManager.h"
#include "Features/Table/Hud/MovesPanel.h"
#include "Features/Table/Hud/PotPanel.h"
#include "Features/Table/Hud/ReboostPanel.h"
#include "Features/Table/RaisePanelController.h"
#include "Features/Table/TableConnection.h"
#include "Features/Table/TableModel.h"
#include "Tests/App/Player.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;

// The player sits on seat 3 of five, where seat 1 has raised.
struct TableTest : PlayerTest {
  // The id and seat agree with the entry for seat 3 in State, so the drawn table holds the player
  // himself. No table is made here, which leaves a test free to change the models before its first
  // Draw.
  TableTest() {
    auto& player = Player();
    player.playerId = "u3";
    player.playerIndex = 3;
    player.potOnTable = 5000;
    player.hasCards = true;
    player.card1 = "AS";
    player.card2 = "KH";
    VSLSocketIOHandler::IsSocketConnected = true;
    // RaisesStayWithinTheLimits counts on these three: the second fits under its limit of 5090,
    // while nine times the pot of 900 would be 8100.
    Table().bet_status =
        boost::json::parse(R"([{"status": 2, "multiplier_prefix": "Pot", "bar_default_multiplier": 0.5, "multipliers": [0.5, 1, 9]}])");
  }
  // The connection flag is static and the table model is shared, so both would otherwise reach
  // into the next test.
  ~TableTest() override {
    VSLSocketIOHandler::IsSocketConnected = false;
    Table().gameData = nullptr;
  }

  // The stage goes into both hand and turn, and so does the game number 7. A test that moves to
  // another hand changes gameNo, and turn.gameNo too where the turn itself must count as new. The
  // turn ends 20000 milliseconds from now, which agrees with the speed of 20 seconds.
  std::shared_ptr<GameModel> State(std::int32_t hand, std::vector<std::string> board = {}) {
    auto game = std::make_shared<GameModel>();
    game->hand = hand;
    game->gameNo = 7;
    game->turn = {3, 7, hand, ServerTimeService::CurrentServerTime() + 20000};
    game->speed = 20;
    game->bet_status = GameModel::BetStatus::FirstBet;
    game->tableData = GameModel::TableData{
        .tablepot = "900", .cardbet = 300, .dealer = 1, .winpot = 900, .sb = 50, .bb = 100, .mraise = 600, .maxraise = 5000};
    game->tableData->tablecards = std::move(board);
    // Each seat has the same stack and has put in 300, as much as cardbet, so that a test has to
    // change only what its case is about.
    for (int seat : {1, 2, 3}) {
      game->players[seat] = {.index = seat,
                             .id = "u" + std::to_string(seat),
                             .display = "Ann",
                             .card1 = "fd",
                             .card2 = "fd",
                             .lbet = "300",
                             .action = "call",
                             .pot = 5000,
                             .hasCards = true};
    }
    return game;
  }
  // The table is made at the first call and kept for the later ones, so several Draws in one test
  // act like successive states from the server on the same screen.
  void Draw(std::shared_ptr<GameModel> game) {
    Table().gameData = std::move(game);
    if (!table) {
      table = &Make<GameManager>("Prefabs/game/table");
      table->Initialize();
    }
    table->UpdateData();
    Frames(4);  // until a new turn's buttons take touches
  }
  Node& Part(std::string_view name) { return *table->GetNode().FindDescendant(name); }
  // Asks the whole hierarchy, so a part inside a hidden panel counts as hidden even if it is
  // active itself.
  bool Shows(std::string_view name) { return Part(name).IsActiveInHierarchy(); }
  std::string Says(std::string_view name) { return Label(*table, name).text; }

  Ref<ModelsManager> models = ModelsManager::Instance();
  Ref<GameManager> table;
};

// Place 0 is the player's own, and places count downwards from his seat: seat 3 goes to place 0,
// seat 2 to place 1, seat 1 to place 2. Seats 4 and 5 are empty, which leaves places 3 and 4
// without a child.
TEST_F(TableTest, SeatsGoRoundFromThePlayer) {
  Draw(State(6, {"AH", "TD", "9S"}));
  std::vector<std::size_t> taken;
  for (std::size_t i = 0; i < 5; ++i) taken.push_back(Part("playersTablePosition").Child(i).ChildCount());
  EXPECT_THAT(taken, ElementsAre(1, 1, 1, 0, 0));
  auto left = State(6, {"AH", "TD", "9S"});
  // Seat 2 is at place 3 - 2 = 1, so that is the place which must lose its view.
  left->players.erase(2);
  Draw(left);
  EXPECT_EQ(Part("playersTablePosition").Child(1).ChildCount(), 0u);
}

TEST_F(TableTest, WhoComesBackToAnotherSeatSeesEachPlayerOnce) {
  Draw(State(6));
  auto moved = State(6);
  // Seat 3's old entry goes to seat 4, and seat 3 gets a copy of seat 1's. The copy still has the
  // index and id of seat 1, so both are set below, whereas u3 needs only a new index.
  moved->players[4] = std::exchange(moved->players[3], moved->players[1]);  // the others stay where they were
  moved->players[4].index = 4;
  moved->players[3].index = 3;
  moved->players[3].id = "u9";
  // Has to change before the Draw, because the places are counted from it. From seat 4 they are
  // taken by seats 4, 3, 2 and 1 in this order, and only the last place stays empty.
  Player().playerIndex = 4;
  Draw(moved);
  std::vector<std::size_t> taken;
  for (std::size_t i = 0; i < 5; ++i) taken.push_back(Part("playersTablePosition").Child(i).ChildCount());
  EXPECT_THAT(taken, ElementsAre(1, 1, 1, 1, 0));
  EXPECT_EQ(table->PlaceOf("u3")->Parent(), &Part("playersTablePosition").Child(0));
}

// The phase follows from the last stage seen and from the open cards, whichever is further. In the
// last case he saw only stage 5, before the flop, but four cards lie open at the end, so the event
// must tell "turn".
TEST_F(TableTest, TheEndOfAHandTellsHowFarItWasPlayed) {
  const auto events = GetService<IVSLEventsService>();
  std::vector<std::string> told;
  events->AddEventListener<VSLOnGameRoundEndedEvent>(
      [&](const VSLOnGameRoundEndedEvent& event) { told.push_back(event.Data.at(VSLDataKey::hand_phase).ToString()); });
  const std::vector<std::string> board{"AH", "TD", "9S", "2C", "4H"};
  // He was away during the last of these hands.
  for (const auto& [seen, open] : std::initializer_list<std::pair<std::int32_t, int>>{{5, 0}, {7, 3}, {9, 4}, {11, 5}, {5, 4}}) {
    Draw(State(seen));
    auto end = State(14, {board.begin(), board.begin() + open});
    // At the end of a hand it is nobody's turn.
    end->turn.seat = -1;
    Draw(end);
    // The server may repeat the final state. The five entries expected below for five hands show
    // that the repetition raises no second event.
    Draw(end);
    // A state of stage 4 begins another hand, so that the next end is told again although gameNo
    // remains 7.
    Draw(State(4));
  }
  EXPECT_THAT(told, ElementsAre("pre_flop", "flop", "turn", "river", "turn"));
}

TEST_F(TableTest, HisTurnDoesNotStopWhoGoesToAFriend) {
  auto others = State(6);
  // The turn must pass from seat 1 to seat 3 between the two Draws, because it is the start of his
  // turn that closes the rules. The purchase for joining a table has to outlast the same moment.
  others->turn.seat = 1;
  Draw(others);
  const auto dialogs = DialogsManager::Instance();
  dialogs->ShowDialog(VSLDialogsEnum::poker_rules);
  dialogs->ShowDialog(VSLDialogsEnum::buy_in, VSLRebuyItemData{.actionType = VSLDialogPurchaseType::JOIN_TABLE});
  Draw(State(6));
  EXPECT_FALSE(dialogs->IsShowing(VSLDialogsEnum::poker_rules));
  EXPECT_TRUE(dialogs->IsShowing(VSLDialogsEnum::buy_in));
}

// Such as his purchase, which he could pay twice.
TEST_F(TableTest, WhoWaitsForSomethingElseIsNotDisturbedByTheTable) {
  Draw(State(6));
  // Keeps the loader up for as long as it lives, so an update for his own seat arrives in the
  // middle of the wait.
  const Loading loading;
  PokerResponse state;
  state.pos = 3;
  TableConnection::Instance()->OnGotPokerUpdate(state);
  EXPECT_TRUE(LoaderController::IsShown());
}

TEST_F(TableTest, TheNoticeOfAMaintenanceGoesWhenItIsClosedOrOver) {
  Draw(State(6));
  // Draw makes the table without opening a screen, so the type of the current screen is set by
  // hand.
  Hud().curScreenType = VSLScreensEnum::GAME;
  const auto tell = [](int isOn) {
    ServerPushes::Tell("gotMaintenance", {{"maintenance_data", {{"isOn", isOn}, {"message", ""}}}}, PushAudience::Anybody);
  };
  tell(1);
  ASSERT_TRUE(Shows("maintenance"));
  Input::Tap(Part("maintenance").GetInChildren<Button>()->GetNode());
  Frames(1);
  EXPECT_FALSE(Shows("maintenance"));
  // Closing the notice holds only for the notice that was shown: another push brings it back, and
  // a push with isOn 0 takes it away without a tap.
  tell(1);
  EXPECT_TRUE(Shows("maintenance"));
  tell(0);
  EXPECT_FALSE(Shows("maintenance"));
}

// Callbacks given while the bar is still on its way wait and then run in the order they came.
// Forty frames of 0.05 seconds give it two seconds to arrive. After that a callback runs within
// the call itself, which is why no frame passes before the last check.
TEST_F(TableTest, RewardsWaitForTheTopBar) {
  ShowTopBar(VSLTopBarType::poker_table);
  Draw(State(6));
  std::string there;
  const auto show = [&](const char* reward) { table->SetTopBarVisible(true, [&there, reward] { there += reward; }); };
  show("first ");
  show("second ");
  EXPECT_EQ(there, "");
  Frames(40, 0.05);
  show("third");
  EXPECT_EQ(there, "first second third");
}

TEST_F(TableTest, AFilledStackIsNotOfferedMore) {
  Models().lobbyData = std::make_shared<LobbyModel>();
  Models().lobbyData->isReboostEnabled = true;
  // The limit is 10000 and his stack 5000, so a reboost of 5000 fills it exactly. The state drawn
  // afterwards still tells 5000 for his seat, and even so the offer must not return.
  Models().lobbyData->tables = {{.tableId = 2, .tablelimit = 10000}};
  Models().curTableId = 2;
  Player().CurrenciesModel[VSLCurrency::reboosts] = 2;
  Draw(State(6));
  EXPECT_TRUE(Shows("offer"));
  ReboostPanel::Instance()->ShowReboosts({.reboostData = {{.id = "u3", .reboost = 5000}}});
  Draw(State(7));
  EXPECT_FALSE(Shows("offer"));
}

// UpdateData tells whether it turned up a card. Empty strings stand for cards yet to come and turn
// up nothing, a repeated flop gives false, and the same flop with 2C added gives true.
TEST_F(TableTest, TheBoardTurnsUpWhatIsNew) {
  Draw(State(6, {"AH", "TD", "9S", "", ""}));
  auto& board = *Part("cardsController").Get<CardsController>();
  std::vector<std::string> flop;
  // The flop was drawn before this handler is added, yet the handler still hears of it, because
  // the event comes only once the cards have been shown some frames later.
  board.FlopCardsShown.Add([&](const auto& cards) { flop = cards; });
  EXPECT_FALSE(board.UpdateData({"AH", "TD", "9S", "", ""})) << "they are there already";
  Frames(12);
  EXPECT_THAT(flop, ElementsAre("AH", "TD", "9S"));
  EXPECT_TRUE(board.UpdateData({"AH", "TD", "9S", "2C", "na"}));
  EXPECT_FALSE(board.UpdateData({"fd", "fd"}));

  const auto face = [&](std::size_t at) { return Part("cards").Child(at).FindDescendant("face")->Get<Image>(); };
  // The sprite of the old first card is kept to compare with: KC in its place must bring another
  // picture, and with a single card on the board the second place must be hidden.
  const auto* faces = face(0)->sprite.Get();
  EXPECT_TRUE(board.UpdateData({"KC"})) << "another hand begins anew";
  EXPECT_NE(face(0)->sprite.Get(), faces);
  EXPECT_FALSE(face(1)->GetNode().IsActiveInHierarchy());

  // Winning cards add up over calls. KC is named only in the first call and stays bright after the
  // second, while the second place, which no winning card fills, is dimmed. Cards that aren't on
  // the board, such as 2H, do no harm.
  board.ShowWinCards({"KC", "2H"});
  board.ShowWinCards({"2C"});
  EXPECT_EQ(face(0)->tint, Color::White());
  EXPECT_NE(face(1)->tint, Color::White());

  // Lets a second pass, fifty frames of 0.02, before it looks, so two calls in a row see the board
  // a second apart. It gives one sign for each of the five places: '^' for a raised card and '_'
  // for one that lies flat.
  const auto lifted = [&] {
    Frames(50, 0.02);
    std::string all;
    for (std::size_t i = 0; i < 5; ++i) all += Part("cards").Child(i).FindDescendant("body")->AnchoredPosition().y > 0 ? '^' : '_';
    return all;
  };
  EXPECT_EQ(lifted(), "^____");
  const auto nextHand = State(6, {"5D", "6D", "7D", "", ""});
  // Stage 6 was drawn before as well, so the game number is what tells that this is another hand
  // and that the old winners have to go.
  nextHand->gameNo = 8;
  Draw(nextHand);
  EXPECT_EQ(lifted(), "_____") << "who comes back from the background to the next flop sees nobody win";
  // The light lasts 1.5 seconds: the first look, after one second, finds both cards raised, and
  // the second look, after two, finds them down again.
  board.ShowBTFWinCards({"5D", "6D"}, 1.5f);
  EXPECT_EQ(lifted(), "^^___");
  EXPECT_EQ(lifted(), "_____") << "the bet on the flop was won, not the hand";
  board.ShowWinCards({"6D", "7D"});
  EXPECT_EQ(lifted(), "_^^__");
  // Without this the winners of the two pots would add up and all three cards would be raised.
  board.ClearShowenCards();
  board.ShowWinCards({"5D", "7D"});
  EXPECT_EQ(lifted(), "^_^__") << "the side pot has another winner";
  board.ClearShowenCards();
  // After half a second this light goes out, but by then 6D is raised for the hand as well. The
  // end of the light must neither lower 6D nor bring 5D back up.
  board.ShowBTFWinCards({"5D", "6D"}, 0.5f);
  board.ShowWinCards({"6D", "7D"});
  EXPECT_EQ(lifted(), "_^^__") << "the hand is won before the light of the bet on the flop is out";
  board.ShowBTFWinCards({"5D", "6D"}, 0.5f);
  EXPECT_EQ(lifted(), "_^^__") << "another line of that bet lights up only now";
}

// Sixty cards are asked for, but a deck has 52, so the answer stops there. Sorting comes first
// because unique finds only equal neighbours.
TEST_F(TableTest, RandomCardsDiffer) {
  auto cards = CardBuilderBase::GetRandomCards(60);
  std::ranges::sort(cards);
  EXPECT_EQ(cards.size(), 52u);
  EXPECT_EQ(std::ranges::unique(cards).size(), 0u);
}

// OfferMoves works from what it is given, so no table is drawn here. An early choice is turned
// into a move only if it still fits the bets. He who chose to call 200 has 100 in: a bet of 300
// costs him just that and is called, a bet of 900 would cost 800, so he is asked again.
TEST(MovesTest, OffersFollowTheBets) {
  using enum LocalizationEnum;
  using enum EarlyMove;
  struct Case {
    const char* what;
    std::int64_t chips, bet, own;  // the player's stack, the round's bet, and his part of it
    bool isAllInFold;
    EarlyChoice choice;
    std::string buttons;  // the buttons shown in his turn
    LocalizationEnum fold, callAny;
    // Empty when he has to decide for himself, either because he chose nothing or because his
    // choice no longer fits.
    std::optional<PlayerMove> chosen;
  };
  const std::initializer_list<Case> cases{
      {"nothing to call",
       5000,
       0,
       0,
       false,
       {Check},
       "check raise",
       GAME_SCREEN_GAME_ACTION_CHECK_OR_FOLD,
       GAME_SCREEN_GAME_ACTION_CALL_ANY,
       PlayerMove{Move::Check}},
      {"a bet after he chose to check",
       5000,
       300,
       0,
       false,
       {Check},
       "call raise",
       GAME_SCREEN_GAME_ACTION_FOLD,
       GAME_SCREEN_GAME_ACTION_CALL_ANY,
       {}},
      {"the bet that he chose to call",
       5000,
       300,
       100,
       false,
       {Call, 200},
       "call raise",
       GAME_SCREEN_GAME_ACTION_FOLD,
       GAME_SCREEN_GAME_ACTION_CALL_ANY,
       PlayerMove{Move::Call, 200}},
      {"a raise after that",
       5000,
       900,
       100,
       false,
       {Call, 200},
       "call raise",
       GAME_SCREEN_GAME_ACTION_FOLD,
       GAME_SCREEN_GAME_ACTION_CALL_ANY,
       {}},
      {"the next street after that",
       5000,
       0,
       0,
       false,
       {Call, 200},
       "check raise",
       GAME_SCREEN_GAME_ACTION_CHECK_OR_FOLD,
       GAME_SCREEN_GAME_ACTION_CALL_ANY,
       {}},
      {"whatever it costs",
       5000,
       900,
       0,
       false,
       {CallAny},
       "call raise",
       GAME_SCREEN_GAME_ACTION_FOLD,
       GAME_SCREEN_GAME_ACTION_CALL_ANY,
       PlayerMove{Move::Call, 900}},
      {"enough to call, too little to raise",
       400,
       300,
       0,
       false,
       {CheckOrFold},
       "call raise",
       GAME_SCREEN_GAME_ACTION_FOLD,
       GAME_SCREEN_GAME_ACTION_CALL_ANY,
       PlayerMove{Move::Fold}},
      {"less than the bet", 250, 300, 0, false, {}, "raise", GAME_SCREEN_GAME_ACTION_FOLD, GAME_SCREEN_GAME_ACTION_ALLIN, {}},
      {"no more may be bet", 5000, 5000, 0, false, {}, "call", GAME_SCREEN_GAME_ACTION_FOLD, GAME_SCREEN_GAME_ACTION_CALL_ANY, {}},
      {"all in or fold",
       5000,
       0,
       0,
       true,
       {AllIn},
       "raise",
       GAME_SCREEN_GAME_ACTION_FOLD,
       GAME_SCREEN_GAME_ACTION_ALLIN,
       PlayerMove{Move::Bet, 5000}},
  };
  for (const auto& one : cases) {
    PlayerModel player;
    player.potOnTable = one.chips;
    player.lbet = one.own;
    GameModel game;
    // Nothing is left to call when his part equals the bet. This is also true of 0 and 0 at the
    // start of a street.
    game.isChecked = one.bet == one.own;
    game.tableData = GameModel::TableData{.cardbet = one.bet, .bb = 100, .mraise = 600, .maxraise = 5000};
    const auto offer =
        OfferMoves(player, game, one.isAllInFold ? VSLTableData::GameType::AllInFold : VSLTableData::GameType::Regular, one.choice);
    // Put together in a fixed order, so the expected strings must name the buttons in that order
    // too. Trimmed takes off the last space.
    std::string buttons;
    if (offer.check) buttons += "check ";
    if (offer.call) buttons += "call ";
    if (offer.raise) buttons += "raise ";
    EXPECT_EQ(Trimmed(buttons), one.buttons) << one.what;
    EXPECT_EQ(offer.foldCaption, one.fold) << one.what;
    EXPECT_EQ(offer.callAnyCaption, one.callAny) << one.what;
    EXPECT_EQ(offer.chosen, one.chosen) << one.what;
  }
}

TEST_F(TableTest, AMoveChosenBeforeTheTurnIsPlayedOnce) {
  auto game = State(7);
  game->turn.seat = 1;
  // There is nothing to call, so that a check can be chosen in advance.
  game->isChecked = true;
  Draw(game);
  auto& moves = *Part("movesPanel").Get<MovesPanel>();
  moves.ChooseEarly(EarlyMove::Check);
  // The same choice made twice is taken back, so an odd number of calls leaves it on and an even
  // number off.
  moves.ChooseEarly(EarlyMove::Check);
  EXPECT_FALSE(Part("waitingCheckButton").Find("on")->IsActive()) << "taken back";

  moves.ChooseEarly(EarlyMove::Check);
  Draw(State(7));  // somebody has bet meanwhile
  EXPECT_TRUE(Shows("playerTurnPanel"));

  // A new stage gives the choice a fresh start. With a bet to call, check or fold becomes a fold,
  // which is made without asking him.
  game = State(9);
  game->turn.seat = 1;
  Draw(game);
  moves.ChooseEarly(EarlyMove::CheckOrFold);
  Draw(State(9));
  EXPECT_FALSE(Shows("playerTurnPanel"));
  EXPECT_EQ(Says("footerLabel"), "You folded");
}

// A choice made while somebody is still to move belongs to that round. Made when it is nobody's
// turn, it belongs to the next one. So from stage 5 it calls at stage 7 if the seat was -1 and
// asks if the seat was 1, and at stage 9 it asks in both cases.
TEST_F(TableTest, ACallOfAnyBetIsForOneRound) {
  struct Case {
    std::int32_t chosen, turn, next;  // the stages of the choice and of his turn; whose turn it was when he chose
    bool isAsked;
  };
  const std::vector<std::string> board{"AH", "TD", "9S", "2C"};
  int gameNo = 8;
  const auto draw = [&](std::int32_t stage, std::int32_t seat, bool isSwept = false) {
    // Stages below 6 have no open card, stages 6 and 7 have three, and the later ones here have
    // four.
    const auto game = State(stage, {board.begin(), board.begin() + (stage < 6 ? 0 : stage < 8 ? 3 : 4)});
    // Both numbers change together, so each case is a hand of its own and no choice is left over
    // from the case before.
    game->gameNo = game->turn.gameNo = gameNo;
    game->turn.seat = seat;
    game->tableData->clearBets = isSwept;
    Draw(game);
  };
  const auto choose = [&] { Part("movesPanel").Get<MovesPanel>()->ChooseEarly(EarlyMove::CallAny); };
  for (const auto& [chosen, turn, next, isAsked] : std::initializer_list<Case>{
           {5, 1, 7, true}, {5, -1, 7, false}, {6, -1, 7, false}, {5, -1, 9, true}, {6, -1, 9, true}, {7, 1, 9, true}, {7, 1, 7, false}}) {
    draw(chosen, turn);
    choose();
    draw(next, 3);
    Frames(6);
    EXPECT_EQ(Shows("playerTurnPanel"), isAsked) << chosen << " " << turn << " " << next;
    ++gameNo;
  }
  for (const std::int32_t named : {-1, 1}) {  // a server may name a turn that has yet to come
    draw(5, 1);
    choose();
    draw(5, named, true);
    choose();
    Frames(3);
    EXPECT_FALSE(Part("waitingCallAnyButton").Find("on")->IsActive()) << "until the bets are swept he means the round that is over";
    choose();
    draw(5, named, true);
    Frames(3);
    EXPECT_TRUE(Part("waitingCallAnyButton").Find("on")->IsActive()) << "then he chooses for the next one, however often the sweep is told";
    draw(7, 3);
    // Draws the same state once more, as when the server repeats it, before the chosen call has
    // gone out.
    table->UpdateData();
    Frames(1);
    EXPECT_FALSE(Shows("playerTurnPanel")) << "the call is about to be made, however often the server tells the turn";
    ++gameNo;
    draw(5, 3);
    EXPECT_TRUE(Shows("playerTurnPanel")) << "he was away since, and the next hand's turn is his own";
    ++gameNo;
  }
}

// Both states name seat 3, so only the stage tells one turn from the other. A raise that was half
// entered in the first turn must not be confirmed in the second.
TEST_F(TableTest, WhoMissedATurnWhileAwayFindsTheNextOneAnew) {
  Draw(State(5));
  Part("btnAction").Get<Button>()->Click();
  Frames(1);
  ASSERT_TRUE(Shows("btnConfirm"));
  Draw(State(7, {"AH", "TD", "9S"}));  // of all that came meanwhile only the last is drawn
  EXPECT_FALSE(Shows("btnConfirm"));
  EXPECT_TRUE(Shows("btnAction"));
}

// The model still names his turn after the tap, since no new state has come in, so the panels must
// go by the move already made.
TEST_F(TableTest, WhileAMoveIsOnItsWayThereIsNothingToChoose) {
  Draw(State(7));
  Input::Tap(Part("callButton"));
  Frames(2);
  EXPECT_FALSE(Shows("playerTurnPanel"));
  EXPECT_FALSE(Shows("othersTurnPanel"));
}

TEST_F(TableTest, ATouchInTheFirstMomentWasMeantForWhatWasThereBefore) {
  // Goes round Draw on purpose: its four frames would use up the short time in which touches are
  // ignored, and here only one frame passes after each change.
  const auto change = [this](std::int32_t seat, std::int64_t cardbet) {
    Table().gameData = State(7);
    Table().gameData->turn.seat = seat;
    Table().gameData->tableData->cardbet = cardbet;
    table->UpdateData();
    Frames(1);
  };
  const auto tap = [this](std::string_view button) {
    Input::Tap(Part(button));
    Frames(1);
  };
  const auto isChosen = [this] { return Part("waitingCallAnyButton").Find("on")->IsActive(); };
  Draw(State(5));
  change(1, 300);
  Frames(3);
  change(1, 2000);  // a raise
  tap("waitingCallAnyButton");
  EXPECT_FALSE(isChosen());
  Frames(3);
  tap("waitingCallAnyButton");
  EXPECT_TRUE(isChosen());
  // Takes the choice back. Otherwise the call would be made by itself when his turn comes, and
  // there would be no button left to test.
  tap("waitingCallAnyButton");

  // The start of his turn begins the short wait again, so the first tap on the call button is
  // ignored and the tap three frames later counts.
  change(3, 2000);  // his turn
  tap("callButton");
  EXPECT_TRUE(Shows("playerTurnPanel"));
  Frames(3);
  tap("callButton");
  EXPECT_FALSE(Shows("playerTurnPanel"));
}

TEST_F(TableTest, ACallChosenBeforeTheTurnIsForTheAmountShown) {
  auto game = State(7);
  game->turn.seat = 1;
  Draw(game);
  // The model is replaced without an update of the table, so the screen still offers the old
  // amount while 2000 is already due. The choice must mean the amount on the screen, and once 2000
  // is drawn he has to be asked.
  Table().gameData = State(7);  // a raise that he hasn't seen
  Table().gameData->tableData->cardbet = 2000;
  auto& moves = *Part("movesPanel").Get<MovesPanel>();
  moves.ChooseEarly(EarlyMove::Call);
  Draw(Table().gameData);
  EXPECT_TRUE(Shows("playerTurnPanel"));

  // The counterpart: nothing changes between the choice and the turn, so the call is made for him
  // and the turn counts as answered.
  game = State(9);
  game->turn.seat = 1;
  Draw(game);
  moves.ChooseEarly(EarlyMove::Call);
  Draw(State(9));
  Frames(6);
  EXPECT_TRUE(TableConnection::Instance()->IsAnswered(Table().gameData->turn));
}

TEST_F(TableTest, WhoLeavesWhileBetsAreSweptMissesTheRest) {
  auto game = State(7);
  game->tableData->clearBets = true;
  Draw(game);
  // The sweep of the bets is still going on, and what follows it would open his turn. With the
  // model emptied in between, nothing may be opened in the twenty frames after.
  Table().ClearGameData();
  Frames(20);
  EXPECT_FALSE(Shows("playerTurnPanel"));
}

// With one of two opponents out of chips he can still bet against the other, so the panel stays.
// When the second stack is 0 as well, nobody is left to bet against.
TEST_F(TableTest, OnceTheOthersAreAllInThereIsNothingToChoose) {
  auto game = State(8);
  game->turn.seat = -1;
  game->tableData->cardbet = 0;
  game->players[1].pot = 0;
  Draw(game);
  EXPECT_TRUE(Shows("othersTurnPanel"));
  game->players[2].pot = 0;
  Draw(game);
  EXPECT_FALSE(Shows("othersTurnPanel"));
}

TEST_F(TableTest, WhoHasFoldedIsNotAllIn) {
  Table().joinedGameData = std::make_shared<JoinedGameModel>(JoinedGameModel{.gameType = VSLTableData::GameType::AllInFold});
  auto game = State(5);
  game->turn.seat = 1;
  // He has put in as much as may be bet at all, which looks like being all in. The footer must go
  // by his last action instead.
  game->tableData->maxraise = Player().lbet = 100;
  Player().playerAction = "bb";
  Draw(game);
  EXPECT_EQ(Says("footerLabel"), "");
  Player().playerAction = "fold";
  Draw(game);
  EXPECT_EQ(Says("footerLabel"), "You folded");
  // The destructor of the fixture clears only gameData, so this has to be taken back here.
  Table().joinedGameData = nullptr;
}

TEST_F(TableTest, TheRaisePanelGoesInStepsOfTheBigBlind) {
  Table().gameData = State(5);
  // The size of a step comes from the table model, so it is set before the panel gets its limits.
  Table().gameData->tableData->bb = 200;
  auto& panel = Make<RaisePanelController>("Prefabs/game/raise_panel");
  panel.Initialize();
  panel.SetData(1000, 5000);
  auto& slider = *panel.GetNode().FindDescendant("sliderRasie")->Get<Slider>();
  // Position 1 is the least raise and each further one adds a big blind: position 20 is 1000 + 19
  // * 200 = 4800. The range of 4000 has 20 steps and so 21 positions, the last of which is the
  // limit.
  for (const auto& [value, level] : std::map<float, std::int64_t>{{1, 1000}, {2, 1200}, {20, 4800}, {21, 5000}}) {
    slider.SetValue(value);
    EXPECT_EQ(panel.CalculateBetLevel(), level);
  }
  // Amounts outside the limits end at the first or last position. 3050 lies between 3000 at
  // position 11 and 3200 at position 12 and takes the nearer one.
  for (const auto& [amount, value] : std::map<std::int64_t, float>{{999, 1}, {1000, 2}, {3050, 11}, {6000, 21}}) {
    EXPECT_EQ(panel.CalculateClosestSliderIndex(amount), value) << amount;
  }
}

TEST_F(TableTest, RaisesStayWithinTheLimits) {
  const auto game = [this] {
    auto state = State(6);
    state->tableData->maxraise = 5090;  // no whole number of big blinds
    return state;
  };
  Draw(game());
  auto& control = *Part("betControl").Get<BetControl>();
  std::vector<std::int64_t> bets;
  // Takes off the handlers that the table has put there, so that bets are only noted here.
  control.ONConfirm = {};
  control.ONConfirm.Add([&](BetControl*, std::int64_t bet) { bets.push_back(bet); });
  EXPECT_TRUE(Part("btnMultipliers").Child(1).IsActive());
  EXPECT_FALSE(Part("btnMultipliers").Child(2).IsActive()) << "more than he may bet";
  Input::Tap(Part("btnMultipliers").Child(0));
  Input::Tap(Part("btnAction"));
  Frames(2);
  auto& slider = *Part("betSlider").Get<Slider>();
  // A value between two positions is rounded: 39.7 becomes 40, and 600 + 39 * 100 = 4500. Cutting
  // it off would give 4400.
  slider.SetValue(39.7f);
  EXPECT_EQ(control.bet, 4500);
  Draw(game());
  EXPECT_EQ(control.bet, 4500) << "stays while others' states come in";
  slider.SetValue(slider.maxValue);
  Input::Tap(Part("btnConfirm"));
  Frames(1);
  // 600 is the least raise of the state. The slider's last position would be 600 + 45 * 100 = 5100
  // by whole steps, so it is held at the limit of 5090.
  EXPECT_THAT(bets, ElementsAre(600, 5090));
}

TEST_F(TableTest, BetsShowTheLastAction) {
  Draw(State(6));
  auto& seat = *Part("playersTablePosition").Child(1).GetInChildren<PlayerView>();
  auto& bet = *seat.betLabel;
  const struct {
    const char *action, *amount, *word, *chips;
  } cases[] = {{"bb", "100", "Blind", "$100"},
               {"check", "0", "Check", "$100"},
               {"raise", "500", "Raise", "$500"},
               {"fold", "0", "Fold", "$500"},
               {"allin", "$2K", "All in", "$2K"}};
  // A call that costs nothing reads as a check and lays no chips. The label is emptied first,
  // because an amount of 0 leaves what is there.
  bet.StopBet();
  bet.SetBetType("call", "0");
  EXPECT_EQ(Label(bet, "actionLabel").text, "Check");
  EXPECT_FALSE(bet.HasChips());
  // The order of the cases matters, since each starts from the chips of the one before: the check
  // keeps the blind's $100, the raise replaces it with $500, and the fold leaves that lying.
  for (const auto& [action, amount, word, chips] : cases) {
    bet.SetBetType(action, amount);
    EXPECT_EQ(Label(bet, "actionLabel").text, word);
    EXPECT_EQ(Label(bet, "betAmount").text, chips) << "what lies there stays until it is swept";
    EXPECT_TRUE(bet.HasChips());
  }
  // The old chips are still on their way to the pot when the same amount is bet again. After three
  // seconds they have arrived, and their end must not take the new chips away.
  bet.MoveBetToTablepot({});
  bet.SetBetType("allin", "$2K");
  Frames(3, 1);
  EXPECT_TRUE(bet.HasChips()) << "the next round's, which are as many";
}

// How many sounds were playing: as many as now find no room.
std::size_t StopSounds() {
  // Starts sounds until one finds no room, counts them and stops everything. It relies on the
  // number of sounds that can play at once being limited, or the loop would not end.
  const auto fill = [] {
    std::size_t room = 0;
    while (Sound::Play(VSLSoundsEnum::CHECK).IsPlaying()) ++room;
    Sound::StopAll();
    return room;
  };
  // The order matters: the first count finds the room left beside the sounds that are playing, the
  // second the whole room after all were stopped. If eight fit and one is playing, that is 8 - 7 =
  // 1.
  const auto left = fill();
  return fill() - left;
}

TEST_F(TableTest, AMoveIsHeardOnce) {
  Draw(State(6));
  auto& bet = *Part("playersTablePosition").Child(1).GetInChildren<PlayerView>()->betLabel;
  // The last number tells how many sounds the two moves make together. A bet followed by a raise
  // of the same 500 is one move told twice, while a raise from 500 to 900 is a second one.
  const struct {
    const char *action, *amount, *next, *nextAmount;
    std::size_t sounds;
  } cases[] = {{"bet", "500", "raise", "500", 1}, {"fold", "0", "fold", "500", 1},     {"check", "0", "check", "100", 1},
               {"bb", "100", "check", "100", 2},  {"raise", "500", "raise", "900", 2}, {"bet", "500", "fold", "500", 2}};
  for (const auto& [action, amount, next, nextAmount, sounds] : cases) {
    SCOPED_TRACE(std::string(action) + ", " + next);
    // Both the chips and the sounds of the case before have to go, or they would change the count.
    bet.StopBet();
    Frames(1);
    Sound::StopAll();
    bet.SetBetType(action, amount);
    Frames(1);
    bet.SetBetType(next, nextAmount);
    EXPECT_EQ(StopSounds(), sounds);
  }
}

TEST_F(TableTest, TheLastSecondsTickUntilTheTurnEnds) {
  for (const bool hasMoved : {false, true}) {
    Draw(State(5));
    // Eighteen of the turn's twenty seconds, in frames of a second each, lead into the time when
    // the clock ticks.
    for (int second = 0; second < 18; ++second) Frames(1, 1);
    if (hasMoved) {
      const auto next = State(5);
      next->turn.seat = 1;
      Draw(next);
      Frames(3, 1);  // so that only what goes on by itself is left
    }
    EXPECT_EQ(StopSounds(), hasMoved ? 0 : 1);
  }
}

// Commas are skipped, K counts thousands, and a text without a number is worth 0. A pile takes the
// largest chips first, 1000 + 500 + 100 + 50 for 1650, and never more than the given number of
// them.
TEST_F(TableTest, ChipsAreWorthWhatTheirLabelTells) {
  EXPECT_EQ(ChipPile::AmountOf("$12,345"), 12345);
  EXPECT_EQ(ChipPile::AmountOf("$3.15K"), 3150);
  EXPECT_EQ(ChipPile::AmountOf("All In"), 0);
  EXPECT_THAT(ChipPile::ChipsFor(1650, 8), ElementsAre("1K", "500", "100", "50"));
  EXPECT_EQ(ChipPile::ChipsFor(999'999'999'999, 8).size(), 8u);
}

TEST_F(TableTest, EachHandsPotFallsOnTheTable) {
  Draw(State(7));
  auto& pot = *Part("potPanel").Get<PotPanel>();
  for (const auto* amount : {"$900", "$900", "$1.2K"}) {
    // Emptying the pot marks the start of another hand. Without it the second $900 would be no
    // change and would make no sound.
    pot.UpdatePotAmount("");
    Frames(1);
    Sound::StopAll();
    pot.UpdatePotAmount(amount);
    Frames(1);
    EXPECT_EQ(StopSounds(), 1u) << amount;
  }
}

TEST_F(TableTest, TheWinnerGetsThePotAndTheTableIsCleared) {
  Draw(State(6, {"AH", "TD", "9S"}));
  auto end = State(14, {"AH", "TD", "9S"});
  end->turn.seat = -1;
  end->players[3].potwin = 900;
  // The winning cards come in one string, parted by a bar: AH lies on the board and AS is in his
  // hand.
  end->winnersData = {{.winnerName = "u3", .winCards = "AH|AS", .winName = "Pair of aces"}};
  Draw(end);
  Frames(12);
  EXPECT_EQ(Says("winTypeLabel"), "Pair of aces");
  EXPECT_TRUE(Shows("winnerGameObject"));
  auto& chips = *Part("m_chipCollectionEffect").Get<PokerChipsCollectionEffect>();
  // Twelve frames after the end the chips are in the air, and fifteen frames later none may be
  // left.
  EXPECT_GT(chips.FlyingChips(), 0u);
  Frames(15);
  EXPECT_EQ(chips.FlyingChips(), 0u);

  // A new game number at an early stage has to clear the name of the winning hand and the mark on
  // the winner by itself.
  auto next = State(4);
  next->gameNo = 8;
  Draw(next);
  EXPECT_FALSE(Shows("winType"));
  EXPECT_FALSE(Shows("winnerGameObject"));
}

}  // namespace
}  // namespace Vostrel
