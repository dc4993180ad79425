/*
 * Plays the banners as a player meets them: an icon in the lobby or at the table opens a popup,
 * whose button claims, buys, opens a link or leads to a table. Most tests start the game with a
 * known player, choose the banners through the practice server and script the phone's store
 * through the kits. The result is read from the balance, from the messages the server received and
 * from what is left on the screen. Others drive a rolling row of offers loaded from a folder, the
 * fetching of pictures and the steps of sequences directly. The helpers retry over frames, so a
 * step must have ended before the next one begins.
 */
#include "App/Session/AuthenticationDataService.h"
#include "Core/Base/VSLTimeManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Engine/Data/Folders.h"
#include "Engine/Net/Http.h"
#include "Features/Banners/BannerPictures.h"
#include "Features/Banners/IVSLBannersService.h"
#include "Features/Banners/VSLDynamicBannerPopup.h"
#include "Features/Banners/VSLSequenceActions.h"
#include "Features/Table/JoinTableManager.h"
#include "Features/Table/Panels/EventTray.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {
namespace {

// The ids under which the banners are known. They return in names, so GIFT is the icon "banner_61"
// and has a timer of the same name.
constexpr int TREASURE = 60, GIFT = 61, WEEKEND = 62, CLUB = 63, SEAT = 64, TABLE = 70, TRAIL = 72;

struct BannersTest : WholeGameTest {
  // All of this has to be in place before the Boot scene is loaded, as starting already uses the
  // kits and the stored credentials.
  BannersTest() {
    kits.Answer("crashReports.checkDependencies", "available");
    kits.Answer("phone.openUrl", true);
    AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = "7001", .password = "s3cret"});
    WithoutPresents();
  }
  bool EnterLobby() {
    Scenes::Load("Boot");
    return Until([] {
      // The order matters: the hud is asked only once the game has booted, and the screen only
      // once there is one.
      return IsBooted() && Hud().curScreenType == VSLScreensEnum::LOBBY && Hud().CurrentScreen() && Hud().CurrentScreen()->IsReady();
    });
  }
  // Searches every root, since a banner's icon can hang in the lobby or in the tray of a table. An
  // inactive icon in one root doesn't end the search in the others.
  static Node* Icon(int id) {
    for (const auto& root : World::Roots()) {
      if (auto* icon = root->FindDescendant("banner_" + std::to_string(id)); icon && icon->IsActiveInHierarchy()) return icon;
    }
    return nullptr;
  }
  static Node* Popup() {
    const auto popups = GetService<IVSLPopupService>()->ActivePopups();
    return popups.empty() ? nullptr : &popups.back()->PopupTransform();
  }
  // Taps a node unless something covers it.
  static bool Tap(Node* node) {
    if (!node || !node->IsActiveInHierarchy()) return false;
    // Asks the input what lies at the middle of the node. A hit elsewhere, such as on a dialog
    // above it, gives false, and callers can try again in a later frame.
    const auto middle = node->ToWorld()(node->GetRect().Center());
    const auto* hit = Input::NodeAt({middle.x, middle.y});
    if (!hit || !hit->IsChildOf(*node)) return false;
    Input::Tap(*node);
    return true;
  }
  // Taps a banner's icon until its popup opens, as the icons may be moving.
  static bool Open(int id) {
    // The comma makes a round with a tap count as false, so the wait ends only when a popup is
    // seen. Any popup will do, which is why the screen must be clear before this is called.
    return Until([=] { return Popup() || (Tap(Icon(id)), false); });
  }
  static bool Press(const std::string& name) {
    // Tap refuses null and covered nodes, so this goes on until the button is there and free, and
    // then presses it once.
    return Until([&] { return Popup() && Tap(Popup()->FindDescendant(name)); });
  }
  static bool UntilGone() {
    return Until([] { return !Popup(); });
  }
  static bool UntilThanked() {
    return Until([] {
      auto* thanks = DialogsManager::Instance()->GetDialogIfShowing(VSLDialogsEnum::purchase_thanks);
      // Closes the thanks in the same round in which they are seen, so that they don't cover what
      // is pressed next.
      if (thanks) thanks->OnCloseClick();
      return thanks != nullptr;
    });
  }
  static std::int64_t Chips() { return VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips); }
};

// Goes through a gift, a purchase that is first cancelled and then made, and a link. The balance
// is read again after the gift, so each sum stands alone.
TEST_F(BannersTest, EveryButtonDoesItsDutyOnceAndFreesTheScreen) {
  ASSERT_TRUE(EnterLobby()) << Story();
  auto chips = Chips();

  ASSERT_TRUE(Until([] { return Icon(GIFT); })) << Story();
  const auto gift = GetService<IVSLBannersService>()->GetBannerInfo(GIFT);
  // The prizes are added to the info that the service itself holds, and before the popup opens,
  // since it makes its views from them. One active view per prize is expected.
  for (const auto type : {VSLItemType::Reboosts, VSLItemType::ElevatorTokens}) gift->prizes.emplace_back(type, 5);
  ASSERT_TRUE(Open(GIFT)) << Story();
  EXPECT_EQ(std::ranges::count_if(Popup()->FindDescendant("itemViews")->Children(), &Node::IsActive), std::ssize(gift->prizes));
  ASSERT_TRUE(Press("actionButtonImage") && UntilGone()) << Story();
  EXPECT_TRUE(Until([&] { return Chips() == chips + 20'000 && !Icon(GIFT); })) << Chips() - chips << Story();
  // The popup's button must send a single claim, however many frames pass until the answer.
  EXPECT_EQ(server.Received("banner_claim").size(), 1u);
  chips = Chips();

  // What isn't bought can be bought later.
  kits.Answer("store.buy", {{"failure", {{"reason", "UserCancelled"}}}});
  ASSERT_TRUE(Open(TREASURE) && Press("actionButtonImage")) << Story();
  EXPECT_TRUE(Until([&] { return kits.Count("store.buy") == 1; })) << Story();
  // Two seconds for the cancelled purchase to come to its end before the popups and dialogs are
  // cleared away.
  Frames(20);
  GetService<IVSLPopupService>()->DestroyAll();
  DialogsManager::Instance()->CloseAllDialogs();
  kits.Answer("store.buy", {{"receipt", "treasure"}});
  ASSERT_TRUE(Open(TREASURE) && Press("actionButtonImage") && UntilThanked()) << Story();
  // Only the second attempt pays, so exactly 600,000 chips are added, and the icon goes as there
  // is nothing more to buy.
  EXPECT_TRUE(Until([&] { return Chips() == chips + 600'000 && !Icon(TREASURE); })) << Chips() - chips << Story();
  EXPECT_TRUE(UntilGone());

  ASSERT_TRUE(Open(CLUB) && Press("actionButtonImage") && UntilGone()) << Story();
  EXPECT_EQ(kits.Last("phone.openUrl"), (JsonObject{{"url", "https://example.com/club?cid=7001"}}));
}

TEST_F(BannersTest, ADynamicBannerSellsAndGivesByItsSequences) {
  ASSERT_TRUE(EnterLobby() && Open(WEEKEND)) << Story();
  const auto chips = Chips();
  kits.Answer("store.buy", {{"receipt", "weekend"}});
  ASSERT_TRUE(Press("offer1")) << Story();
  // Both sums count from the balance before either offer: the gift adds 15,000, and the purchase
  // 200,000 more makes 215,000.
  EXPECT_TRUE(Until([&] { return Chips() == chips + 15'000; })) << Chips() - chips << Story();
  // The back key goes to the thanks, which lie over the banner.
  const auto isThanked = [] { return DialogsManager::Instance()->IsShowing(VSLDialogsEnum::purchase_thanks); };
  ASSERT_TRUE(Press("offer2") && Until(isThanked)) << Story();
  // One second for the thanks to settle before the back key is pressed.
  Frames(20, 0.05);
  Input::Back();
  EXPECT_TRUE(Until([&] { return !isThanked(); })) << Story();
  EXPECT_TRUE(Until([&] { return Chips() == chips + 215'000; })) << Chips() - chips << Story();
  ASSERT_TRUE(Press("close") && UntilGone()) << Story();
  // The gift is gone also before the server tells so.
  server.Scenario({{"banners", {{"silent", true}}}});
  // The server is silent about banners now, so the popup has only its own memory of the gift.
  // Pressing it again must send no second claim: the one counted below is from the first time.
  ASSERT_TRUE(Open(WEEKEND) && Press("offer1")) << Story();
  Wait(3);
  EXPECT_EQ(server.Received("claim_free_offer_v2").size(), 1u);
}

// Five offers on three places; every other one is a gift.
TEST_F(BannersTest, OffersRollThroughTheirPlaces) {
  // Three places at -330, 0 and 330. Buying runs the node "move", which brings b's card to a and
  // then c's to b. Each step waits for the one before, so a place is empty when the next card
  // arrives.
  WriteFile(Folders::Data() / "row/Row.xml", R"(<node name="Row" anchor="stretch">
    <VSLDynamicBannerPopup _progressionType="Rolling" triggerSequences="OnRollingOfferPurchased: move"/>
    <node name="containers">
      <node name="a" position="-330 0"><VSLContainer/></node><node name="b"><VSLContainer/></node><node name="c" position="330 0"><VSLContainer/></node>
    </node>
    <node name="arrows"><node name="ab"/><node name="bc"/></node>
    <node name="cardTemplates" active="false"><use template="Prefabs/store/offer"/></node><node name="poolRoot" active="false"/>
    <node name="move"><VSLSequence/>
      <VSLActionMoveItemBetweenContainers fromVslContainer="b" toVslContainer="a" duration="0.2" movementDuration="0.2" waitTillDone="true"/>
      <VSLActionMoveItemBetweenContainers fromVslContainer="c" toVslContainer="b" duration="0.2" movementDuration="0.2" waitTillDone="true"/>
    </node>
  </node>)");
  ASSERT_TRUE(EnterLobby()) << Story();
  auto* bundle = Bundle::OpenFolder(Folders::Data() / "row");
  Node& root = bundle->Load<Node>("Row")->Copy();
  // The reference becomes empty when the popup is destroyed. The lambdas below rely on it, and so
  // does the check that the player could leave.
  const Ref<VSLDynamicBannerPopup> row = root.Get<VSLDynamicBannerPopup>();
  const auto request = std::make_shared<VSLDynamicBannerPopupData>();
  request->bannerId = TRAIL;
  row->InitPopup(request);
  // Finds the offer by asking the card about the keys 1 to 5, and gives 0 for an empty place. The
  // keys are added up, so a card that answered to both 2 and 3 would give 5 and be noticed.
  const auto shown = [&](const char* place) {
    const auto* item = row ? root.Find(place)->Get<VSLContainer>()->Item() : nullptr;
    const auto* card = item ? item->Get<VSLStoreOfferView>() : nullptr;
    int offer = 0;
    for (int key = 1; card && key <= 5; ++key) offer += card->IsCorrectKey(std::to_string(key)) ? key : 0;
    return offer;
  };
  const auto shows = [&](int a, int b, int c) {
    return Until([&] { return shown("containers/a") == a && shown("containers/b") == b && shown("containers/c") == c; });
  };
  ASSERT_TRUE(shows(1, 2, 3)) << Story();
  // Purchases count from 0 but the cards' keys from 1, so "0" takes offer 1, a gift, and "1" buys
  // offer 2.
  row->StartPurchase("0");
  row->StartPurchase("0");  // one at a time
  const auto* second = root.Find("containers/b")->Get<VSLContainer>()->Item();
  // As soon as b holds another item, the row is on its way, which is the moment for the purchase
  // that must be ignored.
  ASSERT_TRUE(Until([&] { return second != root.Find("containers/b")->Get<VSLContainer>()->Item(); }));
  row->StartPurchase("1");  // not while the row moves
  ASSERT_TRUE(shows(2, 3, 4)) << Story();
  // The purchase during the move wasn't kept for later either, and the doubled tap on the gift
  // made one claim.
  EXPECT_EQ(kits.Count("store.buy"), 0u);
  EXPECT_EQ(server.Received("claim_free_offer_v2").size(), 1u);
  kits.Answer("store.buy", {{"receipt", "second"}});
  row->StartPurchase("1");
  UntilThanked();
  ASSERT_TRUE(shows(3, 4, 5)) << Story();
  row->StartPurchase("2");
  // There is no sixth offer, so c stays empty while the other two move up.
  ASSERT_TRUE(shows(4, 5, 0)) << Story();
  row->HideRedundantArrows();
  EXPECT_TRUE(root.Find("arrows/ab")->IsActive());
  EXPECT_TRUE(root.Find("arrows/bc")->IsActive());
  row->StartPurchase("0");  // was taken already
  kits.Answer("store.buy", {{"receipt", "fourth"}});
  row->StartPurchase("3");
  UntilThanked();
  ASSERT_TRUE(shows(5, 0, 0)) << Story();
  // A refused gift isn't granted, and the player can still leave.
  server.Scenario({{"claim_free_offer_v2", {{"refuse", {{"code", 409}, {"message", "It is gone"}}}}}});
  row->StartPurchase("4");
  // The refusal ends the popup instead of leaving the player with a last card that can't be taken.
  EXPECT_TRUE(Until([&] { return !row; })) << Story();
  bundle->Close();
}

// Paths, addresses and steps come from the server, and odd ones must be turned down before they
// reach the disk, the network or the phone.
TEST_F(BannersTest, WhatTheServerSendsCantDoHarm) {
  VSLBannerInfo banner;
  banner.banner_type = VSLBannerType::Info;
  // Each case gets its own copy of the banner, as Fetch takes a shared one. It has to be finished
  // at once and leave the sprite empty.
  const auto wanted = [&](const char* path, const char* name) {
    const auto pictures = std::make_shared<VSLBannerAssetsInfo>();
    banner.path = path;
    banner.small_icon = name;
    const auto fetching = BannerPictures::Fetch(std::make_shared<VSLBannerInfo>(banner), pictures);
    EXPECT_TRUE(fetching.IsDone()) << path << name;  // without asking anybody
    EXPECT_FALSE(pictures->small_icon_sprite);
  };
  // A way up in the path, a way up in the name, a path from the root, and no path at all.
  wanted("..", "x.png");
  wanted("practice", "../../x.png");
  wanted("/etc", "x.png");
  wanted("", "x.png");

  ASSERT_TRUE(EnterLobby()) << Story();
  const auto banners = GetService<IVSLBannersService>();
  const auto link = banners->GetBannerInfo(CLUB);
  // The last address has "https" in it but doesn't begin with it, so looking for the word anywhere
  // wouldn't be enough.
  for (const char* url : {"mailto:me@example.com", "file:///etc/passwd", "app://x", "javascript:https://x"}) {
    link->extra->url = url;
    banners->ActionButtonClick(link, "click");
  }
  EXPECT_EQ(kits.Count("phone.openUrl"), 0u);
  link->current_step = -3;
  // A step below zero gives no offer rather than reading before the start of the list.
  EXPECT_FALSE(link->OfferAt(link->current_step));
}

TEST_F(BannersTest, TheServerOpensABannerAndItsTimeClosesIt) {
  Http::Post(server.Url("/practice/banners"), R"({"shown":["gift"],"opens":["gift"]})").Send();
  ASSERT_TRUE(EnterLobby()) << Story();
  Hud().BackToLobby();  // the first time a new player is left in peace
  ASSERT_TRUE(Until([] { return Popup() && Popup()->FindDescendant("actionButtonImage"); })) << Story();
  // Moves the banner's own timer instead of waiting for its end. The name must match GIFT's id,
  // 61.
  VSLTimeManager::Instance()->UpdateTimer(90'000, "banner_61");
  EXPECT_TRUE(UntilGone()) << Story();
  EXPECT_TRUE(Until([] { return !Icon(GIFT); })) << Story();
}

TEST_F(BannersTest, AnOfferThatEndedWhileHeWasAwayHasClosed) {
  constexpr double kAway = 3000;
  // The offer lasts 3000 - 1000 = 2000 seconds, so it ends 1000 seconds before the player is back.
  server.Tell("/practice/banners", {{"shown", JsonArray{"weekend"}}, {"seconds", kAway - 1000}});
  ASSERT_TRUE(EnterLobby()) << Story();
  ASSERT_TRUE(Open(WEEKEND) && Until([] { return Popup() && Popup()->FindDescendant("offer1"); })) << Story();
  World::Pause(true);
  // The server's time and the game's move by the same amount, or the offer's end would lie
  // elsewhere for one of them. No frame runs meanwhile, so the popup can notice it only after the
  // pause.
  server.Pass(kAway);
  Clock::Advance(kAway);
  World::Pause(false);
  Wait(5);
  EXPECT_FALSE(Popup());
}

TEST_F(BannersTest, AtTheTableABannerThatIsOverLeavesItsPlaceToOthers) {
  server.Tell("/practice/banners", {{"shown", JsonArray{"gift"}}});
  ASSERT_TRUE(EnterLobby()) << Story();
  JoinTableManager::Instance()->SendJoinTable({.tableId = 1});
  // An icon of the same name may also exist outside the tray, so its parent has to be the tray's
  // place.
  const auto isShown = [](const Node* icon) {
    const auto* tray = World::Find<EventTray>();
    return tray && icon && icon->Parent() == tray->GetNode().FindDescendant("place");
  };
  ASSERT_TRUE(Until([&] { return isShown(Icon(GIFT)); })) << Story();
  server.Tell("/practice/banners", {{"shown", JsonArray{"club"}}});
  Wait(1);
  // The gift's icon goes and the club's must follow it; a tray that only cleared the old one would
  // be empty here.
  EXPECT_FALSE(World::Find<EventTray>()->GetNode().FindDescendant("place")->Children().empty());
}

TEST_F(BannersTest, AnErrorEndsNoBanner) {
  ASSERT_TRUE(EnterLobby() && Until([] { return Icon(GIFT); })) << Story();
  for (const char* event : {"banners_refresh", "banners"}) {
    // With the list of banners held back, no fresh answer can bring the gift back and hide that
    // the error had removed it.
    server.Scenario({{"banners", {{"silent", true}}}});
    server.Push(event, {{"error", {{"code", 500}, {"error", "broken"}, {"message", "Broken"}}}});
    Wait(1);
    EXPECT_TRUE(GetService<IVSLBannersService>()->GetBannerInfo(GIFT)) << event;
  }
}

TEST_F(BannersTest, TheBuyInOfItsTableSeatsOnlyWhoAgrees) {
  server.Tell("/practice/banners", {{"shown", JsonArray{"seat"}}});
  ASSERT_TRUE(EnterLobby()) << Story();
  const auto tableId = Models().lobbyData->tables.front().tableId;
  const auto openBuyIn = [&] {
    if (!Open(SEAT)) return false;
    // Set while the popup is open and before its button is pressed, so that the button leads to
    // the first table of this lobby.
    GetService<IVSLBannersService>()->GetBannerInfo(SEAT)->extra->action_extra = std::to_string(tableId);
    return Press("actionButtonImage") && UntilShown(VSLDialogsEnum::buy_in);
  };
  ASSERT_TRUE(openBuyIn()) << Story();
  DialogsManager::Instance()->VisibleDialog()->OnCloseClick();
  Wait(5);
  // Neither a table nor another dialog may follow when the buy-in is closed.
  ASSERT_FALSE(Hud().IsInsideGame() || DialogsManager::Instance()->VisibleDialog()) << Story();

  // The base's Press is named in full, because the Press of this struct hides it.
  ASSERT_TRUE(openBuyIn() && WholeGameTest::Press(VSLDialogsEnum::buy_in, "playButton") && UntilReady(VSLScreensEnum::GAME)) << Story();
  EXPECT_EQ(Models().curTableId, tableId);
}

TEST_F(BannersTest, WhoIsShortOfChipsGetsSomeAndJoinsFromTheBanner) {
  server.Tell("/practice/banners", {{"shown", JsonArray{"table"}}});
  server.Scenario({{"gotConfig", {{"merge", {{"config_data", {{"isShowMaxBuyin", 0}}}}}}},
                   {"get_pending_rewards", {{"merge", {{"rewards_per_source", JsonArray()}}}}}});
  ASSERT_TRUE(EnterLobby()) << Story();
  // The chips are taken away in the lobby, and the next line waits until the game knows. A banner
  // opened earlier would still see enough chips to join.
  server.Tell("/practice/chips", {{"chips", 0}});
  ASSERT_TRUE(Until([] { return Chips() == 0; }) && Open(TABLE) && Press("actionButtonImage")) << Story();
  ASSERT_TRUE(Press("offer1") && UntilThanked()) << Story();
  ASSERT_TRUE(Until([] { return Chips() > 0; })) << Story();
  // Who goes to his first table is asked for his camera.
  ASSERT_TRUE(Press("actionButtonImage") && UntilShown(VSLDialogsEnum::permissions_loop)) << Story();
}

// A sequence waits only for the steps that ask for it.
TEST_F(BannersTest, SequencesGoStepByStep) {
  Node& root = Node::New("root");
  // Adds a wait and behind it a message, so a logged message tells that the sequence has got past
  // the wait before it.
  const auto add = [&](float seconds, bool waits, std::string message) {
    auto& wait = root.Add<VSLActionWait>();
    wait.duration = seconds;
    wait.waitTillDone = waits;
    root.Add<VSLActionDebug>().message = std::move(message);
  };
  auto& sequence = root.Add<VSLSequence>();
  // The first wait is 5 seconds but isn't waited for, the second 1 second and is. So "first" is
  // said as soon as the sequence runs, and "second" after 1 second.
  add(5, false, "first");
  add(1, true, "second");
  const auto said = [](const char* text) { return std::ranges::count(Logged(), text); };
  const auto running = sequence.Run();
  EXPECT_EQ(said("first"), 1);
  EXPECT_EQ(said("second"), 0);
  // 12 frames of 0.1 make 1.2 seconds: enough for the second wait, far too few for the first,
  // which mustn't hold back the end.
  Frames(12);
  EXPECT_EQ(said("second"), 1);
  EXPECT_TRUE(running.IsDone());

  // A sequence that was running when its popup closed ends quietly.
  const auto cut = sequence.Run();
  // Takes the sequence along with its steps, so it can't be used from here on. What was started
  // must still finish, as somebody may be waiting for it, but without saying "second" again.
  Destroy(&root);
  Frames(12);
  EXPECT_TRUE(cut.IsDone());
  EXPECT_EQ(said("second"), 1);
}

}  // namespace
}  // namespace Vostrel
