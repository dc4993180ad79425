/*
 * Shows a popup while the connection is lost and takes it away afterwards. Show queues it and
 * CloseAll withdraws it, whether still queued or already open. Both set a shared flag, which
 * OnPopupClosed reads to decide whether the popup must come back.
 */
#include "App/Dialogs/VSLNoConnectionPopup.h"

#include "Core/Server/VSLSocketIOHandler.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {

const Registered<VSLNoConnectionPopup> registered;

const std::string kNoConnection = "no_connection";

FIELDS_OF(VSLBasePopup, VSLNoConnectionPopup, &T::spinnerAnimator)

void VSLNoConnectionPopup::Show() {
  // Set before the service is looked up, so the loss is remembered even if nothing can be shown
  // yet.
  _isLost = true;
  const auto popups = GetService<IVSLPopupService>();
  if (!popups) return;
  const auto popup = std::make_shared<VSLBasePopupData>();
  popup->PopupID = kNoConnection;
  popup->PopupAssetName = "Prefabs/dialogs/tall/no_internet";
  popup->DisplayPriority = popups->GetCategoryPriority(VSLPopupPriorityCategory::NoConnection);
  popup->LocalAsset = popup->AutoShow = true;
  popup->CanBeShownWithOldDialogs = popup->CanBeShownWithOtherPopups = true;
  popups->AddPopupToDisplayQueue(popup);
}

void VSLNoConnectionPopup::CloseAll() {
  // Must come before the closing below, or OnPopupClosed would show the popup again.
  _isLost = false;
  if (const auto popups = GetService<IVSLPopupService>()) popups->RemovePopupsFromQueueByID(kNoConnection);
  // The list is emptied before it is called, so a popup enabled meanwhile registers in a fresh
  // one.
  std::exchange(_closing, {}).SafeInvoke();
}

// It may have told of the internet, which nobody watches from the lobby on.
void VSLNoConnectionPopup::OnScreenChanged(const VSLOnScreenChangedEvent& event) {
  if (!VSLSocketIOHandler::IsSocketConnected) return;
  _isLost = false;
  VSLBasePopup::OnScreenChanged(event);
}

// The connection may have been lost again while it closed.
void VSLNoConnectionPopup::OnPopupClosed() {
  VSLBasePopup::OnPopupClosed();
  if (_isLost) Show();
}

void VSLNoConnectionPopup::OnEnabled() {
  spinnerAnimator->SetBool("isLoading", true);
  _closing.AddOnce(this, &VSLNoConnectionPopup::CloseOnceOpen);
}

}  // namespace Vostrel
