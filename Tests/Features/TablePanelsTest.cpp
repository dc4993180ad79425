/*
 * Checks what surrounds a poker table: chips bought for it, the log of hands, gifts, leaving,
 * invitations and opening hours. Tests fill the shared models behind Models(), Table() and
 * Player(), announce a state or open a prefab, let frames pass, and then read labels, buttons and
 * open state. Rules that need no view, such as the buy-in steps, are called directly with lists of
 * cases. Data has to be in the models before the event is fired, because the panels read it from
 * there.
 */
#include <regex>

#include "App/Dialogs/DialogsManager.h"
#include "Core/Server/ServerPush.h"
#include "Engine/Data/Preferences.h"
#include "Features/Table/Panels/BuyInDialog.h"
#include "Features/Table/Panels/GameActionsDisplay.h"
#include "Features/Table/Panels/GameMenuPanel.h"
#include "Features/Table/Panels/InfoDialogs.h"
#include "Features/Table/Panels/InvitationsPanelController.h"
#include "Features/Table/Panels/RebuyOffer.h"
#include "Features/Table/Panels/TableGifts.h"
#include "Features/Table/Reboosts.h"
#include "Tests/App/Player.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;

// The player is u3 at seat 3, so a Show with seat 3 includes him and a turn of 3 is his own.
struct TablePanelsTest : PlayerTest {
  TablePanelsTest() {
    Player().playerId = "u3";
    Player().playerIndex = 3;
  }
  // The models outlive the test object. Left as they are, the next test would begin inside a game
  // with old players, gifts or invitations.
  ~TablePanelsTest() override {
    Table().gameData = nullptr;
    Table().giftsData = nullptr;
    Table().gameInvitesStatusData = nullptr;
    Models().isInsideGame = false;
    Models().curGameId = Models().curTableId = 0;
  }

  // Shows the table with players on these seats.
  void Show(std::vector<std::int32_t> seats, std::int32_t gameNo = 7, std::int32_t turn = -1) {
    // A new GameModel is made on each call, so what a test changed in the previous one is gone
    // afterwards. By default the hand number stays 7 and nobody has the turn, since -1 is no seat.
    auto game = std::make_shared<GameModel>();
    game->gameID = Models().curGameId;
    game->gameNo = gameNo;
    game->turn.seat = turn;
    for (const auto seat : seats) {
      game->players[seat] = {.index = seat, .id = "u" + std::to_string(seat), .display = "Ann Stone", .action = "call"};
    }
    Table().gameData = std::move(game);
    Table().GotState();
    Frames(2);
  }
};

// ---- Chips for the table

TEST_F(TablePanelsTest, AReboostIsAskedForOnceAndOnlyWhenItIsOfUse) {
  Models().lobbyData = std::make_shared<LobbyModel>();
  Models().lobbyData->tables = {{.tableId = 2, .tablelow = 1000, .tablelimit = 10000}};
  Models().curTableId = 2;
  const auto answer = [](const char* text) { ServerPushes::Tell("reboost", ParseJson(text), PushAudience::AtTable); };
  Player().potOnTable = 10000;
  // Use returns true when it declines and false for the call that starts a reboost. With 10000 on
  // the table and a limit of 10000 there is no room for more chips.
  EXPECT_TRUE(Reboosts::Use()) << "a full stack";
  EXPECT_FALSE(Reboosts::IsUnderWay());
  Player().potOnTable = 3000;
  EXPECT_FALSE(Reboosts::Use());
  EXPECT_TRUE(Reboosts::Use()) << "under way";
  // A refusal clears the pending state, so the next Use can ask again; an accepted reboost keeps
  // it and blocks a second one.
  answer(R"({"error": {"code": 5, "error": "none", "message": "None"}})");
  EXPECT_FALSE(Reboosts::IsUnderWay());
  EXPECT_FALSE(Reboosts::Use());
  answer(R"({"reboostAmount": 2})");
  EXPECT_TRUE(Reboosts::IsUnderWay()) << "until the hand has ended";
}

TEST_F(TablePanelsTest, EachTableOffersARebuyInTheSameHand) {
  const auto dialogs = DialogsManager::Instance();
  Models().lobbyData = std::make_shared<LobbyModel>();
  Models().lobbyData->tables = {{.tableId = 2, .tablelow = 1000, .tablelimit = 10000}};
  Models().curTableId = 2;
  Models().settingsData.autoRebuyEnabled = false;
  Node::New("panels").Add<RebuyOffer>();
  // Both games report hand number 7, the default of Show. The offer must therefore be remembered
  // by game and hand together: by the number alone, game 5002 would get none after 5001.
  for (const std::int32_t game : {5001, 5002}) {
    Models().curGameId = game;
    Show({1, 3});
    Frames(20, 0.05);
    EXPECT_TRUE(dialogs->IsShowing(VSLDialogsEnum::rebuy)) << game;
    dialogs->CloseAllDialogsBesides({}, true);
    Show({1, 3});
    Frames(20, 0.05);
    EXPECT_FALSE(dialogs->IsShowing(VSLDialogsEnum::rebuy)) << "once a hand";
  }
}

// Step i stands for low + i * bb, and count holds the whole steps up to the limit: (10000 - 1000)
// / 100 = 90. Start takes the middle, 1000 + 45 * 100 = 5500, unless the chips end earlier: 2350
// pays for 13 steps, so 2300. Chips below the low amount lead back to the middle.
TEST_F(TablePanelsTest, BuyInsGoInStepsOfTheBigBlind) {
  const struct {
    const char* what;
    std::int64_t low, limit, bb, chips, count, start, last;
  } cases[] = {{"the middle", 1000, 10000, 100, 1'000'000, 90, 5500, 10000},
               {"what he can pay", 1000, 10000, 100, 2350, 90, 2300, 10000},
               {"nothing that he can pay", 1000, 10000, 100, 10, 90, 5500, 10000},
               {"no step", 1000, 10000, 0, 5000, 0, 1000, 1000},
               {"part of a step", 1000, 1250, 100, 5000, 2, 1100, 1200},
               {"large amounts", 20'000'000'001, 60'000'000'001, 1'000'000'000, 90'000'000'000, 40, 40'000'000'001, 60'000'000'001}};
  for (const auto& one : cases) {
    // A big blind of 0 must not be divided by; it leaves the low amount as the one choice. With a
    // limit of 1250 the last 50 make no whole step, so 1200 is the highest. The large amounts need
    // 64 bits.
    const BuyInSteps steps({.tablelow = one.low, .tablelimit = one.limit, .bb = one.bb});
    EXPECT_EQ(steps.count, one.count) << one.what;
    EXPECT_EQ(steps.At(steps.Start(one.chips)), one.start) << one.what;
    // An index past the end is held to the last step.
    EXPECT_EQ(steps.At(steps.count + 5), one.last) << one.what;
  }
}

TEST_F(TablePanelsTest, ABuyInJoinsWhatThePlayerWasAboutToDo) {
  using enum VSLDialogPurchaseType;
  const struct {
    VSLDialogPurchaseType type;
    bool isInside;
    std::int32_t gameId, here;
    std::string joins;  // table, game and how; empty: nothing
  } cases[] = {{FIND_TABLE, false, 5, 0, "2 0 "},  {JOIN_TABLE, false, 5, 0, "2 5 "}, {JOIN_TABLE, true, 5, 9, "0 5 jump"},
               {JOIN_TABLE, true, 0, 9, ""},       {REBUY, true, 5, 9, "0 9 rebuy"},  {REBUY, true, 5, 0, ""},
               {BANNER_JOIN, false, 0, 0, "2 0 "}, {BANNER_JOIN, true, 0, 9, ""},     {CREATE_TABLE, false, 0, 0, ""}};
  // Outside a game a join names table 2; inside, a jump sends table 0 and needs a game id. A rebuy
  // takes the game he sits in, 9, and not the 5 from the dialog's data. A trailing space stands
  // for an empty joinType.
  for (const auto& [type, isInside, gameId, here, joins] : cases) {
    Models().isInsideGame = isInside;
    Models().curGameId = here;
    const auto request = TableEntryDialog::RequestFor({type, {.gameId = gameId, .tableId = 2}}, 3'000'000'000);
    // Without a request this comparison holds by itself, and the next line decides. The amount
    // exceeds 32 bits to show that it isn't cut down.
    EXPECT_EQ(request ? request->buyin : 3'000'000'000, 3'000'000'000);
    EXPECT_EQ(request ? std::to_string(request->tableId) + " " + std::to_string(request->gameId) + " " + request->joinType : "", joins);
  }
}

TEST_F(TablePanelsTest, TheBuyInOffersChipsForMoreThanThePlayerHas) {
  // 5000 chips lie below the middle of 5500, so the slider starts at step (5000 - 1000) / 100 =
  // 40, exactly what he can pay. One step more costs 5100, and the play button gives way to the
  // one for getting chips.
  Player().CurrenciesModel[VSLCurrency::chips] = 5000;
  auto& dialog = Make<BuyInDialog>("Prefabs/dialogs/tall/buy_in");
  dialog.Initialize(VSLRebuyItemData{VSLDialogPurchaseType::FIND_TABLE, {.tablelow = 1000, .tablelimit = 10000, .bb = 100}});
  Frames(40);
  const auto part = [&](std::string_view name) -> Node& { return *dialog.GetNode().FindDescendant(name); };
  EXPECT_EQ(Label(dialog, "sliderHandelLabel").text, "$5,000");
  EXPECT_TRUE(part("playButton").IsActive());
  Input::Tap(part("incButton"));
  Frames(1);
  EXPECT_EQ(Label(dialog, "sliderHandelLabel").text, "$5,100");
  EXPECT_FALSE(part("playButton").IsActive());
  EXPECT_TRUE(part("getChipsButton").IsActive());
  auto& slider = *part("betSlider").Get<Slider>();
  slider.SetValue(slider.maxValue);
  EXPECT_EQ(Label(dialog, "sliderHandelLabel").text, "$10,000");
}

TEST_F(TablePanelsTest, TheBuyInNamesTheFriendWhoIsJoined) {
  auto& dialog = Make<BuyInDialog>("Prefabs/dialogs/tall/buy_in");
  const VSLTableData table{.tablelow = 1000, .tablelimit = 10000, .tablename = "Harbour", .sb = 50, .bb = 100};
  const auto isShown = [&](std::string_view name) { return dialog.GetNode().FindDescendant(name)->IsActive(); };
  dialog.Initialize(VSLRebuyItemData{.tData = table, .HostName = "Ann Stone", .HostAvatar = "3"});
  EXPECT_EQ(Label(dialog, "hostName").text, "Join Ann");
  EXPECT_EQ(Label(dialog, "tableLabel").text, "Harbour $50/$100");
  EXPECT_FALSE(isShown("title"));
  // The same dialog is initialized again, so Initialize also has to undo what the host's data had
  // shown and hidden.
  dialog.Initialize(VSLRebuyItemData{.tData = table});
  EXPECT_TRUE(isShown("title"));
  EXPECT_FALSE(isShown("host"));
}

TEST_F(TablePanelsTest, ARebuyCountsTheChipsOnTheTable) {
  // The purse is empty, so the $400 can only come from the pot. It covers a low amount of 300 but
  // not one of 500.
  Player().CurrenciesModel[VSLCurrency::chips] = 0;
  Player().potOnTable = 400;
  Models().isInsideGame = true;
  auto& dialog = Make<RebuyDialog>("Prefabs/dialogs/tall/rebuy");
  for (const std::int64_t low : {300, 500}) {
    dialog.Initialize(VSLRebuyItemData{VSLDialogPurchaseType::REBUY, {.tablelow = low, .tablelimit = 2000, .bb = 100}});
    EXPECT_EQ(Label(dialog, "playerBalanceLabel").text, "$400");
    EXPECT_EQ(dialog.GetNode().FindDescendant("playButton")->IsActive(), low == 300);
  }
}

// ---- The log

GameModel::WinnerData Winner(std::string name, std::string type, std::string cards, std::string won = "$900", int game = 1) {
  return {.winCards = cards, .winType = type, .winName = "Two Pairs", .displayName = name, .winDisplay = won, .gameNumber = game};
}

TEST_F(TablePanelsTest, TheLogKeepsEachHandOnce) {
  GameActionsLog log;
  EXPECT_FALSE(log.Add({}));
  EXPECT_FALSE(log.Add({Winner("Ann", "win", "", "")})) << "nothing won";
  GameActionsLog::Hand hand{Winner("Ann", "win", ""), Winner("Ben", "side", "", "")};
  EXPECT_TRUE(log.Add(hand));
  EXPECT_EQ(hand.size(), 2u) << "the table shows them all";
  EXPECT_EQ(log.Hands().front().size(), 1u);
  // Cleo's entry differs, but game number 1 is already in the log, and that decides.
  EXPECT_FALSE(log.Add({Winner("Cleo", "win", "")})) << "the same hand";
  // Forty hands are offered in all and 29 stay, newest first: numbers 40 down to 12.
  for (int game = 2; game <= 40; ++game) log.Add({Winner("Ann", "win", "", "$5", game)});
  EXPECT_EQ(log.Hands().size(), 29u);
  EXPECT_EQ(log.Hands().front().front().gameNumber, 40);
}

TEST_F(TablePanelsTest, TheLogTellsHowAHandWasWon) {
  // Titles hold Unicode marks that isolate the direction of names; they are removed to keep the
  // expected texts readable. The pattern is an alternation because std::regex works char by char
  // and each mark takes several in UTF-8.
  const auto told = [](const GameActionsLog::Hand& hand) {
    std::vector<std::string> titles;
    for (const auto& line : GameActionsLog::LinesOf(hand))
      titles.push_back(std::regex_replace(line.title, std::regex("\u2068|\u2069"), ""));
    return titles;
  };
  const std::string one = "AS,KS,QS,JS,TS", other = "2S,2H,3D,3C,4S";
  // The side winner is told first although he is given last. A fold has no cards to name.
  EXPECT_THAT(told({Winner("Ann", "fold", ""), Winner("Ben", "side", one)}),
              ElementsAre("Ben wins $900 with a two pairs", "Ann wins $900 before showdown"));
  // Split winners are gathered by their cards, not by their order: Dan stands between Ann and Ben
  // but shares a line with Eve. Ida's type gets no line, although her cards equal Ann's.
  EXPECT_THAT(told({Winner("Ann", "split", one), Winner("Dan", "split", other), Winner("Ben", "split", one), Winner("Cleo", "split", one),
                    Winner("Eve", "split", other), Winner("Ida", "odd", one)}),
              ElementsAre("Ann, Ben and Cleo win $900 with a two pairs", "Dan and Eve win $900 with a two pairs"));
}

TEST_F(TablePanelsTest, AHebrewWinnerReadsFromTheRightInALineThatReadsFromTheLeft) {
  PokerResponse state;
  state.pos = 3;
  state.p1 = {.id = "u1", .potwin = 900, .display = "אבג דה"};
  state.winner = state.winner1 = "u1";
  ASSERT_TRUE(Table().CreateGameData(state, false));
  auto& line = Make<GameActionItemEntry>("Prefabs/game/panels/log_line");
  line.GetNode().SetActive(true);
  line.Populate(GameActionsLog::LinesOf(Table().gameData->winnersData).at(0));
  auto& label = Label(line, "m_title");
  ASSERT_THAT(label.text, testing::HasSubstr("אבג"));
  // Carets count in the order of the text. In a name that reads from the right a later caret
  // stands further left, while caret 8 lies beyond the name and must stand to its right.
  EXPECT_GT(label.CaretAt(2).x, label.CaretAt(3).x) << "within the name";
  EXPECT_LT(label.CaretAt(2).x, label.CaretAt(8).x) << "the name stands before \"wins\"";
}

TEST_F(TablePanelsTest, TheLogOpensWithItsHandsAndClosesForTheTurn) {
  auto& log = Make<GameActionsDisplay>("Prefabs/game/panels/log");
  Show({1, 3});
  auto game = std::make_shared<GameModel>(*Table().gameData);
  game->winnersData = {Winner("Ann", "win", "AS,KS,QS,JS,TS")};
  Table().gameData = game;
  Table().GotState();
  const auto& mark = *log.GetNode().FindDescendant("newMark");
  EXPECT_TRUE(mark.IsActive());
  Input::Tap(*log.GetNode().FindDescendant("logButton"));
  Frames(30);
  EXPECT_FALSE(mark.IsActive());
  const auto rows = log.GetNode().GetAllInChildren<GameActionItem>();
  ASSERT_EQ(rows.size(), 2u);
  EXPECT_GT(rows[1]->Size().y, 200) << "with its cards";
  EXPECT_EQ(rows[1]->GetNode().GetAllInChildren<CardBuilder2D>().size(), 5u);

  // The lower edge in world space, so that nodes with different parents can be compared.
  const auto foot = [&](std::string_view name) {
    const auto& node = *log.GetNode().FindDescendant(name);
    return node.ToWorld()({0, node.GetRect().y}).y;
  };
  // The gap at rest is the measure for the drag. It is checked again before Release, while the
  // sheet still follows the finger.
  const float margin = foot("m_scroller") - foot("sheet");
  const Vector3 grip = log.GetNode().FindDescendant("title")->Position();
  Input::Press({grip.x, grip.y});
  for (const float pulled : {50.f, 300.f}) {
    Input::Drag({grip.x, grip.y + pulled});
    Frames(1);
  }
  EXPECT_LE(foot("m_scroller") - foot("sheet"), margin) << "the list ends where the sheet does, also under the finger";
  Input::Release();
  log.SetDisplaySize(GameActionsDisplay::DisplaySize::Full);
  Frames(30);
  EXPECT_EQ(log.GetNode().FindDescendant("content")->AnchoredPosition().y, 0);
  // Turn 3 is the player's own. The content is switched off only once the closing has run, hence
  // the frames.
  Show({1, 3}, 7, 3);
  Frames(30);
  EXPECT_FALSE(log.IsOpen());
  EXPECT_FALSE(log.GetNode().FindDescendant("content")->IsActive());
}

// ---- Gifts

TEST_F(TablePanelsTest, GiftsAreSentOnlyIfTheyCanBePaid) {
  Table().giftsData = std::make_shared<GiftsModel>();
  Table().giftsData->gifts = {
      {.id = 1, .price = 300}, {.id = 2, .price = 1500}, {.id = 3, .price = 10, .locked = true, .lockedText = "Level 10"}};
  // Four players sit here, himself included, so a gift of 300 to all costs 4 * 300 = 1200, shown
  // as $1.2K.
  Show({1, 2, 3, 5});
  auto& shop = Make<GiftsPanelController>("Prefabs/game/panels/gift_shop");
  shop.SetData("u1", 1);
  Frames(20);
  const auto items = shop.GetNode().GetAllInChildren<GiftItem>();
  ASSERT_EQ(items.size(), 3u);
  const struct {
    int choice;  // -1: none
    bool canSend, canSendAll;
    std::string send, sendAll;
  } cases[] = {{-1, false, false, "Send", "To all"},
               {2, false, false, "Send", "To all"},
               {0, true, false, "Send  $300", "To all  $1.2K"},
               {1, false, false, "Send  $1.5K", "To all  $6K"}};
  // Choices are places in the list, not gift ids. The locked gift at place 2 is tapped before the
  // others, so its row shows that the tap chooses nothing. The rows expect a balance that covers
  // 300 but not 1200.
  for (const auto& [choice, canSend, canSendAll, send, sendAll] : cases) {
    if (choice >= 0) Input::Tap(items[static_cast<std::size_t>(choice)]->GetNode());
    Frames(1);
    EXPECT_EQ(shop.GetNode().FindDescendant("sendButton")->Get<Button>()->interactable, canSend) << choice;
    EXPECT_EQ(shop.GetNode().FindDescendant("sendAllButton")->Get<Button>()->interactable, canSendAll) << choice;
    EXPECT_EQ(Label(shop, "sendLabel").text, send);
    EXPECT_EQ(Label(shop, "sendAllLabel").text, sendAll);
  }
  Input::Tap(items[0]->GetNode());
  Frames(1);
  Preferences::DeleteKey("GIFT_POPULARITY_1");
  for (int taps = 0; taps < 2; ++taps) {
    Input::Tap(*shop.GetNode().FindDescendant("sendButton"));
    Frames(1, 0.05);
  }
  EXPECT_EQ(Preferences::GetInt("GIFT_POPULARITY_1"), 1) << "a double tap pays for one gift";
  shop.SetData("u1", 1);
  Show({2, 3, 5});
  EXPECT_FALSE(shop.IsOpen()) << "he has left";
}

// ---- Leaving, friends, hours

TEST_F(TablePanelsTest, SomeTablesKeepThePlayerForTheHand) {
  Models().lobbyData = std::make_shared<LobbyModel>();
  Models().lobbyData->tables = {{.tableId = 1, .leave_table_prompt = true}, {.tableId = 2}};
  Models().isInsideGame = true;
  // Staying takes three things together: a table with leave_table_prompt, a hand stage of 7 rather
  // than 4 or 15, and an action other than fold or wait. Table 9 isn't in the lobby's list, and an
  // unknown table holds nobody back.
  const struct {
    std::int32_t table, hand;
    const char* action;
    bool mustStay;
  } cases[] = {{1, 7, "call", true},   {1, 7, "fold", false}, {1, 7, "wait", false}, {1, 4, "call", false},
               {1, 15, "call", false}, {2, 7, "call", false}, {9, 7, "call", false}};
  for (const auto& [table, hand, action, mustStay] : cases) {
    Models().curTableId = table;
    Show({1, 3});
    // Show has just made a new game, so the stage can only be set after it.
    Table().gameData->hand = hand;
    Player().playerAction = action;
    EXPECT_EQ(GameMenuPanel::MustStay(), mustStay) << table << hand << action;
  }
}

TEST_F(TablePanelsTest, InvitedFriendsCanBeGreetedAfterAWhile) {
  using Period = InvitedFriendItem::Period;
  GameInvitesStatusModel::PlayerData player{"u9", "1"};
  // Waiting lasts 60 seconds and the greeting 120: invited at 100, he can be greeted from 160 and
  // is given up at 280. Each limit already belongs to the later period.
  player.invitedAt = 100;
  const std::vector<std::pair<double, Period>> cases{
      {100, Period::Waiting}, {159, Period::Waiting}, {160, Period::Hello}, {279, Period::Hello}, {280, Period::Over}};
  for (const auto& [now, period] : cases) EXPECT_EQ(InvitedFriendItem::PeriodOf(player, now), period) << now;

  Table().gameInvitesStatusData = std::make_shared<GameInvitesStatusModel>();
  Table().gameInvitesStatusData->players = {{"u5", "3"}, {"u6", "4"}, {"u7", "5"}, {"u8", "2"}, {"u9", "1", true}};
  auto& panel = Make<InvitationsPanelController>("Prefabs/game/panels/invited_friends");
  EXPECT_EQ(panel.GetNode().GetAllInChildren<InvitedFriendItem>().size(), 5u);
  Table().RemoveGameInvites("u8");
  panel.UpdateData();
  Frames(1);
  EXPECT_EQ(panel.GetNode().GetAllInChildren<InvitedFriendItem>().size(), 4u);

  for (auto& one : Table().gameInvitesStatusData->players) one.invitedAt -= 280;
  bool isTold = false;
  const auto listening = Table().Changed.Add([&] { isTold = true; });
  panel.UpdateData();
  // The listener refers to the local isTold, so it must be gone before the test returns.
  Table().Changed.Remove(listening);
  EXPECT_TRUE(isTold) << "nobody will come";
}

TEST_F(TablePanelsTest, ThePromptToInviteComesAtTimes) {
  using Situation = InvitePrompt::Situation;
  // Two players bring the prompt at once, one or five do not. Three need a third value above 50,
  // so 50 is too early and 51 enough.
  const std::vector<std::pair<Situation, bool>> cases{{{2}, true},     {{1}, false},          {{5}, false},
                                                      {{3, 1}, false}, {{3, 0, 50.f}, false}, {{3, 0, 51.f}, true}};
  for (const auto& [now, isShown] : cases) EXPECT_EQ(InvitePrompt::ShouldPrompt(now, 10, 50), isShown) << now.players;
  // A zero in place of the 10 switches the prompt off, even for two players.
  EXPECT_FALSE(InvitePrompt::ShouldPrompt({2}, 0, 50));

  auto& prompt = Make<InvitePrompt>("Prefabs/game/panels/invite");
  Node& bubble = *prompt.GetNode().Find("_invitePrompt");
  const float place = bubble.AnchoredPosition().y;
  // Each round breaks the bounce off after 7 frames and then passes the cooldown in one long
  // frame. If a bounce started from where the last one was broken off, the offsets would add up;
  // the final check allows -1 to 11 above the first place.
  for (int i = 0; i < 5; ++i) {
    Show({2, 3});
    ASSERT_TRUE(bubble.IsActive()) << i;
    Frames(7);
    prompt.OnInviteFriendButtonClick();  // in the middle of its bounce
    Frames(1, Models().configData.invite_prompt_cooldown + 1);
  }
  EXPECT_NEAR(bubble.AnchoredPosition().y, place + 5, 6) << "it climbs";

  Show({2, 3});
  ASSERT_TRUE(bubble.IsActive());
  Table().UpdateGameInvites({{"u9", "1"}});
  EXPECT_FALSE(bubble.IsActive()) << "the friend's picture comes there";
}

TEST_F(TablePanelsTest, HoursReadAsOnAClock) {
  std::vector<std::string> hours;
  // Hours 0 and 24 are both midnight, 12 is noon, and 13 wraps to 1PM.
  for (const int hour : {0, 9, 12, 13, 24}) hours.push_back(NextOpenDialog::HourToAmPm(hour));
  EXPECT_THAT(hours, ElementsAre("12AM", "9AM", "12PM", "1PM", "12AM"));
}

}  // namespace
}  // namespace Vostrel
