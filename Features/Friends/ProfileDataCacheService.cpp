/*
 * Keeps one shared profile for each player id, with the second when it was saved, from which its
 * age is counted on reading.
 */
#include "Features/Friends/ProfileDataCacheService.h"

#include "App/Session/ModelsManager.h"

namespace Vostrel {

void ProfileDataCacheService::SaveOrUpdateProfileData(Profile profile) {
  if (profile) _cacheList[profile->player_id] = {profile, Clock::UtcMs() / 1000};
}

ProfileDataCacheService::Profile ProfileDataCacheService::TryGetProfileData(const std::string& playerId, bool checkExpired) const {
  const auto found = _cacheList.find(playerId);
  if (found == _cacheList.end()) return nullptr;
  const auto age = Clock::UtcMs() / 1000 - found->second.createdTime;
  // With a cooldown of 60, a profile saved 59 seconds ago is given and one saved 60 seconds ago
  // isn't.
  return checkExpired && age >= Models().configData.profileCooldown ? nullptr : found->second.profileData;
}

void ProfileDataCacheService::UpdateProfileDataFriendStatus(const std::string& playerId, FriendStatus status) {
  // Changes the shared object, so its other holders see the new status too. Its age isn't renewed.
  if (const auto profile = TryGetProfileData(playerId, false)) profile->status = static_cast<std::int32_t>(status);
}

}  // namespace Vostrel
