#pragma once

#include "Core/Motion/BaseAnimatedView.h"
#include "Engine/Animation/Particles.h"
#include "Engine/UI/Image.h"

namespace Vostrel {

// Activates its node for the Start animation, and deactivates it after the End animation.
class AnimatorEffectDisplay : public BaseAnimatedView {
 public:
  void RunStartAnimation(Callback<> onAnimationComplete = {}) override;
  void RunEndAnimation(Callback<> onAnimationComplete = {}) override;
  static void Describe(Description<AnimatorEffectDisplay>& d);
};

// Shows itself for as long as its particles play.
class OneTimeParticleEffectDisplay : public Component {
 public:
  void OnCreated() override;
  void RunStartAnimation(Callback<> onAnimationComplete = {});
  void RunEndAnimation(Callback<> onAnimationComplete = {});
  static void Describe(Description<OneTimeParticleEffectDisplay>& d);

 private:
  Routine WaitForParticles(Callback<> done);
  Ref<Particles> particles;
};

// Plays a series of sprites on its node's image, starting at a random one.
class PngSequence : public Component {
 public:
  void OnCreated() override;
  void OnEnabled() override;
  static void Describe(Description<PngSequence>& d);

 private:
  Routine Play();

  float _fps = 30;
  std::vector<Ref<Sprite>> sequence;
  std::size_t currFrame = 0;
  Ref<Image> image;
};

class SetRandomImageOnEnable : public Component {
 public:
  void OnEnabled() override;
  static void Describe(Description<SetRandomImageOnEnable>& d);

 private:
  Ref<Image> icon;
  std::vector<Ref<Sprite>> availableSprites;
};

}  // namespace Vostrel
