/*
 * Shows effects by switching their nodes on and off, and swaps sprites on images. The two effect
 * displays share the pattern of activating the node, playing, hiding it and then telling the
 * caller; one follows an animator, the other its particles. The two image components begin their
 * work whenever they are enabled.
 */
#include "Core/Motion/EffectDisplays.h"

#include "Core/Helpers/Random.h"

namespace Vostrel {

void AnimatorEffectDisplay::Describe(Description<AnimatorEffectDisplay>& d) { d.Base<BaseAnimatedView>(); }

void OneTimeParticleEffectDisplay::Describe(Description<OneTimeParticleEffectDisplay>& d) { d.Base<Component>(); }

const Registered<AnimatorEffectDisplay, OneTimeParticleEffectDisplay, PngSequence, SetRandomImageOnEnable> registered;

void AnimatorEffectDisplay::RunStartAnimation(Callback<> onAnimationComplete) {
  GetNode().SetActive(true);
  BaseAnimatedView::RunStartAnimation(onAnimationComplete);
}

void AnimatorEffectDisplay::RunEndAnimation(Callback<> onAnimationComplete) {
  Callback<> done;
  // Added before the caller's callback, so the node is already hidden when the caller hears of the
  // end.
  done.Add(this, [this] { GetNode().SetActive(false); });
  done.Add(onAnimationComplete);
  BaseAnimatedView::RunEndAnimation(done);
}

void OneTimeParticleEffectDisplay::OnCreated() {
  particles = GetNode().Get<Particles>();
  // Makes activating the node enough to start the particles, which is all RunStartAnimation does
  // to play them.
  particles->playsWhenEnabled = true;
}

void OneTimeParticleEffectDisplay::RunStartAnimation(Callback<> onAnimationComplete) {
  GetNode().SetActive(true);
  StartRoutine(WaitForParticles(std::move(onAnimationComplete)));
}

void OneTimeParticleEffectDisplay::RunEndAnimation(Callback<> onAnimationComplete) {
  GetNode().SetActive(false);
  onAnimationComplete();
}

Routine OneTimeParticleEffectDisplay::WaitForParticles(Callback<> done) {
  // Gives the particles the rest of the frame to start; asked too early, they might not be playing
  // yet and the effect would end at once.
  co_await EndOfFrame();
  while (particles->IsPlaying()) co_await NextFrame();
  // Ends the same way as a call from outside: the node is hidden, then the caller is told.
  RunEndAnimation(done);
}

void PngSequence::OnCreated() {
  image = GetNode().Get<Image>();
  if (!sequence.empty()) image->sprite = sequence.front();
}

void PngSequence::OnEnabled() {
  // Play divides by the number of frames, so it must not start with an empty sequence.
  if (sequence.empty()) return;
  currFrame = VSLGeneralUtils::GetRandom(0, static_cast<std::int32_t>(sequence.size()));
  StartRoutine(Play());
}

Routine PngSequence::Play() {
  for (;;) {
    // Held between 1 and 60 frames a second, so a rate of 0 waits one second instead of dividing
    // by zero.
    co_await Seconds(1 / std::clamp(_fps, 1.f, 60.f));
    // Wraps around: in a sequence of 4, frame 3 is followed by 0.
    currFrame = (currFrame + 1) % sequence.size();
    image->sprite = sequence[currFrame];
  }
}

FIELDS_OF(Component, PngSequence, &T::_fps, &T::sequence)

void SetRandomImageOnEnable::OnEnabled() {
  // With no sprites to choose from, the icon keeps the one it has.
  if (!availableSprites.empty()) icon->sprite = VSLCollectionsExtensions::GetRandom(availableSprites);
}

FIELDS_OF(Component, SetRandomImageOnEnable, &T::icon, &T::availableSprites)

}  // namespace Vostrel
