#pragma once

#include "Core/Base/VSLSingleton.h"

namespace Vostrel {

// What the player asks of the server about his friends.
class FriendsService : public VSLSingleton<FriendsService> {
 public:
  void SendAcceptFriendship(const std::string& playerId);

  void Init() override { World::SurviveScenes(GetNode()); }
};

}  // namespace Vostrel
