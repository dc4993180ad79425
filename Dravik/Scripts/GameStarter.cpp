#include "Dravik/Scripts/GameStarter.h"

#include "Dravik/Scripts/AppManager.h"

namespace Vostrel {
namespace {

const Registered<GameStarter> registered;

}  // namespace

Routine GameStarter::LoadServices() {
  co_await NextFrame();  // the first picture comes before the work
  servicesLoader->InitialServicesLoad(Callback<>(this, &GameStarter::OnInitialVSLManagersLoadComplete));
}

void GameStarter::OnInitialVSLManagersLoadComplete() { AppManager::Instance(); }

}  // namespace Vostrel
