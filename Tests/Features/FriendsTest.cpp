/*
 * Checks the friends feature from the rows of its list to the requests it sends. FriendsListTest
 * has no server: Got feeds a made-up response to ContactsManager, and the tests read back the rows
 * or the open dialog, with StandIn answering for the phone. FriendsTest registers a player on a
 * practice server and waits for his contacts, so its tests begin with 5 friends and 2 requests.
 * Managers and Models are global, so a test that changes them may have to put them back.
 */
#include "App/AppManager.h"
#include "App/Boot/GeoManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Scrolling/VSLLoopScrollRect.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Server/ServerPush.h"
#include "Core/Server/VSLSocketIOService.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Data/Settings.h"
#include "Engine/Kits/StandIn.h"
#include "Features/Friends/ContactsManager.h"
#include "Features/Friends/DialogFriendItem.h"
#include "Features/Friends/FriendsService.h"
#include "Features/Friends/InviteSharing.h"
#include "Features/Friends/JoinFriend.h"
#include "Features/Friends/PrivateTableInvitations.h"
#include "Features/Friends/RewardCard.h"
#include "Features/Friends/SocialTextureManager.h"
#include "Features/Inbox/InboxManager.h"
#include "Features/SignIn/FacebookManager.h"
#include "Features/SignIn/LoginCompletion.h"
#include "Tests/App/OnlineGame.h"
#include "Tests/App/Player.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;
using Tab = FriendListTabState;

// The list of friends, without a server.
struct FriendsListTest : PlayerTest {
  // Members are set up in the order they are declared, so data and kits are in place before
  // ContactsManager is asked for.
  ScratchData data;
  StandIn kits;
  ContactsManager& contacts = *ContactsManager::Instance();

  FriendsListTest() {
    Player().playerId = "me";
    // Two tables are enough to tell friends' places apart: table 1 for ordinary play, table 2 for
    // all-in or fold.
    auto lobby = std::make_shared<LobbyModel>();
    lobby->tables = {{.tableId = 1, .tablename = "Harbour", .sb = 50, .bb = 100},
                     {.gameType = VSLTableData::GameType::AllInFold, .tableId = 2, .tablename = "Vault", .sb = 500, .bb = 1000}};
    Models().lobbyData = lobby;
  }
  // Models outlive the fixture, and what is left in them would reach the next test.
  ~FriendsListTest() override {
    Models().lobbyData = nullptr;
    Models().isInsideGame = false;
  }

  // Status 1 gives a friend and 3 a request that waits for the player; one with status 2 shows up
  // in neither list. Any game other than 0 also seats the friend at table 1.
  static ContactsResponse::ContactServerData Friend(std::string id, int online = 0, int game = 0, int status = 1) {
    return {.friendId = id,
            .online = online,
            .displayName = "Name " + id,
            .avatar = "3",
            .gID = game,
            .tableId = game ? 1 : 0,
            .status = status};
  }
  // Builds the whole list anew from this response, as an answer of the server would.
  void Got(std::vector<ContactsResponse::ContactServerData> friends, std::vector<ContactsResponse::PhoneMutualsData> phones = {}) {
    ContactsResponse response;
    response.contacts = std::move(friends);
    response.phone_mutuals = std::move(phones);
    contacts.CreateContactsData(response);
  }
  // "title" for titles, "+" for offers and "-" for room.
  std::vector<std::string> Shown(Tab tab, std::string_view search = "") {
    contacts.contactsModel.ShowRows(tab, search, true);
    std::vector<std::string> shown;
    for (const auto& row : contacts.contactsModel.friendListDataProvider) {
      // The order of these checks matters: a row that is mere room would otherwise pass for an
      // offer, as both lack a name.
      shown.push_back(row->isTitle                          ? "title"
                      : row->type == ContactDataType::EMPTY ? "-"
                      : row->displayName.empty()            ? "+"
                                                            : row->displayName);
    }
    return shown;
  }
};

TEST_F(FriendsListTest, ShowsThoseFirstWhomThePlayerMayWantFirst) {
  // This reward is what lifts "away2" above friends who are online or playing.
  InboxManager::Instance()->SetInboxData({{.sender = "away2", .id = 1, .reward = 500, .type = "x_contact_reward"}});
  const std::vector friends{Friend("asks", 0, 0, 3), Friend("away"),  Friend("lobby"),      Friend("plays", 1, 9),
                            Friend("online", 1),     Friend("away2"), Friend("online2", 1), Friend("none", 0, 0, 2)};
  // Three offers and the title come first, then the friend with a reward, the one in a game, those
  // online and those offline. Equals keep the order in which the server sent them. "asks" and
  // "none" are missing because of their status.
  const std::vector<std::string> order{"+",         "+",          "+", "title", "Name away2", "Name plays", "Name online", "Name online2",
                                       "Name away", "Name lobby", "-", "-",     "-"};
  for (int i = 0; i < 2; ++i) {  // the next time everybody is where he was
    Got(friends);
    EXPECT_EQ(Shown(Tab::MY_FRIENDS), order);
  }
  EXPECT_THAT(Shown(Tab::FRIEND_REQUESTS), ElementsAre("title", "Name asks", "-", "-", "-"));
  EXPECT_THAT(Shown(Tab::MY_FRIENDS, "ONLINE2"), ElementsAre("title", "Name online2", "-", "-", "-"));
  // ShowRows returns the number of people found, without counting titles, offers or room.
  EXPECT_EQ(contacts.contactsModel.ShowRows(Tab::MY_FRIENDS, "nobody", true), 0);

  // At a table the reward no longer counts for the order. Index 4 is the first friend, after three
  // offers and the title.
  Models().isInsideGame = true;
  contacts.SortFriendsContacts();
  EXPECT_EQ(Shown(Tab::MY_FRIENDS)[4], "Name plays");
}

TEST_F(FriendsListTest, NamesAreFoundAsTheyAreTyped) {
  // Case and accents don't matter, "ß" is found as "ss", and the typed text may stand in the
  // middle of a name. Scripts without case and emoji must be found as well.
  const std::pair<const char*, const char*> cases[] = {
      {"Łukasz Żółć", "lukasz zolc"}, {"Zoë Ångström", "ANGS"}, {"ليلى الخطيب", "الخط"}, {"🦊 Foxy", "🦊"}, {"Jørgen Groß", "gross"}};
  for (const auto& [name, typed] : cases) {
    auto player = Friend("a");
    player.displayName = name;
    Got({player});
    EXPECT_EQ(contacts.contactsModel.ShowRows(Tab::MY_FRIENDS, typed, true), 1) << name;
  }
}

TEST_F(FriendsListTest, KeepsWhoIsChosenWhenItIsBuiltAnew) {
  Got({Friend("a"), Friend("b")});
  for (const auto* id : {"a", "b"}) contacts.contactsModel.SelectContact(contacts.GetContact(id), true);
  Got({Friend("b"), Friend("c"), Friend("a")});
  // The choice is kept by id, while the string follows the order of the list: "a" was chosen
  // first, but the new list has "b" before it.
  EXPECT_EQ(contacts.GetSelectedFriendsString(), "b|a");
  Models().isInsideGame = true;
  // Opening and closing the dialog at a table must not drop the choice.
  for (int i = 0; i < 2; ++i) DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::friends)->CloseDialogInstant();  // for his turn
  EXPECT_EQ(contacts.GetSelectedFriendsString(), "b|a");
  Models().isInsideGame = false;
  contacts.contactsModel.SelectContact(contacts.GetContact("b"), false);
  EXPECT_EQ(contacts.GetSelectedFriendsString(), "a");
  // A former friend can't be called.
  contacts.UpdateContactStatus("a", ContactDataType::NONE);
  EXPECT_EQ(contacts.GetSelectedFriendsString(), "");
}

TEST_F(FriendsListTest, ShowsThePeopleWhomTheServerKnowsAndFiftyMore) {
  std::string names = "Known", phones = "+15550001";
  // Sixty people share thirty names, since i / 2 gives each name twice: 158 and 159 are both
  // "Person 79". Names and phones are parallel lists split at "|", so the two strings must keep
  // the same number of entries.
  for (int i = 100; i < 160; ++i) {
    names += "|Person " + std::to_string(i / 2);
    phones += "|+1555" + std::to_string(i);
  }
  Preferences::SetInt("CONTACTS_SAVED", 1);
  Preferences::SetString("CONTACTS_NAMES", names + "|Short|Ignored");
  Preferences::SetString("CONTACTS_PHONES", phones + "|+123|+15559");
  Preferences::SetInt("phone_+15559", 1);
  Got({}, {{"+15550001", 3}});
  const auto shown = Shown(Tab::MY_FRIENDS);
  EXPECT_EQ(std::ranges::count_if(shown, [](const auto& name) { return name.starts_with("Person"); }), 49);
  EXPECT_EQ(std::ranges::count(shown, "+"), 3);  // the address book is there already, the own number isn't
  EXPECT_THAT(Shown(Tab::FRIEND_REQUESTS), ElementsAre("title", "Known", "-", "-", "-"));
  EXPECT_THAT(Shown(Tab::MY_FRIENDS, "person 79"), ElementsAre("title", "Person 79", "Person 79", "-", "-", "-"));  // also a hidden one
  // Row 0 is the title, so this is the first "Person 79". The mark lets the row show the number in
  // place of other details, to tell namesakes apart.
  EXPECT_TRUE(contacts.contactsModel.friendListDataProvider[1]->isDuplicate);
}

TEST_F(FriendsListTest, TellsWhereFriendsAre) {
  constexpr std::int64_t now = 1'700'000'000;
  using enum ContactDataType;
  // The rows sit on the limits: 59 seconds is still "around" and 60 is "1m ago", 3600 seconds make
  // an hour and 7 days a week. From 28 days on the last visit gives way to mutual friends. The
  // time is handed in, so the real clock plays no part.
  const struct {
    ContactData row;
    const char* info;
  } cases[] = {
      {{.lastlogin = now - 59, .type = FRIEND}, "Still around - Send Hi!"},
      {{.lastlogin = now - 60, .type = FRIEND}, "Last seen 1m ago"},
      {{.lastlogin = now - 3600, .type = FRIEND}, "Last seen 1h ago"},
      {{.lastlogin = now - 7 * 86400, .type = FRIEND}, "Last seen 1w ago"},
      {{.lastlogin = now - 28 * 86400, .type = FRIEND, .mutual_friends = 3}, "3 Mutual Friends"},
      {{.type = FRIEND, .isOnline = true}, "In the Lobby"},
      {{.type = FRIEND, .isOnline = true, .gId = 9, .tableId = 2, .tableName = "$500/$1K"}, "$500/$1K All-In/Fold"},
      {{.type = FRIEND, .isOnline = true, .gId = 7, .tableId = 2, .tableName = "$500/$1K"}, "Same table"},
      {{.type = FRIEND_REQUEST, .mutual_friends = 1}, "You played together"},
      {{.type = FRIEND_REQUEST, .mutual_friends = 2}, "2 Mutual Friends"},
      {{.isLocal = true, .type = PHONE, .phoneId = "+155", .mutual_friends = 2, .isDuplicate = true}, "+155"},
  };
  // The player sits in game 7. A friend in game 7 is at the "Same table", while one in game 9 gets
  // the stakes, with the kind of game taken from table 2 of the lobby.
  Models().isInsideGame = true;
  Models().curGameId = 7;
  for (const auto& [row, info] : cases) EXPECT_EQ(DialogFriendItem::InfoOf(row, now), info);
}

TEST_F(FriendsListTest, NumbersGetTheInternationalForm) {
  // A leading 0 is replaced by this code: "054-123 4501" becomes 0541234501 and then
  // +972541234501. A number that already begins with 972 just gets its plus, and one written with
  // a plus keeps its own code.
  GeoManager::Instance()->countryDialCode = "+972";
  const struct {
    const char *written, *number;
  } cases[] = {{"054-123 4501", "+972541234501"},
               {"972541234501", "+972541234501"},
               {"+1 (555) 010-7788", "+15550107788"},
               {"(054) 1234501", "+972541234501"},
               {"", ""}};
  for (const auto& [written, number] : cases) EXPECT_EQ(ContactsManager::CreatePhoneNumber(written), number);
}

TEST_F(FriendsListTest, ACollectedRewardIsGone) {
  Got({Friend("a")});
  const auto inbox = InboxManager::Instance();
  // The claim has to reach the contact both when the list is open and when it has been closed
  // before.
  for (const bool isListOpen : {false, true}) {
    inbox->SetInboxData({{.sender = "a", .id = 1, .reward = 100, .type = "invite"}});
    auto* dialog = DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::friends);
    EXPECT_EQ(contacts.GetContact("a")->collectAmount, 100);
    if (!isListOpen) dialog->CloseDialogInstant();
    // Lets the opening or closing come to an end before the claim arrives.
    Frames(30, 0.05);
    inbox->OnClaimed({1});
    Frames(60, 0.05);
    EXPECT_EQ(contacts.GetContact("a")->collectAmount, 0) << isListOpen;
    EXPECT_FALSE(contacts.GetContact("a")->isCollected) << isListOpen;
    dialog->CloseDialogInstant();
  }
}

TEST_F(FriendsListTest, ThePlayerChoosesFriendsByTouch) {
  std::vector people{Friend("a", 1), Friend("b"), Friend("c", 0, 0, 3)};
  // Makes the list longer than the screen, so that it has to scroll and could jump.
  for (int i = 0; i < 20; ++i) people.push_back(Friend("x" + std::to_string(i)));
  Got(people);
  auto& dialog = *DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::friends);
  const auto part = [&](std::string_view name) -> Node& { return *dialog.GetNode().FindDescendant(name); };
  Frames(60);
  EXPECT_FALSE(part("nextButtonContainer").IsActive());
  EXPECT_EQ(Label(dialog, "friendsRequestsCounterText").text, "1");
  auto& rows = part("rows");
  // Three offers, the title and "a", who is online, come first, so child 5 is "b".
  Node& row = rows.Child(5);
  const float place = row.ToWorld()({}).y;
  Input::Tap(*row.FindDescendant("inviteButton"));
  Frames(60);
  // Choosing somebody brings up the bar with the next button, which takes room from the list. The
  // row must still stay under the finger.
  EXPECT_NEAR(row.ToWorld()({}).y, place, 1) << "the next touch would meet somebody else";
  EXPECT_EQ(contacts.GetSelectedFriendsString(), "b");
  EXPECT_TRUE(part("nextButtonContainer").IsActive());
  // A touch on a chosen friend in the bar takes the choice back.
  Input::Tap(part("chosen").Child(0));
  Frames(60);
  EXPECT_EQ(contacts.GetSelectedFriendsString(), "");
  EXPECT_FALSE(part("headerObj").IsActive());

  Input::Tap(part("requests"));
  Frames(5);
  // Child 0 is the title of the requests.
  EXPECT_EQ(Label(*rows.Child(1).Get<DialogFriendItem>(), "playerName").text, "Name c");

  // News that come while the list is closing leave no room for friends who aren't chosen any more.
  Input::Tap(part("mine"));
  Frames(5);
  Input::Tap(*row.FindDescendant("inviteButton"));
  Frames(60);
  // The list's lower edge is raised while the bar for the chosen is there.
  EXPECT_GT(part("friendsListRect").OffsetMin().y, 0);
  dialog.OnCloseClick();
  // Three frames leave the dialog in the middle of closing, when the update has to meet it.
  Frames(3);
  DialogsManager::Instance()->SendFriendsDialogAction(FriendListDialogAction::UPDATE_DIALOG_DATA);
  Frames(60);
  EXPECT_FALSE(dialog.GetNode().IsActive());
  EXPECT_EQ(part("friendsListRect").OffsetMin().y, 0);
}

TEST_F(FriendsListTest, ReadingTheAddressBookShowsHowFarItIs) {
  Got({});
  auto& dialog = *DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::friends);
  Frames(60);
  const auto rows = dialog.GetNode().GetAllInChildren<DialogFriendItem>();
  // The result is used without a check, so the list must hold an offer to read the address book;
  // with no friends and nothing read yet it does.
  auto& row = **std::ranges::find_if(rows, [](auto* one) { return one->GetNode().FindDescendant("addFromObj")->IsActive(); });
  // The offer's usual text is kept to see later that it comes back.
  const auto subtitle = Label(row, "addFromSubtitle").text;
  contacts.addFromContactsClicked = true;
  // Changed flags show up in the rows when the list is told to refresh, so each change below is
  // followed by this action.
  DialogsManager::Instance()->SendFriendsDialogAction(FriendListDialogAction::UPDATE_SCROLL);
  Frames(1);
  EXPECT_EQ(Label(row, "addFromSubtitle").text, "Initialize");
  kits.Raise("addressBook.progress", {{"read", 40}, {"total", 250}});
  Frames(3);
  EXPECT_EQ(Label(row, "addFromSubtitle").text, "40/250");

  contacts.addFromContactsClicked = false;
  contacts.addFromContactsZeroContacts = true;
  DialogsManager::Instance()->SendFriendsDialogAction(FriendListDialogAction::UPDATE_SCROLL);
  // The notice about an empty address book is still there after two long frames, and after two
  // more it has given way to the usual text.
  Frames(2, 1);
  EXPECT_EQ(Label(row, "addFromSubtitle").text, "There is nobody in your address book");
  Frames(2, 1);
  EXPECT_EQ(Label(row, "addFromSubtitle").text, subtitle);

  // Once the phone won't ask for permission any more, the offer has another text.
  contacts.ContactsPermissionDetermined = true;
  DialogsManager::Instance()->SendFriendsDialogAction(FriendListDialogAction::UPDATE_SCROLL);
  EXPECT_NE(Label(row, "addFromSubtitle").text, subtitle);
  kits.Answer("permissions.isGranted", true);  // in the phone's settings
  // Coming back from the phone's settings looks like a pause that ends. The permission is looked
  // up again then, and the offer returns to its first text.
  World::Pause(true);
  World::Pause(false);
  EXPECT_EQ(Label(row, "addFromSubtitle").text, subtitle);
}

TEST_F(FriendsListTest, BlankTextsOfTheServerLeaveThoseOfThePushDialog) {
  Got({Friend("a")});
  // A text made of spaces counts as blank just like an empty one. The third text isn't blank and
  // does replace the dialog's own.
  const InvitePushDisabledModel model{.disabled_push_popup_message = " ",
                                      .disabled_push_popup_button_message = "",
                                      .disabled_push_popup_button_share_link = "Send a link",
                                      .selectedNotificationsDisabledList = {contacts.GetContact("a")}};
  auto& dialog = *DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::invite_push_notifications_disabled, model);
  EXPECT_EQ(Label(dialog, "messageLabel").text, "Message them using the following");
  EXPECT_EQ(Label(dialog, "sendMessageButtonLabel").text, "Message");
  EXPECT_EQ(Label(dialog, "shareLinkButtonLabel").text, "Send a link");
}

TEST_F(FriendsListTest, TheListStaysAtItsEndWhenSomebodyThereGoes) {
  std::vector<ContactsResponse::ContactServerData> people;
  for (int i = 0; i < 30; ++i) people.push_back(Friend("x" + std::to_string(i)));
  Got(people);
  auto& dialog = *DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::friends);
  auto& list = *dialog.GetNode().FindDescendant("friendsScrollRect")->Get<VSLLoopScrollRect>();
  Frames(60);
  list.RefillCellsFromEnd();
  Frames(5);
  // The last of the 30 goes while the list stands at its end, so the range of rows shown reaches
  // beyond the new count until it is corrected.
  contacts.UpdateContactStatus("x29", ContactDataType::NONE);
  DialogsManager::Instance()->SendFriendsDialogAction(FriendListDialogAction::UPDATE_DIALOG_DATA);
  Frames(5);
  EXPECT_EQ(list.itemTypeEnd, list.totalCount);
  // A list that had jumped back to its top would start at 0.
  EXPECT_GT(list.itemTypeStart, 0);
}

TEST_F(FriendsListTest, NewsSlideInEachTimeAndGoByATouch) {
  // The second round shows that the toaster begins outside the screen again and not where the last
  // one ended.
  for (int i = 0; i < 2; ++i) {
    auto& toaster = *DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::send_hello, FriendNoticeResponse{"a", "3", "Ann"});
    Node& part = *toaster.GetNode().FindDescendant("toasterRectTransform");
    // Two short frames catch it on its way in, still above 50; a second later it rests at -120.
    Frames(2, 0.02);
    EXPECT_GT(part.AnchoredPosition().y, 50);
    Frames(10, 0.1);
    EXPECT_NEAR(part.AnchoredPosition().y, -120, 1);
    Input::Tap(part);
    Frames(10, 0.1);
    EXPECT_FALSE(toaster.GetNode().IsActive());
  }
}

TEST_F(FriendsListTest, NobodyIsCalledToWhereHeIs) {
  const auto dialogs = DialogsManager::Instance();
  Models().curGameId = 7;
  // The invitation to game 7, where the player is, must be dropped. The one to game 8 is then the
  // first to be shown.
  for (const int game : {7, 8}) dialogs->AddToasterToQueue(VSLDialogsEnum::game_invitation, GameInvitationModel{.gameId = game});
  const auto* card = dynamic_cast<PrivateTableInvitationItem*>(dialogs->GetDialogIfShowing(VSLDialogsEnum::game_invitation));
  ASSERT_TRUE(card);
  EXPECT_EQ(card->GameId(), 8);
  // The fixture's destructor doesn't put this one back.
  Models().curGameId = 0;
}

TEST_F(FriendsListTest, WhoHasHisChipsAtATableCanFollowAFriend) {
  Models().lobbyData->tables[0].tablelow = 5000;
  Models().configData.isShowMaxBuyin = Models().isInsideGame = true;
  // The table asks for at least 5000. Neither 4500 nor 1000 is enough alone, but the 5500 together
  // are.
  Player().potOnTable = 4500;  // and 1000 more at home
  EXPECT_TRUE(JoinFriend({.id = "a", .name = "Ann", .tableId = 1, .gameId = 8}, ChipsFirst::Yes));
  EXPECT_TRUE(DialogsManager::Instance()->IsShowing(VSLDialogsEnum::buy_in));
  Models().configData.isShowMaxBuyin = false;
}

// ---- With a server, whose people answer at once

struct FriendsTest : OnlineGameTest {
  // One server serves the whole suite. The tests are kept apart by the new player that the
  // constructor registers each time.
  static void SetUpTestSuite() { server = new Testing::PracticeServer({"--pace", "0", "--friends", "5"}); }

  // Held by Ref, because one test destroys the manager and puts its successor here.
  Ref<ContactsManager> contacts;

  FriendsTest() {
    // EXPECT is used because an ASSERT returns from its function, which a constructor doesn't
    // allow.
    EXPECT_TRUE(Complete(AuthenticationSuccessType::Register, Ask("register_v2")));
    contacts = ContactsManager::Instance();
    AppManager::Instance()->Send(VSLNetworkEnum::GET_CONTACTS);
    EXPECT_TRUE(Until([this] { return contacts->contactsFetched; }));
  }
  bool UntilFriends(int count) {
    return Until([=, this] { return contacts->contactsModel.friendsCount == count; });
  }
  bool UntilToaster(VSLDialogsEnum type) {
    Hud().ClearLoader();  // which waits for a lobby that isn't here
    return Until([=] { return DialogsManager::Instance()->IsShowing(type); });
  }
};

TEST_F(FriendsTest, RequestsAreSentAnsweredAndTakenBack) {
  const auto service = FriendsService::Instance();
  EXPECT_EQ(contacts->contactsModel.friendsCount, 5);
  EXPECT_EQ(contacts->contactsModel.friendRequestsCount, 2);
  service->SendAcceptFriendship("900006", FriendSource::friend_list);
  // The count changes before the server has answered. If the server then refuses, the change is
  // taken back, as the tests below check.
  EXPECT_EQ(contacts->contactsModel.friendsCount, 6);

  EXPECT_TRUE(service->TrySendAddFriendRequest("900012"));
  // A second request to the same player isn't sent while the first one's waiting time runs.
  EXPECT_FALSE(service->TrySendAddFriendRequest("900012"));
  // The practice server's player accepts, so 5 friends and the one accepted above become 7.
  ASSERT_TRUE(UntilFriends(7));
  EXPECT_TRUE(UntilToaster(VSLDialogsEnum::friend_request_accepted));
  EXPECT_EQ(service->GetTimeLeftToFriendRequest("900012"), 300);  // the server has confirmed it

  service->SendRemoveFriend("900012", FriendSource::friend_list);
  EXPECT_EQ(contacts->contactsModel.friendsCount, 6);
}

TEST_F(FriendsTest, WhatTheServerRefusesIsPutRight) {
  // The request is answered, but with a failure inside the answer; the next test covers requests
  // that get no proper answer at all.
  server->Scenario({{"friends", {{"merge", {{"success", false}, {"status", 3}}}}}});
  FriendsService::Instance()->SendAcceptFriendship("900006", FriendSource::friend_list);
  EXPECT_EQ(contacts->contactsModel.friendRequestsCount, 1);
  ASSERT_TRUE(Until([this] { return contacts->contactsModel.friendRequestsCount == 2; }));
  EXPECT_TRUE(UntilToaster(VSLDialogsEnum::friend_request_expired));
}

TEST_F(FriendsTest, WhatWasNotDoneDoesNotStay) {
  const std::pair<const char*, Json> troubles[] = {{"refused", {{"unheard", true}, {"refuse", {{"code", 500}, {"message", "No"}}}}},
                                                   {"lost", {{"unheard", true}, {"silent", true}}}};
  for (const auto& [name, trouble] : troubles) {
    SCOPED_TRACE(name);
    server->Scenario({{"friends", trouble}});
    FriendsService::Instance()->SendRemoveFriend("900001", FriendSource::friend_list);
    FriendsService::Instance()->SendAcceptFriendship("900006", FriendSource::friend_list);
    // Removing one friend and accepting another leaves 5 friends in between, so the requests, down
    // from 2 to 1, show that both steps were taken at first.
    EXPECT_EQ(contacts->contactsModel.friendRequestsCount, 1);
    // Nothing comes back for a silent request, so two very long frames let the wait for it run
    // out.
    if (trouble.as_object().contains("silent")) Frames(2, 16);
    EXPECT_TRUE(Until([this] { return contacts->contactsModel.friendRequestsCount == 2; }));
    EXPECT_TRUE(UntilFriends(5));
  }
}

TEST_F(FriendsTest, TheAddressBookReachesServerAndList) {
  GeoManager::Instance()->countryDialCode = "+1";
  Models().playerModel->playerPhone = "+15550000";
  kits.Answer("permissions.request", "granted");
  // "555 0101" gets the dial code and becomes +15550101, and "+44 555 0102" keeps its own. The
  // entry without a phone and the number "1" are left out. The "|" in a name must not upset lists
  // that are split at that sign.
  kits.Answer("addressBook.load", ParseJson(R"({"contacts": [{"name": "Ann|Work", "phones": ["555 0101"]},
      {"name": "No phone", "phones": []}, {"name": "Ben", "phones": ["+44 555 0102", "1"]}]})"));
  kits.Answer("attribution.generateInviteLink", {{"link", "https://x/i"}, {"error", ""}});
  contacts->LoadPhoneContacts("settings");
  ASSERT_TRUE(UntilReceived("post_contacts"));
  EXPECT_EQ(server->Received("post_contacts").back().at("contacts"), "+15550101|+445550102");
  const auto& model = contacts->contactsModel;
  // Rows for Ann and Ben appear once the server has taken the numbers.
  ASSERT_TRUE(Until([&] { return model.phoneContactsCount == 2; }));
  const auto ben = std::ranges::find(model.contacts, "Ben", [](const auto& row) { return row->displayName; });
  ASSERT_NE(ben, model.contacts.end());

  contacts->contactsModel.SelectContact(*ben, true);
  contacts->CreatePhonesSMS();
  contacts->CheckPhonesSMS(false);
  ASSERT_TRUE(Until([&] { return kits.Count("phone.composeSms") == 1; }));
  EXPECT_EQ(kits.Last("phone.composeSms").at("numbers"), "+445550102");
  EXPECT_EQ(kits.Last("phone.composeSms").at("body"), "Play poker with me! https://x/i");
}

// The server is told of each contact in the address book once.
TEST_F(FriendsTest, TheServerIsToldWhatItDoesNotHaveYet) {
  GeoManager::Instance()->countryDialCode = "+1";
  // Each character stands for one person: "12" gives "1" with +1555011 and "2" with +1555012.
  const auto book = [&](const char* numbers) {
    JsonArray contacts;
    for (const char* number = numbers; *number; ++number) {
      contacts.push_back({{"name", std::string(1, *number)}, {"phones", JsonArray{"+155501" + std::string(1, *number)}}});
    }
    kits.Answer("addressBook.load", JsonObject{{"contacts", contacts}});
  };
  const auto enterLobby = [] { ContactsManager::Instance()->LoadAllContacts(); };
  // A new manager knows nothing of the old one's fields, so what has been sent must be remembered
  // outside it.
  const auto startAnew = [&] {
    DestroyNow(&contacts->GetNode());
    contacts = ContactsManager::Instance();
    enterLobby();
  };
  kits.Answer("permissions.request", "granted");
  kits.Answer("permissions.isGranted", true);
  const auto linkPhone = [](const char* phone) {
    Models().playerModel->playerPhone = phone;
    ContactsManager::Instance()->TellAddressBook();
  };
  // The steps build on each other and have to run in this order. A guest's address book is read
  // but not posted; linking a phone sends both numbers. After that just the new third number goes
  // out, until another player needs all three.
  const struct {
    const char* name;
    std::function<void()> act;
    const char* posted;  // none: nothing
  } steps[] = {
      {"a guest allows his address book", [&] { book("12"), contacts->LoadPhoneContacts("settings"); }, nullptr},
      {"and links his phone later", [&] { linkPhone("+15550000"); }, "+1555011|+1555012"},
      {"the next visit of the lobby", enterLobby, nullptr},
      {"another run, with somebody new", [&] { book("123"), startAnew(); }, "+1555013"},
      {"the next player on this phone", [&] { Models().playerModel->playerId = "other", linkPhone("+15559999"); },
       "+1555011|+1555012|+1555013"},
  };
  for (const auto& [name, act, posted] : steps) {
    SCOPED_TRACE(name);
    const auto before = CountReceived("post_contacts"), asked = CountReceived("get_contacts");
    act();
    // Once this request is in, a post that went before it has been counted too, so a missing one
    // can be told from a late one.
    ASSERT_TRUE(UntilReceived("get_contacts", asked + 1));  // follows whatever was posted
    EXPECT_EQ(CountReceived("post_contacts"), before + (posted ? 1 : 0));
    if (posted) {
      EXPECT_EQ(server->Received("post_contacts").back().at("contacts"), posted);
    }
    // Lets the answers come in before the next step changes the player or the manager.
    Frames(20, 0.001);
  }
}

TEST_F(FriendsTest, WhatWasNotSentIsNotDone) {
  const auto service = FriendsService::Instance();
  const auto sharing = InviteSharing::Instance();
  const std::pair<const char*, std::function<bool()>> actions[] = {
      {"accept", [&] { return service->SendAcceptFriendship("900006", FriendSource::friend_list); }},
      {"add", [&] { return service->TrySendAddFriendRequest("900012"); }},
      {"remove", [&] { return service->SendRemoveFriend("900001", FriendSource::friend_list); }},
      {"say hi", [&] { return sharing->SendHelloNotification("900001"); }},
  };
  for (const auto& [name, act] : actions) {
    SCOPED_TRACE(name);
    // The flag is switched by hand while the real connection stays up, so no reconnect fetches the
    // friends anew and hides a wrong count.
    VSLSocketIOHandler::IsSocketConnected = false;
    EXPECT_FALSE(act());
    // Unlike a request that fails on its way, one that can't be sent must not change the counts
    // even for a moment.
    EXPECT_EQ(contacts->contactsModel.friendsCount, 5);
    EXPECT_EQ(contacts->contactsModel.friendRequestsCount, 2);
    VSLSocketIOHandler::IsSocketConnected = true;
  }
  // A failed try must leave no waiting time behind, or adding the friend would be refused here.
  for (const auto& [name, act] : actions) EXPECT_TRUE(act()) << name << " may be tried again at once";
}

TEST_F(FriendsTest, AfterALostConnectionFriendsAreAskedForOnce) {
  const auto asked = CountReceived("get_contacts");
  server->CutConnections();
  ASSERT_TRUE(UntilReceived("get_contacts", asked + 1));
  // The first request has arrived; these frames give a second one the time to show up.
  Frames(100, 0.001);
  EXPECT_EQ(CountReceived("get_contacts"), asked + 1);
}

TEST_F(FriendsTest, NothingComesForWhoHasLoggedOut) {
  const auto dialogs = DialogsManager::Instance();
  // Taken before the log-out, so that a post caused by any of the late arrivals is noticed at the
  // end.
  const auto posted = CountReceived("post_contacts");
  app->OnUserActionLogOut();
  const std::pair<const char*, std::function<void()>> late[] = {
      {"Facebook's friends",
       [] { FacebookManager::Instance()->OnGotFriends(ParseJson(R"({"data": [{"id": "42", "name": "Ann"}]})").as_object()); }},
      {"a greeting",
       [] {
         server->Push("generalNotice", ParseJson(R"({"notice_data": {"type": "hello", "response": {"from": "900001", "name": "Ann"}}})"));
       }},
      {"his friends",
       [] { server->Push("gotContacts", ParseJson(R"({"contacts": [{"friendId": "900001", "status": 1}], "phone_mutuals": []})")); }},
  };
  // Each of these comes in after the log-out, as an answer to an earlier question might. None may
  // open a dialog or fill the list again.
  for (const auto& [name, come] : late) {
    SCOPED_TRACE(name);
    come();
    Frames(100, 0.001);
    EXPECT_FALSE(dialogs->IsAnyDialogShowing());
    EXPECT_FALSE(contacts->contactsFetched);
  }
  EXPECT_EQ(CountReceived("post_contacts"), posted);
}

TEST_F(FriendsTest, AnInboxRewardHasTheFaceThatIsDrawn) {
  // Returns a function that tells whether the drawn face is still there. It keeps the node, so it
  // can be asked again after the picture has been loaded.
  const auto isDrawn = [this](const char* avatar) {
    Node& card = Assets::Load<Node>("Prefabs/UI/CollectRewardCard")->Copy(&contacts->GetNode());
    card.Get<RewardCard>()->Init({.sender = "900001", .id = 1, .reward = 100, .avatar = avatar});
    return [face = card.FindDescendant("avatar")] { return face->IsActive(); };
  };
  const auto drawn = isDrawn("3"), photographed = isDrawn("100200300401");
  // The photograph hides the drawn face when it arrives. Waiting for that first gives the other
  // card the same time to lose its face wrongly.
  EXPECT_TRUE(Until([&] { return !photographed(); }));
  Frames(50, 0.001);
  EXPECT_TRUE(drawn());
}

TEST_F(FriendsTest, AForbiddenAddressBookLeadsToTheSettings) {
  kits.Answer("permissions.request", "deniedForever");
  contacts->LoadPhoneContacts("friends_list");
  EXPECT_TRUE(Until([this] { return contacts->ContactsPermissionDetermined; }));
  // The flag is what makes the offer show its progress, so it must be taken back when nothing will
  // be read.
  EXPECT_FALSE(contacts->addFromContactsClicked);
}

TEST_F(FriendsTest, PicturesComeOnceAndOnlyForSoundIds) {
  const auto pictures = SocialTextureManager::Instance();
  std::vector<Ref<Sprite>> loaded;
  // An id becomes the name of a file in the avatars folder, so one with a path in it, or an empty
  // one, must bring no picture. The same sound id asked for twice still answers both callers,
  // which makes two pictures from four calls.
  for (const auto* id : {"../secret", "100200300401", "100200300401", ""}) {
    pictures->GetFacebookAvatarSpriteImage(id, [&](const Ref<Sprite>& picture) { loaded.push_back(picture); });
  }
  ASSERT_TRUE(Until([&] { return loaded.size() == 2; }));
  EXPECT_TRUE(loaded[0]);
  EXPECT_EQ(loaded[0], pictures->GetCachedImage("100200300401"));
  EXPECT_TRUE(std::filesystem::exists(Folders::Data() / "avatars/100200300401"));
}

TEST_F(FriendsTest, ClaimedRewardsArePaidInOneSum) {
  const auto asked = CountReceived("get_inbox_claim_reward");
  const auto inbox = InboxManager::Instance();
  inbox->SetInboxData({{.sender = "900001", .id = 1, .reward = 100, .type = "invite"},
                       {.sender = "900001", .id = 2, .reward = 30, .type = "invite"},
                       {.sender = "900002", .id = 3, .reward = 7, .type = "contact_reward"}});
  EXPECT_EQ(inbox->GetFriendsRewardsCount(), 3);
  std::vector<std::int64_t> sums;
  AppManager::Instance()->onClaimedInboxReward.Add([&](std::int64_t sum) { sums.push_back(sum); });
  // No frame runs here, since the server's own inbox might arrive in it.
  ServerPushes::Tell("gotInboxClaimReward", ParseJson(R"({"success": true, "id": [1, 99, 3]})"), PushAudience::Player);
  // Ids 1 and 3 bring 100 + 7 in a single call. Id 99 isn't in the inbox and adds nothing.
  EXPECT_THAT(sums, ElementsAre(107));
  EXPECT_EQ(inbox->Messages().size(), 1u);

  // Just message 2 is left: the sender named twice must not double it, and the message from 900002
  // has already been claimed.
  inbox->ClaimInboxDataBySenders({{"900001", "invite"}, {"900001", "invite"}, {"900002", "contact_reward"}});
  ASSERT_TRUE(UntilReceived("get_inbox_claim_reward", asked + 1));
  EXPECT_EQ(server->Received("get_inbox_claim_reward").back().at("inbox_id"), "2");
}

}  // namespace
}  // namespace Vostrel
