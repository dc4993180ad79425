#pragma once

#include "Core/Server/VSLNetworkEnum.h"
#include "Engine/Data/Boxed.h"
#include "Engine/Data/Serializer.h"

namespace Vostrel {

// What a request of AppManager::Send says beside the envelope.
struct GameRequest {
  std::string event;
  JsonObject data;
};

// None when the request makes no sense now: a move without a game. An argument of the wrong kind is an exception.
std::optional<GameRequest> MakeGameRequest(VSLNetworkEnum type, const Boxed& argument);

// What goes with CREATE_PRIVATE_GAME.
struct PrivateGameRequest {
  std::int32_t tableId = 0;
  bool isPrivate = false;
  std::string invites;  // the chosen friends
};

}  // namespace Vostrel
