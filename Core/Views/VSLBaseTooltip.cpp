/*
 * Adds opening, closing and an optional countdown to the generic view, and tells the tooltips
 * service when a tooltip is shown or hidden. Until Init has set IsInitialized, requests to show,
 * toggle or press are ignored.
 */
#include "Core/Views/VSLBaseTooltip.h"

#include "Core/Helpers/VSLWaits.h"
#include "Engine/Input/Input.h"

namespace Vostrel {
namespace {

const Registered<VSLBaseTooltip> registered;

}  // namespace

void VSLBaseTooltip::Init() {
  VSLBaseGenericView::Init();
  IsInitialized = true;
}

void VSLBaseTooltip::TryShow() {
  if (!IsInitialized) return;
  Input::Select(&GetNode());
  VSLBaseGenericView::TryShow();
}

void VSLBaseTooltip::ForceHide() {
  // Despite the forced call, the panel hides with its transition, and only if it is active.
  if (IsPanelActive()) Hide(false);
}

void VSLBaseTooltip::ToggleState() {
  // Presses during a transition are dropped, so the panel is not reversed halfway.
  if (!IsInitialized || IsInTransition()) return;
  if (IsPanelActive()) Hide(false);
  else TryShow();
}

void VSLBaseTooltip::OnClicked() {
  if (IsInitialized && isClosedWhenPressed) ForceHide();
}

void VSLBaseTooltip::OnShowComplete() {
  if (_tooltipsService) _tooltipsService->OnTooltipDisplay(*this);
  // The countdown starts when showing is complete, not when it was asked for.
  if (autoHideSeconds > 0) StartRoutine(VSLGeneralUtils::Wait(autoHideSeconds, [this] { Hide(false); }));
  VSLBaseGenericView::OnShowComplete();
}

void VSLBaseTooltip::OnHideComplete() {
  // Ends a countdown still running, which could otherwise close the tooltip after it is opened
  // again.
  StopAllRoutines();
  if (_tooltipsService) _tooltipsService->OnTooltipHide(*this);
}

void VSLBaseTooltip::Describe(Description<VSLBaseTooltip>& d) {
  using T = VSLBaseTooltip;
  d.Base<VSLBaseGenericView>().Implements<IVSLTooltip>().Injected<&T::_tooltipsService>();
  d.Fields<&T::autoHideSeconds, &T::isClosedWhenPressed>().Methods<&T::ToggleState, &T::OnClicked, &T::ForceHide>();
}

}  // namespace Vostrel
