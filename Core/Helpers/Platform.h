#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// Ways to log in, as flags.
ENUMERATION(VSLAuthenticaionType, Facebook = 1, Apple = 2, Phone = 4, Guest = 8, Google = 16)

// What the server and analytics are told of the phone.
namespace VSLGeneralUtils {

std::string GetPlatformName();    // "Android"
std::string FetchOsVersion();     // "34"
std::string GetSystemLanguage();  // "English"
std::string GetConnectionType();  // "wifi", "carrier", or empty when there is none
// Leaves out the ways to log in that this platform doesn't have.
inline VSLAuthenticaionType RemoveSpecificOSIfNeeded(VSLAuthenticaionType flags) {
  return static_cast<VSLAuthenticaionType>(static_cast<int>(flags) & ~static_cast<int>(VSLAuthenticaionType::Apple));
}

}  // namespace VSLGeneralUtils

}  // namespace Vostrel
