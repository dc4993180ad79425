/*
 * Sends touches and clicks made by code down one path: the shared hook first, then the button's
 * own event, if it is active and interactable.
 */
#include "Engine/UI/Button.h"

namespace Engine {

const Registered<Button> registered;

void Button::Click() {
  if (!IsActiveAndEnabled() || !IsInteractable()) return;
  clicked.SafeInvoke(*this);
  onClick();
}

void Button::Describe(Description<Button>& d) { d.Base<Selectable>().Fields<&Button::onClick, &Button::sound>(); }

}  // namespace Engine
