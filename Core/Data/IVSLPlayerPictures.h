#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Assets/Asset.h"

namespace Vostrel {

// The pictures that stand for players.
class IVSLPlayerPictures {
 public:
  virtual ~IVSLPlayerPictures() = default;

  // ---- Of the player himself
  virtual std::string AvatarId() const = 0;
  virtual bool HasSocialPicture() const = 0;
  // Calls back with a picture, at once when it is known already, and never when there is none.
  virtual void LoadSocialPicture(const std::string& avatarId, Callback<const Ref<Sprite>&> loaded) = 0;

  // ---- Of anybody without a picture of his own
  virtual Ref<Sprite> GetDefaultAvatar(const std::string& avatarId) const = 0;
  virtual Color GetDefaultColor(const std::string& avatarId) const = 0;

  // The game's pictures of players. While there are none, views keep what their templates show.
  static inline Ref<IVSLPlayerPictures> Current;
};

}  // namespace Vostrel
