/*
 * Runs the showing and hiding of a page as routines. Each raises IsInTransition when it starts,
 * and TryShow and TryHide turn requests away until it falls; _isPanelActive then tells which of
 * them is accepted next. Disabling the node counts as the end of a hide.
 */
#include "Core/Views/VSLPageDisplayComponent.h"

#include "Core/Helpers/AnimationUtilities.h"

namespace Vostrel {
namespace {

const Registered<VSLPageDisplayComponent> registered;

}  // namespace

void VSLPageDisplayComponent::TryShow(Callback<> onShowComplete) {
  if (_isPanelActive || IsInTransition) return;
  GetNode().SetActive(true);
  StartRoutine(Show(std::move(onShowComplete)));
}

void VSLPageDisplayComponent::TryHide(bool instantly, Callback<> onHideComplete) {
  if (!_isPanelActive || IsInTransition || !GetNode().IsActiveInHierarchy()) return;
  StartRoutine(Hide(instantly, std::move(onHideComplete)));
}

Routine VSLPageDisplayComponent::Show(Callback<> done) {
  IsInTransition = true;
  if (animator) co_await Play(showAnimationClipName);
  done.SafeInvoke();
  // Marking a hidden page as active would make the next TryShow refuse it.
  if (GetNode().IsActiveInHierarchy()) OnShowComplete();  // the callback may have hidden it
}

Routine VSLPageDisplayComponent::Hide(bool instantly, Callback<> done) {
  IsInTransition = true;
  // Without an animator, or when instant, the callback and the end follow at once.
  if (animator && !instantly) co_await Play(hideAnimationClipName);
  done.SafeInvoke();
  OnHideComplete();
}

Routine VSLPageDisplayComponent::Play(std::string clip) {
  // A clip the animator has no state for is skipped, so the transition still comes to its end.
  if (animator->HasState(clip)) co_await PlayState(animator, clip, 0);
}

void VSLPageDisplayComponent::OnShowComplete() {
  IsInTransition = false;
  _isPanelActive = true;
}

void VSLPageDisplayComponent::OnHideComplete() {
  IsInTransition = _isPanelActive = false;
  GetNode().SetActive(false);
}

void VSLPageDisplayComponent::Describe(Description<VSLPageDisplayComponent>& d) {
  using T = VSLPageDisplayComponent;
  d.Base<VSLBaseMono>().Optional<&T::animator>().Fields<&T::showAnimationClipName, &T::hideAnimationClipName>();
  d.Methods<&T::OnShowComplete, &T::OnHideComplete>();
}

}  // namespace Vostrel
