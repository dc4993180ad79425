#pragma once

#include "App/Server/AuthenticationResponse.h"

namespace Vostrel {

// What the player signed in with last, kept for the next run. Changes count once they are saved.
class AuthenticationDataService {
 public:
  // The saved credentials; none when nothing was saved, or it can't be read.
  static std::optional<AuthenticationCredentials> TryLoadCredentials();
  // False, and reported, when it can't be written.
  static bool TrySaveCredentials(const AuthenticationCredentials& credentials);
  // Of a player who logs out, nothing stays that could sign him in, and his sessions at other providers end.
  static void ForgetPlayer();

  // Whether the saved credentials are enough to sign in without asking the player.
  static bool HasSavedCredentials();
  // Takes over what earlier versions stored, and removes their secrets from the preferences.
  static void ConvertOldCredentials();
};

}  // namespace Vostrel
