#pragma once

#include "Engine/UI/Graphic.h"
#include "Engine/UI/Layout.h"

namespace Engine {

class Image : public Graphic, public ILayoutInput {
 public:
  enum class Mode { Simple, Sliced, Tiled, Filled };
  enum class Fill { Horizontal, Vertical, Radial };

  Ref<Sprite> sprite;  // none: a plain rectangle
  Mode mode = Mode::Simple;
  bool keepsAspect = false;

  Fill fill = Fill::Horizontal;
  float fillAmount = 1;
  bool clockwise = true;      // radial fills begin at the top
  bool fillsFromEnd = false;  // right to left, top to bottom

  void SetNativeSize();

  void Draw(Painter& painter) override;
  Wanted Wants(Axis axis) override;
  static void Describe(Description<Image>& d);
};

inline auto Members(Image::Mode) {
  using enum Image::Mode;
  return Enumerate<Simple, Sliced, Tiled, Filled>();
}
inline auto Members(Image::Fill) {
  using enum Image::Fill;
  return Enumerate<Horizontal, Vertical, Radial>();
}

}  // namespace Engine
