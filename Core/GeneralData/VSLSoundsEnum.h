#pragma once

#include <string_view>

// The game's sounds, by the names of their files.
namespace Vostrel::VSLSoundsEnum {

inline constexpr std::string_view CLICK_BUTTON = "Click_bt";

}  // namespace Vostrel::VSLSoundsEnum
