/*
 * Asks the platform about the camera and microphone permissions and stores a lasting flag for each
 * once it has been seen as allowed. Comparing that flag with the present state tells a permission
 * that was taken back from one that was never given.
 */
#include "Core/Services/VSLPermissionsService.h"

#include "Engine/Data/Preferences.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Phone.h"

namespace Vostrel {
namespace {

struct DevicePermission {
  const char* name;
  const char* grantedOnceKey;

  bool IsAllowed() const { return Kits::Permissions().IsGranted(name); }
  void Request(const VSLPermissionsService::PermissionRequestResult& done) const {
    // The answer comes later, and capturing this is sound because the two permissions below are
    // constants that live as long as the program. The flag is updated before the caller hears the
    // answer.
    Kits::Permissions().Request(name, [this, done](PermissionAnswer answer) {
      Remember();
      done(answer == PermissionAnswer::granted);
    });
  }
  // The flag is set but never cleared here; clearing it on a refusal would make WasTakenBack lose
  // its evidence.
  void Remember() const {
    if (IsAllowed()) Preferences::SetInt(grantedOnceKey, 1);
  }
  bool WasTakenBack() const { return Preferences::GetInt(grantedOnceKey) == 1 && !IsAllowed(); }
};
constexpr DevicePermission kCamera{"android.permission.CAMERA", "PERMISSION_CAMERA_GRANTED_ONCE"};
constexpr DevicePermission kMicrophone{"android.permission.RECORD_AUDIO", "PERMISSION_MIC_GRANTED_ONCE"};

}  // namespace

bool VSLPermissionsService::IsCameraAllowed() { return kCamera.IsAllowed(); }
bool VSLPermissionsService::IsMicrophoneAllowed() { return kMicrophone.IsAllowed(); }
void VSLPermissionsService::RequestCamera(PermissionRequestResult done) { kCamera.Request(done); }
void VSLPermissionsService::RequestMicrophone(PermissionRequestResult done) { kMicrophone.Request(done); }
void VSLPermissionsService::OpenDeviceSettings() { Kits::Phone().OpenAppSettings(); }

bool VSLPermissionsService::DidPlayerManuallyDisablePermissions() { return kCamera.WasTakenBack() || kMicrophone.WasTakenBack(); }

void VSLPermissionsService::UpdatePersistentFlags() {
  kCamera.Remember();
  kMicrophone.Remember();
}

}  // namespace Vostrel
