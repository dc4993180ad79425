#pragma once

#include "Core/Server/VSLServerMessage.h"
#include "Features/SignIn/AuthenticationTypes.h"

namespace Vostrel {

// Signs the player in at the game server, by whatever way he chose, and keeps his credentials for the next time. Every
// call answers through its callback, once.
class AuthenticationService {
 public:
  // A phone number that was never confirmed is forgotten.
  static void Initialize();

  using Credentials = std::optional<AuthenticationCredentials>;

  // A guest signs in with the given credentials, or with whatever this phone has stored.
  static void TryLogin(AuthenticationCallback callback, VSLAuthenticaionType type, Credentials credentials = {}, bool isQuiet = false,
                       double timeout = SERVER_COMMUNICATION_SERVICE_DEFAULT_TIMEOUT_TIME);
  static void TryRegister(VSLAuthenticaionType type, AuthenticationCallback callback, Credentials credentials = {});
  // Adds another way to sign in to the player's account. The source tells the server where he was asked.
  static void TryLink(VSLAuthenticaionType type, AuthenticationCallback callback, std::string source = {}, std::string sourceNameId = {});

  // The way to sign in with these: the last one that was taken, unless it can't be used here.
  static VSLAuthenticaionType GetAuthenticationType(const AuthenticationCredentials& credentials);
};

}  // namespace Vostrel
