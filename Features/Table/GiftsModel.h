#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// What players can give each other at the table.
struct GiftsModel {
  struct GiftData {
    std::int32_t id = 0;
    std::int64_t price = 0, order = 0;
    std::int64_t popularity = 0;  // how often this player gave it
    bool locked = false;
    std::string lockedText;
  };
  std::vector<GiftData> gifts;
  std::string bundleName;
};

}  // namespace Vostrel
