#pragma once

#include "Core/Dialogs/VSLDialogOf.h"
#include "Features/SignIn/ModuleControllerBase.h"

namespace Vostrel {

struct PermissionsLoopInput {
  std::string GameType;  // "s" and "y" are tables for everybody, "f" is one for friends
  bool HasCameraPermissions = false, HasMicPermissions = false;
  bool HasSeenCameraPrompt = false, HasSeenMicPrompt = false;  // the phone has asked the player already
};

struct PermissionsLoopOutput : ModuleResponseBase {
  enum class PermissionLoopState : std::int32_t { Pre, Blocked, Error };  // Blocked: he refused the camera
  PermissionLoopState State = PermissionLoopState::Error;
};

// Tells the player why a table needs camera and microphone. Success: he wants to allow them, which the caller asks the
// phone for. The dialog stays open, for the next round or until the caller closes it.
class PermissionsLoopController : public ModuleControllerBase<PermissionsLoopInput, PermissionsLoopOutput> {
 public:
  void StartBehaviour(PermissionsLoopInput input, Callback<const PermissionsLoopOutput&> onModuleFinished) override;

 private:
  void OnPressed(bool isAllowing);
};

struct PermissionsLoopDialogInput {
  std::string message;    // what is missing: "no_permissions", "no_camera_permissions" or "no_mic_permissions"
  std::string tableKind;  // "WorldWide", "Private" or none
  bool isOverFriends = false;
  Callback<bool> onPressed;  // true: allow; false: leave
};

class PermissionsLoopDialog : public VSLDialogOf<PermissionsLoopDialogInput> {
 public:
  static void Describe(Description<PermissionsLoopDialog>& d);

  void PerformBackAction() override { OnBack(); }
  void OnAllow() { Press(true); }
  void OnBack() { Press(false); }

 private:
  void Show(const PermissionsLoopDialogInput& input) override;
  void Press(bool isAllowing);

  // Nodes with one child for each message, and one for each kind of table.
  Ref<Node> _messages, _titles, _backIcon, _closeIcon;
  Callback<bool> _onPressed;
};

}  // namespace Vostrel
