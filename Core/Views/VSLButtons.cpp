/*
 * Three helpers around buttons and toggles. One swaps a button's tints or sprites to match a
 * state, one lets a button's listeners run only after a quick series of clicks, and one shows
 * either of two objects by a toggle's value. The last two hook into the events of the control they
 * serve, in OnStart and in Initialize.
 */
#include "Core/Views/VSLButtons.h"

#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Helpers/OwnParts.h"
#include "Engine/Loop/Clock.h"
#include "Engine/Sound/Sound.h"
#include "Engine/UI/Image.h"

namespace Vostrel {
namespace {

const Registered<VSLCustomUIButtonComponent, MultiClickButton, ToggleButtonExtended> registered;

}  // namespace

// ---- Looks

Ref<Button> VSLCustomUIButtonComponent::Target() const { return NamedOrOwn(targetButton, *this); }

// Changes looks only; whether the button takes presses is not touched. With neither kind of
// transition nothing happens.
void VSLCustomUIButtonComponent::SetState(bool intractable) {
  const auto button = Target();
  if (IsColorTintTransition()) {
    button->colors.normal = button->colors.selected = intractable ? activeTint : disabledTint;
    button->colors.pressed = intractable ? activeTintPressed : disabledTintPressed;
  } else if (IsSpriteTransition()) {
    const Ref<Graphic> graphic = NamedOrOwn(button->target, *button);
    // A graphic that is not an Image keeps its look, while the pressed sprite below is still set.
    if (auto* image = dynamic_cast<Image*>(graphic.Get())) image->sprite = intractable ? activeSprite : disabledSprite;
    button->sprites.pressed = intractable ? activeSpritePressed : disabledSpritePressed;
  }
}

void VSLCustomUIButtonComponent::Describe(Description<VSLCustomUIButtonComponent>& d) {
  using T = VSLCustomUIButtonComponent;
  d.Base<VSLBaseMono>()
      .Optional<&T::targetButton, &T::activeSprite, &T::activeSpritePressed, &T::disabledSprite, &T::disabledSpritePressed>();
  d.Fields<&T::activeTint, &T::activeTintPressed, &T::disabledTint, &T::disabledTintPressed>();
}

// ---- Several clicks

void MultiClickButton::OnStart() {
  button = GetNode().Get<Button>();
  // Takes the listeners present so far off the button, to run them once per series. Those added to
  // onClick later run on each click.
  savedOnClickEvent = std::exchange(button->onClick, {});
  button->onClick.Add(this, &MultiClickButton::OnClick);
}

void MultiClickButton::OnClick() {
  const double now = Clock::Time();
  // The gap is measured from the previous click, not the first. With 3 clicks and 0.5 s, clicks at
  // 10.0, 10.4 and 10.8 trigger; a gap of exactly 0.5 starts again at 1.
  if (now - lastClickTime >= maxTimeBetweenClicks) consecutiveClickCount = 0;
  lastClickTime = now;
  if (++consecutiveClickCount < numberOfClicksToTrigger) return;
  onMultiClick.SafeInvoke(*this);
  savedOnClickEvent.SafeInvoke();
  lastClickTime = 0;
  // The next click begins a new series, so with 3 clicks needed, six quick ones trigger twice.
  consecutiveClickCount = 0;
}

void MultiClickButton::OnDestroyed() {
  savedOnClickEvent.RemoveAllListeners();
  // The button is empty if OnStart never ran.
  if (button) button->onClick.Remove(this, &MultiClickButton::OnClick);
}

FIELDS_OF(Component, MultiClickButton, &T::numberOfClicksToTrigger, &T::maxTimeBetweenClicks)

// ---- Toggles

void ToggleButtonExtended::Initialize() {
  // Called directly, not through OnValueChanged, so the first display makes no click sound.
  Show(toggle->IsOn());
  toggle->onValueChanged.AddOnce(this, &ToggleButtonExtended::OnValueChanged);
}

void ToggleButtonExtended::OnValueChanged(bool isOn) {
  Show(isOn);
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
}

void ToggleButtonExtended::Show(bool isOn) {
  toggleOnObject->SetActive(isOn);
  toggleOffObject->SetActive(!isOn);
}

void ToggleButtonExtended::Describe(Description<ToggleButtonExtended>& d) {
  using T = ToggleButtonExtended;
  d.Base<Component>().Fields<&T::toggle, &T::toggleOnObject, &T::toggleOffObject>().Methods<&T::Initialize>();
}

}  // namespace Vostrel
