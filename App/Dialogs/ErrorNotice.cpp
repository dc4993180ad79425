#include "App/Dialogs/ErrorNotice.h"

#include "App/Screens/HUDManager.h"
#include "Core/Events/VSLAlertEvents.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {

void ShowError(const ErrorNotice& notice) {
  Hud().ClearLoader();
  VSLOnAlertEvent alert({notice.title, notice.message, "Ok"}, VSLAlertPopupType::Error, {}, notice.closed, bool(notice.closed));
  alert.ForceRestartAlert = notice.mustRestart;
  GetService<IVSLEventsService>()->InvokeVSLEvent(alert);
}

}  // namespace Vostrel
