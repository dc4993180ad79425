#pragma once

#include "Features/SignIn/AuthenticationTypes.h"

namespace Vostrel {

// What follows when a signed-in player has linked another account: AuthenticationService::TryLink calls back here.
//
//   AuthenticationService::TryLink(Phone, LinkCallbackHandler::For(Phone), "Guest Add Phone");
class LinkCallbackHandler {
 public:
  // `refused` comes when the player has read why it didn't work.
  static AuthenticationCallback For(VSLAuthenticaionType type, Callback<> refused = {});
  // From the friends list, it earns chips.
  static AuthenticationCallback ForFriendsList(VSLAuthenticaionType type, Callback<> refused = {});

  // From a banner, which claims itself and so has the banners refreshed.
  static AuthenticationCallback ForBanner(VSLAuthenticaionType type, Callback<> refused);

  // Empty for what the player can't understand.
  static std::string ErrorText(VSLAuthenticaionType type, const VSLAuthenticationResult& result);
};

}  // namespace Vostrel
