/*
 * Shows whether the player's camera and microphone are off, and passes clicks on their two buttons
 * to VideoCallManager. The state lives there and in configData; nothing is kept here. While
 * enabled, the component redraws on the manager's Changed event.
 */
#include "Features/VideoChat/CallButtons.h"

#include "App/Session/ModelsManager.h"
#include "Features/VideoChat/VideoCallManager.h"

namespace Vostrel {
namespace {

const Registered<CallButtons> registered;

}  // namespace

void CallButtons::OnEnabled() {
  if (const auto call = VideoCallManager::Instance()) call->Changed.Add(this, &CallButtons::Refresh);
  // Catches up with what changed while the component was disabled and not subscribed.
  Refresh();
}

void CallButtons::OnDisabled() {
  if (const auto call = VideoCallManager::Instance()) call->Changed.Remove(this, &CallButtons::Refresh);
}

void CallButtons::OnCameraClick() { VideoCallManager::Instance()->HandleCameraButtonClick(); }
void CallButtons::OnMicrophoneClick() { VideoCallManager::Instance()->HandleMicButtonClick(); }

void CallButtons::Refresh() {
  const auto call = VideoCallManager::Instance();
  if (!call) return;
  const auto& config = Models().configData;
  // A missing permission lights both marks, the player's own mute only the first.
  cameraOff->SetActive(!call->IsCameraAllowed() || config.IsCamMute());
  cameraWarning->SetActive(!call->IsCameraAllowed());
  microphoneOff->SetActive(!call->IsMicrophoneAllowed() || config.IsMicMute());
  microphoneWarning->SetActive(!call->IsMicrophoneAllowed());
  const auto text = call->CameraTimerText();
  // An empty text means that no countdown runs.
  timer->SetActive(!text.empty());
  timerLabel->text = text;
}

void CallButtons::Describe(Description<CallButtons>& d) {
  using C = CallButtons;
  d.Base<Component>().Fields<&C::cameraOff, &C::cameraWarning, &C::microphoneOff, &C::microphoneWarning, &C::timer, &C::timerLabel>();
  d.Methods<&C::OnCameraClick, &C::OnMicrophoneClick>();
}

}  // namespace Vostrel
