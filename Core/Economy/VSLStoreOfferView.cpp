/*
 * Fills an offer's card and its price from settings and handles the click that buys it. The card
 * sends the settings of its inner views on as component events and itself handles the purchase
 * limit, the decorations and the animations. Initialize stores the callbacks and the offer's id,
 * which OnClick uses later, so it has to run before a click can have an effect. An update clears
 * the currencies and then initializes the card again.
 */
#include "Core/Economy/VSLStoreOfferView.h"

#include "Core/Economy/VSLCurrenciesLayoutView.h"
#include "Core/Helpers/AnimationUtilities.h"
#include "Engine/Data/Format.h"

namespace Vostrel {

const Registered<VSLOfferPriceView, VSLStoreOfferView> registered;

// ---- Price

void VSLOfferPriceView::Initialize(const UIComponentSettings& settings) {
  // Null settings or those of another view give null here, and the view stays as it was.
  const auto* price = dynamic_cast<const OfferPriceViewSettings*>(settings.get());
  if (!price) return;
  ToggleComponent(price->IsEnabled);
  // The icon alone decides the layout: with one, the amount goes to the text beside it, otherwise
  // to the plain price text. The unused text is hidden.
  const bool hasIcon = static_cast<bool>(price->Icon);
  _priceText->GetNode().SetActive(!hasIcon);
  _specialCurrencyText->GetNode().SetActive(hasIcon);
  (hasIcon ? _specialCurrencyText : _priceText)->text = price->Amount;
  _icon->GetNode().SetActive(hasIcon);
  _icon->sprite = price->Icon;
  if (_crossOutContainer) {
    _crossOutContainer->SetActive(!price->WasAmount.empty());
    _wasPriceText->text = price->WasAmount;
  }
  InitComponentsWithData(_additionalItemView, price->AdditionalItems, true);
}

void VSLOfferPriceView::Describe(Description<VSLOfferPriceView>& d) {
  using V = VSLOfferPriceView;
  d.Base<VSLUIComponentBase>().Fields<&V::_priceText, &V::_specialCurrencyText, &V::_icon>();
  d.Optional<&V::_wasPriceText, &V::_crossOutContainer, &V::_additionalItemView>();
}

// ---- Card

void VSLStoreOfferView::Send(UIComponentActionType action, std::type_index view, const UIComponentSettings& settings) const {
  // Inner views are addressed by their type and this card's node, so the card needs no references
  // to them.
  VSLUIComponentsEvents::InvokeAction(view, action, GetNode(), settings);
}

void VSLStoreOfferView::Initialize(const VSLUniqueKeyUIComponentSettings& settings) {
  const auto* offer = dynamic_cast<const VSLStoreOfferViewSettings*>(&settings);
  if (!offer) return;
  ToggleComponent(offer->IsEnabled);
  Send(UIComponentActionType::initialize, typeid(VSLInfoToggleView), offer->InfoToggleSettings);
  Send(UIComponentActionType::initialize, typeid(VSLOfferPriceView), offer->OfferPriceSettings);
  Send(UIComponentActionType::initialize, typeid(VSLCurrenciesLayoutView), offer->CurrencyLayoutSettings);

  // With 3 available, the third purchase sells the offer out; with 0 available it never does.
  const bool isSoldOut = offer->AvailablePurchases != 0 && offer->AlreadyPurchasedAmount >= offer->AvailablePurchases;
  if (isSoldOut) {
    Play("AnimationReachedLimit", {});
  } else if (_animator && _animator->CurrentState().Is(stringsDictionary->data["AnimationReachedLimit"])) {
    ToggleComponent(false);  // the offer can be bought again: off and on restarts its animator
    // Uses IsEnabled instead of true, so that a disabled offer doesn't reappear through the
    // restart.
    ToggleComponent(offer->IsEnabled);
  }
  // A sold-out card drops both callbacks. It can still be clicked and animated, but no purchase
  // starts.
  _onClickCallback = isSoldOut ? nullptr : offer->OnPurchaseClickCallback;
  _onEndClickAnimationCallback = isSoldOut ? nullptr : offer->OnEndPurchaseClickAnimationCallback;
  UpdateAvailablePurchases(offer->AlreadyPurchasedAmount, offer->AvailablePurchases);
  UpdateDecorations(*offer);
  _uniqueCashierOfferId = offer->UniqueCashierOfferId;
}

void VSLStoreOfferView::UpdateComponent(const VSLUniqueKeyUIComponentSettings& settings) {
  if (!dynamic_cast<const VSLStoreOfferViewSettings*>(&settings)) return;
  // Only the currency layout is cleared beforehand; the info toggle and the price just get their
  // new settings through Initialize.
  Send(UIComponentActionType::clear, typeid(VSLCurrenciesLayoutView), nullptr);
  Initialize(settings);
}

void VSLStoreOfferView::UpdateAvailablePurchases(std::int32_t alreadyPurchased, std::int32_t maxPurchases) {
  _availablePurchasesText->GetNode().SetActive(maxPurchases != 0);
  // What is left stops at 0, should more have been bought than are available: 4 of 3 gives 0 and 3
  // to the format, not -1.
  _availablePurchasesText->text =
      Format(stringsDictionary->data["AvailablePurchases"], std::max(0, maxPurchases - alreadyPurchased), maxPurchases);
}

void VSLStoreOfferView::UpdateDecorations(const VSLStoreOfferViewSettings& settings) {
  using enum StoreOfferDecorationType;
  for (const auto& [type, element, image, text] : _decorationSets) {
    // NONE needs its own test, since Has with a flag of 0 is always false. A DecorationType of 9,
    // which is MOST_POPULAR and SALE, shows those two and the NONE elements and hides the rest.
    element->SetActive(type == NONE || Has(settings.DecorationType, type));
    // Sale elements keep the colour they have; the other images take the offer's.
    if (image && type != SALE) {
      image->color = _storeOfferDecorationColorsDictionary->GetColorByStoreOfferDecorationColor(settings.DecorationColor);
    }
    if (text && type == SALE) text->text = settings.SalePercentageText;
    if (text && type == DYNAMIC) text->text = settings.DynamicDecoratorText;
  }
}

void VSLStoreOfferView::OnClick() {
  if (_clickBlock) return;
  _onClickCallback.SafeInvoke(_uniqueCashierOfferId);
  Callback<> done;
  // The callback and the id are read when the animation ends, not at the click. An Initialize in
  // between therefore decides what is called, and nothing is if the offer has sold out by then.
  done.Add(this, [this] { _onEndClickAnimationCallback.SafeInvoke(_uniqueCashierOfferId); });
  if (_animator) Play("AnimationClicked", done);
  else done();
}

void VSLStoreOfferView::Play(const std::string& animation, const Callback<>& done) {
  // The name passed in is a key of stringsDictionary, which holds the animator's state. The
  // instance id gives each card a label of its own, so that animations of several cards don't
  // share one.
  AnimationUtilities::RunAnimation(_animator, stringsDictionary->data[animation], "StoreOffer_" + std::to_string(InstanceId()), done);
}

void StoreOfferDecorationSet::Describe(Description<StoreOfferDecorationSet>& d) {
  using S = StoreOfferDecorationSet;
  d.Fields<&S::type, &S::element>().Optional<&S::image, &S::text>();
}

void VSLStoreOfferView::Describe(Description<VSLStoreOfferView>& d) {
  using V = VSLStoreOfferView;
  d.Base<VSLUniqueKeyUIComponentBase>();
  d.Fields<&V::_availablePurchasesText, &V::_decorationSets, &V::_storeOfferDecorationColorsDictionary, &V::stringsDictionary>();
  d.Optional<&V::_animator>().Methods<&V::OnClick>();
}

}  // namespace Vostrel
