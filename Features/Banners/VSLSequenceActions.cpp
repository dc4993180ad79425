/*
 * Carries out the steps that sequences are made of. VSLSequence calls Run on one after another:
 * switches and calls to the popup do their work and finish at once, while movement steps start
 * their tweens and then wait out a duration, which holds up the sequence when waitTillDone is set.
 * Steps for the popup find it among the parents of their node. The descriptions at the end name
 * the fields that a template can set.
 */
#include "Features/Banners/VSLSequenceActions.h"

#include "App/Screens/HUDManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/AnimationUtilities.h"
#include "Engine/Animation/Tween.h"
#include "Features/Banners/VSLDynamicBannerPopup.h"

namespace Vostrel {
namespace {

const Registered<VSLActionClaimPopup, VSLActionCloseDialog, VSLActionRunMethod, VSLActionRunSequence, VSLActionWait, VSLActionFade,
                 VSLActionMove, VSLActionScale, VSLActionMoveItemBetweenContainers, VSLActionRunAnimation,
                 VSLActionRunAnimationOnContainerItem, VSLActionSetActive, VSLActionSetInteractable, VSLActionShowLoader,
                 VSLActionClearLoader, VSLActionDebug>
    registered;

// Looked up at each run, so the template needs no reference to the popup. A step outside a dynamic
// banner throws with its own name.
VSLDynamicBannerPopup& PopupOf(const Component& action) {
  if (auto* popup = action.GetNode().GetInParents<VSLDynamicBannerPopup>()) return *popup;
  throw std::logic_error(action.Name() + " stands in no dynamic banner");
}

}  // namespace

// ---- The popup

Task<> VSLActionClaimPopup::Run() {
  PopupOf(*this).ClaimReward(ctaIndex);
  co_return;
}
Task<> VSLActionCloseDialog::Run() {
  // Destroy rather than ClosePopup, which would start the sequence for OnClose; so that sequence
  // can itself end with this step.
  PopupOf(*this).Destroy();
  co_return;
}
Task<> VSLActionRunMethod::Run() {
  myEvent();
  co_return;
}
Task<> VSLActionRunSequence::Run() {
  // Play gives back no task, so even with waitTillDone the next step doesn't wait for the other
  // sequence.
  sequence->Play();
  co_return;
}

// ---- Movement

Task<> VSLActionWait::Run() { co_await Seconds(duration); }

Task<> VSLActionFade::Run() {
  if (image) Tween::Fade(*image, endValue, duration);
  co_await Seconds(duration);
}

Task<> VSLActionMove::Run() {
  // The destination's position is read once, at the start; if it moves later, the target doesn't
  // follow.
  if (target && destination) Tween::MoveWorld(*target, destination->Position(), duration);
  co_await Seconds(duration);
}

Task<> VSLActionScale::Run() {
  if (target) Tween::Scale(*target, endValue, duration).Ease(ease);
  co_await Seconds(duration);
}

Task<> VSLActionMoveItemBetweenContainers::Run() {
  const auto from = fromVslContainer, to = toVslContainer;
  const Ref<Node> item = from->Item();
  // With nothing to move the step ends here, without waiting for its duration.
  if (!item) co_return;
  const auto place = (to->ItemsHolder ? *to->ItemsHolder : to->GetNode()).Position();
  // One tween for each axis, so that different eases on X and Y bend the path into a curve.
  const auto across = Tween::MoveWorld(*item, place, movementDuration).Only(Axis::X);
  const auto upwards = Tween::MoveWorld(*item, place, movementDuration).Only(Axis::Y);
  if (movementType == VSLMovementType::Ease) {
    across.Ease(easeOnX);
    upwards.Ease(easeOnY);
  } else {
    across.Ease(animationCurveOnX);
    upwards.Ease(animationCurveOnY);
  }
  // The item changes hands after duration, not movementDuration: with 0.5 and 0.3 it arrives after
  // 0.3 seconds and is handed over 0.2 seconds later.
  co_await Seconds(duration);
  if (!from || !to || !item) co_return;
  // Emptied before the other is filled, so an item stays held even when both are the same
  // container.
  from->SetItem(nullptr);
  to->SetItem(item.Get());
}

Task<> VSLActionRunAnimation::Run() { return PlayState(animator, clipToShow); }

Task<> VSLActionRunAnimationOnContainerItem::Run() {
  return PlayState(vslContainer->Item() ? vslContainer->Item()->Get<Animator>() : nullptr, stateName);
}

// ---- Switches

Task<> VSLActionSetActive::Run() {
  target->SetActive(isActive);
  co_return;
}
Task<> VSLActionSetInteractable::Run() {
  button->interactable = isInteractable;
  co_return;
}
Task<> VSLActionShowLoader::Run() {
  // Kept in a member, as a local one would end together with Run.
  _loading = std::make_unique<Loading>();
  co_return;
}
Task<> VSLActionClearLoader::Run() {
  // Goes through the HUD, so it needs no reference to the step that showed the loader.
  Hud().ClearLoader();
  co_return;
}
Task<> VSLActionDebug::Run() {
  VSLLogger::Log(message);
  co_return;
}

// ---- What templates set

FIELDS_OF(VSLSequenceAction, VSLActionClaimPopup, &T::ctaIndex)
void VSLActionCloseDialog::Describe(Description<VSLActionCloseDialog>& d) { d.Base<VSLSequenceAction>(); }
FIELDS_OF(VSLSequenceAction, VSLActionRunMethod, &T::myEvent)
FIELDS_OF(VSLSequenceAction, VSLActionRunSequence, &T::sequence)
FIELDS_OF(VSLSequenceAction, VSLActionWait, &T::duration)
FIELDS_OF(VSLSequenceAction, VSLActionFade, &T::image, &T::endValue, &T::duration)
FIELDS_OF(VSLSequenceAction, VSLActionMove, &T::target, &T::destination, &T::duration)
FIELDS_OF(VSLSequenceAction, VSLActionScale, &T::target, &T::endValue, &T::duration, &T::ease)
FIELDS_OF(VSLSequenceAction, VSLActionMoveItemBetweenContainers, &T::fromVslContainer, &T::toVslContainer, &T::duration,
          &T::movementDuration, &T::movementType, &T::animationCurveOnX, &T::animationCurveOnY, &T::easeOnX, &T::easeOnY)
FIELDS_OF(VSLSequenceAction, VSLActionRunAnimation, &T::animator, &T::clipToShow)
FIELDS_OF(VSLSequenceAction, VSLActionRunAnimationOnContainerItem, &T::vslContainer, &T::stateName)
FIELDS_OF(VSLSequenceAction, VSLActionSetActive, &T::target, &T::isActive)
FIELDS_OF(VSLSequenceAction, VSLActionSetInteractable, &T::button, &T::isInteractable)
void VSLActionShowLoader::Describe(Description<VSLActionShowLoader>& d) { d.Base<VSLSequenceAction>(); }
void VSLActionClearLoader::Describe(Description<VSLActionClearLoader>& d) { d.Base<VSLSequenceAction>(); }
FIELDS_OF(VSLSequenceAction, VSLActionDebug, &T::message)

}  // namespace Vostrel
