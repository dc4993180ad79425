/*
 * Brings pictures to the graphics card when they are drawn and lets reloadable ones go when they
 * aren't. A ComingPicture carries a picture from the decoding thread to its texture, and Finish
 * uploads it through SetPicture. Drawing goes through Bring, which notes the frame, starts the
 * decoding and spreads uploads over several frames. Forget goes by the noted frame and leaves a
 * fresh ComingPicture behind, from which Bring or Recall loads the file again. The set of living
 * textures has no lock, so textures must be made and ended on one thread.
 */
#include "Engine/Render/Texture.h"

#include <atomic>
#include <future>
#include <unordered_set>

#include "Engine/Base/Report.h"
#include "Engine/Loop/Aside.h"
#include "Engine/Loop/Clock.h"
#include "Engine/Render/Device.h"

namespace Engine {
namespace {

// Handing pictures to the graphics card takes a while too.
constexpr std::int64_t kMostPerFrame = 1 << 20;
constexpr std::int64_t kFramesUnseen = 60;

std::unordered_set<Texture*>& Living() {
  static auto* living = new std::unordered_set<Texture*>();  // never destroyed: static textures may outlive it
  return *living;
}

// A picture that another thread decodes.
class ComingPicture {
 public:
  ComingPicture(std::string name, std::function<std::string()> read) : _name(std::move(name)), _read(std::move(read)) {}
  // The result is there from the start, so Take doesn't wait.
  explicit ComingPicture(Picture picture) : _isBegun(true), _isDecoded(true) { _result.set_value(std::move(picture)); }

  // Later calls do nothing. The task shares ownership, so a texture may end while its picture is
  // still being decoded.
  static void Begin(const std::shared_ptr<ComingPicture>& picture) {
    if (std::exchange(picture->_isBegun, true)) return;
    PrepareAside([picture] { picture->Decode(); });
  }
  void Forget() { _isForgotten = true; }
  bool IsComing() const { return _isBegun && !_isDecoded; }
  bool IsDecoded() const { return _isDecoded; }
  // Waits for the picture; a transparent one when the file holds none.
  Picture Take() {
    // Works once, as a promise gives out a single future, and would wait forever if nobody had
    // called Begin.
    auto picture = _result.get_future().get();
    if (!picture) ReportError(_name + ": the file holds no picture");
    return picture ? std::move(*picture) : Picture(1, 1);
  }

 private:
  void Decode() {
    std::optional<Picture> picture;
    try {
      const std::string bytes = _isForgotten ? "" : _read();
      picture = DecodePicture({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()});
      // Done here, so that the smaller sizes don't cost the drawing thread time either.
      if (picture) AddSmaller(*picture);
    } catch (const std::exception&) {
      picture.reset();  // reported when the picture is taken
    }
    // Set before the flag, so whoever sees IsDecoded can take without waiting. A failure sets an
    // empty result too, or Take would have nothing to wait for.
    _result.set_value(std::move(picture));
    _isDecoded = true;
  }

  const std::string _name;
  const std::function<std::string()> _read;
  bool _isBegun = false;
  std::atomic<bool> _isForgotten = false, _isDecoded = false;
  std::promise<std::optional<Picture>> _result;
};

class OwnedTexture final : public Texture {
 public:
  OwnedTexture() {
    EndWithLastRef();
    Living().insert(this);
  }
  ~OwnedTexture() override {
    if (coming) coming->Forget();
    Device::DeleteTexture(handle);
    Living().erase(this);
  }

  std::shared_ptr<ComingPicture> coming;
  std::function<std::string()> readAgain;  // none when that isn't possible
  FileOrigin origin = FileOrigin::Downloaded;
  std::int64_t drawn = Clock::Frame();  // the last frame that drew it, or the one that made it
};

// Holds because textures are made here as OwnedTexture; another class derived from Texture would
// break the cast.
OwnedTexture& Own(Texture& texture) { return static_cast<OwnedTexture&>(texture); }

void Finish(OwnedTexture& texture) {
  if (!texture.coming || !Device::IsOpen()) return;
  ComingPicture::Begin(texture.coming);
  // SetPicture clears `readAgain`, since a picture given by hand can't be loaded again. This one
  // comes from the file, so the reader is put back.
  auto readAgain = std::move(texture.readAgain);
  SetPicture(texture, texture.coming->Take());
  texture.readAgain = std::move(readAgain);
}

class OwnedSprite final : public Sprite {
 public:
  OwnedSprite() { EndWithLastRef(); }
};

}  // namespace

void SetPicture(Texture& texture, const Picture& picture) {
  // A picture still on its way must not replace this one later.
  if (const auto replaced = std::exchange(Own(texture).coming, nullptr)) replaced->Forget();
  Own(texture).readAgain = nullptr;
  Device::DeleteTexture(texture.handle);
  texture.width = picture.width;
  texture.height = picture.height;
  texture.handle = Device::MakeTexture(picture.width, picture.height, picture.pixels.data(), picture.smaller.empty());
  // Level 0 is the picture itself, so the smaller ones count from 1.
  int level = 0;
  for (const Picture& smaller : picture.smaller) {
    Device::SetSmaller(texture.handle, ++level, smaller.width, smaller.height, smaller.pixels.data());
  }
}

Ref<Texture> MakeTexture(int width, int height) { return MakeTexture(Picture(width, height)); }

Ref<Texture> MakeTexture(const Picture& picture) {
  const Ref<Texture> texture = new OwnedTexture();
  SetPicture(*texture, picture);
  return texture;
}

Ref<Texture> MakeTextureLater(PictureSize size, std::string name, std::function<std::string()> read) {
  const Ref<OwnedTexture> texture = new OwnedTexture();
  // The size is known before the picture, so sprites can be made and laid out at once.
  texture->width = size.width;
  texture->height = size.height;
  texture->coming = std::make_shared<ComingPicture>(std::move(name), std::move(read));
  if (Device::IsOpen()) ComingPicture::Begin(texture->coming);
  return Ref<Texture>(texture.Get());
}

Ref<Texture> MakeTextureOfFile(PictureSize size, const std::string& name, FileOrigin origin, std::function<std::string()> read) {
  // Gets a copy of `read`, as the original is kept for loading again.
  const auto texture = MakeTextureLater(size, name, read);
  texture->name = name;
  Own(*texture).readAgain = std::move(read);
  Own(*texture).origin = origin;
  return texture;
}

namespace {

std::size_t Forget(std::size_t keptBytes, bool keepsBuiltIn) {
  static std::vector<OwnedTexture*> unseen;  // keeps its room, as a frame at rest allocates nothing
  unseen.clear();
  for (Texture* living : Living()) {
    auto& texture = Own(*living);
    if (keepsBuiltIn && texture.origin == FileOrigin::BuiltIn) continue;
    // A decoded picture that waits for its upload takes memory too.
    const bool isHeld = texture.handle || (texture.coming && texture.coming->IsDecoded());
    if (texture.readAgain && isHeld && texture.drawn + kFramesUnseen <= Clock::Frame()) unseen.push_back(&texture);
  }
  // The most recently drawn come first, so that `keptBytes` goes to them.
  std::ranges::sort(unseen, std::greater(), &OwnedTexture::drawn);
  std::size_t freed = 0;
  for (auto* texture : unseen) {
    const auto bytes = std::size_t(4) * texture->width * texture->height;
    // With 10 MB to keep and pictures of 6, 6 and 3, the first stays, the second goes, and the
    // third still fits in the 4 left.
    if (bytes <= keptBytes) {
      keptBytes -= bytes;
      continue;
    }
    Device::DeleteTexture(std::exchange(texture->handle, 0));
    // Not begun yet: the file is read only when the picture is wanted again.
    texture->coming = std::make_shared<ComingPicture>(texture->name, texture->readAgain);
    freed += bytes;
  }
  return freed;
}

}  // namespace

std::size_t ForgetUnseenPictures() { return Forget(0, false); }
std::size_t ForgetUnseenDownloads(std::size_t keptBytes) { return Forget(keptBytes, true); }

void Recall(Texture& texture) {
  Own(texture).drawn = Clock::Frame();  // or it might be let go again before anything draws it
  if (const auto& coming = Own(texture).coming; coming && Device::IsOpen()) ComingPicture::Begin(coming);
}

Ref<Texture> MakeTextureLater(Picture picture) {
  const Ref<OwnedTexture> texture = new OwnedTexture();
  texture->width = picture.width;
  texture->height = picture.height;
  texture->coming = std::make_shared<ComingPicture>(std::move(picture));
  return Ref<Texture>(texture.Get());
}

bool TexturesAreComing() {
  return std::ranges::any_of(Living(), [](const Texture* texture) {
    const auto& coming = static_cast<const OwnedTexture*>(texture)->coming;
    // One that nobody has begun doesn't count, so forgotten pictures don't keep anyone waiting.
    return coming && coming->IsComing();
  });
}

bool Detail::Bring(Texture& texture, Pictures pictures) {
  auto& own = Own(texture);
  // Noted even when there is nothing to upload, because Forget goes by it.
  own.drawn = Clock::Frame();
  if (texture.handle || !Device::IsOpen()) return true;
  if (!own.coming) return true;
  ComingPicture::Begin(own.coming);
  const bool isUrgent = pictures == Pictures::All;
  // Even when only known pictures are wanted, the decoding has been started above, so that a later
  // frame finds it done.
  if (pictures == Pictures::Known || (!own.coming->IsDecoded() && !isUrgent)) return false;
  static std::int64_t frame = -1, pixels = 0;
  if (std::exchange(frame, Clock::Frame()) != Clock::Frame()) pixels = 0;
  // Checked before this picture is added, so one larger than the limit still gets through: 2048 by
  // 1024 passes at a count of 0 and holds back others until the next frame.
  if (pixels > kMostPerFrame && !isUrgent) return false;
  pixels += std::int64_t(texture.width) * texture.height;
  Finish(own);
  return true;
}

Ref<Sprite> MakeSprite(Texture& texture, float pixelsPerUnit) {
  const Ref<Sprite> sprite = new OwnedSprite();
  sprite->name = texture.name;
  sprite->texture = &texture;
  sprite->area = {0, 0, float(texture.width), float(texture.height)};
  sprite->pixelsPerUnit = pixelsPerUnit;
  return sprite;
}

Picture ReadTexture(Texture& texture) {
  // Waits for a picture that is still coming, as there would be no pixels to read.
  Finish(Own(texture));
  Picture picture(texture.width, texture.height);
  Device::ReadTexture(texture.handle, texture.width, texture.height, picture.pixels.data());
  return picture;
}

void ScaleTexture(Texture& texture, int width, int height) {
  Finish(Own(texture));
  // The scaled picture is no longer the file's, so it must not be freed and loaded again.
  Own(texture).readAgain = nullptr;
  const unsigned scaled = Device::ScaleTexture(texture.handle, width, height);
  // Only now, since the scaled picture is made from the old one.
  Device::DeleteTexture(texture.handle);
  texture.handle = scaled;
  texture.width = width;
  texture.height = height;
}

std::size_t LivingTextures() { return Living().size(); }

void Detail::ForgetTextureHandles() {
  for (Texture* texture : Living()) texture->handle = 0;
}

}  // namespace Engine
