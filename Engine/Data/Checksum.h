#pragma once

#include <cstdint>
#include <string_view>

namespace Engine {

// CRC-32, as in PNG and ZIP files.
std::uint32_t Crc32(std::string_view bytes);

}  // namespace Engine
