/*
 * Accepts a friend request by sending the boxed player id through AppManager.
 */
#include "Dravik/Scripts/FriendsService.h"

#include "Dravik/Scripts/AppManager.h"

namespace Vostrel {

void FriendsService::SendAcceptFriendship(const std::string& playerId) {
  AppManager::Instance()->Send(VSLNetworkEnum::ACCEPT_FRIENDSHIP, Boxed(playerId));
}

}  // namespace Vostrel
