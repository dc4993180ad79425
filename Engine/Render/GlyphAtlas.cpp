/*
 * Packs glyph pictures onto square pages, which exist both in memory and as textures of the
 * device. Add writes to memory and widens the page's range of changed rows; Upload sends those
 * rows, so it has to run after the last Add of a frame and before drawing. Clear deletes the pages
 * and raises the generation, by which holders of a GlyphPicture learn that its place is void.
 */
#include "Engine/Render/GlyphAtlas.h"

#include <algorithm>
#include <memory>
#include <vector>

#include "Engine/Render/Device.h"

namespace Engine {
namespace {

constexpr int kSize = GlyphAtlas::kPageSize;
constexpr int kGap = 1;
constexpr std::size_t kMostPages = 6;

struct Shelf {
  int top, height, used;
};

struct Page {
  unsigned handle = Device::MakeGlyphPage(kSize);
  std::vector<std::uint8_t> coverage = std::vector<std::uint8_t>(std::size_t(kSize) * kSize);
  std::vector<Shelf> shelves;
  int used = 0;                            // rows
  int changedFrom = 0, changedTo = kSize;  // rows; a new page is cleared by its first upload

  Page() {
    // The block that CoveredSpot points to. 1.5 is the middle of its centre pixel, so filtering
    // between neighbours still reads full coverage.
    for (int y = 0; y < 3; ++y) std::fill_n(&coverage[std::size_t(y) * kSize], 3, std::uint8_t(255));
    shelves.push_back({0, 3 + kGap, 3 + kGap});
    used = 3 + kGap;
  }
  ~Page() { Device::DeleteTexture(handle); }
  Page(const Page&) = delete;
  Page& operator=(const Page&) = delete;

  // Takes the lowest shelf that suits, or opens a new one below the others; a height of 12 goes on
  // shelves of 12 to 18 rows. When it returns false the page is unchanged.
  bool Place(int width, int height, int& x, int& y) {
    Shelf* best = nullptr;
    for (Shelf& shelf : shelves) {
      // A low glyph on a high shelf would waste the page.
      if (shelf.height < height || shelf.height > height + height / 3 + 2 || shelf.used + width > kSize) continue;
      if (!best || shelf.height < best->height) best = &shelf;
    }
    if (!best) {
      if (used + height > kSize || width > kSize) return false;
      shelves.push_back({used, height, 0});
      used += height;
      best = &shelves.back();
    }
    x = best->used;
    y = best->top;
    best->used += width;
    return true;
  }
};

std::vector<std::unique_ptr<Page>>& Pages() {
  static std::vector<std::unique_ptr<Page>> pages;
  return pages;
}
std::uint32_t generation = 1;

}  // namespace

std::uint32_t GlyphAtlas::Generation() { return generation; }

GlyphPicture GlyphAtlas::Add(int width, int height, std::span<const std::uint8_t> coverage) {
  auto& pages = Pages();
  int x = 0, y = 0;
  // Place reserves the room as it answers, so the search has to stop at the first page that says
  // yes. The gap keeps neighbours from bleeding into each other.
  const auto place = [&](const auto& page) { return page->Place(width + kGap, height + kGap, x, y); };
  auto found = std::ranges::find_if(pages, place);
  if (found == pages.end()) {
    pages.push_back(std::make_unique<Page>());
    found = pages.end() - 1;
    // Not even an empty page has room for it, so the picture stays empty.
    if (!place(*found)) return {};
  }
  Page& page = **found;
  for (int row = 0; row < height; ++row) {
    std::copy_n(&coverage[std::size_t(row) * width], width, &page.coverage[std::size_t(y + row) * kSize + x]);
  }
  page.changedFrom = std::min(page.changedFrom, y);
  page.changedTo = std::max(page.changedTo, y + height);
  constexpr float texel = 1.f / kSize;
  return {.page = page.handle,
          .u0 = float(x) * texel,
          .v0 = float(y) * texel,
          .u1 = float(x + width) * texel,
          .v1 = float(y + height) * texel,
          .width = float(width),
          .height = float(height)};
}

unsigned GlyphAtlas::AnyPage() {
  if (Pages().empty()) Pages().push_back(std::make_unique<Page>());
  return Pages().front()->handle;
}

void GlyphAtlas::BeginFrame() {
  if (Pages().size() > kMostPages) Clear();
}

void GlyphAtlas::Upload() {
  for (const auto& page : Pages()) {
    if (page->changedFrom >= page->changedTo) continue;
    Device::UpdateGlyphPage(page->handle, kSize, page->changedFrom, page->changedTo - page->changedFrom,
                            &page->coverage[std::size_t(page->changedFrom) * kSize]);
    // An empty range, which the next Add replaces through its min and max.
    page->changedFrom = kSize;
    page->changedTo = 0;
  }
}

void GlyphAtlas::Clear() {
  Pages().clear();
  ++generation;
}

}  // namespace Engine
