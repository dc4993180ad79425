#include "Features/Store/PurchaseResponseManager.h"
#include "Tests/Features/Store/Shopping.h"

namespace Vostrel {
namespace {

using enum VSLPurchaseStatus;

// Buys 100,000 chips for money.
struct PurchaseTest : ShoppingTest {
  Task<VSLPurchaseStatus> Buy() {
    return PurchaseResponseManager::Instance()->Buy({.CashierSetKey = "chips", .CashierId = 1, .OfferId = 1, .Sku = "chips_1"},
                                                    {.Source = VSLPurchaseSource::store});
  }
};

TEST_F(PurchaseTest, WhatIsPaidIsGrantedOnceWhateverHappens) {
  SignedIn();
  struct Accident {
    const char* name;
    JsonObject scenario;
    bool isKilled;  // at once when it is paid; else the client goes on
  };
  const JsonObject refusal{{"verify_purchase_v2", {{"replace", {{"error", {{"code", 500}, {"error", "busy"}, {"message", "Busy"}}}}}, {"times", 1}}}};
  const Accident accidents[]{
      {"nothing", {}, false},
      {"the client ends before it asks the server", {}, true},
      {"the answer is lost with the connection", {{"verify_purchase_v2", {{"cut", true}, {"times", 1}}}}, false},
      {"the answer is lost, and the client ends", {{"verify_purchase_v2", {{"silent", true}, {"times", 1}}}}, true},
      {"the server has an error", refusal, false},
  };
  for (const auto& accident : accidents) {
    SCOPED_TRACE(accident.name);
    server.Scenario(JsonObject());
    ASSERT_TRUE(EnterLobby()) << Story();
    const auto before = Balance();
    server.Scenario(accident.scenario);
    const auto buying = Buy();
    Until([&] { return buying.IsDone() || accident.isKilled || DialogsManager::Instance()->IsShowing(VSLDialogsEnum::purchase_thanks); });
    for (int restarts = 0; restarts < 2; ++restarts) {
      ASSERT_TRUE(EnterLobby()) << Story();
      const auto isConfirmed = [] { return Kits::Store().Find("chips_1") && Kits::Store().Find("chips_1")->receipt.empty(); };
      EXPECT_TRUE(Until(isConfirmed)) << Story();
      EXPECT_EQ(Balance(), before + 100'000);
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
    return buying.IsDone() ? buying.Result() : Pending;
  };
  EXPECT_EQ(outcome(nullptr), Verified);
  EXPECT_EQ(outcome("UserCancelled"), Cancelled);
  EXPECT_EQ(outcome("PaymentDeclined"), Failed);
  EXPECT_EQ(outcome("ExistingPurchasePending"), Pending);
}

TEST_F(PurchaseTest, WhatIsPaidLaterIsGrantedOnce) {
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
  EXPECT_EQ(Balance(), before + 100'000);
  Frames(200, 0.05);
  EXPECT_EQ(Balance(), before + 100'000);
}

}  // namespace
}  // namespace Vostrel
