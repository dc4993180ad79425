#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Base/Json.h"

// Where the analytics' configuration comes from.
namespace Vostrel::AnalyticsConfiguration {

// Has only what is told of the boot, until the server has answered.
void UseBuiltIn();
void Request();
// Takes the server's configuration. One that isn't valid changes nothing.
void Take(const Json& configuration);

}  // namespace Vostrel::AnalyticsConfiguration
