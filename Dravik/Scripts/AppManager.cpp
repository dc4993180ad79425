#include "Dravik/Scripts/AppManager.h"

#include <SDL.h>

#include "Core/Services/Events/VSLPlayerEvents.h"
#include "Core/Services/Network/IVSLSocketIOService.h"
#include "Core/Services/ServiceLocator/VSLServiceLocator.h"
#include "Dravik/Scripts/DialogsManager.h"

namespace Vostrel {

void AppManager::SendChangeCountry(const std::string& newCountry) {
  if (const auto socket = GetService<IVSLSocketIOService>()) socket->Send("get_change_country", {{"country", newCountry}});
}

void AppManager::OnUserActionLogOut() {
  CloseAllPopupsAndDialogs();
  EventsService->InvokeVSLEvent(VSLOnUserLogOutEvent());
}

void AppManager::CloseAllPopupsAndDialogs() { DialogsManager::Instance()->CloseAllDialogs(); }

void AppManager::Quit() {
  SDL_Event quit{.type = SDL_QUIT};
  SDL_PushEvent(&quit);
}

}  // namespace Vostrel
