#pragma once

#include "Core/Dialogs/VSLBaseDialog.h"

namespace Vostrel {

// A short notice that slides in at the top of the screen and closes by itself, or by a touch.
class VSLBaseToaster : public VSLBaseDialog {
 public:
  static void Describe(Description<VSLBaseToaster>& d);

  void Initialize(const Boxed& data = {}) override;
  void PerformBackAction() override;
  void OnCloseClick() override;
  // How long the toaster stays, from the next time it is shown.
  void SetDelayForCloseDialog(float newDelay);
  float AnimationDuration() const { return animateInOutDuration; }
  // Slides in at the lower edge instead, which leaves a window's title free.
  void SlideFromBelow(bool isBelow);
  bool IsFromBelow() const { return _isFromBelow; }
  bool IsLeaving() const { return _isLeaving; }

  std::string playerId;  // whom the notice is about
  bool isShowBackground = false;
  std::optional<Vector3> place;  // of its middle, in the world; none: it slides in at the top

  void OnCreated() override;
  void OnDisabled() override;

 protected:
  Ref<Node> toasterRectTransform;       // the part that slides; none: the whole
  float startPosY = 60, endPosY = -80;  // hidden and shown
  float delayForCloseDialog = 5;
  float animateInOutDuration = 0.4f;

  void CloseAfter(float seconds);  // from now on

 private:
  bool Slides() const;
  void Hide();
  void Appear();
  Node& SlidingPart() { return toasterRectTransform ? *toasterRectTransform : GetNode(); }
  Tween Slide(bool isIn);
  float PlaceAtEdge(bool isShown);
  void StopCloseDialogCoroutine();
  Routine DelayedCloseDialogCoroutine(float delay);

  RoutineHandle delayedCloseRoutine;
  Tween inOutTween;
  bool _isFromBelow = false, _isLeaving = false;
};

}  // namespace Vostrel
