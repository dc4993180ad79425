/*
 * Takes the player from the lobby through the permission prompts and the ready room to a table,
 * and checks what is left behind when he turns back. The whole-game tests answer the phone's
 * permission requests from a set the test can change, start the flow by a tapped card, by the
 * friends list or directly, and then look at the dialogs, the requests the server received and the
 * reported analytics. The tests at the end run the model and the choice of a table on tables made
 * by hand. Stored preferences carry state from one run to the next, so both fixtures delete them
 * first.
 */
#include "App/Analytics/AnalyticsManager.h"
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/ModelsManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Scrolling/VSLLoopScrollRect.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Core/Views/VSLScreenComponents.h"
#include "Engine/Data/Preferences.h"
#include "Features/Friends/ContactsManager.h"
#include "Features/Friends/JoinFriend.h"
#include "Features/Lobby/TableCarouselView.h"
#include "Features/Offers/VSLOutOfCurrencyOfferPopup.h"
#include "Features/ReadyRoom/ReadyRoomManager.h"
#include "Features/Table/JoinTableManager.h"
#include "Features/VideoChat/VideoCallManager.h"
#include "Tests/App/Player.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {
namespace {

using enum VSLDialogsEnum;
using testing::ElementsAre;

constexpr auto kCamera = "android.permission.CAMERA", kMicrophone = "android.permission.RECORD_AUDIO";

// The phone's side of the game is played by two members: allowed holds the permissions given so
// far, and isWilling decides whether a new request is granted. The answers read them when the game
// asks, so a test may change both in the middle of a run.
struct ReadyRoomTest : WholeGameTest {
  ReadyRoomTest() {
    Preferences::DeleteAll();
    WithoutPresents();
    kits.Answer("videoCall.create", true);
    kits.AnswerWith("permissions.isGranted", [this](const JsonObject& asked) { return Json(allowed.contains(NameIn(asked))); });
    kits.AnswerWith("permissions.request", [this](const JsonObject& asked) {
      // A granted permission is remembered, so that a later isGranted gives the same answer as the
      // phone would.
      if (isWilling) allowed.insert(NameIn(asked));
      return Json(isWilling ? "granted" : "denied");
    });
  }
  static std::string NameIn(const JsonObject& asked) { return std::string(asked.at("permission").as_string()); }

  // The credentials have to be stored before the start, which logs in. Popups that the lobby
  // opened by itself are removed, with some frames before and after, so that they don't lie over
  // what the test taps.
  static bool EnterLobby() {
    AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = "7001", .password = "s3cret"});
    if (!StartToLobby()) return false;
    Frames(10, 0.05);
    GetService<IVSLPopupService>()->DestroyAll();
    Frames(10, 0.05);
    return true;
  }
  static void Start(ReadyRoomInputParameters parameters) { ReadyRoomManager::Instance()->StartReadyRoomFlow(std::move(parameters)); }
  // Whether the ready room is over: nothing keeps popups back any more, and the camera is off.
  bool IsOver() const {
    // Tries it out with a popup of its own: as long as something keeps popups back the probe stays
    // in the queue, so an empty queue shows that they may come again.
    const auto popups = GetService<IVSLPopupService>();
    const auto popup = std::make_shared<VSLBasePopupData>();
    popup->PopupID = "probe";
    popup->PopupAssetName = "Prefabs/popups/need_more_chips";
    popup->LocalAsset = true;
    popup->DisplayPriority = 1;
    popups->AddPopupToDisplayQueue(popup);
    // The lobby's start also keeps popups back for a while.
    const bool isFree = Until([&] { return popups->PopupsQueue().empty(); });
    // The probe has to go, or it would lie over the next dialog of the test.
    popups->DestroyAll();
    Frames(2);
    // A preview that was never asked for leaves an empty object and counts as off, just as one
    // whose last call said so.
    const auto preview = kits.Last("videoCall.showPreview");
    return isFree && (preview.empty() || !preview.at("on").as_bool());
  }

  // Files each text under the event's name and its key, such as "request_game_join.trigger", where
  // a later event overwrites an earlier one. Events from before this call aren't heard, so a test
  // calls it just before the part it asks about.
  void HearAnalytics() {
    AnalyticsManager::Instance()
        ->Channel(EventEndpoint::mixpanel)
        .Add([told = told](const std::string& name, const AnalyticsManager::NamedTexts& texts) {
          for (const auto& [key, text] : texts) (*told)[name + "." + key] = text;
        });
  }
  // A parameter of the last analytics event of that name; "-" when it had none.
  std::string Told(const std::string& event, const std::string& key) const {
    // The event may come some frames later, so this waits for it. The dot in the prefix keeps an
    // event from being taken for another whose name merely begins the same way.
    if (!Until([&] { return std::ranges::any_of(*told, [&](const auto& one) { return one.first.starts_with(event + "."); }); }))
      return "never";
    return told->contains(event + "." + key) ? told->at(event + "." + key) : "-";
  }

  // Shared with the analytics callback, which holds its own pointer: an event sent after the test
  // has ended still finds the map.
  const std::shared_ptr<std::map<std::string, std::string>> told = std::make_shared<std::map<std::string, std::string>>();
  std::set<std::string> allowed;
  bool isWilling = true;
};

TEST_F(ReadyRoomTest, PlayersAreToldWhichPermissionIsMissing) {
  using State = PermissionsLoopOutput::PermissionLoopState;
  ASSERT_TRUE(EnterLobby()) << Story();
  // A camera prompt already seen without the permission gives Blocked, while a microphone prompt
  // already seen still gives Pre. With no game type, or with nothing missing, there is nothing to
  // ask and the loop fails without showing a message.
  const struct {
    PermissionsLoopInput input;
    std::string message;  // none: it doesn't open
    State state;
  } cases[] = {
      {{.GameType = "s"}, "no_permissions", State::Pre},
      {{.GameType = "f", .HasSeenCameraPrompt = true}, "no_camera_permissions", State::Blocked},
      {{.GameType = "f", .HasCameraPermissions = true, .HasSeenMicPrompt = true}, "no_mic_permissions", State::Pre},
      {{.GameType = ""}, "", State::Error},
      {{.GameType = "s", .HasCameraPermissions = true, .HasMicPermissions = true}, "", State::Error},
  };
  for (const auto& [input, message, state] : cases) {
    SCOPED_TRACE(message);
    std::optional<PermissionsLoopOutput> output;
    // A new controller for each case, so that no state of the case before decides the next one.
    PermissionsLoopController module;
    module.StartBehaviour(input, [&](const PermissionsLoopOutput& given) { output = given; });
    if (!message.empty()) {
      auto* shown = Find(permissions_loop, message);
      ASSERT_TRUE(shown && shown->IsActiveInHierarchy());
      Frames(12);
      Input::Tap(*shown->FindDescendant("allow"));
      Frames(1);
    }
    // In the cases without a message no frame has run since the start, so the output must have
    // been given before StartBehaviour returned.
    ASSERT_TRUE(output);
    EXPECT_EQ(output->State, state);
    EXPECT_EQ(output->Result, message.empty() ? ControllerResult::Fail : ControllerResult::Success);
  }
}

TEST_F(ReadyRoomTest, ATappedTableIsReachedThroughPermissionsAndTheRoom) {
  ASSERT_TRUE(EnterLobby()) << Story();
  // The second card stands for table 2, which is the id expected at the end.
  World::Find<TableCarouselView>()->Cards()[1]->OnButtonClicked();
  ASSERT_TRUE(UntilShown(permissions_loop)) << Story();
  // Leaving at the permissions has to end the whole flow, not just close this dialog, or popups
  // would be kept back from then on.
  ASSERT_TRUE(Press(permissions_loop, "leave"));
  EXPECT_TRUE(IsOver());
  EXPECT_FALSE(DialogsManager::Instance()->IsAnyDialogShowing());

  // A player who left before the phone asked for permission begins anew, also after quitting the game there.
  Preferences::SetInt("StartedPermissionLoop", 1);
  // Heard from here on, so that events of the abandoned first try don't count.
  HearAnalytics();
  World::Find<TableCarouselView>()->Cards()[1]->OnButtonClicked();
  ASSERT_TRUE(Press(permissions_loop, "allow")) << Story();
  ASSERT_TRUE(UntilShown(ready_room)) << Story();
  // A std::set is sorted, so the camera comes first here whatever order the game asked in.
  EXPECT_THAT(allowed, ElementsAre(kCamera, kMicrophone));
  EXPECT_TRUE(kits.Last("videoCall.showPreview").at("on").as_bool());
  const auto offer = std::make_shared<VSLBasePopupData>();
  offer->PopupID = "offer";
  offer->PopupAssetName = "Prefabs/popups/need_more_chips";
  offer->LocalAsset = true;
  // The offer is bound to the lobby. While the room is open it is held in the queue, and on the
  // way to the table it must not slip through in between.
  offer->SupportingScreens = {VSLScreensEnum::LOBBY};
  bool isOffered = false;
  // Being asked whether it may show is enough to count as offered, so the test notices even a
  // popup that would be closed again at once.
  offer->IsAutoShowValid = [&] { return isOffered = true; };
  GetService<IVSLPopupService>()->AddPopupToDisplayQueue(offer);
  ASSERT_TRUE(Press(ready_room, "playSkin"));
  ASSERT_TRUE(UntilReady(VSLScreensEnum::GAME)) << Story();
  EXPECT_FALSE(isOffered) << "what waits in the lobby stays there";
  EXPECT_EQ(Models().curTableId, 2);
  EXPECT_EQ(Told("ready_room_entered", "ready_room_initial_state"), "False") << "a chosen table is no first visit";
  EXPECT_EQ(Told("ready_room_entered", "table_session_id"), "-");
  EXPECT_EQ(Told("request_game_join", "trigger"), "none");
}

TEST_F(ReadyRoomTest, HoweverItIsLeftPopupsComeAgainAndTheCameraIsOff) {
  // With both permissions there from the start, the flow goes straight to the room and the prompts
  // stay out of the way.
  allowed = {kCamera, kMicrophone};
  ASSERT_TRUE(EnterLobby()) << Story();
  // Each way ends the room from another side: through the dialog itself, through its manager,
  // through the dialogs as a whole and through a change of screen. The cleaning up must not depend
  // on which of them was used.
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"back key", [] { DialogsManager::Instance()->VisibleDialog()->PerformBackAction(); }},
      {"close button", [] { Press(ready_room, "closeOrBackButton"); }},
      {"bought chips", [] { ReadyRoomManager::Instance()->CloseDialogs(); }},
      {"all dialogs hidden", [] { DialogsManager::Instance()->CloseAllDialogs(); }},
      {"other screen", [] { Hud().BackToLobby(); }},
  };
  for (const auto& [way, leave] : ways) {
    SCOPED_TRACE(way);
    // Every round starts the flow again from what the last way left, so a way that ends it only
    // halfway also spoils the next start.
    Start({.GameType = "s"});
    ASSERT_TRUE(UntilShown(ready_room)) << Story();
    leave();
    EXPECT_TRUE(Until([] { return !DialogsManager::Instance()->IsShowing(ready_room); }));
    EXPECT_TRUE(IsOver());
  }
  // Fifteen seconds pass after the last leaving. A countdown that outlived its dialog would run
  // out in that time and ask the server for a table.
  Frames(60, 0.25);
  EXPECT_TRUE(server.Received("get_jointable").empty()) << "the button counted on";
}

TEST_F(ReadyRoomTest, APrivateTableOpensWithTheFriendsWhoAreLeft) {
  allowed = {kCamera, kMicrophone};
  ASSERT_TRUE(EnterLobby()) << Story();
  std::vector<std::shared_ptr<ContactData>> friends;
  for (const auto* id : {"b1", "b2", "b3"}) {
    friends.push_back(std::make_shared<ContactData>());
    friends.back()->friendId = id;
    // A label that takes the name as rich text would read the size as markup, so the list is tried
    // with a name of that kind as well.
    friends.back()->displayName = std::string("<size=900>") + id;
  }
  HearAnalytics();
  Start({.GameType = "f", .InvitedFriends = friends});
  ASSERT_TRUE(UntilShown(ready_room)) << Story();
  Frames(20, 0.05);
  // This takes out the first friend, b1, so two are left and the table is created for b2 and b3.
  ASSERT_TRUE(Press(ready_room, "remove"));
  Frames(20, 0.05);
  EXPECT_EQ(Find(ready_room, "friendsCount")->Get<Text>()->text, "2");
  ASSERT_TRUE(Press(ready_room, "playSkin"));
  ASSERT_TRUE(Until([&] { return !server.Received("create_table").empty(); })) << Story();
  // The ids go to the server in one text, joined by a bar and in the order of the list.
  EXPECT_EQ(server.Received("create_table").front().at("invites"), "b2|b3");
  EXPECT_TRUE(UntilScreen(VSLScreensEnum::GAME)) << Story();
  EXPECT_EQ(Told("ready_room_selected_table", "time_left"), "-") << "a private table has no countdown";
}

TEST_F(ReadyRoomTest, WhoIsLeftOutIsNoLongerChosenInTheFriendsList) {
  allowed = {kCamera, kMicrophone};
  ASSERT_TRUE(EnterLobby()) << Story();
  auto& model = ContactsManager::Instance()->contactsModel;
  // Three friends get chosen below, so the contacts have to have arrived first.
  ASSERT_TRUE(Until([&] { return model.friendsCount > 2; })) << Story();
  for (const auto& contact : model.contacts) {
    // The contact list also holds titles and contacts of other types, which can't be invited and
    // are passed over. Choosing stops at three.
    if (contact->type == ContactDataType::FRIEND && !contact->isTitle && model.selectedContacts.size() < 3)
      model.SelectContact(contact, true);
  }
  ShowFriendsList("f", "lobby");
  // Counts anew at each call, from the scroll view in the header that shows the chosen friends.
  const auto chosen = [] { return Find(friends, "headerObj")->GetInChildren<VSLLoopHorizontalScrollRect>()->totalCount; };
  ASSERT_TRUE(UntilShown(friends)) << Story();
  EXPECT_EQ(chosen(), 3);
  PlayWithChosenFriends("f");
  ASSERT_TRUE(Press(ready_room, "remove")) << Story();
  // The list isn't opened again in between: leaving a friend out in the room has to reach the
  // count there by itself, from 3 to 2.
  EXPECT_EQ(chosen(), 2);
}

TEST_F(ReadyRoomTest, TheWayOverThePhonesSettingsForgetsNothing) {
  isWilling = false;
  // Both marks are set and no permission is given, so the room opens without asking first, and
  // what is missing comes up as an alert when he wants to play.
  for (const auto* key : {"StartedPermissionLoop", "ShownCameraPrompt"}) Preferences::SetInt(key, 1);  // he refused the camera
  ASSERT_TRUE(EnterLobby()) << Story();
  std::vector<std::shared_ptr<ContactData>> friends;
  for (const auto* id : {"b1", "b2", "b3"}) friends.emplace_back(std::make_shared<ContactData>())->friendId = id;
  Start({.GameType = "f", .InvitedFriends = friends});
  ASSERT_TRUE(UntilShown(ready_room)) << Story();
  Frames(20, 0.05);
  ASSERT_TRUE(Press(ready_room, "remove") && Press(ready_room, "playSkin")) << Story();
  ASSERT_TRUE(Until([] { return GetService<IVSLPopupService>()->IsShowingPopups(); })) << Story();
  Frames(20, 0.05);
  const auto& alert = GetService<IVSLPopupService>()->ActivePopups().front()->PopupTransform();
  Input::Tap(*alert.FindDescendant("actionButton"));
  Frames(1);
  // The pause stands for his visit to the phone's settings, where he allows the camera and nothing
  // else.
  World::Pause(true);
  allowed = {kCamera};
  // Set before the game resumes, since it may ask for the microphone as soon as it is back.
  isWilling = true;
  World::Pause(false);
  ASSERT_TRUE(Until([this] { return allowed.contains(kMicrophone); })) << "the phone can still ask for it";
  ASSERT_TRUE(UntilShown(ready_room)) << Story();
  Frames(20, 0.05);
  // The friend taken out before the detour stays out, though the room has been opened anew: three
  // were invited and one was removed.
  EXPECT_EQ(Find(ready_room, "friendsCount")->Get<Text>()->text, "2");
}

TEST_F(ReadyRoomTest, TheTableIsTheOneThatIsNamed) {
  allowed = {kCamera, kMicrophone};
  ASSERT_TRUE(EnterLobby()) << Story();
  // The list of tables comes late and the chips change, so the table that fits best may become
  // another one while the room is open. The one it named at first has to be the one he is taken
  // to.
  server.Scenario({{"update_active_tables", {{"delay", 500}}}});
  server.Tell("/practice/chips", {{"chips", 150'000}});  // too little for the one of the login
  Start({.GameType = "y"});
  ASSERT_TRUE(UntilShown(ready_room)) << Story();
  const auto named = Find(ready_room, "table")->GetInChildren<Text>()->text;
  // Gathers the different texts the balance label had. One entry at the end means that it didn't
  // change on the way to the table.
  std::set<std::string> balances;
  const auto isPlaying = [&] {
    // The label is gone once the room closes, while this goes on being called until the game
    // screen is there.
    if (const auto* label = Find(ready_room, "balanceLabel")) balances.insert(label->GetInChildren<Text>()->text);
    return Hud().curScreenType == VSLScreensEnum::GAME;
  };
  ASSERT_TRUE(Press(ready_room, "playSkin") && Until(isPlaying) && UntilReady(VSLScreensEnum::GAME)) << Story();
  EXPECT_EQ(balances.size(), 1u) << "stays until the table is there";
  // The room writes more around the name, so it is looked for within the text.
  EXPECT_THAT(named, testing::HasSubstr(Models().GetCurrentTableData()->tablename));
}

TEST_F(ReadyRoomTest, TheChoiceOfATableInvitesTheChosenFriends) {
  ASSERT_TRUE(EnterLobby()) << Story();
  HearAnalytics();
  // No answer comes, so no table opens and the test stays in the lobby. The request is what
  // counts, and StopJoining ends the attempt in each round.
  server.Scenario({{"create_table", {{"silent", true}}}});
  // The invitation has to survive both ways to a table: straight from the choice, and over the
  // dialog that asks for the buy-in.
  for (const bool asksBuyIn : {false, true}) {
    Models().configData.isShowMaxBuyin = asksBuyIn;
    const auto contact = std::make_shared<ContactData>();
    contact->friendId = asksBuyIn ? "b2" : "b1";
    ContactsManager::Instance()->contactsModel.SelectContact(contact, true);
    // Requests of both rounds add up, so a new one shows as a higher count.
    const auto before = server.Received("create_table").size();
    DialogsManager::Instance()->ShowDialog(choose_table, Boxed("f"));
    ASSERT_TRUE(Press(choose_table, "playButton")) << Story();
    if (asksBuyIn) ASSERT_TRUE(Press(buy_in, "playButton")) << Story();
    ASSERT_TRUE(Until([&] { return server.Received("create_table").size() > before; })) << Story();
    // A single id also shows that the friend of the round before isn't invited a second time.
    ASSERT_EQ(server.Received("create_table").back().at("invites"), Json(contact->friendId));
    JoinTableManager::Instance()->StopJoining();
    Frames(20, 0.05);
  }
  EXPECT_EQ(Told("invite_friends_to_table", "target_user_id"), "b1");
  EXPECT_EQ(Told("invite_friends_to_table", "table_id"), "-1");
}

TEST_F(ReadyRoomTest, WhoLacksTheChipsIsOfferedSomeAndPlaysWithThem) {
  allowed = {kCamera, kMicrophone};
  ASSERT_TRUE(EnterLobby()) << Story();
  // Ten chips are too few for the table, so the button offers chips instead of a seat.
  VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::chips, 10);
  Start({.GameType = "y"});
  ASSERT_TRUE(UntilShown(ready_room)) << Story();
  EXPECT_EQ(Find(ready_room, "button")->FindDescendant("label")->Get<Text>()->text, "Get chips");
  EXPECT_TRUE(Until([] { return GetService<IVSLPopupService>()->IsShowingPopups(); })) << Story();
  // Raises the balance while the room stays open. The label and the button have to follow, as the
  // test plays on without starting the flow again.
  VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::chips, 100'000);
  GetService<IVSLPopupService>()->DestroyAll();
  Frames(10, 0.05);
  EXPECT_EQ(Find(ready_room, "balanceLabel")->Get<Text>()->text, "$100,000");
  ASSERT_TRUE(Press(ready_room, "playSkin"));
  EXPECT_TRUE(UntilScreen(VSLScreensEnum::GAME)) << Story();
}

TEST_F(ReadyRoomTest, ChosenFriendsAreInvitedAlsoWhenChipsWereBoughtFirst) {
  allowed = {kCamera, kMicrophone};
  ASSERT_TRUE(EnterLobby()) << Story();
  // Too few for a table, so the way leads over the shop before the friends can be invited.
  VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::chips, 10);
  std::vector<std::shared_ptr<ContactData>> friends{std::make_shared<ContactData>()};
  friends.front()->friendId = "b1";
  Start({.GameType = "f", .InvitedFriends = friends});
  ASSERT_TRUE(Press(ready_room, "getChipsSkin")) << Story();
  // Null until the popup is there; the card can also exist before it can be seen, which is why buy
  // checks that it is active.
  const auto offer = [] {
    const auto* popup = World::Find<VSLOutOfCurrencyOfferPopup>();
    return popup ? popup->GetNode().FindDescendant("offer1") : nullptr;
  };
  // Taps the card again on later checks until the purchase is thanked for, as a tap while the
  // popup comes in may be lost.
  const auto buy = [&] {
    if (auto* card = offer(); card && card->IsActiveInHierarchy()) Input::Tap(*card);
    return DialogsManager::Instance()->IsShowing(purchase_thanks);
  };
  ASSERT_TRUE(Until(buy)) << Story();
  // Closing the thanks is the last thing he does. The room has to go on to the table by itself,
  // with the friends it was started with.
  ASSERT_TRUE(Press(purchase_thanks, "closeButton")) << Story();
  ASSERT_TRUE(Until([&] { return !server.Received("create_table").empty(); })) << Story();
  EXPECT_EQ(server.Received("create_table").front().at("invites"), "b1");
}

// ---- Without the game around it

struct ReadyRoomPartsTest : PlayerTest {
  ReadyRoomPartsTest() {
    Preferences::DeleteAll();
    // The highest stake is ten times the lowest, so a low of 200 gives a limit of 2,000, which the
    // buy-in of a private table is checked against.
    const auto table = [](std::int32_t id, std::int64_t low, bool isActive = true, bool isPrivate = false) {
      return VSLTableData{.tableId = id, .tablelow = low, .tablelimit = low * 10, .isPrivateTable = isPrivate, .isActive = isActive};
    };
    Models().lobbyData = std::make_shared<LobbyModel>();
    // Table 3 would be the dearest public one but isn't active, so it must not be picked. Tables 4
    // and 5 are private and meant for type "f". The low of the fifth is beyond the largest signed
    // 32-bit number, so a value cut on the way would show.
    Models().lobbyData->tables = {table(1, 100), table(2, 1000), table(3, 5000, false), table(4, 200, true, true),
                                  table(5, 3'000'000'000, true, true)};
  }
  // The response is static and would otherwise reach the tests that run after this one.
  ~ReadyRoomPartsTest() override { ReadyRoomModel::ResponseOfLogin.reset(); }
};

TEST_F(ReadyRoomPartsTest, ThePlayerIsLedToTheDearestTableWithinHisMeans) {
  // Type "s" leads to the dearest active table he can pay: 9,999 chips reach table 2 at 1,000.
  // With 99 he gets the cheapest one but can't pay for it. Type "y" stays at table 1 even with
  // 9,999. Type "f" looks among the private tables, and there alone a buy-in is expected, ten
  // times the low: 200 gives 2,000.
  const struct {
    std::string type;
    std::int64_t chips;
    std::int32_t table;
    bool canPay;
    std::int64_t buyIn;
  } cases[] = {
      {"s", 99, 1, false, 0},  {"s", 100, 1, true, 0},     {"s", 9999, 2, true, 0},
      {"y", 9999, 1, true, 0}, {"f", 199, 4, false, 2000}, {"f", 3'000'000'000, 5, true, 30'000'000'000},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.type + " " + std::to_string(one.chips));
    // Set before the model is initialized, because the choice of the table depends on it.
    Player().CurrenciesModel[VSLCurrency::chips] = one.chips;
    ReadyRoomInput input;
    input.GameType = one.type;
    ReadyRoomModel model;
    ASSERT_TRUE(model.InitializeModel(input));
    EXPECT_EQ(model.Table().tableId, one.table);
    EXPECT_EQ(model.UpdateHasEnoughMoney(), one.canPay);
    EXPECT_EQ(model.GetBuyIn(), one.buyIn);
  }
  // Leaves the three public tables, so the last check below finds no private one for type "f" and
  // the model refuses to start.
  Models().lobbyData->tables.resize(3);
  // Tables 1 and 2 are recommended, and the last of them is 2, where type "y" would have begun
  // with 1.
  for (auto& table : Models().lobbyData->tables) table.isRecommended = table.tableId < 3;
  ReadyRoomInput input;
  input.GameType = "y";
  ReadyRoomModel model;
  ASSERT_TRUE(model.InitializeModel(input) && model.TakeRecommendedTable(ReadyRoomModel::Which::Last));
  EXPECT_EQ(model.Table().tableId, 2);
  input.GameType = "f";
  EXPECT_FALSE(ReadyRoomModel().InitializeModel(input));
}

TEST_F(ReadyRoomPartsTest, TheChoiceOfATableTellsWhoIsInvited) {
  using enum VSLDialogsEnum;
  const auto dialogs = DialogsManager::Instance();
  auto& people = ContactsManager::Instance()->contactsModel;
  for (const auto* name : {"Ann Stone", "Bo Lind"}) {
    const auto contact = std::make_shared<ContactData>();
    contact->friendId = contact->displayName = name;
    people.SelectContact(contact, true);
  }
  dialogs->ShowDialog(choose_table, Boxed("y"));
  Frames(10);
  const auto find = [&](std::string_view name) { return dialogs->GetDialogIfShowing(choose_table)->GetNode().FindDescendant(name); };
  const Ref<Node> rows = find("friendsListObj");
  ASSERT_EQ(rows->ChildCount(), 2u);
  EXPECT_EQ(find("friendsFotterLabel")->Get<Text>()->text, "Invitation will send to 2 friends");
  EXPECT_FALSE(find("maxBuyIn")->IsActive());
  // The friend chosen last stands in the first row. Removing that one leaves the friend chosen
  // first, as the check after it shows.
  rows->Child(0).GetInChildren<Button>()->Click();
  Frames(1);
  ASSERT_EQ(people.selectedContacts.size(), 1u);
  EXPECT_EQ(people.selectedContacts[0]->friendId, "Ann Stone");
  // Without anybody left to invite the dialog has no purpose, and it closes within the click
  // itself, before another frame runs.
  rows->Child(0).GetInChildren<Button>()->Click();
  EXPECT_FALSE(dialogs->IsShowing(choose_table));
}

TEST_F(ReadyRoomPartsTest, ALoginWithoutAVersionKeepsTheOneBefore) {
  // With neither a login nor a stored response, the built-in values hold, and they start the timer
  // by themselves.
  EXPECT_TRUE(ReadyRoomModel::CurrentResponse().timer_button_auto_start);
  // A login with a hash replaces the response as a whole: what it doesn't mention is false or
  // empty and isn't filled up from the values before.
  ReadyRoomModel::ResponseOfLogin = {.hash = "a", .ooc_quick_title_text = "Chips?"};
  EXPECT_FALSE(ReadyRoomModel::CurrentResponse().timer_button_auto_start);
  // The next login brings nothing, so the response has to come from where the one before was
  // stored.
  ReadyRoomModel::ResponseOfLogin.reset();
  EXPECT_EQ(ReadyRoomModel::CurrentResponse().ooc_quick_title_text, "Chips?");
  // Stored text that can't be parsed is passed over, and the built-in values count again.
  Preferences::SetString("ready_room_cached_data", "{");
  EXPECT_TRUE(ReadyRoomModel::CurrentResponse().timer_button_auto_start);
}

}  // namespace
}  // namespace Vostrel
