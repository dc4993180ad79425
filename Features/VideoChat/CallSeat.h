#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// A player at the table, as the video call knows him: by the number of his seat. Whoever shows him holds it.
struct CallSeat : Object {
  std::uint32_t user = 0;
  std::string playerId;
  bool isLocal = false;
};

}  // namespace Vostrel
