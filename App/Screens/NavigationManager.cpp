#include "App/Screens/NavigationManager.h"

#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Events/VSLScreenEvents.h"
#include "Engine/Input/Input.h"
#include "Features/Table/GameManager.h"

namespace Vostrel {

void NavigationManager::Describe(Description<NavigationManager>& d) {
  d.Base<VSLSingleton<NavigationManager>>();
  d.Injected<&NavigationManager::_popupService, &NavigationManager::_eventsService>();
}

void NavigationManager::OnUpdate() {
  if (!Input::WentBack() || !ModelsManager::Instance()->configData.back_button) return;
  if (_popupService && _popupService->IsShowingPopups()) _eventsService->InvokeVSLEvent(VSLOnBackButtonPressedEvent());
  else NavigateBack();
}

void NavigationManager::NavigateBack() {
  const auto hud = HUDManager::Instance();
  const auto screen = hud ? hud->curScreenType : VSLScreensEnum::EMPTY;
  if (screen != VSLScreensEnum::LOBBY && screen != VSLScreensEnum::GAME) return;
  const auto dialogs = DialogsManager::Instance();
  if (auto* front = dialogs->VisibleDialog()) return front->PerformBackAction();
  if (dialogs->IsAnyDialogShowing()) return;
  const auto table = GameManager::Instance();
  if (screen == VSLScreensEnum::GAME && table) table->ShowGameExit();
  else dialogs->ShowAppExit();
}

}  // namespace Vostrel
