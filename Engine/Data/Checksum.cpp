/*
 * Runs zlib's CRC from its start value 0, which empty input returns unchanged.
 */
#include "Engine/Data/Checksum.h"

#include <zlib.h>

namespace Engine {

std::uint32_t Crc32(std::string_view bytes) {
  return static_cast<std::uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

}  // namespace Engine
