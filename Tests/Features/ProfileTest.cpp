/*
 * Exercises the profile card, the report dialogs and the settings through the dialogs manager. A
 * typical test fills the shared player and table models, shows a dialog, lets some frames pass,
 * and then reads or taps nodes by name. What the server would tell about another player is handed
 * in with UpdateDialog, and only the greeting test uses a real connection. The models and the
 * connection flag are shared by the whole program, so the fixture puts them back when a test ends.
 */
#include "App/Dialogs/DialogsManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Kits/StandIn.h"
#include "Features/Friends/ContactsManager.h"
#include "Features/Friends/InviteSharing.h"
#include "Features/Profile/BlockedPlayersManager.h"
#include "Features/Profile/ReportDialogs.h"
#include "Features/Profile/ReportManager.h"
#include "Features/Table/TableModel.h"
#include "Features/VideoChat/VideoCallManager.h"
#include "Tests/App/Player.h"
#include "Tests/Engine/Net/PracticeServer.h"

namespace Vostrel {
namespace {

using enum VSLDialogsEnum;
using testing::Contains;
using testing::HasSubstr;

struct ProfileTest : PlayerTest {
  ProfileTest() {
    // Called for its effect alone, so that the manager exists before a dialog is shown.
    ContactsManager::Instance();
    // This id decides whose card is shown: a seat with the id "me" gets the player's own card, any
    // other id somebody else's.
    Player().playerId = "me";
    Player().playerDisplay = "Kim Lane";
    dialogs = DialogsManager::Instance();
  }
  ~ProfileTest() override {
    // All of this outlives the fixture. Left as it is, the next test would begin inside a game or
    // believe in a connection that has ended.
    BlockedPlayersManager::CurrentBlockedPlayers.clear();
    VSLSocketIOHandler::IsSocketConnected = false;
    Models().isInsideGame = false;
    Table().gameData = nullptr;
  }

  // Null when the dialog isn't showing or has no such node. TextOf doesn't check for that, so it
  // may only be asked about nodes that exist.
  Node* Find(VSLDialogsEnum type, std::string_view name) {
    auto* dialog = dialogs->GetDialogIfShowing(type);
    return dialog ? dialog->GetNode().FindDescendant(name) : nullptr;
  }
  // A node under a hidden parent counts as not shown. So does one in a closed dialog or with a
  // misspelt name, so an expected false proves little unless the dialog is known to be open.
  bool IsShown(VSLDialogsEnum type, std::string_view name) {
    const auto* node = Find(type, name);
    return node && node->IsActiveInHierarchy();
  }
  std::string TextOf(VSLDialogsEnum type, std::string_view name) { return Find(type, name)->GetInChildren<Text>()->text; }
  void Tap(VSLDialogsEnum type, std::string_view name) {
    // A failed assertion leaves only this function; the calling test goes on.
    ASSERT_TRUE(Find(type, name)) << name;
    Input::Tap(*Find(type, name));
    Frames(1);
  }
  // Puts one player on a new table at seat 2 and opens the card for that same seat. Each call
  // replaces the whole game, so two calls in a row never leave two players seated.
  void ShowSeat(std::string id, std::string name = "Ann Stone") {
    const GameModel::PlayerOnTableData seat{.index = 2, .id = std::move(id), .display = std::move(name)};
    Models().isInsideGame = true;
    Table().gameData = std::make_shared<GameModel>();
    Table().gameData->players[2] = seat;
    dialogs->ShowDialog(profile, seat);
    Frames(10);
  }

  // Connects to a server that sends no configuration, which would change the game.
  static void Connect(Testing::PracticeServer& server) {
    server.Scenario({{"gotConfig", {{"silent", true}}}});
    VSLSocketIOHandler::Instance()->CreateSocketManager(server.Url("/socket.io/"), {});
    ASSERT_TRUE(Testing::RunUntil([] { return VSLSocketIOHandler::IsSocketConnected; }));
  }

  StandIn kits;
  Ref<DialogsManager> dialogs;
};

// ---- The card

TEST_F(ProfileTest, AHintOnTheOwnCardGoesWithTheCard) {
  Models().lobbyData = std::make_shared<LobbyModel>();
  Models().lobbyData->isReboostEnabled = true;
  Player().reboostActive = true;
  ShowSeat("me");
  Tap(profile, "reboostButton");
  ASSERT_TRUE(IsShown(profile, "reboostTooltip"));
  dialogs->CloseDialogByType(profile);
  Frames(10);
  ShowSeat("me");
  EXPECT_TRUE(IsShown(profile, "reboostButton"));
  // The tooltip was open when the first card closed. The new card must have the button back, but
  // not the tooltip.
  EXPECT_FALSE(IsShown(profile, "reboostTooltip"));
}

TEST_F(ProfileTest, OwnCardTellsTheRecordsAndLeadsToTheSettingsAndBack) {
  Player().handsplayed = 8;
  Player().fold_pf = 1;  // 12.5 %
  Player().fold_f = 3;   // 37.5 %
  Player().bestHandCards = "AS,KD,2C";
  dialogs->ShowDialog(profile);
  Frames(10);
  EXPECT_EQ(TextOf(profile, "playerNameLabel"), "Kim");
  EXPECT_EQ(TextOf(profile, "playerBalanceLabel"), "$1,000");
  // The open card has to follow the currency service by itself, as no update is sent to it.
  VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::chips, 1500);
  EXPECT_EQ(TextOf(profile, "playerBalanceLabel"), "$1,500");
  const auto* rates = Find(profile, "flop_rates");
  // Both rates lie on a half and go to the even neighbour: 1 of 8 is 12.5 and becomes 12, 3 of 8
  // is 37.5 and becomes 38. Rounding halves up would give 13% here.
  EXPECT_EQ(rates->Child(0).FindDescendant("label")->Get<Text>()->text, "12%");
  EXPECT_EQ(rates->Child(1).FindDescendant("label")->Get<Text>()->text, "38%");
  const auto* cards = Find(profile, "cards");
  // The best hand names three cards, so the first three of the five places show a face and the
  // other two stay hidden.
  for (std::size_t i = 0; i < 5; ++i) EXPECT_EQ(cards->Child(i).FindDescendant("cardFace")->IsActive(), i < 3) << i;
  EXPECT_FALSE(IsShown(profile, "reportButton"));

  Tap(profile, "settingsButton");
  EXPECT_FALSE(dialogs->IsShowing(profile));
  Tap(settings, "closeButton");
  EXPECT_FALSE(dialogs->IsShowing(settings));
  Frames(10);
  // This tap finds its button only if closing the settings has brought the card back.
  Tap(profile, "quickProfileButton");
  Frames(10);
  EXPECT_FALSE(dialogs->IsShowing(profile)) << "away from a table there is no smaller card";
}

TEST_F(ProfileTest, AnothersCardOffersWhatFitsTheFriendship) {
  // The name carries a markup tag. It is cut at the first space like any other name, and with rich
  // text off the tag appears as plain letters instead of enlarging the label.
  ShowSeat("7", "<size=900>Bo Lee");
  EXPECT_EQ(TextOf(profile, "playerNameLabel"), "<size=900>Bo");
  EXPECT_FALSE(Find(profile, "playerNameLabel")->Get<Text>()->rich);
  EXPECT_TRUE(IsShown(profile, "loadingCover"));
  const std::string buttons[] = {"addFriendButton", "friendshipButton", "pendingButton", "acceptFriendRequestButton"};
  // An answer about player 8 comes while the card of player 7 is open, as it can when cards are
  // opened quickly one after the other. It must not lift the cover.
  dialogs->UpdateDialog(profile, VSLProfileData{.player_id = "8", .friends_feature = true});
  EXPECT_TRUE(IsShown(profile, "loadingCover")) << "that was somebody else's";
  for (std::int32_t status = 0; status < 4; ++status) {
    dialogs->UpdateDialog(profile, VSLProfileData{.player_id = "7", .status = status, .friends_feature = true});
    // The status is the index of the only button to be shown: 0 adds a friend, 1 is a friendship,
    // 2 a pending request and 3 one to accept.
    for (std::int32_t i = 0; i < 4; ++i) EXPECT_EQ(IsShown(profile, buttons[i]), i == status) << buttons[i];
  }
  // Without friends_feature even status 1, which showed friendshipButton in the loop above, shows
  // none of the four.
  dialogs->UpdateDialog(profile, VSLProfileData{.player_id = "7", .status = 1});
  for (const auto& button : buttons) EXPECT_FALSE(IsShown(profile, button)) << "his game is too old for friends";
  Frames(10);
  EXPECT_FALSE(IsShown(profile, "loadingCover"));
}

TEST_F(ProfileTest, AwayFromHisTableAFriendsCardHasWhatTheServerKnows) {
  dialogs->ShowDialog(profile, GameModel::PlayerOnTableData{.id = "7", .display = "Ann Stone"});
  Frames(10);
  for (const auto* button : {"giveGift", "voices", "reportButton", "wallet"}) EXPECT_FALSE(IsShown(profile, button)) << button;
  dialogs->UpdateDialog(profile, VSLProfileData{.player_id = "7", .balance_chip = 5000, .level = 8.5f, .friends_feature = true});
  EXPECT_EQ(TextOf(profile, "playerBalanceLabel"), "$5,000");
  // The level loses its fraction, so 8.5 reads 8.
  EXPECT_EQ(TextOf(profile, "playerLevelLabelTop"), "8");
  // 1e30 fits no integer type, and converting it unchecked would be undefined in C++. The label
  // stops at 1,000,000,000 instead.
  dialogs->UpdateDialog(profile, VSLProfileData{.player_id = "7", .level = 1e30f});
  EXPECT_EQ(TextOf(profile, "playerLevelLabelTop"), "1000000000");
  EXPECT_TRUE(IsShown(profile, "sayHi"));
}

TEST_F(ProfileTest, AGreetingNeedsTimeUntilTheNextOneWhereverItWasSent) {
  Models().configData.timeBetweenSendHiSeconds = 60;
  Testing::PracticeServer server;
  Clock::SetUtcMs(1'000'000'000);
  ShowSeat("7");
  // A greeting that could not be sent must not start the pause, or the button would be blocked for
  // nothing.
  Tap(profile, "sayHi");
  Frames(10);
  EXPECT_EQ(TextOf(profile, "sendHiButtonText"), "SAY HI") << "there is no connection";
  Connect(server);
  Tap(profile, "sayHi");
  Frames(10);
  EXPECT_EQ(TextOf(profile, "sendHiButtonText"), "HI SENT");
  // The pause is kept for each player: greeting 7 leaves 8 open to be greeted.
  ShowSeat("8");
  EXPECT_EQ(TextOf(profile, "sendHiButtonText"), "SAY HI");
  // This greeting goes past the card, which must nevertheless know of it when it opens.
  InviteSharing::Instance()->SendHelloNotification("8");
  ShowSeat("8");
  EXPECT_EQ(TextOf(profile, "sendHiButtonText"), "HI SENT");
  // The two times lie 299 and 301 seconds after the start. The pause in effect thus ends at about
  // 300 seconds, although 60 is configured above.
  Clock::SetUtcMs(1'000'299'000);
  ShowSeat("7");
  EXPECT_EQ(TextOf(profile, "sendHiButtonText"), "HI SENT");
  Clock::SetUtcMs(1'000'301'000);
  ShowSeat("7");
  EXPECT_EQ(TextOf(profile, "sendHiButtonText"), "SAY HI");
}

// ---- Reports

TEST(ReportTest, OnlyAddressesAreSent) {
  // Blanks around an address are cut off. An empty result stands for everything that isn't exactly
  // one address: no dot after the @, a blank inside, two @, an empty part between dots, or two
  // addresses in a row.
  const std::pair<const char*, const char*> cases[] = {{" ann@mail.example ", "ann@mail.example"},
                                                       {"ann@mail", ""},
                                                       {"ann mail@x.example", ""},
                                                       {"a@b@c.de", ""},
                                                       {"a@b..c", ""},
                                                       {"", ""},
                                                       {"a@b.c, d@e.f", ""}};
  for (const auto& [typed, sent] : cases) EXPECT_EQ(ReportTextDialog::ValidEmail(typed), sent) << typed;
}

TEST_F(ProfileTest, AConfigurationWithoutAHashLeavesTheKnownOne) {
  const auto reports = ReportManager::Instance();
  ReportDialogResponse known;
  known.hash = "H";
  known.dialog_title = "Why?";
  known.is_active = true;
  reports->SetReportPlayerData(known);
  reports->SetReportPlayerData({});
  EXPECT_EQ(Preferences::GetString("report_user_data_hash"), "H");
  EXPECT_THAT(Preferences::GetString("report_user_cached_data"), HasSubstr("Why?"));
  // The hash is worth keeping only as long as the stored text can be read. With the text damaged,
  // the same empty configuration that changed nothing before now clears the hash.
  Preferences::SetString("report_user_cached_data", "damaged");
  reports->SetReportPlayerData({});
  EXPECT_EQ(Preferences::GetString("report_user_data_hash"), "") << "so that the server sends all of it again";
}

TEST_F(ProfileTest, AsManyReasonsAsTheServerWants) {
  ReportDialogResponse configuration;
  configuration.max_toggles = 2;
  // The repeated "a" has to go before the limit of two is applied. The other way round, only one
  // reason would be left.
  for (const auto* id : {"a", "a", "b", "c"}) configuration.report_types.push_back({id, id, id});
  dialogs->ShowDialog(report, configuration);
  Frames(10);
  std::vector<std::string> shown;
  for (const auto* reason : Find(report, "toggleGroup")->GetAllInChildren<ReportToggle>()) {
    shown.push_back(reason->GetNode().GetInChildren<Text>()->text);
  }
  EXPECT_EQ(shown, (std::vector<std::string>{"a", "b"}));
}

TEST_F(ProfileTest, AReportIsCalledSentOnlyWhenItWas) {
  dialogs->ShowDialog(report_text, ReportTextDialogModel{.clearCache = true});
  auto* dialog = dynamic_cast<ReportTextDialog*>(dialogs->GetDialogIfShowing(report_text));
  std::vector<std::string> submitted;
  dialog->OnReportSubmit.Add([&](const std::string& message, const std::string& email) {
    submitted.push_back(message + "|" + email);
    // The handler answers in place of the sender: the first report fails, the second succeeds.
    dialog->OnReportSubmitted(submitted.size() > 1);
  });
  Frames(10);
  Find(report_text, "input")->Get<TextField>()->SetText("rude");
  Tap(report_text, "submitButton");
  EXPECT_THAT(TextOf(report_text, "errorLabel"), HasSubstr("wasn't sent"));
  EXPECT_FALSE(IsShown(report_text, "reportSubmitNotify"));
  Tap(report_text, "submitButton");
  EXPECT_TRUE(IsShown(report_text, "reportSubmitNotify"));
  // The same text twice shows that the failure left the typed words in the field. The part after
  // the bar is empty because no address was entered.
  EXPECT_EQ(submitted, (std::vector<std::string>{"rude|", "rude|"}));
  // Nothing is tapped any more; the dialog must close by itself after its notice.
  Frames(40);
  EXPECT_FALSE(dialogs->IsShowing(report_text));
}

// ---- Settings

TEST_F(ProfileTest, SettingsOfferWhatIsMissing) {
  dialogs->ShowDialog(settings);
  Frames(10);
  for (const auto* row : {"facebook", "contactsRow", "addPhone"}) EXPECT_TRUE(IsShown(settings, row)) << row;
  EXPECT_FALSE(IsShown(settings, "country"));
  Player().facebookId = "1";
  Player().playerPhone = "+1555";
  Preferences::SetInt("CONTACTS_SAVED", 1);
  // The settings are shown again while still open, and the rows must follow at once, without a
  // frame in between.
  dialogs->ShowDialog(settings);
  for (const auto* row : {"facebook", "contactsRow", "addPhone"}) EXPECT_FALSE(IsShown(settings, row)) << row;
  // The fixture doesn't reset preferences, and this key would hide the contacts row from later
  // tests.
  Preferences::DeleteKey("CONTACTS_SAVED");
}

}  // namespace
}  // namespace Vostrel
