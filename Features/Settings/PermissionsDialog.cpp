/*
 * Asks for the camera and shows the state of notifications. The next button stays locked until the
 * camera is allowed, which OnUpdate finds out by polling; notifications don't affect it.
 */
#include "Features/Settings/PermissionsDialog.h"

#include "Core/Services/VSLPermissionsService.h"

namespace Vostrel {
namespace {

const Registered<PermissionsDialog> registered;

}  // namespace

void PermissionsDialog::Initialize(const Boxed& data) {
  VSLBaseDialog::Initialize(data);
  // Set without notifying, since this is a reset and not a press by the player.
  cameraToggle->SetOnWithoutNotify(false);
  notificationsToggle->SetOnWithoutNotify(false);
  nextButton->interactable = false;
}

void PermissionsDialog::UpdateData(const Boxed& data) {
  VSLBaseDialog::UpdateData(data);
  if (const auto* areAllowed = data.As<bool>()) notificationsToggle->SetOnWithoutNotify(*areAllowed);
}

// The player may have allowed the camera in the phone's own settings.
void PermissionsDialog::OnUpdate() {
  // Once the toggle is on, the permission isn't asked for again in each frame.
  if (cameraToggle->IsOn() || !VSLPermissionsService::IsCameraAllowed()) return;
  cameraToggle->SetOnWithoutNotify(true);
  nextButton->interactable = true;
}

// The callback is empty because OnUpdate notices the permission anyway.
void PermissionsDialog::AskCameraPermission() { VSLPermissionsService::RequestCamera({}); }

void PermissionsDialog::Describe(Description<PermissionsDialog>& d) {
  using T = PermissionsDialog;
  d.Base<VSLBaseDialog>().Fields<&T::nextButton, &T::cameraToggle, &T::notificationsToggle>();
  d.Methods<&T::AskCameraPermission>();
}

}  // namespace Vostrel
