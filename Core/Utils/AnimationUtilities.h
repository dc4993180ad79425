#pragma once

#include "Core/Vostrel.h"
#include "Engine/Animation/Animator.h"

namespace Vostrel::AnimationUtilities {

// Plays a state and calls back when it has ended or something else plays; at once, with a report, when there is no
// such state. To be started on whatever shall run it.
Routine RunAnimationRoutine(Ref<Animator> animator, std::string stateName, Callback<> done,
                            float from = Animator::kOwnTime);

}  // namespace Vostrel::AnimationUtilities
