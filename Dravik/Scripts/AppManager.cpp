#include "Dravik/Scripts/AppManager.h"

#include <SDL.h>

#include "Core/Services/Events/VSLPlayerEvents.h"
#include "Core/Services/Network/IVSLSocketIOService.h"
#include "Core/Services/ServiceLocator/VSLServiceLocator.h"
#include "Dravik/Scripts/DialogsManager.h"
#include "Dravik/Scripts/DownloadManager.h"
#include "Dravik/Scripts/ModelsManager.h"

namespace Vostrel {

void AppManager::OnStart() {
  IVSLPopupSurroundings::Current = this;
  _alertsManager = std::make_unique<VSLAlertsManager>();
  DownloadManager::Instance();
  if (const auto popups = GetService<IVSLPopupService>()) popups->TryReplaceMainCanvas();
}

bool AppManager::IsAnyDialogShowing() const {
  return ModelsManager::IsNewUserFlow || DialogsManager::Instance()->IsAnyDialogShowing();
}

float AppManager::LobbyDelaySeconds() const { return ModelsManager::configData.delay_banners_lobby; }

void AppManager::SendChangeCountry(const std::string& newCountry) {
  if (const auto socket = GetService<IVSLSocketIOService>()) socket->Send("get_change_country", {{"country", newCountry}});
}

void AppManager::OnUserActionLogOut() {
  CloseAllPopupsAndDialogs();
  EventsService->InvokeVSLEvent(VSLOnUserLogOutEvent());
}

void AppManager::CloseAllPopupsAndDialogs() {
  DialogsManager::Instance()->CloseAllDialogs();
  if (const auto popups = GetService<IVSLPopupService>()) popups->DestroyAll();
}

void AppManager::Quit() {
  SDL_Event quit{.type = SDL_QUIT};
  SDL_PushEvent(&quit);
}

}  // namespace Vostrel
