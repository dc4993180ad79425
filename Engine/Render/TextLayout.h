#pragma once

#include <string>
#include <vector>

#include "Engine/Render/Font.h"
#include "Engine/Render/RichText.h"
#include "Engine/UI/Text.h"

namespace Engine {

// A text broken into lines and placed, and the pictures of its glyphs for the place where it was last drawn.
struct TextLayout {
  // Everything that the layout depends on.
  struct Wishes {
    std::string text;
    Font* font = nullptr;
    std::uint64_t fontId = 0;
    float size = 0, minSize = 0, lineSpacing = 1;
    Text::Align align{};
    Text::VerticalAlign verticalAlign{};
    Text::Overflow overflow{};
    bool wraps = false, rich = false, leftToRight = false;
    Rect rect;

    bool IsSameText(const Wishes& other) const;
    bool operator==(const Wishes&) const = default;
  };

  // A character with its measures for a text size of 1.
  struct Item {
    char32_t glyph = 0;  // joined form; 0: shows nothing
    Font* font = nullptr;
    int style = 0, sprite = -1;
    float advance = 0, kerning = 0;  // to the character before
    bool heavier = false;
    bool isMark = false;  // stands above or below the character before
    bool isSpace = false, isBreak = false, breaksAfter = false;
  };
  struct Placed {
    char32_t glyph = 0;
    Font* font = nullptr;
    int item = 0;
    float x = 0, baseline = 0, size = 0, advance = 0;
    float lineTop = 0, lineFoot = 0;
    bool isRightToLeft = false;

    float Start() const { return isRightToLeft ? x + advance : x; }
    float End() const { return isRightToLeft ? x : x + advance; }
  };
  struct Line {
    std::size_t first = 0, end = 0;  // items
    float width = 0, height = 0, ascent = 0;
    float x = 0, top = 0;  // placed in the rectangle
    bool isCut = false;    // ends with an ellipsis
  };

  Wishes wishes;
  RichText rich;
  std::vector<Item> items;
  std::vector<char16_t> order;  // one unit for each item, for the order of mixed scripts
  bool isMixed = false, hasMarks = false;
  std::vector<Line> lines;
  std::vector<Placed> placed;
  Vector2 size;
  float scale = 1;  // below 1 when it was shrunk

  void Take(Wishes wanted);
  Vector2 Measure(float width);

  // ---- Pictures
  struct Glyph {
    unsigned page = 0;
    int placed = 0;
    Rect area;  // in the node's units
    float u0, v0, u1, v1;
  };
  enum Layer { Shadow, Outline, Face, LayerCount };
  std::vector<Glyph> glyphs[LayerCount];
  Affine drawnAt, preparedFor;
  std::uint32_t generation = 0;
  float outline = 0, shadowBlur = 0;
  Vector2 shadow;

 private:
  void Read();
  void Join();
  void Break(float width, float factor, std::vector<Line>& into) const;
  float SizeOf(const Item& item, float factor) const;
  void Shorten(Line& line, float width, float factor);
  void Place();
  void PlaceLine(const Line& line);
  void PlaceMarks(std::size_t first);

  struct Measured {
    float width = -1;
    Vector2 size;
  };
  Measured _measured[2];
  int _nextMeasured = 0;
  std::vector<Line> _draft;
};

}  // namespace Engine
