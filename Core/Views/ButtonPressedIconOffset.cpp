/*
 * Moves an icon by a set offset while its button is pressed, and back on release or when disabled.
 */
#include "Core/Views/ButtonPressedIconOffset.h"

#include "Engine/UI/Toggle.h"

namespace Vostrel {
namespace {

const Registered<ButtonPressedIconOffset> registeredOffset;

}  // namespace

void ButtonPressedIconOffset::Describe(Description<ButtonPressedIconOffset>& d) {
  using C = ButtonPressedIconOffset;
  d.Base<Component>().Fields<&C::_icon, &C::_offset, &C::_originalIconPosition>();
}

void ButtonPressedIconOffset::OnStart() {
  if (_icon) _originalIconPosition = _icon->AnchoredPosition();
}

void ButtonPressedIconOffset::OnPointerDown(const PointerEvent&) {
  const auto* toggle = GetNode().Get<Toggle>();
  const auto* button = GetNode().Get<Selectable>();
  // A toggle that is on or a button that cannot be used leaves the icon alone; _isDown then stays
  // false and the release does nothing.
  if (!_icon || (toggle && toggle->IsOn()) || (button && !button->IsInteractable())) return;
  _isDown = true;
  _icon->SetAnchoredPosition(_originalIconPosition + _offset);
}

void ButtonPressedIconOffset::Rise() {
  // The flag is cleared as it is read, so being disabled after a release does not move the icon
  // again.
  if (_icon && std::exchange(_isDown, false)) _icon->SetAnchoredPosition(_originalIconPosition);
}

}  // namespace Vostrel
