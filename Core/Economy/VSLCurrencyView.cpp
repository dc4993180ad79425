/*
 * Fills a currency view from its settings, and animates and counts a reward that grows. The view
 * skips parts that its template leaves out, while the reward element needs its animator. The
 * element's animation and its value are separate: the caller waits for AnimateUpdate and changes
 * the value and the text itself.
 */
#include "Core/Economy/VSLCurrencyView.h"

namespace Vostrel {

const Registered<VSLCurrencyView, VSLSingleRewardElement> registered;

void VSLCurrencyView::Initialize(const VSLUniqueKeyUIComponentSettings& settings) {
  const auto* wanted = dynamic_cast<const VSLCurrencyViewSettings*>(&settings);
  // Settings meant for another kind of view are ignored, and the view stays as it was.
  if (!wanted) return;
  ToggleComponent(wanted->IsEnabled);
  if (_titleText) _titleText->text = wanted->Title;
  UpdateValues(wanted->CurrencyValue, wanted->CurrencyWasValue);
  UpdateIcon(wanted->Icon);
  if (_scratchImage) _scratchImage->SetActive(wanted->ShowScratch);
  // Without glow settings no event is sent, so the color setters keep what they had.
  if (!wanted->GlowSettings) return;
  VSLUIComponentsEvents::InvokeAction(typeid(VSLColorSetterView), UIComponentActionType::initialize, GetNode(), wanted->GlowSettings);
}

void VSLCurrencyView::UpdateValues(const std::string& value, const std::string& wasValue) {
  if (_valueText) _valueText->text = value;
  if (_wasValueText) _wasValueText->text = wasValue;
}

void VSLCurrencyView::UpdateIcon(const Ref<Sprite>& icon) {
  if (!_iconImage) return;
  _iconImage->sprite = icon;
  _iconImage->SetEnabled(bool(icon));  // without a picture it would be a white box
}

void VSLCurrencyView::SetCurrencyVisuals(bool isVisible) {
  for (const Component* part : {static_cast<Component*>(_iconImage.Get()), static_cast<Component*>(_titleText.Get()),
                                static_cast<Component*>(_valueText.Get()), static_cast<Component*>(_wasValueText.Get())}) {
    // Switches the node and not the component, so an icon that UpdateIcon disabled for want of a
    // picture stays hidden when the visuals return.
    if (part) part->GetNode().SetActive(isVisible);
  }
}

void VSLCurrencyView::Describe(Description<VSLCurrencyView>& d) {
  using V = VSLCurrencyView;
  d.Base<VSLUniqueKeyUIComponentBase>().Optional<&V::_titleText, &V::_valueText, &V::_wasValueText, &V::_scratchImage, &V::_iconImage>();
}

Task<> VSLSingleRewardElement::AnimateUpdate() {
  animator->Play(stateNameUpdate);
  // The wait is a fixed delay, 0.75 seconds by default, and doesn't follow the length of the
  // animation.
  co_await Seconds(_updateValueDelay);
}

// Resets the count and the currency; the id, the item data and the text on display stay.
void VSLSingleRewardElement::Clear() {
  _currentCurrencyValue = 0;
  currencyType = VSLCurrency::none;
}

void VSLSingleRewardElement::Describe(Description<VSLSingleRewardElement>& d) {
  using E = VSLSingleRewardElement;
  d.Base<Component>().Fields<&E::id, &E::currencyView, &E::animator, &E::_updateValueDelay, &E::stateNameCollect, &E::stateNameUpdate>();
  d.Optional<&E::group>();
}

}  // namespace Vostrel
