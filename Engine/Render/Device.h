#pragma once

#include <array>
#include <cstdint>
#include <span>

#include "Engine/Base/Math.h"

namespace Engine {

struct Vertex {
  float x, y;  // pixels from the lower left corner
  float u, v;
  std::uint32_t color;  // RGBA bytes, colour multiplied by alpha
  // Bytes: saturation, white instead of the picture's colours, adding instead of covering, glyph page instead of
  // the picture.
  std::uint32_t effect;
  friend bool operator==(const Vertex&, const Vertex&) = default;
};

// A rectangle that cuts what is drawn, given in its own pixels around its centre.
struct Clip {
  Affine toClip;  // from the screen's pixels
  Vector2 half;
  float radius = 0;
  friend bool operator==(const Clip&, const Clip&) = default;
};

struct ClipSet {
  static constexpr int kMost = 4;
  std::array<Clip, kMost> clips;
  int count = 0;
  friend bool operator==(const ClipSet&, const ClipSet&) = default;
};

// Quads, four vertices each, that are drawn in one go.
struct Batch {
  int order = 0;
  std::uint32_t clipSet = 0;
  unsigned picture = 0, glyphs = 0;
  std::uint32_t first = 0, count = 0;
  friend bool operator==(const Batch&, const Batch&) = default;
};

// The graphics card, through OpenGL ES 2. Closed, it does nothing and hands out no handles.
class Device {
 public:
  static bool Open();  // needs a current GL context
  static void Close();
  static bool IsOpen();
  // A counter that goes up whenever a texture's content changes.
  static std::uint32_t Changes();

  // Mipmaps are generated too, unless the caller supplies them by SetSmaller: level 1 is half as large, and so on.
  static unsigned MakeTexture(int width, int height, const std::uint8_t* rgba, bool makesSmaller = true);
  static void SetSmaller(unsigned handle, int level, int width, int height, const std::uint8_t* rgba);
  static unsigned MakeGlyphPage(int size);
  static void UpdateGlyphPage(unsigned page, int width, int top, int height, const std::uint8_t* alpha);
  static void DeleteTexture(unsigned handle);
  static void ReadTexture(unsigned handle, int width, int height, std::uint8_t* rgba);
  static unsigned ScaleTexture(unsigned handle, int width, int height);

  // Frames are drawn into a picture of that size instead of the window.
  static void KeepFrames(int width, int height);
  static void DrawFrame(int width, int height, std::span<const Vertex> vertices, std::span<const Batch> batches,
                        std::span<const ClipSet> clipSets);
  static void ReadFrame(int width, int height, std::uint8_t* rgba);
};

}  // namespace Engine
