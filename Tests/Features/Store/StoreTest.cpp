/*
 * Tests the store from its model up to the open dialog, and the gifts claimed from the inbox. The
 * model tests need no game: they add and remove sales and coupons and look at which cashier a row
 * then shows. The others start the whole client against a scripted server, tap real nodes and wait
 * for the screen to follow. A scenario has to be set before the client enters the lobby, since the
 * inbox and the banners are answered from it.
 */
#include "App/TopBar/VSLTopBarManager.h"
#include "Features/Inbox/InboxManager.h"
#include "Features/Store/CashierView.h"
#include "Features/Store/StoreController.h"
#include "Features/Store/StoreManager.h"
#include "Tests/Features/Store/Shopping.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;

// A cashier without offers gets one offer of 500 chips, so tests that care only for ids and titles
// can leave the offers out. The set always holds a single cashier.
VSLCashierSetData SetOf(const std::string& key, VSLCashierData cashier, std::int32_t order = 0) {
  if (cashier.offers.empty()) cashier.offers = {{.id = 1, .price = {.sku = "chips_1"}, .currencies = {{VSLCurrency::chips, 0, 500}}}};
  return {.key = key, .cashiers = {std::move(cashier)}, .order = order};
}

TEST(StoreModel, SalesAndCouponsComeAndGo) {
  using enum StoreCashierState;
  StoreModel model({{"chips", SetOf("chips", {.id = 1}, 1)}, {"diamonds", SetOf("diamonds", {.id = 2}, 10)}});
  // Gives each row in the order shown, as its key and the id of the cashier that its current state
  // selects, such as "chips 4".
  const auto rows = [&] {
    std::vector<std::string> shown;
    for (const auto& row : model.CashierModels()) {
      const auto* cashier = row.TryGetCashierData(row.CurrentState);
      shown.push_back(row.Key + " " + (cashier ? std::to_string(cashier->id) : "none"));
    }
    return shown;
  };
  EXPECT_FALSE(model.SetCashier(SetOf("tokens", {.id = 9}), COUPON)) << "nothing that it could be for";
  // Unlike a coupon, a sale may bring a row of its own. Its order 5 puts it between chips with 1
  // and diamonds with 10.
  EXPECT_TRUE(model.SetCashier(SetOf("tokens", {.id = 3}, 5), SALE));
  EXPECT_THAT(rows(), ElementsAre("chips 1", "tokens 3", "diamonds 2"));
  model.SetCashier(SetOf("chips", {.id = 4, .limit = 2}), SALE);
  // The coupon is added but does not show, since a row keeps its state until the coupon is taken.
  model.SetCashier(SetOf("chips", {.id = 5}), COUPON);
  EXPECT_THAT(rows(), ElementsAre("chips 4", "tokens 3", "diamonds 2"));
  // The limit of 2 counts purchases of the cashier: the first leaves the sale standing, the second
  // ends it, and the row goes back to cashier 1 rather than on to coupon 5.
  model.UpdateStoreOfferAvailablePurchases(4, 1, 1);
  EXPECT_EQ(rows()[0], "chips 4");
  model.UpdateStoreOfferAvailablePurchases(4, 1, 1);
  EXPECT_EQ(rows()[0], "chips 1") << "sold out";
  // Here the offers carry the limits, one purchase each, so the sale has to outlast the first and
  // end with the second.
  model.SetCashier(SetOf("chips", {.id = 6, .offers = {{.id = 1, .available_purchases = 1}, {.id = 2, .available_purchases = 1}}}), SALE);
  model.UpdateStoreOfferAvailablePurchases(6, 1, 1);
  EXPECT_EQ(rows()[0], "chips 6");
  model.UpdateStoreOfferAvailablePurchases(6, 2, 1);
  EXPECT_EQ(rows()[0], "chips 1") << "each offer was bought";
  // The state is set by hand, as if the player had taken the coupon. Removing it must bring the
  // row back to a cashier that still exists, here 1, because the sale is sold out.
  model.TryGetCashierModel("chips")->CurrentState = COUPON;
  model.RemoveCashier("chips", COUPON);
  // This removal goes by the cashier's id. Tokens had nothing but that sale, so the whole row
  // disappears.
  model.RemoveCashier(3);
  EXPECT_THAT(rows(), ElementsAre("chips 1", "diamonds 2"));
}

TEST(StoreModel, ACouponNeverTakesABetterSaleAway) {
  using enum StoreCashierState;
  const auto cashier = [](std::int32_t id, float percent) {
    return VSLCashierData{.id = id, .offers = {{.id = 1, .view = {.sale_percentage = percent}}}};
  };
  // Below, equal to and above the sale's 50 percent: only 80 is offered, as an equal coupon gains
  // the player nothing.
  for (const float coupon : {25.f, 50.f, 80.f}) {
    StoreModel model({{"chips", SetOf("chips", cashier(1, 0), 1)}});
    model.SetCashier(SetOf("chips", cashier(2, 50)), SALE);
    model.SetCashier(SetOf("chips", cashier(3, coupon)), COUPON);
    auto& row = *model.TryGetCashierModel("chips");
    EXPECT_EQ(row.OfferedCoupon() != nullptr, coupon > 50) << coupon;
    // The state is forced to the coupon even where none is offered, so that its removal is tried
    // in all three cases. The row must return to sale 2, not to the plain cashier 1.
    row.CurrentState = COUPON;
    model.RemoveCashier("chips", COUPON);
    EXPECT_EQ(row.TryGetCashierData(row.CurrentState)->id, 2) << "the sale is still on";
  }
}

struct StoreTest : ShoppingTest {
  // Opens the store by the plus beside the chips.
  bool OpenStore() {
    // Nothing opens by itself.
    server.Scenario({{"get_pending_rewards", {{"merge", {{"rewards_per_source", JsonArray()}}}}},
                     {"banners", {{"replace", {{"banners", JsonArray()}}}}}});
    SignedIn();
    if (!EnterLobby()) return false;
    // Looked up again at each poll, because the top bar and its views may not be there yet; a null
    // node counts as not tappable.
    const auto plus = []() -> Node* {
      const auto* bar = VSLTopBarManager::Instance()->VisibleTopBar();
      auto* chips = bar ? bar->SubView(VSLCurrency::chips) : nullptr;
      return chips ? &chips->GetNode() : nullptr;
    };
    if (!Until([&] { return CanBeTapped(plus()); })) return false;
    Input::Tap(*plus());
    return Until([] { return !Rows().empty(); });
  }
  // Collected afresh at each call, so no pointer is kept to a row that the store may have
  // replaced. It is empty while the store is not showing.
  static std::vector<CashierView*> Rows() {
    auto* store = DialogsManager::Instance()->GetDialogIfShowing(VSLDialogsEnum::store);
    return store ? store->GetNode().GetAllInChildren<CashierView>() : std::vector<CashierView*>();
  }
  // Each row must have a descendant "title" with a text, and callers that read the first title
  // need at least one row.
  static std::vector<std::string> Titles() {
    std::vector<std::string> titles;
    for (const auto* row : Rows()) titles.push_back(row->GetNode().FindDescendant("title")->Get<Text>()->text);
    return titles;
  }
  static Node* FirstOffer() { return Rows().empty() ? nullptr : &Rows()[0]->GetNode().Find("offers")->Child(0); }
  // The wait makes sure that the offer exists and that nothing covers it, so a tap that goes
  // through also shows that the screen is free again.
  static bool TapFirstOffer() {
    const bool isFree = Until([] { return CanBeTapped(FirstOffer()); });
    if (isFree) Input::Tap(*FirstOffer());
    return isFree;
  }
};

TEST_F(StoreTest, ATapBuysAndTheScreenIsFreeAgain) {
  ASSERT_TRUE(OpenStore()) << Story();
  EXPECT_THAT(Titles(), ElementsAre("Chips", "Diamonds"));
  // Read before the one sale that succeeds. The three refusals after it must leave the total at
  // 100,000 more.
  const auto before = Balance();
  ASSERT_TRUE(TapFirstOffer());
  EXPECT_TRUE(Press(VSLDialogsEnum::purchase_thanks, "closeButton")) << Story();
  EXPECT_TRUE(Until([] { return CanBeTapped(FirstOffer()); })) << Story();
  EXPECT_EQ(Balance(), before + 100'000);
  for (const char* reason : {"UserCancelled", "PaymentDeclined", "ExistingPurchasePending"}) {
    SCOPED_TRACE(reason);
    kits.Answer("store.buy", {{"failure", {{"reason", reason}}}});
    ASSERT_TRUE(TapFirstOffer()) << Story();
    // Each refusal has to tell the player something. The popups are then destroyed, as they could
    // cover the offer that the next round taps.
    EXPECT_TRUE(Until([] { return GetService<IVSLPopupService>()->IsShowingPopups(); })) << Story();
    GetService<IVSLPopupService>()->DestroyAll();
  }
  EXPECT_TRUE(Until([] { return CanBeTapped(FirstOffer()); }));
  EXPECT_EQ(Balance(), before + 100'000);
}

TEST_F(StoreTest, SalesAndCouponsChangeTheOpenStoreForTheirTime) {
  using enum StoreCashierState;
  ASSERT_TRUE(OpenStore()) << Story();
  const auto store = StoreManager::Instance();
  // The coupon lasts 3600, far longer than the test, so its time cannot be what changes the titles
  // below.
  store->SetNewCashier(SetOf("chips", {.id = 50, .expire = 3600, .title = "Coupon", .pre_apply_text = "{0}", .post_apply_text = "{0}"}),
                       COUPON);
  EXPECT_EQ(Titles()[0], "Chips") << "until the player takes it";
  Node* strip = Rows()[0]->GetNode().FindDescendant("apply");
  EXPECT_TRUE(Until([&] { return CanBeTapped(strip); }));
  Input::Tap(*strip);
  EXPECT_TRUE(Until([] { return Titles()[0] == "Coupon"; }));
  // The sale comes while the coupon is taken and shows at once. After its 2 seconds the title is
  // the plain "Chips", although the coupon's own time is not over.
  store->SetNewCashier(SetOf("chips", {.id = 51, .expire = 2, .title = "Sale"}), SALE);
  EXPECT_EQ(Titles()[0], "Sale");
  EXPECT_TRUE(Until([] { return Titles()[0] == "Chips"; })) << "its time is over";

  // As the banners tell of it.
  server.Scenario(JsonObject());
  // Pushes a list with a single banner, whose id is also that of its cashier. Both are given 60
  // seconds, counted from the sending.
  const auto tell = [this](std::int32_t banner, const char* title) {
    const JsonObject price{{"sku", "chips_1"}, {"amount", 1.99}},
        offer{{"id", 1}, {"price", price}, {"currencies", JsonArray{{{"type", 1}, {"value", 500}}}}};
    const JsonObject cashier{{"id", banner}, {"title", title}, {"expire", 60}, {"offers", JsonArray{offer}}};
    server.Push("banners", {{"banners", JsonArray{{{"id", banner},
                                                   {"type", "sale"},
                                                   {"expire", 60},
                                                   {"cashier", {{"key", "chips"}, {"order", 1}, {"cashiers", JsonArray{cashier}}}}}}}});
  };
  tell(60, "First");
  EXPECT_TRUE(Until([] { return Titles()[0] == "First"; }));
  Wait(10);
  // The same banner is told again after 10 seconds, once more with 60. The time already running
  // must go on: about 49 seconds are left then, while a fresh start would leave about 59 and fail
  // the check for less than 55.
  tell(60, "First");
  Wait(1);
  EXPECT_LT(StoreController::GetRemainingTimeForCashier(60), 55) << "each list tells of it again";
  // This list no longer holds banner 60, so its sale has to make way although it has time left.
  tell(61, "Second");
  EXPECT_TRUE(Until([] { return Titles()[0] == "Second"; })) << "in place of the first";
}

TEST_F(StoreTest, AGiftFromTheInboxIsCreditedOnceWhenTheServerSaysSo) {
  LeavesBalancesOpen();  // the gift is the scenario's, not the server's
  const JsonObject gift{{"id", 5}, {"reward", 2500}, {"type", "reward"}, {"sender", ""}};
  server.Scenario({{"gotInbox", {{"replace", {{"inbox_data", JsonArray{gift}}}}}},
                   {"balance_update", {{"silent", true}}},  // the server's total knows nothing of this gift
                   {"gotInboxClaimReward", {{"replace", {{"success", true}, {"id", JsonArray{5}}}}}},
                   {"get_pending_rewards", {{"merge", {{"rewards_per_source", JsonArray()}}}}}});
  SignedIn();
  ASSERT_TRUE(EnterLobby()) << Story();
  // Reads the client's own count, not the server's as Balance does, because this gift exists only
  // in the scenario.
  const auto chips = [] {
    std::int64_t amount = 0;
    VSLCurrenciesService::Instance()->TryGetCurrencyByType(VSLCurrency::chips, amount);
    return amount;
  };
  const auto before = chips();
  ASSERT_TRUE(Press(VSLDialogsEnum::reward_collect, "collectButton")) << Story();
  auto* dialog = DialogsManager::Instance()->GetDialogIfShowing(VSLDialogsEnum::reward_collect);
  // Going back while the claim is on its way must neither credit the gift early nor claim it a
  // second time, as the checks below show.
  dialog->PerformBackAction();
  EXPECT_EQ(chips(), before) << "nothing before the answer";
  EXPECT_TRUE(Until([] { return !DialogsManager::Instance()->IsShowing(VSLDialogsEnum::reward_collect); }));
  EXPECT_EQ(chips(), before + 2500);
  EXPECT_EQ(server.Received("get_inbox_claim_reward").size(), 1u);
}

TEST_F(StoreTest, AfterARefusedClaimTheNextGiftIsCreditedOnce) {
  LeavesBalancesOpen();  // the gift is the scenario's, not the server's
  const JsonObject gift{{"id", 5}, {"reward", 2500}, {"type", "contact"}, {"sender", "b1"}};
  // Only the first claim is refused, and it carries no ids. The silent balance keeps the server's
  // total from covering up what the client adds itself.
  server.Scenario({{"gotInbox", {{"replace", {{"inbox_data", JsonArray{gift}}}}}},
                   {"balance_update", {{"silent", true}}},  // the server's total knows nothing of this gift
                   {"gotInboxClaimReward", {{"replace", {{"success", false}}}, {"times", 1}}},
                   {"get_pending_rewards", {{"merge", {{"rewards_per_source", JsonArray()}}}}}});
  SignedIn();
  ASSERT_TRUE(EnterLobby()) << Story();
  const auto before = VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips);
  const auto inbox = InboxManager::Instance();
  inbox->ClaimInboxData({5});
  // The request must have left before the 3 seconds start, so that they are spent on the refusal
  // coming back.
  ASSERT_TRUE(Until([&] { return !server.Received("get_inbox_claim_reward").empty(); })) << Story();
  Wait(3);
  EXPECT_EQ(VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips), before);
  // A callback left over from the refused claim could still act when the next one succeeds, and
  // the gift would then count twice.
  EXPECT_FALSE(AppManager::Instance()->onClaimedInboxReward) << "nobody waits for it any more";
  // Reports the success directly, without a second request, so the 2,500 can only come from this
  // call.
  inbox->OnClaimed({5});
  Wait(3);
  EXPECT_EQ(VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips), before + 2500);
}

}  // namespace
}  // namespace Vostrel
