/*
 * Checks store data without a server: a price list parsed from JSON is loaded into the pricing
 * service and searched by id, while limits, expiry, price texts and album packs are worked out on
 * structs filled by hand.
 */
#include "Core/Data/VSLJsonParsers.h"
#include "Core/Economy/VSLPricingService.h"
#include "Tests/Core/Program.h"

namespace Vostrel {
namespace {

using Pricing = ProgramTest;

TEST_F(Pricing, CashiersAreFoundInTheServersOrder) {
  const auto prices = VSLPricingService::Instance();
  // The second "chips" set replaces the first, which takes cashier 1 with it, and the sets come
  // out by their order numbers 1, 2, 3 rather than as listed. Cashier 7 is in two sets, and the
  // one titled "late" is found.
  prices->Initialize(VSLJsonParsers::Default().Read<VSLPricingResponse>(R"({"store": [
    {"key": "chips", "order": 5, "cashiers": [{"id": 1, "title": "dropped"}]},
    {"key": "late", "order": 3, "cashiers": [{"id": 7, "title": "late", "offers": [{"id": 4}, {"id": 4, "isFree": true, "view": {"decoration_type": "MOST_POPULAR, SALE"}}]}]},
    {"key": "early", "order": 1, "cashiers": [{"id": 7, "title": "early"}, {"id": 8}]},
    {"key": "chips", "order": 2, "cashiers": [{"id": 2}]}]})"));
  std::string keys;
  for (const auto& [key, set] : *prices->GetAllStoreCashiers()) keys += key + std::to_string(set.order) + " ";
  EXPECT_EQ(keys, "early1 chips2 late3 ");

  VSLCashierData cashier;
  VSLPricingOfferData offer;
  EXPECT_TRUE(prices->TryGetStoreCashierData(7, cashier));
  EXPECT_EQ(cashier.title, "late");
  // A failed search clears the output: the title was "late" before this call and is empty after
  // it.
  EXPECT_FALSE(prices->TryGetStoreCashierData(1, cashier));
  EXPECT_EQ(cashier.title, "");
  // Two offers share id 4, and the later, free one is found. Offers are searched within their
  // cashier, so cashier 8 has no offer 4.
  EXPECT_TRUE(prices->TryGetStoreOfferData(7, 4, offer));
  EXPECT_TRUE(offer.isFree);
  EXPECT_TRUE(Has(offer.view.decoration_type, StoreOfferDecorationType::MOST_POPULAR));
  EXPECT_TRUE(Has(offer.view.decoration_type, StoreOfferDecorationType::SALE));
  EXPECT_FALSE(prices->TryGetStoreOfferData(8, 4, offer));
}

TEST_F(Pricing, CashiersEndByTimeOrPurchases) {
  // The offers were bought 1 + 2 = 3 times. Without a limit that is never too many; a limit of 3
  // is reached at exactly 3.
  VSLCashierData cashier{.segments = {.ids = {3, 17}}, .offers = {{.already_purchased = 1}, {.already_purchased = 2}}};
  EXPECT_FALSE(cashier.DidReachMaxPurchaseLimit());
  cashier.limit = 3;
  EXPECT_TRUE(cashier.DidReachMaxPurchaseLimit());
  // The argument acts as the time left. At 0 a cashier with an expiry has ended, but one without
  // an expiry goes on.
  EXPECT_FALSE(cashier.DidReachEndTime(0));
  cashier.expire = 60;
  EXPECT_FALSE(cashier.DidReachEndTime(1));
  EXPECT_TRUE(cashier.DidReachEndTime(0));
  std::string text;
  EXPECT_TRUE(cashier.GetSegmentsIds(text));
  EXPECT_EQ(text, "3,17");
}

TEST_F(Pricing, PricesAreTexts) {
  // With a blank was_sku the old price is an empty text, although was_amount is 400.
  const VSLPriceData diamonds{.type = VSLCurrency::diamonds, .amount = 250, .was_amount = 400, .was_sku = " "};
  EXPECT_EQ(diamonds.GetString(), "250");
  EXPECT_EQ(diamonds.GetWasString(), "");
  const VSLPriceData money{.amount = 1.5f, .was_amount = 2.99f, .sku = "small", .was_sku = "large"};
  EXPECT_EQ(money.GetString() + " " + money.GetWasString(), "$1.5 $2.99");  // without a store
}

TEST_F(Pricing, AlbumPacksOfAnOfferCountAsItsCurrencies) {
  VSLPricingOfferData offer{.currencies = {{.type = VSLCurrency::chips, .value = 5}}};
  // Without packs this call changes nothing. The second one groups a, b, a by id and adds two of a
  // and one of b behind the chips.
  offer.TransformPackItems();
  offer.features = {.packs = VSLPricingOfferAlbumPackData{{"a", "b", "a"}}};
  offer.TransformPackItems();
  std::string text;
  for (const auto& one : offer.currencies) {
    const auto* id = one.ItemBaseData ? one.ItemBaseData->GetExtraData<VSLItemIdExtraData>() : nullptr;
    text += EnumName(one.type) + std::to_string(one.value) + (id ? id->ItemID : "") + " ";
  }
  EXPECT_EQ(text, "chips5 album_packs2a album_packs1b ");
}

}  // namespace
}  // namespace Vostrel
