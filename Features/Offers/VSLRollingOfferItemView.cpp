/*
 * Fills one tile of an offer chain from the offer's data and plays its animator states on request.
 * Initialize works out the currencies once, passes price and currencies to the tile's views
 * through UI component events, and makes a rising effect for each currency. Clicks leave through
 * OnClicked, so what a click means is decided by whoever listens there.
 */
#include "Features/Offers/VSLRollingOfferItemView.h"

#include "App/Purchases/OfferCard.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/AnimationUtilities.h"

namespace Vostrel {
namespace {

const Registered<RollingOfferColorsDefinitions, VSLCurrencyFXView, VSLRollingOfferItemView> registered;

}  // namespace

FIELDS(RollingOfferColorsDefinitions, &T::colors)

std::optional<Engine::Color> RollingOfferColorsDefinitions::GetColor(const std::string& name) const {
  const auto found = colors.find(name);
  if (found != colors.end()) return found->second;
  // The fallback is left to the caller: Initialize then keeps the colour that the background
  // already has.
  VSLLogger::LogException(Format("Color is not defined: {0}, Will use fallback color.", name));
  return std::nullopt;
}

void VSLCurrencyFXView::Initialize(Ref<Sprite> sprite, const std::string& amount) {
  icon->sprite = std::move(sprite);
  label->text = "+" + amount;
}

void VSLCurrencyFXView::Describe(Description<VSLCurrencyFXView>& d) {
  d.Base<Component>().Fields<&VSLCurrencyFXView::icon, &VSLCurrencyFXView::label>();
}

void VSLRollingOfferItemView::Describe(Description<VSLRollingOfferItemView>& d) {
  using T = VSLRollingOfferItemView;
  d.Base<Component>()
      .Fields<&T::availablePurchasesText, &T::salePercentageText, &T::animator, &T::currencyFX, &T::buyButton, &T::tooltip,
              &T::coloredBackground, &T::offerColorsDefinitions, &T::saleBadge>();
  d.Methods<&T::OnClick>();
}

Task<> VSLRollingOfferItemView::Initialize(VSLPricingOfferData offer, VSLRollingOfferDialogSettings settings) {
  // Ties the rest to this component, because the tile may be gone by the time the currencies have
  // been built.
  co_await EndWith(this);
  offer.TransformPackItems();
  const auto currencies = co_await BuildOfferCurrencies(offer.currencies, {.FirstIconLevel = 0});
  using enum UIComponentActionType;
  VSLUIComponentsEvents::InvokeAction(typeid(VSLOfferPriceView), initialize, GetNode(), BuildOfferPrice(offer, "FREE"));
  VSLUIComponentsEvents::InvokeAction(typeid(VSLCurrenciesLayoutView), initialize, GetNode(), currencies);
  for (const auto& currency : currencies->Currencies) {
    // The copy goes beside the template under the same parent, so the template stays as it was for
    // the next currency.
    auto& mark = currencyFX->GetNode().Copy(currencyFX->GetNode().Parent());
    mark.SetActive(true);
    mark.Get<VSLCurrencyFXView>()->Initialize(currency->Icon, currency->CurrencyValue);
  }
  tooltip->SetText(settings.OfferInfoText);
  if (const auto color = offerColorsDefinitions->GetColor(settings.Color)) coloredBackground->color = *color;
  UpdateAvailablePurchases(offer.already_purchased, offer.available_purchases);
  const bool isSale = offer.view.decoration_type == StoreOfferDecorationType::SALE;
  saleBadge->SetActive(isSale);
  if (isSale) salePercentageText->SetText(offer.view.sale_percentage);
}

void VSLRollingOfferItemView::UpdateAvailablePurchases(std::int32_t purchased, std::int32_t available) {
  availablePurchasesText->GetNode().SetActive(available != 0);
  // Shows what is left and the total: 2 purchased of 5 gives 3 and 5. The floor at zero covers a
  // count beyond the total, so 6 of 5 gives 0 and not -1.
  availablePurchasesText->SetText(std::max(0, available - purchased), available);
}

void VSLRollingOfferItemView::ShowTooltip(std::int32_t seconds) {
  tooltip->GetNode().SetActive(true);
  tooltip->Show(true, static_cast<float>(seconds));
}

Task<> VSLRollingOfferItemView::Play(std::string state) { return PlayState(animator, std::move(state), 0); }

}  // namespace Vostrel
