#pragma once

#include "Features/Reelvane/SlotConfiguration.h"

namespace Vostrel {

// The slot machine's settings. The server leaves out those that this phone has already.
class SlotSettings {
 public:
  static const SlotConfiguration& Current();
  // The settings that came last. They stay when the machine is switched off, as an open one still has to close.
  static const ConfigData& Config();
  static void Take(const SlotConfiguration& configuration);
  static void TakeSpin(std::int32_t freeSpinsLeft, std::int64_t win);
  // The hash of the settings that this phone has stored.
  static std::string Hash();
};

}  // namespace Vostrel
