/*
 * Starts timed things and tells the caller when they are done: a clip, a part of an animator
 * state, a counting label, a video that loads. Nothing is kept here, as the tweens and coroutines
 * carry what they need.
 */
#include "Core/Helpers/Animations.h"

#include "Engine/Animation/Tween.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Data/Format.h"

namespace Vostrel {

void VSLAnimationExtensions::RunAnimationWithCallback(Ref<ClipPlayer> player, std::string_view clipName, Callback<> done) {
  // A blank name counts as nothing to play, and the callback then runs before this returns.
  if (!player || Trimmed(clipName).empty() || !player->Has(clipName)) return done.SafeInvoke();
  player->Play(clipName);
  Tween::Call(player->Length(clipName), done).InRealTime();
}

Routine VSLAnimationExtensions::SetTriggerAndDoActionAtPercentage(Ref<Animator> animator, std::int32_t trigger, float percentage,
                                                                  Callback<> onPercentageReached, float checkInterval) {
  animator->SetTrigger(trigger);
  // Gives the animator a frame to act on the trigger, or the loop could read the time of the state
  // before it.
  co_await NextFrame();
  while (animator->CurrentState().time < percentage) co_await Seconds(checkInterval);
  // The time is looked at only every checkInterval seconds, so this can come late by about that
  // much.
  onPercentageReached.SafeInvoke();
}

void VSLGeneralUtils::AnimateTextValue(Ref<Text> label, std::int64_t start, std::int64_t end, std::int64_t capped, float duration,
                                       std::string format, Ease ease) {
  // Copies what it captures, because the tween calls it after this method has returned. `end` is
  // only shown, while the count itself stops at `capped`.
  const auto show = [=](std::int64_t now) { label->text = Format(format, now, end); };
  Tween::Value(start, capped, duration, show).Ease(ease).Target(*label);
}

Task<> VSLGeneralUtils::FetchVideoClipAsync(std::string assetName, Callback<Ref<VideoClip>> onFetchDone) {
  onFetchDone.SafeInvoke(co_await Assets::LoadAsync<VideoClip>("Videos/" + assetName));
}

}  // namespace Vostrel
