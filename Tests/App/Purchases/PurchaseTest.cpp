/*
 * Breaks off a purchase for money at several points of its way and checks that what was paid is
 * granted once, to the player who paid. Buy starts it, the app store answers or raises
 * store.purchased, the server verifies the receipt, chips are granted, the store gets its
 * confirmation and a thanks dialog comes up. The tests steer this from outside: server.Scenario
 * spoils answers, and kits or phone stand for the app store. The thanks are part of the purchase,
 * so tests that wait for a successful Buy also see to it that they go away.
 */
#include "App/Content/DownloadManager.h"
#include "App/Purchases/PurchaseResponseManager.h"
#include "Core/Events/VSLPurchaseEvents.h"
#include "Engine/Data/Preferences.h"
#include "Tests/App/PaidActions.h"
#include "Tests/Features/Store/Shopping.h"

namespace Vostrel {
namespace {

using enum VSLPurchaseStatus;

// Buys 100,000 chips for money.
struct PurchaseTest : ShoppingTest {
  // Returns as soon as the purchase has begun. A caller who doesn't need the outcome may drop the
  // task, and the purchase goes on without it.
  Task<PurchaseOutcome> Buy() {
    return PurchaseResponseManager::Instance()->Buy({.CashierSetKey = "chips", .CashierId = 1, .OfferId = 1, .Sku = "chips_1"},
                                                    {.Source = VSLPurchaseSource::store});
  }
};

// Six steps with three accidents each make 18 purchases. Each is disturbed at its step, the game
// is restarted, and the chips must then be there once if the store was paid.
TEST_F(PurchaseTest, WhatIsPaidIsGrantedOnceWhateverHappens) {
  const std::string verify = "verify_purchase_v2", balance = "balance_update";
  const auto atOnce = [] { return true; };
  std::size_t asked = 0;
  std::optional<StandIn> phone;  // a new one for each run
  const auto isAsked = [&] { return server.Received(verify).size() > asked; };
  const auto isGranted = [&] { return phone->Count("store.confirm") > 0; };
  const auto isThanked = [] { return DialogsManager::Instance()->IsShowing(VSLDialogsEnum::purchase_thanks); };
  const struct {
    const char* name;
    std::string answer;  // the server's next answer
    bool isHeard;        // whether the server hears that request
    std::function<bool()> isReached;
    std::string failing = "";  // the app store's call that fails
  } steps[]{
      {"started", "", false, atOnce, "store.buy"},
      {"paid at the store", verify, false, atOnce},
      {"the server is asked", verify, false, isAsked},
      {"its answer is on the way", verify, true, isAsked},
      {"granted, and not confirmed at the store", balance, true, isGranted, "store.confirm"},
      {"thanks are shown", balance, true, isThanked},
  };
  enum Accident { TheClientEnds, TheConnectionIsLost, TheAnswerIsAnError };
  // The store keeps a receipt until the purchase is confirmed, so an empty one means that nothing
  // is open any more.
  const auto isConfirmed = [] { return Kits::Store().Find("chips_1") && Kits::Store().Find("chips_1")->receipt.empty(); };
  const auto restart = [&] {
    // The accident is taken back first, so that the new run can settle what the last one left
    // open.
    server.Scenario(JsonObject());
    // emplace destroys the old phone before it makes the new one, so two never exist at once. The
    // first restart has to come before anything that uses phone, which is empty until then.
    phone.emplace();
    return EnterLobby() && Until(isConfirmed);
  };
  SignedIn();
  ASSERT_TRUE(restart()) << Story();
  for (const auto& step : steps) {
    for (const auto accident : {TheClientEnds, TheConnectionIsLost, TheAnswerIsAnError}) {
      SCOPED_TRACE(step.name + std::string(", accident ") + std::to_string(accident));
      const bool isPaid = !step.answer.empty();
      const auto before = Balance();
      asked = server.Received(verify).size();
      // unheard decides whether the server carries the request out before the answer is lost. With
      // times = 1 the fault is used up after one answer.
      JsonObject fate{{"unheard", !step.isHeard}, {"times", 1}};
      if (accident == TheAnswerIsAnError) fate["refuse"] = {{"code", 500}, {"message", "Busy"}};
      else fate["silent"] = true;
      server.Scenario({{step.answer, fate}});
      if (!step.failing.empty()) phone->Answer(step.failing, {{"failure", {{"reason", "PaymentDeclined"}}}});
      Buy();
      EXPECT_TRUE(Until(step.isReached)) << Story();
      if (accident == TheConnectionIsLost) server.CutConnections();
      // A client that ends gets no time to react. In the other cases the game has three seconds to
      // help itself before the restart.
      if (accident != TheClientEnds) Wait(3);
      ASSERT_TRUE(restart()) << Story();
      // From 1,000 chips a paid step must lead to 101,000. Still 1,000 would be a lost payment,
      // and 201,000 a second grant.
      EXPECT_EQ(Balance(), before + (isPaid ? 100'000 : 0));
    }
  }
}

TEST_F(PurchaseTest, WhoSellsLearnsEveryOutcome) {
  SignedIn();
  ASSERT_TRUE(EnterLobby()) << Story();
  const auto outcome = [&](const char* reason) {
    if (reason) kits.Answer("store.buy", {{"failure", {{"reason", reason}}}});
    const auto buying = Buy();
    EXPECT_TRUE(Until([&] {
      if (auto* thanks = DialogsManager::Instance()->GetDialogIfShowing(VSLDialogsEnum::purchase_thanks)) thanks->OnCloseClick();
      return buying.IsDone();
    })) << Story();
    EXPECT_FALSE(GetService<IVSLPurchaseService>()->PurchasingInProcess);
    EXPECT_FALSE(GetService<IVSLPurchaseService>()->CurrentAfterPurchaseData);
    return buying.IsDone() ? buying.Result().status : Pending;
  };
  EXPECT_EQ(outcome(nullptr), Verified);
  const auto before = Balance();
  server.Scenario({{"verify_purchase_v2", {{"unheard", true}, {"refuse", {{"code", 500}, {"message", "Busy"}}}, {"times", 1}}}});
  EXPECT_EQ(outcome(nullptr), Failed);
  EXPECT_EQ(outcome(nullptr), Verified) << "he has paid already, and tries once more";
  // The payment that the server refused is still open, and the second try settles it. So two calls
  // of Buy bring 100,000 chips and not 200,000.
  EXPECT_EQ(Balance(), before + 100'000);
  int told = 0;
  // Added only now, so the failure above isn't counted. A cancelled and a waiting purchase raise
  // the event too, which makes three.
  GetService<IVSLEventsService>()->AddEventListener<VSLOnPurchaseFailedEvent>(
      [&](const auto& event) { told += event.Source == VSLPurchaseSource::store; });
  EXPECT_EQ(outcome("UserCancelled"), Cancelled);
  EXPECT_EQ(outcome("PaymentDeclined"), Failed);
  EXPECT_EQ(outcome("ExistingPurchasePending"), Pending);
  EXPECT_EQ(told, 3);
}

TEST_F(PurchaseTest, ARefusalLeadsToTheHelpDeskThatTheServerNames) {
  SignedIn();
  // Set before the lobby is entered, because the game gets its config on the way there. The
  // refusal has no times, so it meets each try.
  server.Scenario({{"gotConfig", {{"merge", {{"config_data", {{"zendesk_url", "https://help.example.com/form"}}}}}}},
                   {"verify_purchase_v2", {{"refuse", {{"code", 500}}}}}});
  ASSERT_TRUE(EnterLobby()) << Story();
  kits.Answer("store.buy", {{"receipt", "paid"}});
  Buy();
  ASSERT_TRUE(Until([&] { return PlayedGame::Touch("actionButton"), kits.Count("phone.openUrl") > 0; })) << Story();
  EXPECT_TRUE(kits.Last("phone.openUrl").at("url").as_string().starts_with("https://help.example.com/form?"));
}

TEST_F(PurchaseTest, ThanksThatWereHiddenKeepNobodyElseWaiting) {
  SignedIn();
  ASSERT_TRUE(EnterLobby()) << Story();
  const auto dialogs = DialogsManager::Instance();
  const std::pair<const char*, std::function<void()>> ways[]{
      {"all dialogs are hidden", [&] { dialogs->CloseAllDialogs(); }},
      {"it is destroyed", [&] { Destroy(&dialogs->GetDialogIfShowing(VSLDialogsEnum::purchase_thanks)->GetNode()); }},
      {"another screen comes", [] { Hud().BackToLobby(); }},
      {"the player closes it", [&] { dialogs->CloseDialogByType(VSLDialogsEnum::purchase_thanks); }},
  };
  for (const auto& [way, hide] : ways) {
    SCOPED_TRACE(way);
    const auto buying = Buy();
    ASSERT_TRUE(UntilShown(VSLDialogsEnum::purchase_thanks)) << Story();
    hide();
    ASSERT_TRUE(Until([&] { return buying.IsDone(); })) << Story();
    EXPECT_EQ(buying.Result(), Verified);
    EXPECT_EQ(buying.Result().rewards.front().ItemAmount, 100'000);
    EXPECT_FALSE(GetService<IVSLPurchaseService>()->PurchasingInProcess) << "balances stand still meanwhile";
  }
}

TEST_F(PurchaseTest, ThanksListWhatWasBoughtAsTheOfferSaidIt) {
  SignedIn();
  ASSERT_TRUE(EnterLobby()) << Story();
  const auto loading = DownloadManager::Instance()->WaitForAssetBundle("general_rewards", 5);
  ASSERT_TRUE(Until([&] { return loading.IsDone(); })) << Story();
  const auto listed = [](std::vector<VSLItemBaseData> rewards) {
    const auto* thanks = DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::purchase_thanks,
                                                                PurchaseDataReponse::PurchaseData{.rewards = std::move(rewards)});
    std::string amounts;
    for (const auto* label : thanks->GetNode().FindDescendant("items")->GetAllInChildren<Text>()) amounts += label->text + "|";
    return amounts;
  };
  using enum VSLItemType;
  // A single wheel has no amount, 1,050,000 chips are shortened to 1.05M, and 3 diamonds stay 3.
  EXPECT_EQ(listed({{GoldenWheel, 1}, {Chips, 1'050'000}, {Diamonds, 3}}), "|1.05M|3|");
  EXPECT_EQ(listed({{Diamonds, 1500}}), "1.5K|");
}

TEST_F(PurchaseTest, AWaitingPurchaseStaysWhatItWas) {
  SignedIn();
  ASSERT_TRUE(EnterLobby()) << Story();
  const auto fail = [&](const char* reason) { kits.Answer("store.buy", {{"failure", {{"reason", reason}}}}); };
  const auto buy = [](std::int32_t offer) {
    // Offers 7 and 1 share one Sku, so the store's report can't tell them apart. The client has to
    // remember that the waiting purchase was for 7.
    const auto buying = PurchaseResponseManager::Instance()->Buy({.CashierId = 1, .OfferId = offer, .Sku = "chips_1"},
                                                                 {.Source = VSLPurchaseSource::store});
    EXPECT_TRUE(Until([&] { return buying.IsDone(); })) << Story();
    // Verified stands for an unfinished purchase because no caller here expects it, so each of
    // them then fails.
    return buying.IsDone() ? buying.Result().status : Verified;
  };
  int number = 0;
  for (const auto* reason : {"ExistingPurchasePending", "UserCancelled", "PaymentDeclined"}) {
    SCOPED_TRACE(reason);
    const auto asked = server.Received("verify_purchase_v2").size();
    fail("ExistingPurchasePending");
    EXPECT_EQ(buy(7), Pending);
    const std::string receipt = "paid later " + std::to_string(++number);
    fail(reason);
    EXPECT_NE(buy(1), Verified) << "another offer of the same price";
    kits.Raise("store.purchased", {{"id", "chips_1"}, {"receipt", receipt}});
    const auto isAsked = [&] {
      const auto all = server.Received("verify_purchase_v2");
      return all.size() > asked && all.back().at("receipt") == Json(receipt);
    };
    ASSERT_TRUE(Until(isAsked)) << Story();
    EXPECT_EQ(server.Received("verify_purchase_v2").back().at("offer_id"), 7);
    ASSERT_TRUE(Press(VSLDialogsEnum::purchase_thanks, "closeButton")) << Story();
  }
  // Paid, and refused for the moment.
  server.Scenario({{"verify_purchase_v2", {{"unheard", true}, {"refuse", {{"code", 500}, {"message", "Busy"}}}, {"times", 1}}}});
  kits.Answer("store.buy", {{"receipt", "paid"}});
  EXPECT_EQ(buy(7), Failed);
  // The store refuses to sell again while the first payment is open. That payment is settled as
  // offer 7, with thanks, while the new try for offer 1 still fails.
  fail("DuplicateTransaction");
  EXPECT_EQ(buy(1), Failed);
  ASSERT_TRUE(Press(VSLDialogsEnum::purchase_thanks, "closeButton")) << Story();
  EXPECT_EQ(server.Received("verify_purchase_v2").back().at("offer_id"), 7);
}

TEST_F(PurchaseTest, AllThatIsOpenAtTheStoreIsGrantedInTheLobby) {
  SignedIn();
  ASSERT_TRUE(EnterLobby()) << Story();
  const auto before = Balance();
  // Purchases that were paid while the client wasn't running.
  JsonArray payloads;
  for (const auto offer : {1, 2, 3}) {
    const auto id = "chips_" + std::to_string(offer);
    Preferences::SetString("practice_receipt_" + id, "open " + id);
    payloads.push_back({{"Key", id}, {"Payload", FieldNameJson().Text(VSLOfferPurchaseData{.CashierId = 1, .OfferId = offer, .Sku = id})}});
  }
  Preferences::SetString("initialized_purchases", JsonText(payloads));
  World::Clear();
  const StandIn phone;
  Scenes::Load("Boot");
  int thanks = 0;
  EXPECT_TRUE(Until([&] {
    if (!IsBooted()) return false;
    auto* dialog = DialogsManager::Instance()->GetDialogIfShowing(VSLDialogsEnum::purchase_thanks);
    // Ends only between two dialogs, when three thanks were seen and all three purchases
    // confirmed.
    if (!dialog) return thanks == 3 && phone.Count("store.confirm") == 3;
    EXPECT_EQ(Hud().curScreenType, VSLScreensEnum::LOBBY);
    thanks += dialog->GetNode().IsActive();
    dialog->CloseDialogInstant();
    return false;
  })) << Story();
  // One hundred thousand for the first offer, and 1,000,000 for the other two together.
  EXPECT_EQ(Balance(), before + 1'100'000);
}

TEST_F(PurchaseTest, WhatOnePlayerPaidNobodyElseGets) {
  LeavesBalancesOpen();  // it ends with the thanks still to be read
  SignedIn();
  ASSERT_TRUE(EnterLobby()) << Story();
  const auto before = Balance();
  const auto asked = [&] { return server.Received("verify_purchase_v2").size(); };
  const auto changeTo = [&](const char* player) {
    AppManager::Instance()->OnUserActionLogOut();
    server.Scenario(JsonObject());
    AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = player, .password = "s3cret"});
    return UntilReady(VSLScreensEnum::LOBBY) && Models().PlayerId() == player;
  };
  // There is no times here, so the server stays silent until changeTo clears the scenario.
  server.Scenario({{"verify_purchase_v2", {{"unheard", true}, {"silent", true}}}});
  const auto buying = Buy();
  ASSERT_TRUE(Until([&] { return asked() == 1; })) << Story();
  ASSERT_TRUE(changeTo("7002")) << Story();
  EXPECT_TRUE(buying.IsDone());
  // Twenty seconds in which the second player's game must not send in the first one's receipt.
  Wait(20);
  EXPECT_EQ(asked(), 1u);
  const auto another = Buy();  // which the app store can't sell while it is open
  ASSERT_TRUE(Until([&] { return another.IsDone(); })) << Story();
  EXPECT_EQ(another.Result(), Failed);
  EXPECT_EQ(asked(), 1u);
  // Back with the first player, the open payment is taken up again and reaches the one who paid.
  ASSERT_TRUE(changeTo("7001")) << Story();
  EXPECT_TRUE(Until([&] { return Balance() == before + 100'000; })) << Story();
}

TEST_F(PurchaseTest, WhatIsPaidLaterIsGrantedOnce) {
  LeavesBalancesOpen();  // it ends with the thanks still to be read
  SignedIn();
  ASSERT_TRUE(EnterLobby()) << Story();
  const auto before = Balance();
  kits.Answer("store.buy", {{"failure", {{"reason", "ExistingPurchasePending"}}}});
  const auto buying = Buy();
  EXPECT_TRUE(Until([&] { return buying.IsDone(); }));
  EXPECT_EQ(Balance(), before);
  kits.Raise("store.purchased", {{"id", "chips_1"}, {"receipt", "paid at last"}});
  const auto isConfirmed = [&] { return kits.Count("store.confirm") == 1; };
  EXPECT_TRUE(Until(isConfirmed)) << Story();
  // The chips are there when the store hears the confirmation. The other way round, a purchase
  // could be lost if the game ended in between.
  EXPECT_EQ(Balance(), before + 100'000);
  // Ten seconds, 200 frames of 0.05, in which a second grant would show.
  Frames(200, 0.05);
  EXPECT_EQ(Balance(), before + 100'000);
}

}  // namespace
}  // namespace Vostrel
