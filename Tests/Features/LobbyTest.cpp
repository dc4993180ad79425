/*
 * Plays the lobby in the whole game, from the boot scene to a ready screen, with a test server
 * whose answers can be changed. Two steps defined here join the lobby's start: one can be told to
 * fail or hang, the other notes that the start got that far, which is what UntilStarted waits for.
 * A test changes the server's answers before EnterLobby, because the login brings most of what the
 * lobby shows. Popups can cover the lobby, so tests that tap or look at it often destroy them
 * first.
 */
#include <sanitizer/allocator_interface.h>

#include "App/Content/DownloadManager.h"
#include "App/Lobby/LobbyStep.h"
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/ModelsManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Lobby/BottomBarView.h"
#include "Features/Lobby/FtueLobbyView.h"
#include "Features/Lobby/QuickJoinButtonView.h"
#include "Features/Lobby/TableCarouselView.h"
#include "Features/Lobby/VisualIndicatorService.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;

// Features that a test adds to the lobby's start.
enum class Trouble { None, Fails, NeverEnds };
// Read when the step runs, so a test may set it at any time before the lobby starts. The fixture's
// destructor sets it back, or later tests would inherit the trouble.
Trouble trouble = Trouble::None;
// Nothing here clears it between two starts in one test, so a test that starts the lobby again
// must set it to false itself.
bool isStarted = false;

Routine MakeTrouble() {
  // With None neither condition holds and the step ends at once. NeverEnds looks again after each
  // frame, so it ends if the value changes.
  if (trouble == Trouble::Fails) throw std::runtime_error("no bonus today");
  while (trouble == Trouble::NeverEnds) co_await NextFrame();
}
Routine NoteEnd() {
  isStarted = true;
  // Makes this function a coroutine. Without it there would be no Routine to return.
  co_return;
}
// Both live as long as the program and so take part in every lobby start, not just in the test
// about trouble.
const LobbyStep troubled{LobbyStart::DailyBonus, &MakeTrouble}, last{LobbyStart::Banners, &NoteEnd};

struct LobbyTest : WholeGameTest {
  LobbyTest() { isStarted = false; }
  ~LobbyTest() override { trouble = Trouble::None; }

  static bool EnterLobby() {
    AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = "7001", .password = "s3cret"});
    // Emptying the world first allows a second entry within one test, with nothing left of the
    // lobby before.
    World::Clear();
    Scenes::Load("Boot");
    return UntilReady(VSLScreensEnum::LOBBY);
  }
  // The lobby has taken all of its steps.
  static bool UntilStarted() {
    return Until([] { return VSLServiceLocator::Instance() && isStarted; });
  }
  static Node& Screen() { return Hud().CurrentScreen()->GetNode(); }
  // The node must exist and carry a Text, as neither is checked.
  static std::string Label(const Node& node, std::string_view name) { return node.FindDescendant(name)->Get<Text>()->text; }
  static TableCarouselView& Carousel() { return *World::Find<TableCarouselView>(); }
  static std::vector<std::string> Tables() {
    std::vector<std::string> names;
    for (const auto& card : Carousel().Cards()) names.push_back(Label(card->GetNode(), "tableName"));
    return names;
  }
};

TEST_F(LobbyTest, ANewPlayerFindsHisGiftTheTablesAndTheServersButtons) {
  // No credentials are saved here, unlike in EnterLobby, so the game stops at the landing dialog
  // as it does for a newcomer.
  World::Clear();
  Scenes::Load("Boot");
  ASSERT_TRUE(Press(VSLDialogsEnum::landing, "play")) << Story();
  kits.Raise("attribution.deepLink", {{"deep_link_value", "invite"}, {"deep_link_sub1", "INV7"}});  // it brought him here
  ASSERT_TRUE(UntilShown(VSLDialogsEnum::name_submit));
  Input::Type("Ann");
  Frames(2);
  ASSERT_TRUE(Press(VSLDialogsEnum::name_submit, "_activeSaveButton"));
  ASSERT_TRUE(UntilReady(VSLScreensEnum::LOBBY)) << Story();
  EXPECT_EQ(Label(*Screen().FindDescendant("chips"), "_currencyAmountText"), "$200,000");
  EXPECT_FALSE(World::Find<QuickJoinButtonView>()->GetNode().Get<Button>()->interactable);

  // He is shown around: tables, wheel, bottom bar, and the button with which he may begin at once.
  ASSERT_TRUE(Until([] { return World::Find<FtueLobbyView>() != nullptr; })) << Story();
  // The invitation came before he had a name, yet its code must reach the server, and each request
  // just once.
  for (const auto* request : {"referral_code", "get_contacts", "get_pending_rewards"})
    EXPECT_EQ(server.Received(request).size(), 1u) << request;
  const auto shown = [] {
    for (const auto& tooltip : World::Find<FtueLobbyView>()->GetNode().FindDescendant("_tooltips")->Children()) {
      if (tooltip->IsActive()) return tooltip->name;
    }
    return std::string();
  };
  std::vector<std::string> tour;
  // Kept from before the tour, which may lift the bar out of its parent to highlight it.
  // Afterwards parent and height must be the same again.
  const Ref<Node> bar = &World::Find<BottomBarView>()->GetNode(), home = bar->Parent();
  const auto place = bar->Position();
  // The limit of 9 ends the loop if a tap doesn't advance the tour. The comparison below then
  // fails instead of the test hanging.
  while (World::Find<FtueLobbyView>() && tour.size() < 9) {
    tour.push_back(shown());
    Input::Tap({540, 1800});
    Frames(3);
  }
  EXPECT_THAT(tour, ElementsAre("TablesCarousel", "Wheel", "BottomBar", "QuickJoin"));
  EXPECT_EQ(bar->Parent(), home.Get());
  EXPECT_NEAR(bar->Position().y, place.y, 1);
  ASSERT_TRUE(UntilStarted()) << Story();
  EXPECT_FALSE(Models().IsNewUserFlow());
  ASSERT_TRUE(Until([] { return Models().FtueState("lobby_ftue") == 1; }));
  EXPECT_EQ(Label(Screen(), "_levelText"), "3");
  // 50,000 more than the 200,000 he had on entering.
  EXPECT_EQ(Label(*Screen().FindDescendant("chips"), "_currencyAmountText"), "$250,000");
  EXPECT_THAT(Tables(), ElementsAre("Harbour", "Boulevard", "All or Nothing", "Skyline"));
  const auto& cards = Carousel().Cards();
  EXPECT_EQ(Label(cards[0]->GetNode(), "stakesLabel"), "$50/$100");
  EXPECT_EQ(Label(cards[0]->GetNode(), "buyInLabel"), "$2K/$20K");
  // He is at level 3 and this table opens at 5.
  EXPECT_TRUE(cards[3]->IsLocked());
  EXPECT_EQ(Label(cards[3]->GetNode(), "lockText"), "Lvl.5");

  const auto buttons = World::Find<BottomBarView>()->GetNode().GetAllInChildren<BottomBarIconView>();
  ASSERT_EQ(buttons.size(), 4u);
  Frames(5);
  // A popup on top would take the tap meant for the bar. The frames on both sides let popups
  // arrive and then go.
  GetService<IVSLPopupService>()->DestroyAll();
  Frames(5);
  // Third in the bar is the invitation, after the store and the friends.
  Input::Tap(buttons[2]->GetNode());
  // A window tells what friends bring, and invites them.
  const auto popups = GetService<IVSLPopupService>();
  // Looked up anew at each call, since the popup may not be there yet or may have been replaced.
  // It gives null while there is none.
  const auto inviteButton = [&]() -> Node* {
    const auto shown = popups->ActivePopups();
    return shown.empty() ? nullptr : shown.back()->PopupTransform().FindDescendant("inviteButton");
  };
  ASSERT_TRUE(Until([&] { return inviteButton() != nullptr; })) << Story();
  // Tapping is repeated until the server has the request, as a single early tap could miss.
  const auto isInvited = [&] {
    if (auto* button = inviteButton()) Input::Tap(*button);  // it may still grow
    return !server.Received("invite").empty();
  };
  EXPECT_TRUE(Until(isInvited)) << Story();
}

TEST_F(LobbyTest, ItStartsWhateverItsFeaturesDo) {
  for (const auto kind : {Trouble::Fails, Trouble::NeverEnds}) {
    trouble = kind;
    // The constructor cleared this only once, and a true value left by the first round would let
    // the second pass unseen.
    isStarted = false;
    ASSERT_TRUE(EnterLobby()) << Story();
    // A step that never ends can't be awaited to its end, so this holds only if the start goes on
    // without it.
    EXPECT_TRUE(UntilStarted()) << Story();
    EXPECT_TRUE(World::Find<QuickJoinButtonView>()->GetNode().Get<Button>()->interactable);
  }
}

TEST_F(LobbyTest, FeaturesChangeTheBarWhileItIsThere) {
  using enum VSLBottomBarButtonActionType;
  ASSERT_TRUE(EnterLobby()) << Story();
  ASSERT_TRUE(UntilStarted());
  GetService<IVSLPopupService>()->DestroyAll();
  Frames(5);
  auto& bar = *World::Find<BottomBarView>();
  const auto names = [&] {
    std::vector<std::string> all;
    for (const auto& button : bar.Buttons().Children()) {
      // Node names look like "widget: Missions", and only the part after the colon is compared.
      // Retired buttons are still children and are left out.
      if (button->IsActive() && !button->IsRetired()) all.push_back(button->name.substr(button->name.find(": ") + 2));
    }
    return all;
  };
  EXPECT_THAT(names(), ElementsAre("Store", "Friends", "Invite", "My table"));

  VSLReactiveObject<bool> isNew;
  VSLBottomBarPubSub::UpdateWidgetInBottomBar("OpenFriends", isNew, 3);
  // Changed after the bar has been told of it, so the badge shows only if the bar follows the
  // object.
  isNew = true;
  Node& friends = *bar.Find(OpenFriends);
  EXPECT_TRUE(friends.FindDescendant("_badge")->IsActive());
  EXPECT_EQ(Label(friends, "timerText"), "3s");
  // Enough frames for the 3 seconds to run out. The button is hidden, not destroyed, which is why
  // the reference to it can be used again below.
  Frames(45);
  EXPECT_THAT(names(), ElementsAre("Store", "Invite", "My table"));  // its time is up
  VSLBottomBarPubSub::UpdateWidgetInBottomBar("OpenFriends", VSLReactiveObject(true), 0);
  EXPECT_THAT(names(), ElementsAre("Store", "Friends", "Invite", "My table"));
  EXPECT_TRUE(friends.FindDescendant("_badge")->IsActive()) << "as it had been before the bar heard of it";
  // Takes the button itself away as well, so Friends is missing from the lists that follow.
  VSLBottomBarPubSub::RemoveWidgetFromBottomBar("OpenFriends");

  Node& widget = Node::New("widget: Missions");
  VSLBottomBarButtonModifyMessage message;
  message.ButtonToInject = &widget;
  message.ButtonAction = OpenShareInvite;
  message.ModifyType = VSLBottomBarButtonModifyMessage::Modify::Replace;
  VSLBottomBarPubSub::Publish(message);
  // The widget stands where Invite stood. Removing that action then removes the widget, and the
  // replaced button doesn't return.
  EXPECT_THAT(names(), ElementsAre("Store", "Missions", "My table"));
  VSLBottomBarPubSub::RemoveWidgetFromBottomBar("OpenShareInvite");
  EXPECT_THAT(names(), ElementsAre("Store", "My table"));
  message.ModifyType = VSLBottomBarButtonModifyMessage::Modify::DeleteAtIndex;
  message.ButtonToInject = nullptr;
  // Only two buttons are left, so 7 is out of range. That must be reported and leave the game
  // running.
  message.Index = 7;
  VSLBottomBarPubSub::Publish(message);
  EXPECT_THAT(Reported(), testing::Contains(testing::HasSubstr("Index out of range: 7")));
}

TEST_F(LobbyTest, TheBarHasEveryButtonThatTheServerLists) {
  JsonArray buttons;
  // The numbers are in no order and reach up to 42. Each entry must still give a button, so three
  // are expected.
  for (const int action : {1, 0, 42})
    buttons.push_back({{"button_action", action}, {"icon_prefab_name", "store"}, {"button_text", "Soon"}});
  server.Scenario({{"login_v2", {{"merge", {{"login_data", {{"login_data", {{"bottom_bar", {{"buttons", buttons}}}}}}}}}}}});
  ASSERT_TRUE(EnterLobby()) << Story();
  EXPECT_EQ(World::Find<BottomBarView>()->GetNode().GetAllInChildren<BottomBarIconView>().size(), 3u);
}

TEST_F(LobbyTest, ATableThatHasOpenedSinceTheLoginUnlocksOnce) {
  WithoutPresents();
  ASSERT_TRUE(EnterLobby()) << Story();
  EXPECT_TRUE(Carousel().Cards()[3]->IsLocked());
  server.Push("visual_indicator",
              {{"indicator_type", "new_table"}, {"indicator_context", "lobby"}, {"data", R"({"table_id": 3})"}, {"expire_in", 60}});
  const auto service = VisualIndicatorService::Instance();
  // The indicator has to arrive before he returns, as the carousel chooses its page on the way in.
  ASSERT_TRUE(Until([&] { return service->TryGetVisualIndicator(VisualIndicatorType::new_table).has_value(); }));
  const auto comeBack = [] {
    Hud().BackToLobby();
    // Gives the return time to begin, so that the readiness asked for next isn't that of the lobby
    // he is leaving.
    Frames(10);
    return UntilReady(VSLScreensEnum::LOBBY);
  };
  ASSERT_TRUE(comeBack()) << Story();
  const auto& card = Carousel().Cards()[Carousel().CurrentPage()];
  EXPECT_EQ(card->Table().tableId, 3);
  // The card comes into view still locked, so that the player sees it open.
  EXPECT_TRUE(card->GetNode().FindDescendant("_lockImage")->IsActive());
  const auto hasOpened = [&] {
    GetService<IVSLPopupService>()->DestroyAll();  // the card unlocks only when the player can see it
    return !card->GetNode().FindDescendant("_lockImage")->IsActive();
  };
  EXPECT_TRUE(Until(hasOpened)) << Story() << testing::PrintToString(Reported());
  EXPECT_TRUE(card->GetNode().FindDescendant("actionButton")->IsActive());
  // Opening the table uses up the indicator. The next return therefore begins at the usual page,
  // 1, instead of at this table.
  EXPECT_FALSE(service->TryGetVisualIndicator(VisualIndicatorType::new_table));
  ASSERT_TRUE(comeBack()) << Story();
  EXPECT_EQ(Carousel().CurrentPage(), 1);
}

TEST_F(LobbyTest, WhoComesBackIsOfferedFacebookOnceADay) {
  using enum VSLDialogsEnum;
  server.Scenario({{"gotConfig", {{"merge", {{"config_data", {{"signup_type", "phone_reward"}}}}}}},
                   {"get_pending_rewards", {{"merge", {{"rewards_per_source", JsonArray()}}}}}});
  ASSERT_TRUE(EnterLobby()) << Story();
  ASSERT_TRUE(UntilShown(connect_facebook)) << Story();
  // The offer holds up the start until it is closed.
  EXPECT_FALSE(isStarted);
  ASSERT_TRUE(Press(connect_facebook, "_closeButton"));
  ASSERT_TRUE(UntilStarted()) << Story();
  // Cleared so that the wait below sees a second complete start. Only after that does the missing
  // dialog mean anything.
  isStarted = false;
  Hud().BackToLobby();
  ASSERT_TRUE(UntilStarted()) << Story();
  EXPECT_FALSE(DialogsManager::Instance()->IsShowing(connect_facebook));
}

TEST_F(LobbyTest, AVipPlayersCardHasTheFrameAndBadgeOfHisTier) {
  server.Scenario({{"login_v2", {{"merge", {{"login_data", {{"login_data", {{"vip", {{"current_tier", 2}}}}}}}}}}},
                   {"get_pending_rewards", {{"merge", {{"rewards_per_source", JsonArray()}}}}}});
  ASSERT_TRUE(EnterLobby()) << Story();
  ASSERT_TRUE(UntilStarted()) << Story();
  const auto isThere = [] {  // its art comes after the login
    // The dialog is asked for again at each try, so it is filled anew once the art has come.
    DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::profile);
    return Find(VSLDialogsEnum::profile, "vipHolder")->ChildCount() == 4;
  };
  ASSERT_TRUE(Until(isThere)) << Story();
  EXPECT_EQ(Find(VSLDialogsEnum::profile, "frame")->Get<Image>()->sprite->name, "frame_ribbon_2");
  const auto& badges = *Find(VSLDialogsEnum::profile, "vipHolder");
  for (std::size_t tier = 0; tier < 4; ++tier) {
    // Tinted badges mark the tiers he isn't in. With tier 2 those are 0, 1 and 3.
    EXPECT_EQ(badges.Child(tier).FindDescendant("_tintedVIPBadge")->IsActive(), tier != 2) << tier;
  }
  Input::Tap(badges.Child(3));
  Frames(1);
  EXPECT_TRUE(badges.Child(3).FindDescendant("_tooltip")->IsActive());
  EXPECT_THAT(Label(badges.Child(3), "_tooltipText"), testing::StartsWith("Diamond"));
}

int lobbyAllocations = 0;
thread_local bool isCountingLobby = false;  // the connection has a thread of its own

TEST_F(LobbyTest, AtRestItAllocatesNothing) {
  WithoutPresents();
  ASSERT_TRUE(EnterLobby()) << Story();
  ASSERT_TRUE(UntilStarted());
  Frames(60, 0.05);
  GetService<IVSLPopupService>()->DestroyAll();
  Frames(60, 0.05);
  // The hook sees every allocation of the process and adds 1 only while the calling thread is
  // counting, otherwise 0. It stays installed after this test, so counter and flag must outlive
  // it, and it must not allocate itself.
  __sanitizer_install_malloc_and_free_hooks([](const volatile void*, std::size_t) { lobbyAllocations += isCountingLobby; },
                                            [](const volatile void*) {});
  // Answers of the server may still come.
  const auto rests = [] {
    // Each try counts afresh over ten frames, and one try without allocations is enough. The flag
    // is up only during those frames, so the work of waiting isn't counted.
    lobbyAllocations = 0;
    isCountingLobby = true;
    Frames(10, 0.01);
    isCountingLobby = false;
    return lobbyAllocations == 0;
  };
  EXPECT_TRUE(Until(rests)) << lobbyAllocations;
}

TEST_F(LobbyTest, TablesTurnWithTheFingerAndBeginAtTheRecommendedOne) {
  ASSERT_TRUE(EnterLobby()) << Story();
  Frames(10, 0.05);
  GetService<IVSLPopupService>()->DestroyAll();
  Frames(10, 0.05);
  EXPECT_EQ(Carousel().CurrentPage(), 1);
  // A copy from before the drag, because the card moves with the finger. The next card must come
  // to rest at this spot.
  const auto middle = Carousel().Cards()[1]->GetNode().Position();
  Input::Press({middle.x, middle.y});
  for (int i = 1; i <= 5; ++i) {
    Frames(1, 0.02);
    // Five steps of 120 to the left, 600 in all, with a frame before each so that it is seen as
    // movement. However far that is, it must turn just one page.
    Input::Drag({middle.x - 120.f * i, middle.y});
  }
  Frames(1, 0.02);
  Input::Release();
  Frames(30, 0.05);
  EXPECT_EQ(Carousel().CurrentPage(), 2);
  EXPECT_NEAR(Carousel().Cards()[2]->GetNode().Position().x, middle.x, 2);
}

TEST_F(LobbyTest, ATableThatCanBeJoinedHasAButtonThatFollowsTheBalance) {
  LeavesBalancesOpen();  // it sets the chips on the client alone
  WithoutPresents();
  ASSERT_TRUE(EnterLobby()) << Story();
  ASSERT_TRUE(UntilStarted()) << Story();  // until then popups may come, under which tables can't be chosen
  EXPECT_TRUE(Carousel().Cards()[1]->GetNode().FindDescendant("actionButton")->IsActive());

  const auto downloads = DownloadManager::Instance();
  // A second carousel with a callback of its own, so that a choice is noted here and no table is
  // joined.
  const auto copy = downloads->CopyFromBundle("TableCarouselView", "lobby_table_carousel", &Screen());
  copy->SetActive(true);
  auto& view = *copy->Get<TableCarouselView>();
  std::vector<std::int32_t> chosen;
  view.Initialize(downloads->GetAssetFromBundle<TablesCarouselData>("TablesCarouselData", "lobby_table_carousel"),
                  [&](const VSLTableData& table) { chosen.push_back(table.tableId); });
  auto& card = *view.Cards()[1];
  EXPECT_EQ(Label(card.GetNode(), "actionButtonText"), "Play");
  // One chip short of 20,000. The label has to follow the balance without the view being
  // initialized again.
  VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::chips, 19'999);
  EXPECT_EQ(Label(card.GetNode(), "actionButtonText"), "Get chips");
  EXPECT_TRUE(card.GetNode().FindDescendant("_greenButtonBackground")->IsActive());
  GetService<IVSLPopupService>()->DestroyAll();
  card.OnButtonClicked();
  // Only one choice may result from three clicks: the second on the same card and the one on the
  // locked card are ignored. The first counts although the button says "Get chips".
  card.OnButtonClicked();
  view.Cards()[3]->OnButtonClicked();  // locked
  // Half a second in which a late second choice would still show up.
  Frames(10, 0.05);
  EXPECT_THAT(chosen, ElementsAre(2));
}

}  // namespace
}  // namespace Vostrel
