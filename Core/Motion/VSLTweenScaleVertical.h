/*
 * Scales its node to one of two set sizes, by a toggle's state or a direct call, with events
 * before and after; the targets are whole vectors, so the scaling isn't bound to one axis.
 */
#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Tween.h"
#include "Engine/UI/Event.h"

namespace Vostrel {

// Opens and closes a panel by its scale.
class VSLTweenScaleVertical : public Component {
 public:
  void OnTogglePressed(bool isOn) { isOn ? ScaleOpen() : ScaleClose(); }
  void ScaleOpen();
  void ScaleClose();
  // Goes by the node, as no handle of a started tween is kept here.
  void Kill() { Tween::KillAll(GetNode()); }

  void OnDisabled() override { Kill(); }
  static void Describe(Description<VSLTweenScaleVertical>& d);

 private:
  float speedOpen = 1, speedClose = 1;  // seconds
  Ease easeOpen = Ease::OutQuad, easeClose = Ease::OutQuad;
  Vector3 scaleOpenTarget{1, 1, 1}, scaleCloseTarget;
  Event<> actionOnOpenBegin, actionOnOpen, actionOnCloseBegin, actionOnClose;
};

}  // namespace Vostrel
