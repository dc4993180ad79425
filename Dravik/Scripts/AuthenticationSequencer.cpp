/*
 * Hands the screen to the HUD before OnReady, which clears the HUD's loader.
 */
#include "Dravik/Scripts/AuthenticationSequencer.h"

#include "Dravik/Scripts/HUDManager.h"

namespace Vostrel {

const Registered<AuthenticationSequencer> registered;

void AuthenticationSequencer::OnStart() {
  if (const auto hud = HUDManager::Instance()) hud->SetScreen(*this);
  OnReady();
}

}  // namespace Vostrel
