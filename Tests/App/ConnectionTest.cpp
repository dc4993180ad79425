/*
 * Checks how the game talks to its server: what each request contains, where pushes end up, and
 * how the table connection copes with loss, silence and missing answers. The fixture starts the
 * app against a server that is shared between tests, so numbers of received messages mean nothing
 * by themselves. A test notes a count, acts, and waits for the count to grow. Scenarios make the
 * server silent or change its replies, and an empty scenario brings the usual ones back.
 */
#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/Boot/DeviceIDManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Server/GameRequests.h"
#include "App/Session/ModelsManager.h"
#include "Core/Content/VSLAssetFactoryService.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Events/VSLAlertEvents.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Events/VSLTableEvents.h"
#include "Core/Popups/VSLPopupService.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Services/ServerTimeService.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Data/Settings.h"
#include "Engine/Input/Input.h"
#include "Engine/Kits/StandIn.h"
#include "Engine/UI/Text.h"
#include "Features/Friends/InvitationsModel.h"
#include "Features/Table/JoinTableManager.h"
#include "Features/Table/TableConnection.h"
#include "Features/Table/TableModel.h"
#include "Tests/Core/Server/Online.h"

namespace Vostrel {
namespace {

using enum VSLNetworkEnum;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

struct ConnectionTest : OnlineTest {
  StandIn kits;
  Ref<ModelsManager> models;
  Ref<AppManager> app;
  Ref<TableConnection> table;
  std::size_t requestsBefore = 0;

  // The settings and the device's id must stand before AppManager is made, since its first request
  // already uses them. The space in the id shows that it is escaped: the server receives
  // phone%207.
  ConnectionTest() {
    Preferences::DeleteAll();
    Settings::Set("server", "DEV");
    Settings::Set("servers.DEV.host", "127.0.0.1");
    Settings::Set("servers.DEV.port", server->Port());
    DeviceIDManager::DeviceId = "phone 7";
    Assets::Open(std::filesystem::path(SOURCE_DIR) / "build/assets/Resources");
    Boot<VSLAssetFactoryService, VSLPopupService>();
    models = ModelsManager::Instance();
    models->playerModel = std::make_shared<PlayerModel>(PlayerModel{.playerId = "100077"});
    Hud().curScreenType = VSLScreensEnum::AUTHENTICATION;  // so that the sign-in screen needn't load
    app = AppManager::Instance();
    VSLSocketIOHandler::Instance()->HearPlayerPushes();
    table = TableConnection::Instance();
    requestsBefore = CountReceived("get_config");
    EXPECT_TRUE(UntilReceived("get_config", requestsBefore + 1));
    // That the request arrived isn't enough. The tests change the configuration, so the reply must
    // have been applied first or it would overwrite their values.
    EXPECT_TRUE(Until([this] { return !models->configData.RestApiUrl.empty(); }));
  }
  ~ConnectionTest() override {
    World::Clear();
    Assets::Close();
    Settings::Reset();
  }

  // The last message of a name, without what all messages tell.
  static std::string Told(std::string_view event) {
    const auto received = server->Received(event);
    if (received.empty()) return "nothing";
    // These fields are left out so that tests can compare a message's own ones as text. The rest
    // keep the order in which they were sent, so the order is compared too.
    static const std::set<std::string_view> common{"uid",     "socketId", "os",  "version",          "flow_id",
                                                   "temp_id", "username", "cid", "client_request_ts"};
    JsonObject own;
    for (const auto& [key, value] : received.back().as_object()) {
      if (!common.contains(key)) own[key] = value;
    }
    return JsonText(own);
  }
  // Sends a request, and a second one whose arrival shows that the first would have arrived.
  std::string Sent(VSLNetworkEnum type, const Boxed& argument, std::string_view event) {
    // Both counts are taken before sending. Messages arrive in the order they were sent, so once
    // get_maintenance is there, an unchanged count for the event proves that nothing was sent for
    // it. That makes "nothing" certain without waiting for a time to run out.
    const auto before = CountReceived("get_maintenance"), same = CountReceived(event);
    app->Send(type, argument);
    app->Send(GET_MAINTENANCE);
    EXPECT_TRUE(UntilReceived("get_maintenance", before + 1));
    return CountReceived(event) == same ? "nothing" : Told(event);
  }
  // Being at the table takes two steps: the join itself, then a request for the table's state,
  // which fills gameData. Tests that read or change the turn need the second one.
  void Join() {
    JoinTableManager::Instance()->SendJoinTable({.tableId = 1, .joinType = "new"});
    ASSERT_TRUE(Until([this] { return table->IsGameOn(); }));
    app->Send(POKER);
    ASSERT_TRUE(Until([] { return Table().gameData != nullptr; }));
  }
};

TEST_F(ConnectionTest, EveryMessageTellsWhoSendsIt) {
  const auto config = server->Received("get_config").back().as_object();
  std::vector<std::string> keys;
  for (const auto& [key, value] : config) keys.emplace_back(key);
  EXPECT_THAT(keys, ElementsAre("uid", "socketId", "os", "version", "flow_id", "temp_id", "username", "cid", "country", "rp_hash",
                                "client_request_ts"));
  EXPECT_EQ(config.at("uid"), "phone%207");
  EXPECT_EQ(config.at("temp_id"), "none");
  EXPECT_EQ(config.at("cid"), "100077");
  // The server's time becomes known with its first reply; moves at the table count their deadline
  // from it.
  EXPECT_FALSE(ServerTimeService::CurrentServerTime() == 0);

  // An id of "0" means that no player is known yet, so the message must carry no cid.
  models->playerModel->playerId = "0";
  models->campaign_id = "spring";
  const auto message = std::make_shared<VSLServerMessage<VSLBaseResponse>>("login_v2");
  // A value set on the message itself wins over the common one but keeps the common one's place,
  // the second.
  message->AddParameter("socketId", "own");
  message->AddParameter("password", "secret");
  const auto before = CountReceived("login_v2");
  ServerCommunicationService::Instance()->SendMessage(message, true);
  ASSERT_TRUE(UntilReceived("login_v2", before + 1));
  const auto login = server->Received("login_v2").back().as_object();
  EXPECT_FALSE(login.contains("cid"));
  EXPECT_EQ(std::next(login.begin())->key(), "socketId");
  EXPECT_EQ(login.at("socketId"), "own");
  EXPECT_EQ(login.at("campaign_id"), "spring");
  for (const auto* key : {"camera_permission", "opt_in_player_selection", "os_version", "sp_hash", "rc_hash", "cm_hash"}) {
    EXPECT_TRUE(login.contains(key)) << key;
  }
  // The password goes to the server but must not appear in the log.
  EXPECT_THAT(Logged(), testing::Not(Contains(HasSubstr("secret"))));
}

TEST_F(ConnectionTest, RequestsTellWhatTheirRowSays) {
  // The number 12 arrives as the text "12", just as the text given for the next request does.
  EXPECT_EQ(Sent(PROFILE, 12, "get_profile"), R"({"friend":"12"})");
  EXPECT_EQ(Sent(ACCEPT_FRIENDSHIP, "12", "friends"), R"({"action":"accept","friend":"12"})");
  EXPECT_EQ(Sent(BLOCK_USER, "12", "block_user"), R"({"target":"12","source":"100077"})");
  EXPECT_EQ(Sent(FACETIME_UPDATE, std::map<std::string, std::string>{{"a", "1"}}, "facetime_update"), R"({"a":"1"})");
  // Without a table there is no game to ask about or to move in, so these two send nothing.
  EXPECT_EQ(Sent(POKER, {}, "get_poker"), "nothing");
  EXPECT_EQ(Sent(PLAYER_MOVE, {}, "get_playermove"), "nothing");
  // The argument has the wrong type for this request. It is reported and dropped, and nothing half
  // filled reaches the server.
  EXPECT_EQ(Sent(BUY_GIFT, "a text", "get_gifts"), "nothing");
  EXPECT_THAT(Reported(), Contains(HasSubstr("A request needs a BuyGiftRequest")));
  EXPECT_EQ(Sent(CREATE_PRIVATE_GAME, PrivateGameRequest{3, true, "7,8"}, "create_table"),
            R"({"sender":"","avatar":"1","tableId":"3","invites":"7,8","isPrivate":"true",)"
            R"("privateTableStrategy":"invite_first"})");
}

TEST_F(ConnectionTest, PushesReachThePlayersState) {
  std::vector<std::string> heard;
  events->AddEventListener<VSLOnGotProfileEvent>([&](const VSLOnGotProfileEvent& event) { heard.push_back(event.ProfileData->full_name); });
  events->AddEventListener<VSLOnAlertEvent>([&](const VSLOnAlertEvent& event) { heard.push_back(event.AlertTextData.MessageText); });
  const auto currencies = VSLCurrenciesService::Instance();
  std::int64_t chips = 0, gems = 0;
  // The starting 900 tells replacing from adding: after the push of 50 the balance must be 50, not
  // 950.
  currencies->TrySetCurrencyAmount(VSLCurrency::chips, 900);

  server->Push("balance_update", ParseJson(R"({"currencies":[{"CurrencyType":10,"Amount":7},{"CurrencyType":1,"Amount":50}]})"));
  server->Push("change_name", ParseJson(R"({"displayName":"Ann","server_ts":1.5})"));
  // A push that can't be read must not keep the following ones from being handled.
  server->Push("gotProfile", Json("damaged"));
  // The -5 belongs to the profile of player 5 and must not change this player's chips, which stay
  // at 50.
  server->Push("gotProfile", ParseJson(R"({"profile_data":{"player_id":"5","full_name":"Bob","balance_chip":-5}})"));
  server->Push("create_table", ParseJson(R"({"error":{"code":5,"error":"full","message":"No table is free"}})"));
  // The error is pushed last, so once it has been heard the balance and the name have been handled
  // as well.
  ASSERT_TRUE(Until([&] { return heard.size() == 2; }));
  EXPECT_THAT(heard, ElementsAre("Bob", "No table is free"));
  EXPECT_EQ(models->playerModel->playerDisplay, "Ann");
  EXPECT_TRUE(currencies->TryGetCurrencyByType(VSLCurrency::chips, chips));
  EXPECT_TRUE(currencies->TryGetCurrencyByType(VSLCurrency::diamonds, gems));
  EXPECT_EQ(chips, 50);
  EXPECT_EQ(gems, 7);
}

TEST_F(ConnectionTest, AFriendRequestCanBeAcceptedOnTheSpot) {
  const auto dialogs = DialogsManager::Instance();
  const auto before = CountReceived("friends");
  // Removing a friend must raise no request dialog; the name checked below shows that the dialog
  // belongs to the second notice.
  server->Push("generalNotice", ParseJson(R"({"notice_data":{"type":"remove_friend","response":{"from":"8"}}})"));
  server->Push("generalNotice",
               ParseJson(R"({"notice_data":{"type":"add_friend","response":{"from":"12","avatar":"3","name":"Amelia"}}})"));
  ASSERT_TRUE(Until([&] { return dialogs->IsShowing(VSLDialogsEnum::friend_request_received); }));
  Frames(6);
  const Node& toaster = dialogs->GetDialogIfShowing(VSLDialogsEnum::friend_request_received)->GetNode();
  EXPECT_THAT(toaster.FindDescendant("messageText")->Get<Text>()->text, HasSubstr("Amelia"));
  // The second tap comes while the toaster is leaving and must not send another answer. The last
  // line of the test checks that just one went out.
  for (int i = 0; i < 2; ++i) {
    Input::Tap(*toaster.FindDescendant("acceptButton"));
    Frames(1);
  }
  ASSERT_TRUE(UntilReceived("friends", before + 1));
  EXPECT_EQ(Told("friends"), R"({"action":"accept","friend":"12"})");
  EXPECT_TRUE(Until([&] { return !dialogs->IsShowing(VSLDialogsEnum::friend_request_received); }));
  EXPECT_EQ(CountReceived("friends"), before + 1);
}

// Takes the place of the table's screen and notes the game of each invitation it is handed. An
// invitation handed over twice would therefore show up twice.
struct CalledAtTable : BaseScreen {
  static void Describe(Description<CalledAtTable>& d) { d.Base<BaseScreen>(); }
  void UpdateData(const Boxed& data) override {
    const auto* invites = data.As<PrivateGameInvitesModel>();
    // Data of another type gives a null pointer and so an empty list. The list made by the
    // conditional lives until the loop ends.
    for (const auto& invite : invites ? invites->invites_data : std::vector<GameInvitationModel>()) games.push_back(invite.gameId);
  }
  std::vector<int> games;
};

TEST_F(ConnectionTest, EachCallIsToldOnceAtTheTable) {
  auto& screen = Node::New("table").Add<CalledAtTable>();
  Hud().curScreenType = VSLScreensEnum::GAME;
  Hud().SetScreen(screen);
  // The three are pushed without a pause, so they may pile up. The screen must still get 7, 8, 9
  // and not, say, 7, 7, 8.
  for (const int game : {7, 8, 9}) server->Push("direct_invite", {{"is_direct_invite", true}, {"gameId", game}, {"senderId", "12"}});
  ASSERT_TRUE(Until([&] { return screen.games.size() >= 3; }));
  EXPECT_THAT(screen.games, ElementsAre(7, 8, 9));
}

TEST_F(ConnectionTest, ALossIsMendedWithoutAskingForTheConfigurationAgain) {
  int reconnected = 0;
  app->OnReconnectEvent.Add([&] { ++reconnected; });
  Join();
  // Puts the player in the middle of a hand with chips in the pot, the state in which a loss
  // matters most.
  models->isInsideGame = true;
  models->playerModel->potOnTable = 500;
  // Both counts are taken before the cut: the joins must grow by the rejoin, while the
  // configurations must stay as they are.
  const auto joins = CountReceived("get_jointable"), configs = CountReceived("get_config");
  const auto popups = GetService<IVSLPopupService>();
  server->CutConnections();
  ASSERT_TRUE(Until([&] { return reconnected == 1; }));
  // Leaves a popup some frames to appear before its absence is checked.
  Frames(10);
  EXPECT_FALSE(popups->IsPopupActive("no_connection"));
  ASSERT_TRUE(UntilReceived("get_jointable", joins + 1));
  // The rejoin names the game the player was in, 5001, not the table he chose at first.
  EXPECT_THAT(Told("get_jointable"), AllOf(HasSubstr(R"("gameId":"5001")"), HasSubstr(R"("joinType":"rejoin")")));
  EXPECT_EQ(CountReceived("get_config"), configs);
  ASSERT_TRUE(Until([&] { return table->IsGameOn(); }));
}

TEST_F(ConnectionTest, MovesAreRepeatedUntilTheyAreConfirmed) {
  Join();
  models->configData.isActionResendEnabled = true;
  models->configData.actionResponseTimeOut = 1;
  // With both replies silent the move stays unconfirmed, and no new table state replaces the turn
  // set below.
  server->Scenario(JsonObject{{"playermove", {{"silent", true}}}, {"gotPoker", {{"silent", true}}}});
  const auto before = CountReceived("get_playermove");
  const auto& game = Table().gameData;
  // Makes it this player's turn in game 1, hand 5. These numbers return in the message as game_no
  // and hand_id.
  const auto turn = game->turn = {models->playerModel->playerIndex, 1, 5, ServerTimeService::CurrentServerTime() + 15000};
  // Hand 4 is over, so a late answer to it must be refused and not be taken for hand 5.
  EXPECT_FALSE(table->SendGameActions({Move::Bet, 400}, {turn.seat, 1, 4})) << "of the turn before";
  ASSERT_TRUE(table->SendGameActions({Move::Bet, 400}, turn));
  EXPECT_FALSE(table->SendGameActions({Move::Bet, 400}, turn)) << "answered";
  ASSERT_TRUE(UntilReceived("get_playermove", before + 1));
  // Two seconds exceed the timeout of 1, so the move goes out again. It keeps its request_id 0,
  // which lets the server recognise the repetition.
  Frames(2, 1);
  ASSERT_TRUE(UntilReceived("get_playermove", before + 2));
  EXPECT_EQ(Told("get_playermove"), R"({"action":"bet","request_id":0,"hand_id":5,"game_no":1,"betamount":400,"gameID":5001})");

  server->Scenario(JsonObject());
  // Confirms by number: the id matches the pending move, which ends the repeating and frees the
  // turn for the check below.
  server->Push("playermove", ParseJson(R"({"request_id":0})"));
  ASSERT_TRUE(Until([&] { return !table->HasUnconfirmedMove(); }));
  ASSERT_TRUE(table->SendGameActions({Move::Check}, turn));
  ASSERT_TRUE(Until([&] { return !table->HasUnconfirmedMove(); }));
  EXPECT_EQ(Told("get_playermove"), R"({"action":"check","request_id":0,"hand_id":5,"game_no":1,"gameID":5001})")
      << "after a confirmed move the numbers begin anew";
  const auto after = CountReceived("get_playermove");
  // Four seconds would be enough for several repetitions if the confirmation hadn't stopped them.
  Frames(4, 1);
  EXPECT_EQ(CountReceived("get_playermove"), after);
}

TEST_F(ConnectionTest, ASilentTableIsAskedAndLeftForGood) {
  Join();
  const auto pokers = CountReceived("get_poker"), beats = CountReceived("get_heartbeat");
  server->Scenario(JsonObject{{"gotPoker", {{"silent", true}}}, {"sitoutRsp", {{"silent", true}}}});
  // Just past the allowed silence the table's state is asked for, but no heartbeat is sent yet.
  // That follows after a much longer silence.
  Frames(static_cast<int>(models->configData.responseTimer) + 2, 1);
  EXPECT_TRUE(UntilReceived("get_poker", pokers + 1));
  EXPECT_EQ(CountReceived("get_heartbeat"), beats);
  Frames(50, 1);
  EXPECT_TRUE(UntilReceived("get_heartbeat", beats + 1));

  bool hasLeft = false;
  events->AddEventListener<VSLOnSitoutEvent>([&](const VSLOnSitoutEvent&) { hasLeft = true; });
  const auto leaves = CountReceived("sitout");
  table->Leave();
  // The game is over for the player at once, without waiting for the server, which still says
  // nothing.
  EXPECT_FALSE(table->IsGameOn());
  Frames(5, 1);
  // The request to leave is repeated while it stays unanswered; five seconds must bring at least
  // three.
  ASSERT_TRUE(UntilReceived("sitout", leaves + 3));
  server->Scenario(JsonObject());
  // Now a repetition gets its answer. That raises the event, clears the game's id and ends the
  // repeating, which the count below confirms.
  Frames(2, 1);
  ASSERT_TRUE(Until([&] { return hasLeft; }));
  EXPECT_EQ(models->curGameId, 0);
  const auto all = CountReceived("sitout");
  Frames(5, 1);
  EXPECT_EQ(CountReceived("sitout"), all);
}

TEST_F(ConnectionTest, ALeaveAnsweredWithoutABalanceKeepsTheChips) {
  const auto currencies = VSLCurrenciesService::Instance();
  // One answer is an error and the other is empty. Neither holds a balance, and that must not be
  // read as a balance of 0.
  for (const auto* answer : {R"({"error":{"code":5,"error":"no","message":"No"}})", "{}"}) {
    // The second round needs the usual replies again to be able to join.
    server->Scenario(JsonObject());
    Join();
    // The balance request stays unanswered too, so no later balance from the server can cover up a
    // loss.
    server->Scenario(JsonObject{{"sitoutRsp", {{"replace", ParseJson(answer)}}}, {"get_balance", {{"unheard", true}, {"silent", true}}}});
    const auto asked = CountReceived("get_balance");
    std::int64_t least = currencies->Balance(VSLCurrency::chips);
    ASSERT_GT(least, 0);
    table->Leave();
    // Notes the lowest balance at each check. If the chips went 900, 0, 900, a look at the end
    // would miss the drop, but least would be 0.
    ASSERT_TRUE(Until([&] { return least = std::min(least, currencies->Balance(VSLCurrency::chips)), models->curGameId == 0; }));
    EXPECT_GT(least, 0) << answer;
    EXPECT_TRUE(UntilReceived("get_balance", asked + 1)) << answer;
    EXPECT_EQ(models->tableSessionId, "none");
  }
}

TEST_F(ConnectionTest, JoiningATableTellsWhatTheDeviceAllows) {
  std::string told;
  AnalyticsManager::Instance()->Channel(EventEndpoint::mixpanel) = [&](const std::string& name, const AnalyticsManager::NamedTexts& texts) {
    if (name == "update_permissions") told += texts.at("trigger") + " " + texts.at("camera_is_allowed") + ";";
  };
  Join();
  // Other triggers may have been told earlier, so just the end of the text is compared.
  EXPECT_TRUE(Until([&] { return told.ends_with("join_table False;"); })) << told;
  // The channel's function refers to the local text and must go before that does.
  AnalyticsManager::Instance()->Channel(EventEndpoint::mixpanel) = {};
}

TEST_F(ConnectionTest, ALevelIsForTheSeatThatReachedIt) {
  Join();
  server->Scenario(JsonObject{{"gotPoker", {{"silent", true}}}});  // its reply would set the true seat again
  std::vector<std::int64_t> levels;
  events->AddEventListener<VSLOnLevelUpEvent>([&](const VSLOnLevelUpEvent& event) { levels.push_back(event.NewLevel); });
  // The notice goes to the whole table and lists players by seat: p1 is this player with level 33,
  // p2 is somebody else.
  const auto notice =
      ParseJson(R"({"notice_data":{"type":"levelUp","response":{"p1":{"id":"100077","level":33,"reward":{"coins":500,"spins":1}},)"
                R"("p2":{"id":"5","level":8,"reward":{"coins":1,"spins":0}}}}})");
  // Seats 7 and 3 aren't in the notice, so they raise nothing; seat 1 matches p1 and raises 33.
  // The balance is asked for in all three rounds, which shows that the notice has been handled.
  for (const std::int32_t seat : {7, 3, 1}) {
    const auto balances = CountReceived("get_balance");
    models->playerModel->playerIndex = seat;
    server->Push("tableNotice", notice);
    ASSERT_TRUE(UntilReceived("get_balance", balances + 1));
  }
  EXPECT_THAT(levels, ElementsAre(33));
}

}  // namespace
}  // namespace Vostrel
