#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Base/Json.h"

// Where the analytics' configuration comes from.
namespace Vostrel::AnalyticsConfiguration {

// The built-in configuration, which collects only the boot's events until the server has sent its own.
void UseBuiltIn();
void Request();
// Takes the server's configuration. One that isn't valid changes nothing.
void Take(const Json& configuration);

}  // namespace Vostrel::AnalyticsConfiguration
