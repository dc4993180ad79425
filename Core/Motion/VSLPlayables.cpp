/*
 * Plays single effects for a record: a fade, a move, a scaling or an animator trigger. Play in the
 * base class checks the record's type, stores it in PlayableData and calls Begin. The tweens leave
 * the rest to PlayProperty and differ in the values and the setter they pass, while the animator's
 * end is timed by a routine. Either way ends by invoking the record's OnComplete.
 */
#include "Core/Motion/VSLPlayables.h"

#include "Core/Helpers/OwnParts.h"
#include "Core/Helpers/VSLWaits.h"
#include "Engine/Animation/Animator.h"
#include "Engine/UI/Canvas.h"

namespace Vostrel {

const Registered<VSLUiFadePlayableTweenComponent, VSLUiMovePlayableTweenComponent, VSLUiScalePlayableTweenComponent,
                 VSLPlayableAnimatorComponent>
    registered;

void VSLUiFadePlayableTweenComponent::Begin() {
  // The fields are passed by reference and keep what a record sets: after an EndAlpha of 0.5, a
  // record without one fades to 0.5 again.
  PlayProperty(startAlpha, endAlpha, PlayableData->StartAlpha, PlayableData->EndAlpha, NamedOrOwn(groupFader, *this),
               [](Group& group, float alpha) { group.alpha = alpha; });
}

void VSLUiMovePlayableTweenComponent::Begin() {
  // Positions go through SetPosition, so they aren't relative to the parent.
  PlayProperty(startPosition, endPosition, PlayableData->StartPosition, PlayableData->EndPosition, NamedOrOwn(rectNode, *this),
               [](Node& node, Vector3 position) { node.SetPosition(position); });
}

void VSLUiScalePlayableTweenComponent::Begin() {
  PlayProperty(startScale, endScale, PlayableData->StartScale, PlayableData->EndScale, NamedOrOwn(rectNode, *this),
               [](Node& node, Vector3 scale) { node.SetScale(scale); });
}

void VSLPlayableAnimatorComponent::Begin() {
  const Ref played = NamedOrOwn(animator, *this);
  // A customTime of 1.5 calls back 1.5 seconds after the trigger, however long the animation runs.
  const float seconds = hasCustomTime ? customTime : played->CurrentState().length;
  played->SetTrigger(AnimatorPlayTrigger);
  // Holds this record itself, so a Play during the wait can't swap the OnComplete that is called.
  StartRoutine(VSLGeneralUtils::Wait(seconds, [data = PlayableData] { data->OnComplete.SafeInvoke(); }));
}

void VSLUiFadePlayableTweenComponent::Describe(Description<VSLUiFadePlayableTweenComponent>& d) {
  using T = VSLUiFadePlayableTweenComponent;
  d.Base<VSLBasePlayableTweenComponent>().Optional<&T::groupFader>().Fields<&T::startAlpha, &T::endAlpha>();
}

void VSLUiMovePlayableTweenComponent::Describe(Description<VSLUiMovePlayableTweenComponent>& d) {
  using T = VSLUiMovePlayableTweenComponent;
  d.Base<VSLBasePlayableTweenComponent>().Optional<&T::rectNode>().Fields<&T::startPosition, &T::endPosition>();
}

void VSLUiScalePlayableTweenComponent::Describe(Description<VSLUiScalePlayableTweenComponent>& d) {
  using T = VSLUiScalePlayableTweenComponent;
  d.Base<VSLBasePlayableTweenComponent>().Optional<&T::rectNode>().Fields<&T::startScale, &T::endScale>();
}

void VSLPlayableAnimatorComponent::Describe(Description<VSLPlayableAnimatorComponent>& d) {
  using T = VSLPlayableAnimatorComponent;
  d.Base<VSLBasePlayableComponent>().Optional<&T::animator>().Fields<&T::hasCustomTime, &T::customTime, &T::AnimatorPlayTrigger>();
}

}  // namespace Vostrel
