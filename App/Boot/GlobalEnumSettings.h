#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Assets/Asset.h"

namespace Vostrel {

// Which build this is. The build writes its numbers into Settings/GlobalEnumSettings.json.
class GlobalEnumSettings : public Asset {
 public:
  static void Describe(Description<GlobalEnumSettings>& d);
  static const GlobalEnumSettings& Instance();

  std::string appVersion = "1.1.40";
  std::string BUILD_VERSION;  // a number
  std::string UPDATE_IOS_VERSION_LINK, UPDATE_ANDROID_VERSION_LINK;

  static std::string GetClientOS();  // "android" or "ios"
  // 0 for a build without a number.
  std::int32_t GetMustUpdateVersion() const;
  // The page of this phone's store.
  std::string GetUpdateVersionLink() const;
  std::string GetFullVersionString() const;
};

}  // namespace Vostrel
