/*
 * Opens typefaces with SDL_ttf, measures their glyphs and draws them onto the shared atlas pages.
 * A font holds two handles on the same typeface: one stays at a fixed size for measures, which are
 * cached as fractions of the text size, the other is set anew for each glyph drawn. For picks the
 * font that has a glyph, from the font itself over the fallbacks to files of the device, and that
 * font then gives measures and pictures. Cached pictures hold for one generation of the atlas
 * only.
 */
#include "Engine/Render/Font.h"

#include <SDL_ttf.h>
#include <unicode/unistr.h>
#include <unicode/uscript.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <unordered_map>

#include "Engine/Base/Report.h"
#include "Engine/Data/Folders.h"
#include "Engine/Render/Device.h"
#include "Engine/Render/Texture.h"

namespace Engine {
namespace {

constexpr int kMeasured = 512;   // pixel size at which glyphs are measured
constexpr float kLargest = 200;  // largest pixel size at which glyphs are drawn
// Quarters of a pixel, as Look counts them. Equal to the finest oversampling, so that one phase is
// a shift by exactly one sample.
constexpr int kPhases = 4;

struct CloseFont {
  void operator()(TTF_Font* font) const { TTF_CloseFont(font); }
};
using Handle = std::unique_ptr<TTF_Font, CloseFont>;

// Takes over the stream: the 1 has SDL_ttf close it with the font, or at once when opening fails.
// A null stream gives an empty handle. Hinting is off because it fits outlines to the pixel grid
// of one size, while measures taken at 512 pixels have to hold for other sizes too.
Handle Open(SDL_RWops* stream, int size) {
  if (!TTF_WasInit()) TTF_Init();
  Handle font(stream ? TTF_OpenFontRW(stream, 1, size) : nullptr);
  if (font) TTF_SetFontHinting(font.get(), TTF_HINTING_NONE);
  return font;
}

// Where devices keep their fonts.
constexpr std::string_view kDeviceFonts[] = {"/system/fonts/", "/usr/share/fonts/truetype/noto/", "/usr/share/fonts/opentype/noto/",
                                             "/usr/share/fonts/truetype/wqy/"};

SDL_RWops* OpenDeviceFont(const std::string& file) {
  for (const auto folder : kDeviceFonts) {
    if (auto* stream = SDL_RWFromFile((std::string(folder) + file).c_str(), "rb")) return stream;
  }
  return nullptr;
}

// Files that may have a glyph which came with none of the game's fonts.
std::vector<std::string> DeviceFontsFor(char32_t glyph) {
  UErrorCode error = U_ZERO_ERROR;
  const auto script = uscript_getScript(UChar32(glyph), &error);
  std::string name = U_SUCCESS(error) ? uscript_getName(script) : "";
  std::erase(name, '_');
  std::vector<std::string> files;
  // Common and inherited are the lowest script codes and belong to no single script, so such
  // glyphs are looked for in the symbol fonts.
  if (script > USCRIPT_INHERITED) files = {"NotoSans" + name + "-Regular.ttf", "NotoSans" + name + "-VF.ttf"};
  else files = {"NotoSansSymbols-Regular.ttf", "NotoSansSymbols-Regular-Subsetted.ttf", "NotoSansSymbols2-Regular.ttf"};
  for (const auto* file :
       {"NotoSans-Regular.ttf", "NotoSansCJK-Regular.ttc", "DroidSansFallback.ttf", "wqy-microhei.ttc", "NotoSansMath-Regular.ttf"}) {
    files.emplace_back(file);
  }
  return files;
}

// Glyphs are drawn this much larger and then averaged: that gives fractional sizes, places and outlines.
int Oversampling(float pixels) { return pixels <= 48 ? 4 : pixels <= 96 ? 2 : 1; }

struct Coverage {
  int width = 0, height = 0;
  std::vector<std::uint8_t> values;
};

// Three passes of a running average come close to a soft bell.
void Blur(Coverage& coverage, int radius) {
  // Each pass reads from a copy of the line, since the averages overwrite values that are still
  // needed. The running sum covers i - radius to i + radius, and what lies outside the line counts
  // as 0. With radius 1 a lone 90 becomes 30, 30, 30.
  const auto pass = [&](int lines, int length, int lineStep, int step) {
    std::vector<std::uint8_t> line(std::size_t(length), 0);
    const int window = radius * 2 + 1;
    for (int l = 0; l < lines; ++l) {
      std::uint8_t* at = &coverage.values[std::size_t(l) * lineStep];
      for (int i = 0; i < length; ++i) line[std::size_t(i)] = at[std::size_t(i) * step];
      int sum = 0;
      for (int i = 0; i < std::min(radius, length); ++i) sum += line[std::size_t(i)];
      for (int i = 0; i < length; ++i) {
        if (i + radius < length) sum += line[std::size_t(i + radius)];
        if (i - radius > 0) sum -= line[std::size_t(i - radius - 1)];
        at[std::size_t(i) * step] = std::uint8_t(sum / window);
      }
    }
  };
  for (int i = 0; i < 3; ++i) {
    // Averaging along rows and then along columns amounts to a square window, at a cost that
    // doesn't grow with the radius.
    pass(coverage.height, coverage.width, coverage.width, 1);
    pass(coverage.width, coverage.height, 1, coverage.width);
  }
}

// Default and For hand out bare pointers and references to these fonts, so the Refs here must
// outlive their use.
Ref<Font> usual;
std::vector<Ref<Font>> fallbacks;
std::map<std::string, Ref<Font>> deviceFonts;  // none for files that aren't there

}  // namespace

// What a font keeps behind its header: the open handles and the caches. bytes has to stand before
// the handles, so that it is destroyed after them: SDL reads a font in memory in place and makes
// no copy.
struct Font::Face {
  struct Glyph {
    bool exists = false;
    float advance = 0, middle = 0;
  };
  struct Drawn {
    GlyphPicture picture;
    float scale = 1;
  };

  std::string bytes;
  Handle measuring, drawing;
  // The atlas generation to which the pictures in drawn belong. The atlas starts at 1, so 0
  // matches none.
  std::uint32_t generation = 0;
  std::unordered_map<char32_t, Glyph> glyphs;
  std::unordered_map<std::uint64_t, float> kernings;
  std::unordered_map<std::uint64_t, Drawn> drawn;

  // Missing glyphs are cached too, with exists false and measures of 0. kBox counts as existing
  // without asking the font. The reference stays valid while more glyphs are added, since an
  // unordered_map doesn't move its entries.
  const Glyph& Find(char32_t code) {
    const auto [found, isNew] = glyphs.try_emplace(code);
    if (isNew && (code == kBox || TTF_GlyphIsProvided32(measuring.get(), code))) {
      int advance = 0, left = 0, right = 0;
      TTF_GlyphMetrics32(measuring.get(), code, &left, &right, nullptr, nullptr, &advance);
      found->second = {true, float(advance) / kMeasured, float(left + right) / 2 / kMeasured};
    }
    return found->second;
  }

  int Width(std::u16string_view text) const {
    std::u16string whole(text);
    int width = 0;
    TTF_SizeUNICODE(measuring.get(), reinterpret_cast<const Uint16*>(whole.c_str()), &width, nullptr);
    return width;
  }

  Drawn Draw(char32_t code, const Look& look);
};

Font::Font(std::unique_ptr<Face> face) : _face(std::move(face)) { EndWithLastRef(); }
Font::~Font() = default;

Ref<Font> Font::Load(std::string bytes, std::string name) {
  auto face = std::make_unique<Face>();
  face->bytes = std::move(bytes);
  return Make(std::move(face), std::move(name), [](Face& into) { return SDL_RWFromConstMem(into.bytes.data(), int(into.bytes.size())); });
}

// Asks for the stream twice, because each handle reads and closes its own. Without both handles
// there is no font, which is also how a missing device file ends: its stream is null.
template <class Stream>
Ref<Font> Font::Make(std::unique_ptr<Face> face, std::string name, Stream stream) {
  face->measuring = Engine::Open(stream(*face), kMeasured);
  face->drawing = Engine::Open(stream(*face), kMeasured);
  if (!face->measuring || !face->drawing) return nullptr;
  const Ref<Font> font = new Font(std::move(face));
  font->name = std::move(name);
  return font;
}

Font* Font::Default() { return usual.Get(); }

void Font::LoadUsual(const std::string& folder) {
  const auto load = [&](const std::string& family, const std::string& file) {
    for (const auto& path : {folder + "/" + file, "/usr/share/fonts/truetype/" + family + "/" + file}) {
      auto bytes = ReadFile(path);
      if (const Ref<Font> font = bytes ? Load(std::move(*bytes), file) : nullptr) return font;
    }
    ReportError("The font " + file + " is missing");
    return Ref<Font>();
  };
  usual = load("quicksand", "Quicksand-Medium.ttf");
  if (usual) usual->bold = load("quicksand", "Quicksand-Bold.ttf");
  fallbacks = {load("lato", "Lato-Regular.ttf"), load("noto", "NotoSansArabic-Regular.ttf"), load("noto", "NotoSansHebrew-Regular.ttf")};
}

float Font::Ascent() const { return float(TTF_FontAscent(_face->measuring.get())) / kMeasured; }
float Font::Descent() const { return -float(TTF_FontDescent(_face->measuring.get())) / kMeasured; }
bool Font::Has(char32_t glyph) const { return _face->Find(glyph).exists; }
float Font::Advance(char32_t glyph) const { return _face->Find(glyph).advance; }

float Font::Middle(char32_t glyph) const { return _face->Find(glyph).middle; }

float Font::Kerning(char32_t left, char32_t right) const {
  // Only these glyphs are kerned: other scripts have no such pairs, and neither has a space.
  constexpr char32_t kFirst = 0x21, kLast = 0x24f;
  if (left < kFirst || right < kFirst || left > kLast || right > kLast) return 0;
  // A new entry starts at 0 and stays so if the font lacks either glyph.
  const auto [found, isNew] = _face->kernings.try_emplace(std::uint64_t(left) << 32 | right);
  if (isNew && Has(left) && Has(right)) {
    // The pair's own table isn't read by every font engine; the width of a shaped text always tells. Spaces keep
    // overhanging glyphs out of the measure.
    const char16_t pair[] = {u' ', char16_t(left), char16_t(right), u' ', 0};
    const char16_t alone[] = {u' ', char16_t(right), u' ', 0};
    // Both widths hold the two spaces and the right glyph, so their difference is the left advance
    // plus the kerning. With widths of 700 and 420 and a left advance of 0.5625 the result is 280
    // / 512 - 0.5625, about -0.016.
    found->second = float(_face->Width(pair) - _face->Width(alone)) / kMeasured - Advance(left);
  }
  return found->second;
}

Font& Font::For(char32_t glyph) {
  if (Has(glyph)) return *this;
  for (const auto& font : fallbacks) {
    if (font && font->Has(glyph)) return *font;
  }
  for (const auto& file : DeviceFontsFor(glyph)) {
    // The map keeps null for a file that couldn't be opened, so the folders are searched for each
    // name once.
    const auto [known, isNew] = deviceFonts.try_emplace(file);
    // Device fonts are opened only when needed: some are 20 MB.
    if (isNew) known->second = Make(std::make_unique<Face>(), file, [&](Face&) { return OpenDeviceFont(file); });
    if (known->second && known->second->Has(glyph)) return *known->second;
  }
  return *this;
}

Ref<Sprite> Font::Emoji(const std::u32string& characters) {
  constexpr std::size_t kMostKept = 200;
  static const Handle font = Engine::Open(OpenDeviceFont("NotoColorEmoji.ttf"), kMeasured);
  static std::map<std::u32string, Ref<Sprite>> drawn;
  // Needs at least one character; the first one alone decides whether to go on.
  if (!font || !TTF_GlyphIsProvided32(font.get(), characters.front())) return nullptr;
  if (drawn.size() > kMostKept) drawn.clear();  // labels hold on to the sprites that they show
  auto& sprite = drawn[characters];
  // A cached sprite has no texture any more once the screen was closed.
  if (sprite && (sprite->texture->handle || !Device::IsOpen())) return sprite;
  std::string text;
  icu::UnicodeString::fromUTF32(reinterpret_cast<const UChar32*>(characters.data()), int(characters.size())).toUTF8String(text);
  SDL_Surface* surface = TTF_RenderUTF8_Blended(font.get(), text.c_str(), {255, 255, 255, 255});
  auto picture = surface ? TakePicture(*surface) : std::nullopt;
  SDL_FreeSurface(surface);
  if (picture) AddSmaller(*picture);  // the first mipmaps that a driver makes itself may take 100 ms
  return sprite = picture ? MakeSprite(*MakeTexture(*picture)) : nullptr;
}

const GlyphPicture& Font::Picture(char32_t glyph, const Look& look, float& scale) {
  // Must come before the lookup: once the atlas was cleared, the cached places lie on pages that
  // are gone.
  if (_face->generation != GlyphAtlas::Generation()) {
    _face->generation = GlyphAtlas::Generation();
    _face->drawn.clear();
  }
  const float pixels = std::clamp(look.pixels, 1.f, kLargest);
  // Outline and blur shrink along with the glyph, as the caller stretches the whole picture: 300
  // pixels are drawn at 200 with two thirds of the outline, and scale becomes 1.5.
  const float shrunk = look.pixels > 0 ? pixels / look.pixels : 1;
  const int fine = Oversampling(pixels);
  // At most 200, since the finer steps end at 48 * 4 and 96 * 2, both 192. That fits the 10 bits
  // which the key has for it.
  const auto size = std::uint64_t(std::lround(pixels * float(fine)));
  const auto outline = std::uint64_t(std::clamp(std::lround(look.outline * shrunk * float(fine)), 0l, 255l));
  const auto blur = std::uint64_t(std::clamp(std::lround(look.blur * shrunk), 0l, 31l));
  const auto phase = std::uint64_t(fine == kPhases ? look.phase : 0);
  // The parts must not overlap: 21 bits for the glyph, 10 for the size, 8 for the outline, 5 for
  // the blur, 2 for the phase and 1 for heavier. The oversampling belongs to the key because a
  // size of 192 may be 48 pixels at 4 samples or 96 pixels at 2.
  const std::uint64_t key =
      glyph | size << 21 | outline << 31 | blur << 39 | phase << 44 | std::uint64_t(look.heavier) << 46 | std::uint64_t(fine) << 47;
  const auto found = _face->drawn.find(key);
  // Draw gets the rounded values instead of look's own, so that a picture doesn't depend on which
  // look asked first for its key.
  auto& drawn = found != _face->drawn.end() ? found->second
                                            : _face->drawn
                                                  .emplace(key, _face->Draw(glyph, {float(size) / float(fine), float(outline) / float(fine),
                                                                                    float(blur), int(phase), look.heavier}))
                                                  .first->second;
  scale = look.pixels / drawn.scale;
  return drawn.picture;
}

Font::Face::Drawn Font::Face::Draw(char32_t code, const Look& look) {
  const int fine = Oversampling(look.pixels);
  const int outline = int(std::lround(look.outline * float(fine)));
  // All drawings of this font share the handle, so size, style and outline are set each time
  // before anything is measured or rendered.
  TTF_Font* font = drawing.get();
  TTF_SetFontSize(font, int(std::lround(look.pixels * float(fine))));
  TTF_SetFontStyle(font, look.heavier ? TTF_STYLE_BOLD : TTF_STYLE_NORMAL);
  TTF_SetFontOutline(font, outline);

  Drawn result{.scale = look.pixels};
  int minX = 0, maxY = 0;
  // A glyph that can't be measured or rendered gives an empty picture, which Picture caches as
  // well.
  if (TTF_GlyphMetrics32(font, code, &minX, nullptr, nullptr, &maxY, nullptr) != 0) return result;
  SDL_Surface* surface = TTF_RenderGlyph32_Blended(font, code, {255, 255, 255, 255});
  if (!surface) return result;
  // Where the pen stood in the picture.
  const int penX = std::max(0, -minX) + outline;
  // A glyph that rises above the ascent makes the picture higher: with no outline, an ascent of 40
  // and a top of 44, the baseline is at row 44.
  const int ascent = TTF_FontAscent(font), baseline = ascent + std::max(0, maxY - ascent) - outline;

  const auto rowAt = [surface](int y) {
    return reinterpret_cast<const std::uint32_t*>(static_cast<const std::uint8_t*>(surface->pixels) + std::size_t(y) * surface->pitch);
  };
  const auto isClear = [](std::uint32_t pixel) { return pixel >> 24 == 0; };
  int left = surface->w, right = 0, top = surface->h, bottom = 0;
  for (int y = 0; y < surface->h; ++y) {
    const std::uint32_t* row = rowAt(y);
    int first = 0, end = surface->w;
    while (first < end && isClear(row[first])) ++first;
    if (first == end) continue;
    while (end > right && isClear(row[end - 1])) --end;
    left = std::min(left, first);
    right = std::max(right, end);
    top = std::min(top, y);
    bottom = y + 1;
  }
  if (left < right) {
    // Pixels of the screen that the glyph touches, counted from the pen, y pointing down, and a clear edge around
    // them for when it is drawn turned or between pixels.
    const auto down = [fine](int value) { return int(std::floor(float(value) / float(fine))); };
    // Each of the three blur passes spreads the glyph by blur pixels, hence the threefold edge;
    // with less, the shadow would be cut off.
    const int shift = look.phase * fine / kPhases, blur = int(look.blur), edge = std::max(1, blur * 3);
    // down rounds to the left and not towards 0, so a sample at -1 falls into pixel -1. At 4
    // samples per pixel, ink from 8 up to 28 with the pen at 8 and no shift covers pixels 0 to 4;
    // with an edge of 1, x0 is -1 and x1 is 6.
    const int x0 = down(left - penX + shift) - edge, x1 = down(right - 1 - penX + shift) + 1 + edge;
    const int y0 = down(top - baseline) - edge, y1 = down(bottom - 1 - baseline) + 1 + edge;
    Coverage coverage{x1 - x0, y1 - y0, {}};
    std::vector<std::uint32_t> sums(std::size_t(coverage.width) * coverage.height);
    std::vector<int> columns;
    for (int x = left; x < right; ++x) columns.push_back(down(x - penX + shift) - x0);
    for (int y = top; y < bottom; ++y) {
      const std::uint32_t* pixels = rowAt(y) + left;
      std::uint32_t* row = &sums[std::size_t(down(y - baseline) - y0) * coverage.width];
      for (const int column : columns) row[column] += *pixels++ >> 24;
    }
    coverage.values.resize(sums.size());
    const auto cells = std::uint32_t(fine * fine);
    // Half the divisor is added to round to the nearest: 16 full samples give (4080 + 8) / 16 =
    // 255.
    std::ranges::transform(sums, coverage.values.begin(), [cells](std::uint32_t sum) { return std::uint8_t((sum + cells / 2) / cells); });
    if (blur) Blur(coverage, blur);
    result.picture = GlyphAtlas::Add(coverage.width, coverage.height, coverage.values);
    result.picture.left = float(x0);
    // y0 counts down from the baseline, while a picture's top counts up.
    result.picture.top = float(-y0);
  }
  SDL_FreeSurface(surface);
  return result;
}

}  // namespace Engine
