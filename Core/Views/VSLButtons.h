#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/Toggle.h"

namespace Vostrel {

// Switches a button between an active and a disabled look. Whether it can be pressed is the button's own affair.
class VSLCustomUIButtonComponent : public VSLBaseMono {
 public:
  void SetState(bool intractable);
  bool IsSpriteTransition() const { return Target()->transition == Selectable::Transition::Sprite; }
  bool IsColorTintTransition() const { return Target()->transition == Selectable::Transition::Tint; }

  void OnStart() override { SetState(Target()->interactable); }
  static void Describe(Description<VSLCustomUIButtonComponent>& d);

 private:
  Ref<Button> Target() const;

  Ref<Button> targetButton;  // none: the node's own
  Ref<Sprite> activeSprite, activeSpritePressed, disabledSprite, disabledSpritePressed;
  Color activeTint, activeTintPressed{0.5f, 0.5f, 0.5f, 1}, disabledTint, disabledTintPressed{0.5f, 0.5f, 0.5f, 1};
};

// Lets the node's button do its work only after several quick clicks.
class MultiClickButton : public Component {
 public:
  std::int32_t numberOfClicksToTrigger = 2;
  float maxTimeBetweenClicks = 0.25f;
  Callback<MultiClickButton&> onMultiClick;

  void OnStart() override;
  void OnDestroyed() override;
  static void Describe(Description<MultiClickButton>& d);

 protected:
  Event<> savedOnClickEvent;

 private:
  void OnClick();

  Ref<Button> button;
  double lastClickTime = 0;
  std::int32_t consecutiveClickCount = 0;
};

// Shows one of two nodes by the state of a toggle, and plays a click.
class ToggleButtonExtended : public Component {
 public:
  Ref<Toggle> toggle;
  Ref<Node> toggleOnObject, toggleOffObject;

  void Initialize();
  static void Describe(Description<ToggleButtonExtended>& d);

 private:
  void Show(bool isOn);
  void OnValueChanged(bool isOn);
};

}  // namespace Vostrel
