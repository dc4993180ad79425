#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Animation/Ease.h"
#include "Engine/Animation/Video.h"
#include "Engine/Loop/Task.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

namespace VSLAnimationExtensions {

// Plays a clip and calls back after its length in real time; at once when there is nothing to play.
void RunAnimationWithCallback(Ref<ClipPlayer> player, std::string_view clipName, Callback<> done);
// Sets a trigger, and calls back once a given part of the state that it leads to has played.
Routine SetTriggerAndDoActionAtPercentage(Ref<Animator> animator, std::int32_t trigger, float percentage, Callback<> onPercentageReached,
                                          float checkInterval = 0.1f);

}  // namespace VSLAnimationExtensions

namespace VSLGeneralUtils {

// Counts from start to `capped`. The format gets the number as {0} and the end value as {1}.
void AnimateTextValue(Ref<Text> label, std::int64_t start, std::int64_t end, std::int64_t capped, float duration, std::string format,
                      Ease ease = Ease::Linear);
// Loads a built-in video clip; the callback gets none if there is no such clip.
Task<> FetchVideoClipAsync(std::string assetName, Callback<Ref<VideoClip>> onFetchDone);

}  // namespace VSLGeneralUtils

}  // namespace Vostrel
