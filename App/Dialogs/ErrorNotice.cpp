/*
 * Removes the loader and turns the notice into an alert event, with kTryAgain in place of an empty
 * message.
 */
#include "App/Dialogs/ErrorNotice.h"

#include "App/Screens/HUDManager.h"
#include "Core/Events/VSLAlertEvents.h"
#include "Core/Server/VSLServerMessage.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {

void ShowError(const ErrorNotice& notice) {
  Hud().ClearLoader();
  const auto message = notice.message.empty() ? VSLServerMessageError::kTryAgain : notice.message;
  // The last argument is true only when a `closed` callback was given.
  VSLOnAlertEvent alert({notice.title, message, "Ok"}, VSLAlertPopupType::Error, {}, notice.closed, bool(notice.closed));
  alert.ForceRestartAlert = notice.mustRestart;
  GetService<IVSLEventsService>()->InvokeVSLEvent(alert);
}

}  // namespace Vostrel
