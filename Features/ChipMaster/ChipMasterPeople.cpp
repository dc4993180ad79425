/*
 * Finds a player's name and picture: his own in the models, others in the profile cache, and those
 * missing there by a request whose reply is awaited in the cache.
 */
#include "Features/ChipMaster/ChipMasterPeople.h"

#include "App/AppManager.h"
#include "App/Session/ModelsManager.h"
#include "Engine/Loop/Clock.h"
#include "Features/Friends/ProfileDataCacheService.h"

namespace Vostrel {
namespace {

constexpr double kBetweenTwo = 0.08, kLongest = 10;  // seconds

double nextRequest = 0;

}  // namespace

Task<std::shared_ptr<VSLProfileData>> FetchProfileData(std::string playerId) {
  if (playerId.empty()) co_return nullptr;
  if (playerId == Models().PlayerId()) {
    const auto own = std::make_shared<VSLProfileData>();
    own->player_id = playerId;
    own->full_name = Models().playerModel->playerDisplay;
    own->avatar = Models().playerModel->playerAvatar;
    co_return own;
  }
  const auto known = [playerId] { return ProfileDataCacheService::Instance()->TryGetProfileData(playerId, false); };
  if (const auto profile = known()) co_return profile;
  const double now = Clock::RealTime();
  // Each call takes the next free slot, shared by all. Three calls at second 100 send at 100,
  // 100.08 and 100.16.
  nextRequest = std::max(now, nextRequest + kBetweenTwo);
  const double latest = nextRequest + kLongest;
  co_await RealSeconds(nextRequest - now);
  // The profile may have arrived during the wait, through another call for the same player.
  if (!known()) AppManager::Instance()->Send(VSLNetworkEnum::PROFILE, Boxed(playerId));
  co_await Until([known, latest] { return known() || Clock::RealTime() > latest; });
  co_return known();
}

}  // namespace Vostrel
