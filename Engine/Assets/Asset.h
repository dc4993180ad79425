#pragma once

#include <string>

#include "Engine/Base/Math.h"
#include "Engine/Base/Object.h"

namespace Engine {

// Something that was loaded: a picture, a sound, a font, a settings table. Made by NewAsset and destroyed with its last Ref;
// its source (the built-in resources, a bundle) holds one.
class Asset : public Object {
 public:
  std::string name;

 private:
  friend class Bundle;
  template <class T, class... Args>
  friend Ref<T> NewAsset(Args&&... args);
};

template <class T, class... Args>
Ref<T> NewAsset(Args&&... args) {
  const Ref<T> asset = new T(std::forward<Args>(args)...);
  static_cast<Asset&>(*asset).EndWithLastRef();
  return asset;
}

// A picture on the graphics card. Made by Engine/Render.
class Texture : public Asset {
 public:
  int width = 0, height = 0;  // pixels
  unsigned handle = 0;        // on the graphics card; 0 where there is none, then only the size counts
};

// A part of a texture that images show.
class Sprite : public Asset {
 public:
  Ref<Texture> texture;
  Rect area;     // pixels of the texture, y pointing down
  Sides border;  // what isn't stretched when the sprite is sliced
  Vector2 pivot{0.5f, 0.5f};
  float pixelsPerUnit = 1;

  Vector2 Size() const { return area.Size() / pixelsPerUnit; }
};

}  // namespace Engine
