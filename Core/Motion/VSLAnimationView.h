#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Animator.h"

namespace Vostrel {

// Plays the clips of its node's clip player and tells when one has ended.
class VSLAnimationView : public Component {
 public:
  // Plays the default clip; without one it calls back at once.
  void Play(Callback<> onEnd, bool rewind = false);
  // Plays a clip, which becomes the default one. On an inactive node it never calls back.
  void Play(const std::string& animationName, Callback<> onEnd);
  void Play(const std::string& animationName);
  // Drops the callback of the clip that is playing.
  void Cancel();
  static void Describe(Description<VSLAnimationView>& d);

 private:
  ClipPlayer& Player() const;

  Ref<ClipPlayer> _animation;  // none: the node's own
  RoutineHandle _waitRoutine;
};

}  // namespace Vostrel
