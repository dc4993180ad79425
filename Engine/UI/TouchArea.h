#pragma once

#include "Engine/UI/Graphic.h"

namespace Engine {

// Stops touches and shows nothing.
class TouchArea : public Graphic {
 public:
  void Draw(Painter&) override {}
  static void Describe(Description<TouchArea>& d) { d.Base<Graphic>(); }
};

}  // namespace Engine
