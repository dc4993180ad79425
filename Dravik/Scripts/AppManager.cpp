/*
 * Sets up what the whole game shares and handles logging out, closing all dialogs and quitting.
 * Both forms of Send only log an error, as there is no game server; a change of country goes
 * through the socket service. Init also makes this object the current popup surroundings, which
 * can be asked whether a dialog is showing and how long the lobby delay is.
 */
#include "Dravik/Scripts/AppManager.h"

#include <SDL.h>

#include "Core/Services/Events/VSLPlayerEvents.h"
#include "Core/Services/Network/IVSLSocketIOService.h"
#include "Core/Services/ServiceLocator/VSLServiceLocator.h"
#include "Core/Utils/VSLLogger.h"
#include "Dravik/Scripts/DialogsManager.h"
#include "Dravik/Scripts/DownloadManager.h"
#include "Dravik/Scripts/ModelsManager.h"
#include "Dravik/Scripts/NavigationManager.h"

namespace Vostrel {

void AppManager::Describe(Description<AppManager>& d) {
  d.Base<VSLSingleton<AppManager>>().Injected<&AppManager::_popupService>();
}

void AppManager::Init() {
  World::SurviveScenes(GetNode());
  IVSLPopupSurroundings::Current = this;
  NavigationManager::Instance();
  DownloadManager::Instance();
  // Without a popup service the steps above still stand, but there is no alerts manager.
  if (!_popupService) return;
  _alertsManager = std::make_unique<VSLAlertsManager>();
  _popupService->TryReplaceMainCanvas();
}

void AppManager::Send(VSLNetworkEnum requestType, const Boxed&) {
  VSLLogger::LogError("No game server to send to: " + EnumName(requestType));
}

void AppManager::Send(VSLServerMessageBase& message) {
  VSLLogger::LogError("No game server to send to: " + message.EventName);
}

void AppManager::SendChangeCountry(const std::string& newCountry) {
  if (const auto socket = GetService<IVSLSocketIOService>()) socket->Send("get_change_country", {{"country", newCountry}});
}

void AppManager::OnUserActionLogOut() {
  // Closing comes before the event, so that a dialog opened by one of its listeners isn't closed
  // with the rest.
  CloseAllPopupsAndDialogs();
  EventsService->InvokeVSLEvent(VSLOnUserLogOutEvent());
}

void AppManager::CloseAllPopupsAndDialogs() {
  DialogsManager::Instance()->CloseAllDialogs();
  if (_popupService) _popupService->DestroyAll();
}

void AppManager::Quit() {
  SDL_Event quit{.type = SDL_QUIT};
  // SDL copies the event into its queue, so the local may go out of scope; quitting waits until
  // the queue is read.
  SDL_PushEvent(&quit);
}

bool AppManager::IsAnyDialogShowing() const {
  // The new user flow counts as a dialog, even with none open.
  return ModelsManager::Instance()->IsNewUserFlow() || DialogsManager::Instance()->IsAnyDialogShowing();
}

float AppManager::LobbyDelaySeconds() const { return ModelsManager::Instance()->configData.delay_banners_lobby; }

}  // namespace Vostrel
