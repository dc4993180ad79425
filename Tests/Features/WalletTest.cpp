/*
 * Checks that the wallet view stays visible while at least one named holder still asks for it, and
 * that its text follows the chip balance. The service registers first, the view is loaded next,
 * and requests then go in by holder name.
 */
#include "App/AppManager.h"
#include "App/Screens/HUDManager.h"
#include "Engine/UI/Canvas.h"
#include "Features/Wallet/VSLWalletCurrencyView.h"
#include "Features/Wallet/VSLWalletService.h"
#include "Tests/Core/Economy/Economy.h"

namespace Vostrel {
namespace {

using enum VSLItemType;

TEST_F(EconomyTest, TheWalletStaysUntilEverybodyHasLetItGo) {
  bool isUp = false;
  VSLServiceLocator::Instance()->Register(ServiceType<VSLWalletService>(), [&](bool enabled) { isUp = enabled; });
  Frames(2);
  ASSERT_TRUE(isUp);
  AppManager::Instance();
  IVSLPlayerState::Current = &wallet;  // and not the game's own
  wallet.balances[VSLCurrency::chips] = 1'020'000;
  Hud();  // it keeps the labels up to date
  Node& view = Assets::Load<Node>("Prefabs/game/wallet")->Copy();
  const auto service = GetService<IVSLWalletService>();
  const auto shown = [&] {
    // Twelve frames give the view time to finish appearing or vanishing; a half-faded one counts
    // as hidden.
    Frames(12);
    const bool isVisible = view.Find("view")->Get<Group>()->alpha == 1;
    return isVisible ? view.FindDescendant("_amountText")->Get<Text>()->text : "hidden";
  };
  EXPECT_EQ(shown(), "hidden");
  // Holders count once per name: "race" asks twice but lets go once, and a second release from
  // "slots" doesn't use up the hold of "race".
  for (const auto* game : {"slots", "race", "race"}) service->RequestSetWalletCurrencyView(true, Chips, game);
  EXPECT_EQ(shown(), "1,020,000");
  VSLCurrenciesService::Instance()->TryAddCurrencyAmount(VSLCurrency::chips, 10'000);
  VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::diamonds, 7);
  EXPECT_EQ(shown(), "1,030,000");
  service->RequestSetWalletCurrencyView(false, Chips, "slots");
  service->RequestSetWalletCurrencyView(false, Chips, "slots");
  EXPECT_EQ(shown(), "1,030,000");
  service->RequestSetWalletCurrencyView(false, Chips, "race");
  EXPECT_EQ(shown(), "hidden");
}

}  // namespace
}  // namespace Vostrel
