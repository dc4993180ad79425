#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Tween.h"
#include "Engine/Input/Handlers.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/ScrollView.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

ENUMERATION(TipPointer, Right, Bottom, Top, Left)

// Tells when something other than the bubble was pressed.
class ToolTipTextHolder : public Component, public IDeselectHandler {
 public:
  Callback<> OnDeselected;
  void OnDeselect() override { OnDeselected.SafeInvoke(); }
  static void Describe(Description<ToolTipTextHolder>& d);
};

// A speech bubble that grows and shrinks. Activate its node before showing it.
class Tooltip : public Component {
 public:
  void SetText(const std::string& text) { _text->text = text; }
  void ResetScroll();
  void SetPosition(Vector2 position) { GetNode().SetLocalPosition({position.x, position.y, 0}); }
  void SetSize(Vector2 size) { _bubble->GetNode().SetSize(size); }
  void SetPointer(TipPointer side);
  // Whether it keeps touches from what lies behind it.
  bool IsButtonActive() const { return _block && _block->IsEnabled(); }
  void SetButtonActive(bool isActive);

  // Closes by itself `closeDelay` seconds after it has grown; 0 keeps it open.
  void Show(bool animate, float closeDelay = 0);
  void Hide(bool animate);
  void Toggle(float closeDelay = 0);  // for a button: hides it if it is there, else activates and shows it
  void OnContentPress();

  Callback<Tooltip&> onShow, onHide;

  void OnCreated() override;
  void OnDisabled() override;
  static void Describe(Description<Tooltip>& d);

 private:
  void OnDeselect();
  Routine Open(float closeDelay);
  Routine Close();
  void Stop();

  struct TipPointerToGO {
    TipPointer tipPointer{};
    Ref<Node> tipGO;
    static void Describe(Description<TipPointerToGO>& d);
  };

  Ref<Text> _text;
  Ref<Image> _bubble;
  Ref<Button> _block;
  Ref<ScrollView> scrollRect;
  bool f_closeOnOutsideAreaPress = true, f_closeOnSelfPress = true;
  float openAnimationDuration = 0, closeAnimationDuration = 0.5f;
  TipPointer pointer = TipPointer::Bottom;
  std::vector<TipPointerToGO> tipPointers;
  Ref<ToolTipTextHolder> bubbleHolder;
  bool _isShowing = false;
  Tween _scaling;
  RoutineHandle _animation;
};

}  // namespace Vostrel
