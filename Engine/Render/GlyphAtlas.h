#pragma once

#include <cstdint>
#include <span>

#include "Engine/Base/Math.h"

namespace Engine {

// Where a glyph's picture lies on a page.
struct GlyphPicture {
  unsigned page = 0;
  float u0 = 0, v0 = 0, u1 = 0, v1 = 0;
  float left = 0, top = 0;      // pixels from the pen to the upper left corner, y pointing up
  float width = 0, height = 0;  // pixels; 0 for a space
};

// The pages onto which fonts draw their glyphs. When there are too many they are begun anew between frames, and
// every place handed out before is void: Generation tells.
class GlyphAtlas {
 public:
  static constexpr int kPageSize = 1024;

  static std::uint32_t Generation();
  // Adds a glyph's picture, given as pixels of coverage row by row.
  static GlyphPicture Add(int width, int height, std::span<const std::uint8_t> coverage);
  // A page and a spot on it that is covered all over, for plain areas.
  static unsigned AnyPage();
  static Vector2 CoveredSpot() { return {1.5f / kPageSize, 1.5f / kPageSize}; }

  static void BeginFrame();
  static void Upload();
  static void Clear();
};

}  // namespace Engine
