/*
 * Shows and hides a bubble by scaling its node between 0 and 1. Show and Hide flip _isShowing
 * first, stop whatever is running and then either jump to the final state or start a routine that
 * runs a tween and waits as long as it lasts. The callbacks come at the end of that path, and a
 * finished Hide also deactivates the node. Losing the selection or a press on the content leads to
 * Hide, if the matching flag allows it.
 */
#include "Core/Views/Tooltip.h"

#include "Engine/Input/Input.h"

namespace Vostrel {
namespace {

const Registered<Tooltip, ToolTipTextHolder> registered;

}  // namespace

void ToolTipTextHolder::Describe(Description<ToolTipTextHolder>& d) { d.Base<Component>(); }

FIELDS(Tooltip::TipPointerToGO, &T::tipPointer, &T::tipGO)

void Tooltip::OnCreated() {
  bubbleHolder = _bubble->GetNode().Get<ToolTipTextHolder>();
  SetPointer(pointer);
}

void Tooltip::ResetScroll() {
  if (scrollRect) scrollRect->SetNormalizedPosition(1, Axis::Y);
}

void Tooltip::SetPointer(TipPointer side) {
  pointer = side;
  for (const auto& tip : tipPointers) {
    if (tip.tipGO) tip.tipGO->SetActive(tip.tipPointer == side);
  }
}

void Tooltip::SetButtonActive(bool isActive) {
  if (_block) _block->SetEnabled(isActive);
}

void Tooltip::Show(bool animate, float closeDelay) {
  // Done before the check below, because OnDisabled removes this listener while _isShowing can
  // stay true; a further Show then puts it back.
  if (bubbleHolder) bubbleHolder->OnDeselected.AddOnce(this, &Tooltip::OnDeselect);
  if (_isShowing) return;
  _isShowing = true;
  Stop();
  if (animate) {
    GetNode().SetScale({});
    _animation = StartRoutine(Open(closeDelay));
  } else {
    GetNode().SetScale({1, 1, 1});
    onShow.SafeInvoke(*this);
  }
  Input::Select(&_bubble->GetNode());
}

void Tooltip::Hide(bool animate) {
  if (!_isShowing) return;
  _isShowing = false;
  // Under an inactive node only the flag changes: no animation runs and onHide is not called.
  if (!GetNode().IsActiveInHierarchy()) return;
  Stop();
  if (animate) {
    GetNode().SetScale({1, 1, 1});
    _animation = StartRoutine(Close());
  } else {
    GetNode().SetScale({});
    GetNode().SetActive(false);
    onHide.SafeInvoke(*this);
  }
}

void Tooltip::Toggle(float closeDelay) {
  // A bubble that is still shrinking has an active node, so a press then goes to Hide, which
  // returns at once.
  if (GetNode().IsActive()) return Hide(true);
  GetNode().SetActive(true);
  Show(true, closeDelay);
}

Routine Tooltip::Open(float closeDelay) {
  co_await NextFrame();
  _scaling = Tween::Scale(GetNode(), 1, openAnimationDuration);
  co_await Seconds(openAnimationDuration);
  onShow.SafeInvoke(*this);
  // The delay counts from the end of the growth: 0.5 s of opening and a delay of 2 close it 2.5 s
  // after the tween began.
  if (closeDelay <= 0) co_return;
  co_await Seconds(closeDelay);
  // Hide stops the handle of this very routine, so keep it the last step.
  Hide(true);
}

Routine Tooltip::Close() {
  co_await NextFrame();
  _scaling = Tween::Scale(GetNode(), 0, closeAnimationDuration);
  co_await Seconds(closeAnimationDuration);
  GetNode().SetActive(false);
  onHide.SafeInvoke(*this);
}

void Tooltip::OnContentPress() {
  if (f_closeOnSelfPress) Hide(true);
}

void Tooltip::OnDeselect() {
  if (f_closeOnOutsideAreaPress) Hide(true);
}

void Tooltip::OnDisabled() {
  if (bubbleHolder) bubbleHolder->OnDeselected.Remove(this, &Tooltip::OnDeselect);
  Stop();
  if (_isShowing) GetNode().SetScale({1, 1, 1});  // a tooltip stopped while opening is at full size when its view comes back
}

// The routine only waits while the tween does the scaling, so both have to be ended before another
// animation starts.
void Tooltip::Stop() {
  _animation.Stop();
  _scaling.Kill();
}

void Tooltip::Describe(Description<Tooltip>& d) {
  using T = Tooltip;
  d.Base<Component>().Fields<&T::_text, &T::_bubble>().Optional<&T::_block, &T::scrollRect>();
  d.Fields<&T::f_closeOnOutsideAreaPress, &T::f_closeOnSelfPress, &T::openAnimationDuration, &T::closeAnimationDuration, &T::pointer,
           &T::tipPointers>();
  d.Methods<&T::OnContentPress>();
}

}  // namespace Vostrel
