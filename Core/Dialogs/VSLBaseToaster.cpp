/*
 * Runs a notice from its entrance to its timed or requested end. While out of use the sliding part
 * waits beyond the screen's edge; Initialize starts the timer and brings the part in, by growing
 * at a given place or by sliding. The timer, a touch and the back key all meet in OnCloseClick,
 * which plays the way out and then calls FadeOutComplete. One tween serves both directions, so it
 * is killed before a new one starts.
 */
#include "Core/Dialogs/VSLBaseToaster.h"

#include "Core/Base/VSLLogger.h"

namespace Vostrel {
namespace {

constexpr float kAppearsFrom = 0.8f, kDisappearing = 0.15f, kAboveLowerEdge = 36;

}  // namespace

void VSLBaseToaster::Describe(Description<VSLBaseToaster>& d) {
  d.Base<VSLBaseDialog>().Field<&VSLBaseToaster::toasterRectTransform>({.optional = true});
  d.Fields<&VSLBaseToaster::startPosY, &VSLBaseToaster::endPosY, &VSLBaseToaster::delayForCloseDialog,
           &VSLBaseToaster::animateInOutDuration, &VSLBaseToaster::isShowBackground>();
}

void VSLBaseToaster::Initialize(const Boxed& data) {
  // The button has to exist before the base's Initialize, which attaches the close listener to it.
  if (!closeButton && toasterRectTransform) {
    closeButton = &toasterRectTransform->Add<Button>();
    closeButton->transition = Selectable::Transition::None;
  }
  VSLBaseDialog::Initialize(data);
  _isLeaving = false;
  CloseAfter(delayForCloseDialog);
  const float edge = _isFromBelow ? 0 : 1;
  if (toasterRectTransform) toasterRectTransform->SetAnchors({0.5f, edge}, {0.5f, edge});
  VSLLogger::Log("Base Toaster AnimateIn");
  // A toaster shown at a place shrinks to 0 when it leaves, so the part needs its full size back.
  SlidingPart().SetScale({1, 1, 1});
  if (place) return Appear();
  if (Slides()) Slide(true).Ease(Ease::OutBack);
}

void VSLBaseToaster::SlideFromBelow(bool isBelow) {
  // Hides only when the side really changes, after the new side is stored, because PlaceAtEdge
  // reads it.
  if (std::exchange(_isFromBelow, isBelow) != isBelow) Hide();
}

void VSLBaseToaster::Appear() {
  Node& part = SlidingPart();
  // Measured at full size, before the part is shrunk. The part moves by the distance from its
  // middle to the place: with the middle at 12, the place at 20 and the position at 10, it goes to
  // 18.
  const Vector3 middle = part.ToWorld()(part.GetRect().Center());
  part.SetPosition(part.Position() + *place - middle);
  part.SetScale({kAppearsFrom, kAppearsFrom, 1});
  inOutTween.Kill();
  inOutTween = Tween::Scale(part, 1, animateInOutDuration).Ease(Ease::OutBack);
}

void VSLBaseToaster::PerformBackAction() {
  VSLLogger::Log("Base Toaster PerformBackAction");
  OnCloseClick();
}

void VSLBaseToaster::OnCloseClick() {
  VSLLogger::Log("Base Toaster OnCloseClick");
  _isLeaving = true;
  // Without this the timer could close the toaster a second time during its way out.
  StopCloseDialogCoroutine();
  VSLLogger::Log("Base Toaster AnimateOut");
  if (place) {
    inOutTween.Kill();
    inOutTween = Tween::Scale(SlidingPart(), 0, kDisappearing).Ease(Ease::InQuad).OnComplete(this, &VSLBaseToaster::FadeOutComplete);
    return;
  }
  if (!Slides()) return FadeOutComplete();
  Slide(false).Ease(Ease::InBack).OnComplete(this, &VSLBaseToaster::FadeOutComplete);
}

void VSLBaseToaster::SetDelayForCloseDialog(float newDelay) {
  VSLLogger::Log(Format("SetDelayForCloseDialog {0}", newDelay));
  delayForCloseDialog = std::max(newDelay, 0.f);
}

// The delay is stored too, so it also holds for later showings. Stopping the old timer first keeps
// one from running beside the other.
void VSLBaseToaster::CloseAfter(float seconds) {
  SetDelayForCloseDialog(seconds);
  StopCloseDialogCoroutine();
  delayedCloseRoutine = StartRoutine(DelayedCloseDialogCoroutine(delayForCloseDialog));
}

void VSLBaseToaster::OnCreated() {
  VSLBaseDialog::OnCreated();
  Hide();
}

void VSLBaseToaster::OnDisabled() {
  VSLBaseDialog::OnDisabled();
  inOutTween.Kill();
  Hide();
}

// Puts the toaster beyond the screen's edge, so that it slides in from there the next time.
void VSLBaseToaster::Hide() {
  if (Slides()) SlidingPart().SetAnchoredPosition({SlidingPart().AnchoredPosition().x, PlaceAtEdge(false)});
}

bool VSLBaseToaster::Slides() const {
  constexpr float TOLERANCE = 0.01f;
  // Equal heights mean no slide: the toaster then appears and closes without one.
  return std::abs(startPosY - endPosY) >= TOLERANCE;
}

Tween VSLBaseToaster::Slide(bool isIn) {
  inOutTween.Kill();
  return inOutTween = Tween::MoveY(SlidingPart(), PlaceAtEdge(isIn), animateInOutDuration);
}

float VSLBaseToaster::PlaceAtEdge(bool isShown) {
  if (!_isFromBelow) return isShown ? endPosY : startPosY;
  // A part 100 high is shown at 100 + 36 = 136 and hidden at -36.
  return isShown ? SlidingPart().GetRect().height + kAboveLowerEdge : -kAboveLowerEdge;
}

void VSLBaseToaster::StopCloseDialogCoroutine() {
  VSLLogger::Log("Base Toaster StopCloseDialogCoroutine");
  delayedCloseRoutine.Stop();
}

Routine VSLBaseToaster::DelayedCloseDialogCoroutine(float delay) {
  VSLLogger::Log("Base Toaster DelayedCloseDialogCoroutine");
  co_await Seconds(delay);
  // This stops the very routine that is running, so no step should be put after it.
  OnCloseClick();
}

}  // namespace Vostrel
