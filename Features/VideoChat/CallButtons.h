#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Node.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// The player's camera and microphone at the table.
class CallButtons : public Component {
 public:
  static void Describe(Description<CallButtons>& d);
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void OnCameraClick();
  void OnMicrophoneClick();
  void Refresh();

  Ref<Node> cameraOff, cameraWarning, microphoneOff, microphoneWarning, timer;
  Ref<Text> timerLabel;
};

}  // namespace Vostrel
