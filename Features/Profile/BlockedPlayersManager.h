#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// Players whom this one doesn't want to see or hear at the table, until he logs out or the program ends.
class BlockedPlayersManager {
 public:
  static bool IsBlocked(const std::string& cid);
  static void AddBlockedPlayer(const std::string& cid);
  static void RemoveBlockedPlayer(const std::string& cid);
  static inline std::vector<std::string> CurrentBlockedPlayers;
};

}  // namespace Vostrel
