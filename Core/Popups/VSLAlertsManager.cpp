#include "Core/Popups/VSLAlertsManager.h"

#include "Core/Popups/VSLGenericAlertPopup.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {

VSLAlertsManager::VSLAlertsManager()
    : _popupService(GetService<IVSLPopupService>()), _eventsService(GetService<IVSLEventsService>()) {
  if (_eventsService) _eventsService->AddEventListener(this, &VSLAlertsManager::OnAlertEvent);
}

void VSLAlertsManager::OnAlertEvent(const VSLOnAlertEvent& event) {
  const bool isError = event.PopupType == VSLAlertPopupType::Error;
  const auto popup = std::make_shared<VSLAlertPopupData>();
  popup->PopupID = isError ? "error_popup" : "general";
  popup->PopupAssetName = "Prefabs/dialogs/tall/" + popup->PopupID;
  popup->PopupCategory = isError ? VSLPopupCategory::Error : VSLPopupCategory::Info;
  popup->LocalAsset = popup->CanBeShownWithOldDialogs = popup->CanBeShownWithOtherPopups = true;
  popup->DisplayPriority = _popupService->GetCategoryPriority(VSLPopupPriorityCategory::Default);
  popup->AlertTextData = event.AlertTextData;
  popup->NextAction = event.NextButtonAction;
  popup->CloseAction = event.CloseButtonAction;
  popup->ShouldCallCloseActionInBack = event.ShouldCallCloseActionInBack;
  popup->ForceRestartAlert = isError && event.ForceRestartAlert;
  popup->PermittedMultipleAdding = popup->ForceRestartAlert;  // never lost behind an ordinary error
  _popupService->AddPopupToDisplayQueue(popup);
}

}  // namespace Vostrel
