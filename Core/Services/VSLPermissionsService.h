#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// The permissions for camera and microphone: what the player allows now, and has allowed before.
class VSLPermissionsService {
 public:
  using PermissionRequestResult = Callback<bool>;  // whether it is allowed now; a frame later at the earliest

  static bool IsCameraAllowed();
  static bool IsMicrophoneAllowed();
  static void RequestCamera(PermissionRequestResult done);
  static void RequestMicrophone(PermissionRequestResult done);
  static void OpenDeviceSettings();

  // Whether the player allowed camera or microphone and took that back in the phone's settings.
  static bool DidPlayerManuallyDisablePermissions();
  // Remembers what is allowed. Called when the game comes to the front.
  static void UpdatePersistentFlags();
};

}  // namespace Vostrel
