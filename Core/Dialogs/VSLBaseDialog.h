#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Core/Dialogs/VSLDialogsEnum.h"
#include "Engine/Animation/Tween.h"
#include "Engine/Data/Boxed.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/Image.h"

namespace Vostrel {

// The base of everything that DialogsManager shows. The manager activates its node, hands it its data by Initialize,
// and keeps it for the next time once it has closed. Closing always ends in FadeOutComplete.
class VSLBaseDialog : public VSLBaseMono {
 public:
  static void Describe(Description<VSLBaseDialog>& d);

  // Called each time the dialog is shown, also when it is open already.
  virtual void Initialize(const Boxed& data = {});
  // The device's back key.
  virtual void PerformBackAction() = 0;
  // Brings new data to an existing dialog; the text "close" closes it at once.
  virtual void UpdateData(const Boxed& data = {});
  virtual void Clear();
  virtual void CloseDialogInstant();
  virtual void OnCloseClick();

  virtual void FadeIn();
  virtual void FadeInComplete();
  virtual void FadeOut();
  virtual void FadeOutComplete();
  // Grows or shrinks the content in front of the dimmed background. A repeated call for the same direction is ignored.
  virtual void Animate(bool show, Callback<> onComplete = {});
  void PreAnimate();     // hidden at once
  void ShowImmediate();  // shown at once

  VSLDialogsEnum DialogType = VSLDialogsEnum::none;
  bool HideGameUIWhenShown = true;
  bool IsPartOfScreen = false;  // part of the screen itself, so nothing waits for it to close
  Boxed Data;                   // what the last Initialize was given
  Callback<VSLBaseDialog*> OnDialogClosed;
  static inline Callback<Node&> ClosedByItself;  // raised by any dialog, for the owner who keeps it for the next time

  void OnCreated() override;
  void OnDisabled() override { StopAnimation(); }  // so that nothing closes a hidden dialog once more

 protected:
  enum class AnimationState { none, open, close };

  Ref<Node> animContent, bg;
  Ref<Image> shroudImage;
  Ref<Button> closeButton;
  float _targetBackgroundAlpha = 0;  // 0: the default
  float fadeInDuration = 0.8f, fadeOutDuration = 0.3f;
  Ref<Node> panelRectTransform;  // the dialog's own node
  AnimationState animationState = AnimationState::none;

  // Closes with the sound of a click; every OnCloseClick ends with it.
  void CloseNow();

 private:
  void StopAnimation();
  float ShownAlpha() const { return _targetBackgroundAlpha == 0 ? 0.65f : _targetBackgroundAlpha; }

  Sequence scaleSeq, colorSeq;
};

}  // namespace Vostrel
