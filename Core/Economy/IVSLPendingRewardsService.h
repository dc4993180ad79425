#pragma once

#include "Core/Services/IVSLBaseService.h"

namespace Vostrel {

// Shows what the player earned outside of the game, such as purchases in the web store, for him to collect.
class IVSLPendingRewardsService : public virtual IVSLBaseService {
 public:
  // The lobby calls it each time it opens.
  virtual void OnLobbyReady(bool isFirstLobbyOpen) = 0;
};

}  // namespace Vostrel
