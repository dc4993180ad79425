#pragma once

#include <deque>

#include "Core/Base/VSLSingletonNonMono.h"
#include "Engine/Assets/Asset.h"

namespace Vostrel {

// The players' own pictures, which come from Facebook. The phone keeps them for a day, the latest also in memory.
class SocialTextureManager : public VSLSingletonNonMono<SocialTextureManager> {
 public:
  using Loaded = Callback<const Ref<Sprite>&>;

  // Calls back at once when the picture is known, and never when it can't be had.
  void GetFacebookAvatarSpriteImage(const std::string& facebookId, Loaded loaded);
  Ref<Sprite> GetCachedImage(const std::string& id) const;  // none when it isn't in memory

  void Init() override;

 private:
  struct PlayerPictureCacheData {
    std::string Id;
    Ref<Sprite> sprite;
  };
  Task<> Fetch(std::string facebookId);
  void OnLoaded(const std::string& id, const Ref<Sprite>& picture);
  void SaveCacheAvatarPicture(const std::string& id, const Ref<Sprite>& picture);

  std::deque<PlayerPictureCacheData> m_playersPicturesLocalCache;  // the oldest first
  std::map<std::string, Loaded> _waiting;                          // for pictures on their way
};

}  // namespace Vostrel
