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
  // For a link that was offered with the Facebook bonus, which is credited then.
  static AuthenticationCallback ForFacebookBonus();

  // For a link that a banner offered. The banners are refreshed after that banner's claim, not here.
  static AuthenticationCallback ForBanner(VSLAuthenticaionType type, Callback<> refused);

  // Empty for errors that have no text for players.
  static std::string ErrorText(VSLAuthenticaionType type, const VSLAuthenticationResult& result);
};

}  // namespace Vostrel
