#include "Features/Friends/FriendsService.h"

#include "App/AppManager.h"

namespace Vostrel {

void FriendsService::SendAcceptFriendship(const std::string& playerId) {
  AppManager::Instance()->Send(VSLNetworkEnum::ACCEPT_FRIENDSHIP, Boxed(playerId));
}

}  // namespace Vostrel
