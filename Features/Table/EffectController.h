#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Particles.h"

namespace Vostrel {

// Effects that lie above all else, for a friend who has come to the table.
class EffectController : public Component {
 public:
  static void Describe(Description<EffectController>& d);

  void PlayFriendJoinedEffects();
  void OnStart() override;

 private:
  std::vector<Ref<Particles>> effects;
};

}  // namespace Vostrel
