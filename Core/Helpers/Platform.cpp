/*
 * Answers questions about the phone straight from the settings on each call, passing along a
 * default for a missing entry.
 */
#include "Core/Helpers/Platform.h"

#include "Engine/Data/Format.h"
#include "Engine/Data/Settings.h"

namespace Vostrel {

std::string VSLGeneralUtils::GetPlatformName() { return Settings::Get("platform", "Android"); }

std::string VSLGeneralUtils::FetchOsVersion() {
  const auto version = Settings::Get("osVersion", "");
  // Blanks alone count as no version; anything else is returned untrimmed.
  return Trimmed(version).empty() ? "Unknown" : version;
}

std::string VSLGeneralUtils::GetSystemLanguage() { return Settings::Get("language", "English"); }

std::string VSLGeneralUtils::GetConnectionType() { return Settings::Get("connection", "wifi"); }

}  // namespace Vostrel
