#pragma once

#include "Engine/Assets/Asset.h"
#include "Engine/Scene/Component.h"

namespace Engine {

class Material;
class Painter;

// Something visible that fills its node's rectangle.
class Graphic : public Component {
 public:
  Color color;
  bool touchable = true;  // touches stop here instead of reaching what lies behind
  Ref<Material> material;
  Color tint;  // on top of its colour: how a widget shows its state

  float Alpha() const { return color.a; }
  void SetAlpha(float alpha) { color.a = alpha; }
  virtual bool IsHit(Vector2 worldPoint) const;
  virtual void Draw(Painter& painter) = 0;

  static void Describe(Description<Graphic>& d);
};

}  // namespace Engine
