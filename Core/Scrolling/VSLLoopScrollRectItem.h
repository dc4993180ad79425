#pragma once

#include "Core/Base/VSLBaseMono.h"

namespace Vostrel {

// A cell of a recycling list. It shows one item after another, so all of it has to be filled each time.
class VSLLoopScrollRectItem : public VSLBaseMono {
 public:
  static void Describe(Description<VSLLoopScrollRectItem>& d) { d.Base<VSLBaseMono>(); }

  virtual void ScrollCellIndex(int index) = 0;
  virtual Vector2 Size() const = 0;
  virtual void SetSize(Vector2 size) = 0;
  virtual void ClearCellIndex(int index) {}
};

}  // namespace Vostrel
