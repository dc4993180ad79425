#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Engine/Animation/Animator.h"

namespace Vostrel {

// Shows and hides its node, with clips of an animator if it has one. What is asked for during a clip is ignored.
class VSLPageDisplayComponent : public VSLBaseMono {
 public:
  // The callbacks run at the end of the transition, before the flags change.
  void TryShow(Callback<> onShowComplete = {});
  void TryHide(bool instantly, Callback<> onHideComplete = {});

  bool IsPanelActive() const { return _isPanelActive; }
  bool IsInTransition = false;

  // Animations that tell their end themselves call these.
  void OnShowComplete();
  void OnHideComplete();

  void OnDisabled() override { OnHideComplete(); }
  static void Describe(Description<VSLPageDisplayComponent>& d);

 private:
  Routine Show(Callback<> done);
  Routine Hide(bool instantly, Callback<> done);
  Routine Play(std::string clip);

  Ref<Animator> animator;
  std::string showAnimationClipName = "Intro", hideAnimationClipName = "Outro";
  bool _isPanelActive = false;
};

}  // namespace Vostrel
