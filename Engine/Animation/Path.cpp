/*
 * Finds points along a path so that equal steps of the fraction cover roughly equal distances. The
 * constructor measures each curve in short straight pieces and stores the distance reached after
 * each; At searches that table and lets On evaluate the curve found.
 */
#include "Engine/Animation/Path.h"

#include <algorithm>

namespace Engine {
namespace {
constexpr std::size_t kPieces = 10;  // straight pieces that each curve is measured in
}

Path::Path(std::vector<Vector3> points, PathType type) : _points(std::move(points)), _type(type) {
  if (_points.empty()) _points.emplace_back();
  _reached.push_back(0);
  Vector3 last = _points.front();
  for (std::size_t curve = 0; curve < Curves(); ++curve) {
    for (std::size_t piece = 1; piece <= kPieces; ++piece) {
      const Vector3 next = On(curve, static_cast<float>(piece) / kPieces);
      _reached.push_back(_reached.back() + (next - last).Length());
      last = next;
    }
  }
}

// The constructor ensures one point, so the subtraction can't wrap. Seven Bezier points make two
// curves; points left over are ignored.
std::size_t Path::Curves() const { return (_points.size() - 1) / (_type == PathType::CubicBezier ? 3 : 1); }

Vector3 Path::At(double fraction) const {
  if (Curves() == 0) return _points.front();
  const double way = std::clamp(fraction, 0.0, 1.0) * Length();
  // The first entry beyond way, so pieces of length 0 are skipped and the division below is by
  // more than 0.
  const auto next = std::ranges::upper_bound(_reached, way);
  if (next == _reached.end()) return On(Curves() - 1, 1);
  const auto piece = static_cast<std::size_t>(next - _reached.begin()) - 1;
  const double within = (way - _reached[piece]) / (_reached[piece + 1] - _reached[piece]);
  // Piece 13, half way through, is curve 1 at t = 0.35.
  return On(piece / kPieces, static_cast<float>((piece % kPieces + within) / kPieces));
}

Vector3 Path::On(std::size_t curve, float t) const {
  const float u = 1 - t;
  if (_type == PathType::CubicBezier) {
    const Vector3* p = &_points[curve * 3];
    return p[0] * (u * u * u) + p[1] * (3 * u * u * t) + p[2] * (3 * u * t * t) + p[3] * (t * t * t);
  }
  const Vector3 a = _points[curve], b = _points[curve + 1];
  if (_type == PathType::Linear) return a * u + b * t;
  // The outermost pieces lead on as if their neighbour were mirrored.
  const Vector3 before = curve > 0 ? _points[curve - 1] : a * 2 - b;
  const Vector3 after = curve + 2 < _points.size() ? _points[curve + 2] : b * 2 - a;
  return (a * 2 + (b - before) * t + (before * 2 - a * 5 + b * 4 - after) * (t * t) + (a * 3 - before - b * 3 + after) * (t * t * t)) *
         0.5f;
}

}  // namespace Engine
