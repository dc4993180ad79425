#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// What only the player's own seat shows: his level, and a button to the phone's settings while the camera or the
// microphone isn't allowed.
class OwnSeatView : public Component {
 public:
  static void Describe(Description<OwnSeatView>& d);
  void OnStart() override;

 private:
  void ShowLevel();
  void HandlePermissionButtonState();
  void OnPermissionButton();

  Ref<Text> xpLevelLabel;
  Ref<Image> xpProg;
  Ref<Node> _permissionRoot;
};

}  // namespace Vostrel
