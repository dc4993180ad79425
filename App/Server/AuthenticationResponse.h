#pragma once

#include "App/Server/LoginResponse.h"
#include "Core/Helpers/Platform.h"

namespace Vostrel {

// What a player signs in with. It holds secrets: keep it in SecureStorage and out of logs.
struct AuthenticationCredentials {
  std::int32_t flow_type = 0;
  std::string tempId;
  std::string cid;  // the player's id
  std::string password, displayName;
  std::string facebookId, googleId;
  std::string accessToken, authTokenString, authNonce;
  std::string appleId, appleToken;
  std::string phoneId;

  // The ways to sign in that these credentials are enough for, as flags; Guest when there is none.
  VSLAuthenticaionType GetAuthTypes() const;
  static void Describe(Description<AuthenticationCredentials>& d);
};

struct AuthenticationResponse : VSLBaseResponse {
  std::optional<LoginResponse> login_data;
  std::optional<AuthenticationCredentials> registration_data;  // those that were used
  static void Describe(Description<AuthenticationResponse>& d);
};

}  // namespace Vostrel
