/*
 * Draws rich text and answers questions about its size, lines, links and caret, all from one
 * layout that is kept between calls. Layout() compares the fields that shape the text with those
 * the layout was made from, and lays it out again when one differs. Draw then has Prepare fetch
 * glyph pictures for the placement on the screen, which stay in the layout until the look or the
 * placement calls for new ones. Shadow, outline and face are drawn as whole layers, sprites last.
 */
#include "Engine/UI/Text.h"

#include <cmath>
#include <limits>

#include "Engine/Render/Painter.h"
#include "Engine/Render/TextLayout.h"
#include "Engine/Scene/Node.h"

namespace Engine {
namespace {

const Registered<Text> registered;

// Sideways shift per unit of height above the baseline: a point 10 above it moves 2 to the right.
constexpr float kLean = 0.2f;  // of slanted letters

// True for a placement that scales and shifts but neither turns nor mirrors. Prepare divides by
// `a` and `d` only when this holds, so neither is zero there.
bool IsStraight(const Affine& place) { return std::abs(place.b) < 1e-4f && std::abs(place.c) < 1e-4f && place.a > 0 && place.d > 0; }

// Finds the pictures of all glyphs for the size and place they have on the screen now.
void Prepare(TextLayout& layout, const Affine& place, const Text& text) {
  const float scale = std::max(std::hypot(place.a, place.b), std::hypot(place.c, place.d));  // the larger axis: text may be turning away
  const bool isStraight = IsStraight(place);
  const bool hasShadow = !(text.shadow == Vector2()) || text.shadowBlur > 0;
  for (auto& layer : layout.glyphs) layer.clear();

  for (std::size_t i = 0; i < layout.placed.size(); ++i) {
    const auto& placed = layout.placed[i];
    if (!placed.glyph || !placed.font) continue;
    // A negative item marks a glyph that stands for no character of the text; it borrows the look
    // of the first item.
    const auto& item = layout.items[std::size_t(std::max(placed.item, 0))];
    const auto add = [&](TextLayout::Layer layer, float outline, float blur, Vector2 offset) {
      Vector2 pen{placed.x + offset.x, placed.baseline + offset.y};
      Font::Look look{placed.size * scale, outline * scale, blur * scale, 0, item.heavier};
      if (isStraight) {
        // Baselines lie on whole pixels and letters on quarters: their pictures are drawn for just there.
        const Vector2 pixel = place(pen);
        // Floor, not truncation, keeps the phase within 0 to 3 left of the origin too. At x = 10.3
        // the quarters are 41: pixel 10, phase 1. At x = -0.3 they are -1: pixel -1, phase 3.
        const float quarters = std::round(pixel.x * 4);
        look.phase = int(quarters - std::floor(quarters / 4) * 4);
        // Takes the snapped pixel back through the placement, since glyph areas are kept in the
        // text's own units and the painter places them again.
        pen = {(std::floor(quarters / 4) - place.tx) / place.a, (std::round(pixel.y) - place.ty) / place.d};
      }
      float stretch = 1;
      const GlyphPicture& picture = placed.font->Picture(placed.glyph, look, stretch);
      if (picture.width <= 0) return;
      // Size of one picture pixel in text units: at scale 2 and stretch 1, a picture 40 pixels
      // wide covers 20 units.
      const float pixel = stretch / scale;
      // Glyphs without a picture are left out, so positions here don't match those in `placed`.
      // The index stored with each one leads Draw back to its baseline, line and style.
      layout.glyphs[layer].push_back(
          {picture.page,
           int(i),
           {pen.x + picture.left * pixel, pen.y + (picture.top - picture.height) * pixel, picture.width * pixel, picture.height * pixel},
           picture.u0,
           picture.v0,
           picture.u1,
           picture.v1});
    };
    // The shadow is as wide as the outlined letter, or the outline would cover a shadow with a
    // small offset.
    if (hasShadow) add(TextLayout::Shadow, text.outline, text.shadowBlur, text.shadow);
    if (text.outline > 0) add(TextLayout::Outline, text.outline, 0, {});
    add(TextLayout::Face, 0, 0, {});
  }
  layout.preparedFor = place;
  layout.generation = GlyphAtlas::Generation();
  layout.outline = text.outline;
  layout.shadow = text.shadow;
  // -1 means that no shadow was prepared, which differs from a sharp shadow with blur 0. Draw
  // compares with the same rule.
  layout.shadowBlur = hasShadow ? text.shadowBlur : -1;
}

}  // namespace

std::function<Ref<Sprite>(std::string_view)> Text::findSprite;

// Goes byte by byte, which UTF-8 allows: neither bracket occurs inside a longer character. "<b>"
// becomes "<", marker, "b", marker, ">"; other bytes are copied as they are.
std::string Text::Plain(std::string_view written) {
  std::string plain;
  plain.reserve(written.size());
  for (const char c : written) {
    // The marker goes on the bracket's inner side, so that surrounding text can't complete a tag either.
    if (c == '>') plain += RichText::kNoTag;
    plain += c;
    if (c == '<') plain += RichText::kNoTag;
  }
  return plain;
}

// Both are defined here, where TextLayout is complete: the header only declares it, and the
// unique_ptr needs the whole type to delete it.
Text::Text() = default;
Text::~Text() = default;

const TextLayout& Text::Layout() {
  Font* used = font ? font.Get() : Font::Default();
  if (!_layout) _layout = std::make_unique<TextLayout>();
  const auto& now = _layout->wishes;
  const Rect rect = GetNode().GetRect();
  const std::uint64_t fontId = used ? used->InstanceId() : 0;
  // A field that moves glyphs or breaks lines must be both compared here and handed to Take, or
  // changing it has no effect on a kept layout. Colors are read at each drawing, and outline and
  // shadow are checked in Draw, so they are absent.
  const bool isSame = now.rect == rect && now.fontId == fontId && now.size == size && now.align == align &&
                      now.verticalAlign == verticalAlign && now.overflow == overflow && now.wraps == wraps && now.rich == rich &&
                      now.minSize == minSize && now.lineSpacing == lineSpacing && now.leftToRight == leftToRight && now.text == text;
  // A new layout has no lines yet and is filled even if its wishes happen to match.
  if (!isSame || _layout->lines.empty()) {
    _layout->Take({text, used, fontId, size, minSize, lineSpacing, align, verticalAlign, overflow, wraps, rich, leftToRight, rect});
  }
  return *_layout;
}

void Text::Draw(Painter& painter) {
  if (text.empty()) return;
  Layout();
  TextLayout& layout = *_layout;
  const Affine& place = painter.Placement();
  // A placement squeezed flat shows nothing. It must not reach Prepare either, as its determinant
  // would become the divisor of a later growth.
  if (layout.placed.empty() || std::abs(place.Determinant()) < 1e-9f) return;

  const bool hasShadow = !(shadow == Vector2()) || shadowBlur > 0;
  const bool isStale = layout.generation != GlyphAtlas::Generation() || layout.outline != outline || !(layout.shadow == shadow) ||
                       layout.shadowBlur != (hasShadow ? shadowBlur : -1);
  // While it moves or grows the pictures are kept, and drawn anew once it rests or they would look coarse.
  const float growth = std::sqrt(std::abs(place.Determinant() / layout.preparedFor.Determinant()));
  const bool rests = place == layout.drawnAt;
  // Growth is the root of the area's ratio, so it compares lengths. Growing from scale 1 to 1.2
  // gives 1.44 in area and 1.2 here, and the old pictures are stretched; at 1.4 new ones are made
  // at once. Two drawings in a row at the same place count as rest.
  if (isStale || (!(place == layout.preparedFor) && (rests || growth > 1.3f || growth < 0.6f))) {
    Prepare(layout, place, *this);
  }
  layout.drawnAt = place;

  const auto drawLayer = [&](TextLayout::Layer layer) {
    for (const auto& glyph : layout.glyphs[layer]) {
      const auto& placed = layout.placed[std::size_t(glyph.placed)];
      const auto& style = layout.rich.styles[std::size_t(layout.items[std::size_t(std::max(placed.item, 0))].style)];
      const Rect& area = glyph.area;
      const float lean = style.italic ? kLean : 0;
      // Slants the quad about the baseline: a top 20 above it moves right by 4, a foot 5 below it
      // moves left by 1.
      const float atTop = (area.Top() - placed.baseline) * lean, atFoot = (area.y - placed.baseline) * lean;
      Color upper = color, lower = color;
      if (layer == TextLayout::Face) {
        if (style.hasColor) {
          // A color tag replaces both the color and the gradient, yet the text's own alpha still
          // fades it: 0.5 in each gives 0.25.
          upper = lower = {style.color.r, style.color.g, style.color.b, style.color.a * color.a};
        } else {
          if (gradient) {
            const auto shade = [&](float y) {
              // Measured along the line, not the glyph, so low and tall letters match at equal
              // height. With the line from 30 down to -10, y = 10 lies at 0.5. The minimum avoids
              // dividing by the height of an empty line.
              const float part = (placed.lineTop - y) / std::max(placed.lineTop - placed.lineFoot, 1e-3f);
              return Lerp(color, gradientColor, std::clamp(part, 0.f, 1.f));
            };
            upper = shade(area.Top());
            lower = shade(area.y);
          }
          upper.a *= style.color.a;
          lower.a *= style.color.a;
        }
      } else {
        upper = layer == TextLayout::Outline ? outlineColor : shadowColor;
        // Outline and shadow keep their own color under color tags, but fade along with the text
        // and its alpha.
        upper.a *= color.a * style.color.a;
        lower = upper;
      }
      painter.DrawGlyph(glyph.page, {{{{area.x + atFoot, area.y}, {glyph.u0, glyph.v1}, lower},
                                      {{area.x + atTop, area.Top()}, {glyph.u0, glyph.v0}, upper},
                                      {{area.Right() + atTop, area.Top()}, {glyph.u1, glyph.v0}, upper},
                                      {{area.Right() + atFoot, area.y}, {glyph.u1, glyph.v1}, lower}}});
    }
  };
  // Layer by layer rather than glyph by glyph, so that the outline of one letter doesn't cover the
  // face of its neighbor.
  drawLayer(TextLayout::Shadow);
  drawLayer(TextLayout::Outline);
  drawLayer(TextLayout::Face);

  if (layout.rich.sprites.empty()) return;
  for (const auto& placed : layout.placed) {
    const auto& item = layout.items[std::size_t(std::max(placed.item, 0))];
    if (item.sprite < 0 || placed.glyph != RichText::kSprite) continue;
    const auto& sprite = layout.rich.sprites[std::size_t(item.sprite)];
    // Around the middle of capital letters.
    const float middle = placed.baseline + placed.size * 0.35f;
    // An empty entry is passed over and its advance stays as a gap. Others are tinted white, so
    // only alpha reaches them, not the text's color.
    if (sprite) {
      painter.Draw(*sprite, {placed.x, middle - placed.size / 2, placed.advance, placed.size},
                   Color::White().WithAlpha(color.a * layout.rich.styles[std::size_t(item.style)].color.a));
    }
  }
}

Vector2 Text::MeasuredSize() { return Layout().size; }

Vector2 Text::MeasuredSize(float width) {
  // Brings the layout up to date first; Measure works from what it holds, for a width that may
  // differ from the rectangle's.
  Layout();
  return _layout->Measure(width);
}

int Text::LineCount() { return text.empty() ? 0 : int(Layout().lines.size()); }

std::optional<std::string> Text::LinkAt(Vector2 worldPoint) {
  const TextLayout& layout = Layout();
  const Vector2 point = GetNode().ToLocal(worldPoint);
  for (const auto& placed : layout.placed) {
    if (placed.item < 0) continue;
    const int link = layout.rich.styles[std::size_t(layout.items[std::size_t(placed.item)].style)].link;
    // As high as the line and as wide as the advance, so that a tap between or above small letters
    // hits the link as well.
    const Rect area{placed.x, placed.lineFoot, placed.advance, placed.lineTop - placed.lineFoot};
    if (link >= 0 && area.Contains(point)) return layout.rich.links[std::size_t(link)];
  }
  return {};
}

Vector2 Text::CaretAt(std::size_t character) {
  const TextLayout& layout = Layout();
  for (const auto& placed : layout.placed) {
    if (placed.item == int(character)) return {placed.Start(), placed.baseline};
  }
  // A character without a glyph: the caret goes behind the last glyph of its line.
  for (std::size_t i = 0; i < layout.lines.size(); ++i) {
    const auto& line = layout.lines[i];
    const bool isLast = i + 1 == layout.lines.size();
    // A character equal to `end` still belongs to this line, and the last line takes whatever lies
    // beyond it.
    if (character > line.end && !isLast) continue;
    for (const auto& placed : layout.placed) {
      // An empty line has no last glyph of its own; without the first check, the one before it,
      // from an earlier line, would be found.
      if (line.end > line.first && placed.item == int(line.end) - 1) return {placed.End(), placed.baseline};
    }
    return {line.x, line.top - line.ascent};
  }
  return {};
}

std::size_t Text::CharacterAt(Vector2 worldPoint) {
  const TextLayout& layout = Layout();
  const Vector2 point = GetNode().ToLocal(worldPoint);
  if (layout.lines.empty()) return 0;
  const auto* line = &layout.lines.front();
  for (const auto& next : layout.lines) {
    // y grows upward and lines follow downward, so the last line whose top isn't below the point
    // wins. Points above the text get the first line, those below it the last.
    if (point.y <= next.top) line = &next;
  }
  std::size_t nearest = line->first;
  float distance = std::numeric_limits<float>::max();
  for (const auto& placed : layout.placed) {
    if (placed.item < int(line->first) || placed.item >= int(line->end)) continue;
    const auto consider = [&](float x, std::size_t character) {
      if (std::abs(point.x - x) >= distance) return;
      distance = std::abs(point.x - x);
      nearest = character;
    };
    // Each glyph offers two caret places, before and behind its character, so a point on its far
    // half gives the next index. A line without glyphs keeps its first character.
    consider(placed.Start(), std::size_t(placed.item));
    consider(placed.End(), std::size_t(placed.item) + 1);
  }
  return nearest;
}

Wanted Text::Wants(Axis axis) {
  constexpr float kEndless = 1e9f;
  Layout();
  // The width is asked for as if nothing had to wrap. The height depends on the width that the
  // node has at this moment, so it holds only until that changes.
  const float width = axis == Axis::X ? kEndless : GetNode().Size().x;
  const Vector2 wanted = _layout->Measure(width);
  return {0, axis == Axis::X ? wanted.x : wanted.y, -1};
}

void Text::Describe(Description<Text>& d) {
  d.Base<Graphic>()
      .Implements<ILayoutInput>()
      .Fields<&Text::text, &Text::font, &Text::size, &Text::align, &Text::verticalAlign, &Text::overflow, &Text::wraps, &Text::rich,
              &Text::minSize, &Text::lineSpacing, &Text::outline, &Text::outlineColor, &Text::shadow, &Text::shadowColor, &Text::shadowBlur,
              &Text::gradient, &Text::gradientColor, &Text::leftToRight>();
}

}  // namespace Engine
