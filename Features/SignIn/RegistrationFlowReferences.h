#pragma once

#include "Core/Data/SerializableDictionary.h"
#include "Core/Helpers/Platform.h"
#include "Engine/Animation/Video.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// What the sign-in screens are made of: the asset "RegistrationReferences" of their bundle.
class RegistrationFlowReferences : public Asset {
 public:
  static constexpr const char* REGISTRATION_FLOW_BUNDLE_NAME = "registration_flow_basic";

  VSLAuthenticaionType RegistrationOptions{};                           // the ways to sign in that are offered unless the server names some
  SerializableDictionary<std::string, std::string> FacebookErrorLogin;  // what the player is told, by Facebook's text
  Ref<Node> RegistrationRewardPrefab;
  Ref<Node> VideoModulePrefab;  // the film behind the screen
  Ref<VideoClip> RegistrationVideoClip;
  Ref<Texture> RegistrationRenderTexture;
  static void Describe(Description<RegistrationFlowReferences>& d);

  // The loaded references; none once the bundle is closed.
  static inline Ref<RegistrationFlowReferences> Current;
  // The player's text for an error of Facebook's kit; the error itself when the table has none.
  static std::string FetchFBLoginErrorDataById(const std::string& error);
};

}  // namespace Vostrel
