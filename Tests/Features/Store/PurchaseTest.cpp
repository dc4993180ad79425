/*
 * Buys chips against a scripted server and app store and checks that a payment is credited once,
 * whatever breaks on the way. The first test interrupts a purchase at successive steps and
 * restarts the client, which then has to finish what was paid. The others check the status handed
 * to the caller, and a payment that the store reports only later. Answers are scripted before the
 * purchase starts, and balances are compared with one read beforehand.
 */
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
  const std::string verify = "verify_purchase_v2", balance = "balance_update";
  const auto atOnce = [] { return true; };
  // The server's list of requests goes on growing from run to run, so a new request shows as more
  // than this count, which is taken again before each purchase.
  std::size_t asked = 0;
  std::optional<StandIn> phone;  // of each run
  const auto isAsked = [&] { return server.Received(verify).size() > asked; };
  const auto isGranted = [&] { return phone->Count("store.confirm") > 0; };
  const auto isThanked = [] { return DialogsManager::Instance()->IsShowing(VSLDialogsEnum::purchase_thanks); };
  const struct {
    const char* name;
    std::string answer;  // of the server, which comes next
    bool isHeard;        // what it answers to
    std::function<bool()> isReached;
    std::string failing = "";  // of the app store's calls
  } steps[]{
      {"started", "", false, atOnce, "store.buy"},
      {"paid at the store", verify, false, atOnce},
      {"the server is asked", verify, false, isAsked},
      {"its answer is on the way", verify, true, isAsked},
      {"granted, and not confirmed at the store", balance, true, isGranted, "store.confirm"},
      {"thanks are shown", balance, true, isThanked},
  };
  enum Accident { TheClientEnds, TheConnectionIsLost, TheAnswerIsAnError };
  // The product may not be listed yet, so it has to be found before its receipt is read. A receipt
  // that is still there means a purchase not yet confirmed.
  const auto isConfirmed = [] { return Kits::Store().Find("chips_1") && Kits::Store().Find("chips_1")->receipt.empty(); };
  // The scenario is emptied first, so that the accident cannot reach into the recovery. Emplacing
  // destroys the old phone before the next one is made.
  const auto restart = [&] {
    server.Scenario(JsonObject());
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
      JsonObject fate{{"unheard", !step.isHeard}, {"times", 1}};
      // An ending client and a lost connection both leave the answer unsent. They differ further
      // down: one restarts without a wait, the other has its connection cut and is given a while.
      if (accident == TheAnswerIsAnError) fate["replace"] = {{"error", {{"code", 500}, {"error", "busy"}, {"message", "Busy"}}}};
      else fate["silent"] = true;
      server.Scenario({{step.answer, fate}});
      if (!step.failing.empty()) phone->Answer(step.failing, {{"failure", {{"reason", "PaymentDeclined"}}}});
      // The task is dropped on purpose: the client is restarted in any case, and the balance tells
      // the outcome.
      Buy();
      EXPECT_TRUE(Until(step.isReached)) << Story();
      if (accident == TheConnectionIsLost) server.CutConnections();
      if (accident != TheClientEnds) AWhile();
      ASSERT_TRUE(restart()) << Story();
      // The balance before is read in each run, so a payment granted both before and after the
      // restart would show as 200,000 instead of 100,000.
      EXPECT_EQ(Balance(), before + (isPaid ? 100'000 : 0));
    }
  }
}

TEST_F(PurchaseTest, WhoSellsLearnsEveryOutcome) {
  SignedIn();
  ASSERT_TRUE(EnterLobby()) << Story();
  // A null reason scripts no failure, so the sale goes through; any other reason is what the
  // store's next refusal gives.
  const auto outcome = [&](const char* reason) {
    if (reason) kits.Answer("store.buy", {{"failure", {{"reason", reason}}}});
    const auto buying = Buy();
    EXPECT_TRUE(Until([&] {
      // The thanks are closed whenever a poll finds them, so that a purchase waiting for the
      // player can finish.
      if (auto* thanks = DialogsManager::Instance()->GetDialogIfShowing(VSLDialogsEnum::purchase_thanks)) thanks->OnCloseClick();
      return buying.IsDone();
    })) << Story();
    EXPECT_FALSE(GetService<IVSLPurchaseService>()->PurchasingInProcess);
    EXPECT_FALSE(GetService<IVSLPurchaseService>()->CurrentAfterPurchaseData);
    // Only a finished task has a result to read. When Pending is returned for an unfinished one,
    // the wait above has already failed the test.
    return buying.IsDone() ? buying.Result() : Pending;
  };
  EXPECT_EQ(outcome(nullptr), Verified);
  // Read after the first sale, so the refused purchase and its repetition must add 100,000
  // together, not 200,000.
  const auto before = Balance();
  const JsonObject refusal{{"error", {{"code", 500}, {"error", "busy"}, {"message", "Busy"}}}};
  server.Scenario({{"verify_purchase_v2", {{"unheard", true}, {"replace", refusal}, {"times", 1}}}});
  EXPECT_EQ(outcome(nullptr), Failed);
  EXPECT_EQ(outcome(nullptr), Verified) << "he has paid already, and tries once more";
  EXPECT_EQ(Balance(), before + 100'000);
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
  // The late payment comes as an event of the store with its receipt, after the purchase that
  // began it has already ended.
  kits.Raise("store.purchased", {{"id", "chips_1"}, {"receipt", "paid at last"}});
  const auto isConfirmed = [&] { return kits.Count("store.confirm") == 1; };
  EXPECT_TRUE(Until(isConfirmed)) << Story();
  EXPECT_EQ(Balance(), before + 100'000);
  // Another 200 frames of 0.05, 10 seconds in all, give a second grant the time to show.
  Frames(200, 0.05);
  EXPECT_EQ(Balance(), before + 100'000);
}

}  // namespace
}  // namespace Vostrel
