#pragma once

#include "Dravik/Scripts/Network/AuthenticationResponse.h"

namespace Vostrel {

// What the player signed in with last, kept for the next run.
class AuthenticationDataService {
 public:
  // None when nothing was saved, or it can't be read.
  static std::optional<AuthenticationCredentials> TryLoadCredentials();
  // False, and reported, when it can't be written.
  static bool TrySaveCredentials(const AuthenticationCredentials& credentials);
  static bool TryRemoveSavedCredentials();
};

}  // namespace Vostrel
