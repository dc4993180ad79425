/*
 * Tries the card album at two levels. The first group builds an AlbumCollection from small literal
 * content and reads its counts, marks and offers back as short strings, with no game running. The
 * second starts the whole game against the practice server, which is told over its practice paths
 * what cards, packs or points to give, and is made to lose or change answers through scenarios.
 * There the album's service is asked for the outcome, while a helper taps through the popups that
 * come. A player has to be in the lobby with the album ready before anything is given or opened.
 */
#include "App/AppManager.h"
#include "App/Session/AuthenticationDataService.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Preferences.h"
#include "Features/Album/AlbumCollection.h"
#include "Features/Album/Developer/VSLAlbumCheats.h"
#include "Features/Album/IVSLAlbumCollectionService.h"
#include "Features/Album/VSLAlbumFtueSequencerComponent.h"
#include "Features/Album/VSLAlbumPopup.h"
#include "Features/Album/VSLAlbumSetIconComponent.h"
#include "Features/Album/VSLAlbumSetsPager.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {
namespace {

// Two sets of two cards: a1, a2, b1 and b2.
struct AlbumCollectionTest : ProgramTest {
  // Which cards were looked at outlives a collection, so the preferences are wiped before and
  // after each test. Otherwise marks from one test would decide what the next one sees.
  AlbumCollectionTest() { Preferences::DeleteAll(); }
  ~AlbumCollectionTest() override { Preferences::DeleteAll(); }

  // A card's id is its set's id and its number, and its name is built from that: set "a" and card
  // "1" give "a1" and "Card a1".
  static VSLAlbumClientData Content() {
    VSLAlbumClientData content;
    for (const char* set : {"a", "b"}) {
      content.Sets.emplace_back().SetId = set;
      for (const char* card : {"1", "2"}) {
        auto& made = content.CardsData.emplace_back();
        made.SetId = set;
        made.CardId = set + std::string(card);
        made.CardName = "Card " + made.CardId;
      }
    }
    return content;
  }
  // The single offer costs 50 while Album() starts with 40 points, so it begins 10 points out of
  // reach.
  static VSLAlbumEconomyState Economy() {
    VSLAlbumEconomyState economy;
    const auto offer = std::make_shared<VSLAlbumDuplicateStoreItemData>();
    offer->Price = 50;
    economy.DuplicateStore = {offer};
    return economy;
  }
  // Every call makes a separate collection, as a new start of the game would; only what is kept in
  // the preferences passes from one to the next.
  static AlbumCollection Album(std::vector<VSLItemIDAmountPair> cards = {}) {
    VSLCardAlbumCollectionState state;
    state.CurrentCards = std::move(cards);
    state.DuplicatePoints = 40;
    return {Content(), Economy(), state};
  }
  // "2/2! 0/2", with a mark for cards that the player hasn't looked at.
  static std::string Sets(const AlbumCollection& album) {
    // Each set adds a space after itself, the last one too, which is why the expected strings end
    // with one.
    std::string sets;
    for (const auto& set : album.Content().Sets) {
      const auto icon = album.SetIcon(set.SetId);
      sets += Format("{0}/{1}{2} ", icon.ProgressData.CurrentAmount.ReactiveValue(), icon.ProgressData.MaxAmount,
                     icon.HasNewCardsReactive == true ? "!" : "");
    }
    return sets;
  }
};

// Holding a1 twice counts once and holding b1 zero times counts as not having it, hence "1/2! 0/2
// ".
TEST_F(AlbumCollectionTest, CountsEachCardOnceAndRemembersWhichWereLookedAt) {
  auto album = Album({{"a1", 2}, {"b1", 0}});
  EXPECT_EQ(Sets(album), "1/2! 0/2 ");
  // Of these four only a2 and b2 are new to the album. With a1 that makes 3 of 4 cards, so it
  // isn't complete yet.
  album.AddCards({"a2", "a2", "a1", "b2"});
  EXPECT_EQ(Sets(album), "2/2! 1/2! ");
  EXPECT_EQ(album.Progress().CurrentAmount, 3);
  EXPECT_FALSE(album.IsComplete());
  album.SetWatched("a");
  EXPECT_EQ(Sets(album), "2/2 1/2! ");
  EXPECT_TRUE(album.HasNews() == true);

  // Set a stays without its mark although this is another collection, while b has cards that
  // nobody has looked at.
  auto later = Album({{"a1", 2}, {"a2", 2}, {"b1", 1}, {"b2", 1}});  // on the same phone
  EXPECT_EQ(Sets(later), "2/2 2/2! ");
  EXPECT_TRUE(later.IsComplete());
  later.SetWatched("b");
  EXPECT_TRUE(later.HasNews() == false);
  // A new start also forgets what was looked at: a1 is marked again when it comes, though set a
  // had been watched before.
  later.BeginAnew(Economy());
  EXPECT_EQ(Sets(later), "0/2 0/2 ");
  later.AddCards({"a1"});
  EXPECT_EQ(Sets(later), "1/2! 0/2 ");
}

// The order of the pack and its repeated card are kept, but only the first a1 is told as new. The
// id z9 is in no set, and must come out as "Unknown" rather than fail or be dropped.
TEST_F(AlbumCollectionTest, TellsWhatIsNewInAPack) {
  const auto cards = Album().CardsOfPack({.PackId = 1, .CardsIds = {"a1", "b2", "a1", "z9"}, .NewCardsIds = {"a1", "z9"}}).Cards;
  std::string told;
  for (const auto& card : cards) told += card.CardArt.CardName + (card.IsNewForUnpack ? "! " : " ");
  EXPECT_EQ(told, "Card a1! Card b2 Card a1 Unknown! ");
}

// The listener reads the offer while it is being told of the points. 40 + 15 = 55 covers the price
// of 50, so the offer's state must be brought up to date before the change is announced, or a view
// would draw it as still too dear.
TEST_F(AlbumCollectionTest, OffersAreOpenBeforeThePointsAreTold) {
  auto album = Album();
  const auto& offer = *album.Economy().DuplicateStore[0];
  EXPECT_EQ(offer.State, VSLPurchasableItemState::InsufficientFunds);
  std::string heard;
  album.Points().OnChange().Add([&](int points) { heard = Format("{0} {1}", points, EnumName(offer.State)); });
  album.ChangePoints(15);
  EXPECT_EQ(heard, "55 Purchasable");
}

struct AlbumTest : WholeGameTest {
  AlbumTest() : WholeGameTest("album") {}
  static IVSLAlbumCollectionService& Album() { return *GetService<IVSLAlbumCollectionService>(); }
  // The credentials are stored before the start, so the game enters as a known player. A test may
  // call this again to start to the lobby anew.
  bool EnterLobby() {
    AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = "7001", .password = "s3cret"});
    WithoutPresents();
    if (!StartToLobby()) return false;
    return Until([] { return Album().IsReady(); });
  }
  static bool IsOpen(const char* popup) { return GetService<IVSLPopupService>()->IsPopupActive(popup); }
  static std::int64_t Chips() { return VSLCurrenciesService::Instance()->GetCurrentCurrencyByType(VSLItemType::Chips); }
  // Looks only into the last of the active popups, so a button of the same name in a popup beneath
  // isn't found. Gives null when no popup is open or it has no such node.
  static Node* InFront(std::string_view name) {
    const auto popups = GetService<IVSLPopupService>()->ActivePopups();
    return popups.empty() ? nullptr : popups.back()->PopupTransform().FindDescendant(name);
  }
  // Opens, collects and views whatever comes until the condition holds. Other features' popups are closed.
  static bool PlayUntil(const std::function<bool()>& isThere) {
    // Popups with other ids are dismissed through OnRelogin in every round, since one of them in
    // front would keep InFront from finding the album's buttons.
    constexpr std::string_view own[]{"UnpackPopup", "album_set_complete", "album_popup"};
    return Until([&] {
      for (const auto& popup : GetService<IVSLPopupService>()->ActivePopups()) {
        if (popup && std::ranges::find(own, popup->GetPopupID()) == std::end(own)) popup->OnRelogin();
      }
      Input::Tap({540, 1000});
      // The popup in front is looked up afresh for each name, as the tap on closeButton may
      // already have changed it. Inactive buttons are passed over, because a popup can hold pages
      // that aren't shown.
      for (const char* button : {"closeButton", "button"}) {
        if (auto* found = InFront(button); found && found->IsActiveInHierarchy()) Input::Tap(*found);
      }
      return isThere();
    });
  }
};

// Checks the end of an album from the last card to the offer of a new start, with the prize's
// chips and packs in between.
TEST_F(AlbumTest, TheLastCardCompletesItAndItsPrizesArePaidOnce) {
  ASSERT_TRUE(EnterLobby()) << Story();
  GetService<IVSLPopupService>()->DestroyAll();
  JsonArray cards;
  for (const auto& set : Album().GetAllSetsData()) {
    for (const auto& card : Album().GetCardsComponentDataPerSetID(set.SetId)) {
      // Card 101 is left out so that the album lacks exactly one card, which has to come from the
      // packs.
      if (card->Id != "101") cards.emplace_back(card->Id);
    }
  }
  server.Tell("/practice/album", JsonObject{{"cards", cards}, {"pack", 3}, {"amount", 2}});
  ASSERT_TRUE(PlayUntil([] { return IsOpen("album_popup"); })) << Story();
  EXPECT_TRUE(Album().IsAlbumComplete());
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);  // which holds the prize already
  ASSERT_FALSE(ChipsOnceShown().is_null()) << Chips();
  // Keeps the highest balance seen while the prize is shown. At the end it must equal the final
  // balance: chips added once by the server's balance and again by the prize page would show as a
  // higher peak, even if they were corrected later.
  std::int64_t most = 0;
  ASSERT_TRUE(Until([&] {
    most = std::max(most, Chips());
    if (auto* page = InFront("albumCompletePage")) Input::Tap(*page->FindDescendant("button"));
    return IsOpen("UnpackPopup");
  })) << "The prize has packs, too"
      << Story();
  // The unpacking popup is in front now, so the album's own popup is searched directly instead of
  // through InFront.
  EXPECT_FALSE(World::Find<VSLAlbumPopup>()->GetNode().FindDescendant("albumCompletePage")->IsActive());
  ASSERT_TRUE(PlayUntil([] { return !IsOpen("UnpackPopup"); })) << Story();
  ASSERT_TRUE(InFront("albumStartOverPage")->IsActiveInHierarchy());
  EXPECT_TRUE(InFront("resetSection")->IsActiveInHierarchy());
  EXPECT_FALSE(ChipsOnceShown().is_null()) << Chips();
  EXPECT_EQ(most, Chips());
}

TEST_F(AlbumTest, OnlyTheSetInViewIsLarge) {
  ASSERT_TRUE(EnterLobby()) << Story();
  server.Tell("/practice/album", JsonObject{{"cards", "all"}});
  for (const std::size_t set : {3, 0}) {
    GetService<IVSLPopupService>()->DestroyAll();
    Album().OpenAlbumScreen("");
    ASSERT_TRUE(Until([] { return World::Find<VSLAlbumPopup>() != nullptr; })) << Story();
    Wait(1);
    // The click is made on the icon component itself, so the icon needn't be on the visible part
    // of the screen.
    World::Find<VSLAlbumPopup>()->GetNode().GetAllInChildren<VSLAlbumSetIconComponent>().at(set)->OnIconClicked();
    Wait(1);
    const auto icons = World::Find<VSLAlbumIconSetsPager>()->GetNode().GetAllInChildren<VSLAlbumSetIconComponent>();
    // Exactly one icon may be above 1.05: two would mean that the former one didn't shrink, none
    // that the chosen one didn't grow.
    EXPECT_EQ(std::ranges::count_if(
                  icons, [](const auto* icon) { return icon->GetNode().template GetInChildren<Animator>()->GetNode().Scale().x > 1.05f; }),
              1);
  }
}

TEST_F(AlbumTest, ALostExchangeAndALostNewStartAreLearnt) {
  ASSERT_TRUE(EnterLobby()) << Story();
  server.Tell("/practice/album", JsonObject{{"points", 60}, {"cards", "all"}});
  // Starting to the lobby again makes the game read the album with the points and cards that were
  // just given.
  ASSERT_TRUE(EnterLobby()) << Story();
  // Both requests reach the server, but the connection is cut instead of an answer. The game has
  // to find out by itself what became of them.
  server.Scenario({{"/rest/album/exchange", {{"cut", true}}}, {"/rest/album/reset", {{"cut", true}}}});
  const auto offer = Album().GetDuplicateStoreData().DuplicateStoreItems.at(1);
  const auto exchanging = Album().RequestDuplicateStoreExchange(offer);
  ASSERT_TRUE(Until([&] { return exchanging.IsDone(); })) << Story();
  // The cooldown tells that the exchange was made. An offer that could still be purchased would
  // let the player pay twice.
  EXPECT_EQ(offer->State, VSLPurchasableItemState::Cooldown);

  VSLAlbumCheats::AlbumComplete();
  ASSERT_TRUE(Until([] { return Album().IsAlbumComplete(); })) << Story();
  const auto resetting = Album().RequestReset();
  ASSERT_TRUE(Until([&] { return resetting.IsDone(); })) << Story();
  // No cards are left, so the new start was learnt although its answer was lost.
  EXPECT_EQ(Album().GetAlbumProgressData().CurrentAmount.ReactiveValue(), 0);
}

TEST_F(AlbumTest, OfCountlessPacksAFewAreOpenedAtATime) {
  LeavesBalancesOpen();  // it ends before the prizes of the finished sets are collected
  ASSERT_TRUE(EnterLobby()) << Story();
  GetService<IVSLPopupService>()->DestroyAll();
  server.Tell("/practice/album", JsonObject{{"pack", 1}, {"amount", 100'000}});
  ASSERT_TRUE(PlayUntil([this] { return !server.Received("/rest/album/unpack").empty(); })) << Story();
  // The first request is enough to see the limit: it may name at most 20 of the 100,000 packs.
  EXPECT_LE(ParseJson(server.Received("/rest/album/unpack").front().as_string()).at("packs_ids").as_array().size(), 20u);
}

TEST_F(AlbumTest, TheNextAlbumFollowsWithoutARestart) {
  ASSERT_TRUE(EnterLobby()) << Story();
  // The first answer still tells of the album that is over, as when the two clocks differ a little.
  server.Scenario({{"/rest/album/state", {{"merge", {{"time_to_end_utc", Clock::UtcMs() - 1000}}}, {"times", 1}}}});
  // The changed answer puts the end 1000 ms into the past and is given once. The album gets ready
  // only if the game asks again after it.
  ASSERT_TRUE(StartToLobby()) << Story();
  EXPECT_TRUE(Until([] { return Album().IsReady(); })) << Story();
}

TEST_F(AlbumTest, APackThatStaysShutIsOfferedOnceInALobby) {
  ASSERT_TRUE(EnterLobby()) << Story();
  GetService<IVSLPopupService>()->DestroyAll();
  // The answer holds no results, so the pack isn't opened and still belongs to the player, who
  // could be offered it again and again.
  server.Scenario({{"/rest/album/unpack", {{"unheard", true}, {"replace", {{"results", JsonArray()}}}}}});
  server.Tell("/practice/album", JsonObject{{"pack", 1}});
  ASSERT_TRUE(Until([] { return IsOpen("UnpackPopup"); })) << Story();
  ASSERT_TRUE(PlayUntil([] { return !IsOpen("UnpackPopup"); })) << Story();
  Wait(5);
  EXPECT_FALSE(IsOpen("UnpackPopup"));
}

TEST_F(AlbumTest, TheWelcomeComesOnceEvenIfItsPackIsRefused) {
  ASSERT_TRUE(EnterLobby()) << Story();
  GetService<IVSLPopupService>()->DestroyAll();
  server.Scenario({{"/rest/album/packs/starter", {{"refuse", JsonObject()}}}});
  // The steps are there as long as the welcome is still due, so they must exist now and be gone at
  // the end.
  ASSERT_TRUE(Album().AlbumFtueStepsConfig());
  Album().OpenAlbumScreen("");
  ASSERT_TRUE(Until([] { return World::Find<VSLAlbumFtueSequencerComponent>() != nullptr; })) << Story();
  World::Find<VSLAlbumFtueSequencerComponent>()->OnNextStepClicked();
  // The refused starter pack mustn't keep the steps alive, or the welcome would return whenever
  // the album is opened.
  EXPECT_TRUE(Until([] { return !Album().AlbumFtueStepsConfig(); })) << Story();
}

TEST_F(AlbumTest, APackWhoseAnswerIsLostIsInTheAlbum) {
  ASSERT_TRUE(EnterLobby()) << Story();
  GetService<IVSLPopupService>()->DestroyAll();
  server.Scenario({{"/rest/album/unpack", {{"cut", true}, {"times", 1}}}});
  server.Tell("/practice/album", JsonObject{{"pack", 1}});
  ASSERT_TRUE(Until([] { return IsOpen("UnpackPopup"); })) << Story();
  ASSERT_TRUE(PlayUntil([] { return !IsOpen("UnpackPopup"); })) << Story();
  // The cards are counted although the game never got the answer to its request.
  EXPECT_TRUE(Until([] { return Album().GetAlbumProgressData().CurrentAmount.ReactiveValue() > 0; })) << Story();
  // Two seconds of frames, in which the popup would come back if the pack were still thought to be
  // shut.
  Frames(40, 0.05);
  EXPECT_FALSE(IsOpen("UnpackPopup")) << "as it was opened";
}

}  // namespace
}  // namespace Vostrel
