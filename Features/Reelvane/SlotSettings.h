#pragma once

#include "Features/Reelvane/SlotConfiguration.h"

namespace Vostrel {

// The slot machine's settings. The server leaves out those that this phone has already.
class SlotSettings {
 public:
  static const SlotConfiguration& Current();
  static void Take(const SlotConfiguration& configuration);
  static void TakeSpin(std::int32_t freeSpinsLeft, std::int64_t win);
  // Of the settings that this phone has.
  static std::string Hash();
};

}  // namespace Vostrel
