/*
 * Feeds JSON and hand-made responses to the models and checks what the game then holds: player,
 * lobby, configuration, table, invitations, reminders and contacts. No server takes part. The
 * fixture's LogIn, Update and Deal parse text into a response and pass it to the manager or model
 * concerned, and a test reads the result back from there. Restart clears the world but keeps what
 * was stored, which separates saved values from those only in memory. Table tests log in before
 * they deal, because a hand also changes the player and his chips.
 */
#include "App/Screens/HUDManager.h"
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/AwayManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Data/VSLJsonParsers.h"
#include "Core/Data/VSLLocalSaver.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Server/IVSLSocketIOService.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Data/SecureStorage.h"
#include "Engine/Data/Settings.h"
#include "Engine/Kits/StandIn.h"
#include "Features/Friends/ContactsModel.h"
#include "Features/Friends/InvitationsModel.h"
#include "Features/Reelvane/SlotSettings.h"
#include "Features/Table/Card.h"
#include "Features/Table/TableModel.h"
#include "Features/Wheels/WheelsModel.h"
#include "Tests/Core/Program.h"
#include "Tests/Engine/Data/ScratchData.h"

namespace Vostrel {
namespace {

using ::testing::AllOf;
using ::testing::ElementsAre;
using ::testing::Field;
using ::testing::HasSubstr;
using ::testing::IsEmpty;
using ::testing::Not;
using ::testing::Pair;
using ::testing::UnorderedElementsAre;

class ModelsTest : public ProgramTest {
 protected:
  ModelsTest() { Start(); }
  // Preferences outlive World::Clear, as Restart relies on, so values saved by one test have to be
  // deleted here or they could show up in the next.
  ~ModelsTest() override { Preferences::DeleteAll(); }

  void Start() { models = ModelsManager::Instance(); }
  // The program ends and begins again, on the same phone.
  void Restart() {
    // Must come before Start: until `models` is fetched again it still refers to the manager of
    // the world that was just cleared. References a test took earlier stay with the old one too.
    World::Clear();
    Start();
  }

  static std::int64_t Owned(VSLCurrency currency) {
    // Starts at -1 so that a currency whose amount was never written can be told from one that is
    // owned but empty.
    std::int64_t amount = -1;
    VSLCurrenciesService::Instance()->TryGetCurrencyByType(currency, amount);
    return amount;
  }

  // Both arguments are pasted into the text as raw JSON, so they must be whole objects; doubled
  // braces are literal ones for Format. The default "{}" for the lobby matters, as lobby_data is
  // dereferenced below.
  void LogIn(std::string_view loginData = "{}", std::string_view lobbyData = "{}") {
    const auto text = Format(R"({{"login_data": {{"login_data": {0}, "lobby_data": {1}}},
      "registration_data": {{"cid": "u7", "password": "s3cret", "phoneId": "+97250"}}}})",
                             loginData, lobbyData);
    const auto response = VSLJsonParsers::Default().Read<AuthenticationResponse>(text);
    models->CreatePlayerData(response);
    models->CreateLobbyData(*response.login_data->lobby_data);
  }
  void Update(std::string_view config) {
    models->UpdateConfigData(FieldNameJson().Read<ConfigResponse>(R"({"config_data":)" + std::string(config) + "}").config_data);
  }
  // With updateBank false the hand is replaced but the player's chips stay as they were.
  void Deal(std::string_view poker, bool updateBank = true) {
    Table().CreateGameData(FieldNameJson().Read<PokerResponse>(poker), updateBank);
  }

  ScratchData data;
  StandIn kits;
  Ref<ModelsManager> models;
};

// ---- The player

constexpr std::string_view login =
    R"({"playerId": "u7", "playerDisplay": "Maya Brook", "password": "yes", "xpLvl": 7.25,
  "currencies": [{"CurrencyType": 1, "Amount": 5000}, {"CurrencyType": 7, "Amount": 2}],
  "in_game_camera_timeout": 0, "create_private_table_strategy": 2, "country": "IL", "allow_no_camera": true,
  "player_attributes": [{"key": "btf_shakes", "value": 0}, {"key": "bad", "value": -1}]})";

TEST_F(ModelsTest, LoginMakesThePlayer) {
  LogIn(login);
  const auto player = models->playerModel;
  EXPECT_EQ(player->playerDisplay, "Maya Brook");
  // xpLvl carries two values: 7.25 is level 7 with a quarter of the way to the next. The camera
  // timeout sent as 0 isn't used as it is, but becomes 15.
  EXPECT_EQ(player->playerLevel, 7);
  EXPECT_FLOAT_EQ(player->playerLevelPrg, 0.25f);
  EXPECT_EQ(player->inGameCameraTimeout, 15);
  EXPECT_EQ(player->createPrivateTableStrategy, PrivateTableStrategy::invite_last);
  EXPECT_EQ(Owned(VSLCurrency::chips), 5000);
  EXPECT_TRUE(models->AllowedToPlayWithoutCameraAndMic());

  models->SetPlayerAttributes(VSLJsonParsers::Default().Read<LoginResponse::LoginData>(login));
  // An attribute of 0 is a value and is kept, while the one of -1 is left out.
  EXPECT_THAT(player->playerAttributes, ElementsAre(Pair("btf_shakes", 0)));
}

TEST_F(ModelsTest, WhatIsSavedOutlivesTheProgram) {
  LogIn(login);
  models->SetAppSettingsToggleData("VIBRATE_SEETINGS", true);
  models->SetAppSettingsToggleData("MUSIC_SETTINGS", false);
  AuthenticationDataService::TrySaveCredentials({.cid = "u7", .password = "s3cret", .phoneId = "+97250"});
  Restart();
  // The player himself is not restored, only settings and credentials are. One setting was saved
  // as true and one as false, and the sound, which was never set, reads true.
  EXPECT_FALSE(models->playerModel);
  EXPECT_TRUE(models->settingsData.vibrationEnabled);
  EXPECT_FALSE(models->settingsData.musicEnabled);
  EXPECT_TRUE(models->settingsData.soundFxEnabled);
  EXPECT_EQ(Preferences::GetString("playerId"), "u7");
  EXPECT_EQ(SecureStorage::Get("playerPass"), "s3cret");
  EXPECT_EQ(AuthenticationDataService::TryLoadCredentials()->GetAuthTypes(), VSLAuthenticaionType::Phone);
  // Secrets are nowhere in the clear.
  EXPECT_THAT(Logged(), Not(Contains(HasSubstr("s3cret"))));
  // Walks the whole scratch folder, so a secret written by any kind of storage is found.
  // Directories are skipped because only regular files can be read as text.
  for (const auto& file : std::filesystem::recursive_directory_iterator(data / "")) {
    if (!file.is_regular_file()) continue;
    EXPECT_THAT(*ReadFile(file.path()), Not(HasSubstr("s3cret"))) << file.path();
  }
}

// The reward needs two things: a new user's state, and an amount for the way he signed in. The
// credentials have a phoneId, so Phone's 750 is chosen and not Guest's 9000. The unknown link type
// "Pigeon" must not spoil the rest of the list.
TEST_F(ModelsTest, ARegistrationRewardIsForNewPlayers) {
  LogIn(login);
  Update(
      R"({"registration_rewards": [{"link_type": "Phone", "amount": 750}, {"link_type": "Guest", "amount": 9000},
                                      {"link_type": "Pigeon", "amount": 1}]})");
  AuthenticationDataService::TrySaveCredentials({.cid = "u7", .password = "p", .phoneId = "+97250"});
  std::int64_t reward = 0;
  EXPECT_FALSE(models->ShouldUserGetRegistrationReward(reward));
  models->newUserState = NewUserState::FTUE;
  EXPECT_TRUE(models->ShouldUserGetRegistrationReward(reward));
  EXPECT_EQ(reward, 750);
  models->UpdatePlayerData({.player_id = "u7", .full_name = "Maya", .balance_chip = 1000});
  EXPECT_EQ(Owned(VSLCurrency::chips), 1000);
  // balance_chip is the new total, not a change. A negative one is stored as 0 and also reported,
  // so that it doesn't pass unnoticed.
  models->UpdatePlayerData({.player_id = "u7", .full_name = "Maya", .balance_chip = -5});
  EXPECT_EQ(Owned(VSLCurrency::chips), 0);
  EXPECT_THAT(Reported(), Contains(HasSubstr("negative bank amount")));
  // 1e30 doesn't fit into an integer, and converting it directly is undefined behaviour in C++.
  // The level is therefore capped at a billion.
  models->UpdatePlayerData({.player_id = "u7", .level = 1e30f});
  EXPECT_EQ(models->playerModel->playerLevel, 1'000'000'000);
}

// ---- The lobby

TEST_F(ModelsTest, TablesHaveTheirHours) {
  LogIn(login, R"({"tables": [{"tableId": 4, "isPrivate": 1, "bb": 200, "game_type_int": 1}],
                   "next_open": {"active": true, "start": 9, "end": 22}, "tips_data": {"tipKeys": ["TIP_1"]}})");
  const auto* table = models->GetTableDataById(4);
  ASSERT_TRUE(table);
  EXPECT_TRUE(table->isPrivateTable);
  EXPECT_EQ(table->gameType, VSLTableData::GameType::AllInFold);
  EXPECT_FALSE(models->GetTableDataById(0));
  EXPECT_THAT(models->lobbyData->tips, ElementsAre("TIP_1"));

  // The start hour is open and the end hour closed: 9 to 22 includes 21 but not 22. When the start
  // is later than the end the hours run over midnight, so 22 to 4 is open at 23 and 3. With no
  // hours given the tables are open all day.
  const struct {
    LobbyModel::NextOpen hours;
    std::vector<int> open, closed;
  } cases[] = {{models->lobbyData->nextOpen, {9, 21}, {0, 8, 22, 23}}, {{22, 4}, {22, 23, 0, 3}, {4, 21}}, {{}, {0, 12, 23}, {}}};
  for (const auto& [hours, open, closed] : cases) {
    for (const int hour : open) EXPECT_TRUE(hours.IsOpenAt(hour)) << hour;
    for (const int hour : closed) EXPECT_FALSE(hours.IsOpenAt(hour)) << hour;
  }
}

// ---- Configuration

TEST_F(ModelsTest, ConfigurationOverwritesByItsRules) {
  // A reference, so the checks below see both updates. The second one shows three rules: 61 and 0
  // are refused and the old 30 and 20 stay; registerBonus and block_users are missing and fall
  // back to 0 and false; a blank name expression brings back the built-in one, not the earlier
  // "a+".
  const auto& config = models->configData;
  Update(
      R"({"framerate": 30, "kick_timer": 20, "registerBonus": 500, "signup_type": "default", "currency_sign": "€",
             "name_validation_expression": "a+", "registration_rewards": [{"link_type": "Phone", "amount": 7}],
             "block_users": 1, "rest_api_url": "https://api"})");
  EXPECT_EQ(config.framerate, 30);
  EXPECT_EQ(config.signup_type, SignupType::Old);
  EXPECT_TRUE(config.isBlockMode);
  EXPECT_EQ(TextHelper::CurrencyString(5), "€5");

  // Missing and invalid values leave the old ones, except for those that the server always sends.
  Update(R"({"framerate": 61, "kick_timer": 0, "signup_type": "pigeon", "name_validation_expression": "  "})");
  EXPECT_EQ(config.framerate, 30);
  EXPECT_EQ(config.kickTimer, 20);
  EXPECT_EQ(config.signup_type, SignupType::Old);
  EXPECT_EQ(config.currency_sign, "€");
  EXPECT_EQ(config.RestApiUrl, "https://api");
  EXPECT_THAT(config.registration_rewards, ElementsAre(Pair(VSLAuthenticaionType::Phone, 7)));
  EXPECT_EQ(config.store_close_suggestions_cooldown, 30);
  EXPECT_EQ(config.registerBonus, 0);
  EXPECT_FALSE(config.isBlockMode);
  EXPECT_THAT(config.name_validation_expression, HasSubstr("\\p{L}"));
  // The sign is static and not part of the models, so it would stay set for the tests that follow.
  TextHelper::currencySign.clear();
}

TEST_F(ModelsTest, ServersHaveTheirAddresses) {
  for (const auto* type : {"DEV", "STG", "PRO"}) {
    Settings::Set("servers." + std::string(type) + ".host", Json(std::string(type) + ".host"));
    Settings::Set("servers." + std::string(type) + ".port", Json(type == std::string("PRO") ? "443" : "3007"));
    Settings::Set("servers." + std::string(type) + ".videoCalls", Json("calls" + std::string(type)));
  }
  // Only DEV is reached by http. SEC is a mixture: its socket uses DEV's host with PRO's port,
  // while its clean path and calls are PRO's. An unknown type falls back to PRO in all three
  // columns.
  const struct {
    const char *type, *socket, *clean, *calls;
  } cases[] = {{"DEV", "http://DEV.host:3007/socket.io/", "http://DEV.host:3007/", "callsDEV"},
               {"STG", "https://STG.host:3007/socket.io/", "https://STG.host:3007/", "callsSTG"},
               {"PRO", "https://PRO.host:443/socket.io/", "https://PRO.host:443/", "callsPRO"},
               {"SEC", "https://DEV.host:443/socket.io/", "https://PRO.host:443/", "callsPRO"},
               {"?", "https://PRO.host:443/socket.io/", "https://PRO.host:443/", "callsPRO"}};
  for (const auto& [type, socket, clean, calls] : cases) {
    ConfigModel config;
    config.gameServerType = type;
    EXPECT_EQ(config.GetGameServer(), socket);
    EXPECT_EQ(ConfigModel::GetCleanServerPath(type), clean);
    EXPECT_EQ(config.GetAgoraAppId(), calls);
  }
  // An explicit host replaces the configured one and takes the scheme and port with it: http and
  // 3007 here, although PRO has https and 443.
  EXPECT_EQ(ConfigModel::GetGameServerPath("PRO", "10.0.0.2"), "http://10.0.0.2:3007/socket.io/");
  EXPECT_EQ(ConfigModel::GetGameServerAPIPath("status", "PRO"), "https://PRO.host:443/api/status");
  EXPECT_EQ(ConfigModel::GetGameServerAPIPath("status", "PRO", {{"os", "android"}, {"version", "120"}, {"device", "a b"}}, true),
            "https://PRO.host:443/api/status?os=android&version=120&device=a%20b");
  Settings::Reset();
}

// Players' servers use https only, and every address that they need is set.
TEST_F(ModelsTest, PlayersServersAreAllSet) {
  // Settings are shared by the whole program, so values set by another test are dropped first.
  // What is checked are the settings the game comes with.
  Settings::Reset();
  EXPECT_EQ(Settings::Get("server"), "PRO");
  for (const auto* type : {"STG", "PRO"}) {
    ConfigModel config;
    config.gameServerType = type;
    std::vector<std::string> addresses{config.GetGameServer(), config.GetApiServerPath(), Settings::Get("content.PRO")};
    for (const auto* service : {"maintenance", "geolocation", "geolocationFallback", "analytics"}) {
      addresses.push_back(config.GetServiceAddress(service));
    }
    EXPECT_THAT(addresses, testing::Each(testing::StartsWith("https://")));
    EXPECT_FALSE(config.GetAgoraAppId().empty());
  }
  Settings::Reset();
}

TEST_F(ModelsTest, SlotMachineSettingsAreKeptUntilNewOnesCome) {
  const auto read = [](std::string_view text) { return FieldNameJson().Read<SlotConfiguration>(text); };
  // Being enabled isn't enough: without a configuration, now or from before, the slot machine
  // stays off.
  SlotSettings::Take(read(R"({"enabled": true})"));
  EXPECT_FALSE(SlotSettings::Current().enabled);  // there are none yet
  SlotSettings::Take(read(R"({"enabled": true, "config_data": {"hash": "h1", "tables": [{"tableId": 4, "bet": 50}]}})"));
  Restart();
  EXPECT_EQ(SlotSettings::Hash(), "h1");
  // This reply brings no tables, yet table 4 still has its bet of 50: the configuration stored
  // before the restart stays in use.
  SlotSettings::Take(read(R"({"enabled": true, "config_data": {"hash": ""}})"));
  const auto& slot = SlotSettings::Current();
  EXPECT_TRUE(slot.enabled);
  ASSERT_TRUE(slot.config_data->GetSlotTableDataFromId(4));
  EXPECT_EQ(slot.config_data->GetSlotTableDataFromId(4)->bet, 50);
  SlotSettings::Take(read(R"({"enabled": true, "config_data": {"hash": "h2"}})"));
  // The configuration is stored under its own hash, so taking h2 has to remove the h1 entry, or
  // old ones would pile up.
  EXPECT_FALSE(Preferences::HasKey("h1"));
}

// ---- The table

constexpr std::string_view hand =
    R"({"pos": 2, "gameNo": 9, "hand": 1.5, "cardbet": 200, "mylbet": 150, "tomove": 2,
  "tablecards": "AS|na|KD", "winner": "x", "winner1": "u7", "win1": "AS|KD", "winner2": "gone", "winner5": "u9",
  "p1": {"ghost": true, "lbet": "5"}, "p2": {"id": "u7", "bank": 800, "pot": 300, "cards": "10H|QS", "action": "sb",
  "xpLvl": 8.5, "display": "Maya Brook", "potwin": 1500}, "p3": null, "p4": {"id": "u9", "xpLvl": "NaN"}, "p5": "?"})";

// 5 is the highest seat accepted. The number comes from the server and must be checked before it
// is used to find a seat, hence the far-off values.
TEST_F(ModelsTest, AStateWithoutSuchASeatIsRefused) {
  LogIn();
  for (const std::int32_t seat : {-2, -9, 6, 2'000'000'000}) {
    EXPECT_FALSE(Table().CreateGameData({.pos = seat}, true)) << seat;
  }
  EXPECT_TRUE(Table().CreateGameData({.pos = 5}, true));
}

TEST_F(ModelsTest, TableUpdateReplacesTheHand) {
  LogIn(login);
  Deal(hand);
  const auto first = Table().gameData;
  // The hand is full of odd values. 1.5 becomes 1, and the "na" card is skipped. The call is 200 -
  // 150 = 50. Of the five seats only p2 and p4 are active: p1 is a ghost, p3 is null and p5 isn't
  // an object.
  EXPECT_EQ(first->hand, 1);
  EXPECT_EQ(first->GetTableCards(), "'AS','KD'");
  EXPECT_EQ(first->GetPlayerCallBet(), 50);
  EXPECT_EQ(first->GetActivePlayers(), 2);
  EXPECT_TRUE(first->GetPlayerOnTable(1)->isGhost);
  EXPECT_FALSE(first->GetPlayerOnTable(5));
  EXPECT_EQ(first->GetPlayerOnTable(2)->level, "8");
  EXPECT_EQ(first->GetPlayerOnTable(4)->level, "0");
  // winner1 to winner5 are matched with the seated players by id, so "gone" is dropped and u7 and
  // u9 remain. The first word of the display name is shown, and "Player" stands in for u9, who has
  // none.
  ASSERT_EQ(first->winnersData.size(), 2u);
  EXPECT_EQ(first->winnersData[0].displayName, "Maya");
  EXPECT_EQ(first->winnersData[0].winDisplay, TextHelper::CurrencyString(1500));
  EXPECT_EQ(first->winnersData[1].displayName, "Player");

  const auto& player = *models->playerModel;
  EXPECT_TRUE(Table().isPlayerTurn());
  EXPECT_TRUE(player.hasCards);
  EXPECT_EQ(player.card2, "QS");
  EXPECT_EQ(player.potOnTable, 300);
  EXPECT_EQ(Owned(VSLCurrency::chips), 800);

  // The bank of 5 is ignored because of the false, so the 800 from the first hand stay. With 90
  // already bet against 50 the call is 0, not -40.
  Deal(R"({"pos": 2, "p2": {"id": "u7", "bank": 5}, "mylbet": 90, "cardbet": 50})", false);
  EXPECT_EQ(Owned(VSLCurrency::chips), 800);
  EXPECT_EQ(Table().gameData->GetPlayerCallBet(), 0);
}

TEST_F(ModelsTest, InvitedFriendsLeaveTheListWhenTheySitDown) {
  LogIn(login);
  models->curGameId = 55;
  const auto invite = [&](int game) {
    // wait_timer repeats the game's number, which shows that the invites for 56 were read although
    // their players weren't listed: only those for curGameId, 55, are. Repeating them adds nobody
    // twice, and the hand then removes u9, who sits at p4.
    Table().CreateGameInvites({.gameId = game, .wait_timer = game, .users = {{"u8", "1", 0}, {"u9", "2", 1}}});
  };
  invite(56);
  EXPECT_EQ(Table().gameInvitesWaitTimer, 56);
  EXPECT_THAT(Table().gameInvitesStatusData->players, IsEmpty());
  invite(55);
  invite(55);
  EXPECT_EQ(Table().gameInvitesStatusData->players.size(), 2u);
  Deal(hand);
  ASSERT_EQ(Table().gameInvitesStatusData->players.size(), 1u);
  Table().UpdateGameInvitesOnlineUser("u8");
  EXPECT_TRUE(Table().gameInvitesStatusData->players[0].isOnline);
  EXPECT_TRUE(Table().RemoveGameInvites("u8"));
  EXPECT_FALSE(Table().RemoveGameInvites("u8"));
}

TEST_F(ModelsTest, PrivateInvitationsNameWhoSitsThere) {
  using Invite = PrivateGameInvitesResponse::InvitesData;
  auto& invitations = *InvitationsModel::Instance();
  // A seat reads "id|name", or just a name. The empty p2 is skipped and so is p3, the sender
  // himself. Ids are compared whole, since 1234 begins with 12 and Ann still stays.
  const Invite invite{.gameId = 5, .senderId = "12", .p1 = "1234|Ann", .p2 = "", .p3 = "12|Bob", .p4 = "Cy"};
  invitations.CreatePrivateGameInvites({.invites_data = {invite}});
  EXPECT_THAT(invitations.privateGameInvitesData->invites_data[0].players, ElementsAre("Ann", "Cy"));
  invitations.CreatePrivateGameInvites({.invites_data = {{.is_direct_invite = true, .gameId = 6}}});
  EXPECT_THAT(invitations.privateGameInvitesData->invites_data,
              ElementsAre(Field(&GameInvitationModel::gameId, 6), Field(&GameInvitationModel::gameId, 5)));
  // New invitations go in front of those already there, but a response without any clears the
  // whole list.
  invitations.CreatePrivateGameInvites({});
  EXPECT_FALSE(invitations.privateGameInvitesData);
}

// Unlocked gifts come first, by popularity: 3 and 2 both have 3 uses, so the lower order decides,
// and 1 has none. Locked ones follow by order alone, which puts 4 before 5 in spite of the 9 uses.
TEST_F(ModelsTest, FavouriteGiftsComeFirst) {
  Preferences::SetInt("GIFT_POPULARITY_2", 3);
  Preferences::SetInt("GIFT_POPULARITY_3", 3);
  Preferences::SetInt("GIFT_POPULARITY_5", 9);
  Table().CreateGiftsData({.gifts = {{.id = 1, .order = 1},
                                     {.id = 2, .order = 3},
                                     {.id = 3, .order = 2},
                                     {.id = 4, .order = 5, .locked = true},
                                     {.id = 5, .order = 9, .locked = true}}});
  std::vector<int> order;
  for (const auto& gift : Table().giftsData->gifts) order.push_back(gift.id);
  EXPECT_THAT(order, ElementsAre(3, 2, 1, 4, 5));
}

// ---- Away

TEST_F(ModelsTest, RemindersWaitWhileTheGameIsAway) {
  Boot<>();
  AwayManager::Instance();
  Hud().curScreenType = VSLScreensEnum::AUTHENTICATION;
  // Replays the recorded calls in order to find what is still pending: any call for an id drops
  // its entry, and a schedule puts it back with the seconds left. Rounding absorbs the time that
  // passes between scheduling and reading.
  const auto reminded = [&] {
    std::map<int, std::int64_t> seconds;
    for (const auto& [name, arguments] : kits.Calls()) {
      if (!name.starts_with("localNotifications.")) continue;
      const auto id = arguments.contains("id") ? arguments.at("id").to_number<int>() : 0;
      seconds.erase(id);
      if (name != "localNotifications.schedule") continue;
      const auto time = DateTime::Parse(arguments.at("time").as_string());
      seconds[id] = std::llround((*time - DateTime::UtcNow()).TotalSeconds());
    }
    return seconds;
  };
  World::Pause(true);
  EXPECT_THAT(reminded(), ElementsAre(Pair(3, 60), Pair(4, 86400)));  // to finish the registration
  Destroy(&AwayManager::Instance()->GetNode());                       // the phone ends the game
  Frames(1);
  // A new manager has to take back the reminders of the one before it, which had no chance to do
  // so itself.
  AwayManager::Instance();
  EXPECT_THAT(reminded(), IsEmpty());

  LogIn(login);
  Hud().curScreenType = VSLScreensEnum::LOBBY;
  Wheels().CreateLuckyWheelData({.enabled = true, .nextSpin = 300});
  World::Pause(true);
  EXPECT_THAT(reminded(), ElementsAre(Pair(1, 300), Pair(2, 108000)));
  // The scale is 0 while 100 seconds pass, yet the wheel's wait falls from 300 to 200, so the
  // countdown must not depend on scaled time.
  Clock::SetScale(0);
  Clock::Advance(100);
  Clock::SetScale(1);
  World::Pause(false);
  EXPECT_EQ(Wheels().SecondsToFreeSpin(), 200);

  World::Pause(true);
  Models().configData.isMaintenanceBreak = true;
  World::Pause(false);
  EXPECT_THAT(reminded(), ElementsAre(Pair(2, 108000))) << "the wheel's is taken back in any case";
}

// ---- Friends

TEST_F(ModelsTest, ChosenFriendsOutOfReachAreToldApart) {
  ContactsModel contacts;
  for (const int allowed : {1, 0}) {
    contacts.contacts.push_back(ContactsModel::CreateContact({.friendId = "f", .online = 1, .notificationsAllowed = allowed}));
    contacts.contacts.back()->type = ContactDataType::FRIEND;
  }
  const auto silent = contacts.contacts[1];
  contacts.SelectContact(silent, true);
  EXPECT_THAT(contacts.selectedContactsPushDisabled, IsEmpty());  // while the server doesn't want it
  contacts.ClearSelectedContacts();
  EXPECT_FALSE(silent->isSelected);

  models->configData.is_disabled_push_active = true;
  for (const auto& contact : contacts.contacts) contacts.SelectContact(contact, true);
  // The friend who can't be notified was chosen second but is listed first. He is in both lists,
  // and this happens only while is_disabled_push_active is set.
  EXPECT_THAT(contacts.selectedContacts, ElementsAre(silent, contacts.contacts[0]));
  EXPECT_THAT(contacts.selectedContactsPushDisabled, ElementsAre(silent));
  contacts.SelectContact(silent, false);
  EXPECT_THAT(contacts.selectedContactsPushDisabled, IsEmpty());

  silent->isTitle = true;
  contacts.CalculateFriendsAndRequestCount();
  EXPECT_EQ(contacts.friendsCount, 1);
}

// ---- Small values

TEST_F(ModelsTest, RecordsAreKeptUnderTheirNames) {
  // The order matters: LoadOrNew hands out a default record but must not save it, so the Load that
  // follows still finds nothing.
  EXPECT_EQ(VSLLocalSaver::LoadOrNew<LinkRewardConfig>().amount, 0);
  EXPECT_FALSE(VSLLocalSaver::Load<LinkRewardConfig>());
  VSLLocalSaver::Save(LinkRewardConfig{"Phone", 7});
  EXPECT_EQ(VSLLocalSaver::Load<LinkRewardConfig>()->amount, 7);
  EXPECT_FALSE(VSLLocalSaver::Load<LinkRewardConfig>("other"));
}

// Case doesn't matter, and text that can't be read gives "AD" instead of an error. In the last
// check one of the two parts has no text, so ToString returns a single letter.
TEST(Cards, AreReadFromAnyText) {
  const struct {
    const char *text, *card;
  } cases[] = {{"kd", "KD"}, {"10H", "10H"}, {"QS", "QS"}, {"2c", "2C"}, {"", "AD"}, {"?", "AD"}};
  for (const auto& [text, card] : cases) EXPECT_EQ(Card(text).ToString(), card) << text;
  EXPECT_EQ(Card(Suit(9), Face(1)).ToString(), "S");
}

}  // namespace
}  // namespace Vostrel
