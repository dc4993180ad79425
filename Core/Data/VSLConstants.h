#pragma once

#include <string_view>

// What several parts of the program share. A feature adds its own constants to this namespace in a header of its own.
namespace Vostrel::VSLConstants {

inline constexpr std::string_view TIMER_TEXT_FORMAT = "{0:00}:{1:00}:{2:00}";

}  // namespace Vostrel::VSLConstants
