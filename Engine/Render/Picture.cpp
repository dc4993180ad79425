/*
 * Turns PNG and JPEG bytes into pictures and pictures back into such bytes, with SDL surfaces in
 * between. Pictures hold colour multiplied by alpha while the files and surfaces hold it straight,
 * so TakePicture multiplies on the way in and Encode divides in a copy on the way out. Decoding
 * runs from DecodePicture through SDL_image to TakePicture; both encoders share Encode, which
 * catches the output in a Sink. ReadSize gets a size from the file's head without decoding, and
 * AddSmaller builds mipmaps from a finished picture.
 */
#include "Engine/Render/Picture.h"

#include <SDL.h>
#include <SDL_image.h>

#include <memory>

namespace Engine {
namespace {

struct FreeSurface {
  void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

// Graphics cards of phones take no larger ones.
constexpr int kLargestSide = 8192;

// A writable stream over a growing buffer, which the encoders write to.
struct Sink {
  std::vector<std::uint8_t> bytes;
  // May lie past the end after a seek; the next write then fills the gap with zeros.
  std::size_t at = 0;

  static Sink& Of(SDL_RWops* stream) { return *static_cast<Sink*>(stream->hidden.unknown.data1); }
  static Sint64 Size(SDL_RWops* stream) { return Sint64(Of(stream).bytes.size()); }
  // Gives the new position, or -1 for one before the start, which leaves the old position in
  // place.
  static Sint64 Seek(SDL_RWops* stream, Sint64 offset, int from) {
    Sink& sink = Of(stream);
    const Sint64 base = from == RW_SEEK_SET ? 0 : Sint64(from == RW_SEEK_CUR ? sink.at : sink.bytes.size());
    if (base + offset < 0) return -1;
    sink.at = std::size_t(base + offset);
    return Sint64(sink.at);
  }
  static std::size_t Read(SDL_RWops*, void*, std::size_t, std::size_t) { return 0; }
  // Overwrites in place and grows just by what sticks out: with 10 bytes and `at` 8, writing 4
  // makes 12.
  static std::size_t Write(SDL_RWops* stream, const void* data, std::size_t size, std::size_t count) {
    Sink& sink = Of(stream);
    const auto* from = static_cast<const std::uint8_t*>(data);
    const std::size_t length = size * count;
    if (sink.bytes.size() < sink.at + length) sink.bytes.resize(sink.at + length);
    std::copy(from, from + length, sink.bytes.begin() + std::ptrdiff_t(sink.at));
    sink.at += length;
    return count;
  }
  // Frees the stream alone. The sink belongs to Encode, so its bytes are still there once the
  // encoder has closed the stream.
  static int Close(SDL_RWops* stream) {
    SDL_FreeRW(stream);
    return 0;
  }
};

// `save` gets the surface and the stream, must close the stream, and returns 0 on success. A
// failure gives an empty vector.
template <class Save>
std::vector<std::uint8_t> Encode(const Picture& picture, Save save) {
  Picture straight = picture;
  for (std::size_t i = 0; i < straight.pixels.size(); i += 4) {
    std::uint8_t* p = &straight.pixels[i];
    // Alpha 0 would divide by zero, and 255 changes nothing.
    if (p[3] == 0 || p[3] == 255) continue;
    // Half the divisor is added to round to nearest: 64 at alpha 128 gives (16320 + 64) / 128 =
    // 128. The cap is for colours larger than their alpha, which would overflow the byte.
    for (int c = 0; c < 3; ++c) p[c] = std::uint8_t(std::min(255, (p[c] * 255 + p[3] / 2) / p[3]));
  }
  // The surface borrows the pixels of `straight`, which therefore has to outlive it.
  const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(straight.pixels.data(), straight.width, straight.height, 32, straight.width * 4,
                                                           SDL_PIXELFORMAT_RGBA32));
  Sink sink;
  SDL_RWops* stream = SDL_AllocRW();
  if (!surface || !stream) return {};
  stream->type = SDL_RWOPS_UNKNOWN;
  stream->size = Sink::Size;
  stream->seek = Sink::Seek;
  stream->read = Sink::Read;
  stream->write = Sink::Write;
  stream->close = Sink::Close;
  stream->hidden.unknown.data1 = &sink;
  if (save(surface.get(), stream) != 0) return {};
  return std::move(sink.bytes);
}

}  // namespace

std::optional<PictureSize> ReadSize(std::string_view head) {
  const auto number = [head](std::size_t at, std::size_t bytes) {
    int value = 0;
    // Most significant byte first, as both formats store numbers. Without the cast, bytes from
    // 0x80 up could count as negative. Four bytes with the top bit set end up below zero, which
    // `fits` turns down.
    for (std::size_t i = 0; i < bytes; ++i) value = value << 8 | static_cast<std::uint8_t>(head[at + i]);
    return value;
  };
  const auto sized = [](int width, int height) -> std::optional<PictureSize> {
    const auto fits = [](int side) { return side > 0 && side <= kLargestSide; };
    return fits(width) && fits(height) ? std::optional(PictureSize{width, height}) : std::nullopt;
  };
  if (head.size() >= 24 && head.substr(1, 3) == "PNG") return sized(number(16, 4), number(20, 4));
  // A JPEG file is a series of segments that give their length; some of them give the picture's size.
  for (std::size_t at = 2; at + 9 <= head.size() && number(at, 1) == 0xff; at += 2 + std::size_t(number(at + 2, 2))) {
    // Height comes before width here. The loop's step adds 2 for the marker to a length that
    // counts its own two bytes: a segment at 2 with length 16 leads to 20.
    if (const int part = number(at + 1, 1); part >= 0xc0 && part <= 0xc2) return sized(number(at + 7, 2), number(at + 5, 2));
  }
  return {};
}

std::optional<Picture> TakePicture(SDL_Surface& taken) {
  const bool isSuited = taken.format->format == SDL_PIXELFORMAT_RGBA32;
  // Holds a surface just when one had to be converted, and frees it; `taken` stays the caller's.
  const Surface converted(isSuited ? nullptr : SDL_ConvertSurfaceFormat(&taken, SDL_PIXELFORMAT_RGBA32, 0));
  const SDL_Surface* surface = isSuited ? &taken : converted.get();
  if (!surface) return {};
  Picture picture(surface->w, surface->h);
  for (int y = 0; y < picture.height; ++y) {
    // Rows may be padded, so the pitch counts and not width times 4.
    const auto* from = static_cast<const std::uint8_t*>(surface->pixels) + std::size_t(y) * surface->pitch;
    std::uint8_t* to = picture.At(0, y);
    for (int x = 0; x < picture.width; ++x, from += 4, to += 4) {
      const unsigned alpha = from[3];
      for (int c = 0; c < 3; ++c) {
        // Divides by 255 with rounding, using shifts: 200 at alpha 128 gives 25728, then (25728 +
        // 100) >> 8 = 100. Full colour at full alpha stays 255.
        const unsigned product = from[c] * alpha + 128;
        to[c] = std::uint8_t((product + (product >> 8)) >> 8);
      }
      to[3] = std::uint8_t(alpha);
    }
  }
  return picture;
}

std::optional<Picture> DecodePicture(std::span<const std::uint8_t> bytes) {
  if (bytes.empty()) return {};
  SDL_RWops* stream = SDL_RWFromConstMem(bytes.data(), int(bytes.size()));
  if (!stream) return {};
  // Both checks put the stream back to where it was, so loading starts at the first byte.
  const bool isPng = IMG_isPNG(stream), isKnown = isPng || IMG_isJPG(stream);
  if (!isKnown) {
    SDL_RWclose(stream);
    return {};
  }
  // The 1 has SDL_image close the stream, even on failure; that's why just the branch above closes
  // it by hand.
  const Surface decoded(IMG_LoadTyped_RW(stream, 1, isPng ? "PNG" : "JPG"));
  if (!decoded || decoded->w > kLargestSide || decoded->h > kLargestSide) return {};
  return TakePicture(*decoded);
}

void AddSmaller(Picture& picture) {
  picture.smaller.clear();
  // Halves until both sides are 1, rounding down: 5x3 gives 2x1, then 1x1.
  for (int width = picture.width, height = picture.height; width > 1 || height > 1;) {
    const Picture& from = picture.smaller.empty() ? picture : picture.smaller.back();
    // A side of one pixel has no neighbour, so its offset is 0 and the same pixel counts twice.
    const int right = width > 1 ? 4 : 0, below = height > 1 ? width * 4 : 0;
    Picture half(std::max(1, width / 2), std::max(1, height / 2));
    for (int y = 0; y < half.height; ++y) {
      const std::uint8_t* upper = from.At(0, height > 1 ? y * 2 : 0);
      std::uint8_t* to = half.At(0, y);
      for (int x = 0; x < half.width; ++x, upper += right * 2) {
        // Alpha is averaged like the colours. As these are multiplied by it already, clear pixels
        // don't tint the result.
        for (int c = 0; c < 4; ++c) {
          *to++ = std::uint8_t((upper[c] + upper[c + right] + upper[c + below] + upper[c + right + below] + 2) / 4);
        }
      }
    }
    width = half.width;
    height = half.height;
    // Comes after the last use of `from`, which may refer into `smaller`: growing the vector can
    // move its elements.
    picture.smaller.push_back(std::move(half));
  }
}

std::vector<std::uint8_t> EncodePng(const Picture& picture) {
  return Encode(picture, [](SDL_Surface* surface, SDL_RWops* stream) { return IMG_SavePNG_RW(surface, stream, 1); });
}

std::vector<std::uint8_t> EncodeJpeg(const Picture& picture, int quality) {
  return Encode(picture, [quality](SDL_Surface* surface, SDL_RWops* stream) { return IMG_SaveJPG_RW(surface, stream, 1, quality); });
}

}  // namespace Engine
