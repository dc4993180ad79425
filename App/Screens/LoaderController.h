#pragma once

#include <set>

#include "Core/Base/VSLSingleton.h"
#include "Engine/Animation/Animator.h"

namespace Vostrel {

// Two looks of the loader: for screens, and for what the player has just bought.
ENUMERATION(VSLLoaderType, old, zarovare)

// Lies over everything and takes all touches while the player has to wait. Who makes him wait holds a Loading.
class LoaderController : public VSLSingleton<LoaderController> {
 public:
  static void Describe(Description<LoaderController>& d);

  std::uint64_t Show(VSLLoaderType type);
  void End(std::uint64_t wait);
  void Clear();  // ends all waits
  static bool IsShown() { return bool(_shown); }
  double SecondsToComeIn() const;  // until the loader hides the screen
  void Init() override { World::SurviveScenes(GetNode()); }

 private:
  Ref<Animator> _animator;
  static inline std::uint64_t _last = 0;
  static inline Ref<LoaderController> _shown;  // while somebody waits
  double _shownSince = 0;
  std::set<std::uint64_t> _waiting;
};

}  // namespace Vostrel
