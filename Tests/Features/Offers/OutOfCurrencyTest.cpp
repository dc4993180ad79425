#include "App/AppManager.h"
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/ModelsManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Engine/Net/Http.h"
#include "Features/Offers/OutOfCurrencyService.h"
#include "Features/Store/PurchaseResponseManager.h"
#include "Features/Table/JoinTableManager.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {
namespace {

struct OutOfCurrencyTest : WholeGameTest {
  OutOfCurrencyTest() {
    kits.Answer("crashReports.checkDependencies", "available");
    AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = "7001", .password = "s3cret"});
    WithoutPresents();
  }
  static bool UntilReady(VSLScreensEnum screen) {
    return Until([=] {
      return IsBooted() && Hud().CurrentScreen() && Hud().curScreenType == screen && Hud().CurrentScreen()->IsReady();
    });
  }
  bool EnterLobby() {
    Scenes::Load("Boot");
    if (!UntilReady(VSLScreensEnum::LOBBY)) return false;
    Frames(20, 0.05);
    GetService<IVSLPopupService>()->DestroyAll();
    return true;
  }
  // The server takes all chips but these.
  void LeaveWith(int chips) {
    Http::Post(server.Url("/practice/chips"), "{\"chips\":" + std::to_string(chips) + "}").Send();
    EXPECT_TRUE(Until([=] { return Owned(VSLCurrency::chips) == chips; }));
  }
  static std::int64_t Owned(VSLCurrency currency) {
    std::int64_t amount = 0;
    VSLCurrenciesService::Instance()->TryGetCurrencyByType(currency, amount);
    return amount;
  }
  static Node* Popup(const std::string& id) {
    const auto popups = GetService<IVSLPopupService>()->ActivePopups();
    const auto found = std::ranges::find(popups, id, [](const auto& popup) { return popup->GetPopupID(); });
    return found == popups.end() ? nullptr : &(*found)->PopupTransform();
  }
  // As soon as nothing lies before it.
  static bool Press(const std::string& popup, std::string_view name) {
    const auto isFree = [&] {
      auto* root = Popup(popup);
      auto* node = root ? root->FindDescendant(name) : nullptr;
      if (!node || !node->IsActiveInHierarchy()) return false;
      const auto middle = node->ToWorld()(node->GetRect().Center());
      const auto* hit = Input::NodeAt({middle.x, middle.y});
      return hit && hit->IsChildOf(*node);
    };
    if (!Until(isFree)) return false;
    Input::Tap(*Popup(popup)->FindDescendant(name));
    return true;
  }
  static bool UntilGone(const std::string& popup) {
    return Until([&] { return !Popup(popup); });
  }
};

TEST_F(OutOfCurrencyTest, WhoLosesAllAtTheTableBuysAndPlaysOnOrLeaves) {
  server.OpenTables(JsonObject{{"seed", 3}, {"pace", 0.02}, {"turn", 1}});
  ASSERT_TRUE(EnterLobby()) << Story();
  JoinTableManager::Instance()->SendJoinTable({.tableId = Models().lobbyData->tables.front().tableId});
  ASSERT_TRUE(UntilReady(VSLScreensEnum::GAME)) << Story();

  LeaveWith(0);
  ASSERT_TRUE(Until([] { return Popup("out_of_chips") != nullptr; })) << Story();
  EXPECT_FALSE(Popup("out_of_chips")->FindDescendant("closeButton")->IsActive());
  // A purchase that fails gives the card back.
  kits.Answer("store.buy", {{"failure", {{"reason", "UserCancelled"}}}});
  ASSERT_TRUE(Press("out_of_chips", "offer2")) << Story();
  ASSERT_TRUE(Until([] { return DialogsManager::Instance()->IsAnyDialogShowing() || GetService<IVSLPopupService>()->ActivePopups().size() > 1; })) << Story();
  GetService<IVSLPopupService>()->ActivePopups().back()->OnRelogin();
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
  offers->ShowOutOfCurrecnyOfferDialog(rebuy);
  offers->ShowOutOfCurrecnyOfferDialog(rebuy);  // is there already
  ASSERT_TRUE(Press("out_of_chips", "offer1")) << Story();
  ASSERT_TRUE(UntilShown(VSLDialogsEnum::purchase_thanks)) << Story();
  DialogsManager::Instance()->GetDialogIfShowing(VSLDialogsEnum::purchase_thanks)->OnCloseClick();
  ASSERT_TRUE(UntilGone("out_of_chips")) << Story();
  EXPECT_TRUE(Until([] { return Owned(VSLCurrency::chips) == 25'500; })) << Owned(VSLCurrency::chips);
  EXPECT_EQ(server.Received("claim_free_offer").size(), 1u);
  EXPECT_EQ(server.Received("out_of_currency").size(), 1u);
}

TEST_F(OutOfCurrencyTest, WhoAsksForTokensLearnsTheEnd) {
  ASSERT_TRUE(EnterLobby()) << Story();
  const auto outcome = [&](const std::function<void()>& decide) {
    const auto offering = OutOfCurrencyService::Instance()->ShowOutOfTokensPopup(VSLPurchaseTrigger::elevator);
    if (decide) decide();
    EXPECT_TRUE(Until([&] { return offering.IsDone(); })) << Story();
    GetService<IVSLPopupService>()->DestroyAll();
    return offering.IsDone() && offering.Result();
  };
  const auto buy = [] { EXPECT_TRUE(Press("out_of_currency", "buyButton")) << Story(); };

  kits.Answer("store.buy", {{"receipt", "tokens"}});
  EXPECT_TRUE(outcome(buy));
  EXPECT_TRUE(Until([] { return Owned(VSLCurrency::elevator_tokens) == 10; }));
  kits.Answer("store.buy", {{"failure", {{"reason", "PaymentDeclined"}}}});
  EXPECT_FALSE(outcome(buy));
  EXPECT_FALSE(outcome([] { EXPECT_TRUE(Press("out_of_currency", "closeButton")) << Story(); }));
  EXPECT_FALSE(outcome([] {
    EXPECT_TRUE(Until([] { return Popup("out_of_currency") != nullptr; }));
    GetService<IVSLPopupService>()->DestroyAll();
  }));
  const JsonObject refusal{{"error", {{"code", 404}, {"error", "none"}, {"message", "None"}}}};
  server.Scenario({{"out_of_currency", {{"replace", refusal}}}});
  EXPECT_FALSE(outcome({}));
  server.Scenario({{"out_of_currency", {{"merge", {{"cashier", {{"offers", JsonArray()}}}}}}}});
  EXPECT_FALSE(outcome({}));
}

}  // namespace
}  // namespace Vostrel
