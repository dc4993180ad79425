#pragma once

namespace Engine {

enum class Axis { X, Y };

struct Wanted {
  float min = 0, preferred = 0, flexible = 0;
};

// What a layout asks the components of its children: texts want the size of their text, images that of their
// sprite, groups that of their content. The highest priority wins, among equals the larger wish. A wish is
// negative where the component has none.
class ILayoutInput {
 public:
  virtual ~ILayoutInput() = default;
  virtual Wanted Wants(Axis axis) = 0;
  virtual int LayoutPriority() const { return 0; }
};

}  // namespace Engine
