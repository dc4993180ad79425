#pragma once

#include <cstdint>

namespace Vostrel {

// What the server decides for the client.
struct ConfigModel {
  float delay_banners_lobby = 0.5f;  // seconds before popups show in the lobby
  std::int64_t facebookBonus = 0;  // chips
  bool isBlockMode = false;        // players can be blocked
  bool isMaintenanceBreak = false;
};

class ModelsManager {
 public:
  static inline ConfigModel configData;
};

}  // namespace Vostrel
