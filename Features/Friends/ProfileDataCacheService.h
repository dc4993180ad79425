#pragma once

#include "Core/Base/VSLSingletonNonMono.h"
#include "Core/Data/VSLProfileData.h"
#include "Features/Friends/FriendStatus.h"

namespace Vostrel {

// The profiles that the server sent in this run, so that a player card opens at once.
class ProfileDataCacheService : public VSLSingletonNonMono<ProfileDataCacheService> {
 public:
  using Profile = std::shared_ptr<VSLProfileData>;

  void SaveOrUpdateProfileData(Profile profile);
  // None when there is none, or only one that is too old for who wants a fresh one.
  Profile TryGetProfileData(const std::string& playerId, bool checkExpired) const;
  void UpdateProfileDataFriendStatus(const std::string& playerId, FriendStatus status);
  void Clear() { _cacheList.clear(); }

 private:
  struct CachedProfileData {
    Profile profileData;
    std::int64_t createdTime = 0;  // Unix seconds
  };
  std::map<std::string, CachedProfileData> _cacheList;  // by player
};

}  // namespace Vostrel
