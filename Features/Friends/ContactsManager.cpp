#include "Features/Friends/ContactsManager.h"

#include "App/AtStart.h"
#include "App/Session/ModelsManager.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

constexpr std::array kColors{Color(0.56f, 0.71f, 1), Color(0.31f, 0.84f, 0.5f), Color(0.96f, 0.77f, 0.33f),
                             Color(1, 0.42f, 0.45f), Color(0.72f, 0.53f, 0.95f)};
constexpr std::size_t kAvatars = 10;

std::size_t IndexOf(const std::string& avatarId, std::size_t count) {
  const auto index = ParseNumber<std::size_t>(avatarId).value_or(0);
  return index < count ? index : 0;
}

}  // namespace

void ContactsManager::Init() {
  World::SurviveScenes(GetNode());
  IVSLPlayerPictures::Current = this;
}

std::string ContactsManager::AvatarId() const {
  const auto player = Models().playerModel;
  return player ? player->playerAvatar : "";
}

bool ContactsManager::HasSocialPicture() const {
  const auto player = Models().playerModel;
  return player && !player->facebookId.empty();
}

Ref<Sprite> ContactsManager::GetDefaultAvatar(const std::string& avatarId) const {
  return Assets::Load<Sprite>("avatars/player_" + std::to_string(IndexOf(avatarId, kAvatars) + 1));
}

Color ContactsManager::GetDefaultColor(const std::string& avatarId) const {
  return kColors[IndexOf(avatarId, kColors.size())];
}

namespace {
const AtStart contactsStart{[] { ContactsManager::Instance(); }};
}  // namespace

}  // namespace Vostrel
