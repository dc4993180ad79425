#pragma once

#include <cstdint>

namespace Vostrel {

// What the server decides for the client.
struct ConfigModel {
  std::int64_t facebookBonus = 0;  // chips
  bool isBlockMode = false;        // players can be blocked
  bool isMaintenanceBreak = false;
};

class ModelsManager {
 public:
  static inline ConfigModel configData;
};

}  // namespace Vostrel
