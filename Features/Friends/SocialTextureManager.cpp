/*
 * Finds a player's picture in memory, else in a file less than a day old, else on the network.
 * GetFacebookAvatarSpriteImage answers from memory or puts the callback into _waiting, where one
 * Fetch serves all who ask for the same id meanwhile. Both ways through Fetch end in OnLoaded,
 * which takes the callbacks out again; an id left in _waiting would count as still coming and not
 * be fetched anew.
 */
#include "Features/Friends/SocialTextureManager.h"

#include "App/AtStart.h"
#include "App/Session/ModelsManager.h"
#include "Core/Content/DravikStorageUtils.h"
#include "Engine/Data/Format.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Social.h"
#include "Engine/Net/Http.h"

namespace Vostrel {
namespace {

constexpr std::size_t k_maxCachedPictures = 20;
constexpr int m_imageSize = 256;
const std::string kFolder = "avatars";

// The id becomes a file's name, so it mustn't hold a path.
bool IsPictureId(std::string_view id) {
  // "../x" fails on its dots and slash. The check for an empty id is needed, as all_of is true
  // when there are no characters.
  return !id.empty() && std::ranges::all_of(id, [](char c) {
    return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '+' || c == '-' || c == '_';
  });
}

// The limit is 256 / 4 = 64 for the shorter side: 64 by 64 passes, 200 by 50 doesn't.
bool IsLargeEnough(const Ref<Sprite>& picture) { return picture && std::min(picture->area.width, picture->area.height) >= m_imageSize / 4; }

const AtStart picturesStart{[] { SocialTextureManager::Instance(); }};

}  // namespace

// Deletes the pictures that are older than a day.
void SocialTextureManager::Init() { DravikStorageUtils::ClearDirectory(Folders::Data() / kFolder); }

Ref<Sprite> SocialTextureManager::GetCachedImage(const std::string& id) const {
  const auto found = std::ranges::find(m_playersPicturesLocalCache, id, &PlayerPictureCacheData::Id);
  return found == m_playersPicturesLocalCache.end() ? nullptr : found->sprite;
}

void SocialTextureManager::GetFacebookAvatarSpriteImage(const std::string& facebookId, Loaded loaded) {
  if (!IsPictureId(facebookId)) return;
  if (const auto known = GetCachedImage(facebookId)) return loaded.SafeInvoke(known);
  // Must be read before the next line, as operator[] makes the entry.
  const bool isComing = _waiting.contains(facebookId);
  _waiting[facebookId].Add(loaded);
  if (!isComing) Fetch(facebookId);
}

Task<> SocialTextureManager::Fetch(std::string facebookId) {
  co_await EndWith(this);
  const auto file = Folders::Data() / kFolder / facebookId;
  std::error_code none;
  const auto written = std::filesystem::last_write_time(file, none);
  // A missing file sets the error, and then the picture is fetched.
  if (!none && std::filesystem::file_time_type::clock::now() - written < std::chrono::days(1)) {
    co_return OnLoaded(facebookId, co_await DravikStorageUtils::LoadSpriteFromLocalStorage(kFolder, facebookId, Folders::Data()));
  }
  const auto& token = Kits::Facebook().Token();
  const auto address = Models().configData.GetServiceAddress("facebookGraph") + "/" +
                       Format(Models().configData.facebook_pic_url, facebookId, m_imageSize, token ? token->access_token : "");
  // The address isn't logged, as it carries the player's token.
  const HttpAnswer answer = co_await Http::Get(address).Timeout(std::chrono::seconds(20)).Answer();
  const auto picture = co_await DravikStorageUtils::CreateAndLoadSprite(answer.IsSuccess() ? answer.body : "");
  // Only bytes that made a sprite are written, so a failed answer doesn't take the place of a
  // picture for a day.
  if (picture) DravikStorageUtils::SaveBytesToLocalStorage(answer.body, kFolder, facebookId, Folders::Data());
  OnLoaded(facebookId, picture);
}

void SocialTextureManager::OnLoaded(const std::string& id, const Ref<Sprite>& picture) {
  // Taken out before the size check, so that after a failure the next request can fetch again.
  // mapped() needs the entry that was made before Fetch began.
  const auto waiting = std::move(_waiting.extract(id).mapped());
  if (!IsLargeEnough(picture)) return;
  SaveCacheAvatarPicture(id, picture);
  waiting.SafeInvoke(picture);
}

void SocialTextureManager::SaveCacheAvatarPicture(const std::string& id, const Ref<Sprite>& picture) {
  auto& cache = m_playersPicturesLocalCache;
  cache.push_back({id, picture});
  if (cache.size() <= k_maxCachedPictures) return;
  const auto own = Models().playerModel ? Models().playerModel->playerAvatar : "";
  // The player's own picture is passed over. If it is the oldest of 21, the second oldest goes.
  cache.erase(std::ranges::find_if(cache, [&](const auto& one) { return one.Id != own; }));
}

}  // namespace Vostrel
