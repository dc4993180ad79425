/*
 * Turns the data of an offer into the settings that its card shows. BuildOfferCard brings the
 * parts together: info text, price, and the amounts with their icons. Icons of items may have to
 * be requested, so the functions that need them are tasks and the card is ready only when the last
 * icon is there.
 */
#include "App/Purchases/OfferCard.h"

#include "Core/Economy/VSLCurrenciesAssetsProvider.h"
#include "Core/Helpers/Strings.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

constexpr std::int32_t kMostPictures = 20;  // of one currency

// An amount has no dollar sign, so that nobody takes it for the price.
std::string Amount(std::int64_t amount) { return TextHelper::CurrencyString(amount, true, ""); }

// Tries three sources in turn: the store's picture for the exact level, the item's own icon, then
// pictures of lower levels. For a currency with an item, the requested icon is final, even if it
// is empty.
Task<Ref<Sprite>> IconOf(VSLBaseCurrencyData currency, std::int32_t firstLevel) {
  Ref<Sprite> icon;
  // Levels are counted from firstLevel and never fall below 0: with a firstLevel of 1, levels 0
  // and 1 both give 0, and level 4 gives 3.
  const auto level = std::max(currency.level, firstLevel) - firstLevel;
  const auto provider = VSLCurrenciesAssetsProvider::Instance();
  if (provider->TryGetCurrencyIcon(VSLCurrenciesIconsMapType::store, currency.type, icon, level)) co_return icon;
  const auto& item = currency.ItemBaseData;
  const auto items = FindService<IVSLItemsService>();
  if (items && item && item->ItemType != VSLItemType()) co_return co_await items->RequestIcon(*item);
  // The server may know larger piles than there are pictures of; without any, the amount isn't shown either.
  for (auto lower = std::min(level, kMostPictures); lower > 0 && !icon; --lower) {
    provider->TryGetCurrencyIcon(VSLCurrenciesIconsMapType::store, currency.type, icon, lower - 1);
  }
  co_return icon;
}

}  // namespace

Task<std::shared_ptr<VSLCurrenciesLayoutViewSettings>> BuildOfferCurrencies(std::vector<VSLBaseCurrencyData> currencies,
                                                                            OfferAmountsStyle style) {
  const auto layout = std::make_shared<VSLCurrenciesLayoutViewSettings>();
  for (const auto& currency : currencies) {
    const auto view = std::make_shared<VSLCurrencyViewSettings>();
    // Icons are awaited one after the other, which keeps the layout in the order of the
    // currencies.
    view->Icon = co_await IconOf(currency, style.FirstIconLevel);
    view->IsEnabled = static_cast<bool>(view->Icon);
    view->Title = currency.title;
    view->CurrencyValue = Amount(currency.value);
    // The earlier amount appears only if it is above zero and differs: 100 before and 150 now
    // shows both, while 0 or 150 before shows just the 150.
    if (currency.was_value > 0 && currency.was_value != currency.value) {
      view->CurrencyWasValue = Amount(currency.was_value);
      view->ShowScratch = style.IsWasValueStruck;
    }
    layout->Currencies.push_back(view);
  }
  co_return layout;
}

std::shared_ptr<OfferPriceViewSettings> BuildOfferPrice(const VSLPricingOfferData& offer, const std::string& freeText) {
  const auto price = std::make_shared<OfferPriceViewSettings>();
  price->Amount = offer.isFree ? freeText : offer.price.GetString();
  price->WasAmount = offer.price.GetWasString();
  // A free offer shows its text without an icon, and so does a price whose type is none without a
  // currency to picture.
  if (!offer.isFree && offer.price.type != VSLCurrency::none) {
    VSLCurrenciesAssetsProvider::Instance()->TryGetCurrencyIcon(VSLCurrenciesIconsMapType::store, offer.price.type, price->Icon);
  }
  return price;
}

std::shared_ptr<VSLInfoToggleViewSettings> BuildOfferInfo(const std::string& text, const OfferCardStyle& style) {
  const auto info = std::make_shared<VSLInfoToggleViewSettings>();
  info->InfoText = text;
  // A text of nothing but blanks switches the toggle off, though InfoText still gets it untrimmed.
  info->IsEnabled = !Trimmed(text).empty();
  info->AutoCloseTime = style.InfoSeconds;
  return info;
}

Task<std::shared_ptr<VSLStoreOfferViewSettings>> BuildOfferCard(VSLPricingOfferData offer, std::string id, OfferCardStyle style) {
  // Changes this task's own copy of the offer, and has to come before the currencies are read
  // below.
  offer.TransformPackItems();
  const auto card = std::make_shared<VSLStoreOfferViewSettings>();
  // Refers into the offer that the task itself holds, so it stays valid while the icons are
  // awaited.
  const auto& view = offer.view;
  card->Key = style.Key;
  card->UniqueCashierOfferId = id;
  card->DecorationType = view.decoration_type;
  card->DecorationColor = view.decoration_color;
  card->DynamicDecoratorText = view.dynamic_decorator_text;
  card->SalePercentageText = Format(style.SaleFormat, view.sale_percentage);
  card->AlreadyPurchasedAmount = offer.already_purchased;
  card->AvailablePurchases = offer.available_purchases;
  card->InfoToggleSettings = BuildOfferInfo(view.info_text, style);
  card->OfferPriceSettings = BuildOfferPrice(offer, style.FreeText);
  // The decoration can only add the stroke; a style that already asks for it keeps it. It must be
  // set before the amounts are built, since they read it.
  style.Amounts.IsWasValueStruck |= Has(view.decoration_type, StoreOfferDecorationType::WAS_VALUE);
  card->CurrencyLayoutSettings = co_await BuildOfferCurrencies(offer.currencies, style.Amounts);
  co_return card;
}

}  // namespace Vostrel
