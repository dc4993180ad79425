#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// Reminds a player who keeps the game minimized: every few hands it shakes, once it opens by itself, once it says how it
// is opened. The server remembers how often, as attributes of the player.
class BTFMinigameShakeManager {
 public:
  enum class Reminder { None, Shake, Open, Tooltip };

  explicit BTFMinigameShakeManager(std::int32_t maxShakeCount);

  bool IsMinimized() const;
  Reminder OnNewHand();  // only asked while the game is minimized
  // The player has minimized or opened the game himself.
  void Minimize();
  void Maximize();

 private:
  std::int32_t _maxShakeCount;
};

}  // namespace Vostrel
