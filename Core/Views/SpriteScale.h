#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// Keeps its node at the share of the screen's width that it has on a screen of the design's shape.
class SpriteScale : public Component {
 public:
  void OnStart() override;
  void OnUpdate() override;
  static void Describe(Description<SpriteScale>& d);

 private:
  Vector2 designScreen{1080, 1920};
  Vector3 _designScale;
};

}  // namespace Vostrel
