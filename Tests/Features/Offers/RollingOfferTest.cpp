/*
 * Walks the trail of offers behind banner 72, where gifts and purchases alternate and one tile at
 * a time has its turn. Open waits for the banner and brings up its popup, Next looks for the tile
 * whose turn it is, and Take taps that tile once it shows the expected amount. The tests disturb
 * single steps with failed purchases, cut answers or a popup that is closed midway, and then
 * compare the chips gained with the sum of the steps.
 */
#include "Engine/UI/Canvas.h"
#include "Features/Banners/IVSLBannersService.h"
#include "Features/Offers/VSLRollingOfferItemView.h"
#include "Tests/Features/Offers/Offers.h"

namespace Vostrel {
namespace {

const std::string kTrail = "banners_rolling_offer_popup_72";

// The practice server's trail: a gift, 1.99, a gift, 4.99, a gift.
struct RollingOfferTest : OffersTest {
  bool Open() {
    const auto banners = GetService<IVSLBannersService>();
    // Both the banner's data and its loaded pictures are needed before the click, which is handed
    // the data. A timeout in either wait makes Open return false.
    const auto isThere = [&] {
      const auto pictures = banners->GetBannerAssetsInfoById(72);
      return banners->GetBannerInfo(72) && pictures && pictures->isLoaded;
    };
    if (!Until(isThere)) return false;
    banners->OnIconButtonClick(banners->GetBannerInfo(72));
    return Until([] { return Popup(kTrail) != nullptr; });
  }
  // The tile whose turn it is, once it can be pressed.
  static VSLRollingOfferItemView* Next() {
    auto* popup = Popup(kTrail);
    if (!popup) return nullptr;
    for (auto* tile : popup->GetAllInChildren<VSLRollingOfferItemView>()) {
      const auto* lock = tile->GetNode().FindDescendant("lock")->Get<Group>();
      const auto* card = tile->GetNode().FindDescendant("card");
      // All three conditions must hold exactly, so a tile whose lock or card is still fading, say
      // with an alpha of 0.5, is passed over and the caller asks again in a later frame.
      if (lock->alpha == 0 && card->Get<Button>()->interactable && card->Get<Group>()->alpha == 1) return tile;
    }
    return nullptr;
  }
  // Presses the tile with that amount.
  static testing::AssertionResult Take(const std::string& amount) {
    // Comparing the amount keeps a step from being pressed twice: after 10K the wait lasts until
    // the tile in turn shows 180K. If another amount is in turn, it ends in a failure that names
    // the one expected.
    const auto isNext = [&] {
      auto* tile = Next();
      const auto* value = tile ? tile->GetNode().FindDescendant("value") : nullptr;
      return value && value->IsActiveInHierarchy() && value->Get<Text>()->text == amount && IsFree(*tile->GetNode().FindDescendant("card"));
    };
    if (!Until(isNext)) return testing::AssertionFailure() << amount << Story();
    // Next() is dereferenced unchecked here, which relies on the wait having just succeeded.
    Input::Tap(*Next()->GetNode().FindDescendant("card"));
    return testing::AssertionSuccess();
  }
};

TEST_F(RollingOfferTest, IsWalkedToItsEnd) {
  ASSERT_TRUE(EnterLobby()) << Story();
  const auto trail = [] { return GetService<IVSLBannersService>()->GetBannerInfo(72); };
  ASSERT_TRUE(Until([&] { return trail() != nullptr; })) << Story();
  trail()->cashier.cashiers.front().offers[1].currencies.front().level = 50;  // a larger pile than there are pictures of
  ASSERT_TRUE(Open()) << Story();
  const auto before = Owned(VSLCurrency::chips);

  // After any failure the tile can be pressed again.
  server.Scenario({{"claim_free_offer_v2", {{"cut", true}, {"times", 1}}}});
  // The 10K is tapped only once although its answer is cut, so the trail has to move on to 180K
  // without another tap.
  ASSERT_TRUE(Take("10K"));
  kits.Answer("store.buy", {{"failure", {{"reason", "UserCancelled"}}}});
  ASSERT_TRUE(Take("180K"));
  CloseNotice();
  kits.Answer("store.buy", {{"failure", {{"reason", "PurchasingUnavailable"}}}});
  ASSERT_TRUE(Take("180K"));
  CloseNotice();
  // The receipt repeats the id from the request, so different products get different receipts,
  // which one fixed text could not give.
  kits.AnswerWith("store.buy", [](const JsonObject& arguments) { return Json{{"receipt", arguments.at("id")}}; });
  ASSERT_TRUE(Take("180K"));
  ASSERT_TRUE(Take("15"));
  ASSERT_TRUE(Take("600K"));
  ASSERT_TRUE(Take("250K"));
  ASSERT_TRUE(Press(kTrail, "finishButton")) << Story();
  ASSERT_TRUE(UntilGone(kTrail)) << Story();
  EXPECT_FALSE(GetService<IVSLBannersService>()->GetBannerInfo(72));
  // The step of 15 is missing from this sum because it doesn't pay in chips. The other four make
  // 1,040,000.
  const auto gained = 10'000 + 180'000 + 600'000 + 250'000;
  EXPECT_TRUE(Until([=] { return Owned(VSLCurrency::chips) == before + gained; })) << Owned(VSLCurrency::chips) - before;
  // The total above could have been reached by the client's own adding. After the server has been
  // asked for the balance, the same total must still stand.
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
  Frames(20, 0.05);
  EXPECT_EQ(Owned(VSLCurrency::chips), before + gained);
}

TEST_F(RollingOfferTest, GoesOnAfterTheStepDuringWhichItWasClosed) {
  ASSERT_TRUE(EnterLobby()) << Story();
  kits.AnswerWith("store.buy", [](const JsonObject& arguments) { return Json{{"receipt", arguments.at("id")}}; });
  const auto before = Owned(VSLCurrency::chips);
  // Every round opens the trail anew, and taking the next amount proves that the step before was
  // counted although its popup was gone. The last round also has its answer cut.
  for (const std::string step : {"10K", "180K", "15"}) {
    if (step == "15") server.Scenario({{"claim_free_offer_v2", {{"cut", true}, {"times", 1}}}});
    ASSERT_TRUE(Open() && Take(step)) << Story();
    Frames(20, 0.05);  // the claim has begun
    // The player's turn at a table is what closes the popup here, with no button pressed.
    GetService<IVSLPopupService>()->OnTablePlayerTurn();
    ASSERT_TRUE(UntilGone(kTrail)) << Story();
  }
  ASSERT_TRUE(Open() && Take("600K")) << Story();
  // 10,000, 180,000 and 600,000 make 790,000; the 15 again adds no chips.
  EXPECT_TRUE(Until([=] { return Owned(VSLCurrency::chips) == before + 790'000; })) << Owned(VSLCurrency::chips) - before;
}

}  // namespace
}  // namespace Vostrel
