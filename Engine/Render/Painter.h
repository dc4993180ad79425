#pragma once

#include <array>
#include <span>
#include <vector>

#include "Engine/Render/Device.h"
#include "Engine/Render/Texture.h"

namespace Engine {

class Material;

// What graphics draw with. Positions are those of the graphic's node: about its pivot, y pointing up.
class Painter {
 public:
  struct Corner {
    Vector2 at;
    Vector2 uv;  // fractions of the texture, y pointing down
    Color color;
  };
  using Quad = std::array<Corner, 4>;  // in order around

  void Fill(const Rect& area, Color color);
  // The whole sprite, stretched.
  void Draw(const Sprite& sprite, const Rect& area, Color color);
  // A grid of cells over a texture: columns from left, rows from the top. Outer edges are smooth when turned.
  void Grid(Texture* texture, std::span<const float> x, std::span<const float> u, std::span<const float> y, std::span<const float> v,
            Color color);
  // Any quad; without a texture it is plain.
  void Draw(Texture* texture, const Quad& quad);
  void DrawGlyph(unsigned page, const Quad& quad);

  // Whether any part of the area would be seen.
  bool IsVisible(const Rect& area) const;
  // The placement from the node's space to the screen's pixels.
  const Affine& Placement() const { return _placement; }

  // ---- The frame, used by Screen and the walk over the scene
  void Begin(Vector2 pixels, float pixelsPerUnit, Detail::Pictures pictures = Detail::Pictures::AsTheyCome);
  // Sorts what was painted, lowest order first. False when it looks the same as the time before.
  bool Finish();
  void DrawFrame() const;
  void Place(const Affine& toWorld, Color tint, Material* material);
  int Order() const { return _order; }
  void SetOrder(int order) { _order = order; }

  struct Cut {
    std::uint32_t clipSet = 0;
    Rect bounds;  // pixels
  };
  const Cut& GetCut() const { return _cut; }
  void SetCut(const Cut& cut) { _cut = cut; }
  void AddMask(const Affine& toWorld, const Rect& area, float radius);

  // Whether something was left out because its picture isn't ready yet.
  bool LacksPictures() const { return _lacksPictures; }
  std::size_t QuadCount() const { return _now.vertices.size() / 4; }

 private:
  enum class Source { Picture, Glyphs };
  void Emit(Source source, unsigned handle, const Quad& quad);
  std::uint32_t Pack(Color color) const;
  std::uint32_t PackTinted(Color color) const { return Pack(color * _tint); }
  Vertex* Allocate(Source source, unsigned handle);

  struct Frame {
    std::vector<Vertex> vertices;
    std::vector<Batch> batches;
    std::vector<ClipSet> clipSets;
    Vector2 pixels;
    std::uint32_t textures = 0;  // Device::Changes
    friend bool operator==(const Frame&, const Frame&) = default;
  } _now, _before;

  Detail::Pictures _pictures = Detail::Pictures::AsTheyCome;
  bool _lacksPictures = false;
  float _pixelsPerUnit = 1;
  Affine _placement;
  Color _tint;
  std::uint32_t _effect = 0;
  int _order = 0;
  Cut _cut;
};

}  // namespace Engine
