#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Input/Handlers.h"

namespace Vostrel {

// What lies on a button sinks with its face while it is pressed.
class ButtonPressedIconOffset : public Component, public IPointerDown, public IPointerUp {
 public:
  static void Describe(Description<ButtonPressedIconOffset>& d);

  void OnStart() override;
  void OnDisabled() override { Rise(); }
  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override { Rise(); }

 private:
  void Rise();

  Ref<Node> _icon;
  Vector2 _offset, _originalIconPosition;
  bool _isDown = false;
};

}  // namespace Vostrel
