/*
 * Runs one tooltip from opening to closing. Show activates and selects the node, plays the first
 * clip and starts a timer; Hide plays the second clip unless told to be instant, puts a moved node
 * back and deactivates it. A count of closings links the two, so that a timer can tell whether its
 * own opening still lasts.
 */
#include "Core/Views/VSLTooltipComponent.h"

#include "Engine/Input/Input.h"

namespace Vostrel {
namespace {

const Registered<VSLGenericTooltipComponent> registered;

}  // namespace

void VSLGenericTooltipComponent::Describe(Description<VSLGenericTooltipComponent>& d) { d.Base<VSLTooltipComponent>(); }

void VSLTooltipComponentBase::Show(Callback<> timeIsUp) {
  if (_isPanelActive) return;
  _isPanelActive = true;
  GetNode().SetActive(true);
  Input::Select(&GetNode());  // so that a press anywhere else deselects it
  Play(showAnimationClipName);
  CallWhenTimeIsUp(std::move(timeIsUp));
}

Task<> VSLTooltipComponentBase::CallWhenTimeIsUp(Callback<> timeIsUp) {
  const Ref<VSLTooltipComponentBase> self = this;
  // With 3000 ms of display, a panel closed after 1 s and reopened leaves its first timer running:
  // that one wakes holding 0 against a count of 1 and stays silent.
  const int timesClosed = _timesClosed;
  co_await Seconds(VisibilityDurationMilli / 1000.0);
  if (self && timesClosed == _timesClosed) timeIsUp.SafeInvoke();
}

Task<> VSLTooltipComponentBase::Hide(bool instantly) {
  co_await EndWith(this);
  if (!_isPanelActive) co_return;
  // Raised before the closing clip, so time that runs out during the clip no longer calls back.
  ++_timesClosed;
  if (!instantly) {
    _isHiding = true;
    Play(hideAnimationClipName);
    co_await Seconds(HideAnimationDurationSec);
    _isHiding = false;
  }
  if (_initialParentChanged && parentTransform) {
    GetNode().SetParent(parentTransform.Get());
    GetNode().SetLocalPosition(_initialLocalPosition);
    _initialParentChanged = false;
  }
  // Stays true through the clip, so a Show in that time returns without effect.
  _isPanelActive = false;
  GetNode().SetActive(false);
}

void VSLTooltipComponentBase::ChangeInitialParent(Node* parent, bool keepPosition) {
  // Only the first move records the old place; a second one before hiding must not overwrite it.
  if (!_initialParentChanged) {
    if (!parentTransform) parentTransform = GetNode().Parent();
    _initialLocalPosition = GetNode().LocalPosition();
  }
  GetNode().SetParent(parent, keepPosition ? Keep::WorldPlacement : Keep::LocalPlacement);
  _initialParentChanged = true;
}

void VSLTooltipComponentBase::Play(const std::string& clip) {
  // Without an animator or the clip nothing plays, but Hide waits its full time all the same.
  if (animator && animator->HasState(clip)) animator->Play(clip, 0);
}

void VSLTooltipComponentBase::Describe(Description<VSLTooltipComponentBase>& d) {
  using T = VSLTooltipComponentBase;
  d.Base<VSLBaseMono>().Optional<&T::animator, &T::parentTransform>();
  d.Fields<&T::showAnimationClipName, &T::hideAnimationClipName, &T::BottomDisplayOffset, &T::VisibilityDurationMilli,
           &T::HideAnimationDurationSec>();
}

}  // namespace Vostrel
