// What the game sends to the server and to analytics at which moment. Each row starts the game once, so a row holds all that
// its moment sends.

#include "Tests/App/Moments.h"

// Signing in and out, the session
#include "App/AppManager.h"
#include "Features/SignIn/AuthenticationService.h"

// Friends, profile and settings
#include "Engine/Data/Preferences.h"

// The lobby, balances and wheels
#include "App/Lobby/LobbyActions.h"
#include "App/TopBar/VSLTopBarPopups.h"
#include "Features/Builder/BuilderView.h"
#include "Features/Wheels/WheelsModel.h"

// The table and the ready room
#include "Features/ReadyRoom/ReadyRoomManager.h"
#include "Features/Table/OwnSeatView.h"
#include "Features/Table/Panels/InvitationsPanelController.h"

// Missions, season and live ops
#include "Features/Builder/BuilderManager.h"
#include "Features/Missions/VSLDailyMissionsWidget.h"

// Elevator and pachinko
#include "Features/Elevator/IVSLElevatroService.h"
#include "Features/Pachinko/IVSLPachinkoService.h"

// Store, offers and banners
#include "App/Purchases/PurchaseResponseManager.h"
#include "Features/Banners/IVSLBannersService.h"
#include "Features/Offers/OutOfCurrencyService.h"
#include "Features/SignIn/LinkCallbackHandler.h"
#include "Features/Table/Panels/GameMenuPanel.h"

namespace Vostrel {
namespace {

using Play = MomentsTest;

// Waits for the elevator's settings before it clicks the icon, because the data may come only
// after the lobby is up. `Lobby()` has set the mark by then, so the opening itself counts for a
// row unless that row marks again later.
bool OpenElevator(Play& game) {
  const auto isThere = [] {
    const auto data = GetService<IVSLElevatroService>()->GetData();
    return data && data->Settings;
  };
  return game.Lobby() && Play::Until(isThere) && (GetService<IVSLElevatroService>()->OnIconClick(), true);
}

// `HasGoneOut()` looks for one message that has all the members a row lists, and ignores its other
// members. So a `SendsNo` or `LogsNo` with members forbids only messages that match all of them,
// while one without members forbids the name altogether. A null member means that it must be
// missing: `{"flow_id", nullptr}` under `LogsNo` still lets the same impression through if it has
// a `flow_id`. The lambdas must stay without captures, since `happens` is a plain function
// pointer.
const GameMoment kMoments[] = {
    // ---- Signing in and out, the session
    {"login", "",
     [](Play& game) {
       // The space matters: `/api/init` must tell the model as it is, "Fair 5", while the
       // `user_login` event must tell it escaped, "Fair%205".
       game.kits.Answer("phone.deviceModel", "Fair 5");
       game.kits.Answer("facebook.getDeferredLink", {{"url", "dravik://campaign"}, {"raw", "spring"}});
       // The replaced reply contains `+`, `/` and `=`, characters that are easily changed by
       // escaping. `get_config` has to give the same text back as its `temp_id`, character for
       // character.
       game.With({{"/api/init", {{"replace", "c2l4dHkgZm91cg+/c2l4dHkgZm91cg+/c2l4dHk="}}}});
       // Not `Lobby()`, whose mark would drop all that goes out during the start, and that is what
       // this row is about. Without a mark everything since the fixture was made counts.
       return game.StartToLobby();
     },
     {Sends("/api/init", {{"device", "Fair 5"}}), Sends("get_config", {{"temp_id", "c2l4dHkgZm91cg+/c2l4dHkgZm91cg+/c2l4dHk="}}),
      Sends("login_v2", {{"cid", "7001"}, {"code", nullptr}}), Sends("conversion_data", {{"source", "facebook"}, {"conversion_data", "spring"}}),
      Logs("start_session", {{"session_id", "*"}}), LogsNo("create_new_user"), Logs("got_contacts", {{"count", 12}}),
      Logs("user_login", {{"device_type", "Handheld"}, {"device_model", "Fair%205"}, {"city", "Reno"}, {"region_name", "Nevada"}, {"region", "NV"},
                          {"country_code", "US"}, {"time_zone", "*"}, {"ip", "*"}, {"zip", "*"}})}},
    {"logOut", "", [](Play& game) { return game.Lobby() && (AppManager::Instance()->OnUserActionLogOut(), true); },
     {Logs("end_session", {{"user_id", "7001"}, {"level", 3}})}},
    {"facebookFails", "",
     [](Play& game) {
       game.kits.Answer("facebook.logIn", {{"error", "No network"}});
       // The callback does nothing, as the row looks only at the events and at the server: a login
       // that fails in the Facebook kit must not lead to a `link_v2`.
       return game.Lobby() && (AuthenticationService::TryLink(VSLAuthenticaionType::Facebook, [](const auto&, const auto*) {}), true);
     },
     {Logs("facebook_login_sdk_response", {{"status", "failed"}, {"error", "No network"}, {"type", nullptr}}),
      Logs("facebook_login_sdk_response", {{"status", "failed"}, {"type", "link"}}), SendsNo("link_v2")}},
    {"reconnect", "", [](Play& game) { return game.Lobby() && (game.server.CutConnections(), true); },
     {Sends("get_balance"), Sends("table_invites"), SendsNo("login_v2"), SendsNo("get_config")}},
    {"freeSpinOfWhoIsCutOffAtTheTable", "",
     [](Play& game) {
       if (!game.Lobby() || !game.SitDown(0, 1)) return false;
       // The next spin is due after 1, and the counter that would lead up to it is cleared. The
       // wait of 2 below takes the game past that time, so that the spin is due when the
       // connection breaks.
       Wheels().CreateLuckyWheelData({.enabled = true, .nextSpin = 1});
       Wheels().ClearLuckyWheelCounter();  // as if its request had been lost
       Play::Wait(2);
       // The mark comes before the cut for two reasons: `Settle()` needs a connected socket, and a
       // `get_wheel_data` from before the cut must not count. What the row wants has to come from
       // the new connection.
       return game.Mark() && (game.server.CutConnections(), true);
     },
     {Sends("get_wheel_data")}},

    // ---- Friends, profile and settings
    {"illFormedInviteLink", "",
     [](Play& game) {
       game.kits.Answer("attribution.generateInviteLink", {{"link", "dravik.example/invite?c=7"}});
       // Waiting for the link keeps the row honest: without it, `SendsNo` could hold simply
       // because the answer to the invitation hadn't come yet.
       return game.Lobby() && AppManager::Instance()->Send(VSLNetworkEnum::INVITE) && Play::Until([] { return !Models().mostRecentInviteLink.empty(); });
     },
     {SendsNo("invite_link_suffix")}},
    {"connectContacts", "",
     [](Play& game) {
       if (!game.Lobby({{"gotContacts", {{"merge", {{"contacts", JsonArray()}}}}}})) return false;
       DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::friends);
       return Play::Press("addFromButton");
     },
     {Logs("contact_list_permission", {{"source", "friends_list"}}), Logs("invite_new_friends", {{"source", "friend_list"}, {"table_id", -1}})}},
    {"linkPhoneInFriendsList", "",
     [](Play& game) {
       Preferences::SetInt("CONTACTS_SAVED", 1);  // which brings the row for the phone
       if (!game.Lobby({{"gotContacts", {{"merge", {{"contacts", JsonArray()}}}}}, {"balance_update", {{"silent", true}}}})) return false;
       game.LeavesBalancesOpen();  // the server never tells its total here
       // Taken before the dialog opens and compared as a whole map at the end, so a change in any
       // balance, not just in chips, makes the moment fail.
       const auto before = Play::Owned();
       DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::friends);
       if (!Play::Press("addFromButton") || !Play::UntilShown(VSLDialogsEnum::phone_verification)) return false;
       Play::Frames(10);
       Input::Type("5550100");
       // These two buttons send the phone number, which gives the first `link_v2`, the one without
       // a code.
       if (!Play::Press("_nextButton") || !Play::Press("send")) return false;
       Play::Frames(10);
       // No button is pressed after the code. Typing it has to be enough to send the second
       // `link_v2`, the one with the code 1234.
       Input::Type("1234");
       return Play::Until([] { return !Models().playerModel->playerPhone.empty(); }) && Play::Owned() == before;  // only the server pays
     },
     {Sends("link_v2", {{"code", nullptr}, {"source", nullptr}}), Sends("link_v2", {{"code", "1234"}, {"source", "Guest Add Phone"}}),
      Sends("get_balance"), Logs("contact_list_permission", {{"source", "phone_authentication"}})}},
    {"inviteToTable", "",
     [](Play& game) {
       if (!game.Lobby()) return false;
       // Finds the first table whose `isPrivateTable` is true. The result is used at once, so the
       // practice lobby must list such a table.
       const auto& table = *std::ranges::find(Models().lobbyData->tables, true, &VSLTableData::isPrivateTable);
       // The ids are parted by `|`, and each friend gets an event of his own: "900001|900002"
       // gives two `invite_friends` with the action `create`. The third friend is invited from the
       // open table below, so his event says `invite_to_game` instead.
       JoinTableManager::Instance()->CreatePrivateGame({table.tableId, true, "900001|900002"}, table.tablelow);
       return Play::UntilReady(VSLScreensEnum::GAME) && AppManager::Instance()->Send(VSLNetworkEnum::INVITE_TO_GAME, "900003");
     },
     {Logs("invite_friends", {{"other_user_id", "900001"}, {"action", "create"}, {"table_type", "f"}}),
      Logs("invite_friends", {{"other_user_id", "900002"}, {"action", "create"}}),
      Logs("invite_friends", {{"other_user_id", "900003"}, {"action", "invite_to_game"}, {"table_type", "f"}})}},

    // ---- The lobby, balances and wheels
    {"firstLobbyAndStore", "liveops",
     [](Play& game) {
       // The empty scenario still has an effect, as `With()` adds the seen tutorials and clears
       // banners and rewards. `StartToLobby()` is called directly because `Lobby()` would mark
       // after the first impressions of the lobby, and the row wants those.
       game.With({});
       if (!game.StartToLobby()) return false;
       OpenTopBarPopup("store", VSLTopBarType::lobby, VSLCurrency::chips);
       return game.UntilShown(VSLDialogsEnum::store);
     },
     {Sends("get_gifts_data"), SendsNo("get_gifts"), Sends("live_ops", {{"country", "US"}, {"m_hash", "*"}}),
      Logs("impression", {{"feature_name", "top_bar"}, {"impression_name", "lobby"}}),
      LogsNo("impression", {{"feature_name", "top_bar"}, {"impression_name", "store"}}),
      // An event of the bus would go out a second time, without what all events tell.
      LogsNo("impression", {{"feature_name", "top_bar"}, {"flow_id", nullptr}}), LogsNo("impression", {{"feature_name", "carousel"}, {"flow_id", nullptr}}),
      LogsNo("impression", {{"feature_name", "bottom_bar"}, {"flow_id", nullptr}}), Logs("impression", {{"impression_name", "open_bottom_bar"}}),
      Logs("impression", {{"impression_name", "open_carousel"}})}},
    {"giftsAfterALink", "",
     [](Play& game) {
       game.kits.Answer("google.signIn", {{"status", "Success"}, {"userId", "g-1"}, {"serverAuthCode", "g-code"}});
       if (!game.Lobby()) return false;
       // The link starts after the mark that `Lobby()` sets, so the gifts requested at the start
       // don't count: `get_gifts_data` has to be asked again because of the link.
       AuthenticationService::TryLink(VSLAuthenticaionType::Google, [](const VSLAuthenticationResult&, const AuthenticationResponse*) {});
       return true;
     },
     {Sends("link_v2"), Sends("get_gifts_data")}},
    {"newArena", "builder",
     [](Play& game) {
       if (!game.Lobby()) return false;
       // The server is told the builder's state between two starts. The second `Lobby()` starts
       // the game anew with that state, and its mark drops whatever the first start sent.
       game.server.Tell("/practice/builder", JsonObject{{"chapter", 2}, {"group", 3}, {"diamonds", 99}});
       if (!game.Lobby() || !Play::Until([] { return BuilderView::Current() && BuilderView::Current()->ProgressBar(); })) return false;
       LobbyActions::Find(VSLBottomBarButtonActionType::OpenCitiesBook)();
       // The items are built in this order, and `all_of` stops at the first one that fails.
       return std::ranges::all_of(std::array{"Sky Lanterns", "Moon Palace"}, [](const char* item) {
         // One try: taps the item's card if the book shows it already, then lets a frame pass so
         // that building can begin. `Until()` repeats it, which covers both a book that is still
         // opening and a tap that came too early.
         const auto tap = [item] {
           for (const auto& card : World::FindAll<ItemView>()) {
             if (card->Item().name == item) Input::Tap(card->GetNode());
           }
           return Play::Frames(1), Play::IsBuilding();
         };
         // The second wait is needed before the next item. If "Sky Lanterns" were still being
         // built, the first try for "Moon Palace" would find `IsBuilding()` true and pass without
         // its tap having done anything.
         return Play::Until(tap) && Play::Until([] { return !Play::IsBuilding(); });
       });
     },
     {Sends("get_gifts_data"), SendsNo("get_gifts"), Sends("get_wheel_data"),
      LogsNo("impression", {{"feature_name", "top_bar"}, {"impression_name", "arena_book"}})}},

    // ---- The table and the ready room
    {"levelWithoutReboosts", "",
     [](Play& game) {
       if (!game.Lobby() || !game.SitDown(0, 1) || !game.Mark()) return false;
       Models().lobbyData->isReboostEnabled = false;
       // With reboosts switched off and none owned, a level up must not send `reboost_amount`.
       // Both are set before the notice is pushed, so that they hold when the game handles it.
       VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::reboosts, 0);
       // The id 7001 is the one in the credentials that `PlayedGame` saves, so the notice is about
       // the player himself. Its level 5 shows up twice in analytics: as a member of `level_up`
       // and in the name `reached_level_5`.
       game.server.Push("tableNotice", ParseJson(R"({"notice_data": {"type": "levelUp", "response": {"p1": {"id": "7001", "level": 5, "reward": {}}}}})"));
       return true;
     },
     {Logs("level_up", {{"level", 5}}), Logs("reached_level_5"), Sends("get_gifts_data"), SendsNo("reboost_amount")}},
    {"tableButtons", "",
     [](Play& game) {
       if (!game.Lobby() || !game.SitDown(2, 1)) return false;
       // `Touch()` looks only into open windows, and the seat is part of the screen, so the search
       // goes below the seat's own node. The seat may not be there at once, hence the null check
       // on each try.
       if (!Play::Until([] { return World::Find<OwnSeatView>() && Play::TouchBelow(World::Find<OwnSeatView>()->GetNode(), "_permissionRoot"); })) return false;
       // `TouchBelow()` only taps. Unlike `Touch()`, it runs no frame afterwards, so one is run
       // here before the friends list is opened.
       Play::Frames(1);
       return InviteFriendsToTable(), true;
     },
     {Logs("impression", {{"feature_name", "allow_permissions"}, {"impression_name", "camera_mic_button"}, {"action", "click"}}),
      Logs("friends_list_opened", {{"source", "table"}, {"count", "*"}}), Logs("table_bar_visible", {{"enabled", "False"}, {"instance_id", "none"}, {"liveop_level", nullptr}})}},
    {"showsCards", "",
     [](Play& game) {
       if (!game.Lobby()) return false;
       // Fixes the moves under the keys 2 and 3 as folds. It is told before `SitDown()` opens the
       // table, so that the first hand already follows it; the row expects `game_no` 1.
       game.server.Tell("/practice/hand", ParseJson(R"({"moves": {"2": ["fold"], "3": ["fold"]}})"));
       return game.SitDown(2, 1) && Play::Until([] {
                // Presses the second button whenever it is the player's turn and does nothing
                // otherwise, because `Moves()` is null then. This keeps the hand going until the
                // button for showing cards appears.
                Play::Move(1);
                const auto* button = Hud().CurrentScreen()->GetNode().FindDescendant("showCardsButton");
                return button && button->IsActiveInHierarchy() && (Input::Tap(*button), true);
              });
     },
     {Sends("show_cards"), Logs("impression", {{"feature_name", "show_cards"}, {"action", "click"}, {"game_no", 1}})}},
    {"privateTableBeforeItsFriends", "",
     [](Play& game) {
       if (!game.Lobby()) return false;
       Models().playerModel->createPrivateTableStrategy = PrivateTableStrategy::invite_last;
       // No friends are named, and with `invite_last` the friends dialog opens as part of creating
       // the table. That opening must not be logged as `friends_list_opened`.
       JoinTableManager::Instance()->CreatePrivateGame({11, true, ""}, 10000);
       return Play::UntilShown(VSLDialogsEnum::friends);
     },
     {LogsNo("friends_list_opened")}},
    {"readyRoomCountdownEnds", "",
     [](Play& game) {
       game.kits.Answer("permissions.isGranted", true);
       // Nothing here picks a table; the moment just waits until the game screen is ready. The
       // countdown has to run out by itself, which is why the selection must be logged with
       // `time_left` "0". The granted permission shows up as `camera_permission` in
       // `get_jointable`.
       return game.Lobby() && (ReadyRoomManager::Instance()->StartReadyRoomFlow({.GameType = "y"}), Play::UntilReady(VSLScreensEnum::GAME));
     },
     {Logs("ready_room_entered", {{"time_left", nullptr}}), Logs("ready_room_selected_table", {{"time_left", "0"}, {"type", "ww_quick"}}),
      Logs("request_game_join", {{"trigger", "none"}}), Sends("get_jointable", {{"tableId", nullptr}, {"camera_permission", true}})}},

    // ---- Vault, chip master and VIP
    {"icons_come_to_every_screen", "missions,pachinko,season,vault",
     [](Play& game) {
       if (!game.Lobby() || !Play::Until([] { return GetService<IVSLPachinkoService>()->IsReady(); })) return false;
       // Marks only once the lobby stands, so its first icons don't count. The `lobby` impressions
       // must then come from the return after `LeaveTable()`, and the `table` ones from sitting
       // down.
       return game.Mark() && game.SitDown(0, 0.1) && Play::LeaveTable();
     },
     {Logs("impression", {{"feature_name", "table"}, {"impression_name", "daily_mission_icon_active"}, {"event_type", "impression_view"}}),
      Logs("impression", {{"feature_name", "lobby"}, {"impression_name", "daily_mission_icon_active"}, {"event_type", "impression_view"}}),
      Logs("impression", {{"feature_name", "table"}, {"impression_name", "piggy_icon_active"}, {"event_type", "impression_view"}}),
      Logs("impression", {{"feature_name", "lobby"}, {"impression_name", "piggy_icon_active"}, {"event_type", "impression_view"}}),
      Logs("impression", {{"feature_name", "pachinko"}, {"impression_name", "pachinko_widget"}, {"action", nullptr}})}},
    {"no_icons_at_a_private_table", "missions,season,vault",
     [](Play& game) {
       if (!game.Lobby()) return false;
       const auto& table = *std::ranges::find(Models().lobbyData->tables, true, &VSLTableData::isPrivateTable);
       JoinTableManager::Instance()->CreatePrivateGame({table.tableId, true, ""}, table.tablelow);
       // The moment ends only when the game screen is ready, since icons that haven't had the
       // chance to appear would prove nothing.
       return Play::UntilReady(VSLScreensEnum::GAME);
     },
     {LogsNo("impression", {{"impression_name", "daily_mission_icon_active"}}), LogsNo("impression", {{"impression_name", "piggy_icon_active"}})}},

    // ---- Missions, season and live ops
    {"first_visit_to_the_missions", "missions,season",
     [](Play& game) {
       if (!game.Lobby() || !Play::Until([] { return World::Find<VSLDailyMissionsWidget>() && GetService<IVSLSeasonPassService>()->IsEnabled(); })) return false;
       // The widget sits in the lobby's screen and not in a window, so `Touch()` wouldn't find it.
       // In the next step the result of touching `next` is dropped on purpose: the loop goes on
       // through the tutorial's pages until the collect button shows.
       return game.Mark() && Play::Until([] { return Play::TouchBelow(Hud().CurrentScreen()->GetNode(), "LobbyWidget(Clone)"); }) &&
              Play::Until([] { return Play::Touch("next"), Play::Shows("collectPrizesButton"); }) && Play::Press("collectPrizesButton");
     },
     {Logs("impression", {{"feature_name", "lobby"}, {"impression_name", "mission_active"}, {"action", "click"}, {"event_type", nullptr}}),
      Logs("impression", {{"feature_name", "season_pass"}, {"impression_name", "purchase_pass"}, {"action", "collect"}}),
      LogsNo("impression", {{"impression_name", "purchase_pass"}, {"action", "collect"}, {"flow_id", nullptr}}),  // a second one, by the bus
      Sends("ftue_state_update_v2", {{"feature", "DailyMissions"}, {"changed_bit", 1}})}},
    {"first_visit_to_the_builder", "builder",
     [](Play& game) {
       if (!game.Lobby() || !Play::Until([] { return BuilderView::Current() && BuilderView::Current()->ProgressBar(); })) return false;
       return BuilderManager::Instance()->FinishFtue(), true;
     },
     {Sends("ftue_state_update_v2", {{"feature", "builder"}, {"changed_bit", 1}})}},
    {"season_collected", "season",
     [](Play& game) {
       // Waits for the season before it marks, so that the `get_season_pass_data` of the start is
       // left out and only one that follows the collecting can satisfy the row.
       return game.Lobby() && Play::Until([] { return GetService<IVSLSeasonPassService>()->IsEnabled(); }) && game.Mark() &&
              (GetService<IVSLSeasonPassService>()->CollectPrizes(), true);
     },
     {Sends("season_pass_collect"), Sends("get_season_pass_data")}},
    {"live_op_bar_filled", "liveops",
     [](Play& game) {
       if (!game.Lobby() || !game.SitDown(0, 0.1)) return false;
       // The 10 points reach the target of 10 exactly, so the bar must count as completed at its
       // target and not only beyond it.
       return game.server.Tell("/practice/liveops", {{"points", 10}}), true;
     },
     {Sends("get_balance"), Logs("bar_completed", {{"target", 10}, {"chips", 10000}, {"spins", 0}, {"reboost", 0}, {"xp", 0}})}},
    {"season_back_in_the_lobby", "season", [](Play& game) { return game.Lobby() && game.SitDown(0, 0.1) && game.Mark() && Play::LeaveTable(); },
     {Sends("get_season_pass_data")}},

    // ---- Daily bonus, builder and album
    {"arena_book", "builder",
     [](Play& game) {
       if (!game.Lobby() || !Play::Until([] { return BuilderView::Current() && BuilderView::Current()->ProgressBar(); })) return false;
       BuilderManager::Instance()->ShowArenaBook();
       // Runs 60 frames of 0.05, which is 3 seconds of the game's time, with the book open, so
       // that an impression that comes late would still be caught.
       return Play::UntilShown(VSLDialogsEnum::arena_book) && (Play::Frames(60, 0.05), true);
     },
     {LogsNo("impression", {{"impression_name", "arena_book_top"}})}},

    // ---- Elevator and pachinko
    {"pachinko_collect", "pachinko",
     [](Play& game) {
       if (!game.Lobby() || !Play::Until([] { return GetService<IVSLPachinkoService>()->IsReady(); })) return false;
       // Fixes the next drop, as otherwise chance would decide whether there is a reward to
       // collect. It has to be told before the ball is dropped.
       game.server.Tell("/practice/pachinko", {{"next", {{"result_index", 0}, {"bumper_hits", JsonArray{0, 0}}}}});
       const auto pachinko = GetService<IVSLPachinkoService>();
       pachinko->OpenPachinkoScreen();
       // Touches the hole until a ball runs, as the first touches may come before the screen takes
       // them. `Leave()` then tries the buttons of open windows, `collect` among them, until none
       // is left, and this brings the click, the close and the claim.
       return Play::Until([&] { return Play::Touch("hole2"), pachinko->IsBallRunning(); }) && Play::Leave();
     },
     {Logs("impression", {{"impression_name", "collect_reward_popup"}, {"action", "open"}, {"event_type", "impression_view"}}),
      Logs("impression", {{"impression_name", "collect_reward_popup"}, {"action", "click"}, {"event_type", "impression_action"}}),
      Logs("impression", {{"impression_name", "collect_reward_popup"}, {"action", "close"}, {"event_type", "impression_view"}, {"data", "*"}}),
      Sends("/rest/pachinko/claim")}},
    {"elevator_after_the_ghost", "elevator",
     [](Play& game) {
       game.server.Tell("/practice/elevator", {{"finds", "ghost"}});
       // The mark falls between the door and the closing, so only the question about quitting and
       // the lost ride count. The last wait makes sure that the game has come back to its doors.
       return OpenElevator(game) && Play::Press("play") && Play::Press("door1") && game.Mark() && Play::Press("_closeButton") && Play::Press("button") &&
              Play::Until([] { return Play::Shows("doorsPage"); });
     },
     {Logs("impression", {{"impression_name", "are_you_sure_pop_up"}, {"action", "play"}, {"asset_name", "QuitPanel"}}),
      Logs("impression", {{"impression_name", "lose_pop_up"}, {"action", "play"}, {"asset_name", "Elevator"}, {"data", nullptr}})}},
    {"elevator_ride_resumed", "elevator",
     [](Play& game) {
       if (!OpenElevator(game) || !Play::Press("play") || !Play::Until([] { return Play::Shows("door1"); })) return false;
       // Takes the popups away without pressing a button of theirs, so the ride is neither quit
       // nor finished. Opening the elevator again must lead straight back to the doors, without
       // the description.
       GetService<IVSLPopupService>()->DestroyAll();
       if (!game.Mark()) return false;
       GetService<IVSLElevatroService>()->OnIconClick();
       return Play::Press("play") && Play::Until([] { return Play::Shows("doorsPage"); });
     },
     {Logs("impression", {{"impression_name", "open_elevator_screen"}}), LogsNo("impression", {{"impression_name", "description_pop_up"}})}},

    // ---- Store, offers and banners
    {"back_during_a_purchase", "",
     [](Play& game) {
       if (!game.Lobby({{"verify_purchase_v2", {{"silent", true}}}})) return false;
       game.LeavesBalancesOpen();  // it ends while the purchase waits for its answer
       game.kits.Answer("store.buy", {{"receipt", "paid"}});
       PurchaseResponseManager::Instance()->Buy({.CashierId = 1, .OfferId = 1, .Sku = "chips_1"}, {.Source = VSLPurchaseSource::store});
       // Sends the app to the background and brings it back, in that order. Because
       // `verify_purchase_v2` gets no answer, the purchase is still open at that moment, and
       // coming back must not refresh the banners.
       for (const bool isPaused : {true, false}) GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnApplicationPauseEvent(isPaused));
       return true;
     },
     {Sends("verify_purchase_v2"), SendsNo("banners_refresh")}},
    {"leaving_a_table_with_old_banners", "",
     [](Play& game) {
       if (!game.Lobby() || !game.SitDown(0, 1)) return false;
       // Lets 31 seconds of the game's time pass in steps of one second, so that the banners from
       // the start are old. The mark after it leaves out whatever was sent meanwhile.
       Play::Frames(31, 1);
       return game.Mark() && (GameMenuPanel::LeaveToLobby(), true);
     },
     {Sends("banners"), SendsNo("banners_refresh")}},
    {"link_without_its_banner", "",
     [](Play& game) {
       using enum VSLAuthenticaionType;
       game.kits.Answer("facebook.logIn", {{"raw", R"({"user_id":"42","access_token":"fb-token"})"}});
       if (!game.Lobby()) return false;
       AuthenticationService::TryLink(Facebook, LinkCallbackHandler::For(Facebook));
       // The id 42 comes from the login's raw answer. Once it is in the player's model the link
       // has gone through, and a refresh of the banners that followed from it would be due.
       return Play::Until([] { return Models().playerModel->facebookId == "42"; });
     },
     {Sends("link_v2"), SendsNo("banners_refresh")}},
    {"link_at_a_table", "",
     [](Play& game) {
       using enum VSLAuthenticaionType;
       game.kits.Answer("facebook.logIn", {{"raw", R"({"user_id":"42","access_token":"fb-token"})"}});
       // One friend, 77, is enough for the link to have something to post as `post_contacts`.
       game.kits.Answer("facebook.getGraph", ParseJson(R"({"result": {"data": [{"id": "77"}]}})"));
       if (!game.Lobby() || !game.SitDown(2, 1) || !game.Mark()) return false;
       AuthenticationService::TryLink(Facebook, LinkCallbackHandler::For(Facebook));
       if (!Play::Until([] { return Models().playerModel->facebookId == "42"; })) return false;
       Play::Wait(1);
       // Also part of the check: a second after the link the player must still be at his table,
       // not back in the lobby.
       return Hud().IsInsideGame();
     },
     {Sends("link_v2"), Sends("post_contacts")}},
    {"link_from_a_banner", "",
     [](Play& game) {
       game.kits.Answer("facebook.logIn", {{"raw", R"({"user_id":"42","access_token":"fb-token"})"}});
       if (!game.Lobby()) return false;
       const VSLBannerInfo banner{.id = 5, .extra = VSLBannerExtraData{.action_type = "add_facebook"}, .banner_type = VSLBannerType::Action};
       // Goes through the banner service instead of calling `TryLink()`, so that the claim follows
       // too: the banner's id 5 must come back as `banner_id`.
       return GetService<IVSLBannersService>()->ActionButtonClick(std::make_shared<VSLBannerInfo>(banner), "click"), true;
     },
     {Sends("link_v2"), SendsNo("link_v2", {{"source", "Banner"}}), Sends("banner_claim", {{"banner_id", 5}})}},
    {"chips_offer_bought", "",
     [](Play& game) {
       if (!game.Lobby()) return false;
       game.kits.Answer("store.buy", {{"receipt", "paid"}});
       // The offer appears because the player lacks chips for finding a table, here the first of
       // the lobby. Buying it must log both the purchase and the closing of the dialog, each with
       // the currency.
       OutOfCurrencyService::Instance()->ShowOutOfCurrecnyOfferDialog({VSLDialogPurchaseType::FIND_TABLE, Models().lobbyData->tables.front()});
       return Play::Press("offer2");
     },
     {Logs("impression", {{"feature_name", "out_of_currency"}, {"action", "purchase"}, {"currency_type", "chips"}}),
      Logs("impression", {{"feature_name", "out_of_currency"}, {"action", "close"}, {"currency_type", "chips"}})}},
};

// Plays the row's moment, gives the wanted messages time to go out, settles, and then compares
// every message with what the row says. `Settle()` itself logs a `technical_event` and sends a
// `mark`, so a row can't forbid these names altogether.
TEST_P(MomentsTest, SendsWhatItsRowSays) {
  const auto& moment = GetParam();
  ASSERT_TRUE(moment.happens(*this)) << Open() << Story();
  const auto told = [this](const Outgoing& outgoing) {
    // The inner sum must come first: it makes a `std::string`, whereas `event` and " " are both
    // plain pointers and can't be added.
    auto text = outgoing.event + (" " + JsonText(outgoing.members)) + "\nOf that name there were:";
    for (const auto& message : Since(outgoing)) text += "\n" + JsonText(message);
    return text;
  };
  // Looks at the wanted messages only. An unwanted one that is absent now may still come, so it
  // can't end the wait.
  const auto isComplete = [&] {
    return std::ranges::all_of(moment.outgoing, [this](const Outgoing& one) { return !one.isWanted || HasGoneOut(one); });
  };
  // What must go out has 20 seconds of the game's time; what must not is looked for half a second after that.
  Until([&, end = Clock::RealTime() + 20] { return isComplete() || Clock::RealTime() > end; });
  for (int i = 0; i < 10; ++i) Frame(0.05);
  // Anything still on its way has arrived after this, so a message missing below really wasn't
  // sent.
  ASSERT_TRUE(Settle()) << Story();
  // Goes on after a mismatch, so one run reports every wrong message of the row.
  for (const auto& one : moment.outgoing) EXPECT_EQ(HasGoneOut(one), one.isWanted) << told(one);
}

// The row's name becomes part of the test's name, so GoogleTest needs it to be unique and made of
// letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(All, MomentsTest, testing::ValuesIn(kMoments), [](const auto& info) { return std::string(info.param.name); });

}  // namespace
}  // namespace Vostrel
