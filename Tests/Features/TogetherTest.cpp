/*
 * Runs the whole game as the player against a test server, while a bare socket plays his friend
 * Ben on a phone of his own. The two sides meet only through the server: the game is driven by
 * taps and dialogs, and Ben's socket sends requests and keeps what comes back for the tests to
 * read. Since answers arrive later, a step that depends on the other side waits with Until before
 * it goes on. The tests cover friendship, invitations in both directions, and an invitation that
 * arrives while the player is already joining a table.
 */
#include "App/AppManager.h"
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/ModelsManager.h"
#include "App/Session/VSLRebuyItemData.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Net/SocketIo.h"
#include "Features/Friends/DialogFriendItem.h"
#include "Features/Friends/InvitationsModel.h"
#include "Features/Friends/PrivateTableInvitations.h"
#include "Features/Table/JoinTableManager.h"
#include "Features/Table/TableModel.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {
namespace {

using enum VSLDialogsEnum;

// A friend's phone on the same server. Only what the server sends it is known to it.
struct FriendsPhone {
  explicit FriendsPhone(const std::string& url) : socket(url) {
    // Registration waits for the connection, and its answer brings the cid that Cid() reads.
    socket.On("connect", [this] { Ask("register_v2", {{"facebookId", "ben"}, {"displayName", "Ben Stone"}}); });
    for (const auto* event : {"register_v2", "generalNotice", "direct_invite", "create_table", "gotJoinTable", "gotPoker"}) {
      // A newer message replaces the older one of the same name, so a test that awaits a second
      // answer has to erase the first from told.
      socket.On(event, [this, event] { told[event] = SocketIo::CurrentPacket()->arguments.at(0); });
    }
  }
  void Ask(std::string_view event, JsonObject data) {
    data["uid"] = "a friend's phone";
    // The registration itself goes out without a cid, as none is known yet; later requests carry
    // it. This is why the tests wait for a non-empty Cid() before they ask for anything else.
    if (const auto cid = Cid(); !cid.empty()) data["cid"] = cid;
    socket.Emit(event, {data});
  }
  // What the last message of that name said at a path; empty without one.
  std::string Text(const std::string& event, std::string_view path) const {
    const auto found = told.find(event);
    if (found == told.end()) return "";
    boost::system::error_code error;
    const auto* value = found->second.find_pointer(path, error);
    // Strings come back bare and other values as JSON text, so a gameId of 12 reads "12" whether
    // it was sent as a number or as a string.
    return !value ? "" : value->is_string() ? std::string(value->get_string()) : boost::json::serialize(*value);
  }
  std::string Cid() const { return Text("register_v2", "/registration_data/cid"); }
  void Join(const std::string& gameId) { Ask("get_jointable", {{"gameId", gameId}, {"joinType", ""}}); }
  // Once a gotPoker has come, the latest one alone decides; gotJoinTable counts only until then.
  // The id is sought with its quotes, so that "700" isn't found inside "7001".
  bool IsTogetherWith(const std::string& playerId) const {
    for (const auto* event : {"gotPoker", "gotJoinTable"}) {
      const auto found = told.find(event);
      if (found != told.end()) return boost::json::serialize(found->second).find('"' + playerId + '"') != std::string::npos;
    }
    return false;
  }

  SocketIo socket;
  std::map<std::string, Json> told;
};

struct TogetherTest : WholeGameTest {
  TogetherTest() {
    Preferences::DeleteAll();
    const Json noPresents = {{"merge", {{"rewards_per_source", JsonArray()}}}};
    const Json wayThroughReadyRoom = {{"merge", {{"config_data", {{"isShowMaxBuyin", 0}}}}}};
    // The answers are set before the game starts, because they shape what it is told on its way to
    // the lobby. An empty list of rewards leaves nothing pending there.
    server.Scenario({{"get_pending_rewards", noPresents}, {"gotConfig", wayThroughReadyRoom}});
    kits.Answer("crashReports.checkDependencies", "available");
    kits.Answer("videoCall.create", true);
    kits.Answer("permissions.isGranted", true);
    // Without bots, whether a table is empty depends on the people in the test alone.
    server.OpenTables(JsonObject{{"seed", 3}, {"pace", 0}, {"bots", 0}});
  }
  static bool EnterLobby() {
    // Credentials must be stored before StartToLobby.
    AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = "7001", .password = "s3cret"});
    if (!StartToLobby()) return false;
    // One second of frames lets late popups appear before they are destroyed; a few more frames
    // then let the lobby settle.
    Frames(20, 0.05);
    GetService<IVSLPopupService>()->DestroyAll();
    Frames(10, 0.05);
    return true;
  }
  static Node* RowOf(const std::string& name) {
    for (const auto& row : World::FindAll<DialogFriendItem>()) {
      const auto* label = row->GetNode().FindDescendant("playerName");
      // Labels in hidden rows are passed over, so a row that is found is one that shows the whole
      // name.
      if (label && label->IsActiveInHierarchy() && label->Get<Engine::Text>()->text == name) return &row->GetNode();
    }
    return nullptr;
  }
  static Node* InvitationOf(const std::string& name) {
    for (const auto& card : World::FindAll<PrivateTableInvitationItem>()) {
      for (const auto* label : card->GetNode().GetAllInChildren<Engine::Text>()) {
        // A card counts if any of its texts contains the first name. Unlike RowOf, this doesn't
        // ask whether the card is visible, so a card on another page is found too.
        if (label->text.find(TextHelper::FirstName(name)) != std::string::npos) return &card->GetNode();
      }
    }
    return nullptr;
  }
};

TEST_F(TogetherTest, TwoBecomeFriendsAndCallEachOtherToTheirTables) {
  ASSERT_TRUE(EnterLobby()) << Story();
  const auto own = Models().PlayerId();
  FriendsPhone ben(server.Url("/socket.io/"));
  ASSERT_TRUE(Until([&] { return !ben.Cid().empty(); }));
  ben.Ask("friends", {{"action", "add"}, {"friend", own}});
  ASSERT_TRUE(UntilShown(friend_request_received)) << Story();
  ASSERT_TRUE(Press(friend_request_received, "acceptButton"));
  // Ben has to hear of the acceptance before the player looks for him among his friends.
  ASSERT_TRUE(Until([&] { return ben.Text("generalNotice", "/notice_data/type") == "accept_friend"; }));

  // The player invites the friend.
  DialogsManager::Instance()->ShowDialog(friends, Boxed(std::string("f")));
  ASSERT_TRUE(Press(friends, "searchButton"));
  // Part of the name in small letters must be enough to find "Ben Stone".
  Input::Type("ben st");
  ASSERT_TRUE(Until([] { return RowOf("Ben Stone"); })) << Story();
  Frames(20, 0.05);
  // The row is looked up again after the frames, so the tap goes to the one that exists now.
  Input::Tap(*RowOf("Ben Stone")->FindDescendant("inviteButton"));
  ASSERT_TRUE(Press(friends, "nextButtonContainer"));
  ASSERT_TRUE(UntilShown(ready_room)) << Story();
  EXPECT_EQ(Find(ready_room, "friendsCount")->Get<Engine::Text>()->text, "1");
  ASSERT_TRUE(Press(ready_room, "playSkin"));
  ASSERT_TRUE(UntilReady(VSLScreensEnum::GAME)) << Story();
  ASSERT_TRUE(Until([&] { return !ben.Text("direct_invite", "/gameId").empty(); }));
  EXPECT_EQ(ben.Text("direct_invite", "/senderId"), own);
  // The player himself doesn't count: with him alone at the table it is still empty, until Ben
  // joins the game named in his invitation.
  EXPECT_TRUE(Table().IsTableEmpty());
  ben.Join(ben.Text("direct_invite", "/gameId"));
  ASSERT_TRUE(Until([] { return !Table().IsTableEmpty(); })) << Story();
  EXPECT_TRUE(ben.IsTogetherWith(own));
  ben.Ask("sitout", {});
  ASSERT_TRUE(Until([] { return Table().IsTableEmpty(); })) << Story();
  Hud().BackToLobby();
  ASSERT_TRUE(UntilReady(VSLScreensEnum::LOBBY)) << Story();

  // The friend invites the player.
  ben.Ask("create_table", {{"tableId", ben.Text("direct_invite", "/tableId")}, {"isPrivate", "true"}, {"invites", own}});
  ASSERT_TRUE(Until([&] { return !ben.Text("create_table", "/table_data/gameId").empty(); }));
  ben.Join(ben.Text("create_table", "/table_data/gameId"));
  const PrivateTableInvitations* pager = nullptr;
  ASSERT_TRUE(Until([&] { return (pager = World::Find<PrivateTableInvitations>()) && pager->IsShowing(); })) << Story();
  Frames(20, 0.05);
  auto* invitation = InvitationOf("Ben Stone");  // others may call him too
  ASSERT_TRUE(invitation) << Story();
  // The card must be on the page in view before its button is tapped. Its place among its siblings
  // is the page number, so the third card has index 2 and needs page 2.
  pager->GetNode().GetInChildren<Pager>()->GoToPage(static_cast<int>(invitation->SiblingIndex()));
  Frames(20, 0.05);
  Input::Tap(*invitation->FindDescendant("joinButton"));
  ASSERT_TRUE(UntilShown(ready_room)) << Story();
  EXPECT_EQ(Find(ready_room, "inviterName")->Get<Engine::Text>()->text, "Ben Stone");
  ASSERT_TRUE(Press(ready_room, "playSkin"));
  ASSERT_TRUE(UntilReady(VSLScreensEnum::GAME)) << Story();
  EXPECT_TRUE(Until([&] { return ben.IsTogetherWith(own); }));
  EXPECT_FALSE(Table().IsTableEmpty());
  Hud().BackToLobby();
  // After the player leaves, a newer message to Ben must no longer name him.
  EXPECT_TRUE(Until([&] { return !ben.IsTogetherWith(own); }));
  // The invitation stands as long as Ben sits at his table, even though the player has been there
  // and left.
  ASSERT_TRUE(Until([] { return InvitationOf("Ben Stone"); })) << Story();
  ben.Ask("sitout", {});
  EXPECT_TRUE(Until([] { return !InvitationOf("Ben Stone"); })) << "nobody would be there";
  EXPECT_THAT(Reported(), testing::IsEmpty());
}

TEST_F(TogetherTest, WhoIsOnHisWayToATableHearsAFriendsCallThere) {
  ASSERT_TRUE(EnterLobby()) << Story();
  FriendsPhone ben(server.Url("/socket.io/"));
  ASSERT_TRUE(Until([&] { return !ben.Cid().empty(); }));
  const auto& table = Models().lobbyData->tables.front();
  const auto isCalled = [&] {
    const auto& calls = InvitationsModel::Instance()->privateGameInvitesData;
    // With create_table erased, Text gives "", which equals no number, so this can't hold before
    // Ben's new game is known.
    return calls && std::to_string(calls->invites_data.front().gameId) == ben.Text("create_table", "/table_data/gameId");
  };
  // The map runs in the order of the enum's values, not as written here. Either order works, since
  // a round starts and ends in the lobby.
  for (const auto& [dialog, button] : std::map<VSLDialogsEnum, const char*>{{ready_room, "playSkin"}, {buy_in, "playButton"}}) {
    SCOPED_TRACE(button);
    if (dialog == ready_room) JoinTableManager::Instance()->JoinTable(table);
    else DialogsManager::Instance()->ShowDialog(buy_in, VSLRebuyItemData{VSLDialogPurchaseType::JOIN_TABLE, table});
    ASSERT_TRUE(UntilShown(dialog)) << Story();
    // Otherwise the second round would compare with the game of the first and could be satisfied
    // by the old invitation.
    ben.told.erase("create_table");
    ben.Ask("create_table", {{"tableId", "12"}, {"isPrivate", "true"}, {"invites", Models().PlayerId()}});
    ASSERT_TRUE(Until(isCalled)) << Story();
    // The late answer leaves a gap between the closed dialog and the table. The invitation must
    // survive this gap and show at the table.
    server.Scenario({{"gotJoinTable", {{"delay", 1500}}}});  // meanwhile nothing covers the lobby
    ASSERT_TRUE(Press(dialog, button));
    ASSERT_TRUE(UntilReady(VSLScreensEnum::GAME)) << Story();
    EXPECT_TRUE(UntilShown(game_invitation)) << Story();
    Hud().BackToLobby();
    ASSERT_TRUE(UntilReady(VSLScreensEnum::LOBBY)) << Story();
  }
}

}  // namespace
}  // namespace Vostrel
