#pragma once

#include "Core/Base/VSLSingleton.h"
#include "Engine/Animation/Animator.h"

namespace Vostrel {

// Two looks of the loader: for screens, and for what the player has just bought.
ENUMERATION(VSLLoaderType, old, zarovare)

// Lies over everything and takes all touches while the player has to wait.
class LoaderController : public VSLSingleton<LoaderController> {
 public:
  static void Describe(Description<LoaderController>& d) {
    d.Base<VSLSingleton<LoaderController>>().Fields<&LoaderController::_animator>();
  }

  void Show(VSLLoaderType type);
  void Clear() { _animator->SetBool("Show", false); }
  void Init() override { World::SurviveScenes(GetNode()); }

 private:
  Ref<Animator> _animator;
};

}  // namespace Vostrel
