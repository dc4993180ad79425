/*
 * Draws a sprite, or the texture of a material in its place, into the node's rectangle.
 * Image::Draw first settles the texture part and the area, fitted to the picture's shape or
 * extended past the safe area, and then hands both to one way of drawing: whole, sliced, tiled or
 * filled. Rectangles have y pointing up while texture fractions point down, so the helpers turn
 * the vertical axis over where the two meet. The image also tells layouts how much room it wants.
 */
#include "Engine/UI/Image.h"

#include <cmath>
#include <numbers>

#include "Engine/Render/Material.h"
#include "Engine/Render/Painter.h"
#include "Engine/Render/Screen.h"
#include "Engine/Scene/Node.h"

namespace Engine {
namespace {

const Registered<Image> registered;

// A part of a texture: fractions, y pointing down.
struct Part {
  Texture* texture = nullptr;
  float left = 0, top = 0, right = 0, bottom = 0;

  // A texture that is absent or has no size gives an empty part, which Draw takes as nothing to
  // draw. A sprite 64 wide at x 128 of a 256 wide texture runs from 0.5 to 0.75.
  static Part Of(const Sprite& sprite) {
    Texture* texture = sprite.texture.Get();
    if (!texture || !texture->width || !texture->height) return {};
    const float wide = float(texture->width), high = float(texture->height);
    return {texture, sprite.area.x / wide, sprite.area.y / high, sprite.area.Right() / wide, sprite.area.Top() / high};
  }
  float U(float fraction) const { return Lerp(left, right, fraction); }
  float V(float fraction) const { return Lerp(top, bottom, fraction); }  // from the top
};

// The smaller scale wins: a 50 by 50 picture in a 200 by 100 area is scaled by 2 to 100 by 100.
// The pivot shares out the 100 left over in width: 0 puts the picture at the left, 0.5 in the
// middle.
Rect Fit(const Rect& area, Vector2 size, Vector2 pivot) {
  if (size.x <= 0 || size.y <= 0) return area;
  const float scale = std::min(area.width / size.x, area.height / size.y);
  const Vector2 fitted = size * scale;
  return {area.x + (area.width - fitted.x) * pivot.x, area.y + (area.height - fitted.y) * pivot.y, fitted.x, fitted.y};
}

// Backdrops, dims and bars are laid out in the safe area like all else. What is as wide or as high as that area and
// reaches one of its edges goes on to the edge of the screen, so that no strip stays bare beside a notch.
Rect Bleed(const Rect& area, const Affine& toPixels) {
  constexpr float kNear = 1;  // pixels
  const Rect safe = Screen::SafeArea();
  const Vector2 screen = Screen::PixelSize();
  // Only upright, unmirrored placements are extended, as the edges are compared one axis at a
  // time. With no bare strip around the safe area there is nothing to do.
  if (safe.Size() == screen || toPixels.b != 0 || toPixels.c != 0 || toPixels.a <= 0 || toPixels.d <= 0) return area;
  Vector2 from = toPixels({area.x, area.y}), to = toPixels({area.Right(), area.Top()});
  if (to.x - from.x < safe.width - kNear && to.y - from.y < safe.height - kNear) return area;
  // With a safe area from 40 to 760 on a screen of 800, a bar from 40 to 760 becomes 0 to 800,
  // while one from 40 to 300 becomes 0 to 300. The min and max keep an edge that already lies
  // beyond the screen.
  const auto extend = [](float& low, float& high, float safeLow, float safeHigh, float end) {
    if (high < safeLow + kNear || low > safeHigh - kNear) return;  // entirely outside the safe area
    if (low < safeLow + kNear) low = std::min(low, 0.f);
    if (high > safeHigh - kNear) high = std::max(high, end);
  };
  extend(from.x, to.x, safe.x, safe.Right(), screen.x);
  extend(from.y, to.y, safe.y, safe.Top(), screen.y);
  // The edges were moved in pixels, but the painter's placement will be applied again, so they go
  // back to the node's space.
  const Affine back = toPixels.Inverse();
  from = back(from);
  to = back(to);
  return {from.x, from.y, to.x - from.x, to.y - from.y};
}

// The fraction picks the same share of the area and of the picture. It counts y from below and V
// from the top: the lowest quarter, y 0 and height 0.25, reads the texture from V(0.75) to V(1).
void DrawPart(Painter& painter, const Part& part, const Rect& area, const Rect& fraction, Color color) {
  const float x[] = {area.x + area.width * fraction.x, area.x + area.width * fraction.Right()};
  const float y[] = {area.y + area.height * fraction.Top(), area.y + area.height * fraction.y};
  const float u[] = {part.U(fraction.x), part.U(fraction.Right())};
  const float v[] = {part.V(1 - fraction.Top()), part.V(1 - fraction.y)};
  painter.Grid(part.texture, x, u, y, v, color);
}

// Where the borders lie on one axis; they shrink together when there is no room for both.
struct Span {
  std::array<float, 4> at, uv;
};
Span Slice(float start, float length, float first, float last, float uv0, float uv1, float texels, float unit) {
  // Borders of 10 and 10 on a length of 15 are squeezed by 0.75 to 7.5 each, leaving no middle.
  // Their texture share stays whole, so they shrink instead of being cropped. Without borders the
  // sum is 0 and the division is not reached.
  const float sum = first + last, squeeze = sum * unit > std::abs(length) ? std::abs(length) / (sum * unit) : 1;
  // A negative length runs downwards from the start; the sign keeps both borders inside the span.
  const float sign = length < 0 ? -1.f : 1.f, texel = (uv1 - uv0) / texels;
  return {{start, start + sign * first * unit * squeeze, start + length - sign * last * unit * squeeze, start + length},
          {uv0, uv0 + first * texel, uv1 - last * texel, uv1}};
}

// The part of a span between two places on its axis.
Span Cut(const Span& whole, float low, float high) {
  Span cut = whole;
  for (std::size_t i = 0; i < cut.at.size(); ++i) {
    cut.at[i] = std::clamp(whole.at[i], low, high);
    // Only places that were moved need a new texture position. Cutting 0, 10, 90, 100 to 0 through
    // 50 moves 90 to 50, halfway from 10 to 90, so it reads halfway between those two. The 100
    // lands there too, which leaves the last piece without width.
    for (std::size_t k = 0; cut.at[i] != whole.at[i] && k + 1 < whole.at.size(); ++k) {
      // A border of no width would divide by zero. On a falling axis both differences below are
      // negative, so the quotient still lies between 0 and 1.
      if (whole.at[k] == whole.at[k + 1]) continue;
      const float way = (cut.at[i] - whole.at[k]) / (whole.at[k + 1] - whole.at[k]);
      if (way >= 0 && way <= 1) cut.uv[i] = Lerp(whole.uv[k], whole.uv[k + 1], way);
    }
  }
  return cut;
}

void DrawSliced(Painter& painter, const Sprite& sprite, const Part& part, const Rect& area, Color color, const Rect* shown = nullptr) {
  const auto& border = sprite.border;
  const float unit = 1 / sprite.pixelsPerUnit;
  Span x = Slice(area.x, area.width, border.left, border.right, part.left, part.right, sprite.area.width, unit);
  // Starts at the top with a negative height, because the texture's rows also begin at the top.
  Span y = Slice(area.Top(), -area.height, border.top, border.bottom, part.top, part.bottom, sprite.area.height, unit);
  if (shown) {
    x = Cut(x, shown->x, shown->Right());
    y = Cut(y, shown->y, shown->Top());
  }
  painter.Grid(part.texture, x.at, x.uv, y.at, y.uv, color);
}

void DrawTiled(Painter& painter, const Sprite& sprite, const Part& part, const Rect& area, Color color) {
  constexpr float kMostTiles = 4096;
  const Vector2 tile = sprite.Size();
  if (tile.x <= 0 || tile.y <= 0) return;
  // Tiny tiles on a large area would cost too many quads: 100 by 100 tiles exceed the limit, and
  // the picture is stretched once instead.
  if (area.width / tile.x * (area.height / tile.y) > kMostTiles) {
    return DrawPart(painter, part, area, {0, 0, 1, 1}, color);
  }
  for (float y = 0; y < area.height; y += tile.y) {
    // Tiles start at the lower left and the last ones are cut, not squeezed: a height of 25 with
    // tiles of 10 gives rows at 0, 10 and 20, the last with half its picture.
    const float high = std::min(1.f, (area.height - y) / tile.y);
    for (float x = 0; x < area.width; x += tile.x) {
      const float wide = std::min(1.f, (area.width - x) / tile.x);
      DrawPart(painter, part, {area.x + x, area.y + y, tile.x, tile.y}, {0, 0, wide, high}, color);
    }
  }
}

void DrawRadial(Painter& painter, const Part& part, const Rect& area, float amount, bool clockwise, Color color) {
  constexpr float kTurn = 2 * std::numbers::pi_v<float>;
  // The angle from straight up to the upper right corner, 45 degrees for a square. The stops are
  // the four corners and the full turn, so no triangle cuts across a corner. Half a square takes
  // three triangles: to 45, to 135 and to 180 degrees.
  const float end = amount * kTurn, bend = std::atan2(area.width, area.height);
  const float stops[] = {bend, kTurn / 2 - bend, kTurn / 2 + bend, kTurn - bend, kTurn};
  const Vector2 half = area.Size() / 2;
  // A point on the rectangle's edge in a direction from its centre.
  const auto way = [clockwise](float angle) { return Vector2{std::sin(angle) * (clockwise ? 1.f : -1.f), std::cos(angle)}; };
  const auto corner = [&](Vector2 at, float alpha) {
    return Painter::Corner{
        area.Center() + at, {part.U(0.5f + at.x / area.width), part.V(0.5f - at.y / area.height)}, color.WithAlpha(color.a * alpha)};
  };
  const auto reach = [&](float angle) {
    const Vector2 to = way(angle);
    // Stretches the direction until it meets the nearer pair of sides; the small floor avoids
    // dividing by zero when it points straight along an axis.
    return to * std::min(half.x / std::max(std::abs(to.x), 1e-6f), half.y / std::max(std::abs(to.y), 1e-6f));
  };
  const auto edge = [&](float angle) { return corner(reach(angle), 1); };
  const Painter::Corner middle = corner({}, 1);
  float from = 0;
  for (const float stop : stops) {
    const float to = std::min(stop, end);
    if (to <= from) break;
    // The painter takes four corners, so the last one is repeated to make a triangle.
    painter.Draw(part.texture, {middle, edge(from), edge(to), edge(to)});
    from = to;
  }
  // Both sides of the gap fade out over a pixel.
  const float pixel = 1 / std::max(std::sqrt(std::abs(painter.Placement().Determinant())), 1e-6f);
  // A quarter turn ahead of each side points along the sweep: minus a pixel at the start and plus
  // one at the end both lead into the gap. At a scale of 2 a pixel is 0.5 units.
  for (const auto& [angle, aside] : {std::pair(0.f, -pixel), std::pair(end, pixel)}) {
    const Vector2 out = reach(angle), shift = way(angle + kTurn / 4) * aside;
    painter.Draw(part.texture, {middle, corner(out, 1), corner(out + shift, 0), corner(shift, 0)});
  }
}

}  // namespace

void Image::Draw(Painter& painter) {
  const Rect whole = GetNode().GetRect();
  if (whole.width <= 0 || whole.height <= 0 || !painter.IsVisible(whole)) return;
  Part part{nullptr, 0, 0, 1, 1};
  Vector2 size = whole.Size();
  // A material's main texture replaces the sprite and is used whole, so borders and tiling, which
  // belong to the sprite, no longer apply.
  Texture* replacing = material ? material->mainTexture.Get() : nullptr;
  if (replacing) {
    part.texture = replacing;
    size = {float(replacing->width), float(replacing->height)};
  } else if (sprite) {
    part = Part::Of(*sprite);
    if (!part.texture) return;
    size = sprite->Size();
  }
  // A picture that keeps its shape is never extended past the safe area, as that would distort it.
  const Rect area = keepsAspect ? Fit(whole, size, GetNode().Pivot()) : Bleed(whole, painter.Placement());
  const bool hasSprite = sprite && !replacing;

  // A sliced image without borders, or a sliced or tiled one without a usable sprite, falls
  // through to the plain drawing below.
  if (mode == Mode::Sliced && hasSprite && !(sprite->border == Sides())) {
    return DrawSliced(painter, *sprite, part, area, color);
  }
  if (mode == Mode::Tiled && hasSprite) return DrawTiled(painter, *sprite, part, area, color);
  if (mode != Mode::Filled) return DrawPart(painter, part, area, {0, 0, 1, 1}, color);

  const float amount = std::clamp(fillAmount, 0.f, 1.f);
  if (amount <= 0) return;
  // A quarter filled from the end starts at 0.75.
  const float start = fillsFromEnd ? 1 - amount : 0;
  // A sprite with borders is stretched over the whole bar and cut off, so that a short fill still looks like a bar.
  if (fill != Fill::Radial && hasSprite && !(sprite->border == Sides())) {
    const bool isHorizontal = fill == Fill::Horizontal;
    // A bar 200 wide filled to 0.1 is sliced at its full 200 and shown only from 0 to 20.
    const Rect filled = isHorizontal ? Rect{area.x + area.width * start, area.y, area.width * amount, area.height}
                                     : Rect{area.x, area.y + area.height * start, area.width, area.height * amount};
    return DrawSliced(painter, *sprite, part, area, color, &filled);
  }
  switch (fill) {
    case Fill::Horizontal: return DrawPart(painter, part, area, {start, 0, amount, 1}, color);
    case Fill::Vertical: return DrawPart(painter, part, area, {0, start, 1, amount}, color);
    case Fill::Radial:
      // A full circle has no gap to soften, so one plain rectangle does.
      if (amount >= 1) return DrawPart(painter, part, area, {0, 0, 1, 1}, color);
      return DrawRadial(painter, part, area, amount, clockwise, color);
  }
}

void Image::SetNativeSize() {
  if (sprite) GetNode().SetSize(sprite->Size());
}

Wanted Image::Wants(Axis axis) {
  if (!sprite) return {-1, -1, -1};
  Vector2 size = sprite->Size();
  if (mode == Mode::Sliced) {
    // A sliced sprite is made to be stretched: only its borders need room.
    const auto& border = sprite->border;
    // Borders of 12 and 12 pixels at 2 pixels per unit ask for 12 units, whatever the size of the
    // sprite.
    size = Vector2{border.left + border.right, border.top + border.bottom} / sprite->pixelsPerUnit;
  }
  return {0, axis == Axis::X ? size.x : size.y, -1};
}

void Image::Describe(Description<Image>& d) {
  d.Base<Graphic>()
      .Implements<ILayoutInput>()
      .Fields<&Image::sprite, &Image::mode, &Image::keepsAspect, &Image::fill, &Image::fillAmount, &Image::clockwise,
              &Image::fillsFromEnd>();
}

}  // namespace Engine
