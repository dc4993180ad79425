/*
 * Describes the fields of the sign-in data and works out from the filled ones which ways to sign
 * in are open.
 */
#include "App/Server/AuthenticationResponse.h"

#include "Engine/Data/Format.h"

namespace Vostrel {

FIELDS(AuthenticationCredentials, &T::flow_type, &T::tempId, &T::cid, &T::password, &T::displayName, &T::facebookId, &T::googleId,
       &T::accessToken, &T::authTokenString, &T::authNonce, &T::appleId, &T::appleToken, &T::phoneId)
FIELDS_OF(VSLBaseResponse, AuthenticationResponse, &T::login_data, &T::registration_data)

VSLAuthenticaionType AuthenticationCredentials::GetAuthTypes() const {
  // Text of nothing but spaces counts as missing.
  const auto has = [](const std::string& text) { return !Trimmed(text).empty(); };
  int types = 0;
  const auto add = [&](VSLAuthenticaionType type, bool isEnough) { types |= isEnough ? static_cast<int>(type) : 0; };
  // The flags add up, and accessToken counts for two of them: with a facebookId, a googleId and an
  // accessToken the result is Facebook and Google together.
  add(VSLAuthenticaionType::Facebook, has(facebookId) && (has(accessToken) || has(authTokenString)));
  add(VSLAuthenticaionType::Apple, has(appleId) && has(appleToken));
  add(VSLAuthenticaionType::Phone, has(phoneId) && has(cid) && has(password));
  add(VSLAuthenticaionType::Google, has(googleId) && has(accessToken));
  // Guest is the answer only when no flag was set, so it never comes mixed with another.
  return types ? static_cast<VSLAuthenticaionType>(types) : VSLAuthenticaionType::Guest;
}

}  // namespace Vostrel
