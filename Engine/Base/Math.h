/*
 * Small value types for positions, grid cells, rectangles, colours and 2D placements. Their
 * operators return new values and leave the operands alone, save for += and -= on Vector2, and the
 * Lerp functions are built on them. Equality compares components exactly, so the result of float
 * arithmetic may differ from a value that looks the same.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace Engine {

struct Vector2 {
  float x = 0, y = 0;

  friend bool operator==(const Vector2&, const Vector2&) = default;
  friend Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vector2 operator-(Vector2 a) { return {-a.x, -a.y}; }
  friend Vector2 operator*(Vector2 a, float k) { return {a.x * k, a.y * k}; }
  friend Vector2 operator*(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }
  friend Vector2 operator/(Vector2 a, float k) { return {a.x / k, a.y / k}; }
  Vector2& operator+=(Vector2 b) { return *this = *this + b; }
  Vector2& operator-=(Vector2 b) { return *this = *this - b; }
  // hypot keeps the squares from overflowing or vanishing on the way, so very long and very short
  // vectors keep their length.
  float Length() const { return std::hypot(x, y); }
};

struct Vector3 {
  float x = 0, y = 0, z = 0;

  Vector3() = default;
  Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  // Both conversions are implicit: z is 0 on the way in and dropped on the way out. A sum of a
  // Vector3 and a Vector2 is therefore ambiguous and needs one side converted explicitly.
  Vector3(Vector2 v) : x(v.x), y(v.y) {}
  operator Vector2() const { return {x, y}; }

  friend bool operator==(const Vector3&, const Vector3&) = default;
  friend Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend Vector3 operator*(Vector3 a, float k) { return {a.x * k, a.y * k, a.z * k}; }
  float Length() const { return std::sqrt(x * x + y * y + z * z); }
};

struct Vector2Int {
  std::int32_t x = 0, y = 0;
  friend bool operator==(const Vector2Int&, const Vector2Int&) = default;
};

struct Vector3Int {
  std::int32_t x = 0, y = 0, z = 0;
  friend bool operator==(const Vector3Int&, const Vector3Int&) = default;
};

// y points up, as in all positions of scene nodes; (x, y) is the lower left corner.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  friend bool operator==(const Rect&, const Rect&) = default;
  float Right() const { return x + width; }
  float Top() const { return y + height; }
  Vector2 Size() const { return {width, height}; }
  Vector2 Center() const { return {x + width / 2, y + height / 2}; }
  // The right and top edges lie outside, so a point on the border of two adjoining rectangles is
  // in just one of them.
  bool Contains(Vector2 p) const { return p.x >= x && p.x < Right() && p.y >= y && p.y < Top(); }
  Rect Intersect(const Rect& o) const {
    const float left = std::max(x, o.x), bottom = std::max(y, o.y);
    // Rectangles that don't meet get size 0, not a negative one: spans 0 to 10 and 20 to 25 give
    // left 20 and right 10, so the width is max(0, -10) = 0.
    return {left, bottom, std::max(0.f, std::min(Right(), o.Right()) - left), std::max(0.f, std::min(Top(), o.Top()) - bottom)};
  }
};

// Distances of the four sides: padding of layouts, borders of nine-slice sprites.
struct Sides {
  // Brace initializers depend on this order: {1, 2, 3, 4} sets top to 2 and bottom to 4.
  float left = 0, top = 0, right = 0, bottom = 0;
  friend bool operator==(const Sides&, const Sides&) = default;
};

struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  friend bool operator==(const Color&, const Color&) = default;
  friend Color operator*(Color p, Color q) { return {p.r * q.r, p.g * q.g, p.b * q.b, p.a * q.a}; }
  Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  static Color White() { return {}; }
  // White without alpha rather than black, so that a blend towards White changes the alpha alone.
  static Color Clear() { return {1, 1, 1, 0}; }
};

// Places points: x' = a x + c y + tx, y' = b x + d y + ty.
struct Affine {
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

  friend bool operator==(const Affine&, const Affine&) = default;
  Vector2 operator()(Vector2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  // The placement that applies q first, then p.
  friend Affine operator*(const Affine& p, const Affine& q) {
    // The shift of q passes through p like a point: with p doubling and q shifting by 5, p * q
    // shifts by 10, but q * p by 5.
    return {p.a * q.a + p.c * q.b, p.b * q.a + p.d * q.b,          p.a * q.c + p.c * q.d,
            p.b * q.c + p.d * q.d, p.a * q.tx + p.c * q.ty + p.tx, p.b * q.tx + p.d * q.ty + p.ty};
  }
  float Determinant() const { return a * d - b * c; }
  // A flattened placement (scale 0) has no inverse; everything then maps to its origin.
  Affine Inverse() const {
    const float det = Determinant();
    // Nearly flat counts as flat, which keeps the divisions below from blowing up.
    if (std::abs(det) < 1e-12f) return {0, 0, 0, 0, 0, 0};
    // Scale 2 with tx 10 has determinant 4 and inverts to scale 0.5 with tx -5, which takes 10
    // back to 0.
    return {d / det, -b / det, -c / det, a / det, (c * ty - d * tx) / det, (b * tx - a * ty) / det};
  }
};

// t isn't clamped: from 10 to 20, 0.5 gives 15 and 1.5 gives 25.
inline float Lerp(float a, float b, float t) { return a + (b - a) * t; }
inline Vector2 Lerp(Vector2 a, Vector2 b, float t) { return a + (b - a) * t; }
inline Vector3 Lerp(Vector3 a, Vector3 b, float t) { return a + (b - a) * t; }
inline Color Lerp(Color a, Color b, float t) { return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)}; }

}  // namespace Engine
