/*
 * Shows a default avatar first and replaces it when the social picture arrives. Each Show raises
 * _request, and the callback compares it with the number it captured, so a late answer to an
 * earlier call is dropped. A failed load leaves the default avatar.
 */
#include "Core/Views/VSLPlayerPicture.h"

#include "Core/Data/IVSLPlayerPictures.h"

namespace Vostrel {

void VSLPlayerPicture::Show(Component& view, Ref<Image> disc, Ref<Image> avatar, const std::string& avatarId, bool hasSocialPicture) {
  Stop();
  const auto pictures = IVSLPlayerPictures::Current;
  if (!pictures) return;
  const bool isThere = hasSocialPicture && disc->sprite && _loadedId == avatarId;  // he stays while it is read once more
  if (!isThere) {
    avatar->GetNode().SetActive(true);
    avatar->sprite = pictures->GetDefaultAvatar(avatarId);
    // An empty sprite also tells the next call that no social picture is on display.
    disc->sprite = nullptr;
    disc->color = pictures->GetDefaultColor(avatarId);
  }
  if (!hasSocialPicture) return;

  Callback<const Ref<Sprite>&> loaded;
  loaded.Add(&view, [this, request = _request, disc, avatar, avatarId](const Ref<Sprite>& picture) {
    if (request != _request || !picture) return;
    _loadedId = avatarId;
    avatar->GetNode().SetActive(false);
    disc->sprite = picture;
    disc->color = Color::White();
  });
  pictures->LoadSocialPicture(avatarId, loaded);
}

}  // namespace Vostrel
