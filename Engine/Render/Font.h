#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Assets/Asset.h"
#include "Engine/Render/GlyphAtlas.h"

namespace Engine {

// A typeface. Glyphs it doesn't have come from the fallback fonts. Measures are for a text size of 1.
class Font : public Asset {
 public:
  // Reads a font file's bytes; none when they are no font.
  static Ref<Font> Load(std::string bytes, std::string name);

  // The font of texts that name none.
  static Font* Default();
  // Loads the usual fonts: Quicksand for texts that name none, Lato, Arabic and Hebrew behind it. A file that the
  // folder doesn't have is taken from the device's fonts.
  static void LoadUsual(const std::string& folder);
  // Loads ahead what drawing such a text needs. Without this the first one holds up its frame.
  static void Prepare(const char* text);
  static constexpr const char* kOtherScripts[] = {"中", "한", "ไทย", "हि", "😀"};

  Ref<Font> bold;  // for <b>; none: this one, made heavier

  struct Look {
    float pixels = 0;   // size on the screen
    float outline = 0;  // pixels; the glyph and its surrounding line in one
    float blur = 0;     // pixels, of soft shadows
    int phase = 0;      // quarters of a pixel to the right
    bool heavier = false;
  };

  ~Font() override;
  float Ascent() const;
  float Descent() const;  // positive
  bool Has(char32_t glyph) const;
  float Advance(char32_t glyph) const;
  float Middle(char32_t glyph) const;  // the middle of the drawn glyph, from the pen
  float Kerning(char32_t left, char32_t right) const;
  // A glyph's picture, drawn onto the atlas when first asked for. Its size can differ a little from the one wanted; `scale`
  // tells by how much to stretch it.
  const GlyphPicture& Picture(char32_t glyph, const Look& look, float& scale);

  // This font, the first fallback or the font of the device that has the glyph; this one when none does.
  Font& For(char32_t glyph);
  // What this font shows for a glyph that it doesn't have.
  static constexpr char32_t kBox = 0xFFFF;
  // The coloured picture of an emoji; none without a font for them.
  static Ref<Sprite> Emoji(const std::u32string& characters);

 private:
  struct Face;
  explicit Font(std::unique_ptr<Face> face);
  template <class Stream>
  static Ref<Font> Make(std::unique_ptr<Face> face, std::string name, Stream stream);
  std::unique_ptr<Face> _face;
};

}  // namespace Engine
