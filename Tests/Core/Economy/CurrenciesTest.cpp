/*
 * Tests the currency service's rules for setting, adding and paying, the difference between a
 * missing and an empty balance, and the icons. Calls go through the service, which changes the
 * wallet of the fixture; the fixture's listeners write each change event into a text that the
 * tests compare.
 */
#include "Tests/Core/Economy/Economy.h"

namespace Vostrel {
namespace {

using enum VSLCurrency;
using testing::HasSubstr;

TEST_F(EconomyTest, BalancesChangeByTheirRules) {
  const auto service = VSLCurrenciesService::Instance();
  constexpr auto kMost = std::numeric_limits<std::int64_t>::max();
  // One call with its expected return value and the events it should raise, an empty text meaning
  // none.
  struct Case {
    const char* what;
    std::function<bool()> act;
    bool isDone;
    std::string raised;
  };
  // The cases share one wallet and build on each other, so their order matters. Adding works only
  // once a balance was set, and zero or negative amounts are refused for adding and paying. Adding
  // the largest value to 120 stops at that value instead of overflowing. In a list the valid
  // entries are applied even if another one is refused.
  const Case cases[] = {
      {"add to what was never set", [&] { return service->TryAddCurrencyAmount(chips, 5); }, false, ""},
      {"set", [&] { return service->TrySetCurrencyAmount(chips, 100); }, true, "chips=100"},
      {"set below zero", [&] { return service->TrySetCurrencyAmount(chips, -1); }, false, ""},
      {"add", [&] { return service->TryAddCurrencyAmount(chips, 20); }, true, "chips=120"},
      {"add nothing", [&] { return service->TryAddCurrencyAmount(chips, 0); }, false, ""},
      {"add more than can be counted", [&] { return service->TryAddCurrencyAmount(chips, kMost); }, true, "chips=" + std::to_string(kMost)},
      {"set again", [&] { return service->TrySetCurrencyAmount(chips, 120); }, true, "chips=120"},
      {"pay too much", [&] { return service->TryConsumeCurrency(chips, 121); }, false, ""},
      {"pay nothing", [&] { return service->TryConsumeCurrency(chips, 0); }, false, ""},
      {"pay a negative price", [&] { return service->TryConsumeCurrency(chips, -50); }, false, ""},
      {"pay all", [&] { return service->TryConsumeCurrency(chips, 120); }, true, "chips=0"},
      {"keep what is there", [&] { return service->TrySetCurrencyData({chips, 7}, false); }, false, ""},
      {"the server's word", [&] { return service->TrySetCurrencyData({chips, 0}, true); }, true, "chips=0"},
      {"a list, one of it wrong", [&] { return service->TrySetCurrencyData({{xp, -1}, {diamonds, 3}}, false); }, true, "diamonds=3"},
      {"an empty list", [&] { return service->TrySetCurrencyData(std::vector<VSLCurrencyData>(), true); }, false, ""},
  };
  for (const auto& one : cases) {
    EXPECT_EQ(one.act(), one.isDone) << one.what;
    // Taking the text also empties it, so each case sees just its own events.
    EXPECT_EQ(TakeSeen(), one.raised) << one.what;
  }
  // The refused xp of -1 has left no entry at all.
  EXPECT_EQ(wallet.balances, (VSLCurrenciesModel{{chips, 0}, {diamonds, 3}}));
  EXPECT_THAT(Reported(), testing::Contains(HasSubstr("Error trying to consume VSLCurrency data: Type - chips || Amount - "
                                                      "121 || Amount Available - 120")));
}

TEST_F(EconomyTest, AMissingCurrencyIsNotAnEmptyOne) {
  const auto service = VSLCurrenciesService::Instance();
  // The fixture's wallet exists but holds nothing, and that gives null, not an empty map.
  EXPECT_EQ(service->TryGetAllCurrenciesAmounts(), nullptr);
  // Starts at 9 to show that a failed query overwrites the amount with 0.
  std::int64_t amount = 9;
  EXPECT_FALSE(service->TryGetCurrencyByType(tickets, amount));
  EXPECT_EQ(amount, 0);
  // A currency that is missing can't even cover a price of 0. With a balance of 0 that price is
  // covered, though the player still doesn't count as having the currency.
  EXPECT_FALSE(service->HasEnoughCurrency(tickets, 0));
  wallet.balances[tickets] = 0;
  EXPECT_TRUE(service->HasEnoughCurrency(tickets, 0));
  EXPECT_FALSE(service->HasCurrency(tickets));
}

TEST_F(EconomyTest, EveryCurrencyHasItsIcon) {
  const auto provider = VSLCurrenciesAssetsProvider::Instance();
  Ref<Sprite> icon;
  // Goes through the types that the provider itself names, so a type added there without a store
  // icon fails here.
  for (const auto type : provider->ItemType()) {
    EXPECT_TRUE(provider->TryGetCurrencyIcon(VSLCurrenciesIconsMapType::store, CurrencyOf(type), icon)) << EnumName(type);
  }
  EXPECT_TRUE(provider->TryGetCurrencyIcon(VSLCurrenciesIconsMapType::store, chips, icon, 1));
  // The icon still holds the picture from the call before, so this also shows that a failed
  // request clears it.
  EXPECT_FALSE(provider->TryGetCurrencyIcon(VSLCurrenciesIconsMapType::store, chips, icon, 99));
  EXPECT_FALSE(icon);
}

}  // namespace
}  // namespace Vostrel
