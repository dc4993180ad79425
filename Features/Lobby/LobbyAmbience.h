#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Tween.h"
#include "Engine/UI/Image.h"

namespace Vostrel {

// The lobby's background: the surroundings of the table whose card is in the middle.
class LobbyAmbience : public Component {
 public:
  void Show(const Ref<Sprite>& place);
  static void Describe(Description<LobbyAmbience>& d);

 private:
  Ref<Image> _before, _now;
  Tween _change;
};

}  // namespace Vostrel
