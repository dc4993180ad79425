#pragma once

#include <cstdint>

namespace Vostrel {

// What the server decides for the client.
struct ConfigModel {
  std::int64_t facebookBonus = 0;  // chips
  bool isBlockMode = false;        // players can be blocked
  bool isMaintenanceBreak = false;
  float delay_banners_lobby = 0.5f;  // seconds before the lobby's first popup
};

class ModelsManager {
 public:
  static inline ConfigModel configData;
  static inline bool IsNewUserFlow = false;  // the player is being shown around
};

}  // namespace Vostrel
