#pragma once

#include <string>

#include "Engine/Base/Json.h"

namespace Vostrel {

// What every message to the game server tells of the player and his phone.
Engine::JsonObject RequestEnvelope();

// A registration, a login or the linking of an account, which get the fields of AddLoginFields.
bool IsLoginOrRegisterEvent(std::string_view eventName);
void AddLoginFields(std::string_view eventName, Engine::JsonObject& data);

// The player as the server knows him, also before the login; empty for a new one.
std::string KnownPlayerId();

}  // namespace Vostrel
