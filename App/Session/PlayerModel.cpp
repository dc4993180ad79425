/*
 * Names a player's sign-in for analytics, as ghost alone or ghost with one linked login.
 */
#include "App/Session/PlayerModel.h"

namespace Vostrel {

std::string PlayerModel::LoginTypes() const {
  const auto with = [](LoginType type) { return EnumName(LoginType::ghost) + ", " + EnumName(type); };
  // Order decides: with both a phone and a Google id the result is "ghost, phone".
  if (HasFacebook()) return with(playerPhone.empty() ? LoginType::fb : LoginType::fb_phone);
  if (!playerPhone.empty()) return with(LoginType::phone);
  if (!appleId.empty()) return with(LoginType::apple);
  if (!googleId.empty()) return with(LoginType::google);
  return EnumName(LoginType::ghost);
}

}  // namespace Vostrel
