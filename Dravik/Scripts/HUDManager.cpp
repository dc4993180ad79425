/*
 * Remembers the current screen and passes data and interface switching on to it, as long as there
 * is one.
 */
#include "Dravik/Scripts/HUDManager.h"

#include "Engine/Scene/Node.h"

namespace Vostrel {

void HUDManager::OnCreated() {
  // A second HUDManager removes its own node and leaves the first one in charge.
  if (_instance) return Destroy(&GetNode());
  _instance = this;
  World::SurviveScenes(GetNode());
}

void HUDManager::SetScreen(BaseScreen& screen) {
  curScreen = &screen;
  if (!screen.IsInit()) screen.Initialize();
}

void HUDManager::UpdateScreen(VSLScreensEnum type, const Boxed& data) {
  if (curScreen && (type == VSLScreensEnum::ALL || type == curScreenType)) curScreen->UpdateData(data);
}

void HUDManager::EnableUI(bool value, bool animate, Callback<> onCompletion) {
  _uiEnabled = value;
  if (curScreen) curScreen->EnableUI(value, animate, std::move(onCompletion));
}

}  // namespace Vostrel
