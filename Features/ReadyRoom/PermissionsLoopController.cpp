/*
 * Asks the player to allow camera and microphone, and reports his answer to the caller.
 * StartBehaviour checks the input, picks the message and shows the dialog with OnPressed as its
 * callback; a press comes back there and ends in RunCallback. The dialog gives its callback up
 * with the first press, so each new round has to bring one through Show.
 */
#include "Features/ReadyRoom/PermissionsLoopController.h"

#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/HUDManager.h"
#include "Features/ReadyRoom/ReadyRoomTypes.h"

namespace Vostrel {
namespace {

const Registered<PermissionsLoopDialog> registeredLoop;

enum { MISSING_PARAMETERS_ERROR_CODE = 1, ALREADY_HAS_PERMISSIONS_ERROR_CODE = 2 };

// Refused means asked and not granted; a player who was not asked yet has refused nothing.
bool IsCameraRefused(const PermissionsLoopInput& input) { return input.HasSeenCameraPrompt && !input.HasCameraPermissions; }

// The camera goes first: if both are refused, the message names the camera alone.
std::string MessageFor(const PermissionsLoopInput& input) {
  if (IsCameraRefused(input)) return "no_camera_permissions";
  return input.HasSeenMicPrompt && !input.HasMicPermissions ? "no_mic_permissions" : "no_permissions";
}

// The children's names are the keys, so a name that no child has hides them all.
void ShowOnly(Node& parent, const std::string& name) {
  for (const auto& child : parent.Children()) child->SetActive(child->name == name);
}

}  // namespace

void PermissionsLoopController::StartBehaviour(PermissionsLoopInput input, Callback<const PermissionsLoopOutput&> onModuleFinished) {
  ModuleControllerBase::StartBehaviour(std::move(input), std::move(onModuleFinished));
  if (_parameters.HasCameraPermissions && _parameters.HasMicPermissions) {
    return Fail("Already Has Permissions", ALREADY_HAS_PERMISSIONS_ERROR_CODE);
  }
  if (_parameters.GameType.empty()) {
    return Fail("Missing Parameters in PermissionsLoop input", MISSING_PARAMETERS_ERROR_CODE);
  }
  const auto dialogs = DialogsManager::Instance();
  const PermissionsLoopDialogInput data{MessageFor(_parameters), TableKind(_parameters.GameType),
                                        dialogs->IsShowing(VSLDialogsEnum::friends),
                                        Callback<bool>(this, &PermissionsLoopController::OnPressed)};
  if (!dialogs->ShowDialog(VSLDialogsEnum::permissions_loop, data)) return Fail("Failed to load permissions dialog");
  Hud().ClearLoader();
}

void PermissionsLoopController::OnPressed(bool isAllowing) {
  PermissionsLoopOutput output;
  output.Result = isAllowing ? ControllerResult::Success : ControllerResult::Back;
  // Only the camera decides here; a refused microphone alone still gives Pre.
  output.State =
      IsCameraRefused(_parameters) ? PermissionsLoopOutput::PermissionLoopState::Blocked : PermissionsLoopOutput::PermissionLoopState::Pre;
  RunCallback(output);
}

// ---- The dialog

void PermissionsLoopDialog::Describe(Description<PermissionsLoopDialog>& d) {
  using T = PermissionsLoopDialog;
  d.Base<VSLBaseDialog>().Fields<&T::_messages, &T::_titles, &T::_backIcon, &T::_closeIcon>();
  d.Methods<&T::OnAllow, &T::OnBack>();
}

void PermissionsLoopDialog::Show(const PermissionsLoopDialogInput& input) {
  ShowOnly(*_messages, input.message);
  ShowOnly(*_titles, input.tableKind);
  _backIcon->SetActive(input.isOverFriends);
  _closeIcon->SetActive(!input.isOverFriends);
  _onPressed = input.onPressed;
  Animate(true);
}

void PermissionsLoopDialog::Press(bool isAllowing) {
  // Emptied before the call, because the callback may start the next round, whose Show stores a
  // new one. Clearing it afterwards would wipe that.
  const auto pressed = std::exchange(_onPressed, {});
  pressed(isAllowing);
}

}  // namespace Vostrel
