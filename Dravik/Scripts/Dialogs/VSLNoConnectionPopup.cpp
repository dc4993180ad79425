/*
 * Queues the popup for a lost connection and drives it while it is open. Show only describes it to
 * the popup service; Init starts the spinner, and the popup listens for its closing signal just
 * while it is enabled.
 */
#include "Dravik/Scripts/Dialogs/VSLNoConnectionPopup.h"

#include "Core/Network/VSLSocketIOHandler.h"
#include "Core/Services/ServiceLocator/VSLServiceLocator.h"

namespace Vostrel {

const Registered<VSLNoConnectionPopup> registered;

void VSLNoConnectionPopup::Describe(Description<VSLNoConnectionPopup>& d) {
  d.Base<VSLBasePopup>().Fields<&VSLNoConnectionPopup::spinnerAnimator>();
}

void VSLNoConnectionPopup::Show() {
  const auto popups = GetService<IVSLPopupService>();
  if (!popups) return;
  const auto popup = std::make_shared<VSLBasePopupData>();
  popup->PopupID = "no_connection";
  popup->PopupAssetName = "Prefabs/dialogs/tall/no_internet";
  popup->DisplayPriority = popups->GetCategoryPriority(VSLPopupPriorityCategory::NoConnection);
  popup->LocalAsset = popup->AutoShow = true;
  popup->CanBeShownWithOldDialogs = popup->CanBeShownWithOtherPopups = true;
  // Passed as a function, so it reads the connection when it is asked and not when the popup is
  // queued.
  popup->IsAutoShowValid = [] { return !VSLSocketIOHandler::IsSocketConnected; };
  popups->AddPopupToDisplayQueue(popup);
}

void VSLNoConnectionPopup::Init(std::shared_ptr<VSLBasePopupData> injectedData) {
  // The move leaves injectedData empty, so code below must not read it.
  VSLBasePopup::Init(std::move(injectedData));
  spinnerAnimator->SetBool("isLoading", true);
}

void VSLNoConnectionPopup::OnEnabled() {
  VSLBasePopup::OnEnabled();
  _closing.AddOnce(this, &VSLNoConnectionPopup::CloseOnceOpen);
}

void VSLNoConnectionPopup::OnDisabled() {
  // Undoes OnEnabled in reverse order, so that a disabled popup isn't told to close.
  _closing.Remove(this, &VSLNoConnectionPopup::CloseOnceOpen);
  VSLBasePopup::OnDisabled();
}

}  // namespace Vostrel
