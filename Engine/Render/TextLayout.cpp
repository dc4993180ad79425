/*
 * Turns a text into placed glyphs in three stages: characters become items measured for size 1,
 * items are broken into lines, and lines are placed in the rectangle. Take runs them and repeats
 * the first only when the text or font changed. Items, the characters of `rich` and the units of
 * `order` share one index, and lines are ranges of it. Within a line `placed` follows the order on
 * screen, and each entry points back to its item. Measure breaks lines into a draft of its own, so
 * it can be asked at any time without disturbing what is placed.
 */
#include "Engine/Render/TextLayout.h"

#include <unicode/brkiter.h>
#include <unicode/ubidi.h>
#include <unicode/uchar.h>
#include <unicode/ushape.h>

#include <cmath>
#include <numeric>

namespace Engine {
namespace {

constexpr char32_t kEllipsis = 0x2026;
constexpr float kSlack = 0.01f;  // allows for rounding when the rectangle has exactly the measured size

bool IsRightToLeft(char32_t code) {
  // Right-to-left scripts begin at 0x0590, so plain Latin text is spared the lookup.
  if (code < 0x0590) return false;
  const auto direction = u_charDirection(UChar32(code));
  return direction == U_RIGHT_TO_LEFT || direction == U_RIGHT_TO_LEFT_ARABIC;
}

// The end of the emoji that begins at `at`; `at` itself when none does. Families, flags and skin tones are written as several
// characters.
std::size_t EmojiEnd(std::span<const RichText::Character> text, std::size_t at) {
  constexpr char32_t kAsPicture = 0xFE0F, kJoiner = 0x200D, kKeycap = 0x20E3;
  // Gives 0 beyond the end, so that looking ahead needs no checks.
  const auto code = [text](std::size_t i) { return i < text.size() ? text[i].code : 0; };
  const auto is = [](char32_t character, UProperty property) { return u_hasBinaryProperty(UChar32(character), property) != 0; };
  const bool isAsked = code(at + 1) == kAsPicture;
  // Counts characters that are pictures by default, and others only when 0xFE0F follows. The digit
  // 1 alone is no emoji, but 1, 0xFE0F, 0x20E3 is one: the end moves from 1 over both to 3.
  if ((code(at) < 0x203C && !isAsked) || !is(code(at), isAsked ? UCHAR_EMOJI : UCHAR_EMOJI_PRESENTATION)) return at;
  const bool isFlag = is(code(at), UCHAR_REGIONAL_INDICATOR) && is(code(at + 1), UCHAR_REGIONAL_INDICATOR);
  for (std::size_t end = at + (isFlag ? 2 : 1);;) {
    const char32_t next = code(end);
    const bool isTag = next >= 0xE0020 && next <= 0xE007F;
    // A joiner takes the character after it along. One that ends the text is left out, as the end
    // would otherwise lie beyond it.
    if (next == kJoiner && end + 1 < text.size()) end += 2;
    else if (next == kAsPicture || next == kKeycap || isTag || is(next, UCHAR_EMOJI_MODIFIER)) ++end;
    else return end;
  }
}

bool IsHidden(char32_t code) {
  const auto type = u_charType(UChar32(code));
  const bool choosesLook = code >= 0xFE00 && code <= 0xFE0F;
  return type == U_FORMAT_CHAR || type == U_CONTROL_CHAR || choosesLook;
}

struct CloseBidi {
  void operator()(UBiDi* bidi) const { ubidi_close(bidi); }
};

}  // namespace

// Compares just what Read depends on. Size, rectangle, wrapping and alignment matter only to
// Place, so a change of these keeps the items.
bool TextLayout::Wishes::IsSameText(const Wishes& o) const {
  return text == o.text && fontId == o.fontId && rich == o.rich && leftToRight == o.leftToRight;
}

void TextLayout::Take(Wishes wanted) {
  // Compared before the move below, which empties `wanted`.
  const bool isSameText = !items.empty() && wishes.IsSameText(wanted);
  wishes = std::move(wanted);
  if (!isSameText) Read();
  // The measured sizes also depend on text size, spacing and wrapping, so they go even when the
  // text is the same.
  for (Measured& measured : _measured) measured = {};
  Place();
  generation = 0;
}

// Lays the text out once and drops the layout; what remains is what the fonts keep from being
// asked for these glyphs. Nothing wraps here, so the small rectangle does no harm.
void Font::Prepare(const char* text) { TextLayout().Take({.text = text, .font = Default(), .size = 1, .rect = {0, 0, 100, 1}}); }

// ---- Characters

void TextLayout::Read() {
  rich = RichText::Parse(wishes.text, wishes.rich);
  items.clear();
  items.reserve(rich.characters.size());
  order.clear();
  isMixed = hasMarks = false;
  bool needsRules = false;
  for (const auto& character : rich.characters) {
    const char32_t code = character.code;
    items.push_back({.glyph = code, .style = character.style, .sprite = character.sprite});
    isMixed |= IsRightToLeft(code);
    // From the Thai block on, spaces and hyphens may not be enough to find line ends.
    needsRules |= code >= 0x0E00;
    // Exactly one unit for each item: a character above 0xFFFF would need two and shift the
    // indexes after it, so a star without a direction of its own stands for it.
    order.push_back(code < 0x10000 ? char16_t(code) : u'\u2606');
  }
  // Comes before the loop, which measures the glyphs, so that joined forms get their own advance
  // and kerning.
  if (isMixed) Join();

  const Item* before = nullptr;
  std::size_t emojiEnd = 0;
  for (std::size_t i = 0; i < items.size(); ++i) {
    Item& item = items[i];
    const char32_t code = rich.characters[i].code;
    // The picture stands at the emoji's first item. The others stay as empty items, since removing
    // them would break the shared index.
    if (i < emojiEnd) {
      item.glyph = 0;
      continue;
    }
    // A character that already has a sprite keeps it. When there is no picture for the emoji, its
    // characters go on as ordinary glyphs.
    if (const auto end = EmojiEnd(rich.characters, i); end > i && item.sprite < 0) {
      std::u32string emoji;
      for (auto at = i; at < end; ++at) emoji += rich.characters[at].code;
      if (const auto picture = Font::Emoji(emoji)) {
        emojiEnd = end;
        item.glyph = RichText::kSprite;
        item.sprite = int(rich.sprites.size());
        rich.sprites.push_back(picture);
      }
    }
    item.isBreak = code == '\n';
    item.isSpace = code == ' ' || code == '\t' || code == 0x3000;
    item.breaksAfter = item.isSpace || code == '-' || code == 0x200B || item.sprite >= 0;
    if (item.sprite >= 0) {
      const Vector2 size = rich.sprites[std::size_t(item.sprite)]->Size();
      // A picture is as high as the text size, so its advance is its width over its height: 64 by
      // 32 gives 2. No kerning reaches across it.
      item.advance = size.y > 0 ? size.x / size.y : 1;
      before = nullptr;
      continue;
    }
    if (code == '\t') item.glyph = ' ';
    // `before` stays as it is, so that letters around an invisible character are still kerned with
    // each other.
    if (item.isBreak || IsHidden(code) || !item.glyph || !wishes.font) {
      item.glyph = 0;
      continue;
    }
    const bool bold = rich.styles[std::size_t(item.style)].bold;
    // The font's own bold is preferred; `heavier` is set only where it has none.
    Font& wanted = bold && wishes.font->bold ? *wishes.font->bold : *wishes.font;
    item.heavier = bold && !wishes.font->bold;
    item.font = &wanted.For(item.glyph);
    if (!item.font->Has(item.glyph)) item.glyph = Font::kBox;
    // Hebrew points aren't centred like other marks: the font places them, some at a side.
    const bool isPlaced = code >= 0x0591 && code <= 0x05C7;
    // A mark takes no room and doesn't become `before`, so the letters on both sides of it are
    // kerned as if it weren't there. The first character has nothing to stand on and is never a
    // mark.
    item.isMark = i > 0 && !isPlaced && u_charType(UChar32(code)) == U_NON_SPACING_MARK;
    hasMarks |= item.isMark;
    if (item.isMark) continue;
    item.advance = item.font->Advance(item.glyph);
    // Kerning holds within one font, and a change of style may change the size, so it stops at
    // both.
    if (before && before->font == item.font && before->style == item.style) {
      item.kerning = item.font->Kerning(before->glyph, item.glyph);
    }
    before = &item;
  }

  if (!needsRules) return;
  // Scripts without spaces have rules of their own for line ends.
  UErrorCode error = U_ZERO_ERROR;
  // Made once and shared by all layouts, so texts must be read on one thread. If it can't be made,
  // the simple line ends found above remain.
  static const std::unique_ptr<icu::BreakIterator> rules(icu::BreakIterator::createLineInstance(icu::Locale::getRoot(), error));
  if (!rules) return;
  rules->setText(icu::UnicodeString(false, order.data(), int(order.size())));
  for (Item& item : items) item.breaksAfter = false;
  // A boundary lies before the unit at its index: one at 5 means that item 4 may end a line. The
  // boundary at 0 ends nothing.
  for (int at = rules->first(); at != icu::BreakIterator::DONE; at = rules->next()) {
    if (at > 0) items[std::size_t(at) - 1].breaksAfter = true;
  }
}

// Gives Arabic letters the forms that suit their neighbours. The length is fixed, so each unit
// still belongs to the item at its index; on failure the letters stay unjoined.
void TextLayout::Join() {
  std::vector<char16_t> joined(order.size());
  UErrorCode error = U_ZERO_ERROR;
  // With leftToRight the text counts as already being in the order on screen, where a letter's
  // neighbours stand the other way round. PlaceLine leaves its order alone too.
  const std::uint32_t direction = wishes.leftToRight ? U_SHAPE_TEXT_DIRECTION_VISUAL_LTR : U_SHAPE_TEXT_DIRECTION_LOGICAL;
  u_shapeArabic(order.data(), int(order.size()), joined.data(), int(joined.size()),
                U_SHAPE_LETTERS_SHAPE | U_SHAPE_LENGTH_FIXED_SPACES_NEAR | direction, &error);
  if (U_FAILURE(error)) return;
  for (std::size_t i = 0; i < items.size(); ++i) {
    // Unchanged units are skipped, which also keeps the star from replacing a character above
    // 0xFFFF. Marks stay themselves, as shaping could turn them into forms that stand alone.
    if (joined[i] == order[i] || u_charType(order[i]) == U_NON_SPACING_MARK) continue;
    // Two letters drawn as one leave a space.
    items[i].glyph = joined[i] == u' ' ? 0 : joined[i];
  }
}

// ---- Lines

float TextLayout::SizeOf(const Item& item, float factor) const {
  // A style's own size replaces the text's, then both factors apply: size 20 at style scale 1.5
  // and factor 0.5 gives 15.
  const auto& style = rich.styles[std::size_t(item.style)];
  return (style.size > 0 ? style.size : wishes.size) * style.scale * factor;
}

// Fills each line as far as it goes. With a width of 8 and advances of 2, "ab cd" reaches 8 at the
// c; the d would make 10, so the line ends after the space and the walk goes back to the c. There
// is at least one line, even for an empty text.
void TextLayout::Break(float width, float factor, std::vector<Line>& into) const {
  into.clear();
  const float ascent = wishes.font ? wishes.font->Ascent() : 0.8f;
  const float descent = wishes.font ? wishes.font->Descent() : 0.2f;
  const float usual = wishes.size * factor;

  const auto close = [&](std::size_t first, std::size_t end) {
    Line line{.first = first, .end = end};
    float pen = 0, largest = 0;
    for (std::size_t i = first; i < end; ++i) {
      const Item& item = items[i];
      const float size = SizeOf(item, factor);
      pen += (item.advance + (i > first ? item.kerning : 0)) * size;
      // Spaces at the end don't count for the width, or centred and right-aligned lines would look
      // shifted.
      if (!item.isSpace) line.width = pen;
      if (item.glyph) largest = std::max(largest, size);
    }
    // An empty line, as between two line breaks, is as high as one of the text's usual size.
    if (largest == 0) largest = usual;
    line.ascent = ascent * largest;
    line.height = (ascent + descent) * largest;
    into.push_back(line);
  };

  std::size_t first = 0, chance = 0;  // where the line could end
  float pen = 0;
  for (std::size_t i = 0; i < items.size(); ++i) {
    const Item& item = items[i];
    if (item.isBreak) {
      close(first, i);
      // The line break itself belongs to no line.
      first = chance = i + 1;
      pen = 0;
      continue;
    }
    const float advance = (item.advance + (i > first ? item.kerning : 0)) * SizeOf(item, factor);
    // Spaces may hang over the end instead of starting a line. A line takes at least one item,
    // however narrow the width; otherwise the walk would never move on.
    if (wishes.wraps && pen + advance > width + kSlack && !item.isSpace && i > first) {
      const std::size_t end = chance > first ? chance : i;
      close(first, end);
      first = chance = end;
      // The loop adds one again. Items behind the line's end are measured anew, because the first
      // of a line has no kerning.
      i = end - 1;
      pen = 0;
      continue;
    }
    pen += advance;
    if (item.breaksAfter) chance = i + 1;
  }
  close(first, items.size());
}

namespace {

Vector2 SizeOfLines(std::span<const TextLayout::Line> lines, float spacing) {
  Vector2 size;
  for (const auto& line : lines) {
    size.x = std::max(size.x, line.width);
    // Spacing counts from the second line on: three lines of 20 at 1.5 are 20 + 30 + 30 = 80 high.
    size.y += line.height * (&line == &lines.front() ? 1 : spacing);
  }
  return size;
}

}  // namespace

// Measures at full size, without shrinking or cutting. The last two widths are remembered and
// replaced in turn, so going back and forth between two breaks the text only once for each.
Vector2 TextLayout::Measure(float width) {
  for (const Measured& measured : _measured) {
    if (measured.width == width) return measured.size;
  }
  Break(width, 1, _draft);
  const Vector2 measured = SizeOfLines(_draft, wishes.lineSpacing);
  _measured[_nextMeasured] = {width, measured};
  _nextMeasured = 1 - _nextMeasured;
  return measured;
}

// Keeps what fits together with the dots: at width 10, with dots of 2 and letters of 3, two
// letters stay and the line is 8 wide. The end moves only past visible items, so no space stands
// before the dots. When nothing fits, the dots stand alone.
void TextLayout::Shorten(Line& line, float width, float factor) {
  line.isCut = true;
  const float dots = wishes.font ? wishes.font->For(kEllipsis).Advance(kEllipsis) * wishes.size * factor : 0;
  float pen = 0;
  std::size_t end = line.first;
  line.width = 0;
  for (std::size_t i = line.first; i < line.end; ++i) {
    const Item& item = items[i];
    pen += (item.advance + (i > line.first ? item.kerning : 0)) * SizeOf(item, factor);
    if (pen + dots > width + kSlack) break;
    if (item.isSpace) continue;
    end = i + 1;
    line.width = pen;
  }
  line.end = end;
  line.width += dots;
}

void TextLayout::Place() {
  const Vector2 room = wishes.rect.Size();
  // Leaves its result in `lines` and `size`, so the last call decides what is placed.
  const auto fits = [&](float factor) {
    Break(room.x, factor, lines);
    size = SizeOfLines(lines, wishes.lineSpacing);
    return size.x <= room.x + kSlack && size.y <= room.y + kSlack;
  };
  scale = 1;
  if (!fits(1) && wishes.overflow == Text::Overflow::Shrink && wishes.size > 0) {
    // Halves the range eight times: from a least factor of 0.25 up to 1, it ends within 0.75 / 256
    // of the largest that fits. The least one is taken even if it doesn't fit.
    float low = std::min(1.f, wishes.minSize / wishes.size), high = 1;
    for (int i = 0; i < 8; ++i) {
      const float middle = (low + high) / 2;
      (fits(middle) ? low : high) = middle;
    }
    scale = low;
    // The last try may have been a factor that was too large, so the lines are broken again.
    fits(scale);
  } else if (wishes.overflow == Text::Overflow::Ellipsis && (size.x > room.x + kSlack || size.y > room.y + kSlack)) {
    float height = 0;
    std::size_t kept = 0;
    for (; kept < lines.size(); ++kept) {
      height += lines[kept].height * (kept ? wishes.lineSpacing : 1);
      // The first line stays even when it is too high, so that something is seen.
      if (kept && height > room.y + kSlack) break;
    }
    const bool isCut = kept < lines.size();
    lines.resize(kept);
    for (Line& line : lines) {
      // The last kept line gets dots even when it fits, since text is missing after it. Others get
      // them only when too wide.
      if (line.width > room.x + kSlack || (isCut && &line == &lines.back())) Shorten(line, room.x, 1);
    }
    size = SizeOfLines(lines, wishes.lineSpacing);
  }

  const float free = room.y - size.y;
  const float share = wishes.verticalAlign == Text::VerticalAlign::Top      ? 0.f
                      : wishes.verticalAlign == Text::VerticalAlign::Middle ? 0.5f
                                                                            : 1.f;
  // With 100 of room, 60 of text and a share of 0.5, the text begins 20 below the top. When it is
  // too high, `free` is negative and the text stands out at the opposite side, or at both when
  // centred.
  float top = wishes.rect.Top() - free * share;
  placed.clear();
  for (Line& line : lines) {
    const float side = wishes.align == Text::Align::Left ? 0.f : wishes.align == Text::Align::Center ? 0.5f : 1.f;
    line.x = wishes.rect.x + (room.x - line.width) * side;
    // Closer or wider lines keep the first one in its place.
    const float height = line.height * (&line == &lines.front() ? 1 : wishes.lineSpacing);
    // A line of 20 at spacing 1.5 takes 30: its top lies 10 lower, and the next begins 30 below.
    line.top = top - (height - line.height);
    top -= height;
    PlaceLine(line);
  }
}

void TextLayout::PlaceMarks(std::size_t first) {
  for (std::size_t i = first; i < placed.size(); ++i) {
    // The dots of a line cut to nothing at the text's start have item -1, hence the lower bound.
    if (!items[std::size_t(std::max(placed[i].item, 0))].isMark) continue;
    int base = placed[i].item;
    while (base > 0 && items[std::size_t(base)].isMark) --base;
    for (std::size_t j = first; j < placed.size(); ++j) {
      if (placed[j].item != base || !placed[i].font) continue;
      // Puts the mark's middle over that of its letter: a letter at 10 with advance 8, and a mark
      // with middle 0.2 at size 20, give 10 + 4 - 4 = 10.
      placed[i].x = placed[j].x + placed[j].advance / 2 - placed[i].font->Middle(placed[i].glyph) * placed[i].size;
    }
  }
}

// Appends the line's glyphs from left to right. In mixed text ICU gives the order, which must see
// the whole paragraph, as a line alone could begin with the other script and get the wrong
// direction.
void TextLayout::PlaceLine(const Line& line) {
  const std::size_t count = line.end - line.first, start = placed.size();
  std::vector<int> visual;
  std::vector<bool> turned(isMixed ? count : 0);
  bool endsLeft = false;
  if (isMixed && !wishes.leftToRight && count) {
    UErrorCode error = U_ZERO_ERROR;
    const std::unique_ptr<UBiDi, CloseBidi> bidi(ubidi_open());
    // The direction is that of the whole paragraph.
    std::size_t head = line.first, end = line.end;
    while (head > 0 && !items[head - 1].isBreak) --head;
    while (end < items.size() && !items[end].isBreak) ++end;
    ubidi_setPara(bidi.get(), &order[head], int(end - head), UBIDI_DEFAULT_LTR, nullptr, &error);
    const std::unique_ptr<UBiDi, CloseBidi> part(ubidi_open());
    // `part` refers to `bidi`, which therefore has to live longer. Positions count from the
    // paragraph's start.
    ubidi_setLine(bidi.get(), int(line.first - head), int(line.end - head), part.get(), &error);
    visual.resize(count);
    ubidi_getVisualMap(part.get(), visual.data(), &error);
    // Without a map the line is placed in reading order.
    if (U_FAILURE(error)) visual.clear();
    endsLeft = ubidi_getParaLevel(bidi.get()) & 1;
    for (std::size_t i = 0; i < visual.size(); ++i) {
      // Odd levels run from right to left.
      if (!(ubidi_getLevelAt(part.get(), int(i)) & 1)) continue;
      turned[i] = true;
      Item& item = items[line.first + i];
      if (const auto mirrored = u_charMirror(UChar32(item.glyph)); item.font && item.font->Has(char32_t(mirrored))) {
        // Only the original character is mirrored, so that placing a line again doesn't flip it back.
        if (order[line.first + i] == item.glyph) item.glyph = char32_t(mirrored);
      }
    }
  }

  // y points up: with top 100, ascent 16 and height 20, the baseline is at 84 and the foot at 80.
  const float baseline = line.top - line.ascent, foot = line.top - line.height;
  float pen = line.x;
  const auto addDots = [&] {
    if (!line.isCut || !wishes.font) return;
    Font& font = wishes.font->For(kEllipsis);
    const float size = wishes.size * scale, advance = font.Advance(kEllipsis) * size;
    // The dots count as part of the last kept item, and their size is that of the text, not of a
    // style.
    placed.push_back({kEllipsis, &font, int(line.end) - 1, pen, baseline, size, advance, line.top, foot});
    pen += advance;
  };
  if (endsLeft) {
    addDots();
    // Spaces that hang over the line's end stand at its left.
    float hanging = 0;
    for (std::size_t i = line.end; i-- > line.first && items[i].isSpace;) {
      hanging += items[i].advance * SizeOf(items[i], scale);
    }
    // With a start at 50 and one hanging space of 5, the pen begins at 45 and the visible text at
    // 50, as Place meant it.
    pen -= hanging;
  }
  for (std::size_t i = 0; i < count; ++i) {
    const std::size_t index = line.first + (visual.empty() ? i : std::size_t(visual[i]));
    const Item& item = items[index];
    const float size = SizeOf(item, scale);
    if (visual.empty() && i) pen += item.kerning * size;
    const float advance = item.advance * size;
    const bool isTurned = isMixed && turned[index - line.first];
    placed.push_back({item.glyph, item.font, int(index), pen, baseline, size, advance, line.top, foot, isTurned});
    pen += advance;
  }
  if (!endsLeft) addDots();
  // Waits until the whole line is placed, because in turned text a letter comes after its marks.
  if (hasMarks) PlaceMarks(start);
}

}  // namespace Engine
