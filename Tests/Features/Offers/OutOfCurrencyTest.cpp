/*
 * Plays through running out of chips and running out of elevator tokens, with a practice server
 * giving the offers and scripted answers standing for the store. Each test enters the lobby,
 * brings about the shortage or asks for the popup directly, presses one of its buttons and waits
 * for the state that must follow. The chips popup is judged by what happens to the player
 * afterwards, the token popup by the result that its caller gets back.
 */
#include "Features/Offers/OutOfCurrencyService.h"
#include "Features/Table/JoinTableManager.h"
#include "Tests/Features/Offers/Offers.h"

namespace Vostrel {
namespace {

using OutOfCurrencyTest = OffersTest;

TEST_F(OutOfCurrencyTest, WhoLosesAllAtTheTableBuysAndPlaysOnOrLeaves) {
  // The tables have to be open before the lobby is entered, because the join request takes its id
  // from the first table in the lobby's data.
  server.OpenTables(JsonObject{{"seed", 3}, {"pace", 0.02}, {"turn", 4}});
  ASSERT_TRUE(EnterLobby()) << Story();
  JoinTableManager::Instance()->SendJoinTable({.tableId = Models().lobbyData->tables.front().tableId});
  ASSERT_TRUE(UntilReady(VSLScreensEnum::GAME)) << Story();

  LeaveWith(0);
  ASSERT_TRUE(Until([] { return Popup("out_of_chips") != nullptr; })) << Story();
  EXPECT_FALSE(Popup("out_of_chips")->FindDescendant("closeButton")->IsActive());
  // After a failed purchase the card can be pressed again.
  kits.Answer("store.buy", {{"failure", {{"reason", "UserCancelled"}}}});
  // The same card is pressed twice: the first purchase fails and must leave the popup in place,
  // the second is paid and must close it and put chips on the table.
  ASSERT_TRUE(Press("out_of_chips", "offer2")) << Story();
  CloseNotice();
  kits.Answer("store.buy", {{"receipt", "paid"}});
  ASSERT_TRUE(Press("out_of_chips", "offer2")) << Story();
  ASSERT_TRUE(UntilGone("out_of_chips")) << Story();
  EXPECT_TRUE(Until([] { return Models().playerModel->potOnTable > 0; })) << Story();

  LeaveWith(0);
  ASSERT_TRUE(Press("out_of_chips", "giveUpButton")) << Story();
  EXPECT_TRUE(UntilReady(VSLScreensEnum::LOBBY)) << Story();
}

TEST_F(OutOfCurrencyTest, AGiftIsGivenOnce) {
  ASSERT_TRUE(EnterLobby()) << Story();
  LeaveWith(500);
  const VSLRebuyItemData rebuy{VSLDialogPurchaseType::FIND_TABLE, Models().lobbyData->tables.front(), VSLPurchaseTrigger::quick_table};
  const auto offers = OutOfCurrencyService::Instance();
  // The second call follows at once, while the first is still under way. That it asks for nothing
  // is proved at the end by the single out_of_currency request.
  offers->ShowOutOfCurrecnyOfferDialog(rebuy);
  offers->ShowOutOfCurrecnyOfferDialog(rebuy);  // is there already
  ASSERT_TRUE(Press("out_of_chips", "offer1")) << Story();
  ASSERT_TRUE(UntilShown(VSLDialogsEnum::purchase_thanks)) << Story();
  DialogsManager::Instance()->GetDialogIfShowing(VSLDialogsEnum::purchase_thanks)->OnCloseClick();
  ASSERT_TRUE(UntilGone("out_of_chips")) << Story();
  // The 500 left above and one gift of 25,000 make 25,500. A gift given twice would overshoot
  // this.
  EXPECT_TRUE(Until([] { return Owned(VSLCurrency::chips) == 25'500; })) << Owned(VSLCurrency::chips);
  EXPECT_EQ(server.Received("claim_free_offer").size(), 1u);
  EXPECT_EQ(server.Received("out_of_currency").size(), 1u);
}

TEST_F(OutOfCurrencyTest, WhoAsksForTokensLearnsTheEnd) {
  ASSERT_TRUE(EnterLobby()) << Story();
  int number = 0;
  // Runs one offering from the request to its result. A false result alone could also mean that it
  // never finished, so the wait inside is an expectation of its own. Popups are destroyed
  // afterwards to give the next case an empty screen.
  const auto outcome = [&](const std::function<void()>& decide) {
    SCOPED_TRACE(++number);
    const auto offering = OutOfCurrencyService::Instance()->ShowOutOfTokensPopup(VSLPurchaseTrigger::elevator);
    if (decide) decide();
    EXPECT_TRUE(Until([&] { return offering.IsDone(); })) << Story();
    GetService<IVSLPopupService>()->DestroyAll();
    return offering.IsDone() && offering.Result();
  };
  const auto buy = [] { EXPECT_TRUE(Press("out_of_currency", "buyButton")) << Story(); };

  const auto before = Owned(VSLCurrency::elevator_tokens);
  kits.Answer("store.buy", {{"receipt", "tokens"}});
  EXPECT_TRUE(outcome(buy));
  EXPECT_TRUE(Until([=] { return Owned(VSLCurrency::elevator_tokens) == before + 10; })) << Owned(VSLCurrency::elevator_tokens);
  kits.Answer("store.buy", {{"failure", {{"reason", "PaymentDeclined"}}}});
  EXPECT_FALSE(outcome(buy));
  EXPECT_FALSE(outcome([] {
    EXPECT_TRUE(Until([] { return Popup("out_of_currency") != nullptr; }));
    Frames(10, 0.05);
    EXPECT_TRUE(Press("out_of_currency", "closeButton")) << Story();
  }));
  // Here no button is pressed and the popup is destroyed from outside. The offering must still
  // finish, or whoever waits for it would wait forever.
  EXPECT_FALSE(outcome([] {
    EXPECT_TRUE(Until([] { return Popup("out_of_currency") != nullptr; }));
    GetService<IVSLPopupService>()->DestroyAll();
  }));
  // A refusal, and below it an empty list of offers, leave nothing to decide on. So no decision is
  // passed, and the offering has to end with false by itself.
  server.Scenario({{"out_of_currency", {{"refuse", {{"code", 404}, {"message", "None"}}}}}});
  EXPECT_FALSE(outcome({}));
  server.Scenario({{"out_of_currency", {{"merge", {{"cashier", {{"offers", JsonArray()}}}}}}}});
  EXPECT_FALSE(outcome({}));
}

}  // namespace
}  // namespace Vostrel
