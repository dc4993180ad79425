/*
 * Moves a dialog's content between two resting heights. Init places it at the lower one and slides
 * it up; the end of a drag chooses where it goes next.
 */
#include "App/Dialogs/DialogContentScroller.h"

#include "App/AppManager.h"

namespace Vostrel {
namespace {
const Registered<DialogContentScroller> registered;
}

FIELDS_OF(ScrollView, DialogContentScroller, &T::topLimit, &T::buttomLimit, &T::speed)

void DialogContentScroller::Init() {
  content->SetLocalPosition({0, buttomLimit, 0});
  snapToTop();
}

void DialogContentScroller::snapToTop() {
  SetNormalizedPosition({0, 0});
  MoveContent(topLimit);
}

void DialogContentScroller::snapToButtom() {
  // Everything closes only when the slide has ended, so the movement can still be seen.
  MoveContent(buttomLimit).OnComplete(this, [] { AppManager::Instance()->CloseAllPopupsAndDialogs(); });
}

void DialogContentScroller::OnEndDrag(const PointerEvent& event) {
  ScrollView::OnEndDrag(event);
  constexpr float kHold = 20;
  if (content->Position().y > topLimit + kHold) snapToTop();
  else snapToButtom();
}

Tween DialogContentScroller::MoveContent(float y) {
  // Scrolling that is still running and an earlier tween would both pull at the same content.
  StopMovement();
  _move.Kill();
  return _move = Tween::MoveLocal(*content, {0, y, 0}, speed).Only(Axis::Y).Snap();
}

}  // namespace Vostrel
