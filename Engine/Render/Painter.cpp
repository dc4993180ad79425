/*
 * Turns placed quads into the vertices, batches and clip sets of a frame. Begin starts the frame,
 * Place sets the transform, tint and effect for the drawing calls that follow, Finish sorts the
 * batches and tells whether the frame differs from the last one, and DrawFrame hands it to the
 * device. Fills and sprites go through Grid, which cuts them into cells; Draw then chooses between
 * a picture and a glyph page, and Emit drops what lies outside the cut. Masks narrow the cut,
 * which callers save and restore themselves.
 */
#include "Engine/Render/Painter.h"

#include <algorithm>

#include "Engine/Base/Report.h"
#include "Engine/Render/GlyphAtlas.h"
#include "Engine/Render/Material.h"

namespace Engine {
namespace {

std::uint32_t Byte(float value) { return std::uint32_t(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); }

std::uint32_t Bytes(float a, float b, float c, float d) { return Byte(a) | Byte(b) << 8 | Byte(c) << 16 | Byte(d) << 24; }

// Fills the top byte of a vertex's effect, which Place leaves at 0, to mark quads that take their
// coverage from a glyph page.
constexpr std::uint32_t kGlyph = 0xff000000;

Rect BoundsOf(const Affine& placement, const Rect& area) {
  const Vector2 corners[] = {placement({area.x, area.y}), placement({area.Right(), area.y}), placement({area.Right(), area.Top()}),
                             placement({area.x, area.Top()})};
  Vector2 low = corners[0], high = corners[0];
  for (const Vector2 corner : corners) {
    low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
    high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

bool Touches(const Rect& a, const Rect& b) { return a.x < b.Right() && b.x < a.Right() && a.y < b.Top() && b.y < a.Top(); }

// Reports masks that are too deep once, since they would come back in every frame.
void ReportDepth() {
  static bool isReported = false;
  if (!std::exchange(isReported, true)) ReportError("Too many masks inside each other, the innermost doesn't cut");
}

bool IsStraight(const Affine& placement) { return std::abs(placement.b) < 1e-4f && std::abs(placement.c) < 1e-4f; }

}  // namespace

// ---- The frame

void Painter::Begin(Vector2 pixels, float pixelsPerUnit, Detail::Pictures pictures) {
  _pictures = pictures;
  _lacksPictures = false;
  GlyphAtlas::BeginFrame();
  // The last frame is kept for the comparison in Finish, and the memory of the one before it is
  // used again.
  std::swap(_now, _before);
  _now.vertices.clear();
  _now.batches.clear();
  // Set 0 has no clips and stands for the uncut frame.
  _now.clipSets.assign(1, {});
  _now.pixels = pixels;
  _pixelsPerUnit = pixelsPerUnit;
  _order = 0;
  _cut = {0, {0, 0, pixels.x, pixels.y}};
}

bool Painter::Finish() {
  // No two batches have the same first, so those of one order stay in the order of drawing
  // although the sort isn't stable.
  const auto before = [](const Batch& a, const Batch& b) { return a.order != b.order ? a.order < b.order : a.first < b.first; };
  if (!std::ranges::is_sorted(_now.batches, before)) std::ranges::sort(_now.batches, before);
  if (Device::IsOpen()) GlyphAtlas::Upload();
  _now.textures = Device::Changes();
  return !(_now == _before);
}

void Painter::DrawFrame() const { Device::DrawFrame(int(_now.pixels.x), int(_now.pixels.y), _now.vertices, _now.batches, _now.clipSets); }

void Painter::Place(const Affine& toWorld, Color tint, Material* material) {
  const float k = _pixelsPerUnit;
  _placement = {toWorld.a * k, toWorld.b * k, toWorld.c * k, toWorld.d * k, toWorld.tx * k, toWorld.ty * k};
  _tint = tint;
  // The same as Bytes(1, 0, 0, 0): full saturation, no flash, no added light.
  _effect = 0x000000ff;
  if (!material) return;
  material->CheckShader();
  _tint = material->GetColor("_Color") * _tint;
  _effect = Bytes(material->GetNumber("_Saturation"), material->GetNumber("_Flash"), material->GetNumber("_Additive"), 0);
}

void Painter::AddMask(const Affine& toWorld, const Rect& area, float radius) {
  // This replaces the placement, tint and effect, so a graphic has to be placed again before it
  // draws.
  Place(toWorld, Color(), nullptr);
  const Affine& place = _placement;
  const float wide = std::hypot(place.a, place.b), high = std::hypot(place.c, place.d);
  _cut.bounds = _cut.bounds.Intersect(BoundsOf(place, area));

  // The distance to the edge is measured in pixels, so that the edge is as soft at every size.
  Clip clip;
  const Affine inverse = place.Inverse();
  const Vector2 middle = area.Center();
  // Takes a point of the screen back into the mask, moves the mask's middle to 0 and scales to
  // pixels. A mask of 100 by 40 units at 2 pixels per unit has a half size of 100 by 40 pixels,
  // and a radius of 10 units becomes 20.
  clip.toClip = Affine{wide, 0, 0, high, -middle.x * wide, -middle.y * high} * inverse;
  clip.half = {area.width * wide / 2, area.height * high / 2};
  clip.radius = std::min({radius * (wide + high) / 2, clip.half.x, clip.half.y});

  ClipSet set = _now.clipSets[_cut.clipSet];
  if (clip.radius == 0 && IsStraight(place)) {
    // Nested unrotated masks merge into one: their intersection.
    clip.toClip = {1, 0, 0, 1, 0, 0};
    Rect common = BoundsOf(place, area);
    if (set.count && set.clips[0].radius == 0 && IsStraight(set.clips[0].toClip)) {
      const Clip& outer = set.clips[0];
      // The outer mask's rectangle is recovered from its clip: a tx of -50 and a half width of 30
      // reach from 20 to 80.
      common = common.Intersect({-outer.toClip.tx - outer.half.x, -outer.toClip.ty - outer.half.y, outer.half.x * 2, outer.half.y * 2});
    } else if (set.count < ClipSet::kMost) {
      // The straight mask is kept first, where the next straight one looks for it.
      std::copy_backward(set.clips.begin(), set.clips.begin() + set.count, set.clips.begin() + set.count + 1);
      ++set.count;
    } else {
      return ReportDepth();
    }
    clip.toClip.tx = -common.Center().x;
    clip.toClip.ty = -common.Center().y;
    clip.half = common.Size() / 2;
    set.clips[0] = clip;
  } else if (set.count < ClipSet::kMost) {
    set.clips[std::size_t(set.count++)] = clip;
  } else {
    return ReportDepth();
  }
  // The current set isn't changed but a new one added, since batches already made refer to theirs
  // by index.
  _cut.clipSet = std::uint32_t(_now.clipSets.size());
  _now.clipSets.push_back(set);
}

// ---- Drawing

bool Painter::IsVisible(const Rect& area) const { return Touches(BoundsOf(_placement, area), _cut.bounds); }

// Makes room for one quad, in the last batch if order, clip set and texture allow. A batch has one
// slot for a picture and one for a glyph page, with 0 for a free one, so images and text can
// alternate without a new batch. The pointer holds only until the next call, which may move the
// vertices.
Vertex* Painter::Allocate(Source source, unsigned handle) {
  // Batches count in quads, of four vertices each.
  const auto at = std::uint32_t(_now.vertices.size() / 4);
  const bool isPicture = source == Source::Picture;
  Batch* last = _now.batches.empty() ? nullptr : &_now.batches.back();
  const auto fits = [handle](unsigned bound) { return bound == 0 || bound == handle; };
  if (!last || last->order != _order || last->clipSet != _cut.clipSet || !fits(isPicture ? last->picture : last->glyphs)) {
    _now.batches.push_back({.order = _order, .clipSet = _cut.clipSet, .first = at});
    last = &_now.batches.back();
  }
  (isPicture ? last->picture : last->glyphs) = handle;
  ++last->count;
  _now.vertices.resize(_now.vertices.size() + 4);
  return &_now.vertices[std::size_t(at) * 4];
}

void Painter::Emit(Source source, unsigned handle, const Quad& quad) {
  std::array<Vector2, 4> at;
  for (std::size_t i = 0; i < 4; ++i) at[i] = _placement(quad[i].at);
  const auto [left, right] = std::minmax({at[0].x, at[1].x, at[2].x, at[3].x});
  const auto [low, high] = std::minmax({at[0].y, at[1].y, at[2].y, at[3].y});
  const Rect& seen = _cut.bounds;
  // Tested on the box around the quad and before Allocate, so that a hidden quad leaves no
  // vertices behind.
  if (right <= seen.x || left >= seen.Right() || high <= seen.y || low >= seen.Top()) return;

  Vertex* vertex = Allocate(source, handle);
  const std::uint32_t effect = source == Source::Glyphs ? _effect | kGlyph : _effect;
  std::uint32_t color = 0;
  for (std::size_t i = 0; i < 4; ++i) {
    if (i == 0 || quad[i].color != quad[i - 1].color) color = PackTinted(quad[i].color);  // most quads have one colour
    vertex[i] = {at[i].x, at[i].y, quad[i].uv.x, quad[i].uv.y, color, effect};
  }
}

// Colours are premultiplied: full red at an alpha of 0.5 is stored as a red of 128 with an alpha
// of 128.
std::uint32_t Painter::Pack(Color color) const { return Bytes(color.r * color.a, color.g * color.a, color.b * color.a, color.a); }

void Painter::Draw(Texture* texture, const Quad& quad) {
  if (texture) {
    // The quad is left out of this frame, and the flag records that something is lacking.
    if (!Detail::Bring(*texture, _pictures)) return void(_lacksPictures = true);
    return Emit(Source::Picture, texture->handle, quad);
  }
  // Without a texture the quad samples the covered spot of a glyph page, and so can share a batch
  // with text.
  Quad plain = quad;
  for (Corner& corner : plain) corner.uv = GlyphAtlas::CoveredSpot();
  DrawGlyph(GlyphAtlas::AnyPage(), plain);
}

void Painter::DrawGlyph(unsigned page, const Quad& quad) { Emit(Source::Glyphs, page, quad); }

void Painter::Fill(const Rect& area, Color color) {
  const float x[] = {area.x, area.Right()}, y[] = {area.Top(), area.y}, none[] = {0, 0};
  Grid(nullptr, x, none, y, none, color);
}

void Painter::Draw(const Sprite& sprite, const Rect& area, Color color) {
  Texture* texture = sprite.texture.Get();
  if (!texture || !texture->width || !texture->height) return;
  const float wide = float(texture->width), high = float(texture->height);
  const float x[] = {area.x, area.Right()}, y[] = {area.Top(), area.y};
  const float u[] = {sprite.area.x / wide, sprite.area.Right() / wide};
  // The start of the sprite's area belongs to the upper edge of the target, since y runs from top
  // to bottom here.
  const float v[] = {sprite.area.y / high, sprite.area.Top() / high};
  Grid(texture, x, u, y, v, color);
}

// Draws a lattice of cells: x and y place its lines, u and v say what is sampled at each. There
// may be six lines each way at most, since fading adds two.
void Painter::Grid(Texture* texture, std::span<const float> x, std::span<const float> u, std::span<const float> y, std::span<const float> v,
                   Color color) {
  // A turned edge is spread over a pixel that fades out.
  constexpr std::size_t kMost = 8;
  struct Line {
    float at, uv, alpha;
  };
  std::array<Line, kMost> columns, rows;
  const bool fades = !IsStraight(_placement);
  const auto spread = [fades](std::array<Line, kMost>& lines, std::span<const float> at, std::span<const float> uv, float pixel) {
    std::size_t count = 0;
    const float sign = at.back() < at.front() ? -1.f : 1.f;
    // The fade reaches half a pixel to either side of the true edge, less on narrow shapes so that
    // the inner lines don't cross. From 0 to 10 with a pixel of 1, the lines are at -0.5, 0.5, 9.5
    // and 10.5, with alphas of 0, 1, 1 and 0.
    const float half = fades ? sign * std::min(0.5f * pixel, std::abs(at.back() - at.front()) / 4) : 0;
    if (fades) lines[count++] = {at.front() - half, uv.front(), 0};
    for (std::size_t i = 0; i < at.size(); ++i) {
      const float shift = i == 0 ? half : i + 1 == at.size() ? -half : 0;
      lines[count++] = {at[i] + shift, uv[i], 1};
    }
    if (fades) lines[count++] = {at.back() + half, uv.back(), 0};
    return count;
  };
  if (x.size() + 2 > kMost || y.size() + 2 > kMost) throw std::logic_error("A grid has too many cells");
  const float wide = std::hypot(_placement.a, _placement.b), high = std::hypot(_placement.c, _placement.d);
  // Nothing to see at a scale of 0, and both values are divisors below.
  if (wide <= 0 || high <= 0) return;
  if (!fades) {
    // A line thinner than a pixel would fall between two of them: it takes a whole one, and is fainter.
    const float width = std::abs(x.back() - x.front()) * wide, height = std::abs(y.front() - y.back()) * high;
    if (std::min(width, height) < 0.999f) {
      const auto widen = [](std::span<const float> at, float size, float pixel) {
        const float middle = (at.front() + at.back()) / 2, sign = at.back() < at.front() ? -0.5f : 0.5f;
        return size < 0.999f ? std::array{middle - sign * pixel, middle + sign * pixel} : std::array{at.front(), at.back()};
      };
      const float ends[] = {u.front(), u.back()}, heads[] = {v.front(), v.back()};
      color.a *= std::min(width, 1.f) * std::min(height, 1.f);
      // Both sizes are now about a pixel or more, so the nested call doesn't widen again. Lines
      // between the outer ones are dropped.
      return Grid(texture, widen(x, width, 1 / wide), ends, widen(y, height, 1 / high), heads, color);
    }
  }
  const std::size_t across = spread(columns, x, u, 1 / wide), down = spread(rows, y, v, 1 / high);
  for (std::size_t row = 0; row + 1 < down; ++row) {
    for (std::size_t column = 0; column + 1 < across; ++column) {
      const Line &left = columns[column], &right = columns[column + 1], &top = rows[row], &bottom = rows[row + 1];
      // Lines that coincide, as with a border of no width, enclose an empty cell.
      if (left.at == right.at || top.at == bottom.at) continue;
      const auto corner = [&](const Line& h, const Line& w) {
        // The two alphas multiply, so that a corner cell fades in both directions.
        return Corner{{h.at, w.at}, {h.uv, w.uv}, color.WithAlpha(color.a * h.alpha * w.alpha)};
      };
      Draw(texture, {corner(left, bottom), corner(left, top), corner(right, top), corner(right, bottom)});
    }
  }
}

}  // namespace Engine
