/*
 * Describes the asset of the sign-in screens to the engine and translates Facebook's error texts
 * for the player.
 */
#include "Features/SignIn/RegistrationFlowReferences.h"

namespace Vostrel {
namespace {
const Registered<RegistrationFlowReferences> registered;
}

void RegistrationFlowReferences::Describe(Description<RegistrationFlowReferences>& d) {
  using T = RegistrationFlowReferences;
  d.Base<Asset>().Fields<&T::RegistrationOptions, &T::FacebookErrorLogin>();
  d.Optional<&T::RegistrationRewardPrefab, &T::VideoModulePrefab, &T::RegistrationVideoClip, &T::RegistrationRenderTexture>();
}

std::string RegistrationFlowReferences::FetchFBLoginErrorDataById(const std::string& error) {
  if (!Current) return error;
  const auto& texts = Current->FacebookErrorLogin;
  // The whole text is the key, so an error that differs by one character is shown as it came.
  const auto found = texts.find(error);
  return found == texts.end() ? error : found->second;
}

}  // namespace Vostrel
