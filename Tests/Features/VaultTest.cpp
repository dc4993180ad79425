/*
 * Checks the vault from the icon in the lobby to the purchase that empties it, with a test server
 * that fills it on request. Amounts reach the game from the server, so the tests wait until the
 * service holds the expected one before they look at the popup or the balance. Purchases are
 * followed along three paths: a tap in the popup, a payment reported from earlier, and one whose
 * confirmation stays away for a while. One test needs no game at all and checks the milestone
 * arithmetic at the limits of 64 bits.
 */
#include "Features/Vault/VSLVaultService.h"

#include "App/Purchases/PurchaseSuccessDialog.h"
#include "Core/Popups/VSLGenericAlertPopup.h"
#include "Engine/Data/Preferences.h"
#include "Engine/UI/Text.h"
#include "Features/Vault/VSLVaultIconView.h"
#include "Features/Vault/VSLVaultView.h"
#include "Features/Vault/VaultMilestones.h"
#include "Tests/App/Purchases/PaidEarlier.h"
#include "Tests/Features/Store/Shopping.h"

namespace Vostrel {
namespace {

struct VaultTest : ShoppingTest {
  VaultTest() : ShoppingTest("vault") {
    Preferences::DeleteAll();
    // No pending rewards and no banners, so that neither brings up anything beside the vault.
    server.Scenario({{"get_pending_rewards", {{"merge", {{"rewards_per_source", JsonArray()}}}}},
                     {"banners", {{"replace", {{"banners", JsonArray()}}}}}});
    SignedIn();
  }
  // The part comes on top of the 5,000 that an emptied vault holds, up to the cap of 100,000: 0.35
  // gives 40,000, 0.45 gives 50,000 and 1 gives 100,000.
  void Fill(double part) { server.Tell("/practice/vault", {{"part", part}}); }
  static const VSLVaultData* Vault() { return GetService<IVSLVaultService>()->GetData(); }
  static bool UntilHolds(std::int64_t amount) {
    // There may be no vault yet, or no longer one; that counts as not holding the amount.
    return Until([=] { return Vault() && Vault()->Amount == amount; });
  }
  static VSLVaultView* Popup() { return World::Find<VSLVaultView>(); }
  // Shown and IsShown need an open popup, so Open() or a wait for Popup() has to come first.
  static std::string Shown(std::string_view label) { return Popup()->GetNode().FindDescendant(label)->Get<Text>()->text; }
  static bool IsShown(std::string_view node) { return Popup()->GetNode().FindDescendant(node)->IsActiveInHierarchy(); }
  static bool Open() {
    if (!Until([] { return World::Find<VSLVaultIconView>() != nullptr; })) return false;
    World::Find<VSLVaultIconView>()->OnClicked();
    // The popup exists before it can be used; waiting for a button that can be tapped keeps later
    // taps from getting lost.
    return Until([] { return Popup() && CanBeTapped(Popup()->GetNode().FindDescendant("_vaultCTAButton")); });
  }
};

TEST_F(VaultTest, ItShowsWhatItHoldsAndGivesIt) {
  ASSERT_TRUE(EnterLobby()) << Story();
  ASSERT_TRUE(Open()) << Story();
  EXPECT_TRUE(IsShown("_noBenefitsText"));
  const Node& gift = *Popup()->GetNode().FindDescendant("gift3");
  Wait(1);
  Input::Tap(gift);
  ASSERT_TRUE(Until([&] { return !gift.FindDescendant("toolTip")->IsActive(); })) << Story();
  Fill(0.35);  // while he looks at it
  ASSERT_TRUE(Until([] { return Shown("_vaultAmountLabel") == "$40,000"; })) << Story();
  // The new amount refreshes the open popup, which must not bring back a tooltip that was closed
  // by a tap.
  EXPECT_FALSE(gift.FindDescendant("toolTip")->IsActive()) << "He has closed it";
  EXPECT_EQ(Shown("_progressBarLabel"), "40,000 / 100,000");
  EXPECT_FALSE(IsShown("_noBenefitsText"));
  Fill(1);
  ASSERT_TRUE(Until([] { return Shown("_progressBarLabel") == "Full!"; })) << Story();

  const auto before = VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips);
  Input::Tap(*Popup()->GetNode().FindDescendant("_vaultCTAButton"));
  ASSERT_TRUE(UntilHolds(5000)) << Story();
  // The service already holds the 5,000 of the next vault, while the popup keeps showing the
  // amount that was bought until it closes.
  EXPECT_EQ(Shown("_vaultAmountLabel"), "$100,000") << "what he gets";
  EXPECT_TRUE(Until([] { return !Popup(); })) << Story();
  // The vault's 100,000 and 50,000 more from the gift.
  EXPECT_EQ(Balance(), before + 150'000) << "with the last gift";
  EXPECT_FALSE(GetService<IVSLVaultService>()->IsInPurchaseProcess());
}

TEST_F(VaultTest, AFullOneOpensByItselfAndClosesAtItsEnd) {
  ASSERT_TRUE(EnterLobby()) << Story();
  Fill(1);
  ASSERT_TRUE(UntilHolds(100'000)) << Story();
  for (int i = 0; i < 2; ++i) {  // beyond its limit
    ASSERT_TRUE(StartToLobby()) << Story();
    ASSERT_TRUE(Until([] { return Popup() != nullptr; })) << Story();
  }
  const Ref icon = &World::Find<VSLVaultIconView>()->GetNode();
  // The animator has to be in its "Full" state again after the icon was switched off and on.
  for (const bool isShown : {true, false, true}) icon->SetActive(isShown);  // as when a window covers the lobby
  Frames(1);
  EXPECT_EQ(std::string_view(icon->Get<Animator>()->CurrentState().name), "Full");
  // One second is left, after which the popup, the icon and the data must all go without another
  // message.
  server.Push("vault", {{"is_active", true}, {"amount", 100'000}, {"cap", 100'000}, {"time_left", 1}});
  EXPECT_TRUE(Until([] { return !Popup() && !World::Find<VSLVaultIconView>(); })) << Story();
  EXPECT_FALSE(Vault());
}

TEST(VaultAmounts, AreCountedWithoutOverflow) {
  constexpr auto kMost = std::numeric_limits<std::int64_t>::max();
  VaultResponse response;
  response.cap = kMost;
  response.milestones = {{.rewards = {{.ItemAmount = 1}}, .percentage = 0.5f}, {.rewards = {{.ItemAmount = 1}}, .percentage = 1e30f}};
  const VSLVaultData vault{.Amount = 5, .Cap = kMost, .milestones = GetMilestones(response)};
  // Half of the largest value is 2^62 - 1 when divided as integers, but a double would round it to
  // 2^62, so the share can't simply be multiplied as floating point. The share of 1e30 is far
  // beyond the range and must stop at the largest value.
  EXPECT_EQ(vault.milestones.at(0).requiredAmount, kMost / 2);
  EXPECT_EQ(vault.milestones.at(1).requiredAmount, kMost);
  EXPECT_TRUE(vault.HasJustReachedMilestone(kMost));
}

TEST_F(VaultTest, ItsIconHurriesWhenTheServerSays) {
  ASSERT_TRUE(EnterLobby()) << Story();
  ASSERT_TRUE(Until([] { return World::Find<VSLVaultIconView>() != nullptr; })) << Story();
  const auto* icon = World::Find<VSLVaultIconView>()->GetNode().Get<EventIcon>();
  EXPECT_FALSE(icon->IsUrgent());
  // Five hours are 18,000 seconds, within the 21,600 of six hours. The odd amount of 7 only shows
  // when this message has arrived.
  server.Push("vault", {{"is_active", true}, {"amount", 7}, {"cap", 100'000}, {"time_left", 5 * 3600}});  // of the last six hours
  ASSERT_TRUE(UntilHolds(7)) << Story();
  EXPECT_TRUE(icon->IsUrgent());
}

TEST_F(VaultTest, OnePaidEarlierIsEmptiedToo) {
  ASSERT_TRUE(EnterLobby()) << Story();
  Fill(0.45);
  ASSERT_TRUE(UntilHolds(50'000)) << Story();
  const auto before = Balance();
  // The popup is never opened here: the payment alone must empty the vault and credit the 50,000
  // it held.
  ReportPaidEarlier(kits, {.CashierId = Vault()->Cashier.id,
                           .OfferId = 1,
                           .Sku = "vault_1",
                           .Source = VSLPurchaseSource::piggy,
                           .Trigger = VSLPurchaseTrigger::piggy});
  ASSERT_TRUE(Press(VSLDialogsEnum::purchase_thanks, "closeButton")) << Story();
  EXPECT_TRUE(UntilHolds(5000)) << Story();
  EXPECT_EQ(Balance(), before + 50'000);
}

TEST_F(VaultTest, ThanksFollowWhenOnlyTheAnswerWasLost) {
  ASSERT_TRUE(EnterLobby()) << Story();
  Fill(0.45);
  // Open() runs only once the amount is there, so the popup offers the 50,000.
  ASSERT_TRUE(UntilHolds(50'000) && Open()) << Story();
  // Four confirmations in a row stay unanswered, enough for the alert to appear; the next attempt
  // gets through and brings the thanks.
  server.Scenario({{"verify_purchase_v2", {{"silent", true}, {"times", 4}}}});
  Input::Tap(*Popup()->GetNode().FindDescendant("_vaultCTAButton"));
  ASSERT_TRUE(Until([] { return World::Find<VSLGenericAlertPopup>() != nullptr; })) << Story();
  ASSERT_TRUE(Press(VSLDialogsEnum::purchase_thanks, "closeButton")) << Story();
  EXPECT_TRUE(Until([] { return !World::Find<VSLGenericAlertPopup>(); })) << "which asked for patience";
  // The popup stays open on this path and must show the refilled vault.
  EXPECT_TRUE(Until([] { return Shown("_vaultAmountLabel") == "$5,000"; })) << Story();
}

}  // namespace
}  // namespace Vostrel
