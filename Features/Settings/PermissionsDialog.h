#pragma once

#include "Core/Dialogs/VSLBaseDialog.h"
#include "Engine/UI/Toggle.h"

namespace Vostrel {

// Asks for the camera, and shows whether notifications are allowed. The player goes on once the camera is.
class PermissionsDialog : public VSLBaseDialog {
 public:
  static void Describe(Description<PermissionsDialog>& d);

  void Initialize(const Boxed& data = {}) override;
  void UpdateData(const Boxed& data = {}) override;  // a bool: notifications are allowed
  void PerformBackAction() override { OnCloseClick(); }
  void OnUpdate() override;

 private:
  void AskCameraPermission();

  Ref<Button> nextButton;
  Ref<Toggle> cameraToggle, notificationsToggle;
};

}  // namespace Vostrel
