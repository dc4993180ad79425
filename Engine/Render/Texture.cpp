#include "Engine/Render/Texture.h"

#include <unordered_set>

#include "Engine/Base/Report.h"
#include "Engine/Render/Device.h"

namespace Engine {
namespace {

constexpr int kPlaceholderSize = 8;

std::unordered_set<Texture*>& Living() {
  static auto* living = new std::unordered_set<Texture*>();  // textures in statics end after it would
  return *living;
}

class OwnedTexture final : public Texture {
 public:
  OwnedTexture() {
    EndWithLastRef();
    Living().insert(this);
  }
  ~OwnedTexture() override {
    Device::DeleteTexture(handle);
    Living().erase(this);
  }
};

class OwnedSprite final : public Sprite {
 public:
  OwnedSprite() { EndWithLastRef(); }
};

}  // namespace

void SetPicture(Texture& texture, const Picture& picture) {
  Device::DeleteTexture(texture.handle);
  texture.width = picture.width;
  texture.height = picture.height;
  texture.handle = Device::MakeTexture(picture.width, picture.height, picture.pixels.data(), picture.smaller.empty());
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

bool LoadTexture(Texture& texture, std::span<const std::uint8_t> bytes) {
  const auto picture = DecodePicture(bytes);
  if (picture) {
    SetPicture(texture, *picture);
    return true;
  }
  Picture placeholder(kPlaceholderSize, kPlaceholderSize);
  std::ranges::fill(placeholder.pixels, std::uint8_t(255));
  SetPicture(texture, placeholder);
  return false;
}

Ref<Texture> LoadTextureFile(const std::string& path) {
  const auto bytes = ReadFile(path);
  const auto picture = bytes ? DecodePicture(*bytes) : std::nullopt;
  if (!picture) {
    ReportError(path + (bytes ? " is no picture" : " can't be read"));
    return nullptr;
  }
  const auto texture = MakeTexture(*picture);
  texture->name = path;
  return texture;
}

Ref<Sprite> MakeSprite(Texture& texture, float pixelsPerUnit) {
  const Ref<Sprite> sprite = new OwnedSprite();
  sprite->name = texture.name;
  sprite->texture = &texture;
  sprite->area = {0, 0, float(texture.width), float(texture.height)};
  sprite->pixelsPerUnit = pixelsPerUnit;
  return sprite;
}

Picture ReadTexture(const Texture& texture) {
  Picture picture(texture.width, texture.height);
  Device::ReadTexture(texture.handle, texture.width, texture.height, picture.pixels.data());
  return picture;
}

void ScaleTexture(Texture& texture, int width, int height) {
  const unsigned scaled = Device::ScaleTexture(texture.handle, width, height);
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
