/*
 * Listens for alert events and queues a popup request for those that don't repeat a pending alert.
 * OnAlertEvent builds the request from the event, compares it with the earlier ones in _alerts,
 * and then either adds its close action to the match or hands it to the popup service. The
 * pointers in _alerts are weak, so the list doesn't keep a finished request alive.
 */
#include "Core/Popups/VSLAlertsManager.h"

#include "Core/Popups/VSLGenericAlertPopup.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {

VSLAlertsManager::VSLAlertsManager() : _popupService(GetService<IVSLPopupService>()), _eventsService(GetService<IVSLEventsService>()) {
  if (_eventsService) _eventsService->AddEventListener(this, &VSLAlertsManager::OnAlertEvent);
}

void VSLAlertsManager::OnAlertEvent(const VSLOnAlertEvent& event) {
  const bool isError = event.PopupType == VSLAlertPopupType::Error;
  const auto popup = std::make_shared<VSLAlertPopupData>();
  popup->PopupID = isError ? "error_popup" : event.PopupType == VSLAlertPopupType::Danger ? "danger" : "general";
  // The id also names the asset: an Error gives "Prefabs/dialogs/tall/error_popup", and a type
  // that is neither Error nor Danger ends in "general".
  popup->PopupAssetName = "Prefabs/dialogs/tall/" + popup->PopupID;
  popup->PopupCategory = isError ? VSLPopupCategory::Error : VSLPopupCategory::Info;
  popup->LocalAsset = popup->CanBeShownWithOldDialogs = popup->CanBeShownWithOtherPopups = true;
  popup->DisplayPriority = _popupService->GetCategoryPriority(VSLPopupPriorityCategory::Default);
  popup->AlertTextData = event.AlertTextData;
  popup->NextAction = event.NextButtonAction;
  popup->CloseAction = event.CloseButtonAction;
  popup->ShouldCallCloseActionInBack = event.ShouldCallCloseActionInBack;
  popup->ForceRestartAlert = isError && event.ForceRestartAlert;
  popup->PermittedMultipleAdding = true;
  popup->EndsAtTurn = event.EndsAtTurn;
  // An alert with the text of a waiting one is not shown twice; the first one's close button then answers both.
  std::erase_if(_alerts, [](const auto& alert) { return alert.expired(); });
  for (const auto& weak : _alerts) {
    const auto alert = weak.lock();
    // Different alerts of one type share an id, so the text and the restart flag are compared too.
    // The expired entries were erased above, which is why the locked pointer is used without a
    // test.
    const bool isSame = !alert->IsAnswered && alert->PopupID == popup->PopupID && alert->ForceRestartAlert == popup->ForceRestartAlert &&
                        alert->AlertTextData == popup->AlertTextData;
    // The comma with void() allows the call and the return from a void function in one statement.
    if (isSame) return alert->CloseAction.Add(popup->CloseAction), void();
  }
  _alerts.push_back(popup);
  _popupService->AddPopupToDisplayQueue(popup);
}

}  // namespace Vostrel
