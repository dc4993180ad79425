#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

struct SDL_Surface;

namespace Engine {

// Pixels in memory: RGBA with the colour multiplied by alpha, top row first.
struct Picture {
  int width = 0, height = 0;
  std::vector<std::uint8_t> pixels;
  std::vector<Picture> smaller;  // mipmaps, each half as large, down to one pixel; may be empty

  Picture() = default;
  Picture(int width, int height) : width(width), height(height), pixels(std::size_t(width) * height * 4) {}
  std::uint8_t* At(int x, int y) { return &pixels[(std::size_t(y) * width + x) * 4]; }
  const std::uint8_t* At(int x, int y) const { return &pixels[(std::size_t(y) * width + x) * 4]; }
};

struct PictureSize {
  int width = 0, height = 0;
};
// The size that the first two kilobytes of a PNG or JPEG file tell; nothing when they don't.
std::optional<PictureSize> ReadSize(std::string_view head);

// Takes the colours of a surface, which aren't multiplied by alpha yet.
std::optional<Picture> TakePicture(SDL_Surface& surface);
// Decodes PNG or JPEG; nothing when the bytes are no picture.
std::optional<Picture> DecodePicture(std::span<const std::uint8_t> bytes);
// Makes the mipmaps. Left to the graphics driver, this may take the main thread longer than a frame.
void AddSmaller(Picture& picture);
std::vector<std::uint8_t> EncodePng(const Picture& picture);
std::vector<std::uint8_t> EncodeJpeg(const Picture& picture, int quality = 75);

}  // namespace Engine
