#pragma once

#include <vector>

#include "Engine/Base/Describe.h"
#include "Engine/Base/Math.h"

namespace Engine {

ENUMERATION(PathType, Linear, CatmullRom, CubicBezier)

// A way through points, travelled at an even pace. The points of a Bézier path are start, two handles, end, two
// handles, end and so on; what is left over there is ignored.
class Path {
 public:
  Path(std::vector<Vector3> points, PathType type);

  Vector3 At(double fraction) const;
  double Length() const { return _reached.back(); }

 private:
  std::size_t Curves() const;
  Vector3 On(std::size_t curve, float t) const;

  std::vector<Vector3> _points;
  PathType _type;
  std::vector<double> _reached;  // distance along the path at the end of each piece
};

}  // namespace Engine
