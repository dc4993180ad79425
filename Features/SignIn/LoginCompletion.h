#pragma once

#include "App/Server/AuthenticationResponse.h"
#include "Engine/Loop/Task.h"

namespace Vostrel {

enum class AuthenticationSuccessType : std::int32_t { Register, Login };

// Whoever signs the player in hands over the server's answer here. It fills the game, waits for the features
// that need a player, and opens the lobby. A version that is too old for the server gets the dialog for an
// update instead.
Task<> CompleteLogin(AuthenticationSuccessType type, AuthenticationResponse response);

}  // namespace Vostrel
