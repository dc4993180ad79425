#pragma once

#include "Core/Base/VSLSingleton.h"
#include "Core/Data/IVSLPlayerPictures.h"

namespace Vostrel {

// How other people look in the game.
class ContactsManager : public VSLSingleton<ContactsManager>, public IVSLPlayerPictures {
 public:
  std::string AvatarId() const override;
  bool HasSocialPicture() const override;
  void LoadSocialPicture(const std::string&, Callback<const Ref<Sprite>&>) override {}  // none can be had yet

  // The first of them for an id that names none.
  Ref<Sprite> GetDefaultAvatar(const std::string& avatarId) const override;
  Color GetDefaultColor(const std::string& avatarId) const override;

  void Init() override;
};

}  // namespace Vostrel
