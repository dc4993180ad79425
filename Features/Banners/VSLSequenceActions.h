/*
 * Declares the ready-made steps that a template places on a node next to a VSLSequence. Each class
 * holds the settings of one step as public fields, filled from the template, and inherits
 * waitTillDone, by which the sequence decides whether to wait for it. Some act on the banner popup
 * around them, others move things or switch them.
 */
#pragma once

#include "App/Screens/Loading.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Animation/Ease.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/Event.h"
#include "Engine/UI/Image.h"
#include "Features/Banners/VSLSequence.h"

// The steps of sequences. Those with a duration take that long, whatever becomes of what they move.
namespace Vostrel {

// Leaves the class in its public section, so the fields that follow can be reached by the
// descriptions. Describe has no semicolon here; the line that uses the macro brings it.
#define VSL_ACTION(Name) \
 public:                 \
  Task<> Run() override; \
  static void Describe(Description<Name>& d)

// ---- The popup that the sequence belongs to

class VSLActionClaimPopup : public VSLSequenceAction {
  VSL_ACTION(VSLActionClaimPopup);
  // Passed on to ClaimReward unchanged, also when the template leaves it at -1.
  std::int32_t ctaIndex = -1;
};

// Closes the banner at once, without a transition.
class VSLActionCloseDialog : public VSLSequenceAction {
  VSL_ACTION(VSLActionCloseDialog);
};

// Ties a sequence to methods of other components, such as UpdateTopBar of the popup, without a
// class for each.
class VSLActionRunMethod : public VSLSequenceAction {
  VSL_ACTION(VSLActionRunMethod);
  Event<> myEvent;
};

class VSLActionRunSequence : public VSLSequenceAction {  // doesn't wait for it
  VSL_ACTION(VSLActionRunSequence);
  Ref<VSLSequence> sequence;
};

// ---- Movement

class VSLActionWait : public VSLSequenceAction {
  VSL_ACTION(VSLActionWait);
  float duration = 0;
};

class VSLActionFade : public VSLSequenceAction {
  VSL_ACTION(VSLActionFade);
  Ref<Image> image;
  float endValue = 0, duration = 0;
};

class VSLActionMove : public VSLSequenceAction {
  VSL_ACTION(VSLActionMove);
  Ref<Node> target, destination;
  float duration = 0;
};

class VSLActionScale : public VSLSequenceAction {
  VSL_ACTION(VSLActionScale);
  Ref<Node> target;
  float endValue = 1, duration = 0;
  Ease ease = Ease::OutQuad;
};

ENUMERATION(VSLMovementType, AnimationCurve, Ease)

class VSLActionMoveItemBetweenContainers : public VSLSequenceAction {
  VSL_ACTION(VSLActionMoveItemBetweenContainers);
  Ref<VSLContainer> fromVslContainer, toVslContainer;
  // The first is how long the step lasts until the item changes hands, the second how long the
  // item slides.
  float duration = 0, movementDuration = 0;
  // Decides which pair below counts: the curves with AnimationCurve, the eases with Ease. The
  // other pair is ignored.
  VSLMovementType movementType = VSLMovementType::AnimationCurve;
  AnimationCurve animationCurveOnX = AnimationCurve::Linear(), animationCurveOnY = AnimationCurve::Linear();
  Ease easeOnX = Ease::OutQuad, easeOnY = Ease::OutQuad;
};

// Takes as long as the state.
class VSLActionRunAnimation : public VSLSequenceAction {
  VSL_ACTION(VSLActionRunAnimation);
  Ref<Animator> animator;
  std::string clipToShow;
};

// The animator is taken from whatever item the container holds when the step runs, so one sequence
// serves changing cards.
class VSLActionRunAnimationOnContainerItem : public VSLSequenceAction {
  VSL_ACTION(VSLActionRunAnimationOnContainerItem);
  Ref<VSLContainer> vslContainer;
  std::string stateName;
};

// ---- Switches

class VSLActionSetActive : public VSLSequenceAction {
  VSL_ACTION(VSLActionSetActive);
  Ref<Node> target;
  bool isActive = true;
};

class VSLActionSetInteractable : public VSLSequenceAction {
  VSL_ACTION(VSLActionSetInteractable);
  Ref<Button> button;
  bool isInteractable = true;
};

// The loader goes with the sequence's node at the latest.
class VSLActionShowLoader : public VSLSequenceAction {
  VSL_ACTION(VSLActionShowLoader);

 private:
  // Owned by the step, so it is destroyed with it.
  std::unique_ptr<Loading> _loading;
};

class VSLActionClearLoader : public VSLSequenceAction {
  VSL_ACTION(VSLActionClearLoader);
};

class VSLActionDebug : public VSLSequenceAction {
  VSL_ACTION(VSLActionDebug);
  std::string message;
};

#undef VSL_ACTION

}  // namespace Vostrel
