/*
 * Tells which build this is, from a settings asset that is looked up at each call of Instance.
 */
#include "App/Boot/GlobalEnumSettings.h"

#include "Core/Helpers/Platform.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Data/Format.h"

namespace Vostrel {

const Registered<GlobalEnumSettings> registered;

FIELDS(GlobalEnumSettings, &T::appVersion, &T::BUILD_VERSION, &T::UPDATE_IOS_VERSION_LINK, &T::UPDATE_ANDROID_VERSION_LINK)

const GlobalEnumSettings& GlobalEnumSettings::Instance() {
  // Used when the asset can't be loaded: version 1.1.40 without a build number or links.
  static const GlobalEnumSettings unknown;
  const auto* settings = Assets::Load<GlobalEnumSettings>("Settings/GlobalEnumSettings");
  return settings ? *settings : unknown;
}

// Any platform but Android counts as ios here, while the link below is empty for one that is
// neither.
std::string GlobalEnumSettings::GetClientOS() { return VSLGeneralUtils::GetPlatformName() == "Android" ? "android" : "ios"; }

std::int32_t GlobalEnumSettings::GetMustUpdateVersion() const { return ParseNumber<std::int32_t>(BUILD_VERSION).value_or(0); }

std::string GlobalEnumSettings::GetUpdateVersionLink() const {
  const auto platform = VSLGeneralUtils::GetPlatformName();
  if (platform == "Android") return UPDATE_ANDROID_VERSION_LINK;
  return platform == "IPhonePlayer" ? UPDATE_IOS_VERSION_LINK : "";
}

std::string GlobalEnumSettings::GetFullVersionString() const {
  // With version 1.1.40 and build 512 this gives 1.1.40.512.512; without a build number,
  // 1.1.40..0.
  return Format("{0}.{1}.{2}", appVersion, BUILD_VERSION, GetMustUpdateVersion());
}

}  // namespace Vostrel
