/*
 * Fills the level label and its bar from the player model, and shows the permission node for as
 * long as the camera or the microphone isn't allowed. OnStart hooks the two refreshing methods to
 * the signals of the table and the call, then runs each once, so that the seat is right before the
 * first signal comes.
 */
#include "Features/Table/OwnSeatView.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Services/VSLPermissionsService.h"
#include "Features/Table/TableModel.h"
#include "Features/VideoChat/VideoCallManager.h"

namespace Vostrel {
namespace {

const Registered<OwnSeatView> registered;

}  // namespace

void OwnSeatView::OnStart() {
  Table().GotState.Add(this, &OwnSeatView::ShowLevel);
  // The call tells of each answer of the phone, and of the return from its settings.
  if (const auto call = VideoCallManager::Instance()) call->Changed.Add(this, &OwnSeatView::HandlePermissionButtonState);
  ShowLevel();
  HandlePermissionButtonState();
}

void OwnSeatView::ShowLevel() {
  const auto& player = Models().playerModel;
  // Without a player model the label and the bar keep what they show; a later GotState fills them.
  if (!player) return;
  xpLevelLabel->text = std::to_string(player->playerLevel);
  xpProg->fillAmount = player->playerLevelPrg;
}

void OwnSeatView::HandlePermissionButtonState() {
  // One missing permission is enough: with the camera allowed and the microphone not, the test
  // gives false || true and the node shows.
  _permissionRoot->SetActive(!VSLPermissionsService::IsCameraAllowed() || !VSLPermissionsService::IsMicrophoneAllowed());
}

void OwnSeatView::OnPermissionButton() {
  VSLPermissionsService::OpenDeviceSettings();
  Impression("allow_permissions", "camera_mic_button", "click");
}

void OwnSeatView::Describe(Description<OwnSeatView>& d) {
  using C = OwnSeatView;
  d.Base<Component>().Fields<&C::xpLevelLabel, &C::xpProg, &C::_permissionRoot>().Methods<&C::OnPermissionButton>();
}

}  // namespace Vostrel
